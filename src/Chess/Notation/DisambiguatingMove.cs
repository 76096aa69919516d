namespace KivoChess.Chess;

/// <summary>Part of the start square that the notation needs if another piece of the same type could have made the move.</summary>
public enum DisambiguatingMove
{
    None,

    /// <summary>Another such piece is in the same column, so the row is written.</summary>
    Column,

    /// <summary>No other such piece is in the same column, so the column is written.</summary>
    Row,

    /// <summary>Such pieces share both the column and the row, so the whole square is written.</summary>
    Both,
}
