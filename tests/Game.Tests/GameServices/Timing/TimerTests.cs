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
        timer.Start();
        run.Seconds(2.5);
        timer.FreezeFactors = TimerFreezeFactors.AdsShown | TimerFreezeFactors.ApplicationPaused;
        run.Seconds(10);
        timer.FreezeFactors = TimerFreezeFactors.ApplicationPaused;
        run.Seconds(10);
        timer.FreezeFactors = TimerFreezeFactors.None;
        run.Seconds(1.6);
        Assert.Equal(5, ticks); // four ticks in four seconds, and one more when the timer was frozen
        Assert.Equal(4, timer.Time, 0.15);
    }

    [Fact]
    public void Deferred_actions_run_after_their_time_or_at_once()
    {
        using var run = TestRun.Start(static _ => { });
        List<string> done = [];
        Deferred.SetOwner(new Node("Owner").Add<Owner>());
        Deferred.DoInFrames(0, () => done.Add("no frames"));
        Deferred.DoInSeconds(0, () => done.Add("no seconds"));
        Deferred.WaitFor(static () => true, () => done.Add("true already"));
        Assert.Equal(["no frames", "no seconds", "true already"], done);
        done.Clear();
        Deferred.DoNextFrame(() => done.Add("next frame"));
        Deferred.DoInSeconds(1, () => done.Add("a second"));
        Assert.Empty(done);
        run.Frames(1);
        Assert.Equal(["next frame"], done);
        run.Seconds(1);
        Assert.Equal(["next frame", "a second"], done);
    }

    private sealed class Owner : Component;
}
