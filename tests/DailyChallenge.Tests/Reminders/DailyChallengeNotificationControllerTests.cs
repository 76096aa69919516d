/*
 * Checks that GetNotificationTime keeps the time of a visit by day or in the evening and moves
 * others to 18:58.
 */
namespace KivoChess.DailyChallenge.Tests;

public sealed class DailyChallengeNotificationControllerTests
{
    /// <summary>
    /// The date and the seconds stay: 23:15:42 goes back to 18:58:42, and 07:30:05 forward to
    /// 18:58:05.
    /// </summary>
    [Theory]
    [InlineData("2026-07-31 14:30:05", "2026-07-31 14:30:05")]
    [InlineData("2026-07-31 21:59:59", "2026-07-31 21:59:59")]
    [InlineData("2026-07-31 23:15:42", "2026-07-31 18:58:42")]
    [InlineData("2026-07-31 07:30:05", "2026-07-31 18:58:05")]
    public void Reminders_appear_at_the_time_of_the_last_visit_but_not_at_night(string visit, string reminder) =>
        Assert.Equal(Parse(reminder), DailyChallengeNotificationController.GetNotificationTime(Parse(visit)));

    private static DateTime Parse(string time) =>
        DateTime.Parse(time, System.Globalization.CultureInfo.InvariantCulture);
}
