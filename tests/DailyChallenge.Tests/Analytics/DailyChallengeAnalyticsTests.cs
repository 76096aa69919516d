/*
 * Walks from the menu through the calendar to a won day and compares the analytics events logged
 * on the way, in their order. The expected texts end before parameters that the test does not fix.
 */
namespace KivoChess.DailyChallenge.Tests;

public sealed class DailyChallengeAnalyticsTests
{
    [Fact]
    public void Analytics_events_cover_the_way_from_the_menu_to_a_won_day()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true }, reports: true);
        var run = player.Run;
        DailyPlayer.Days.UpdateProgressForDay(new(2026, 3, 18), 0.5f);
        // Today, the 19th, is already won, so the play button offers the 18th, which is begun but
        // not won.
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
        // Progress is 4 won days of 31, or 0.13, without the half-finished one, and 19 of 31 days,
        // or 0.61, are available. The query cuts each log line into the text before the event, its
        // name and its parameters, and leaves out the download events.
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
}
