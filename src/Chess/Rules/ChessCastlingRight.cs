namespace KivoChess.Chess;

public sealed class ChessCastlingRight
{
    // All castling rights, in the order of the letters KQkq in FEN texts.
    private static readonly ChessCastlingRight[] _all =
    [
        new(0, ChessColor.White, new(ChessSquare.E1, ChessSquare.G1), [ChessSquare.F1, ChessSquare.G1]),
        new(1, ChessColor.White, new(ChessSquare.E1, ChessSquare.C1), [ChessSquare.C1, ChessSquare.D1], ChessSquare.B1),
        new(2, ChessColor.Black, new(ChessSquare.E8, ChessSquare.G8), [ChessSquare.F8, ChessSquare.G8]),
        new(3, ChessColor.Black, new(ChessSquare.E8, ChessSquare.C8), [ChessSquare.C8, ChessSquare.D8], ChessSquare.B8),
    ];

    private ChessCastlingRight(
        int index,
        ChessColor color,
        ChessMove move,
        ChessSquare[] kingsWay,
        ChessSquare? besideTheRook = null
    )
    {
        Index = index;
        Color = color;
        CastlingMove = move;
        foreach (var square in kingsWay)
            KingPath |= ChessBitBoard.Of(square);
        SquaresBetween = besideTheRook is { } extra ? KingPath | ChessBitBoard.Of(extra) : KingPath;
    }

    public int Index { get; }
    public ChessColor Color { get; }

    public ChessMove CastlingMove { get; }

    /// <summary>Squares between king and rook, which must be empty.</summary>
    public ChessBitBoard SquaresBetween { get; }

    /// <summary>
    /// Squares that the king crosses or reaches, which must not be attacked. B1 and B8 are not among them.
    /// </summary>
    public ChessBitBoard KingPath { get; }

    /// <summary>Returns the two rights of a colour: king's side first, then queen's side.</summary>
    public static ReadOnlySpan<ChessCastlingRight> For(ChessColor color) => _all.AsSpan(2 * (int)color, 2);
}
