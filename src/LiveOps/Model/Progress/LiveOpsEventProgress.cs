using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace KivoChess.LiveOps;

/// <summary>
/// Saved progress of one event, without its levels. Dates are local, with the digits yyyyMMddHHmmss, or 0 if there is
/// none.
/// </summary>
public sealed class LiveOpsEventProgress
{
    // Keys of custom values. Most are flags without a value.

    /// <summary>The event's tutorial was shown.</summary>
    public const string Tutorial = "Tutorial";

    /// <summary>
    /// The event is finished. The value is empty if the player has seen the finish popup, otherwise it is the time when
    /// the event ended.
    /// </summary>
    public const string Finished = "Finished";

    /// <summary>The event's screen was opened.</summary>
    public const string GeScreen = "GeScreen";
    public const string HasDoneLevels = "HasDoneLevels";

    /// <summary>The event's time is over, and the player has used his last chance to finish a level.</summary>
    public const string LastLevel = "LastLevel";

    /// <summary>This player can have the start event.</summary>
    public const string StartEvent = "StartEvent";

    /// <summary>The banner was shown. The value is "1" if this has also happened with all packs loaded.</summary>
    public const string BannerShown = "BannerShowed";

    /// <summary>All packs of the event were loaded at some time.</summary>
    public const string WasInitialized = "WasInitialized";
    public const string SegmentChosen = "SegmentChosen";
    public const string LevelPackValidation = "LP";

    public string? EventId;
    public LiveOpsEventState State;

    /// <summary>How far the player is with the conditions for the start.</summary>
    [AllowNull]
    public LiveopsEventConditionsMeta Current
    {
        get => field ??= new();
        set;
    }

    /// <summary>Number of completed stages, which is also the index of the current one.</summary>
    public int EventStage;

    public long StartTimeLong;
    public long FinishTimeLong;
    public long ActualFinishTimeLong;

    [AllowNull]
    public List<LiveOpsProgressKeyValue> CustomValues
    {
        get => field ??= [];
        set;
    }

    /// <summary>Values that are valid only on this device, and are not synchronized.</summary>
    [AllowNull]
    public List<LiveOpsProgressKeyValue> NotSyncableCustomValues
    {
        get => field ??= [];
        set;
    }

    /// <summary>Rewards that were granted but not shown to the player yet. Null if there are none.</summary>
    public List<LiveOpsRewardItem_v3>? NotVisitedRewards;

    [AllowNull]
    public List<string> CompletedOnBoardingSteps
    {
        get => field ??= [];
        set;
    }

    /// <summary>Number of the sequence of levels that the player has.</summary>
    public int Segment;

    public static LiveOpsEventProgress GetStartProgress(LiveOpsEventConfig config) => GetStartProgress(config.Id);

    public static LiveOpsEventProgress GetStartProgress(int eventId) =>
        new() { EventId = eventId.ToString(CultureInfo.InvariantCulture) };

    /// <summary>Sets a value and returns whether it has changed.</summary>
    public bool SetCustomValue(string key, string? value) => Set(CustomValues, key, value);

    public bool IsCustomValue(string key) => CustomValues.Exists(pair => pair.Key == key);

    public bool GetCustomValue(string key, out string? value) => Get(CustomValues, key, out value);

    /// <summary>Sets a value that is valid only on this device, and returns whether it has changed.</summary>
    public bool SetNonSyncableCustomValue(string key, string? value) => Set(NotSyncableCustomValues, key, value);

    public bool GetNonSyncableCustomValue(string key, out string? value) =>
        Get(NotSyncableCustomValues, key, out value);

    /// <summary>
    /// Returns whether the progress of another copy can be merged. A started event accepts only progress with the same
    /// sequence of levels.
    /// </summary>
    public bool IsNeedToMerge([NotNullWhen(true)] LiveOpsEventProgress? syncProgress) =>
        syncProgress is not null && (State < LiveOpsEventState.Started || Segment == syncProgress.Segment);

    /// <summary>
    /// Merges the progress of another copy of the player's data into this one. Returns whether anything has changed.
    /// </summary>
    public bool Merge(LiveOpsEventProgress? syncProgress)
    {
        if (syncProgress is null)
            return false;
        var changed =
            SetField(ref State, GetFurtherState(State, syncProgress.State))
            | SetField(ref Segment, syncProgress.Segment);
        foreach (var pair in syncProgress.CustomValues)
            if (!IsCustomValue(pair.Key))
                changed |= SetCustomValue(pair.Key, pair.Value);
        changed |= SetField(ref StartTimeLong, Math.Max(StartTimeLong, syncProgress.StartTimeLong));
        if (syncProgress.EventStage > EventStage)
        {
            EventStage = syncProgress.EventStage;
            NotVisitedRewards = syncProgress.NotVisitedRewards;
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

    /// <summary>
    /// Returns the higher state. Won comes first, even if the player has missed the event on his other device.
    /// </summary>
    private static LiveOpsEventState GetFurtherState(LiveOpsEventState one, LiveOpsEventState other) =>
        one == LiveOpsEventState.Won || other == LiveOpsEventState.Won ? LiveOpsEventState.Won
        : one > other ? one
        : other;

    private static bool SetField<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        return true;
    }

    private static bool Set(List<LiveOpsProgressKeyValue> values, string key, string? value)
    {
        if (values.Find(pair => pair.Key == key) is not { } known)
            values.Add(new() { Key = key, Value = value });
        else if (known.Value == value)
            return false;
        else
            known.Value = value;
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
