/*
 * Checks how an event moves through its states, unlocks levels, hands out rewards and reports
 * analytics. The tests build an EventWorld, offer event 1, start a session and play through
 * world.Game, then read the outcome from world.Event and world.Controller. Where saving matters,
 * the game is restarted in between, so the result has to come from stored data. Summarise shortens
 * the raw reports so that the analytics test can compare them as a list.
 */
using System.Text.RegularExpressions;
using static KivoChess.LiveOps.LiveOpsEventState;

namespace KivoChess.LiveOps.Tests;

/// <summary>Progress, rewards and the end of an event.</summary>
public sealed class LiveOpsEventTests
{
    [Fact]
    public void Analytics_events_cover_the_whole_event()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        foreach (var level in (string[])["a", "b", "c"])
            world.Game.Win(level);
        Assert.Equal(Won, world.Event.State);
        // The win does not end the story. Finishing the event and then withdrawing its offer lead
        // to the last two entries, finished and disappeared.
        world.Controller.SetEventFinished(1);
        world.RemoveOffer(1);
        world.StartSession();

        string[] story =
        [
            "liveops_state new",
            "liveops_start",
            "liveops_state active",
            "liveops_onboarding 4",
            "liveops_level_start a",
            "liveops_onboarding 5",
            "liveops_level_finish a",
            "liveops_level_start b",
            "liveops_stage_finish",
            "liveops_get_reward Medal:71",
            "liveops_level_finish b",
            "liveops_level_start c",
            "liveops_stage_finish",
            "liveops_get_reward Hint:5",
            "liveops_finish win",
            "liveops_state completed",
            "liveops_level_finish c",
            "liveops_state finished",
            "liveops_state disappeared",
        ];
        // The order counts too: winning c reports the stage, the reward and the end of the event
        // before the level itself.
        Assert.Equal(story, world.AnalyticsEvents.Select(Summarise).Where(report => report.Length > 0));
    }

    [Theory]
    [InlineData("", Missed)]
    [InlineData("a", Lost)]
    [InlineData("abc", Won)]
    public void The_final_state_of_an_event_depends_on_the_won_levels(string won, LiveOpsEventState end)
    {
        // The event lasts two days, so the return below falls after its end.
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday, days: 2).StartSession();
        foreach (var level in won)
            world.Game.Win($"{level}");
        world.ComeBackOn("2026-03-20 07:01");
        // The state does not change yet, because the player may be in the middle of a level.
        if (end != Won)
            Assert.Equal(Started, world.Event.State);
        world.Controller.UpdateState(allowFinish: true);
        Assert.Equal(end, world.Event.State);
        // The end must also be in the saved progress, not only in the running event.
        Assert.Equal(end, world.SavedProgress.GetProgress<LiveOpsEventProgress>(1)!.State);
    }

    [Fact]
    public void On_a_map_each_level_unlocks_the_next_and_an_interrupted_one_is_saved()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        Assert.Equal([LiveOpsLevelState.Unlocked, LiveOpsLevelState.Locked, LiveOpsLevelState.Locked], States());
        world.Game.Leave("a", 0.4f);
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(
            (LiveOpsLevelState.Played, 0.4f),
            (world.Controller.GetLevel("a")!.State, world.Controller.GetLevel("a")!.Progress)
        );
        // Losing drops the partial progress of 0.4 to 0, but a can still be won afterwards.
        world.Game.Lose("a");
        Assert.Equal(0, world.Controller.GetLevel("a")!.Progress);
        world.Game.Win("a");
        Assert.Equal([LiveOpsLevelState.Complete, LiveOpsLevelState.Unlocked, LiveOpsLevelState.Locked], States());
        // A won level stays won, even if it is lost later.
        world.Game.Lose("a");
        Assert.Equal(1, world.Controller.GetLevelsCount(LiveOpsLevelState.Complete));

        // Reads the controller again at each call, so both comparisons see the locks of that
        // moment.
        IEnumerable<LiveOpsLevelState> States() => world.Controller.GetAllLevels()!.Select(level => level.State);
    }

    [Fact]
    public void Rewards_are_given_once_and_saved_until_the_player_has_seen_them()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Game.Win("a");
        Assert.Null(world.Event.Progress.NotVisitedRewards);
        world.Game.Win("b");
        // Level b earns medal 71. The restart comes before the check, so the unseen medal must
        // have been saved.
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(
            [71u],
            world.Controller.GetRewardsToShow(world.Event.Progress.NotVisitedRewards).Select(reward => reward.Id)
        );
        // The first call marks the medal as seen and returns true; the second finds nothing left
        // and returns false.
        Assert.True(world.Event.VisitReward());
        Assert.False(world.Event.VisitReward());
        world.Game.Win("c");
        // The reward for level c is a hint, and players only see medals.
        Assert.Empty(world.Controller.GetRewardsToShow(world.Event.Progress.NotVisitedRewards));
    }

    /// <summary>
    /// Returns an event's name with its most important parameter. Returns an empty text for events whose number varies.
    /// </summary>
    private static string Summarise(string report)
    {
        var name = report.Split(' ')[0];
        if (
            !name.StartsWith("liveops_", StringComparison.Ordinal)
            || name.Contains("download", StringComparison.Ordinal)
        )
            return "";
        // A liveops event without a case here keeps its bare name instead of becoming empty, so an
        // unexpected one still makes the story differ.
        var detail = name switch
        {
            "liveops_state" => Value("state"),
            "liveops_onboarding" => Value("step"),
            "liveops_finish" => Value("reason"),
            "liveops_get_reward" => Value("message"),
            "liveops_level_start" or "liveops_level_finish" => Value("level_id"),
            _ => "",
        };
        // The state "wait" is left out of the story. TrimEnd removes the space that an empty
        // detail leaves, as in "liveops_start".
        return detail == "wait" ? "" : $"{name} {detail}".TrimEnd();

        // Finds only values in quotes: "step":"4" gives 4. A missing key gives an empty text,
        // because a failed match has empty groups.
        string Value(string key) => Regex.Match(report, $"\"{key}\":\"([^\"]*)\"").Groups[1].Value;
    }
}
