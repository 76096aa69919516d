namespace KivoChess.LiveOps;

public enum LiveOpsLevelState { Locked = 0, Unlocked = 1, Played = 2, Complete = 3 }

/// <summary>A level of an event, and how far the player has come with it.</summary>
public sealed class LiveOpsLevel
{
    /// <summary>From 0 on.</summary>
    public int Stage;
    public int Difficulty;

    /// <summary>Its place among all levels of the event, from 1 on.</summary>
    public int LevelNum;
    public LiveOpsLevelState State = LiveOpsLevelState.Unlocked;

    /// <summary>1 when the level is complete, and only then.</summary>
    public float Progress;
    public string LevelId = "";

    /// <summary>The game's own; stays when the levels get a new version.</summary>
    public string? ProgressData;
}
