using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

/// <summary>Tests long lists, pages and countdowns with simulated touches.</summary>
public sealed class RowListTests : IDisposable
{
    private const string RowsPath = "Safe/Rows";
    private const string PagesPath = "Column/Pages";

    private readonly TestRun _run = GalleryRun.Start();
    private readonly ListsWindow _window;
    private readonly RowList _rows;

    public RowListTests()
    {
        _run.World.First<WindowsManager>()!.Open<ListsWindow>();
        _run.Seconds(0.5);
        _window = _run.Find<ListsWindow>("Lists");
        _rows = _run.Find<RowList>(RowsPath);
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Lists_look_right()
    {
        _run.ComparePicture("lists-phone-en-light");
    }

    /// <summary>Only the visible rows exist, but the list must look as if all of them did.</summary>
    [Fact]
    public void The_view_always_shows_the_right_rows_while_scrolling()
    {
        var random = new Random(3);
        for (var i = 0; i < 60; i++)
        {
            if (i % 10 == 9)
                _rows.ScrollTo(random.Next(ListsWindow.Rows), random.NextSingle());
            else if (i % 7 == 6)
                _run.Wheel(RowsPath, random.Next(-5, 5));
            else
                _run.Drag(RowsPath, new Vector2(0, random.Next(-150, 190)), seconds: 0.05);
            _run.Frames(random.Next(1, 40));
            Check();
        }
        Assert.InRange(_rows.Area.Content!.Children.Count, 5, 30);
    }

    private void Check()
    {
        var (at, room) = (_rows.Area.ScrollOffset.Y, _rows.Box.Size.Y);
        for (var index = 0; index < _window.Names.Count; index++)
        {
            var place = _rows.PositionOf(index);
            if (place + 30 < at || place > at + room)
                continue;
            var row = _rows.RowAt(index);
            Assert.NotNull(row);
            Assert.True(row.Node.ActiveInTree);
            var shown = row is Label heading ? heading.Text : row.Node.Find("Text")!.Get<Label>()!.Text;
            Assert.Equal(_window.Names[index], shown);
            Assert.Equal(
                _rows.Area.Content!.Size.Y - place,
                row.Box.Position.Y + row.Box.Rect.Top + _rows.Area.Content.Size.Y,
                0.5f
            );
        }
    }

    [Fact]
    public void A_row_can_be_scrolled_to_the_top_the_middle_and_the_end()
    {
        _rows.ScrollTo(500);
        Assert.Equal(_rows.PositionOf(500), _rows.Area.ScrollOffset.Y, 0.1f);
        var tween = _rows.AnimateTo(700, 0.4f, at: 0.5f)!;
        _run.Seconds(0.6);
        Assert.False(tween.Active);
        var middle = _rows.Area.ScrollOffset.Y + _rows.Box.Size.Y / 2;
        Assert.InRange(middle, _rows.PositionOf(700), _rows.PositionOf(701));
        Assert.Null(_rows.AnimateTo(700, 0.4f, at: 0.5f));
        _rows.AnimateTo(0, 1);
        _run.Seconds(0.3);
        _run.Press(RowsPath); // a touch stops the animation
        var caught = _rows.Area.ScrollOffset.Y;
        _run.Seconds(0.3);
        _run.Release();
        Assert.Equal(caught, _rows.Area.ScrollOffset.Y, 0.5f);
        _rows.ScrollTo(int.MaxValue, at: 1);
        Assert.Equal(_rows.Area.Range.Y, _rows.Area.ScrollOffset.Y, 0.1f);
    }

    [Theory]
    [InlineData(27, 2)]
    [InlineData(1, 6)]
    [InlineData(4, 4)]
    public void A_row_moves_above_the_others_to_its_new_position(int from, int to)
    {
        var name = _window.Names[from];
        var move = _rows.MoveRow(from, to, 0.5f)!;
        _rows.AnimateTo(to, 0.5f, at: 0.5f);
        _run.Seconds(0.25);
        var moving = _rows.RowAt(from)!; // the moving row exists even while it is not visible
        Assert.Same(moving.Node, moving.Node.Parent!.Children[^1]);
        move.OnDone(() =>
        {
            var before = Places();
            _window.Names.RemoveAt(from);
            _window.Names.Insert(to, name);
            _rows.Refresh();
            Assert.Equal(
                before
                    .Where(pair => Places().ContainsKey(pair.Key))
                    .OrderBy(pair => pair.Value)
                    .Select(pair => pair.Key),
                Places()
                    .Where(pair => before.ContainsKey(pair.Key))
                    .OrderBy(pair => pair.Value)
                    .Select(pair => pair.Key)
            );
        });
        _run.Seconds(0.5);
        Assert.Equal(name, _window.Names[to]);
        Check();
        Assert.Null(_rows.MoveRow(0, ListsWindow.Rows, 1));

        Dictionary<string, float> Places() =>
            _rows
                .ActiveRows.Where(one => one.Row is ListRow)
                .ToDictionary(one => one.Row.Node.Find("Text")!.Get<Label>()!.Text, one => -one.Row.Box.Position.Y);
    }

    /// <summary>For example when new scores arrive while the player scrolls.</summary>
    [Fact]
    public void Refreshing_the_rows_does_not_interrupt_scrolling()
    {
        _run.Drag(RowsPath, new Vector2(0, 180), seconds: 0.1);
        var before = _rows.Area.ScrollOffset.Y;
        _window.Names[5] = "Somebody else";
        _rows.Refresh();
        _run.Seconds(0.3);
        Assert.True(_rows.Area.ScrollOffset.Y > before + 50);
        Check();
    }

    [Fact]
    public void A_list_that_became_short_or_empty_shows_no_old_rows()
    {
        _rows.ScrollTo(900);
        _window.Names.RemoveRange(3, ListsWindow.Rows - 3);
        _rows.Refresh();
        _run.Frames(1);
        Check();
        Assert.Equal(0, _rows.Area.ScrollOffset.Y);
        _window.Names.Clear();
        _rows.Refresh();
        _run.Seconds(0.5);
        Assert.DoesNotContain(_rows.Area.Content!.Children, row => row.Active);
    }

    /// <summary>The list itself must not allocate memory. Its rows may do so when they set their texts.</summary>
    [Fact]
    public void A_thousand_rows_scroll_without_allocation()
    {
        _run.Find<CountdownText>("Safe/Clock").Stop();
        Pass();
        var filled = _window.Filled;
        Assert.Equal(0, Allocations.Of(Pass));
        Assert.True(_window.Filled - filled > 900);

        void Pass()
        {
            for (var place = 0f; place < _rows.Area.Range.Y; place += 40)
            {
                _rows.Area.ScrollOffset = new(0, place);
                _run.World.Frame();
            }
        }
    }

    [Fact]
    public void Pages_turn_by_drag_and_arrow_while_the_column_around_them_still_scrolls()
    {
        var (strip, column) = (_run.Find<PageStrip>(PagesPath), _run.Find<Box>("Scroll/Column"));
        var width = strip.Box.Size.X;
        _run.Drag(PagesPath, new Vector2(-60, 10));
        Rest(1);
        _run.Drag(PagesPath, new Vector2(10, 80)); // vertical, so that it scrolls the column
        Rest(1);
        Assert.NotEqual(0, column.Offset.Y);
        _run.Drag(PagesPath, new Vector2(-11, 0)); // too short to turn the page, although a drag begins after 8 units
        Rest(1);
        _run.Tap("Safe/Next");
        _run.Drag(PagesPath, new Vector2(-90, 0)); // there is no page after the last one
        Rest(2);
        _run.Tap("Safe/Previous");
        _run.Tap("Safe/Previous");
        _run.Tap("Safe/Previous");
        Rest(0);
        strip.GoTo(2);
        Rest(2);
        Assert.Equal(["0 to 1", "1 to 2", "2 to 1", "1 to 0"], _window.Events);

        void Rest(int page)
        {
            _run.Seconds(0.6);
            Assert.Equal((page, -page * width), (strip.Current, strip.Content!.Offset.X));
        }
    }

    /// <summary>A touchpad reports fractions of a step, which are added up.</summary>
    [Fact]
    public void Sideways_scrolling_and_arrow_keys_turn_whole_pages_and_the_wheel_none()
    {
        var strip = _run.Find<PageStrip>(PagesPath);
        ScrollSideways(1, page: 1);
        ScrollSideways(0.4f, page: 1);
        ScrollSideways(0.4f, page: 1);
        ScrollSideways(0.4f, page: 2);
        ScrollSideways(1, page: 2);
        ScrollSideways(-1, page: 1);
        _run.Wheel(PagesPath, -3);
        _run.Wheel(PagesPath, 3);
        Assert.Equal(1, strip.Current);
        Press(Key.Right, page: 2);
        Press(Key.Right, page: 2);
        Press(Key.Left, page: 1);
        _run.Seconds(0.5);
        Assert.Equal(-strip.Box.Size.X, strip.Content!.Offset.X);
        _run.Press(Key.PageDown); // scrolls the list below, because the pages do not use this key
        _run.Seconds(0.5);
        Assert.True(_rows.Area.ScrollOffset.Y > 100);

        void ScrollSideways(float steps, int page)
        {
            _run.Wheel(PagesPath, 0, steps);
            Assert.Equal(page, strip.Current);
        }

        void Press(Key key, int page)
        {
            _run.Press(key);
            Assert.Equal(page, strip.Current);
        }
    }

    [Fact]
    public void A_long_list_has_a_scroll_bar_on_a_large_screen_only()
    {
        Assert.Null(_rows.Box.Find("ScrollBar"));
        _run.Dispose();
        using var run = GalleryRun.Start(DeviceProfile.Tablet);
        run.World.First<WindowsManager>()!.Open<ListsWindow>();
        run.Seconds(0.5);
        var area = run.Find<RowList>(RowsPath).Area;
        var bar = run.Find<Box>($"{RowsPath}/ScrollBar");
        var handle = new Vector3(Vector2.Transform(new Vector2(bar.Rect.Center.X, bar.Rect.Top - 20), bar.ToWorld), 0);
        run.Drag(handle, new Vector2(0, -bar.Size.Y));
        Assert.Equal(area.Range.Y, area.ScrollOffset.Y, 1f);
        run.Drag(handle, new Vector2(0, -40)); // the scroll bar's handle has moved away, so this drags the list
        Assert.InRange(area.Range.Y - area.ScrollOffset.Y, -1, 40);
    }

    /// <summary>A calendar has a page for each month, but only two or three of them exist at a time.</summary>
    [Fact]
    public void Pages_of_a_long_strip_exist_only_while_they_are_visible()
    {
        var strip = _run.Find<PageStrip>(PagesPath);
        foreach (var old in strip.Content!.Children.ToArray())
            old.Destroy();
        var months = strip.Node.Add<RowList>();
        months.Axis = Axis.Horizontal;
        months.Ahead = 0;
        var page = _run.World.Assets.Load<Node>("gallery/list-heading").Get<Label>()!;
        List<int> released = [];
        months.Show(new Months(page, strip.Box, released));
        strip.Show(24, 20);
        _run.Seconds(0.1);
        Assert.Equal("month 20", Seen());
        _run.Drag(PagesPath, new Vector2(-60, 0));
        _run.Seconds(0.5);
        Assert.Equal("month 21", Seen());
        Assert.Contains(20, released);
        strip.GoTo(3);
        _run.Seconds(0.5);
        Assert.Equal("month 3", Seen());
        Assert.InRange(strip.Content.Children.Count, 1, 3);

        string Seen() =>
            Assert
                .Single(months.ActiveRows, one => MathF.Abs(months.PositionOf(one.Index) - strip.ScrollOffset.X) < 1)
                .Row
                is Label label
                ? label.Text
                : "";
    }

    private sealed class Months(Label page, Box view, List<int> released) : IRowSource
    {
        public int Count => 24;

        public Component TemplateOf(int index) => page;

        public float? LengthOf(int index) => view.Size.X;

        public void Fill(Component row, int index) => ((Label)row).Text = $"month {index}";

        public void Release(Component row) =>
            released.Add(int.Parse(((Label)row).Text[6..], System.Globalization.CultureInfo.InvariantCulture));
    }

    [Fact]
    public void A_snapping_list_stops_at_the_start_of_a_row()
    {
        _rows.Snaps = true;
        for (var i = 1; i < 8; i++)
        {
            _run.Drag(RowsPath, new Vector2(0, 23 * i), seconds: 0.1);
            _run.Seconds(4);
            var at = _rows.Area.ScrollOffset.Y;
            Assert.Contains(Enumerable.Range(0, 200), index => MathF.Abs(_rows.ScrollPositionOf(index) - at) < 0.6f);
        }
        Assert.True(_rows.Area.ScrollOffset.Y > 300);
    }

    [Fact]
    public void In_a_mirrored_window_a_swipe_to_the_right_shows_the_next_page()
    {
        _window.Node.Scale = new(-1, 1);
        _run.Drag(PagesPath, new Vector2(60, 0));
        _run.Seconds(0.5);
        Assert.Equal(["0 to 1"], _window.Events);
    }

    [Fact]
    public void A_countdown_shows_every_second_once_and_ends_even_if_it_was_hidden()
    {
        var label = _run.Find<Label>("Clock/Time");
        HashSet<string> seen = [];
        for (var frames = 0; frames < 300; frames++)
        {
            _run.Frames(1);
            seen.Add(label.Text);
        }
        Assert.Equal(["1:59", "1:58", "1:57", "1:56", "1:55"], seen.TakeLast(5));
        _window.Node.Active = false;
        _run.World.Clock.Local += TimeSpan.FromHours(1);
        _run.Frames(1);
        Assert.Empty(_window.Events);
        _window.Node.Active = true;
        _run.Frames(2);
        Assert.Equal(["over"], _window.Events);
        Assert.Equal("0:00", label.Text);
    }
}
