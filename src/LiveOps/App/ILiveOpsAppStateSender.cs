namespace KivoChess.LiveOps;

// A stage of -1 means none. Progress goes from 0 to 1, where the level is complete. Times are whole seconds of play.

public delegate void LevelStartedDelegate(string levelId, int stage);
public delegate void LevelProgressChanged(string levelId, float progress);
public delegate void LevelCompleteDelegate(
    string levelId,
    float progress,
    int time1S,
    IReadOnlyDictionary<string, string>? usedBoosters,
    int stage
);
public delegate void LevelLoseDelegate(string levelId, float progress, int time1S, int stage);

/// <summary>
/// Connects the events with the game: reports what the player does, and starts levels. Its members must not throw.
/// </summary>
public interface ILiveOpsAppStateSender
{
    event LevelStartedDelegate? LiveOpsLevelStarted;

    /// <summary>Raised when the player has left an unfinished level.</summary>
    event LevelProgressChanged? LiveOpsLevelProgressChanged;
    event LevelCompleteDelegate? LiveOpsLevelComplete;
    event LevelLoseDelegate? LiveOpsLevelFailed;

    /// <summary>
    /// Raised when the player has won an ordinary match. <see cref="LevelsComplete"/> already includes it.
    /// </summary>
    event Action? NotLiveOpsLevelComplete;
    event Action? TutorialComplete;
    event Action? SessionChanged;

    bool IsTutorialComplete { get; }
    int SessionNumber { get; }

    /// <summary>Number of ordinary matches that the player has won.</summary>
    int LevelsComplete { get; }

    /// <summary>In local time.</summary>
    DateTime InstallDate { get; }

    /// <summary>Returns whether the game has a picture for rewards of this type.</summary>
    bool CanShowReward(LiveOpsRewardType type);

    void RequestLevelStart(PlayRequestData request);

    /// <summary>
    /// Returns the number of the player's group. Each group can have its own sequence of levels. Negative values count
    /// as 0.
    /// </summary>
    int GetContentSegment();

    /// <summary>Returns whether the game can play all levels of the current event.</summary>
    bool ValidateLevelPack(ref string? error);

    /// <summary>Returns the name that reports use for the game's type of banner.</summary>
    string? GetBannerType();
}
