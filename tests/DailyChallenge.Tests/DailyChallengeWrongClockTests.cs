/*
 * Plays the game through DailyPlayer with a clock that jumps, and checks which months the calendar
 * offers and which won days survive. A case is mostly a chain of starts: StartOn sets the clock,
 * restarts the game and waits for the menu, so that the next start sees the new date together with
 * the data saved before. The three Get helpers turn the calendar, the saved months and the cups
 * into sorted or listed text, so that a whole state can be compared at once. The time zone test
 * needs no player, but changes the TZ variable of the process and must put it back.
 */
using System.Globalization;
using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>The calendar when the clock is sometimes wrong.</summary>
public sealed class DailyChallengeWrongClockTests
{
    /// <summary>
    /// The correct date. Noon leaves room on both sides, so that small shifts do not change the
    /// day.
    /// </summary>
    private static readonly DateTime _today = new(2026, 3, 19, 12, 0, 0);

    /// <summary>
    /// Dates on both sides of _today: years away, one week earlier in the same month, and one month
    /// later. The expected calendar is the same for all of them.
    /// </summary>
    public static TheoryData<string> WrongDates { get; } =
    [
        "1971-06-01 12:00",
        "2013-05-05 12:00",
        "2023-12-30 12:00",
        "2026-03-12 12:00",
        "2026-04-19 12:00",
        "2028-03-19 12:00",
        "2038-01-18 12:00",
    ];

    [Theory]
    [MemberData(nameof(WrongDates))]
    public void After_a_first_start_with_a_wrong_clock_the_calendar_follows_the_corrected_date(string wrong)
    {
        using var player = new DailyPlayer(now: wrong);
        StartOn(player.Run, _today);
        // The first month is three months before the corrected date: March 2026 gives 12_2025.
        // Nothing of the wrong date may remain, neither in the calendar nor in the saved months.
        Assert.Equal("12_2025 1_2026 2_2026 3_2026", GetMonthsOfCalendar());
        Assert.Equal("12_2025 1_2026 2_2026 3_2026", GetSavedMonths());
        // Two months later only the end of the list moves, to 5_2026. The first month stays at
        // 12_2025, because it was settled by the start with the corrected clock.
        StartOn(player.Run, _today.AddMonths(2));
        Assert.Equal("12_2025 1_2026 2_2026 3_2026 4_2026 5_2026", GetMonthsOfCalendar());
    }

    [Theory]
    [MemberData(nameof(WrongDates))]
    [InlineData("2025-09-12 12:00")] // before the first start of the game
    public void A_later_start_with_a_wrong_clock_changes_neither_the_calendar_nor_won_days(string wrong)
    {
        // A first start in November 2025 makes 8_2025 the first month, which the StartsWith below
        // confirms before the clock goes wrong.
        using var player = new DailyPlayer(now: "2025-11-02 12:00");
        var run = player.Run;
        StartOn(run, _today);
        // One day is won by writing its progress and the current one by playing, so that both an
        // older month and the present one have something to lose.
        DailyPlayer.Days.UpdateProgressForDay(new(2026, 1, 31), 1);
        run.Tap("Sheet/Daily");
        player.Win();
        // Another start before the snapshot, so that it holds what was loaded from the saved data
        // and can be compared with the state after the last start.
        StartOn(run, _today);
        var (pages, kept, cups) = (GetMonthsOfCalendar(), GetSavedMonths(), GetCups());
        Assert.StartsWith("8_2025 9_2025", pages, StringComparison.Ordinal);
        StartOn(run, DateTime.Parse(wrong, CultureInfo.InvariantCulture));
        // The calendar is also opened under the wrong date, because building its pages could
        // change the saved months too.
        run.Tap("Tabs/Daily");
        run.Seconds(2);
        StartOn(run, _today);
        Assert.Equal((pages, kept, cups), (GetMonthsOfCalendar(), GetSavedMonths(), GetCups()));
        Assert.Equal(
            (1, 1),
            (DailyPlayer.Days.GetProgressForDay(_today), DailyPlayer.Days.GetProgressForDay(new(2026, 1, 31)))
        );
    }

