namespace KivoChess.Awards;

/// <summary>Data of a row in a tab. The length includes the space below the row.</summary>
public abstract record TabRow(float Length);

public sealed record HeaderRowData(string Text, float Length) : TabRow(Length);

/// <summary>Row with awards side by side. The last row of a year may have fewer awards.</summary>
public sealed record AwardsRowData(AwardCellData[] Awards, float Length) : TabRow(Length);

/// <summary>Row of an empty tab, which says that the player has no awards yet.</summary>
public sealed record EmptyRowData(float Length) : TabRow(Length);

/// <summary>Row of a tab whose awards could not be loaded.</summary>
public sealed record RetryRowData(float Length) : TabRow(Length);

/// <summary>
/// An award with its texts. They are prepared in advance, because that would be too slow during scrolling.
/// </summary>
/// <param name="Line">Progress of a monthly cup, or the date when an award was won.</param>
public sealed record AwardCellData(AbstractAwardModel Award, string Title, string Line);
