/*
 * Changes the window's size while an event is open and checks that buttons stay within reach, that
 * the map and the postcards keep their place and that nothing overlaps or leaves a visible seam.
 * PullUntil and PullThroughAllSizes resize during animations, while Resize sets one size. Except
 * for the first test, which also goes through the tutorial, the tests start with Begin, which
 * opens the event without it at 1366 x 768.
 */
using System.Numerics;
using KivoChess.Engine;
using SkiaSharp;

namespace KivoChess.LiveOps.Tests;

/// <summary>The screens of an event fill the window while it is resized, even during animations.</summary>
public sealed class LiveOpsEventScreenResizeTests
{
    [Theory]
    [InlineData("road", "en", false)]
    [InlineData("coast", "ar", true)]
    public void An_event_fits_every_window_size(string name, string language, bool dark)
    {
        using var player = new EventPlayer(
            name == "road" ? EventPlayer.DuringMapEvent : EventPlayer.DuringPostcardEvent,
            AppContext.BaseDirectory,
            profile: DeviceProfile.Tablet,
            language: language,
            dark: dark
        );
        var run = player.WaitForEvent().Run;
        run.Resize(1920, 1080);
        foreach (var level in (int[])[1, 2, 3, 6])
            EventPlayer.Event!.SetLevelProgress($"{level}", 1);
        player.OpenEvent();
        run.Until(run.Shown<LiveOpsEventTutorialPopUpVc>);
        // The window is already being pulled while the popup opens, so its button must become
        // usable during the resizing.
        run.PullUntil(() => run.CanTap("EventTutorial/Card/Button"));
        run.Seconds(0.5);
        run.PullThroughAllSizes("EventTutorial/Card/Button");
        for (var page = 0; page < 4; page++)
        {
            run.Tap("EventTutorial/Card/Button");
            run.Seconds(0.6);
        }
        // The check for a play button is limited to the postcards.
        string[] buttons = name == "road" ? ["Safe/Back", "Safe/Info"] : ["Safe/Back", "Safe/Info", "Safe/Play"];
        run.PullThroughAllSizes(buttons);
        run.Resize(3440, 1440);
        if (name == "road")
            run.World.First<MapController>()!.GoToBridge(1);
        run.Seconds(0.5);
        run.ComparePicture($"{name}-wide");
    }

    [Fact]
    public void A_resized_window_keeps_the_middle_of_the_map()
    {
        using var player = Begin(EventPlayer.DuringMapEvent);
        var run = player.Run;
        run.Resize(1366, 768);
        var area = run.Find<ScrollArea>("EventMap/Map");
        // Starts halfway through the range, so that the map can move both ways and its ends do not
        // limit the result.
        area.ScrollOffset = new(0, area.Range.Y / 2);
        run.Frames(2);
        var middle = Middle();
        Vector2[] sizes =
        [
            new(1024, 768),
            new(820, 1100),
            new(1900, 1500),
            new(560, 640),
            new(3440, 1440),
            new(600, 1000),
            new(1366, 768),
        ];
        // Every size is compared with the first value and not with the previous one, so small
        // errors cannot add up unnoticed. The last size is the first one again.
        foreach (var size in sizes)
        {
            run.Resize(size.X, size.Y);
            run.Frames(2);
            Assert.Equal(middle, Middle(), 1f);
        }

        // The point of the content that lies in the middle of the area. With a height of 800 and
        // an offset of -300 it is 400 + 300 = 700. At a height of 600 the offset has to become
        // -400 to keep it.
        float Middle() => area.Box.Size.Y / 2 - area.Content!.Offset.Y;
    }

    /// <summary>The hills are wider than one picture. At these sizes its edges are between two pixels.</summary>
    [Theory]
    [InlineData(1366, 768)]
    [InlineData(1440, 900)]
    [InlineData(1600, 900)]
    [InlineData(1920, 1017)]
    [InlineData(1920, 1200)]
    [InlineData(2732, 1536)]
    public void No_line_runs_down_the_map(int width, int height)
    {
        using var player = Begin(EventPlayer.DuringMapEvent);
        player.Run.Resize(width, height);
        player.Run.Seconds(0.5);
        using var picture = player.Run.World.Renderer.TakePicture(width, height);
        using var pixels = SKBitmap.Decode(picture.ToPng());
        // Leaves out the first and last column, because IsLine also reads the pixels on both
        // sides.
        for (var x = 1; x < width - 1; x++)
        {
            // Outlines in the picture also count as lines in some rows, but a seam runs down the
            // whole window. That is why a column only fails from a third of the height, which is
            // 256 rows at 768.
            var rowsWithLine = Enumerable.Range(0, height).Count(y => IsLine(x, y));
            Assert.True(rowsWithLine < height / 3, $"A line at {x}");
        }

        // Whether the pixel is darker than both neighbours, or lighter.
        bool IsLine(int x, int y)
        {
            var (left, here, right) = (Red(x - 1, y), Red(x, y), Red(x + 1, y));
            // A difference of 1 is accepted. The values 100, 98, 101 are a line, since 100 - 98 =
            // 2. An even slope such as 100, 110, 120 is none, because its middle is neither below
            // nor above both neighbours.
            return Math.Min(left, right) - here > 1 || here - Math.Max(left, right) > 1;
        }

        int Red(int x, int y) => pixels.GetPixel(x, y).Red;
    }

