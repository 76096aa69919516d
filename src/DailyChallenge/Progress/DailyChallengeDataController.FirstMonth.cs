using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Where the calendar begins. That hangs on the day of the first start, which a wrong clock may have named.</summary>
public sealed partial class DailyChallengeDataController
{
    private DateTime? _firstMonth;

    /// <summary>Months were asked for, so the first one stays where it is.</summary>
    public bool FirstMonthDataFixed { get; set; }

    /// <summary>Never later than a new player's, or than a month that was played.</summary>
    public DateTime FirstMonthData
    {
        get
        {
            _firstMonth ??= FindFirstMonth();
            return PlayedMonths.Append(_firstMonth ?? DateTime.MaxValue).Append(GetFirstMonthOfNewPlayer()).Min();
        }
    }

    /// <summary>False for an earlier month that a clock that is behind shows for a while.</summary>
    public bool BelongsToCalendar(DailyChallengeMonthData month) =>
        month.IsPlayed || _firstMonth is not { } first || month.GetDateFromKey() >= new DateTime(first.Year, first.Month, 1);

    private IEnumerable<DateTime> PlayedMonths => Months.Where(static month => month.IsPlayed).Select(static month => month.GetDateFromKey()).Where(IsInCalendarRange);

    /// <summary>As it was on the first start; null as long as nobody has set the clock, because what it says then would stay for ever.</summary>
    private DateTime? FindFirstMonth()
    {
        DateTime? first = DailyChallengeCommonData.FromRaw(Data.FirstMonthRaw) is { } stored && IsInCalendarRange(stored) ? stored : null;
        // A later one than a new player's was found by a clock that was ahead; unless it is behind now, and then he has played in months to come.
        var isWrong = first is null || (first > GetFirstMonthOfNewPlayer() && !PlayedMonths.Any(static month => month > DailyChallengeTimeManager.Today));
        if (isWrong && World.Current.Clock.IsSet) first = GetFirstMonthOfNewPlayer();
        if (first is not { } found || DailyChallengeCommonData.ToRaw(found) is var raw && raw == Data.FirstMonthRaw) return first;
        Data.FirstMonthRaw = raw;
        SaveData();
        return first;
    }

    /// <summary>A wrong clock has made months that the calendar no longer shows. Should they be his after all, they come again.</summary>
    private void RemoveObsoleteMonths()
    {
        var (first, today) = (FirstMonthData, DailyChallengeTimeManager.Today);
        foreach (var month in Months.Where(static month => !month.IsPlayed).ToArray())
            if (month.GetDateFromKey() > today || month.GetDateFromKey() < new DateTime(first.Year, first.Month, 1)) Data.Months!.Remove(month.Key);
    }

    private DateTime GetFirstMonthOfNewPlayer()
    {
        if (!_settings.UseStaticData) return DailyChallengeTimeManager.Now.AddMonths(-_settings.MonthBeforeInstallDate);
        return EarliestMonth > DailyChallengeTimeManager.Today ? DailyChallengeTimeManager.Today : EarliestMonth;
    }

    private DateTime EarliestMonth => new(_settings.InstallDateYear, _settings.InstallDateMonth, 1);
    private bool IsInCalendarRange(DateTime month) => month >= EarliestMonth;
}
