using System.Globalization;
using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>This part provides the texts of the awards screen. They are ready for display, also in Arabic.</summary>
public sealed partial class AwardsManager
{
    private const string TabKey = "awards_tab_";
    private const string FullMonthKey = "month_full_";
    private const string ShortMonthKey = "month_short_";
    private const string ProgressKey = "awards_challenges_progress";
    private const string DateKey = "awards_date_mask";
    private const string CompletedKey = "um_awards_dc_completed";
    private const string OfflineTitleKey = "um_awards_toast_network_no_title";
    private const string OfflineTextKey = "um_awards_toast_network_no_desc";
    private const string ErrorTitleKey = "um_awards_toast_network_bad_title";
    private const string ErrorTextKey = "um_awards_toast_network_bad_desc";
    private const string TournamentKey = "tournaments_award_key";

    /// <summary>Key of an award's title among its texts in the catalogue of awards.</summary>
    internal const string AwardHeaderLocalizeKey = "title";

    private static readonly HijriCalendar _hijri = new();

    public bool IsArabic => Localization.IsArabic();
    public bool ShowProgressOnZero => Settings.ShowProgressOnZero;

    /// <summary>Returns the title of a tab, or the key of this text if it is missing.</summary>
    public string GetLocalizedTab(AwardsTabType tab)
    {
        var key = TabKey + tab.ToString().ToLowerInvariant();
        return Localization.GetValueByKey(key) is { Length: > 0 } text ? Localization.PrepareForLabel(text) : key;
    }

    /// <param name="withFix">
    /// Whether to put Arabic letters into the order in which a label draws them. Must be false for a text that is
    /// inserted into another one.
    /// </param>
    public string GetMonthLocalized(int month, bool fullname, bool withFix)
    {
        var text = Localization.GetValueByKey(
            string.Create(CultureInfo.InvariantCulture, $"{(fullname ? FullMonthKey : ShortMonthKey)}{month:00}")
        );
        return withFix ? Localization.PrepareForLabel(text) : text;
    }

    public string GetProgressTextLocalized(AwardChallengeModel award) =>
        GetProgressTextLocalized(award.CurrentValue, award.RequiredValue);

    public string GetProgressTextLocalized(int current, int required) =>
        Localization.PrepareForLabel(Localization.GetFilled(ProgressKey, current, required));

    /// <param name="monthName">
    /// Name of the month, for languages whose dates contain it. If it is null, the month's number is used.
    /// </param>
    public string GetNewDateLocalized(int day, int month, int year, string? monthName = null) =>
        Localization.GetFilled(DateKey, new DayOfMonth(day), month, year, monthName ?? $"{month}");

    public string GetCollectedDateTextLocalized(ulong seconds)
    {
        var date = GetShownDate(seconds);
        return Localization.PrepareForLabel(
            IsArabic && Localization.UseHijriCalendar && date >= _hijri.MinSupportedDateTime
                ? GetNewDateLocalized(_hijri.GetDayOfMonth(date), _hijri.GetMonth(date), _hijri.GetYear(date))
                : GetNewDateLocalized(
                    date.Day,
                    date.Month,
                    date.Year,
                    GetMonthLocalized(date.Month, fullname: false, withFix: false)
                )
        );
    }

    /// <summary>Returns the award's name from the catalogue. All awards of tournaments have the same name.</summary>
    public string GetAwardLocalized(AbstractAwardModel award)
    {
        if (AwardsMetaManager.ProvideMeta(award.AwardId) is not { } meta)
            return "";
        return Localization.PrepareForLabel(
            meta.Type == nameof(AwardBackendType.tournaments)
                ? Localization.GetValueByKey(TournamentKey)
                : meta.Localization.GetValueOrDefault(AwardHeaderLocalizeKey) ?? ""
        );
    }

    public string GetDcCompleted() => Localization.PrepareForLabel(Localization.GetValueByKey(CompletedKey));

    public string GetYearLocalized(string year) => Localization.PrepareForLabel(year);

    /// <summary>Returns the title and text that explain why no awards are shown.</summary>
    public static (string Title, string Description) GetRetryKeys(bool isOffline) =>
        isOffline ? (OfflineTitleKey, OfflineTextKey) : (ErrorTitleKey, ErrorTextKey);

    /// <summary>Sets the texts that explain why pictures are missing.</summary>
    public ToastType ConfigureToastTexts(ToastControllerSettings settings)
    {
        var isOffline = !ApplicationUtils.IsInternetConnection;
        var (title, description) = GetRetryKeys(isOffline);
        settings.TitleText = Localization.PrepareForLabel(Localization.GetValueByKey(title));
        settings.DescriptionText = Localization.PrepareForLabel(Localization.GetValueByKey(description));
        return isOffline ? ToastType.offline : ToastType.error;
    }

    /// <summary>Returns the month of a cup, or -1 for any other award.</summary>
    public int GetMonthParam(uint awardId) => GetParam(awardId, Constants.DcMonth);

    /// <summary>Returns the year of a cup, or -1 for any other award.</summary>
    public int GetYearParam(uint awardId) => GetParam(awardId, Constants.DcYear);

    public bool HasCollectedDailyChallengesAwards() =>
        Data.ChallengeModels.Exists(cup =>
            cup.State is AwardState.Accepted or AwardState.Locked
            && AwardsMetaManager.ProvideMeta(cup.AwardId) is not null
        );

    public bool HasCollectedEventAwards() =>
        Data.EventModels.Exists(prize =>
            prize.State == AwardState.Accepted && AwardsMetaManager.ProvideMeta(prize.AwardId) is not null
        );

    /// <summary>Returns the won prizes by year, the newest first.</summary>
    public IEnumerable<(int Year, List<AwardEventModel> Awards)> GetCollectedEventAwardsByYears() =>
        GetEventsAwards()
            .Where(prize => prize.State == AwardState.Accepted)
            .OrderByDescending(prize => prize.ReceivedTimestamp)
            .GroupBy(prize => GetShownDate(prize.ReceivedTimestamp).Year, (year, prizes) => (year, prizes.ToList()));

    /// <summary>Returns how many awards of this origin the player has won.</summary>
    public int GetAwardsCountByType(AwardBackendType type) =>
        Data.Awards.Count(award =>
            award.State == AwardState.Accepted && AwardsMetaManager.ProvideMeta(award.AwardId)?.Type == type.ToString()
        );

    /// <summary>
    /// Returns the date for display. A date in the future comes from a clock that was set ahead, and is shown as today.
    /// </summary>
    private static DateTime GetShownDate(ulong received) =>
        Math.Min(received, DateTimeExtensions.Now).ToDateTimeFromUnix();

    private int GetParam(uint awardId, string key) =>
        int.TryParse(
            AwardsMetaManager.ProvideMeta(awardId)?.UiParams.GetValueOrDefault(key),
            CultureInfo.InvariantCulture,
            out var number
        )
            ? number
            : -1;
}
