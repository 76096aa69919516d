namespace KivoChess.Service;

/// <summary>A weekly tournament, from Monday to Sunday evening. Number 1 began on 1 January 2024.</summary>
internal readonly record struct TournamentWeek(int Number)
{
    private static readonly DateTime _firstStart = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>In UTC.</summary>
    public DateTime Start => _firstStart.AddDays(7 * (Number - 1));

    public DateTime End => Start.AddDays(6).AddHours(20);

    /// <summary>Returns the current tournament, or the next one if none is running.</summary>
    public static TournamentWeek At(DateTime utc)
    {
        var week = new TournamentWeek(Math.Max((int)Math.Floor((utc - _firstStart).TotalDays / 7) + 1, 1));
        return utc < week.End ? week : new(week.Number + 1);
    }
}
