/*
 * Turns one request into seven reminders and hands them to the adapter in a single call. Each time
 * is the current clock time moved by one to seven whole days, then shifted if its hour lies
 * outside the daytime range.
 */
using System.Globalization;
using KivoChess.Core;
using KivoChess.Formats;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Plans a reminder for each of the seven days after the player's last visit.</summary>
public sealed class DailyChallengeNotificationController(
    IDailyChallengeNotificationAdapter adapter,
    LocalizationControllerBase localization
)
{
    private const string TitleKey = "dc_notification_title";
    private const string BodyKey = "dc_notification_body";
    private const int Days = 7;
    private const int FirstHour = 10;
    private const int LastHour = 21;

    public void OnNotificationRequest() =>
        adapter.AddNotifications([
            .. Enumerable
                .Range(0, Days)
                .Select(day =>
                {
                    // Hours 10 to 21 are kept, so 21:59 stays. A request at 23:15:20 gives
                    // 18:58:20 on the next day, because only the seconds and their fraction carry
                    // over.
                    var time = GetNotificationTime(ETime.Now.AddDays(day + 1));
                    // The hashed text ends in the index 0 to 6 and not in a date, so each request
                    // hashes the same seven texts.
                    return new NotificationData(
                        HashValue.Hash(string.Create(CultureInfo.InvariantCulture, $"{TitleKey}{day}")),
                        localization.GetValueByKey(TitleKey),
                        localization.GetValueByKey(BodyKey),
                        string.Create(CultureInfo.InvariantCulture, $"dcnot{time.Month}"),
                        time
                    );
                }),
        ]);

    /// <summary>Returns the same time of day, or the evening if that is at night.</summary>
    public static DateTime GetNotificationTime(DateTime time) =>
        time.Hour is >= FirstHour and <= LastHour
            ? time
            : time.Date.AddHours(18).AddMinutes(58) + (time.TimeOfDay - new TimeSpan(time.Hour, time.Minute, 0));
}
