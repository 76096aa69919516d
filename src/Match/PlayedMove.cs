using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>A move that stands, as statistics want it.</summary>
public readonly record struct PlayedMove(ChessMoveHistory Done, bool ByPlayer, bool Check, bool Checkmate)
{
    /// <summary>Castling and promotions count as moves of a pawn.</summary>
    public ChessPieceType MovedKind => Done.Type == ChessMoveType.Normal ? Done.Piece.Type : ChessPieceType.Pawn;

    /// <summary>A king stands for no capture.</summary>
    public ChessPieceType CapturedKind => Done.Capture?.Type ?? ChessPieceType.King;

    /// <summary>A pawn stands for no promotion.</summary>
    public ChessPieceType PromotionKind => Done.Type == ChessMoveType.Promotion ? Done.PromotionType : ChessPieceType.Pawn;
}
