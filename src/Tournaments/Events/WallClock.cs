using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Waits that may take days. A computer that sleeps through one is late by no more than its sleep.</summary>
internal static class WallClock
{
    /// <summary>By the date on the wall, or by the time that has really passed if somebody has set the date back.</summary>
    public static Routine? CallAfter(long seconds, Action action) => RoutineManager.Instance?.Start(WaitAndCall(seconds, action));

    private static IEnumerator<Wait> WaitAndCall(long seconds, Action action)
    {
        var clock = World.Current.Clock;
        var (date, time) = (clock.Utc.AddSeconds(seconds), clock.RealNow + seconds);
        yield return Wait.Until(() => clock.Utc >= date || clock.RealNow >= time);
        action();
    }
}
