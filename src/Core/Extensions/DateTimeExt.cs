using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Converts dates to the formats of saved records, and back.</summary>
public static class DateTimeExt
{
    /// <summary>Returns the digits of the date as one number: yyyyMMddHHmmss.</summary>
    public static long ToSecondsPrecision(this DateTime dateTime) =>
        dateTime.Year * 10_000_000_000
        + dateTime.Month * 100_000_000
        + dateTime.Day * 1_000_000
        + dateTime.Hour * 10_000
        + dateTime.Minute * 100
        + dateTime.Second;

    public static DateTime FromSecondsPrecision(long id, DateTime defaultTime)
    {
        try
        {
            return new(
                (int)(id / 10_000_000_000),
                Part(100_000_000),
                Part(1_000_000),
                Part(10_000),
                Part(100),
                Part(1),
                DateTimeKind.Unspecified
            );
        }
        catch (ArgumentOutOfRangeException problem)
        {
            World.Current.Log.Info($"[GE] Can't create DateTime from {id}: {problem.Message}");
            return defaultTime;
        }

        int Part(long unit) => (int)(id / unit % 100);
    }

    // Converts dates to Windows file times as text, and back. Dates before 1601 throw, because they have no file time.

    /// <summary>A date without a kind is treated as UTC.</summary>
    public static string ToFileTimeUtcString(this DateTime dateTime) => Text(dateTime.ToFileTimeUtc());

    /// <summary>A date without a kind is treated as local time.</summary>
    public static string ToFileTimeString(this DateTime dateTime) => Text(dateTime.ToFileTime());

    public static DateTime GetDateTimeFromFileUtc(string? dateTimeString, DateTime defaultValue = default) =>
        ReadFileTime(dateTimeString, defaultValue, DateTime.FromFileTimeUtc);

    public static DateTime FromFileTimeString(string? dateTimeString, DateTime defaultValue) =>
        ReadFileTime(dateTimeString, defaultValue, DateTime.FromFileTime);

    private static string Text(long fileTime) => fileTime.ToString(CultureInfo.InvariantCulture);

    /// <summary>Reads a file time. A text that is not a number counts as 0, which is the year 1601.</summary>
    private static DateTime ReadFileTime(string? text, DateTime defaultValue, Func<long, DateTime> convert)
    {
        if (string.IsNullOrEmpty(text))
            return defaultValue;
        _ = long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var fileTime);
        try
        {
            return convert(fileTime);
        }
        catch (ArgumentOutOfRangeException problem)
        {
            World.Current.Log.Error($"DateTime parsing error! Value: {text} Error: {problem.Message}");
            return defaultValue;
        }
    }
}

/// <summary>
/// Converts dates to whole seconds since 1970, and back. Ignores the kind of the date and never converts between time
/// zones.
/// </summary>
public static class DateTimeUnixExt
{
    public static uint ToUnixTimestamp(this DateTime dateTime) =>
        (uint)((dateTime.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond);

    public static DateTime FromUnixTimestamp(uint seconds) =>
        new(DateTime.UnixEpoch.Ticks + seconds * TimeSpan.TicksPerSecond, DateTimeKind.Unspecified);
}
