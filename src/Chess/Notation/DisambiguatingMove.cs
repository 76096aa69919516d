namespace KivoChess.Chess;

/// <summary>
/// Part of the start square that the notation needs if another piece of the same type could have made the move.
/// </summary>
public enum DisambiguatingMove
{
    None,

    /// <summary>Another piece that could make the move is in the same column, so the row is written.</summary>
    Column,

    /// <summary>No other piece that could make the move is in the same column, so the column is written.</summary>
    Row,

    /// <summary>
    /// Other pieces that could make the move are in the same column and in the same row, so the whole square is
    /// written.
    /// </summary>
    Both,
}
