/*
 * Checks the helpers for time in a world without an app: TimeCounter, Timer and Deferred. Time
 * passes only through run.Seconds, run.Frames and run.Until, so the expected counts are exact and
 * do not depend on the speed of the computer.
 */
using KivoChess.Engine;
using Timer = KivoChess.GameServices.Timer;

namespace KivoChess.Game.Tests;

public sealed class Timing
{
    [Fact]
    public void A_counter_ends_on_the_frame_after_its_time_was_reached_and_keeps_its_time_while_it_pauses()
    {
        using var run = TestRun.Start(static _ => { });
        TimeCounter counter = new();
        var ends = 0;
        var service = new Node("Time").Add<TimeService>();
        service.Add(counter);
        counter.Start(1);
        counter.Resume(() => ends++);
        run.Seconds(0.5);
        var passed = counter.Pause();
        run.Seconds(5);
        Assert.Equal(passed, counter.PassedTime);
        counter.Resume(() => ends++);
        run.Until(() => !counter.Counting);
        run.Seconds(2);
        // Resume was given a callback twice, but only one end is reported, and the passed time is
        // back at zero afterwards.
        Assert.Equal((1, 0f), (ends, counter.PassedTime));
    }

    /// <summary>The opponent thinks on another thread, and its move may only be played on this one.</summary>
    [Fact]
    public void Whoever_stops_a_counter_the_main_thread_goes_on()
    {
        using var run = TestRun.Start(static _ => { });
        TimeCounter counter = new();
        var thread = 0;
        counter.Start(10);
        counter.Resume(() => thread = Environment.CurrentManagedThreadId);
        // Stop runs on a thread of the pool, yet the callback must record the thread of the test.
        // The two frames give it the chance to run there.
        run.World.Awaited(Task.Run(counter.Stop));
        run.Frames(2);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    [Fact]
    public void A_timer_counts_only_the_time_in_which_nothing_froze_it()
    {
        using var run = TestRun.Start(static _ => { });
        Timer timer = new(1);
        var ticks = 0;
        timer.Tick += _ => ticks++;
        timer.Start();
        // The second Start must not make the timer tick twice as often.
        timer.Start();
        run.Seconds(2.5);
        timer.FreezeFactors = TimerFreezeFactors.AdsShown | TimerFreezeFactors.ApplicationPaused;
        run.Seconds(10);
        // One of the two reasons is gone, but the other still holds the timer, so these 10 seconds
        // do not count either.
        timer.FreezeFactors = TimerFreezeFactors.ApplicationPaused;
        run.Seconds(10);
        timer.FreezeFactors = TimerFreezeFactors.None;
        run.Seconds(1.6);
        // 2.5 and 1.6 seconds count, together 4.1.
        Assert.Equal(5, ticks);     // four whole seconds, and the moment when it froze
        Assert.Equal(4, timer.Time, 0.15);
    }

    [Fact]
    public void Things_are_done_later_or_at_once()
    {
        using var run = TestRun.Start(static _ => { });
        List<string> done = [];
        Deferred.SetOwner(new Node("Owner").Add<TimeService>());
        Deferred.DoInFrames(0, () => done.Add("no frames"));
        Deferred.DoInSeconds(0, () => done.Add("no seconds"));
        Deferred.WaitFor(static () => true, () => done.Add("true already"));
        // With no delay, or a condition that is already true, the action runs inside the call
        // itself, before a single frame has passed.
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
}
