namespace KivoChess.Chess;

/// <summary>What a piece's move shares with other pieces of its kind that could have gone to the same square.</summary>
public enum DisambiguatingMove
{
    None,

    /// <summary>One of them stands on the same column, so the row tells them apart.</summary>
    Column,

    /// <summary>None does, so the column tells them apart.</summary>
    Row,

    /// <summary>Both column and row are shared, so the whole square is written.</summary>
    Both,
}
