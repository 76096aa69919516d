/*
 * Exercises the row of postcards by swipe, wheel, key and tap, and the preview that shows the
 * selected level. OpenPostcards starts on the current postcard: with nine levels won this is the
 * second, index 1. The tests then compare the selected index, the button's text and the preview,
 * and pause after each step so that the cards have come to rest.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.LiveOps.Tests;

public sealed class PostcardScreenTests
{
    /// <summary>
    /// A finished postcard has no level left to preview. The test goes back to it on a wide screen,
    /// where a neighbour is visible too, and checks that neither the tutorial nor a tap on that
    /// neighbour puts a preview over it.
    /// </summary>
    [Fact]
    public void No_preview_covers_a_finished_picture_in_the_middle()
    {
        using var player = EventPlayer.OpenPostcards(won: 9, DeviceProfile.Tablet);
        var run = player.Run;
        run.Resize(1366, 768);
        run.Seconds(1);
        // Otherwise the pointer would be a hand over the background and the other letters, where a click does nothing.
        Assert.False(run.Find<Button>("Ground/Outside").CanClick || run.Find<Button>("Postcard/Card").CanClick);
        run.Press(Key.Left);
        run.Seconds(0.6);
        run.Tap("Safe/Info");
        run.Seconds(1);
        for (var page = 0; page < 4; page++)
        {
            run.Tap("EventTutorial/Card/Button");
            run.Seconds(0.6);
        }
        run.Seconds(1);
        // Closing the tutorial must leave the finished postcard selected and not jump to the
        // current one.
        Assert.Equal(0, run.Find<PostcardsViewer>("Safe/Cards").SelectedSlideIndex);
        Assert.False(run.CanTap("Preview/Beside"));
        run.Tap("Safe/Play"); // to the next letter
        run.Seconds(1);
        Assert.True(run.CanTap("Preview/Beside"));
        run.Press(Key.Left);
        run.Seconds(1);
        // Level 12 is on the postcard beside the finished one. Tapping its square has to bring
        // that postcard to the middle.
        run.Tap(run.World.All<PostcardLevelView>().Single(view => view.Level.LevelId == "12").Node);
        run.Seconds(1);
        // Otherwise the preview covers the finished picture.
        Assert.Equal(1, run.Find<PostcardsViewer>("Safe/Cards").SelectedSlideIndex);
    }

    /// <summary>
    /// The button changes with the postcard: "Play" on the current one, "Back" on the one after it,
    /// and "Next letter" on the finished one before it. Swiping to the right lowers the index.
    /// </summary>
    [Fact]
    public void The_button_below_the_postcards_leads_to_the_current_one()
    {
        using var player = EventPlayer.OpenPostcards(won: 9);
        var run = player.Run;
        Assert.Equal((1, "Play"), Shown());
        Swipe(-60);
        Assert.Equal((2, "Back"), Shown());
        run.Tap("Safe/Play");
        run.Seconds(0.5);
        Assert.Equal((1, "Play"), Shown());
        Swipe(60);
        Assert.Equal((0, "Next letter"), Shown());
        // Already on the first postcard, so a further swipe changes nothing.
        Swipe(60);
        Assert.Equal((0, "Next letter"), Shown());
        // Turning the wheel back also stops at the first postcard; a sideways turn moves on to the
        // next.
        run.Wheel("Safe/Cards", -1);
        run.Seconds(0.6);
        Assert.Equal((0, "Next letter"), Shown());
        run.Wheel("Safe/Cards", 0, sideways: 1);
        run.Seconds(0.6);
        Assert.Equal((1, "Play"), Shown());
        run.Press(Key.Left);
        run.Seconds(0.6);
        Assert.Equal((0, "Next letter"), Shown());
        run.Tap("Safe/Info");
        run.Seconds(1);
        Assert.True(run.Shown<LiveOpsEventTutorialPopUpVc>());
        for (var page = 0; page < 4; page++)
        {
            run.Tap("EventTutorial/Card/Button");
            run.Seconds(0.5);
        }
        Assert.Equal((0, "Next letter"), Shown()); // the same postcard as before the tutorial
        // The first tap moves to the current postcard, and only the second starts its level.
        run.Tap("Safe/Play");
        run.Seconds(0.5);
        run.Tap("Safe/Play");
        run.Until(() => run.Scene == "Game");

        (int, string) Shown() =>
            (run.Find<PostcardsViewer>("Safe/Cards").SelectedSlideIndex, run.Find<Label>("Safe/Play/Face/Text").Text);

        void Swipe(float by)
        {
            run.Drag("Safe/Cards", new Vector2(by, 0));
            run.Seconds(0.6);
        }
    }

    [Fact]
    public void A_tap_on_a_square_selects_it_before_its_level_starts()
    {
        using var player = EventPlayer.OpenPostcards();
        var run = player.Run;
        var preview = run.World.First<LiveOpsLevelPreviewController>()!;
        Assert.Equal(("1", true), (preview.Level!.LevelId, preview.IsShown));
        Assert.False(IsAbove("1")); // above this square, the preview would cover the screen's header
        run.Tap(Square("5").Node);
        // The hiding falls into the change from level 1 to 5. The preview must end up hidden and
        // not be brought back by the change that was under way.
        preview.HideAnimation(animated: true); // like a second tap before the preview has changed
        run.Seconds(1);
        Assert.False(run.CanTap("Preview/Card/Face"));
        run.Tap(Square("8").Node);
        run.Seconds(1);
        Assert.Equal(("8", true), (preview.Level!.LevelId, preview.IsShown));
        Assert.True(IsAbove("8"));
        Assert.True(CanClickBackground()); // to hide the preview
        // A second tap on the selected square hides the preview but keeps the selection, so Play
        // still starts level 8.
        run.Tap(Square("8").Node);
        run.Seconds(0.5);
        Assert.False(preview.IsShown || CanClickBackground());
        run.Tap("Safe/Play");
        run.Until(() => run.Scene == "Game");
        // The quotes belong to the search: without them level 18 would match as well.
        Assert.Contains(player.GetAnalyticsEvents("liveops_level_start"), line =>
            line.Contains("\"8\"", StringComparison.Ordinal)
        );

        PostcardLevelView Square(string level) =>
            run.World.All<PostcardLevelView>().Single(view => view.Level.LevelId == level);
        bool IsAbove(string level) => Height(run.Find<Box>("Preview/Card/Face")) > Height(Square(level).Box);
        bool CanClickBackground() => run.Find<Button>("Ground/Outside").CanClick;
        // Compares centres in world space, as the two boxes have different parents. A larger Y is
        // higher up.
        static float Height(Box box) => Vector2.Transform(box.Rect.Center, box.ToWorld).Y;
    }

    /// <summary>
    /// Single fails if closing is reported twice or not at all, for instance once by the button and
    /// again by the change of scene.
    /// </summary>
    [Theory]
    [InlineData("Safe/Back", "back")]
    [InlineData("Safe/Play", "play")]
    public void One_analytics_event_says_why_the_postcards_were_closed(string button, string why)
    {
        using var player = EventPlayer.OpenPostcards();
        player.Run.Tap(button);
        player.Run.Seconds(2);
        Assert.Contains(
            $"\"{why}\"",
            Assert.Single(player.GetAnalyticsEvents("liveops_popup_close")),
            StringComparison.Ordinal
        );
    }
}
