namespace KivoChess.Match;

/// <summary>
/// A level to be played. A feature such as the daily challenge starts it with its own object, and gets the same object
/// back with the result.
/// </summary>
public interface IGameData
{
    /// <summary>
    /// Progress of the level, set after each move: from 0.05 after the first move to 0.9 when the opponent has hardly
    /// any pieces left. A win sets it to 1 and a loss to 0, before the feature gets the result.
    /// </summary>
    float LevelProgress { get; set; }

    /// <summary>
    /// Seconds that the player has spent on the level, including earlier sessions. Set after each move and at the end.
    /// </summary>
    float LevelTime1S { get; set; }
    GameMode GameMode { get; set; }

    /// <summary>Configuration for analytics. Null for levels of the daily challenge and of live events.</summary>
    GameConfiguration? GameConfiguration { get; set; }

    /// <summary>Rules that replace the player's own choices, or null if his choices apply.</summary>
    LevelRules? Rules => null;
}

/// <summary>Start of a level. If it has no position, the standard one is used.</summary>
public sealed record GameConfiguration(int Level, string Balance, string? Fen);

public sealed class DefaultGameData(
    GameMode gameMode,
    GameConfiguration? gameConfiguration = null,
    LevelRules? rules = null
) : IGameData
{
    public float LevelProgress { get; set; }
    public float LevelTime1S { get; set; }
    public GameMode GameMode { get; set; } = gameMode;
    public GameConfiguration? GameConfiguration { get; set; } = gameConfiguration;
    public LevelRules? Rules => rules;
}
