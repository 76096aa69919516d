using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>
/// A move of either side, in the form that analytics need. If the player has to confirm his move, it is created only
/// after that.
/// </summary>
public readonly record struct PlayedMove(ChessMoveHistory Move, bool IsByPlayer, bool IsCheck, bool IsCheckmate)
{
    /// <summary>Piece that has moved. Analytics count castling and promotions as pawn moves.</summary>
    public ChessPieceType MovedKind => Move.Type == ChessMoveType.Normal ? Move.Piece.Type : ChessPieceType.Pawn;

    /// <summary>Captured piece, or the king if nothing was captured.</summary>
    public ChessPieceType CapturedKindOrKing => Move.Capture?.Type ?? ChessPieceType.King;

    /// <summary>Piece to which a pawn was promoted, or the pawn if there was no promotion.</summary>
    public ChessPieceType PromotionKindOrPawn =>
        Move.Type == ChessMoveType.Promotion ? Move.PromotionType : ChessPieceType.Pawn;
}
