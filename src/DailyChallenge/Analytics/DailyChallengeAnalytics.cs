/*
 * Builds one named report for each event of the daily challenge and passes it to Send, which adds
 * the module version and sends it. The class keeps no state: values that depend on the current day
 * are worked out from DailyChallengeTimeManager.Today when the method is called. Several
 * enumeration values are handed over as they are and their names reach the reports, so renaming a
 * member changes the data. Month keys such as "7_2024" are converted first, while the win and lose
 * screens share their common parameters through AddResult.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.DailyChallenge;

/// <summary>Sends the reports about the daily challenge.</summary>
public static class DailyChallengeAnalytics
{
    /// <summary>
    /// Limits the whole message, including the code and the colon, so a code with one digit leaves
    /// 30 characters for the context.
    /// </summary>
    private const int MaxErrorLength = 32;

    /// <summary>
    /// While the content is in the local state, the "state" parameter is sent as an empty text.
    /// </summary>
    public static void DailyChallengeCalendarShow(ShowCalendarPlacement placement, LoadingState state) =>
        Send(
            KivoLaneAnalytics
                .Create("dc_calendar_show")
                .AddParam("from", placement)
                .AddParam("state", GetLoadingStateString(state))
        );

    public static void DailyChallengeCalendarInfoShow() => Send(KivoLaneAnalytics.Create("dc_calendar_info_show"));

    public static void DailyChallengeMonthShow(DateTime month, CalendarMoving by) =>
        Send(
            KivoLaneAnalytics.Create("dc_calendar_month_show").AddParam("month", FormatMonth(month)).AddParam("by", by)
        );

    /// <param name="progress">Previous progress in the day's level.</param>
    /// <param name="completedDays">Number of finished days in its month.</param>
    public static void DailyChallengeCalendarPlay(
        DateTime date,
        float progress,
        PlayClickSource source,
        int completedDays,
        string? userLevel,
        string? levelId
    )
    {
        // Read once, so that all differences in this report refer to the same day.
        var today = DailyChallengeTimeManager.Today;
        // Length of the played day's own month, which is the whole for both shares below. With 7
        // finished days out of 31, "progress" is "0.23". On the 10th of a current month with 31
        // days, "available" is "0.32"; for another month it is "1.00".
        var days = DateTime.DaysInMonth(date.Year, date.Month);
        var months = DailyChallengeTimeManager.MonthDifference(today, date);
        // The differences are negated, so a level from yesterday has a "day_diff" of -1. A
        // progress within Constants.Epsilon of 1 gives completed and restart, 0.4 gives inprogress
        // and start, and 0 gives new and start.
        Send(
            KivoLaneAnalytics
                .Create("dc_calendar_play")
                .AddParam("day", date.Date == today ? SelectedDay.current : SelectedDay.past)
                .AddParam("day_diff", -(today - date.Date).Days)
                .AddParam("month", FormatMonth(date))
                .AddParam("month_diff", -months)
                .AddParam(
                    "state",
                    Constants.IsDone(progress) ? SelectedDayState.completed
                        : progress > 0 ? SelectedDayState.inprogress
                        : SelectedDayState.@new
                )
                .AddParam("progress", FormatShare(completedDays, days))
                .AddParam("available", months == 0 ? FormatShare(today.Day, days) : FormatShare(1, 1))
                .AddParam("user_level", userLevel)
                .AddParam("level_id", levelId)
                .AddParam("source", source)
                .AddParam("type", Constants.IsDone(progress) ? PlayClickType.restart : PlayClickType.start)
        );
    }

    /// <summary>
    /// The month difference is counted from the day of sending, not from the day on which the month
    /// was completed.
    /// </summary>
    public static void DailyChallengeCupGot(int count, DateTime month, string? userLevel) =>
        Send(
            KivoLaneAnalytics
                .Create("dc_calendar_cupGot")
                .AddParam("count", count)
                .AddParam(
                    "month_diff",
                    -DailyChallengeTimeManager.MonthDifference(DailyChallengeTimeManager.Today, month)
                )
                .AddParam("month", FormatMonth(month))
                .AddParam("user_level", userLevel)
        );

    /// <summary>
    /// Both limits are month keys. A key that cannot be converted is sent as an empty text, and the
    /// report still goes out.
    /// </summary>
    public static void DailyChallengeDownloadCatalogFinished(string from, string to, bool success, string error) =>
        Send(
            KivoLaneAnalytics
                .Create("dc_download_catalog_finish")
                .AddParam("from", ConvertDateToYYYYMMFormat(from))
                .AddParam("to", ConvertDateToYYYYMMFormat(to))
                .AddParam("success", success ? 1 : 0)
                .AddParam("error", error)
        );

    /// <summary>
    /// Converts the key in the same way as the finish report, so both carry the same month value
    /// for one pack.
    /// </summary>
    public static void DailyChallengeDownloadPackStart(string monthKey) =>
        Send(KivoLaneAnalytics.Create("dc_download_pack_start").AddParam("month", ConvertDateToYYYYMMFormat(monthKey)));

    /// <summary>
    /// The error text is sent in full here; only DailyChallengeError shortens its message.
    /// </summary>
    public static void DailyChallengeDownloadPackFinish(string monthKey, bool success, string error) =>
        Send(
            KivoLaneAnalytics
                .Create("dc_download_pack_finish")
                .AddParam("month", ConvertDateToYYYYMMFormat(monthKey))
                .AddParam("success", success ? 1 : 0)
                .AddParam("error", error)
        );

    public static void DailyChallengeBanner(LoadingState state) =>
        Send(KivoLaneAnalytics.Create("dc_banner").AddParam("state", GetLoadingStateString(state)));

    public static void DailyChallengeNoContent(PopupReason reason)
    {
        World.Current.Log.Explain("Why can the day not be played?", $"Its levels are not downloaded: {reason}.");
        Send(KivoLaneAnalytics.Create("dc_no_content").AddParam("reason", reason));
    }

    /// <summary>Reports a problem that the player does not have to know.</summary>
    public static void DailyChallengeError(ErrorCode code, string context, ErrorType type)
    {
        // The number of the code is sent, not its name: ContentIsNotValid with the context
        // "7_2024" becomes "5:7_2024". Renumbering ErrorCode would change the meaning of reports.
        // The smaller length is taken below because a range past the end of a short message would
        // throw an exception.
        var message = string.Create(CultureInfo.InvariantCulture, $"{(int)code}:{context}");
        Send(
            KivoLaneAnalytics
                .Create("dc_error")
                .AddParam("type", type)
                .AddParam("message", message[..Math.Min(message.Length, MaxErrorLength)])
        );
    }

    /// <summary>
    /// Adds its own two parameters first and leaves those shared with the win screen to AddResult.
    /// </summary>
    public static void DailyChallengeLoseScreen(
        IReadOnlyList<string> widgets,
        int completedPercent,
        string? levelId,
        DateTime date
    ) =>
        Send(
            AddResult(
                KivoLaneAnalytics
                    .Create("dc_lose_screen")
                    .AddParam("type", GetResultType(widgets))
                    .AddParam("issue", completedPercent),
                widgets,
                levelId,
                date
            )
        );

    public static void DailyChallengeWinScreen(IReadOnlyList<string> widgets, string? levelId, DateTime date) =>
        Send(
            AddResult(
                KivoLaneAnalytics.Create("dc_win_screen").AddParam("type", GetResultType(widgets)),
                widgets,
                levelId,
                date
            )
        );

    public static void DailyChallengeLoseScreenClose(IReadOnlyList<string> widgets, LoseScreenAction action) =>
        Send(
            KivoLaneAnalytics
                .Create("dc_lose_screen_close")
                .AddParam("type", GetResultType(widgets))
                .AddParam("action", action)
        );

    public static void DailyChallengeToastShow(ToastScreen screen, DailyChallengeToastType type) =>
        Send(KivoLaneAnalytics.Create("dc_toast_show").AddParam("screen", screen).AddParam("type", type));

    /// <summary>Converts "7_2024" to "2024_07". Returns an empty text for an invalid key.</summary>
    public static string ConvertDateToYYYYMMFormat(string monthKey) =>
        monthKey.Split('_') is [var month, var year] ? $"{year}_{month.PadLeft(2, '0')}" : "";

    /// <summary>
    /// Only local is replaced by an empty text; the other states are sent under their member names,
    /// such as "ready".
    /// </summary>
    public static string GetLoadingStateString(LoadingState state) =>
        state == LoadingState.local ? "" : state.ToString();

    private static KivoLaneAnalytics AddResult(
        KivoLaneAnalytics report,
        IReadOnlyList<string> widgets,
        string? levelId,
        DateTime date
    )
    {
        var today = DailyChallengeTimeManager.Today;
        // The day is subtracted the other way round than in DailyChallengeCalendarPlay, so without
        // a minus sign yesterday is also -1 here. The month is written as its first day: 15 July
        // 2024 gives "2024-07-01", not the "2024_07" of FormatMonth. An empty list of widgets
        // gives an empty text.
        return report
            .AddParam("widgets", string.Join('/', widgets))
            .AddParam("level_id", levelId)
            .AddParam("month", date.ToString("yyyy-MM-01", CultureInfo.InvariantCulture))
            .AddParam("day", date.Date == today ? SelectedDay.current : SelectedDay.past)
            .AddParam("day_diff", (date.Date - today).Days);
    }

    /// <summary>
    /// Depends only on whether there is a widget, not on which one.
    /// </summary>
    private static string GetResultType(IReadOnlyList<string> widgets) => widgets.Count > 0 ? "widget" : "default";

    /// <summary>
    /// The invariant culture keeps the Gregorian year; a Thai device culture would write 2567 for
    /// 2024.
    /// </summary>
    private static string FormatMonth(DateTime date) => date.ToString("yyyy_MM", CultureInfo.InvariantCulture);

    /// <summary>
    /// The cast has to come before the division, because 7 / 31 in whole numbers would be 0. The
    /// callers pass the length of a month or 1 as the whole, so it is never 0.
    /// </summary>
    private static string FormatShare(int part, int whole) =>
        ((float)part / whole).ToString("F2", CultureInfo.InvariantCulture);

    /// <summary>
    /// Every report of this class has to go through here, or it would lack the module version.
    /// </summary>
    private static void Send(KivoLaneAnalytics report) =>
        report.AddParam("module_ver", Constants.PackageVersion).Send();
}
