using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>
/// The visible pieces that a half-move has removed or added. Removed pieces are only hidden, so that an undo can show
/// them again.
/// </summary>
public readonly record struct ChessGUIMoveHistory(
    KivoChessPiece? PromotionPawn,
    KivoChessPiece? PromotionPiece,
    KivoChessPiece? Capture,
    ChessMoveType MoveType
);
