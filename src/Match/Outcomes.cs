using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>Describes a round that has just ended.</summary>
/// <param name="IsTutorial">Whether it was the tutorial. Later rounds of the same match are ordinary ones.</param>
/// <param name="Opponent">Strength of the opponent, from 6 to 10.</param>
/// <param name="PlayerMovesCount">Number of the player's own moves.</param>
/// <param name="UndoCount">Number of moves that the player has undone.</param>
/// <param name="IsLevel">
/// Whether it was a level of the daily challenge or a live event, which starts with an advantage for the player.
/// </param>
public sealed record RoundOutcome(
    GameMode Mode,
    bool IsTutorial,
    int Opponent,
    KivoChessGameWinner Winner,
    ChessGameFinishType FinishType,
    int PlayerMovesCount,
    int UndoCount,
    bool IsLevel
);

/// <summary>
/// Describes a level that has just ended: a whole ordinary match, or a level of the daily challenge or a live event.
/// </summary>
/// <param name="Level">The object with which the level was started. Its progress is 1 after a win, otherwise 0.</param>
/// <param name="Seconds">Playing time of the last round, including earlier sessions.</param>
public sealed record LevelOutcome(IGameData Level, bool IsWon, int Seconds);
