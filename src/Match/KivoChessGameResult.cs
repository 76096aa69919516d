using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>Winner of a round. None means a draw.</summary>
public enum KivoChessGameWinner
{
    None,
    Player,
    Opponent,
}

/// <summary>Result of a finished round.</summary>
/// <param name="UnlockedDifficulty">Difficulty that the player has unlocked by winning the match.</param>
public readonly record struct KivoChessGameResult(
    KivoChessGame Game,
    KivoChessMatch Match,
    ChessGameFinishType FinishType,
    DifficultyType UnlockedDifficulty,
    KivoChessGameWinner Winner
);