    /// <summary>
    /// The clock is wrong at the first start, for example after an empty battery, and is corrected later.
    /// </summary>
    [Theory]
    [InlineData("1970-01-01 00:05")]
    [InlineData("2022-05-05 12:00")]
    [InlineData("2036-05-05 12:00")]
    public void After_a_first_start_with_a_wrong_clock_the_current_day_can_be_played(string wrong)
    {
        using var player = new DailyPlayer(now: wrong);
        var run = player.Run;
        // The correction comes between two starts: the first one, inside DailyPlayer, has already
        // saved data under the wrong date.
        run.World.Clock.Local = _today;
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        run.Tap("Tabs/Daily");
        run.Seconds(2);
        // The tutorial may cover the calendar when it is opened, and must be closed before the
        // play button can be tapped.
        if (run.Shown<DailyChallengeTutorialWindow>())
        {
            run.Back();
            run.Seconds(1);
        }
        run.Tap("Controls/Play");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(_today));
    }

    /// <summary>The clock is corrected, or the player travels west.</summary>
    [Fact]
    public void A_started_day_counts_even_if_the_clock_is_set_back_to_the_day_before()
    {
        using var player = new DailyPlayer(now: "2026-04-01 00:10", played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Sheet/Daily");
        // The day must be started before the clock goes back, since the win belongs to the day on
        // the board and not to the day on the clock.
        player.ComeToBoard();
        // Six hours back is enough to change the day and the month: 1 April 00:10 becomes 31 March
        // 18:10.
        run.World.Clock.Local = new(2026, 3, 31, 18, 10, 0);
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(new(2026, 4, 1)));
        run.Tap("Safe/Continue");
        // The selected day can be read only when the calendar window exists and has subscribed.
        run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
        Assert.Equal(
            new DateTime(2026, 4, 1),
            run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.SelectedDay!.Date
        );
        // By the clock, 1 April is now tomorrow, but its cell must stay open because the day has
        // been won.
        Assert.False(
            run.World.All<DailyChallengeCalendarDay>()
                .Single(static cell => cell.On && cell.Data?.Date == new DateTime(2026, 4, 1))
                .IsLocked
        );
        // The exception holds for the started day alone: progress for 2 April, which was never
        // started, is refused and stays 0.
        DailyPlayer.Days.UpdateProgressForDay(new(2026, 4, 2), 1);
        Assert.Equal(0, DailyPlayer.Days.GetProgressForDay(new(2026, 4, 2)));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    [InlineData(31)]
    [InlineData(-31)]
    [InlineData(365)]
    [InlineData(-365)]
    public void Won_days_are_kept_under_a_wrong_clock(int days)
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        run.Tap("Sheet/Daily");
        player.Win();
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        // The clock jumps while the menu is open, without a restart, so the running game has to
        // notice the new day by itself within the next two seconds.
        run.World.Clock.Local = _today.AddDays(days);
        run.Seconds(2);
        run.Tap("Sheet/Daily");
        player.Win();
        run.World.Clock.Local = _today;
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(2);
        // Both wins count, even with -365, where 19 March 2025 lies before the first month of the
        // calendar.
        Assert.Equal(
            (1, 1),
            (DailyPlayer.Days.GetProgressForDay(_today), DailyPlayer.Days.GetProgressForDay(_today.AddDays(days)))
        );
        Assert.True(run.CanTap("Sheet/NewGame"));
    }

    [Theory]
    [InlineData("2025-12-31 23:30", "Asia/Tokyo")]
    [InlineData("2026-01-01 00:30", "America/New_York")]
    [InlineData("2026-01-01 12:00", "Pacific/Kiritimati")]
    public void The_first_month_does_not_depend_on_the_time_zone(string first, string zone)
    {
        // The local kind matters: a value saved as a moment would move with the zone. From UTC, 31
        // December 23:30 would be read in Tokyo as 1 January 08:30, in another month and year.
        var date = DateTime.SpecifyKind(DateTime.Parse(first, CultureInfo.InvariantCulture), DateTimeKind.Local);
        // The raw text has to be made before the zone changes, otherwise writing and reading would
        // happen in the same zone.
        var (home, raw) = (Environment.GetEnvironmentVariable("TZ"), DailyChallengeCommonData.ToRaw(date));
        try
        {
            GoTo(zone);
            Assert.Equal(date, DailyChallengeCommonData.FromRaw(raw));
        }
        finally
        {
            // TZ belongs to the whole process, so it is restored even if the assertion fails. A
            // null removes the variable again.
            GoTo(home);
        }

        // .NET keeps the local zone in a cache, so a new TZ has no effect until the cache is
        // cleared.
        static void GoTo(string? zone)
        {
            Environment.SetEnvironmentVariable("TZ", zone);
            TimeZoneInfo.ClearCachedData();
        }
    }

    /// <summary>
    /// Earlier versions saved the first month as a moment, which is another date in another time zone. If the clock was
    /// completely wrong, the month is chosen again.
    /// </summary>
    [Theory]
    [InlineData("2025-09-19 12:00", "9_2025")]
    [InlineData("2022-02-19 12:00", "2_2022")]
    [InlineData("1969-10-01 12:00", "12_2025")]
    [InlineData("0001-01-01 12:00", "12_2025")]
    public void The_first_month_of_an_earlier_version_is_converted_to_a_date_without_a_time_zone(
        string first,
        string month
    )
    {
        // For a local time, ToBinary stores the moment in UTC, which is the form that has to be
        // converted here.
        var moment = DateTime.SpecifyKind(DateTime.Parse(first, CultureInfo.InvariantCulture), DateTimeKind.Local);
        using var player = new DailyPlayer(
            played: new() { FirstMonthRaw = moment.ToBinary().ToString(CultureInfo.InvariantCulture) }
        );
        // 2022 is accepted as a first month, while 1969 and the year 1 are replaced by the month
        // three months before the current one.
        Assert.StartsWith(month + " ", GetMonthsOfCalendar(), StringComparison.Ordinal);
        // An unspecified kind shows that the saved text itself was rewritten, and not only
        // converted while reading.
        Assert.Equal(
            DateTimeKind.Unspecified,
            DailyChallengeCommonData.FromRaw(DailyPlayer.Days.Data.FirstMonthRaw)!.Value.Kind
        );
    }

    /// <summary>
    /// The clock is set before the restart, because the start itself chooses the months. The two
    /// seconds let the menu finish its work before anything is read.
    /// </summary>
    private static void StartOn(TestRun run, DateTime day)
    {
        run.World.Clock.Local = day;
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(2);
    }

    /// <summary>
    /// The months are not sorted here, so the comparisons also check the order in which the
    /// controller returns them.
    /// </summary>
    private static string GetMonthsOfCalendar() =>
        string.Join(
            ' ',
            DailyChallengeContext
                .Service<DailyChallengeCalendarDataController>()
                .GetMonthsData()
                .Select(month => month.DateKey)
        );

    /// <summary>
    /// Sorted by date, because a dictionary promises no order and sorting the keys as text would
    /// put 12_2025 after 1_2026.
    /// </summary>
    private static string GetSavedMonths() =>
        string.Join(
            ' ',
            DailyPlayer.Days.Data.Months!.Values.OrderBy(month => month.GetDateFromKey()).Select(month => month.Key)
        );

    /// <summary>
    /// Includes the current value of each cup, so a lost day shows up even if the number of cups
    /// stays the same.
    /// </summary>
    private static string GetCups() =>
        string.Join(
            ' ',
            from cup in ProjectContext.Service<AwardsManager>().GetChallengesAwards()
            orderby cup.AwardId
            select $"{cup.AwardId}:{cup.CurrentValue}/{cup.RequiredValue}"
        );
}
