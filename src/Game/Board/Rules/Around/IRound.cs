using KivoChess.Chess;

namespace KivoChess.Game;

/// <summary>The record of a round, as far as the board reads and writes it.</summary>
public interface IRound
{
    ChessGame ChessGame { get; }
    bool StartFromFen { get; }

    /// <summary>The moves as they are saved.</summary>
    List<ChessMoveWithPromotion> Moves { get; }
    List<(ChessPieceType Type, ChessColor Color)> CapturedPieces { get; }
    int Material { get; }
    int TimeInSeconds { set; }
    void UpdateMaterial();
}

public enum KivoChessGameWinner { None, Player, Opponent }

public readonly record struct KivoChessGameResult(IRound Game, ChessGameFinishType FinishType, KivoChessGameWinner Winner);
