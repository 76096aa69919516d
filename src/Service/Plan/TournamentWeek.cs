namespace KivoChess.Service;

/// <summary>A tournament in time: one each week, from Monday to Sunday evening. Week 1 began on 1 January 2024.</summary>
internal readonly record struct TournamentWeek(int Number)
{
    private static readonly DateTime _firstStart = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>In UTC, as all of these.</summary>
    public DateTime Start => _firstStart.AddDays(7 * (Number - 1));

    public DateTime End => Start.AddDays(6).AddHours(20);

    /// <summary>The one that runs; between two of them, and before the first, the coming one.</summary>
    public static TournamentWeek At(DateTime utc)
    {
        var week = new TournamentWeek(Math.Max((int)Math.Floor((utc - _firstStart).TotalDays / 7) + 1, 1));
        return utc < week.End ? week : new(week.Number + 1);
    }
}
