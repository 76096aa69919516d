using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps.Tests;

/// <summary>Turning pages in popups and postcards.</summary>
public sealed class PostcardScreenTests
{
    private static readonly LiveOpsRewardItem_v3 _medal = new()
    {
        Id = 1_000_541,
        Type = LiveOpsRewardType.Medal,
        Data = 1,
    };

    [Fact]
    public void Rewards_are_shown_page_by_page_and_collected_on_the_last_one()
    {
        using var player = Begin(finished: 0);
        var run = player.Run;
        var taken = 0;
        // The event has no page for hints, so the hint is left out.
        EventPlayer.Controller.WindowsManager.Open<EventRewardPopUpVc, EventRewardPopupSettings>(
            new()
            {
                Rewards = [_medal, new() { Type = LiveOpsRewardType.Hint, Data = 3 }, _medal, _medal],
                TargetRewardPage = 7,
                OnCloseCallback = () => taken++,
            },
            isPopup: true
        );
        run.Seconds(1);
        Assert.Equal("Collect", Button());
        run.Back();
        run.Seconds(0.5);
        Assert.Equal("Next", Button());
        run.Drag("EventReward/Card/Pages", new Vector2(60, 0));
        run.Seconds(0.5);
        run.Back();
        run.Seconds(0.5);
        Assert.Equal((0, "Next"), (run.Find<PageStrip>("EventReward/Card/Pages").Current, Button()));
        for (var page = 0; page < 3; page++)
        {
            Assert.Equal(0, taken);
            run.Tap("EventReward/Card/Button");
            run.Seconds(0.5);
        }
        Assert.Equal(1, taken);
        Assert.False(run.Shown<EventRewardPopUpVc>());

        string Button() => run.Find<Label>("EventReward/Card/Button/Face/Text").Text;
    }

    [Fact]
    public void The_button_below_the_postcards_leads_to_the_current_one()
    {
        using var player = Begin(finished: 9);
        var run = player.Run;
        Assert.Equal((1, "Play"), Shown());
        Swipe(-60);
        Assert.Equal((2, "Back"), Shown());
        run.Tap("Safe/Play");
        run.Seconds(0.5);
        Assert.Equal((1, "Play"), Shown());
        Swipe(60);
        Assert.Equal((0, "Next letter"), Shown());
        Swipe(60);
        Assert.Equal((0, "Next letter"), Shown());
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
    public void A_square_is_selected_before_its_level_starts()
    {
        using var player = Begin(finished: 0);
        var run = player.Run;
        var preview = run.World.First<LiveOpsLevelPreviewController>()!;
        Assert.Equal(("1", true), (preview.Level!.LevelId, preview.IsShown));
        Assert.False(IsAbove("1")); // above this square, the preview would cover the screen's header
        run.Tap(Square("5").Node);
        preview.HideAnimation(animated: true); // like a second tap before the preview has changed
        run.Seconds(1);
        Assert.False(run.CanTap("Preview/Card/Face"));
        run.Tap(Square("8").Node);
        run.Seconds(1);
        Assert.Equal(("8", true), (preview.Level!.LevelId, preview.IsShown));
        Assert.True(IsAbove("8"));
        run.Tap(Square("8").Node);
        run.Seconds(0.5);
        Assert.False(preview.IsShown);
        run.Tap("Safe/Play");
        run.Until(() => run.Scene == "Game");
        Assert.Contains(player.GetAnalyticsEvents("liveops_level_start"), line =>
            line.Contains("\"8\"", StringComparison.Ordinal)
        );

        PostcardLevelView Square(string level) =>
            run.World.All<PostcardLevelView>().Single(view => view.Level.LevelId == level);
        bool IsAbove(string level) => Height(run.Find<Box>("Preview/Card/Face")) > Height(Square(level).Box);
        static float Height(Box box) => Vector2.Transform(box.Rect.Center, box.ToWorld).Y;
    }

    [Theory]
    [InlineData("Safe/Back", "back")]
    [InlineData("Safe/Play", "play")]
    public void One_analytics_event_says_why_the_postcards_were_closed(string button, string why)
    {
        using var player = Begin(finished: 0);
        player.Run.Tap(button);
        player.Run.Seconds(2);
        Assert.Contains(
            $"\"{why}\"",
            Assert.Single(player.GetAnalyticsEvents("liveops_popup_close")),
            StringComparison.Ordinal
        );
    }

    private static EventPlayer Begin(int finished)
    {
        var player = new EventPlayer(packs: AppContext.BaseDirectory).WaitForEvent();
        EventPlayer.Controller.CommonProgress.CompleteTutorial(LiveOpsEventType.postcard);
        for (var level = 1; level <= finished; level++)
            EventPlayer.Event!.SetLevelProgress($"{level}", 1);
        EventPlayer.Event!.VisitReward();
        player.OpenEvent();
        player.Run.Seconds(1);
        return player;
    }
}
