namespace KivoChess.Chess;

/// <summary>
/// Part of the start square that the notation needs if another piece of the same type could have made the move.
/// </summary>
public enum DisambiguatingMove
{
    None,

    /// <summary>
    /// The column does not say which piece moves, because another one that could make the move is in it. So the row is
    /// written.
    /// </summary>
    Column,

    /// <summary>
    /// The row is not needed, because no other piece that could make the move is in the same column. So the column is
    /// written.
    /// </summary>
    Row,

    /// <summary>
    /// Neither is enough, because other pieces that could make the move are in the same column and in the same row. So
    /// the whole square is written.
    /// </summary>
    Both,
}
