namespace KivoChess.Game;

/// <summary>One level as it was asked for. The feature packages bring records of their own.</summary>
public interface IGameData
{
    /// <summary>How far the level has got, from 0 to 1. A match that is won sets it to 1.</summary>
    float LevelProgress { get; set; }

    float LevelTime1S { get; set; }
    GameMode GameMode { get; set; }

    /// <summary>Absent for a standard game.</summary>
    GameConfiguration? GameConfiguration { get; set; }
}

/// <summary>What a level begins with; without a position, the standard one.</summary>
public sealed record GameConfiguration(int Level, string Balance, string? Fen);

public sealed class DefaultGameData(GameMode gameMode, GameConfiguration? gameConfiguration = null) : IGameData
{
    public float LevelProgress { get; set; }
    public float LevelTime1S { get; set; }
    public GameMode GameMode { get; set; } = gameMode;
    public GameConfiguration? GameConfiguration { get; set; } = gameConfiguration;
}
