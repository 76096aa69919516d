using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Converts the keys of months, such as "7_2024". The service and the saved data use them.</summary>
public static class DailyChallengeUtils
{
    public static string ToDateStringBackend(DateTime date) =>
        string.Create(CultureInfo.InvariantCulture, $"{date.Month}_{date.Year}");

    /// <summary>Converts a key to the first day of its month. Returns false if the key is invalid.</summary>
    public static bool FromDateStringBackend([NotNullWhen(true)] string? key, out DateTime date)
    {
        date = default;
        if (key?.Split('_') is not [var first, var second])
            return false;
        if (
            !int.TryParse(first, NumberStyles.None, CultureInfo.InvariantCulture, out var month) || month is < 1 or > 12
        )
            return false;
        if (
            !int.TryParse(second, NumberStyles.None, CultureInfo.InvariantCulture, out var year)
            || year is < 1 or > 9999
        )
            return false;
        date = new(year, month, 1);
        return true;
    }

    /// <summary>
    /// Makes a version from the service safe for file names, so that it cannot lead out of the folder.
    /// </summary>
    public static string ToDateTimeStringNormalized(string stamp) =>
        stamp.Replace(':', '_').Replace('/', '_').Replace('\\', '_');

    public static void SafeKill(Tween? tween, bool complete)
    {
        if (tween is not { Active: true })
            return;
        if (complete)
            tween.Finish();
        else
            tween.Stop();
    }
}
