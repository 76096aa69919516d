using System.Numerics;
using KivoChess.Engine;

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
        run.PullUntil(() => run.CanTap("EventTutorial/Card/Button"));
        run.Seconds(0.5);
        run.PullThroughAllSizes("EventTutorial/Card/Button");
        for (var page = 0; page < 4; page++)
        {
            run.Tap("EventTutorial/Card/Button");
            run.Seconds(0.6);
        }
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
        area.ScrollOffset = new(0, area.Range.Y / 2);
        run.Frames(2);
        var middle = Middle();
        foreach (var size in (Vector2[])[new(1024, 768), new(1900, 1500), new(3440, 1440), new(1366, 768)])
        {
            run.Resize(size.X, size.Y);
            run.Frames(2);
            Assert.Equal(middle, Middle(), 1f);
        }

        float Middle() => area.Box.Size.Y / 2 - area.Content!.Offset.Y;
    }

    [Fact]
    public void A_postcard_finishes_its_movement_while_the_window_is_resized()
    {
        using var player = Begin(EventPlayer.DuringPostcardEvent);
        var run = player.Run;
        run.Resize(1366, 768);
        run.Drag("Safe/Cards", new Vector2(-60, 0));
        var cards = run.Find<PostcardsViewer>("Safe/Cards");
        run.PullUntil(() =>
            cards.StageViews[1].Box.ToWorld.Translation is var place
            && MathF.Abs(run.World.Camera.ToViewFraction(new(place, 0)).X - 0.5f) < 0.01f
        );
        run.PullThroughAllSizes("Safe/Back", "Safe/Info", "Safe/Play");
        Assert.Equal(1, cards.SelectedSlideIndex);
        run.Tap("Safe/Play"); // returns to the first postcard
        run.Seconds(0.6);

        // The preview of the selected level is beside the postcard in a wide window, and covers a square in a narrow
        // one.
        var preview = run.World.First<LiveOpsLevelPreviewController>()!;
        run.Resize(1366, 768);
        run.Seconds(0.5);
        Assert.True(preview.IsLargeCardUsed && run.CanTap("Preview/Beside"));
        run.Resize(560, 800);
        run.Seconds(0.5);
        Assert.True(!preview.IsLargeCardUsed && run.CanTap("Preview/Card/Face"));
    }

    private static EventPlayer Begin(string now)
    {
        var player = new EventPlayer(now, AppContext.BaseDirectory, profile: DeviceProfile.Tablet).WaitForEvent();
        EventPlayer.Controller.CommonProgress.CompleteTutorial(EventPlayer.Event!.EventType);
        player.Run.Resize(1366, 768);
        player.OpenEvent();
        player.Run.Seconds(1);
        return player;
    }
}
