using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Dates as stored records hold them.</summary>
public static class DateTimeExt
{
    /// <summary>The date's digits as a number, yyyyMMddHHmmss.</summary>
    public static long ToSecondsPrecision(this DateTime dateTime) =>
        dateTime.Year * 10_000_000_000 + dateTime.Month * 100_000_000 + dateTime.Day * 1_000_000
        + dateTime.Hour * 10_000 + dateTime.Minute * 100 + dateTime.Second;

    public static DateTime FromSecondsPrecision(long id, DateTime defaultTime)
    {
        try
        {
            return new((int)(id / 10_000_000_000), Part(100_000_000), Part(1_000_000), Part(10_000), Part(100), Part(1), DateTimeKind.Unspecified);
        }
        catch (ArgumentOutOfRangeException problem)
        {
            World.Current.Log.Info($"[GE] Can't create DateTime from {id}: {problem.Message}");
            return defaultTime;
        }

        int Part(long unit) => (int)(id / unit % 100);
    }

    // The platform's file times, as text. Dates before 1601 have none and throw.

    /// <summary>A date of no kind counts as UTC.</summary>
    public static string ToFileTimeUtcString(this DateTime dateTime) => Text(dateTime.ToFileTimeUtc());

    /// <summary>A date of no kind counts as local.</summary>
    public static string ToFileTimeString(this DateTime dateTime) => Text(dateTime.ToFileTime());

    public static DateTime GetDateTimeFromFileUtc(string? dateTimeString, DateTime defaultValue = default) =>
        ReadFileTime(dateTimeString, defaultValue, DateTime.FromFileTimeUtc);

    public static DateTime FromFileTimeString(string? dateTimeString, DateTime defaultValue) =>
        ReadFileTime(dateTimeString, defaultValue, DateTime.FromFileTime);

    private static string Text(long fileTime) => fileTime.ToString(CultureInfo.InvariantCulture);

    /// <summary>What is no number counts as 0, the year 1601.</summary>
    private static DateTime ReadFileTime(string? text, DateTime defaultValue, Func<long, DateTime> convert)
    {
        if (string.IsNullOrEmpty(text)) return defaultValue;
        _ = long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var fileTime);
        try { return convert(fileTime); }
        catch (ArgumentOutOfRangeException problem)
        {
            World.Current.Log.Error($"DateTime parsing error! Value: {text} Error: {problem.Message}");
            return defaultValue;
        }
    }
}

/// <summary>Dates as whole seconds since 1970. The kind of a date does not count, only its digits.</summary>
public static class DateTimeUnixExt
{
    public static uint ToUnixTimestamp(this DateTime dateTime) => (uint)((dateTime.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond);

    public static DateTime FromUnixTimestamp(uint seconds) =>
        new(DateTime.UnixEpoch.Ticks + seconds * TimeSpan.TicksPerSecond, DateTimeKind.Unspecified);
}
