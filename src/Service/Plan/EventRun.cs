namespace KivoChess.Service;

/// <summary>
/// A live event in the calendar. Each month has two, counted from January 2024: a map event with an odd number, then a
/// postcard event with an even one. The number of an event never changes, because awards and progress are saved under
/// it.
/// </summary>
internal readonly record struct EventRun(int Number)
{
    private const int FirstYear = 2024;
    private static readonly TimeSpan _finishPopupPeriod = TimeSpan.FromDays(3);

    public bool IsMap => Number % 2 == 1;

    /// <summary>In UTC.</summary>
    public DateTime Start => Month.AddDays(IsMap ? 0 : 15);

    public DateTime End => Start.AddDays(IsMap ? 14 : 13);

    private DateTime Month => new DateTime(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths((Number - 1) / 2);

    /// <summary>Returns the first of the two events in a month.</summary>
    public static EventRun FirstInMonth(int year, int month) => new((year - FirstYear) * 24 + (month - 1) * 2 + 1);

    /// <summary>
    /// Returns the events that clients should know, oldest first: one that has ended recently, the current one and the
    /// next one. The game shows the finish popup only for a listed event, and downloads the packs of the next one in
    /// advance.
    /// </summary>
    public static IEnumerable<EventRun> GetAnnounced(DateTime utc)
    {
        var first = FirstInMonth(utc.Year, utc.Month).Number;
        for (var number = Math.Max(1, first - 1); ; number++)
        {
            var run = new EventRun(number);
            if (utc < run.End + _finishPopupPeriod)
                yield return run;
            if (utc < run.Start)
                yield break;
        }
    }
}
