/*
 * Checks that a Timer with an interval of one second stands still while any freeze factor is set,
 * and goes on from the same point afterwards.
 */
using KivoChess.Engine;
using Timer = KivoChess.GameServices.Timer;

namespace KivoChess.Game.Tests;

public sealed class TimerTests
{
    [Fact]
    public void A_timer_does_not_count_while_it_is_frozen()
    {
        using var run = TestRun.Start(static _ => { });
        Timer timer = new(1);
        var ticks = 0;
        timer.Tick += _ => ticks++;
        timer.Start();
        // A second start must not make the timer count twice.
        timer.Start();
        run.Seconds(2.5);
        timer.FreezeFactors = TimerFreezeFactors.AdsShown | TimerFreezeFactors.ApplicationPaused;
        run.Seconds(10);
        // One of the two factors is still set, so these ten seconds do not count either.
        timer.FreezeFactors = TimerFreezeFactors.ApplicationPaused;
        run.Seconds(10);
        timer.FreezeFactors = TimerFreezeFactors.None;
        run.Seconds(1.6);
        Assert.Equal(5, ticks); // four ticks in four seconds, and one more when the timer was frozen
        Assert.Equal(4, timer.Time, 0.15);
    }
}
