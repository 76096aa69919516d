/*
 * Checks how progress from elsewhere is combined with the progress on this device. In most tests
 * one world plays and writes its state with GetSyncData into two stores, and a second world with
 * its own progress reads them with MergeSyncData. The stores live outside both worlds, so they
 * outlast the first one, which is closed before the second begins. The expected percentages come
 * from three levels: one won level gives 33, two give 66 and three give 100.
 */
using KivoChess.Core;
using static KivoChess.LiveOps.LiveOpsEventState;

namespace KivoChess.LiveOps.Tests;

/// <summary>Progress that comes from another device or from an older version.</summary>
public sealed class LiveOpsControllerSyncTests
{
    [Fact]
    public void The_progress_of_two_devices_is_merged()
    {
        var (settings, progress) = (new MemoryStore(), new Game.LiveOpsProgressCollection(new MemoryStore()));
        using (var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession())
        {
            world.Game.Win("a");
            world.Game.Win("b");
            // Event 9 is not offered on either device. It only shows that the list of finished
            // events is carried over as well.
            world.Controller.CommonProgress.AddFinishedEvent(9, Lost, 0);
            world.Controller.GetSyncData(settings, progress);
        }

        using var other = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        // Level "a" is only begun here, but won on the first device. The win must replace the
        // partial progress, which gives 66 percent and unlocks "c".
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
        // The state of the other device must be complete in the stores before this world closes.
        using (var other = new EventWorld().Offer(1, EventWorld.Yesterday, type: (int)type).StartSession())
        {
            foreach (var level in there)
                other.Game.Win($"{level}");
            other.Controller.GetSyncData(settings, progress);
        }
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday, type: (int)type).StartSession();
        foreach (var level in here)
            world.Game.Win($"{level}");
        // Merging the same data a second time must change nothing, or the reward would be given
        // twice.
        for (var i = 0; i < 2; i++)
            world.Controller.MergeSyncData(settings, progress);
        Check();
        // The check is repeated after a restart to show that the merged progress and its reward
        // were saved.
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

    /// <summary>
    /// The other device has always won two levels. The first row differs in its segment and the
    /// fourth in its event, so their wins do not count here and the result stays at 0 percent.
    /// </summary>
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
        using (var other = new EventWorld().Offer(hisEvent, EventWorld.Yesterday).StartSession())
        {
            other.Game.Win("a");
            other.Game.Win("b");
            // The state is set by hand, since two won levels alone would leave the event started.
            // This way a lost event can still bring 66 percent.
            other.Event.Progress.State = his;
            other.Event.Progress.Segment = segment;
            other.Event.SetCustomValue("anything", null); // saves the progress
            other.Controller.GetSyncData(settings, progress);
        }
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Controller.MergeSyncData(settings, progress);
        Assert.Equal((1, percent, state), (world.Event.Id, world.Event.CompletePercent, world.Event.State));
        // The other device may be in an event that has not started here. Its progress is saved for this event's start.
        Assert.Equal(
            hisEvent == 2,
            world.SavedProgress.GetProgress<LiveOpsEventProgress>(2) is { State: Started }
                && world.SavedProgress.GetProgress<MapProgress>(2)!.GetIncompleteCount() == 1
        );
    }

    /// <summary>
    /// Merge answers whether it changed anything: a won event takes nothing from a missed one,
    /// while the missed one becomes won. With different segments the progress is not merged, even
    /// if the other side has won.
    /// </summary>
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
    /// Both rounds use the same store. The first one moves event 7 with stage 3, and the second one
    /// must find that this has been done and leave event 8 without progress.
    /// </summary>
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

    /// <summary>
    /// Keeps values as JSON text instead of objects, so a later change to an object does not reach
    /// the store, and each read builds a new one. That separates two worlds much as two devices
    /// are.
    /// </summary>
    private sealed class MemoryStore : IDataProvider
    {
        private readonly Dictionary<string, string> _texts = [];
        private readonly GeneralJsonProvider _json = new();

        public void SetValue<T>(string key, T value) => _texts[key] = _json.ToJson(value);

        /// <summary>
        /// A missing key gives the default value. The type is not part of the key, so the caller
        /// has to read a value as a type that fits the saved text.
        /// </summary>
        public T GetValue<T>(string key, T defaultValue) =>
            _texts.TryGetValue(key, out var text) ? _json.FromJson<T>(text)! : defaultValue;

        public void Delete<T>(string key) => _texts.Remove(key);

        public void DeleteAll() => _texts.Clear();

        public bool HasKey<T>(string key) => _texts.ContainsKey(key);

        public void ForceSave() { }
    }
}
