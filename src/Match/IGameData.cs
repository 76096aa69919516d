namespace KivoChess.Match;

/// <summary>
/// One level as it was asked for. A feature asks for one with a record of its own, and gets it back in each call of the strategy of
/// its mode.
/// </summary>
public interface IGameData
{
    /// <summary>
    /// How far the level has got. The game sets it after each move: from 0.05, a move was made, to 0.9, the opponent has hardly a piece
    /// left. A win makes it 1, a loss 0, both before the mode hears of them.
    /// </summary>
    float LevelProgress { get; set; }

    /// <summary>Seconds that the player has spent on it, also in earlier sittings. Set after each move and at the end.</summary>
    float LevelTime1S { get; set; }
    GameMode GameMode { get; set; }

    /// <summary>What the ordinary game's own levels and challenges note for statistics; absent for all others.</summary>
    GameConfiguration? GameConfiguration { get; set; }

    /// <summary>Absent where the player's own choices hold. Each level of a feature has them.</summary>
    LevelRules? Rules => null;
}

/// <summary>What a level begins with; without a position, the standard one.</summary>
public sealed record GameConfiguration(int Level, string Balance, string? Fen);

public sealed class DefaultGameData(GameMode gameMode, GameConfiguration? gameConfiguration = null, LevelRules? rules = null) : IGameData
{
    public float LevelProgress { get; set; }
    public float LevelTime1S { get; set; }
    public GameMode GameMode { get; set; } = gameMode;
    public GameConfiguration? GameConfiguration { get; set; } = gameConfiguration;
    public LevelRules? Rules => rules;
}
