using System.Globalization;

namespace KivoChess.DailyChallenge;

/// <summary>What is kept of the player's daily challenge.</summary>
public sealed class DailyChallengeCommonData
{
    /// <summary>Both are dates as <see cref="DateTime.ToBinary"/> has them.</summary>
    public string? InstallDateRaw, FirstMonthRaw;
    public bool IsTutorialShown;

    /// <summary>Packs lie where this release looks for them.</summary>
    public bool IsCompletedFileMigrationFor270;

    /// <summary>By their keys; one for each month that the calendar has shown.</summary>
    public Dictionary<string, DailyChallengeMonthData>? Months;

    /// <summary>Without a time zone: a month stays the same month wherever the player goes.</summary>
    public static string ToRaw(DateTime date) => DateTime.SpecifyKind(date, DateTimeKind.Unspecified).ToBinary().ToString(CultureInfo.InvariantCulture);

    /// <summary>Null for a text that is no date. Earlier releases have kept moments, which are read in the present zone.</summary>
    public static DateTime? FromRaw(string? raw)
    {
        if (!long.TryParse(raw, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var binary)) return null;
        try { return DateTime.FromBinary(binary); }
        catch (ArgumentException) { return null; }
    }
}
