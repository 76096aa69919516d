namespace KivoChess.Content;

/// <summary>Metadata of a cached resource, in a file beside it.</summary>
public sealed class CachedResourceMeta
{
    /// <summary>Version of the resource, or null if the service did not name one.</summary>
    public string? ETag;

    /// <summary>Time after the last use until the resource can be deleted. 0 means never.</summary>
    public int ExpirationSeconds;

    /// <summary>In the invariant culture, such as 03/07/2026 14:05:09.</summary>
    public string? LastAccessTimeUtc;
}
