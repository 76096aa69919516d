namespace KivoChess.Service;

/// <summary>
/// A live event in time. There are two in each month, counted from January 2024 on: the road with an odd number, the postcards with
/// an even one. Awards and saved progress keep the number for ever.
/// </summary>
internal readonly record struct EventRun(int Number)
{
    private const int FirstYear = 2024;
    private static readonly TimeSpan _finishPopupPeriod = TimeSpan.FromDays(3);

    public bool IsMap => Number % 2 == 1;

    /// <summary>In UTC, as all of these.</summary>
    public DateTime Start => Month.AddDays(IsMap ? 0 : 15);

    public DateTime End => Start.AddDays(IsMap ? 14 : 13);

    private DateTime Month => new DateTime(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths((Number - 1) / 2);

    /// <summary>The first of the two in a month.</summary>
    public static EventRun FirstInMonth(int year, int month) => new((year - FirstYear) * 24 + (month - 1) * 2 + 1);

    /// <summary>
    /// What players should know of, the oldest first: what runs, what comes next, so that its packs are there in time, and what ended
    /// lately, because the game takes its leave of an event only while it hears of it.
    /// </summary>
    public static IEnumerable<EventRun> GetAnnounced(DateTime utc)
    {
        var first = FirstInMonth(utc.Year, utc.Month).Number;
        for (var number = Math.Max(1, first - 1); ; number++)
        {
            var run = new EventRun(number);
            if (utc < run.End + _finishPopupPeriod) yield return run;
            if (utc < run.Start) yield break;
        }
    }
}
