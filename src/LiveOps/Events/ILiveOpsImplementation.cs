namespace KivoChess.LiveOps;

/// <summary>How an event is played. Both kinds that exist have levels in stages.</summary>
public interface ILiveOpsImplementation
{
    Type ProgressType { get; }

    /// <summary>In whole percents, rounded down.</summary>
    int CompletePercent { get; }
    bool IsInitialized { get; }

    /// <summary>Reads the levels for a segment; another one is answered where there are none for it.</summary>
    (bool Ok, LiveOpsSequence? Sequence, string? Error, int Segment) TryValidateLevelPack(int segment);
    void Initialize(LiveOpsSequence sequence);

    /// <summary>What is due now. Null without any.</summary>
    List<LiveOpsRewardItem_v3>? GetAvailableRewards();

    /// <summary>What is due with this many levels done. Null without any.</summary>
    List<LiveOpsRewardItem_v3>? GetAvailableRewards(int completeLevels);

    /// <summary>The time may be over, but a level that was begun can still be finished.</summary>
    bool IsLastChance();
    bool CheckWinCondition();

    /// <summary>True if the event's own record has changed and is not stored yet.</summary>
    bool SetLevelProgress(string levelId, float progress);

    /// <inheritdoc cref="LiveOpsStageBasedProgress.Merge"/>
    bool OnMerge(ILiveOpsProgressCollection syncCollection, bool syncLevelsInProgress);
}

public static class LiveOpsImplementationFactory
{
    public static LiveOpsStageBasedEvent GetImplementation(LiveOpsEventType type, LiveOpsEventInitializationData data, LiveOpsEvent liveOpsEvent) => type switch
    {
        LiveOpsEventType.map => new MapGameEvent(data, liveOpsEvent),
        LiveOpsEventType.postcard => new PostcardsGameEvent(data, liveOpsEvent),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };
}
