namespace KivoChess.LiveOps;

// A stage of -1 is none. Progress goes from 0 to 1, where the level is complete. Times are whole seconds of play.

public delegate void LevelStartedDelegate(string levelId, int stage);
public delegate void LevelProgressChanged(string levelId, float progress);
public delegate void LevelCompleteDelegate(string levelId, float progress, int time1S, IReadOnlyDictionary<string, string>? usedBoosters, int stage);
public delegate void LevelLoseDelegate(string levelId, float progress, int time1S, int stage);

/// <summary>What the events know of the game: the player, what he plays, and how a level is begun. Nothing in here may throw.</summary>
public interface ILiveOpsAppStateSender
{
    event LevelStartedDelegate? LiveOpsLevelStarted;

    /// <summary>The player has left a level that is not over.</summary>
    event LevelProgressChanged? LiveOpsLevelProgressChanged;
    event LevelCompleteDelegate? LiveOpsLevelComplete;
    event LevelLoseDelegate? LiveOpsLevelFailed;

    /// <summary>An ordinary match was won; <see cref="LevelsComplete"/> has counted it already.</summary>
    event Action? NotLiveOpsLevelComplete;
    event Action? TutorialComplete;
    event Action? SessionChanged;

    bool IsTutorialComplete { get; }
    int SessionNumber { get; }

    /// <summary>Ordinary matches that the player has won.</summary>
    int LevelsComplete { get; }

    /// <summary>In local time.</summary>
    DateTime InstallDate { get; }

    /// <summary>Whether the game has a picture for such rewards.</summary>
    bool CanShowReward(LiveOpsRewardType type);

    void RequestLevelStart(PlayRequestData request);

    /// <summary>Which sequence of levels suits the player; anything below 0 is 0.</summary>
    int GetContentSegment();

    /// <summary>Whether the game can play the levels of the current event.</summary>
    bool ValidateLevelPack(ref string? error);

    /// <summary>What reports call the kind of banner that the game shows.</summary>
    string? GetBannerType();
}
