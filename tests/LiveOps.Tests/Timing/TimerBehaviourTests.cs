/*
 * Moves the clock back while a timer is running and expects the callback at the wanted clock time,
 * not after the elapsed time.
 */
namespace KivoChess.LiveOps.Tests;

public sealed class TimerBehaviourTests
{
    [Fact]
    public void A_timer_never_fires_too_early()
    {
        using var world = new EventWorld();
        var (clock, rang) = (world.Run.World.Clock, DateTime.MinValue);
        var wanted = clock.Local.AddSeconds(1);
        TimerBehaviour.Instance.SetupTimer(wanted, () => rang = clock.Local);
        world.Run.Seconds(0.5);
        // The clock now shows 0.3 seconds since the start, so 0.7 are left; counting elapsed time
        // would ring at 0.8.
        clock.Local = clock.Local.AddSeconds(-0.2);
        world.Run.Seconds(1);
        Assert.InRange(rang, wanted, wanted.AddSeconds(0.1));
    }
}
