using Newtonsoft.Json;

namespace KivoChess.Content;

/// <summary>One changed resource in the service's answer to "content".</summary>
public sealed class ResourceResponseModel
{
    [JsonProperty("resource_id")] public string? ResourceId;

    /// <summary>The version. One of 64 hexadecimal digits is the SHA-256 of the file, and a download that does not fit it is refused.</summary>
    [JsonProperty("etag")] public string? ETag;

    /// <summary>Below each mirror.</summary>
    [JsonProperty("url")] public string? Url;

    /// <summary>Seconds after the last use, after which the copy may go; 0 keeps it for ever.</summary>
    [JsonProperty("expiration_time")] public int ExpirationTime;
}

/// <summary>The service's answer to "coord".</summary>
public sealed class CoordResponseModel
{
    [JsonProperty("errors")] public string[]? Errors;
    [JsonProperty("success")] public bool Success;
    [JsonProperty("content")] public CoordContentResponseModel? Content;
}

public sealed class CoordContentResponseModel
{
    /// <summary>The mirrors, without a slash at the end.</summary>
    [JsonProperty("cdn")] public string[]? Cdn;
}
