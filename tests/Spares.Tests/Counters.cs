/*
 * Runs a TimeCounter in a simulated world, once driven by a TimeService and once stopped from
 * another thread.
 */
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class Counters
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
        // Pause returns the time passed so far, about 0.5 of 1 second, and the five seconds that
        // follow must not add to it.
        var passed = counter.Pause();
        run.Seconds(5);
        Assert.Equal(passed, counter.PassedTime);
        counter.Resume(() => ends++);
        run.Until(() => !counter.Counting);
        run.Seconds(2);
        // Resume was given a callback twice, but only one call may come. The passed time is back
        // at 0 after the end.
        Assert.Equal((1, 0f), (ends, counter.PassedTime));
    }

    /// <summary>The opponent thinks on another thread, and its move may only be played on this one.</summary>
    [Fact]
    public void Whoever_stops_a_counter_the_main_thread_goes_on()
    {
        using var run = TestRun.Start(static _ => { });
        TimeCounter counter = new();
        var thread = 0;
        // Ten seconds are far more than the two frames below, so only Stop can cause the callback.
        counter.Start(10);
        counter.Resume(() => thread = Environment.CurrentManagedThreadId);
        // Stop runs on a pool thread, so the callback has to be carried over to the test's thread
        // within two frames.
        run.World.Awaited(Task.Run(counter.Stop));
        run.Frames(2);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }
}
