using KivoChess.Core;

namespace KivoChess.Awards;

/// <summary>Award times: whole seconds since 1970 by the device's clock. Only a date's digits count, never its time zone.</summary>
public static class DateTimeExtensions
{
    public static ulong ToUnixTime(this DateTime time) => (ulong)((time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond);

    /// <summary>1970 for a number that is no time.</summary>
    public static DateTime ToDateTimeFromUnix(this ulong seconds)
    {
        var start = DateTime.SpecifyKind(DateTime.UnixEpoch, DateTimeKind.Unspecified);
        return seconds <= (ulong)((DateTime.MaxValue - start).Ticks / TimeSpan.TicksPerSecond) ? start.AddSeconds(seconds) : start;
    }

    public static ulong Now => ETime.Now.ToUnixTime();
}
