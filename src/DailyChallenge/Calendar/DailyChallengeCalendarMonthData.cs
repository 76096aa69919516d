namespace KivoChess.DailyChallenge;

/// <summary>One page of the calendar.</summary>
public sealed class DailyChallengeCalendarMonthData(string dateKey, DateTime month, DailyChallengeCalendarDayColorConfig colorConfig)
{
    public string DateKey => dateKey;

    /// <summary>Its first day.</summary>
    public DateTime Month => month;
    public DailyChallengeCalendarDayColorConfig ColorConfig => colorConfig;

    /// <summary>Blank places first, then one for each day.</summary>
    public List<DailyChallengeCalendarDayData> Days { get; set; } = [];
    public bool IsAwardReceived { get; set; }
    public bool IsCompletedMonth { get; set; }

    /// <summary>There is nothing left to play until tomorrow.</summary>
    public bool IsCompletedAllAvailableDays { get; set; }

    public int CompletedDays => Days.Count(day => Constants.IsDone(day.Progress));

    /// <summary>The day that the calendar offers: the last one that is open, or, when none is, the last one that was won. A month to come has nothing else.</summary>
    /// <param name="lastPlayedDay">Who comes back from a day finds that one.</param>
    public DateTime? FindDayToSelect(DateTime? lastPlayedDay)
    {
        if (lastPlayedDay is { } day && day.Year == month.Year && day.Month == month.Month) return day.Date;
        var wantsDone = IsCompletedMonth || IsCompletedAllAvailableDays;
        return (Days.FindLast(day => day.Date is { } date && date <= DailyChallengeTimeManager.Today && Constants.IsDone(day.Progress) == wantsDone)
            ?? Days.FindLast(static day => Constants.IsDone(day.Progress)))?.Date;
    }
}
