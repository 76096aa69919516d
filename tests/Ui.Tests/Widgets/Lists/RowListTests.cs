/*
 * Exercises a scrolling list that keeps only a few rows alive for a long set of names. The tests
 * scroll, move and refresh through the inherited Run, Rows and Lists members, and most end in
 * Check, which compares what is on screen with the names and the calculated positions. A change to
 * Lists.Names reaches the screen only through Rows.Refresh, so each test edits the names first and
 * refreshes afterwards. Positions grow downwards from the start of the list, while the engine's Y
 * axis points up.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class RowListTests : ListsTest
{
    [Fact]
    public void Lists_look_right()
    {
        Run.ComparePicture("lists-phone-en-light");
    }

    /// <summary>Only the visible rows exist, but the list must look as if all of them did.</summary>
    [Fact]
    public void The_view_always_shows_the_right_rows_while_scrolling()
    {
        // The fixed seed repeats the same mixture on each run: 6 jumps, 8 wheel turns and 46
        // drags.
        var random = new Random(3);
        for (var i = 0; i < 60; i++)
        {
            if (i % 10 == 9)
                Rows.ScrollTo(random.Next(ListsWindow.Rows), random.NextSingle());
            else if (i % 7 == 6)
                Run.Wheel(RowsPath, random.Next(-5, 5));
            else
                Run.Drag(RowsPath, new Vector2(0, random.Next(-150, 190)), seconds: 0.05);
            // A random number of frames lets Check run both during a fling and after it.
            Run.Frames(random.Next(1, 40));
            Check();
        }
        // The list must reuse rows. If it created one for each name, it would pass Check but fail
        // here.
        Assert.InRange(Rows.Area.Content!.Children.Count, 5, 30);
    }

    /// <summary>
    /// Compares each name whose row should be in view with the row that is there, so a missing,
    /// stale or misplaced row fails.
    /// </summary>
    private void Check()
    {
        var (at, room) = (Rows.Area.ScrollOffset.Y, Rows.Box.Size.Y);
        for (var index = 0; index < Lists.Names.Count; index++)
        {
            var place = Rows.PositionOf(index);
            // Rows that start more than 30 units above the view, or below it, need not exist. With
            // an offset of 100, a row at 69 is skipped and one at 70 is checked.
            if (place + 30 < at || place > at + room)
                continue;
            var row = Rows.RowAt(index);
            Assert.NotNull(row);
            Assert.True(row.Node.ActiveInTree);
            // A heading is itself a label, whereas other rows hold their label in a child.
            var shown = row is Label heading ? heading.Text : row.Node.Find("Text")!.Get<Label>()!.Text;
            Assert.Equal(Lists.Names[index], shown);
            // The content's height stands on both sides and cancels out, so the row's top edge has
            // to lie at minus its place.
            Assert.Equal(
                Rows.Area.Content!.Size.Y - place,
                row.Box.Position.Y + row.Box.Rect.Top + Rows.Area.Content.Size.Y,
                0.5f
            );
        }
    }

    [Fact]
    public void A_row_can_be_scrolled_to_the_top_the_middle_and_the_end()
    {
        Rows.ScrollTo(500);
        Assert.Equal(Rows.PositionOf(500), Rows.Area.ScrollOffset.Y, 0.1f);
        var tween = Rows.AnimateTo(700, 0.4f, at: 0.5f)!;
        Run.Seconds(0.6);
        Assert.False(tween.Active);
        var middle = Rows.Area.ScrollOffset.Y + Rows.Box.Size.Y / 2;
        // With at: 0.5 the middle of the view falls inside row 700, between its start and that of
        // row 701.
        Assert.InRange(middle, Rows.PositionOf(700), Rows.PositionOf(701));
        // No tween is returned when the list is already at the target.
        Assert.Null(Rows.AnimateTo(700, 0.4f, at: 0.5f));
        Rows.AnimateTo(0, 1);
        Run.Seconds(0.3);
        Run.Press(RowsPath); // a touch stops the animation
        var caught = Rows.Area.ScrollOffset.Y;
        Run.Seconds(0.3);
        Run.Release();
        Assert.Equal(caught, Rows.Area.ScrollOffset.Y, 0.5f);
        // An index beyond the end is limited to the last possible offset.
        Rows.ScrollTo(int.MaxValue, at: 1);
        Assert.Equal(Rows.Area.Range.Y, Rows.Area.ScrollOffset.Y, 0.1f);
    }

    /// <summary>
    /// The cases move a row up, down and not at all. Even the move from 4 to 4 has to return a
    /// tween.
    /// </summary>
    [Theory]
    [InlineData(27, 2)]
    [InlineData(1, 6)]
    [InlineData(4, 4)]
    public void A_row_moves_above_the_others_to_its_new_position(int from, int to)
    {
        var name = Lists.Names[from];
        var move = Rows.MoveRow(from, to, 0.5f)!;
        Rows.AnimateTo(to, 0.5f, at: 0.5f);
        Run.Seconds(0.25);
        var moving = Rows.RowAt(from)!; // the moving row exists even while it is not visible
        // The last child is drawn over its siblings.
        Assert.Same(moving.Node, moving.Node.Parent!.Children[^1]);
        // The names change only when the animation ends. Rows visible both before and after the
        // refresh must keep their order, or the player would see a jump.
        move.OnDone(() =>
        {
            var before = Places();
            Lists.Names.RemoveAt(from);
            // The index counts after the removal, so for 1 to 6 the name ends up at exactly 6.
            Lists.Names.Insert(to, name);
            Rows.Refresh();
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
        Run.Seconds(0.5);
        Assert.Equal(name, Lists.Names[to]);
        Check();
        Assert.Null(Rows.MoveRow(0, ListsWindow.Rows, 1));

        // Maps each visible name to its distance from the top. Two visible rows with the same name
        // would make ToDictionary throw.
        Dictionary<string, float> Places() =>
            Rows
                .ActiveRows.Where(one => one.Row is ListRow)
                .ToDictionary(one => one.Row.Node.Find("Text")!.Get<Label>()!.Text, one => -one.Row.Box.Position.Y);
    }

    /// <summary>For example when new scores arrive while the player scrolls.</summary>
    [Fact]
    public void Refreshing_the_rows_does_not_interrupt_scrolling()
    {
        Run.Drag(RowsPath, new Vector2(0, 180), seconds: 0.1);
        var before = Rows.Area.ScrollOffset.Y;
        Lists.Names[5] = "Somebody else";
        Rows.Refresh();
        Run.Seconds(0.3);
        // The offset keeps growing after the finger is lifted, so the refresh has not stopped the
        // fling.
        Assert.True(Rows.Area.ScrollOffset.Y > before + 50);
        Check();
    }

    [Fact]
    public void A_list_that_became_short_or_empty_shows_no_old_rows()
    {
        Rows.ScrollTo(900);
        Lists.Names.RemoveRange(3, ListsWindow.Rows - 3);
        Rows.Refresh();
        Run.Frames(1);
        Check();
        Assert.Equal(0, Rows.Area.ScrollOffset.Y);
        Lists.Names.Clear();
        Rows.Refresh();
        Run.Seconds(0.5);
        // Unused rows may remain as children, but they must be inactive.
        Assert.DoesNotContain(Rows.Area.Content!.Children, row => row.Active);
    }

    /// <summary>The list itself must not allocate memory. Its rows may do so when they set their texts.</summary>
    [Fact]
    public void A_thousand_rows_scroll_without_allocation()
    {
        Run.Find<CountdownText>("Safe/Clock").Stop();
        // The first pass creates the rows that the measured second pass reuses.
        Pass();
        var filled = Lists.Filled;
        Assert.Equal(0, Allocations.Of(Pass));
        // Shows that the measured pass really filled rows, as a list that did nothing would not
        // allocate either.
        Assert.True(Lists.Filled - filled > 900);

        void Pass()
        {
            for (var place = 0f; place < Rows.Area.Range.Y; place += 40)
            {
                Rows.Area.ScrollOffset = new(0, place);
                Run.World.Frame();
            }
        }
    }

    [Fact]
    public void A_long_list_has_a_scroll_bar_on_a_large_screen_only()
    {
        Assert.Null(Rows.Box.Find("ScrollBar"));
        Run.Dispose();
        using var run = GalleryRun.Start(DeviceProfile.Tablet);
        run.World.First<WindowsManager>()!.Open<ListsWindow>();
        run.Seconds(0.5);
        var area = run.Find<RowList>(RowsPath).Area;
        var bar = run.Find<Box>($"{RowsPath}/ScrollBar");
        // A point 30 units below the top of the bar, where the handle is while the list is at its
        // start.
        var handle = new Vector3(Vector2.Transform(new Vector2(bar.Rect.Center.X, bar.Rect.Top - 30), bar.ToWorld), 0);
        run.Drag(handle, new Vector2(0, -bar.Size.Y));
        Assert.Equal(area.Range.Y, area.ScrollOffset.Y, 1f);
        run.Drag(handle, new Vector2(0, -40)); // the scroll bar's handle has moved away, so this drags the list
        Assert.InRange(area.Range.Y - area.ScrollOffset.Y, -1, 40);
    }

    [Fact]
    public void A_snapping_list_stops_at_the_start_of_a_row()
    {
        Rows.Snaps = true;
        for (var i = 1; i < 8; i++)
        {
            Run.Drag(RowsPath, new Vector2(0, 23 * i), seconds: 0.1);
            Run.Seconds(4);
            var at = Rows.Area.ScrollOffset.Y;
            // Each drag has another length, from 23 to 161 units, so the list can't stop at a
            // row's start by mere luck.
            Assert.Contains(Enumerable.Range(0, 200), index => MathF.Abs(Rows.ScrollPositionOf(index) - at) < 0.6f);
        }
        Assert.True(Rows.Area.ScrollOffset.Y > 300);
    }
}
