namespace KivoChess.Content;

/// <summary>What is known about a kept resource, in a file beside it.</summary>
public sealed class CachedResourceMeta
{
    /// <summary>The version, as the service named it; null if it named none.</summary>
    public string? ETag;
    /// <summary>How long after its last use the resource may go; 0 keeps it for ever.</summary>
    public int ExpirationSeconds;
    /// <summary>In the invariant culture: 03/07/2026 14:05:09.</summary>
    public string? LastAccessTimeUtc;
}
