using KivoChess.Core;

namespace KivoChess.DailyChallenge;

/// <summary>Clock of the daily challenge, in local time.</summary>
public static class DailyChallengeTimeManager
{
    public static DateTime Now => ETime.Now;
    public static DateTime Today => Now.Date;

    /// <summary>Returns the difference in calendar months. Days do not count.</summary>
    public static int MonthDifference(DateTime date1, DateTime date2) =>
        (date1.Year - date2.Year) * 12 + date1.Month - date2.Month;

    public static int GetTime1s(DateTime start) => (int)(Now - start).TotalSeconds;
}
