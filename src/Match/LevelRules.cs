namespace KivoChess.Match;

/// <summary>
/// Rules of a level of the daily challenge or a live event. Ordinary matches use the player's choices instead.
/// </summary>
/// <param name="SaveSlot">Where the level is saved, so that it can be resumed.</param>
/// <param name="Opponent">Strength of the opponent, from 6 to 10. A resumed level keeps its first opponent.</param>
/// <param name="Fen">Start position with White to move, or null for the standard one.</param>
public sealed record LevelRules(SaveSlot SaveSlot, int Opponent, string? Fen)
{
    /// <summary>Number of rounds that one side has to win. If it is 1, a draw loses the level.</summary>
    public int RoundsToWin { get; init; } = 1;

    /// <summary>Whether winning the level can unlock difficulties.</summary>
    public bool UnlocksDifficulties { get; init; }
}

/// <summary>
/// Identifies a saved match. It becomes part of a file name, so it consists of numbers only: a text from a level's pack
/// could change the path. The default value is that of the ordinary match.
/// </summary>
/// <param name="Group">Month or event to which the level belongs, such as 202603.</param>
/// <param name="Number">Number of the level within its group.</param>
public readonly record struct SaveSlot(GameMode Mode, int Group, int Number)
{
    public bool IsOrdinary => this == default;

    /// <summary>End of the names of the saved files.</summary>
    public string FileSuffix => IsOrdinary ? "" : FormattableString.Invariant($"_{(int)Mode}_{Group}_{Number}");
}
