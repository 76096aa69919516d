namespace KivoChess.LiveOps;

public enum LiveOpsLevelState
{
    Locked = 0,
    Unlocked = 1,
    Played = 2,
    Complete = 3,
}

/// <summary>A level of an event, with the player's progress.</summary>
public sealed class LiveOpsLevel
{
    /// <summary>Index of the stage, starting at 0.</summary>
    public int Stage;
    public int Difficulty;

    /// <summary>Number among all levels of the event, starting at 1.</summary>
    public int LevelNum;
    public LiveOpsLevelState State = LiveOpsLevelState.Unlocked;

    /// <summary>From 0 to 1. Only a complete level has 1.</summary>
    public float Progress;
    public string LevelId = "";

    /// <summary>Data that the game has saved with the level. It is kept when the levels get a new version.</summary>
    public string? ProgressData;
}
