using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// This part determines the first month of the calendar. It depends on the date of the first start, which may have come
/// from a wrong clock.
/// </summary>
public sealed partial class DailyChallengeDataController
{
    private DateTime? _firstMonth;

    /// <summary>Whether the first month can no longer change, because months were already requested.</summary>
    public bool FirstMonthDataFixed { get; set; }

    /// <summary>
    /// First month of the calendar. It is never later than a month that the player has played, or than the month with
    /// which a new calendar would begin today.
    /// </summary>
    public DateTime FirstMonthData
    {
        get
        {
            _firstMonth ??= FindFirstMonth();
            return PlayedMonths.Append(_firstMonth ?? DateTime.MaxValue).Append(GetFirstMonthOfNewPlayer()).Min();
        }
    }

    /// <summary>Returns false for an earlier month that is only shown because the clock is behind.</summary>
    public bool BelongsToCalendar(DailyChallengeMonthData month) =>
        month.IsPlayed
        || _firstMonth is not { } first
        || month.GetDateFromKey() >= new DateTime(first.Year, first.Month, 1);

    private IEnumerable<DateTime> PlayedMonths =>
        Months
            .Where(static month => month.IsPlayed)
            .Select(static month => month.GetDateFromKey())
            .Where(IsInCalendarRange);

    /// <summary>
    /// Returns the month with which the calendar began at the first start. Returns null if no month is saved and the
    /// computer's date cannot be right, because a wrong month would stay for ever.
    /// </summary>
    private DateTime? FindFirstMonth()
    {
        DateTime? first =
            DailyChallengeCommonData.FromRaw(Data.FirstMonthRaw) is { } stored && IsInCalendarRange(stored)
                ? stored
                : null;
        // The saved month is wrong if a new calendar would begin earlier: the clock was set ahead at the first start.
        // But if the player has played in future months, the clock is behind now.
        var isWrong =
            first is null
            || (
                first > GetFirstMonthOfNewPlayer()
                && !PlayedMonths.Any(static month => month > DailyChallengeTimeManager.Today)
            );
        if (isWrong && World.Current.Clock.IsSet)
            first = GetFirstMonthOfNewPlayer();
        if (first is not { } found || DailyChallengeCommonData.ToRaw(found) is var raw && raw == Data.FirstMonthRaw)
            return first;
        Data.FirstMonthRaw = raw;
        SaveData();
        return first;
    }

    /// <summary>
    /// Removes months without progress that exist only because the clock was wrong. If the calendar needs one later, it
    /// is created again.
    /// </summary>
    private void RemoveObsoleteMonths()
    {
        var (first, today) = (FirstMonthData, DailyChallengeTimeManager.Today);
        foreach (var month in Months.Where(static month => !month.IsPlayed).ToArray())
            if (month.GetDateFromKey() > today || month.GetDateFromKey() < new DateTime(first.Year, first.Month, 1))
                Data.Months!.Remove(month.Key);
    }

    private DateTime GetFirstMonthOfNewPlayer()
    {
        if (!_settings.UseStaticData)
            return DailyChallengeTimeManager.Now.AddMonths(-_settings.MonthBeforeInstallDate);
        return EarliestMonth > DailyChallengeTimeManager.Today ? DailyChallengeTimeManager.Today : EarliestMonth;
    }

    private DateTime EarliestMonth => new(_settings.InstallDateYear, _settings.InstallDateMonth, 1);

    private bool IsInCalendarRange(DateTime month) => month >= EarliestMonth;
}
