using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// Delayed calls that may take days. If the computer sleeps too long, the call follows when it wakes up.
/// </summary>
internal static class WallClock
{
    /// <summary>
    /// Calls back after this time, even if the clock is set back or the computer sleeps in the meantime.
    /// </summary>
    public static Routine? CallAfter(long seconds, Action action) =>
        RoutineManager.Instance?.Start(WaitAndCall(seconds, action));

    private static IEnumerator<Wait> WaitAndCall(long seconds, Action action)
    {
        var clock = World.Current.Clock;
        var (date, time) = (clock.Utc.AddSeconds(seconds), clock.RealNow + seconds);
        yield return Wait.Until(() => clock.Utc >= date || clock.RealNow >= time);
        action();
    }
}