    [Theory]
    [InlineData(0)]
    [InlineData(9)]
    [InlineData(35)]
    public void The_preview_covers_no_square_of_its_postcard(int finished)
    {
        using var player = Begin(EventPlayer.DuringPostcardEvent, finished);
        var run = player.Run;
        foreach (
            var size in (Vector2[])
                [
                    new(560, 640),
                    new(679, 716),
                    new(725, 707),
                    new(770, 707),
                    new(820, 1100),
                    new(560, 1000),
                    new(1024, 768),
                    new(3440, 1440),
                ]
        )
        {
            run.Resize(size.X, size.Y);
            run.Seconds(0.5);
            Assert.True(run.CanTap("Preview/Beside"), $"{size}");
            var (previewLow, previewHigh) = GetCorners(run.Find<Box>("Preview/Beside"));
            // The postcard is the parent of the node with the preview's controller, so it is found
            // without a path.
            var (cardLow, cardHigh) = GetCorners((Box)run.World.First<LiveOpsLevelPreviewController>()!.Node.Parent!);
            // It is enough if the preview ends to the left of the card or below it. For example, a
            // right edge at 0.35 and a card that starts at 0.4 do not overlap, whatever their
            // heights.
            Assert.True(previewHigh.X < cardLow.X || previewHigh.Y < cardLow.Y, $"{size}");
            // Moving aside must not push the preview out of the window on the left or at the
            // bottom.
            Assert.True(previewLow is { X: >= 0, Y: >= 0 }, $"{size}");
        }

        // The lower left and the upper right corner, as fractions of the window.
        (Vector2, Vector2) GetCorners(Box box) =>
            (ToFraction(box, new(box.Rect.Left, box.Rect.Bottom)), ToFraction(box, new(box.Rect.Right, box.Rect.Top)));

        // The boxes have different parents, so their own coordinates cannot be compared. Each
        // corner is taken to the world first and then to a fraction of the window.
        Vector2 ToFraction(Box box, Vector2 corner) =>
            run.World.Camera.ToViewFraction(new(Vector2.Transform(corner, box.ToWorld), 0));
    }

    [Fact]
    public void The_remaining_time_does_not_cover_the_star_above_the_goal()
    {
        using var player = Begin(EventPlayer.DuringMapEvent, finished: 35);
        foreach (var size in (Vector2[])[new(1366, 768), new(1024, 768), new(820, 1100)])
        {
            player.Run.Resize(size.X, size.Y);
            // Without the animation the position can be read at once, with no frames in between.
            player.Run.World.First<MapController>()!.GoToLevel(35, 3, isAnimated: false);
            // The comparison is exact, so a map that stops slightly short of 1 fails.
            Assert.Equal(1, player.Run.Find<ScrollArea>("EventMap/Map").Position.Y);
        }
    }

    [Fact]
    public void A_postcard_finishes_its_movement_while_the_window_is_resized()
    {
        using var player = Begin(EventPlayer.DuringPostcardEvent);
        var run = player.Run;
        run.Resize(1366, 768);
        run.Drag("Safe/Cards", new Vector2(-60, 0));
        var cards = run.Find<PostcardsViewer>("Safe/Cards");
        // Waits until the second postcard is within one percent of the middle, between 0.49 and
        // 0.51 of the width. "is var place" always matches and only gives the position a name.
        run.PullUntil(() =>
            cards.StageViews[1].Box.ToWorld.Translation is var place
            && MathF.Abs(run.World.Camera.ToViewFraction(new(place, 0)).X - 0.5f) < 0.01f
        );
        run.PullThroughAllSizes("Safe/Back", "Safe/Info", "Safe/Play");
        // The resizing must not throw the viewer back to the first card or on to another one.
        Assert.Equal(1, cards.SelectedSlideIndex);
        run.Tap("Safe/Play"); // returns to the first postcard
        run.Seconds(0.6);
    }

    private static EventPlayer Begin(string now, int finished = 0)
    {
        var player = new EventPlayer(now, AppContext.BaseDirectory, profile: DeviceProfile.Tablet).WaitForEvent();
        // The tutorial and the reward are dealt with before the event opens, so that the tests
        // find its screen free. With finished = 0 the loop between them does nothing. The caller
        // has to dispose the player.
        EventPlayer.Controller.CommonProgress.CompleteTutorial(EventPlayer.Event!.EventType);
        for (var level = 1; level <= finished; level++)
            EventPlayer.Event.SetLevelProgress($"{level}", 1);
        EventPlayer.Event.VisitReward();
        player.Run.Resize(1366, 768);
        player.OpenEvent();
        player.Run.Seconds(1);
        return player;
    }
}
