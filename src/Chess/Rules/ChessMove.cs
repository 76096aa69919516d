namespace KivoChess.Chess;

public enum ChessMoveType
{
    Normal,
    Castle,
    EnPassant,
    Promotion,
}

public enum CastlingSide
{
    KingSide,
    QueenSide,
}

/// <summary>A move from one square to another. For castling, this is the king's move by two columns.</summary>
public readonly record struct ChessMove(ChessSquare Start, ChessSquare End)
{
    /// <summary>Number of columns to the east. Negative for a move to the west.</summary>
    public int ColumnDelta => End.Column - Start.Column;

    /// <summary>Number of rows to the north. Negative for a move to the south.</summary>
    public int RowDelta => End.Row - Start.Row;

    public bool IsEast => ColumnDelta > 0;
    public bool IsWest => ColumnDelta < 0;
    public bool IsNorth => RowDelta > 0;
    public bool IsSouth => RowDelta < 0;

    public bool IsHorizontal => ColumnDelta != 0 && RowDelta == 0;
    public bool IsVertical => ColumnDelta == 0 && RowDelta != 0;
    public bool IsDiagonal => ColumnDelta != 0 && Math.Abs(ColumnDelta) == Math.Abs(RowDelta);

    /// <summary>Whether the move ends on row 1 or 8, whatever the piece's colour.</summary>
    public bool EndsOnOuterRow => End.Row is ChessRow.One or ChessRow.Eight;

    public ChessMove Reversed => new(End, Start);

    /// <summary>
    /// Side of a castling move, or null for any other move. Use it only for moves of a king, because it checks only the
    /// squares.
    /// </summary>
    public CastlingSide? CastleSide =>
        (Start, End) switch
        {
            (ChessSquare.E1, ChessSquare.G1) or (ChessSquare.E8, ChessSquare.G8) => CastlingSide.KingSide,
            (ChessSquare.E1, ChessSquare.C1) or (ChessSquare.E8, ChessSquare.C8) => CastlingSide.QueenSide,
            _ => null,
        };

    public ChessMove CastlingRookMove =>
        IsWest
            ? new ChessMove(ChessSquare.At(ChessColumn.A, Start.Row), ChessSquare.At(ChessColumn.D, Start.Row))
            : new ChessMove(ChessSquare.At(ChessColumn.H, Start.Row), ChessSquare.At(ChessColumn.F, Start.Row));

    /// <summary>
    /// Returns whether this is a castling move, of one colour or of any. Use it only for moves of a king.
    /// </summary>
    public bool IsCastle(ChessColor? color = null) =>
        CastleSide is not null && (color is not { } side || Start.Row == ChessRow.StartFor(side));

    /// <summary>Reads a move such as "E2E4".</summary>
    public static ChessMove Parse(ReadOnlySpan<char> text) =>
        text.Length == 4
            ? new ChessMove(ChessSquare.Parse(text[..2]), ChessSquare.Parse(text[2..]))
            : throw new FormatException($"A move needs two squares, as in E2E4: {text}");

    public override string ToString() => $"{Start}{End}";
}

/// <summary>A move, with the type to which a pawn is promoted. For all other moves, the type has no meaning.</summary>
public readonly record struct ChessMoveWithPromotion(
    ChessMove Move,
    ChessPieceType PromotionType = ChessPieceType.Queen
);
