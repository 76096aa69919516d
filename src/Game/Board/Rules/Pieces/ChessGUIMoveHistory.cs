using KivoChess.Chess;

namespace KivoChess.Game;

/// <summary>What a half-move did to the pieces that one sees. Those that left the board are hidden, so that undo can bring them back.</summary>
public readonly record struct ChessGUIMoveHistory(
    KivoChessPiece? PromotionPawn, KivoChessPiece? PromotionPiece, KivoChessPiece? Capture, ChessMoveType MoveType);
