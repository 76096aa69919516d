namespace KivoChess.DailyChallenge;

/// <summary>One cell in the grid of a month.</summary>
/// <param name="Date">Null for an empty cell before the first day or after the last one.</param>
public sealed record DailyChallengeCalendarDayData(
    DateTime? Date,
    float Progress,
    DailyChallengeCalendarDayColorConfig ColorConfig
)
{
    /// <summary>
    /// Whether a finished day still looks unfinished, because the animation of its star has not ended.
    /// </summary>
    public bool IgnoreProgressForAnimation { get; set; }

    public bool LooksDone => Constants.IsDone(Progress) && !IgnoreProgressForAnimation;
    public bool IsStarted => Constants.IsStarted(Progress);
}
