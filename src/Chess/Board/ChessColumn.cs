namespace KivoChess.Chess;

/// <summary>Columns of the board. Their numbers start at 1, like those of the rows.</summary>
public enum ChessColumn
{
    A = 1,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
}
