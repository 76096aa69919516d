namespace KivoChess.Awards;

/// <summary>One row of a tab. Its length includes the room up to the next one.</summary>
public abstract record TabRow(float Length);

public sealed record HeaderRowData(string Text, float Length) : TabRow(Length);

/// <summary>Awards side by side; the last row of a year may have fewer.</summary>
public sealed record AwardsRowData(AwardCellData[] Awards, float Length) : TabRow(Length);

/// <summary>There is nothing to see yet.</summary>
public sealed record EmptyRowData(float Length) : TabRow(Length);

/// <summary>There might be, but it cannot be had just now.</summary>
public sealed record RetryRowData(float Length) : TabRow(Length);

/// <summary>An award with its texts. They are made once, because a list that scrolls has no time for it.</summary>
/// <param name="Line">How far a month is, or when a prize was won.</param>
public sealed record AwardCellData(AbstractAwardModel Award, string Title, string Line);
