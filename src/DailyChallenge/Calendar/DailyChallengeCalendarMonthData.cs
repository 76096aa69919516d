namespace KivoChess.DailyChallenge;

/// <summary>One month of the calendar.</summary>
public sealed class DailyChallengeCalendarMonthData(
    string dateKey,
    DateTime month,
    DailyChallengeCalendarDayColorConfig colorConfig
)
{
    public string DateKey => dateKey;

    /// <summary>First day of the month.</summary>
    public DateTime Month => month;
    public DailyChallengeCalendarDayColorConfig ColorConfig => colorConfig;

    /// <summary>Empty cells first, then one cell for each day.</summary>
    public List<DailyChallengeCalendarDayData> Days { get; set; } = [];
    public bool IsAwardReceived { get; set; }
    public bool IsCompletedMonth { get; set; }

    /// <summary>Whether the player has finished all days of the month that can be played so far.</summary>
    public bool IsCompletedAllAvailableDays { get; set; }

    public int CompletedDays => Days.Count(day => Constants.IsDone(day.Progress));

    /// <summary>
    /// Returns the day that the calendar selects: the last unfinished one, or the last finished one if there is no
    /// other. In a future month, only finished days count.
    /// </summary>
    /// <param name="lastPlayedDay">Day from which the player returns. It is selected if it is in this month.</param>
    public DateTime? FindDayToSelect(DateTime? lastPlayedDay)
    {
        if (lastPlayedDay is { } day && day.Year == month.Year && day.Month == month.Month)
            return day.Date;
        var wantsDone = IsCompletedMonth || IsCompletedAllAvailableDays;
        return (
            Days.FindLast(day =>
                day.Date is { } date
                && date <= DailyChallengeTimeManager.Today
                && Constants.IsDone(day.Progress) == wantsDone
            ) ?? Days.FindLast(static day => Constants.IsDone(day.Progress))
        )?.Date;
    }
}
