using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Times as the service has them: whole seconds since 1970 in UTC.</summary>
public static class Optimize
{
    /// <summary>By the device's clock, which may be wrong.</summary>
    public static long Now => FromLocalTimeToUnixTimeStamp(ETime.UtcNow);

    /// <summary>Exact. Between two looks at the clock it goes on, so their difference would lack an hour when it is cut.</summary>
    public static TimeSpan GetTimeZoneOffset => World.Current.Clock.Zone.GetUtcOffset(ETime.UtcNow);

    /// <param name="utc">Of no other kind.</param>
    public static long FromLocalTimeToUnixTimeStamp(DateTime utc) => (utc.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;

    /// <summary>The same moment as the player's clock shows it.</summary>
    public static DateTime ConvertFromUnixTimestamp(long seconds) => DateTime.SpecifyKind(DateTime.UnixEpoch.AddSeconds(seconds) + GetTimeZoneOffset, DateTimeKind.Local);
}

/// <summary>The service's clock, as far as it is known here. Tournaments begin and end by it.</summary>
public sealed class TimeStampController
{
    private long _localTimeStampOffsetFromServer, _localNextUpdateTimeStampOffsetFromServer;

    /// <summary>The service has told its time.</summary>
    public event Action? OnTimestamp;

    /// <summary>Since the game came to the front last.</summary>
    public bool HasServerTimeStamp { get; private set; }

    public long ServerTimeStamp => ApplyServerTimeStamp(Optimize.Now);

    /// <summary>Seconds until the service wants to be asked again, as of its last answer.</summary>
    public long GetNextRequestDelay => _localNextUpdateTimeStampOffsetFromServer;

    public void UpdateTimeStamp(long serverSeconds)
    {
        _localTimeStampOffsetFromServer = Optimize.Now - serverSeconds;
        HasServerTimeStamp = true;
        OnTimestamp?.Invoke();
    }

    public void UpdateNextUpdateTimeStamp(long unixSeconds) => _localNextUpdateTimeStampOffsetFromServer = unixSeconds - ServerTimeStamp;

    /// <summary>What the service's clock showed when the device's showed this.</summary>
    public long ApplyServerTimeStamp(long deviceSeconds) => deviceSeconds - _localTimeStampOffsetFromServer;

    /// <summary>The device's clock may have been set meanwhile.</summary>
    public void ResetTimeStamp() => HasServerTimeStamp = false;
}
