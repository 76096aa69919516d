namespace KivoChess.Chess;

/// <summary>
/// Part of the start square that the notation needs if another piece of the same type could have made the move.
/// </summary>
public enum DisambiguatingMove
{
    None,

    /// <summary>Another piece in the same column could make the move, so the notation adds the row.</summary>
    Column,

    /// <summary>No other piece in the same column could make the move, so the notation adds the column.</summary>
    Row,

    /// <summary>
    /// Other pieces in the same column and in the same row could make the move, so the notation adds the whole square.
    /// </summary>
    Both,
}
