namespace KivoChess.Service;

/// <summary>
/// The numbers of all awards. Players keep what they won under them, so what a number stands for never changes. Clients are told
/// them and compute none.
/// </summary>
internal static class AwardIds
{
    public const int StagesPerEvent = 4;
    /// <summary>Gold, silver, bronze and copper, first for all points, then for the best game.</summary>
    public const int MedalsPerTournament = 8;

    public const int FirstEventId = 1_000_000, FirstTournamentId = 2_000_000;
    private const int FirstYear = 2024, MedalMonths = 12;

    /// <summary>For all days of a month.</summary>
    public static int Cup(int year, int month) => year * 100 + month;

    /// <param name="stage">From 1 on.</param>
    public static int Event(EventRun run, int stage) => FirstEventId + 10 * run.Number + stage;

    /// <param name="medal">From 1 on.</param>
    public static int Tournament(TournamentWeek week, int medal) => FirstTournamentId + 10 * week.Number + medal;

    /// <summary>Whether the medals of a tournament can still be won: for twelve months after it.</summary>
    public static bool CanWinMedals(TournamentWeek week, DateTime utc) => week.Number > 0 && week.End > utc.AddMonths(-MedalMonths);

    /// <summary>
    /// Every award there is at this time: the cups and events until next month, and the tournaments of the last twelve.
    /// </summary>
    /// <param name="today">Where the player is: a month begins for him when his own calendar says so.</param>
    public static IEnumerable<int> GetCurrent(DateOnly today, DateTime utc)
    {
        var next = today.AddMonths(1);
        for (var month = new DateOnly(FirstYear, 1, 1); month <= next; month = month.AddMonths(1))
            yield return Cup(month.Year, month.Month);

        var events = EventRun.FirstInMonth(next.Year, next.Month).Number + 1;
        for (var number = 1; number <= events; number++)
            for (var stage = 1; stage <= StagesPerEvent; stage++) yield return Event(new(number), stage);

        for (var week = TournamentWeek.At(utc); CanWinMedals(week, utc); week = new(week.Number - 1))
            for (var medal = 1; medal <= MedalsPerTournament; medal++) yield return Tournament(week, medal);
    }
}
