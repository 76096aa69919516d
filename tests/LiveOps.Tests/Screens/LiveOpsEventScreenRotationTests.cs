/*
 * Plays the step from a closed reward to the next level, with a rotation and a switch to the dark
 * theme placed at nine moments of it. Nine levels are marked as won, so opening the event brings
 * up the reward. After its button is tapped, the screen must take input again, stand on level 10
 * and be able to start it. RotateAndChangeTheme supplies the disturbance, and a new EventPlayer
 * for each round keeps the rounds apart.
 */
using KivoChess.Engine;

namespace KivoChess.LiveOps.Tests;

/// <summary>Animations finish even if the tablet is rotated and the theme changes while they run.</summary>
public sealed class LiveOpsEventScreenRotationTests
{
    [Theory]
    [InlineData(EventPlayer.DuringMapEvent)]
    [InlineData(EventPlayer.DuringPostcardEvent)]
    public void After_a_reward_the_next_level_is_selected_even_if_the_tablet_was_rotated(string now)
    {
        // Each round rotates the tablet a little later in the same sequence of animations.
        for (var moment = 0.1; moment < 3; moment += 0.35)
        {
            // moment runs through 0.10, 0.45, 0.80 and so on up to 2.90 seconds.
            using var player = new EventPlayer(
                now,
                TestPacks.WithMateInOneLevels,
                profile: DeviceProfile.Tablet
            ).WaitForEvent();
            var run = player.Run;
            EventPlayer.Controller.CommonProgress.CompleteTutorial(EventPlayer.Event!.EventType);
            for (var level = 1; level <= 9; level++)
                EventPlayer.Event.SetLevelProgress($"{level}", 1);
            player.OpenEvent();
            // With postcards the tablet is also turned before the reward has appeared; the map is
            // disturbed only after it.
            if (now == EventPlayer.DuringPostcardEvent)
                RotateAndChangeTheme(run, moment);
            run.Until(() => run.Shown<EventRewardPopUpVc>());
            run.Seconds(0.6);
            run.Tap("EventReward/Card/Button");
            RotateAndChangeTheme(run, moment);
            run.Until(() => run.World.First<LiveOpsEventScreenBase>() is { IsSubscribed: true });
            run.Seconds(0.5);
            var screen = run.World.First<LiveOpsEventScreenBase>()!;
            Assert.Equal("10", screen.CurrentLevel!.LevelId);
            run.ComparePicture($"turned-{(now == EventPlayer.DuringMapEvent ? "road" : "coast")}-{moment:0.00}");
            // Single throws unless exactly one level of the map can be tapped.
            if (now == EventPlayer.DuringMapEvent)
                run.Tap(run.World.All<MapLevel>().Single(level => level.Node.Get<Button>()!.Interactable).RT);
            else
                run.Tap("Safe/Play");
            run.Until(() => run.Scene == "Game");
        }
    }

    private static void RotateAndChangeTheme(TestRun run, double moment)
    {
        run.Seconds(moment);
        run.Rotate();
        run.ChangeSystemSettings(dark: true);
    }
}
