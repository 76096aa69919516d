using Newtonsoft.Json;

namespace KivoChess.DailyChallenge;

/// <summary>A month that the service has published.</summary>
public sealed class DailyChallengeContent
{
    /// <summary>Key of the month.</summary>
    [JsonProperty("date")]
    public string Date = "";

    /// <summary>Path of the pack on each mirror.</summary>
    [JsonProperty("dc_path")]
    public string DcPath = "";

    /// <summary>Version of the pack.</summary>
    [JsonProperty("updated_at")]
    public string UpdatedAt = "";

    /// <summary>Id of the cup, or 0 if there is none.</summary>
    [JsonProperty("award_id")]
    public uint AwardId;

    /// <summary>
    /// Sorts later years first. Months are compared as texts, so 9 comes before 12. The service uses the same order.
    /// </summary>
    public int CompareTo(DailyChallengeContent other)
    {
        if (
            Date.Split('_') is not [var month, var year]
            || other.Date.Split('_') is not [var otherMonth, var otherYear]
        )
            return 0;
        var years = string.CompareOrdinal(otherYear, year);
        return years != 0 ? years : string.CompareOrdinal(otherMonth, month);
    }
}

/// <summary>Current month of the service.</summary>
public sealed class ServerTime
{
    [JsonProperty("month")]
    public byte Month;

    [JsonProperty("year")]
    public ushort Year;
}

internal sealed class CdnResponse
{
    [JsonProperty("content")]
    public CdnResponseUrls? Content;

    [JsonProperty("errors")]
    public string[]? Errors;
}

internal sealed class CdnResponseUrls
{
    [JsonProperty("cdn")]
    public string[]? Cdn;
}
