using Newtonsoft.Json;

namespace KivoChess.Content;

/// <summary>A resource that has changed, as listed in the response to a "content" request.</summary>
public sealed class ResourceResponseModel
{
    [JsonProperty("resource_id")]
    public string? ResourceId;

    /// <summary>
    /// Version of the resource. If it has 64 hexadecimal digits, it is the SHA-256 hash of the file, and a file with
    /// another hash is refused.
    /// </summary>
    [JsonProperty("etag")]
    public string? ETag;

    /// <summary>Path on each mirror.</summary>
    [JsonProperty("url")]
    public string? Url;

    /// <summary>Seconds after the last use until the cached file can be deleted. 0 means never.</summary>
    [JsonProperty("expiration_time")]
    public int ExpirationSeconds;
}

/// <summary>Response to a "coord" request, which asks the content service for its mirrors.</summary>
public sealed class CoordResponseModel
{
    [JsonProperty("errors")]
    public string[]? Errors;

    [JsonProperty("success")]
    public bool Success;

    [JsonProperty("content")]
    public CoordContentResponseModel? Content;
}

public sealed class CoordContentResponseModel
{
    /// <summary>Addresses of the mirrors, without a slash at the end.</summary>
    [JsonProperty("cdn")]
    public string[]? Cdn;
}
