using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Converts times for the service, which uses whole seconds since 1970 in UTC.</summary>
public static class Optimize
{
    /// <summary>Time of the device's clock, which may be wrong.</summary>
    public static long Now => FromLocalTimeToUnixTimeStamp(ETime.UtcNow);

    /// <summary>Exact offset of the player's time zone from UTC.</summary>
    public static TimeSpan GetTimeZoneOffset => World.Current.Clock.Zone.GetUtcOffset(ETime.UtcNow);

    /// <param name="utc">Has to be in UTC.</param>
    public static long FromLocalTimeToUnixTimeStamp(DateTime utc) =>
        (utc.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;

    /// <summary>Returns the same time in the player's time zone.</summary>
    public static DateTime ConvertFromUnixTimestamp(long seconds) =>
        DateTime.SpecifyKind(DateTime.UnixEpoch.AddSeconds(seconds) + GetTimeZoneOffset, DateTimeKind.Local);
}

/// <summary>Clock of the service, by which tournaments start and end.</summary>
public sealed class TimeStampController
{
    private long _localTimeStampOffsetFromServer;
    private long _localNextUpdateTimeStampOffsetFromServer;

    /// <summary>Raised when the service has sent its time.</summary>
    public event Action? OnTimestamp;

    /// <summary>Whether the service has sent its time since the game was last opened.</summary>
    public bool HasServerTimeStamp { get; private set; }

    public long ServerTimeStamp => ApplyServerTimeStamp(Optimize.Now);

    /// <summary>Seconds from the last response to the next request that the service expects.</summary>
    public long GetNextRequestDelay => _localNextUpdateTimeStampOffsetFromServer;

    public void UpdateTimeStamp(long serverSeconds)
    {
        _localTimeStampOffsetFromServer = Optimize.Now - serverSeconds;
        HasServerTimeStamp = true;
        OnTimestamp?.Invoke();
    }

    public void UpdateNextUpdateTimeStamp(long unixSeconds) =>
        _localNextUpdateTimeStampOffsetFromServer = unixSeconds - ServerTimeStamp;

    /// <summary>Converts a time of the device's clock to the service's clock.</summary>
    public long ApplyServerTimeStamp(long deviceSeconds) => deviceSeconds - _localTimeStampOffsetFromServer;

    /// <summary>Marks the time as unknown, because the device's clock may have been changed.</summary>
    public void ResetTimeStamp() => HasServerTimeStamp = false;
}
