using KivoChess.Engine;

namespace KivoChess.LiveOps.Tests;

/// <summary>What a screen shows goes on when the tablet is turned, or the light changes, in the middle of it.</summary>
public sealed class TurnedOnTheWay
{
    [Theory]
    [InlineData(EventPlayer.OnTheRoad)]
    [InlineData(EventPlayer.OnTheCoast)]
    public void A_reward_ends_with_the_player_at_his_next_level(string now)
    {
        // The same chain, turned a little later each time: lock, clouds, road and next level; or bounce, popup and next card.
        for (var moment = 0.1; moment < 3; moment += 0.35)
        {
            using var player = new EventPlayer(now, TestPacks.WithMates, profile: DeviceProfile.Tablet).WaitForEvent();
            var run = player.Run;
            EventPlayer.Controller.CommonProgress.CompleteTutorial(EventPlayer.Event!.EventType);
            for (var level = 1; level <= 9; level++) EventPlayer.Event.SetLevelProgress($"{level}", 1);
            player.OpenEvent();
            if (now == EventPlayer.OnTheCoast) Disturb(run, moment);
            run.Until(() => run.Shown<EventRewardPopUpVc>());
            run.Seconds(0.6);
            run.Tap("EventReward/Card/Button");
            Disturb(run, moment);
            run.Until(() => run.World.First<LiveOpsEventScreenBase>() is { IsSubscribed: true });
            run.Seconds(0.5);
            var screen = run.World.First<LiveOpsEventScreenBase>()!;
            Assert.Equal("10", screen.CurrentLevel!.LevelId);
            run.Picture($"turned-{(now == EventPlayer.OnTheRoad ? "road" : "coast")}-{moment:0.00}");
            if (now == EventPlayer.OnTheRoad) run.Tap(run.World.All<MapLevel>().Single(level => level.Node.Get<Button>()!.Interactable).RT);
            else run.Tap("Safe/Play");
            run.Until(() => run.Scene == "Game");
        }
    }

    private static void Disturb(TestRun run, double moment)
    {
        run.Seconds(moment);
        run.Rotate();
        run.Choose(dark: true);
    }
}
