/*
 * Exercises a strip of pages that turns by drag, arrow, key and sideways scrolling. Most tests use
 * the gallery's three pages and read the turns from Lists.Events, while one replaces them with a
 * row list fed by Months, which creates pages on demand. The strip's Current changes at once and
 * its content slides there afterwards, so tests wait before they compare offsets.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class PageStripTests : ListsTest
{
    [Fact]
    public void Pages_turn_by_drag_and_arrow_while_the_column_around_them_still_scrolls()
    {
        var (strip, column) = (Run.Find<PageStrip>(PagesPath), Run.Find<Box>("Scroll/Column"));
        var width = strip.Box.Size.X;
        // The slight vertical part must not hand this drag to the column.
        Run.Drag(PagesPath, new Vector2(-60, 10));
        Rest(1);
        Run.Drag(PagesPath, new Vector2(10, 80)); // vertical, so that it scrolls the column
        Rest(1);
        Assert.NotEqual(0, column.Offset.Y);
        Run.Drag(PagesPath, new Vector2(-11, 0)); // too short to turn the page, although a drag begins after 8 units
        Rest(1);
        Run.Tap("Safe/Next");
        Run.Drag(PagesPath, new Vector2(-90, 0)); // there is no page after the last one
        Rest(2);
        Run.Tap("Safe/Previous");
        Run.Tap("Safe/Previous");
        Run.Tap("Safe/Previous");
        Rest(0);
        strip.GoTo(2);
        Rest(2);
        // Only real turns by the user are listed: neither the drag past the end, the third tap on
        // Previous nor GoTo adds an event.
        Assert.Equal(["0 to 1", "1 to 2", "2 to 1", "1 to 0"], Lists.Events);

        void Rest(int page)
        {
            Run.Seconds(0.6);
            // The content moves left by one width per page, so page 2 rests at exactly -2 * width.
            Assert.Equal((page, -page * width), (strip.Current, strip.Content!.Offset.X));
        }
    }

    /// <summary>A touchpad reports fractions of a step, which are added up.</summary>
    [Fact]
    public void Sideways_scrolling_and_arrow_keys_turn_whole_pages_and_the_wheel_none()
    {
        var strip = Run.Find<PageStrip>(PagesPath);
        ScrollSideways(1, page: 1);
        ScrollSideways(0.4f, page: 1);
        ScrollSideways(0.4f, page: 1);
        // The fractions reach 0.8 after two calls and 1.2 after the third, which turns the page.
        ScrollSideways(0.4f, page: 2);
        // Already on the last page, so nothing happens.
        ScrollSideways(1, page: 2);
        ScrollSideways(-1, page: 1);
        Run.Wheel(PagesPath, -3);
        Run.Wheel(PagesPath, 3);
        Assert.Equal(1, strip.Current);
        Press(Key.Right, page: 2);
        Press(Key.Right, page: 2);
        Press(Key.Left, page: 1);
        Run.Seconds(0.5);
        Assert.Equal(-strip.Box.Size.X, strip.Content!.Offset.X);
        Run.Press(Key.PageDown); // scrolls the list below, because the pages do not use this key
        Run.Seconds(0.5);
        Assert.True(Rows.Area.ScrollOffset.Y > 100);

        void ScrollSideways(float steps, int page)
        {
            Run.Wheel(PagesPath, 0, steps);
            Assert.Equal(page, strip.Current);
        }

        void Press(Key key, int page)
        {
            Run.Press(key);
            Assert.Equal(page, strip.Current);
        }
    }

    /// <summary>A calendar has a page for each month, but only two or three of them exist at a time.</summary>
    [Fact]
    public void Pages_of_a_long_strip_exist_only_while_they_are_visible()
    {
        var strip = Run.Find<PageStrip>(PagesPath);
        // The gallery's own pages make room for those of the row list. ToArray keeps the loop
        // independent of the children being removed.
        foreach (var old in strip.Content!.Children.ToArray())
            old.Destroy();
        var months = strip.Node.Add<RowList>();
        months.Axis = Axis.Horizontal;
        months.Ahead = 0;
        var page = Run.World.Assets.Load<Node>("gallery/list-heading").Get<Label>()!;
        List<int> released = [];
        months.Show(new Months(page, strip.Box, released));
        strip.Show(24, 20);
        Run.Seconds(0.1);
        Assert.Equal("month 20", Seen());
        Run.Drag(PagesPath, new Vector2(-60, 0));
        Run.Seconds(0.5);
        Assert.Equal("month 21", Seen());
        // Page 20 has to be given back once page 21 has replaced it.
        Assert.Contains(20, released);
        strip.GoTo(3);
        Run.Seconds(0.5);
        Assert.Equal("month 3", Seen());
        Assert.InRange(strip.Content.Children.Count, 1, 3);

        // Returns the text of the page whose start lies at the strip's offset. Single fails if
        // there is no such page or more than one.
        string Seen() =>
            Assert
                .Single(months.ActiveRows, one => MathF.Abs(months.PositionOf(one.Index) - strip.ScrollOffset.X) < 1)
                .Row
                is Label label
                ? label.Text
                : "";
    }

    [Fact]
    public void In_a_mirrored_window_a_swipe_to_the_right_shows_the_next_page()
    {
        // The negative scale mirrors the window, so the drag goes right where the first test drags
        // left.
        Lists.Node.Scale = new(-1, 1);
        Run.Drag(PagesPath, new Vector2(60, 0));
        Run.Seconds(0.5);
        Assert.Equal(["0 to 1"], Lists.Events);
    }

    /// <summary>
    /// Supplies 24 pages made from one template, each as wide as the strip, and notes the number of
    /// each page that is released.
    /// </summary>
    private sealed class Months(Label page, Box view, List<int> released) : IRowSource
    {
        public int Count => 24;

        public Component TemplateOf(int index) => page;

        public float? LengthOf(int index) => view.Size.X;

        public void Fill(Component row, int index) => ((Label)row).Text = $"month {index}";

        /// <summary>
        /// Reads the number back from the text that Fill has set: "month 20" without its first 6
        /// characters gives 20. The text must therefore be unchanged on release.
        /// </summary>
        public void Release(Component row) =>
            released.Add(int.Parse(((Label)row).Text[6..], System.Globalization.CultureInfo.InvariantCulture));
    }
}
