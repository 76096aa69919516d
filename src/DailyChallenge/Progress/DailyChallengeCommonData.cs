using System.Globalization;

namespace KivoChess.DailyChallenge;

/// <summary>Saved data of the player's daily challenge.</summary>
public sealed class DailyChallengeCommonData
{
    // Dates in the format of <see cref="DateTime.ToBinary"/>.
    public string? InstallDateRaw;
    public string? FirstMonthRaw;
    public bool IsTutorialShown;

    /// <summary>Whether the packs are in the folder that this release uses.</summary>
    public bool IsCompletedFileMigrationFor270;

    /// <summary>The months that the calendar has shown, by key.</summary>
    public Dictionary<string, DailyChallengeMonthData>? Months;

    /// <summary>Converts a date without its time zone, so that a month stays the same wherever the player is.</summary>
    public static string ToRaw(DateTime date) =>
        DateTime.SpecifyKind(date, DateTimeKind.Unspecified).ToBinary().ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Converts a saved text to a date. Returns null if the text is not a date. Dates from earlier releases have a time
    /// zone, and are converted to the current one.
    /// </summary>
    public static DateTime? FromRaw(string? raw)
    {
        if (!long.TryParse(raw, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var binary))
            return null;
        try
        {
            return DateTime.FromBinary(binary);
        }
        catch (ArgumentException)
        {
            return null;
        }
    }
}
