using Newtonsoft.Json;

namespace KivoChess.DailyChallenge;

/// <summary>A month that the service has published.</summary>
public sealed class DailyChallengeContent
{
    /// <summary>The month's key.</summary>
    [JsonProperty("date")] public string Date = "";

    /// <summary>Where its pack lies below a mirror.</summary>
    [JsonProperty("dc_path")] public string DcPath = "";

    /// <summary>Another stamp means another pack.</summary>
    [JsonProperty("updated_at")] public string UpdatedAt = "";

    /// <summary>Its cup; 0 is none.</summary>
    [JsonProperty("award_id")] public uint AwardId;

    /// <summary>Later years first. Months are compared as texts, so 9 comes before 12: the service's lists have always been in that order.</summary>
    public int CompareTo(DailyChallengeContent other)
    {
        if (Date.Split('_') is not [var month, var year] || other.Date.Split('_') is not [var otherMonth, var otherYear]) return 0;
        var years = string.CompareOrdinal(otherYear, year);
        return years != 0 ? years : string.CompareOrdinal(otherMonth, month);
    }
}

/// <summary>Which month the service has.</summary>
public sealed class ServerTime
{
    [JsonProperty("month")] public byte Month;
    [JsonProperty("year")] public ushort Year;
}

internal sealed class CdnResponse
{
    [JsonProperty("content")] public CdnResponseUrls? Content;
    [JsonProperty("errors")] public string[]? Errors;
}

internal sealed class CdnResponseUrls
{
    [JsonProperty("cdn")] public string[]? Cdn;
}
