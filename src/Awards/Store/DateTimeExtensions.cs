using KivoChess.Core;

namespace KivoChess.Awards;

/// <summary>
/// Converts the times of awards: whole seconds since 1970 by the device's clock. The time zone of a date is ignored.
/// </summary>
public static class DateTimeExtensions
{
    public static ulong ToUnixTime(this DateTime time) =>
        (ulong)((time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond);

    /// <summary>Converts seconds to a date. Returns 1970 if the number is not a valid time.</summary>
    public static DateTime ToDateTimeFromUnix(this ulong seconds)
    {
        var start = DateTime.SpecifyKind(DateTime.UnixEpoch, DateTimeKind.Unspecified);
        return seconds <= (ulong)((DateTime.MaxValue - start).Ticks / TimeSpan.TicksPerSecond)
            ? start.AddSeconds(seconds)
            : start;
    }

    public static ulong Now => ETime.Now.ToUnixTime();
}
