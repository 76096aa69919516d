using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>None is a draw.</summary>
public enum KivoChessGameWinner { None, Player, Opponent }

/// <summary>How a round ended.</summary>
/// <param name="UnlockedDifficulty">What the player unlocked by winning the match.</param>
public readonly record struct KivoChessGameResult(
    KivoChessGame Game, KivoChessMatch Match, ChessGameFinishType FinishType, DifficultyType UnlockedDifficulty, KivoChessGameWinner Winner);
