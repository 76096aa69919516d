namespace KivoChess.DailyChallenge;

/// <summary>One place in a month's grid.</summary>
/// <param name="Date">Null for a place before the first day or after the last.</param>
public sealed record DailyChallengeCalendarDayData(DateTime? Date, float Progress, DailyChallengeCalendarDayColorConfig ColorConfig)
{
    /// <summary>It was won just now, and is drawn as open until its star has landed.</summary>
    public bool IgnoreProgressForAnimation { get; set; }

    public bool LooksDone => Constants.IsDone(Progress) && !IgnoreProgressForAnimation;
    public bool IsStarted => Constants.IsStarted(Progress);
}
