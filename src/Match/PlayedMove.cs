using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>A move that stands, as statistics want it.</summary>
public readonly record struct PlayedMove(ChessMoveHistory Move, bool IsByPlayer, bool IsCheck, bool IsCheckmate)
{
    /// <summary>Castling and promotions count as moves of a pawn.</summary>
    public ChessPieceType MovedKind => Move.Type == ChessMoveType.Normal ? Move.Piece.Type : ChessPieceType.Pawn;

    /// <summary>A king stands for no capture.</summary>
    public ChessPieceType CapturedKind => Move.Capture?.Type ?? ChessPieceType.King;

    /// <summary>A pawn stands for no promotion.</summary>
    public ChessPieceType PromotionKind => Move.Type == ChessMoveType.Promotion ? Move.PromotionType : ChessPieceType.Pawn;
}
