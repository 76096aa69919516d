namespace KivoChess.Service;

/// <summary>
/// Computes the ids of all awards. An id never changes its meaning, because players' awards are saved under it. Clients
/// get the ids from the service and never compute them.
/// </summary>
internal static class AwardIds
{
    public const int StagesPerEvent = 4;

    /// <summary>Gold, silver, bronze and copper for the total score, and the same four for the best game.</summary>
    public const int MedalsPerTournament = 8;

    public const int FirstEventId = 1_000_000;
    public const int FirstTournamentId = 2_000_000;
    private const int FirstYear = 2024;
    private const int MonthsToClaimMedals = 12;

    /// <summary>Returns the id of the cup for completing all days of a month.</summary>
    public static int Cup(int year, int month) => year * 100 + month;

    /// <param name="stage">Stage of the event, from 1.</param>
    public static int Event(EventRun run, int stage) => FirstEventId + 10 * run.Number + stage;

    /// <param name="medal">Number of the medal, from 1 to <see cref="MedalsPerTournament"/>.</param>
    public static int Tournament(TournamentWeek week, int medal) => FirstTournamentId + 10 * week.Number + medal;

    /// <summary>
    /// Returns whether the medals of a tournament can still be won. Players can get a tournament's result until twelve
    /// months after its end.
    /// </summary>
    public static bool CanWinMedals(TournamentWeek week, DateTime utc) =>
        week.Number > 0 && week.End > utc.AddMonths(-MonthsToClaimMedals);

    /// <summary>
    /// Returns the ids of all awards that can be won now: all cups and events until next month, and the medals of the
    /// last twelve months, because players can get a tournament's result that late.
    /// </summary>
    /// <param name="today">The player's local date, because his calendar decides when a month begins.</param>
    public static IEnumerable<int> GetCurrent(DateOnly today, DateTime utc)
    {
        var next = today.AddMonths(1);
        for (var month = new DateOnly(FirstYear, 1, 1); month <= next; month = month.AddMonths(1))
            yield return Cup(month.Year, month.Month);

        var events = EventRun.FirstInMonth(next.Year, next.Month).Number + 1;
        for (var number = 1; number <= events; number++)
        for (var stage = 1; stage <= StagesPerEvent; stage++)
            yield return Event(new(number), stage);

        for (var week = TournamentWeek.At(utc); CanWinMedals(week, utc); week = new(week.Number - 1))
        for (var medal = 1; medal <= MedalsPerTournament; medal++)
            yield return Tournament(week, medal);
    }
}
