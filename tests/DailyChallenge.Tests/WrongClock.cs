/*
 * Moves the clock of a running or restarted game and checks that the daily challenge can still be
 * played and that won days are kept. Both tests set World.Clock.Local, give the game time to
 * notice, and read the result from DailyPlayer.Days.
 */
namespace KivoChess.DailyChallenge.Tests;

/// <summary>The calendar of somebody whose clock is wrong at times.</summary>
public sealed class WrongClock
{
    private static readonly DateTime _today = new(2026, 3, 19, 12, 0, 0);

    /// <summary>As after a flat battery. Later the clock is set.</summary>
    [Theory]
    [InlineData("1970-01-01 00:05")]
    [InlineData("2022-05-05 12:00")]
    [InlineData("2036-05-05 12:00")]
    public void A_first_start_on_a_wrong_day_leaves_a_calendar_to_play_in(string wrong)
    {
        using var player = new DailyPlayer(now: wrong);
        var run = player.Run;
        run.World.Clock.Local = _today;
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        run.Tap("Tabs/Daily");
        run.Seconds(2);
        // Whether the tutorial comes up may depend on the wrong first day, so it is closed only if
        // it is there.
        if (run.Shown<DailyChallengeTutorialWindow>()) { run.Back(); run.Seconds(1); }
        run.Tap("Controls/Play");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(_today));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    [InlineData(31)]
    [InlineData(-31)]
    [InlineData(365)]
    [InlineData(-365)]
    public void Won_days_stay_whatever_the_clock_does(int days)
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        run.Tap("Sheet/Daily");
        player.Win();
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        // The clock jumps while the game is open, by a day, a month or a year either way.
        run.World.Clock.Local = _today.AddDays(days);
        run.Seconds(2);
        run.Tap("Sheet/Daily");
        player.Win();
        run.World.Clock.Local = _today;
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(2);
        // Both wins must survive the way back, each under its own date.
        Assert.Equal((1, 1), (DailyPlayer.Days.GetProgressForDay(_today), DailyPlayer.Days.GetProgressForDay(_today.AddDays(days))));
        Assert.True(run.CanTap("Sheet/NewGame"));
    }
}
