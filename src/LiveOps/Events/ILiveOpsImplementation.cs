namespace KivoChess.LiveOps;

/// <summary>Defines how an event is played. Both existing kinds have levels in stages.</summary>
public interface ILiveOpsImplementation
{
    Type ProgressType { get; }

    /// <summary>Share of completed levels in percent, rounded down.</summary>
    int CompletePercent { get; }
    bool IsInitialized { get; }

    /// <summary>Reads the levels for a segment of players, or those of segment 0 if it has none.</summary>
    (bool Ok, LiveOpsSequence? Sequence, string? Error, int Segment) TryValidateLevelPack(int segment);
    void Initialize(LiveOpsSequence sequence);

    /// <summary>Returns the rewards that are due now, or null if there are none.</summary>
    List<LiveOpsRewardItem_v3>? GetAvailableRewards();

    /// <summary>Returns the rewards for this number of completed levels, or null if there are none.</summary>
    List<LiveOpsRewardItem_v3>? GetAvailableRewards(int completeLevels);

    /// <summary>Returns whether the player may still finish a started level after the end of the event.</summary>
    bool IsLastChance();
    bool CheckWinCondition();

    /// <summary>
    /// Updates the progress of a level. Returns whether the caller still has to save the progress of the event.
    /// </summary>
    bool SetLevelProgress(string levelId, float progress);

    /// <summary>
    /// Merges the progress of another copy of the player's data. Returns whether anything has changed.
    /// </summary>
    bool OnMerge(ILiveOpsProgressCollection syncCollection, bool syncLevelsInProgress);
}

public static class LiveOpsImplementationFactory
{
    public static LiveOpsStageBasedEvent GetImplementation(
        LiveOpsEventType type,
        LiveOpsEventInitializationData data,
        LiveOpsEvent liveOpsEvent
    ) =>
        type switch
        {
            LiveOpsEventType.map => new MapGameEvent(data, liveOpsEvent),
            LiveOpsEventType.postcard => new PostcardsGameEvent(data, liveOpsEvent),
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
}
