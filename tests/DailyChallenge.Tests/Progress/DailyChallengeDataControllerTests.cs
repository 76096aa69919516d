using KivoChess.Awards;
using KivoChess.Core;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>Saved progress of days, reminders and analytics events.</summary>
public sealed class DailyChallengeDataControllerTests
{
    [Fact]
    public void Progress_is_saved_for_valid_days_up_to_today()
    {
        var february = new DailyChallengeMonthData("2_2024", 28);
        for (var day = 1; day <= 28; day++)
            february[day] = 1;
        using var player = new DailyPlayer(
            now: "2024-03-10 12:00",
            played: new()
            {
                FirstMonthRaw = "yesterday",
                Months = new()
                {
                    ["2_2024"] = february,
                    ["no month"] = new("2_2024", 3),
                    ["1_2024"] = null!,
                },
            }
        );
        var days = DailyPlayer.Days;
        Assert.Equal(
            (28, 0),
            (days.GetCompletedDaysForMonth(new(2024, 2, 1)), days.GetProgressForDay(new(2024, 2, 29)))
        );
        Assert.Equal(new DateTime(2023, 12, 10), days.FirstMonthData.Date);

        DateTime today = new(2024, 3, 10);
        (float Told, float Kept)[] steps = [(-0.3f, 0), (0.5f, 0.5f), (0.2f, 0.2f), (1.5f, 1), (0.5f, 1)];
        foreach (var (told, kept) in steps)
        {
            days.UpdateProgressForDay(today.AddHours(9), told);
            Assert.Equal(kept, days.GetProgressForDay(today));
        }
        days.UpdateProgressForDay(today.AddDays(1), 1);
        Assert.Equal(0, days.GetProgressForDay(today.AddDays(1)));

        // 31 days of December, 31 of January, one of February, and nine of March.
        Assert.Equal(72, DailyPlayer.Controller.GetAvailableDays());
        List<DateTime> full = [];
        days.CompletedMonth += full.Add;
        days.UpdateProgressForDay(new(2024, 2, 29), 0.9999995f);
        Assert.Equal([new(2024, 2, 29)], full);
        Assert.Equal(29, DailyPlayer.Controller.GetAllAvailableMonthsDates()[new(2024, 2, 1)]);
        Assert.Equal(
            AwardState.Accepted,
            ProjectContext
                .Service<AwardsManager>()
                .DataManager.Data.ChallengeModels.Single(cup => cup.AwardId == 202402)
                .State
        );
    }

    [Theory]
    [InlineData("2026-07-31 14:30:05", "2026-07-31 14:30:05")]
    [InlineData("2026-07-31 21:59:59", "2026-07-31 21:59:59")]
    [InlineData("2026-07-31 23:15:42", "2026-07-31 18:58:42")]
    [InlineData("2026-07-31 07:30:05", "2026-07-31 18:58:05")]
    public void Reminders_appear_at_the_time_of_the_last_visit_but_not_at_night(string visit, string reminder) =>
        Assert.Equal(Parse(reminder), DailyChallengeNotificationController.GetNotificationTime(Parse(visit)));

    [Fact]
    public void Analytics_events_cover_the_way_from_the_menu_to_a_won_day()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true }, reports: true);
        var run = player.Run;
        DailyPlayer.Days.UpdateProgressForDay(new(2026, 3, 18), 0.5f);
        foreach (var day in (int[])[1, 2, 3, 19])
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 3, day), 1);
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Previous");
        run.Seconds(1);
        run.Tap("Controls/Next");
        run.Seconds(1);
        run.Tap("Controls/Play");
        player.Win();
        Assert.Equal(
            [
                """dc_banner {"state":"ready",""",
                """dc_calendar_month_show {"month":"2026_03","by":"show_calendar",""",
                """dc_calendar_show {"from":"start_screen","state":"ready",""",
                """dc_calendar_month_show {"month":"2026_02","by":"arrow_tap",""",
                """dc_calendar_month_show {"month":"2026_03","by":"arrow_tap",""",
                """dc_calendar_play {"day":"past","day_diff":-1"""
                    + ""","month":"2026_03","month_diff":0,"state":"inprogress","progress":"0.13","available":"0.61","user_level":"","level_id":"","source":"calendar","type":"start",""",
                """dc_win_screen {"type":"default","widgets":"","level_id":"","month":"2026-03-01","day":"past","day_diff":-1,""",
            ],
            from line in run.Lines("analytics")
            let parts = line.Split(
                ["\"event\":\"", "\",\"parameters\":", "\"module_ver\":\"2.7.3\"}}"],
                StringSplitOptions.None
            )
            where parts is [_, ['d', 'c', '_', ..], ..] && !parts[1].StartsWith("dc_download", StringComparison.Ordinal)
            select $"{parts[1]} {parts[2]}"
        );
    }

    private static DateTime Parse(string time) =>
        DateTime.Parse(time, System.Globalization.CultureInfo.InvariantCulture);
}
