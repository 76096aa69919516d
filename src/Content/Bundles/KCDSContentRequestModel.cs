using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>One of the requests that wait for the same bundle.</summary>
internal sealed record KCDSAccumulatedContentRequest(
    ulong ContentRequestId,
    Action? OnCached,
    Action<Bundle>? OnSuccess,
    Action? OnFailed,
    bool CacheAvailable
);

/// <summary>
/// A download of one bundle for all requests that wait for it. The first request determines how it is downloaded.
/// </summary>
internal sealed record KCDSContentRequestModel(
    string ContentRelativePath,
    int Priority,
    uint Crc,
    string[] CdnCollection,
    bool InternetCheck,
    float TimeOutSeconds
)
{
    public List<KCDSAccumulatedContentRequest> Requests { get; } = [];

    /// <summary>
    /// Returns whether the bundle is only downloaded into the cache, because no request needs it now.
    /// </summary>
    public bool IsSilent() => Requests.TrueForAll(request => request.OnSuccess is null);

    public bool AnyRequestUsesCache() => Requests.Exists(request => request.CacheAvailable);
}
