namespace KivoChess.Chess;

/// <summary>One of the four rights to castle, with what the king's way asks for.</summary>
public sealed class ChessCastlingRight
{
    // In the order of the letters KQkq.
    private static readonly ChessCastlingRight[] _all =
    [
        new(0, ChessColor.White, new(ChessSquare.E1, ChessSquare.G1), [ChessSquare.F1, ChessSquare.G1]),
        new(1, ChessColor.White, new(ChessSquare.E1, ChessSquare.C1), [ChessSquare.C1, ChessSquare.D1], ChessSquare.B1),
        new(2, ChessColor.Black, new(ChessSquare.E8, ChessSquare.G8), [ChessSquare.F8, ChessSquare.G8]),
        new(3, ChessColor.Black, new(ChessSquare.E8, ChessSquare.C8), [ChessSquare.C8, ChessSquare.D8], ChessSquare.B8),
    ];

    private ChessCastlingRight(int index, ChessColor color, ChessMove move, ChessSquare[] kingsWay, ChessSquare? besideTheRook = null)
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

    /// <summary>The king's move.</summary>
    public ChessMove CastlingMove { get; }

    /// <summary>The squares between king and rook.</summary>
    public ChessBitBoard SquaresBetween { get; }

    /// <summary>The squares that the king enters, none of which may be attacked. Next to a queen-side rook there is one that may.</summary>
    public ChessBitBoard KingPath { get; }

    /// <summary>The king-side right of a colour, then the queen-side one.</summary>
    public static ReadOnlySpan<ChessCastlingRight> For(ChessColor color) => _all.AsSpan(2 * (int)color, 2);
}
