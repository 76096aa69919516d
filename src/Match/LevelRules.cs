namespace KivoChess.Match;

/// <summary>
/// How a feature's level is played. An ordinary match takes all of this from what the player has chosen; a level never does,
/// and it leaves those choices as they are.
/// </summary>
/// <param name="Slot">Where the level is saved, so that it can be left and gone on with.</param>
/// <param name="Opponent">Its strength, from 6 to 10. A level that goes on keeps the opponent with which it began.</param>
/// <param name="Fen">The position it begins with, White to move; null for the standard one.</param>
public sealed record LevelRules(LevelSlot Slot, int Opponent, string? Fen)
{
    /// <summary>Rounds that one side has to win. With one, a draw loses the level.</summary>
    public int RoundsToWin { get; init; } = 1;

    /// <summary>Whether winning it opens difficulties that are still locked.</summary>
    public bool UnlocksDifficulties { get; init; }
}

/// <summary>
/// The place of one save. It becomes part of a file name, hence numbers only: a text out of a pack must never get here.
/// The default is the place of the ordinary match.
/// </summary>
/// <param name="Group">The month or event that the level belongs to, such as 202603.</param>
/// <param name="Number">The level's number in its group.</param>
public readonly record struct LevelSlot(GameMode Mode, int Group, int Number)
{
    public bool IsOrdinary => this == default;

    /// <summary>What the names of the save's files end with.</summary>
    public string FileSuffix => IsOrdinary ? "" : FormattableString.Invariant($"_{(int)Mode}_{Group}_{Number}");
}
