/*
 * Checks when a TimeCounter calls back and on which thread. In the first test a TimeService moves
 * it on with the game time through a pause; in the second it is stopped from outside long before
 * its end.
 */
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class TimeCounterTests
{
    [Fact]
    public void A_paused_counter_keeps_its_time_and_ends_once()
    {
        using var run = TestRun.Start(static _ => { });
        TimeCounter counter = new();
        var ends = 0;
        var service = new Node("Time").Add<TimeService>();
        // The service moves the counter on, so the counter has to be added before time passes.
        service.Add(counter);
        counter.Start(1);
        counter.Resume(() => ends++);
        run.Seconds(0.5);
        // The returned time is the reference: five seconds are longer than the whole counter,
        // which would end if the pause failed.
        var passed = counter.Pause();
        run.Seconds(5);
        Assert.Equal(passed, counter.PassedTime);
        counter.Resume(() => ends++);
        run.Until(() => !counter.Counting);
        // Two more seconds would reveal a second ending, and ending sets the passed time back to
        // 0.
        run.Seconds(2);
        Assert.Equal((1, 0f), (ends, counter.PassedTime));
    }

    /// <summary>
    /// The computer opponent calculates on another thread, but its move must be played on the main thread.
    /// </summary>
    [Fact]
    public void A_counter_calls_back_on_the_main_thread_even_if_another_thread_stops_it()
    {
        using var run = TestRun.Start(static _ => { });
        TimeCounter counter = new();
        var thread = 0;
        // The time is too long to run out within two frames, so the callback can only come from
        // Stop.
        counter.Start(10);
        counter.Resume(() => thread = Environment.CurrentManagedThreadId);
        // The task calls Stop on a pool thread. The callback notes the thread it runs on, which
        // must be that of the test.
        run.World.RegisterTask(Task.Run(counter.Stop));
        run.Frames(2);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }
}
