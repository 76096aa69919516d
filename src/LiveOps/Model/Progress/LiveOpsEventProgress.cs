using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace KivoChess.LiveOps;

/// <summary>What is kept of one event, without its levels. Dates are local, as the digits yyyyMMddHHmmss; 0 is none.</summary>
public sealed class LiveOpsEventProgress
{
    // Keys of custom values. Most are flags, whose value is nothing.

    /// <summary>The introduction was shown.</summary>
    public const string Tutorial = "Tutorial";
    /// <summary>The event is among the finished ones. Nothing if the player has taken leave of it, else the moment at which it went unseen.</summary>
    public const string Finished = "Finished";
    /// <summary>The event's screen was opened.</summary>
    public const string GeScreen = "GeScreen";
    public const string HasDoneLevels = "HasDoneLevels";
    /// <summary>The time is over, and the player has also had his last chance to finish a level.</summary>
    public const string LastLevel = "LastLevel";
    /// <summary>A start event that this player may have.</summary>
    public const string StartEvent = "StartEvent";
    /// <summary>"1" once everything of the event was there when its banner was shown.</summary>
    public const string BannerShown = "BannerShowed";
    /// <summary>Everything of the event was there at some time.</summary>
    public const string WasInitialized = "WasInitialized";
    public const string SegmentChosen = "SegmentChosen";
    public const string LevelPackValidation = "LP";

    public string? EventId;
    public LiveOpsEventState State;

    /// <summary>How far the player has come with the conditions for its start.</summary>
    [AllowNull] public LiveopsEventConditionsMeta Current { get => field ??= new(); set; }

    /// <summary>Stages that are done, which is also the place of the present one.</summary>
    public int EventStage;

    public long StartTimeLong;
    public long FinishTimeLong;
    public long ActualFinishTimeLong;

    [AllowNull] public List<LiveOpsProgressKeyValue> CustomValues { get => field ??= []; set; }

    /// <summary>Hold for this device only.</summary>
    [AllowNull] public List<LiveOpsProgressKeyValue> NotSyncableCustomValues { get => field ??= []; set; }

    /// <summary>Granted, but the player has not seen them yet. Null without any.</summary>
    public List<LiveOpsRewardItem_v3>? NotVisitedRewards;

    [AllowNull] public List<string> CompletedOnBoardingSteps { get => field ??= []; set; }

    /// <summary>Which sequence of levels the player has.</summary>
    public int Segment;

    public static LiveOpsEventProgress GetStartProgress(LiveOpsEventConfig config) => GetStartProgress(config.Id);
    public static LiveOpsEventProgress GetStartProgress(int eventId) => new() { EventId = eventId.ToString(CultureInfo.InvariantCulture) };

    /// <summary>True if that changes anything.</summary>
    public bool SetCustomValue(string key, string? value) => Set(CustomValues, key, value);
    public bool IsCustomValue(string key) => CustomValues.Exists(pair => pair.Key == key);
    public bool GetCustomValue(string key, out string? value) => Get(CustomValues, key, out value);

    /// <inheritdoc cref="SetCustomValue"/>
    public bool SetNonSyncableCustomValue(string key, string? value) => Set(NotSyncableCustomValues, key, value);
    public bool GetNonSyncableCustomValue(string key, out string? value) => Get(NotSyncableCustomValues, key, out value);

    /// <summary>An event that runs takes nothing that was played with other levels.</summary>
    public bool IsNeedToMerge([NotNullWhen(true)] LiveOpsEventProgress? syncProgress) =>
        syncProgress is not null && (State < LiveOpsEventState.Started || Segment == syncProgress.Segment);

    /// <summary>Takes over what another copy of the player's data has ahead of this one. True if that changes anything.</summary>
    public bool Merge(LiveOpsEventProgress? syncProgress)
    {
        if (syncProgress is null) return false;
        var changed = SetField(ref State, GetFurtherState(State, syncProgress.State)) | SetField(ref Segment, syncProgress.Segment);
        foreach (var pair in syncProgress.CustomValues)
            if (!IsCustomValue(pair.Key)) changed |= SetCustomValue(pair.Key, pair.Value);
        changed |= SetField(ref StartTimeLong, Math.Max(StartTimeLong, syncProgress.StartTimeLong));
        if (syncProgress.EventStage > EventStage)
        {
            (EventStage, NotVisitedRewards) = (syncProgress.EventStage, syncProgress.NotVisitedRewards);
            changed = true;
        }
        changed |= SetField(ref FinishTimeLong, Math.Max(FinishTimeLong, syncProgress.FinishTimeLong));
        if (syncProgress.CompletedOnBoardingSteps.Count > CompletedOnBoardingSteps.Count)
        {
            CompletedOnBoardingSteps = [.. syncProgress.CompletedOnBoardingSteps];
            changed = true;
        }
        return changed;
    }

    /// <summary>Who won on one device has not missed the event because the other one lay in a drawer.</summary>
    private static LiveOpsEventState GetFurtherState(LiveOpsEventState one, LiveOpsEventState other) =>
        one == LiveOpsEventState.Won || other == LiveOpsEventState.Won ? LiveOpsEventState.Won : one > other ? one : other;

    private static bool SetField<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        field = value;
        return true;
    }

    private static bool Set(List<LiveOpsProgressKeyValue> values, string key, string? value)
    {
        if (values.Find(pair => pair.Key == key) is not { } known) values.Add(new() { Key = key, Value = value });
        else if (known.Value == value) return false;
        else known.Value = value;
        return true;
    }

    private static bool Get(List<LiveOpsProgressKeyValue> values, string key, out string? value)
    {
        var found = values.Find(pair => pair.Key == key);
        value = found?.Value;
        return found is not null;
    }
}

public sealed class LiveOpsProgressKeyValue
{
    public string Key = "";
    public string? Value;
}
