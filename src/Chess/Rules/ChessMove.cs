namespace KivoChess.Chess;

public enum ChessMoveType { Normal, Castle, EnPassant, Promotion }

public enum CastlingSide { KingSide, QueenSide }

/// <summary>From one square to another. Castling is the king's step of two columns.</summary>
public readonly record struct ChessMove(ChessSquare Start, ChessSquare End)
{
    /// <summary>The side of a castling move, and none for any other. Only the squares are looked at, so ask it for a king.</summary>
    public CastlingSide? CastleSide => (Start, End) switch
    {
        (ChessSquare.E1, ChessSquare.G1) or (ChessSquare.E8, ChessSquare.G8) => CastlingSide.KingSide,
        (ChessSquare.E1, ChessSquare.C1) or (ChessSquare.E8, ChessSquare.C8) => CastlingSide.QueenSide,
        _ => null,
    };

    /// <summary>The rook's way in a castling move.</summary>
    public ChessMove CastleSquares => End > Start
        ? new ChessMove(ChessSquare.At(ChessColumn.H, Start.Row), ChessSquare.At(ChessColumn.F, Start.Row))
        : new ChessMove(ChessSquare.At(ChessColumn.A, Start.Row), ChessSquare.At(ChessColumn.D, Start.Row));

    /// <inheritdoc cref="CastleSide"/>
    public bool IsCastle(ChessColor? color = null) =>
        CastleSide is not null && (color is not { } side || Start.Row == ChessRow.StartFor(side));

    public override string ToString() => $"{Start}{End}";
}

/// <summary>A move with what a pawn becomes by it; for any other move the type says nothing.</summary>
public readonly record struct ChessMoveWithPromotion(ChessMove Move, ChessPieceType PromotionType = ChessPieceType.Queen);
