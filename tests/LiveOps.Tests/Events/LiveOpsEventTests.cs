using System.Text.RegularExpressions;
using KivoChess.Core;
using static KivoChess.LiveOps.LiveOpsEventState;

namespace KivoChess.LiveOps.Tests;

/// <summary>Progress, rewards and the end of an event.</summary>
public sealed class LiveOpsEventTests
{
    private const string Yesterday = "2026-03-18T12:00:00Z";

    [Fact]
    public void Analytics_events_cover_the_whole_event()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        foreach (var level in (string[])["a", "b", "c"])
            world.Game.Win(level);
        Assert.Equal(Won, world.Event.State);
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
        Assert.Equal(story, world.AnalyticsEvents.Select(Summarise).Where(report => report.Length > 0));
    }

    [Theory]
    [InlineData("", Missed)]
    [InlineData("a", Lost)]
    [InlineData("abc", Won)]
    public void The_final_state_depends_on_the_won_levels(string won, LiveOpsEventState end)
    {
        using var world = new EventWorld().Offer(1, Yesterday, days: 2).StartSession();
        foreach (var level in won)
            world.Game.Win($"{level}");
        world.ComeBackOn("2026-03-20 12:01");
        // The state does not change yet, because the player may be in the middle of a level.
        if (end != Won)
            Assert.Equal(Started, world.Event.State);
        world.Controller.UpdateState(allowFinish: true);
        Assert.Equal(end, world.Event.State);
        Assert.Equal(end, world.SavedProgress.GetProgress<LiveOpsEventProgress>(1)!.State);
    }

    [Fact]
    public void On_a_map_each_level_unlocks_the_next_and_an_interrupted_one_is_saved()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        Assert.Equal([LiveOpsLevelState.Unlocked, LiveOpsLevelState.Locked, LiveOpsLevelState.Locked], States());
        world.Game.Leave("a", 0.4f);
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(
            (LiveOpsLevelState.Played, 0.4f),
            (world.Controller.GetLevel("a")!.State, world.Controller.GetLevel("a")!.Progress)
        );
        world.Game.Lose("a");
        Assert.Equal(0, world.Controller.GetLevel("a")!.Progress);
        world.Game.Win("a");
        Assert.Equal([LiveOpsLevelState.Complete, LiveOpsLevelState.Unlocked, LiveOpsLevelState.Locked], States());
        // A won level stays won, even if it is lost later.
        world.Game.Lose("a");
        Assert.Equal(1, world.Controller.GetLevelsCount(LiveOpsLevelState.Complete));

        IEnumerable<LiveOpsLevelState> States() => world.Controller.GetAllLevels()!.Select(level => level.State);
    }

    [Fact]
    public void Rewards_are_given_once_and_wait_until_the_player_has_seen_them()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        Assert.Null(world.Event.Progress.NotVisitedRewards);
        world.Game.Win("b");
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(
            [71u],
            world.Controller.GetRewardsToShow(world.Event.Progress.NotVisitedRewards).Select(reward => reward.Id)
        );
        Assert.True(world.Event.VisitReward());
        Assert.False(world.Event.VisitReward());
        world.Game.Win("c");
        // No reward is shown for a hint.
        Assert.Empty(world.Controller.GetRewardsToShow(world.Event.Progress.NotVisitedRewards));
    }

    [Fact]
    public void The_progress_of_two_devices_is_merged()
    {
        var (settings, progress) = (new MemoryStore(), new Game.LiveOpsProgressCollection(new MemoryStore()));
        using (var world = new EventWorld().Offer(1, Yesterday).StartSession())
        {
            world.Game.Win("a");
            world.Game.Win("b");
            world.Controller.CommonProgress.AddFinishedEvent(9, Lost, 0);
            world.Controller.GetSyncData(settings, progress);
        }

        using var other = new EventWorld().Offer(1, Yesterday).StartSession();
        other.Game.Leave("a", 0.3f);
        other.Controller.MergeSyncData(settings, progress);
        Assert.Equal((1, 66), (other.Event.Progress.EventStage, other.Event.CompletePercent));
        Assert.Equal(LiveOpsLevelState.Unlocked, other.Controller.GetLevel("c")!.State);
        Assert.Equal([71u], other.Event.Progress.NotVisitedRewards!.Select(reward => reward.Id));
        Assert.Equal([9], other.Controller.GetFinishedEvents());
    }

    /// <summary>On a map the levels are won in a fixed order, on postcards in any order.</summary>
    [Theory]
    [InlineData(LiveOpsEventType.map, "", "", 0, Started, "")]
    [InlineData(LiveOpsEventType.map, "ab", "a", 66, Started, "Medal")]
    [InlineData(LiveOpsEventType.map, "a", "abc", 100, Won, "Hint")]
    [InlineData(LiveOpsEventType.map, "abc", "ab", 100, Won, "Hint")]
    [InlineData(LiveOpsEventType.postcard, "a", "b", 66, Started, "Medal")]
    [InlineData(LiveOpsEventType.postcard, "c", "a", 66, Started, "Medal")]
    [InlineData(LiveOpsEventType.postcard, "ab", "c", 100, Won, "Hint")]
    [InlineData(LiveOpsEventType.postcard, "c", "ab", 100, Won, "Hint")]
    public void Levels_won_on_either_device_count_and_give_their_reward(
        LiveOpsEventType type,
        string here,
        string there,
        int percent,
        LiveOpsEventState state,
        string reward
    )
    {
        var (settings, progress) = (new MemoryStore(), new Game.LiveOpsProgressCollection(new MemoryStore()));
        using (var other = new EventWorld().Offer(1, Yesterday, type: (int)type).StartSession())
        {
            foreach (var level in there)
                other.Game.Win($"{level}");
            other.Controller.GetSyncData(settings, progress);
        }
        using var world = new EventWorld().Offer(1, Yesterday, type: (int)type).StartSession();
        foreach (var level in here)
            world.Game.Win($"{level}");
        for (var i = 0; i < 2; i++)
            world.Controller.MergeSyncData(settings, progress);
        Check();
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Check();

        void Check()
        {
            Assert.Equal((percent, state), (world.Event.CompletePercent, world.Event.State));
            Assert.Equal(
                reward,
                string.Join(' ', (world.Event.Progress.NotVisitedRewards ?? []).Select(one => one.Type))
            );
        }
    }

    [Theory]
    [InlineData(1, Started, 2, 0, Started)] // the other device has different levels
    [InlineData(1, Lost, 0, 66, Lost)] // on the other device the event is over
    [InlineData(1, Missed, 0, 66, Missed)]
    [InlineData(2, Started, 0, 0, Started)] // the other device plays another event
    [InlineData(1, Started, 0, 66, Started)]
    public void Only_progress_of_the_same_event_and_levels_is_merged(
        int hisEvent,
        LiveOpsEventState his,
        int segment,
        int percent,
        LiveOpsEventState state
    )
    {
        var (settings, progress) = (new MemoryStore(), new Game.LiveOpsProgressCollection(new MemoryStore()));
        using (var other = new EventWorld().Offer(hisEvent, Yesterday).StartSession())
        {
            other.Game.Win("a");
            other.Game.Win("b");
            other.Event.Progress.State = his;
            other.Event.Progress.Segment = segment;
            other.Event.SetCustomValue("anything", null); // saves the progress
            other.Controller.GetSyncData(settings, progress);
        }
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Controller.MergeSyncData(settings, progress);
        Assert.Equal((1, percent, state), (world.Event.Id, world.Event.CompletePercent, world.Event.State));
        // The progress of another event is saved until this event starts here.
        Assert.Equal(
            hisEvent == 2,
            world.SavedProgress.GetProgress<LiveOpsEventProgress>(2) is { State: Started }
                && world.SavedProgress.GetProgress<MapProgress>(2)!.GetIncompleteCount() == 1
        );
    }

    [Fact]
    public void Progress_of_an_older_version_is_migrated_only_once()
    {
        var store = new MemoryStore();
        var progress = new Game.LiveOpsProgressCollection(store);
        foreach (var (id, stage) in ((int, int)[])[(7, 3), (8, 4)])
            LiveOpsController.MigrateToKivoLiveOps(
                store,
                progress,
                new() { CurrentEventId = id },
                new() { EventStage = stage },
                null,
                new() { Version = "old" }
            );
        Assert.Equal(
            (3, "old", null),
            (
                progress.GetProgress<LiveOpsEventProgress>(7)!.EventStage,
                progress.GetProgress<MapProgress>(7)!.Version,
                progress.GetProgress<LiveOpsEventProgress>(8)
            )
        );
    }

    [Fact]
    public void After_the_data_is_removed_the_event_starts_from_the_beginning()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        world.Controller.SetEventFinished(7, new(), isStartEvent: false);
        EventWorld.Settings.DeleteAll();
        world.Controller.ResetAfterDataRemoval();
        world.Run.Seconds(1);
        Assert.True(world.Event.CanShowFullUi);
        Assert.Equal(0, world.Event.CompletePercent);
        Assert.Empty(world.Controller.GetFinishedEvents());
        Assert.Equal(2, world.Server.Count("/1/levels"));
    }

    [Fact]
    public void Removing_the_data_cancels_retries_of_earlier_downloads()
    {
        using var world = new EventWorld().Offer(1, Yesterday);
        world.Server.Pages["/1/levels"] = world.Server.Pages["/2/levels"] = _ => 500;
        world.StartSession();
        world.Run.Seconds(10);
        EventWorld.Settings.DeleteAll();
        world.Controller.ResetAfterDataRemoval();
        world.Run.Seconds(1);
        var before = Asked();
        world.Run.Seconds(25); // 30 seconds have passed since the first failure, but not since the data was removed
        Assert.Equal(before, Asked());
        world.Run.Seconds(10);
        Assert.Equal(before + 1, Asked());

        int Asked() => world.Server.Count("/1/levels") + world.Server.Count("/2/levels");
    }

    [Fact]
    public void Merging_prefers_a_won_event_to_a_missed_one()
    {
        var (won, missed) = (new LiveOpsEventProgress { State = Won }, new LiveOpsEventProgress { State = Missed });
        Assert.False(won.Merge(missed));
        Assert.True(missed.Merge(won));
        Assert.Equal(Won, missed.State);
        Assert.False(
            new LiveOpsEventProgress { State = Started, Segment = 1 }.IsNeedToMerge(new() { State = Won, Segment = 2 })
        );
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
        var detail = name switch
        {
            "liveops_state" => Value("state"),
            "liveops_onboarding" => Value("step"),
            "liveops_finish" => Value("reason"),
            "liveops_get_reward" => Value("message"),
            "liveops_level_start" or "liveops_level_finish" => Value("level_id"),
            _ => "",
        };
        return detail == "wait" ? "" : $"{name} {detail}".TrimEnd();

        string Value(string key) => Regex.Match(report, $"\"{key}\":\"([^\"]*)\"").Groups[1].Value;
    }

    private sealed class MemoryStore : IDataProvider
    {
        private readonly Dictionary<string, string> _texts = [];
        private readonly GeneralJsonProvider _json = new();

        public void SetValue<T>(string key, T value) => _texts[key] = _json.ToJson(value);

        public T GetValue<T>(string key, T defaultValue) =>
            _texts.TryGetValue(key, out var text) ? _json.FromJson<T>(text)! : defaultValue;

        public void Delete<T>(string key) => _texts.Remove(key);

        public void DeleteAll() => _texts.Clear();

        public bool HasKey<T>(string key) => _texts.ContainsKey(key);

        public void ForceSave() { }
    }
}
