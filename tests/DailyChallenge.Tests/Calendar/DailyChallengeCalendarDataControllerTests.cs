/*
 * Checks in which column of the calendar a month begins, depending on region and language. The
 * months are printed as text and compared with whole expected pages, so a wrong offset, a missing
 * day or an extra row shows up at once. A second test changes the language while the app runs and
 * waits until the data follow.
 */
namespace KivoChess.DailyChallenge.Tests;

/// <summary>Arrangement of the days in the calendar.</summary>
public sealed class DailyChallengeCalendarDataControllerTests
{
    /// <summary>
    /// Expected months as the command "cal" prints them: one with four rows, one with six, and February of a leap year.
    /// </summary>
    [Theory]
    [InlineData(
        "de",
        "en-US",
        """
                         1  2  3
             4  5  6  7  8  9 10
            11 12 13 14 15 16 17
            18 19 20 21 22 23 24
            25 26 27 28 29
            """,
        """
             1  2  3  4  5  6  7
             8  9 10 11 12 13 14
            15 16 17 18 19 20 21
            22 23 24 25 26 27 28
            """,
        """
                               1
             2  3  4  5  6  7  8
             9 10 11 12 13 14 15
            16 17 18 19 20 21 22
            23 24 25 26 27 28 29
            30 31
            """
    )]
    [InlineData(
        "de",
        "",
        """
                      1  2  3  4
             5  6  7  8  9 10 11
            12 13 14 15 16 17 18
            19 20 21 22 23 24 25
            26 27 28 29
            """,
        """
                               1
             2  3  4  5  6  7  8
             9 10 11 12 13 14 15
            16 17 18 19 20 21 22
            23 24 25 26 27 28
            """,
        """
                            1  2
             3  4  5  6  7  8  9
            10 11 12 13 14 15 16
            17 18 19 20 21 22 23
            24 25 26 27 28 29 30
            31
            """
    )]
    public void The_first_day_of_the_week_depends_on_the_region_or_else_on_the_language(
        string language,
        string region,
        string february2024,
        string february2026,
        string august2026
    )
    {
        // The region en-US starts the week on Sunday although the language is German. With an
        // empty region the German language decides, and the week starts on Monday. February 2026
        // begins on a Sunday, so it fills exactly four rows in the first case and needs five in
        // the second.
        using var player = new DailyPlayer(
            now: "2026-08-31 12:00",
            language: language,
            region: region,
            played: new() { FirstMonthRaw = DailyChallengeCommonData.ToRaw(new(2024, 1, 15)) }
        );
        var calendar = DailyChallengeContext.Service<DailyChallengeCalendarDataController>();
        // From January 2024 to August 2026 there are 12 + 12 + 8 = 32 months. The first one counts
        // although its stored date is the 15th.
        Assert.Equal(32, calendar.GetMonthsData().Count);
        Assert.Equal(february2024, Printed(2024, 2));
        Assert.Equal(february2026, Printed(2026, 2));
        Assert.Equal(august2026, Printed(2026, 8));

        // Cells before the first day have no date and print as two blanks, which keeps the columns
        // aligned. TrimEnd removes the blanks after the last day, which the expected texts do not
        // have.
        string Printed(int year, int month) =>
            string.Join(
                '\n',
                calendar
                    .GetMonthByIndex(calendar.IndexOf(new(year, month, 1)))
                    .Days.Chunk(7)
                    .Select(week => string.Join(' ', week.Select(day => $"{day.Date?.Day, 2}")).TrimEnd())
            );
    }

    [Fact]
    public void The_first_day_of_the_week_changes_with_the_language()
    {
        using var player = new DailyPlayer(now: "2026-03-19 12:00", region: "");
        var month = DailyChallengeContext.Service<DailyChallengeCalendarDataController>().GetMonthsData()[^1];
        // March 1, 2026 is a Sunday: the first cell in a week that starts on Sunday, and the one
        // with index 6 in a week that starts on Monday.
        Assert.Equal(0, month.Days.FindIndex(static day => day.Date is not null));
        player.Run.ChangeSystemSettings(language: "de");
        // The months are fetched anew at every check, because the list read above may still have
        // the old arrangement.
        player.Run.Until(() =>
            DailyChallengeContext
                .Service<DailyChallengeCalendarDataController>()
                .GetMonthsData()[^1]
                .Days.FindIndex(static day => day.Date is not null) == 6
        );
    }
}
