using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>What a half-move did to the pieces that one sees. Those that left are only hidden, so that undo can bring them back.</summary>
public readonly record struct ChessGUIMoveHistory(
    KivoChessPiece? PromotionPawn, KivoChessPiece? PromotionPiece, KivoChessPiece? Capture, ChessMoveType MoveType);
