namespace KivoChess.Chess;

public enum ChessMoveType { Normal, Castle, EnPassant, Promotion }

public enum CastlingSide { KingSide, QueenSide }

/// <summary>From one square to another. Castling is the king's step of two columns.</summary>
public readonly record struct ChessMove(ChessSquare Start, ChessSquare End)
{
    /// <summary>Columns to the east; to the west they count down.</summary>
    public int ColumnChanged => End.Column - Start.Column;

    /// <summary>Rows to the north; to the south they count down.</summary>
    public int RowChanged => End.Row - Start.Row;

    public bool IsEast => ColumnChanged > 0;
    public bool IsWest => ColumnChanged < 0;
    public bool IsNorth => RowChanged > 0;
    public bool IsSouth => RowChanged < 0;

    public bool IsHorizontal => ColumnChanged != 0 && RowChanged == 0;
    public bool IsVertical => ColumnChanged == 0 && RowChanged != 0;
    public bool IsDiagonal => ColumnChanged != 0 && Math.Abs(ColumnChanged) == Math.Abs(RowChanged);

    /// <summary>Whether it ends on the first or the last row, whoever moves.</summary>
    public bool EndsOnOuterRow => End.Row is ChessRow.One or ChessRow.Eight;

    public ChessMove Reversed => new(End, Start);

    /// <summary>The side of a castling move, and none for any other. Only the squares are looked at, so ask it for a king.</summary>
    public CastlingSide? CastleSide => (Start, End) switch
    {
        (ChessSquare.E1, ChessSquare.G1) or (ChessSquare.E8, ChessSquare.G8) => CastlingSide.KingSide,
        (ChessSquare.E1, ChessSquare.C1) or (ChessSquare.E8, ChessSquare.C8) => CastlingSide.QueenSide,
        _ => null,
    };

    /// <summary>The rook's way in a castling move.</summary>
    public ChessMove CastlingRookMove => IsWest
        ? new ChessMove(ChessSquare.At(ChessColumn.A, Start.Row), ChessSquare.At(ChessColumn.D, Start.Row))
        : new ChessMove(ChessSquare.At(ChessColumn.H, Start.Row), ChessSquare.At(ChessColumn.F, Start.Row));

    /// <inheritdoc cref="CastleSide"/>
    public bool IsCastle(ChessColor? color = null) =>
        CastleSide is not null && (color is not { } side || Start.Row == ChessRow.StartFor(side));

    /// <summary>Reads "E2E4".</summary>
    public static ChessMove Parse(ReadOnlySpan<char> text) => text.Length == 4
        ? new ChessMove(ChessSquare.Parse(text[..2]), ChessSquare.Parse(text[2..]))
        : throw new FormatException($"No move: {text}");

    public override string ToString() => $"{Start}{End}";
}

/// <summary>A move with what a pawn becomes by it; for any other move the type says nothing.</summary>
public readonly record struct ChessMoveWithPromotion(ChessMove Move, ChessPieceType PromotionType = ChessPieceType.Queen);
