/*
 * Drives a scroll area through its position, a finger and the wheel, and checks where the content
 * comes to rest and how often a change is reported. The constructor builds a view of 100 x 200
 * with content 1000 high, so the offset runs from 0 at the top to 800 at the end. Tests act on it,
 * let frames pass and then read the offset. The last test leaves the world out and runs the motion
 * by itself.
 */
using System.Numerics;
using FsCheck;
using FsCheck.Fluent;

namespace KivoChess.Engine.Tests.Layout;

public sealed class ScrollAreaTests : IDisposable
{
    private readonly World _world = new(new() { Profile = DeviceProfile.PhoneShort });
    private readonly Box _view;
    private readonly Box _rows;
    private readonly ScrollArea _area;
    private int _changes;

    public ScrollAreaTests()
    {
        // A fixed step makes 60 frames exactly one second, so distances and resting places do not
        // depend on the speed of the machine.
        _world.Clock.SetFixedStep(1 / 60.0);
        var sheet = new Box("sheet");
        sheet.Add<Canvas>();
        _view = new("view", sheet) { ExtraSize = new(100, 200) };
        _view.Add<Image>().TakesTouches = true;
        (_rows, _area) = Fill(_view, 1000);
        // The first layout must be over before the counter is attached, or a change that it
        // reports would be counted in the tests.
        _world.Frame();
        _area.Changed += () => _changes++;
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The offset is (1 - position) * (height - 200): 0.25 gives 0.75 * 800 = 600. A position of 7
    /// is limited to 1, and content of 200 or less has nothing to scroll, so it reads 1 whatever
    /// was set. The horizontal 0.5 reads 0, as only vertical scrolling is on.
    /// </summary>
    [Theory]
    [InlineData(1000, 1, 0)]
    [InlineData(1000, 0, 800)]
    [InlineData(1000, 0.25f, 600)]
    [InlineData(1000, 7, 0)]
    [InlineData(200, 0, 0)]
    [InlineData(50, 0.5f, 0)]
    public void A_scroll_position_of_1_is_at_the_top_and_content_that_fits_stays_there(
        float height,
        float position,
        float offset
    )
    {
        _rows.SetSize(Axis.Vertical, height);
        _area.Position = new(0.5f, position);
        Assert.Equal(offset, _rows.Offset.Y, 3);
        Assert.Equal(new(0, height > 200 ? Math.Min(position, 1) : 1), _area.Position);
        Frames(60);
        Assert.Equal(offset, _rows.Offset.Y, 3);
    }

    [Fact]
    public void Each_scroll_change_is_reported_once_except_while_the_area_is_disabled()
    {
        _area.Position = new(0, 0.5f);
        Assert.Equal(1, _changes);
        // Setting the same position again is no change. Content that other code moves is one, and
        // it is reported in the next frame.
        _area.Position = new(0, 0.5f);
        Frames(3);
        Assert.Equal(1, _changes);
        _rows.Offset = new(0, 100);
        _world.Frame();
        Assert.Equal(2, _changes);

        _area.Enabled = false;
        // A disabled area still moves its content when the position is set, but it reports
        // nothing, even in later frames.
        _area.Position = new(0, 1);
        Frames(3);
        Assert.Equal((0, 2), (_rows.Offset.Y, _changes));
    }

    [Fact]
    public void Content_that_becomes_shorter_leaves_no_empty_strip_in_any_frame()
    {
        var stack = _rows.Add<Stack>();
        _rows.Add<Fit>().Height = true;
        var rows = Enumerable.Range(0, 10).Select(i => new Box($"{i}", _rows) { ExtraSize = new(0, 50) }).ToArray();
        _world.Frame();
        _area.Position = Vector2.Zero;
        // Ten rows of 50 less the view of 200 leave 300. Without one row it is 450 - 200 = 250,
        // and in a view of 440 it is 10. With a gap of -40 the rows need only 130, so the content
        // goes back to the top.
        Assert.Equal(300, _rows.Offset.Y);

        _changes = 0;
        rows[0].Destroy();
        _world.Frame();
        Assert.Equal((250, 1), (_rows.Offset.Y, _changes));
        _view.SetSize(Axis.Vertical, 440);
        _world.LayOutNow();
        Assert.Equal(10, _rows.Offset.Y);
        stack.Gap = -40;
        _world.Frame();
        Assert.Equal(0, _rows.Offset.Y);
    }

    [Fact]
    public void Content_follows_the_finger_and_moves_less_beyond_its_end()
    {
        var finger = new Finger(_world);
        finger.Down(new(0, 10));
        finger.MoveBy(new(30, 150), frames: 10);
        AssertNear(new(0, 150), _rows.Offset);
        // Followed exactly, this would end at 150 - 250 = -100. The part beyond the end is damped,
        // so the content stands only 30 to 60 past it, and even a huge drag keeps it within the
        // view's height of 200.
        finger.MoveBy(new(0, -250), frames: 10);
        var stretched = -_rows.Offset.Y;
        Assert.InRange(stretched, 30, 60);
        finger.MoveBy(new(0, -100_000), frames: 10);
        Assert.InRange(-_rows.Offset.Y, stretched, 200);

        finger.Up();
        Frames(60);
        Assert.Equal(0, _rows.Offset.Y);
        // Once the content is back at its end it must be at rest, so another second may report no
        // change.
        _changes = 0;
        Frames(60);
        Assert.Equal(0, _changes);
    }

    [Fact]
    public void Scrolling_continues_after_a_flick_slows_down_and_can_be_stopped()
    {
        var finger = new Finger(_world);
        finger.Flick(new(0, 100), frames: 6);
        var released = _rows.Offset.Y;
        Frames(10);
        // The flick covers 100 units in a tenth of a second. At that speed ten frames would bring
        // about 167 more, and slowing down takes away a part of it.
        Assert.InRange(_rows.Offset.Y, released + 100, released + 200);

        _area.Stop();
        var stopped = _rows.Offset.Y;
        Frames(10);
        Assert.Equal(stopped, _rows.Offset.Y);

        finger.Flick(new(0, 100), frames: 6);
        // The content is still gliding here. Moving it from outside must end the glide, or it
        // would drift away from 40.
        _rows.Offset = new(0, 40); // other code moves the content
        Frames(10);
        Assert.Equal(40, _rows.Offset.Y);
    }

    [Fact]
    public void After_a_finger_has_rested_the_content_stays_where_it_is()
    {
        var finger = new Finger(_world);
        finger.Down(Vector2.Zero);
        finger.MoveBy(new(0, 100), frames: 6);
        // These frames send moves without a distance, so the speed of the drag is gone before the
        // release. A drag must already have begun: Finger divides by the larger part of the
        // distance at the start of one, which is zero here.
        finger.MoveBy(default, frames: 20);
        finger.Up();
        Frames(30);
        Assert.Equal(100, _rows.Offset.Y, 0.1f);
    }

    [Fact]
    public void A_wheel_moves_smoothly_by_whole_steps_and_stops_at_the_end()
    {
        var finger = new Finger(_world);
        finger.Wheel(new(0, -1.5f));
        _world.Frame();
        // One wheel step is 100 units, so 150 are due in the end. After one frame only a part has
        // been covered, which shows that the content does not jump.
        Assert.InRange(_rows.Offset.Y, 10, 75);
        Frames(60);
        Assert.Equal(150, _rows.Offset.Y, 0.01f);
        finger.Wheel(new(0, 50));
        Frames(60);
        Assert.Equal(0, _rows.Offset.Y);

        _area.Vertical = false;
        _area.Horizontal = true;
        _rows.SetSize(Axis.Horizontal, 500);
        _area.Position = Vector2.Zero;
        // The wheel turns vertically, yet an area that scrolls only sideways uses it too: 100 of
        // the 500 - 100 = 400 units.
        finger.Wheel(new(0, -1));
        Frames(60);
        Assert.Equal(100 / 400f, _area.Position.X, 0.001f);
    }

    /// <summary>
    /// The larger part of the drag decides its direction, and equal parts count as vertical. That
    /// is why (10, 10) stays with a vertical list but leaves a horizontal one.
    /// </summary>
    [Theory]
    [InlineData(true, 20, 10, true)] // a vertical list passes horizontal drags on to the scroll area that contains it
    [InlineData(true, 10, 10, false)]
    [InlineData(true, 10, -20, false)]
    [InlineData(false, 20, 10, false)]
    [InlineData(false, 10, 10, true)]
    [InlineData(false, 10, 20, true)]
    public void A_drag_in_the_other_direction_goes_to_the_area_above_if_there_is_one(
        bool vertical,
        float right,
        float up,
        bool handedOn
    )
    {
        // The sheet becomes a scroll area whose content is the view, so the list lies inside a
        // pager that scrolls in the other direction.
        var pager = ((Box)_view.Parent!).Add<ScrollArea>();
        pager.Content = _view;
        pager.Horizontal = vertical;
        pager.Vertical = !vertical;
        _area.Vertical = vertical;
        _area.Horizontal = !vertical;
        _view.ExtraSize = new(1000, 1500);
        _rows.ExtraSize = new(1000, 3000);
        _world.Frame();
        foreach (var someoneAbove in (bool[])[true, false])
        {
            pager.Enabled = someoneAbove;
            // Both start in the middle in each pass, which leaves room to move either way and
            // keeps the first pass from affecting the second.
            _area.Position = pager.Position = new(0.5f, 0.5f);
            var (list, pages) = (_rows.Offset, _view.Offset);
            var finger = new Finger(_world);
            finger.Down(Vector2.Zero);
            finger.MoveBy(new(right, up), frames: 1);
            var (byList, byPages) = (
                new Vector2(vertical ? 0 : right, vertical ? up : 0),
                new Vector2(vertical ? right : 0, vertical ? 0 : up)
            );
            // Only one of the two may move, and only by the part of the drag along its own
            // direction. With the pager disabled the list keeps even a drag that it would pass on.
            if (handedOn && someoneAbove)
                byList = default;
            else
                byPages = default;
            AssertNear(list + byList, _rows.Offset);
            AssertNear(pages + byPages, _view.Offset);
            finger.Up();
        }
    }

    [Fact]
    public void In_a_mirrored_window_the_content_still_follows_the_finger()
    {
        ((Box)_view.Parent!).Scale = _view.Scale = new(-1, 1);
        _area.Vertical = false;
        _area.Horizontal = true;
        _rows.SetSize(Axis.Horizontal, 500);
        var before = _rows.WorldPosition.X;
        var finger = new Finger(_world);
        finger.Down(Vector2.Zero);
        finger.MoveBy(new(50, 0), frames: 1);
        // World positions are compared, because the sign of a local offset depends on the mirrored
        // scales above.
        Assert.Equal(50 * Math.Abs(_view.WorldScale.X), _rows.WorldPosition.X - before, 0.001f);
    }

    [Fact]
    public void A_touch_that_stops_a_moving_list_presses_no_button()
    {
        var clicks = 0;
        _rows.Add<Image>().TakesTouches = true;
        _rows.Add<Button>().Clicked += () => clicks++;
        var finger = new Finger(_world);
        finger.Flick(new(0, 100), frames: 6);
        Frames(3);
        // The list is still gliding, so this touch stops it and is used up by that; its release is
        // no click. The next touch meets a resting list and does click.
        finger.Down(Vector2.Zero);
        var stopped = _rows.Offset.Y;
        Frames(3);
        finger.Up();
        Frames(10);
        Assert.Equal((stopped, 0), (_rows.Offset.Y, clicks));

        finger.Down(Vector2.Zero);
        finger.Up();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Released_content_always_stops_without_an_empty_strip()
    {
        // Each move is a flick or a turn of the wheel by up to 400 / 60 = 6.7 steps, followed by
        // at most eight frames, so the next one often meets content that still moves.
        var moves = Gen.Choose(-400, 400).Zip(Gen.Choose(1, 8)).Zip(Gen.Elements(true, false)).ListOf().ToArbitrary();
        Prop.ForAll(moves, all =>
            {
                var finger = new Finger(_world);
                foreach (var ((distance, frames), wheel) in all)
                {
                    if (wheel)
                        finger.Wheel(new(0, distance / 60f));
                    else
                        finger.Flick(new(0, distance), frames);
                    Frames(frames);
                }
                // More than eight seconds are enough for every glide to end. The cases share one
                // area, so each begins where the one before it came to rest.
                Frames(500);
                var rest = _rows.Offset.Y;
                Assert.InRange(rest, 0, 800);
                Frames(5);
                Assert.Equal(rest, _rows.Offset.Y);
            })
            .QuickCheckThrowOnFailure();
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Scrolling_does_not_depend_on_the_frame_rate(int framesPerSecond)
    {
        Assert.Equal(Run(60, 1000), Run(framesPerSecond, 1000), 15f);
        Assert.Equal(Run(60, 4000), Run(framesPerSecond, 4000), 15f);

        static float Run(int rate, float speed)
        {
            // The motion is run for half a second at either rate, as 15 steps of 1/30 or 72 of
            // 1/144. The place it returns is passed in again at the next step, and the results may
            // differ by 15 units.
            var glide = new ScrollMotion();
            glide.TrackFinger(speed, 1);
            var place = 0f;
            for (var i = 0; i < rate / 2; i++)
                place = glide.Advance(place, 0, 1000, 1f / rate);
            return place;
        }
    }

    private void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            _world.Frame();
    }

    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"expected {expected}, was {actual}");

    private static (Box, ScrollArea) Fill(Box view, float height)
    {
        // The content hangs from the view's top edge and spans its width. With the pivot at its
        // own top, Offset.Y is 0 at the top and grows as the content moves up.
        var rows = new Box("rows", view)
        {
            Anchors = new(new(0, 1), new(1, 1)),
            Pivot = new(0.5f, 1),
            ExtraSize = new(0, height),
        };
        var area = view.Add<ScrollArea>();
        area.Content = rows;
        area.Vertical = true;
        return (rows, area);
    }
}
