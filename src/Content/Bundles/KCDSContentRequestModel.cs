using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>One of those who wait for a bundle.</summary>
internal sealed record KCDSAccumulatedContentRequest(ulong ContentRequestId, Action? OnCached, Action<Bundle>? OnSuccess, Action? OnFailed, bool CacheAvailable);

/// <summary>One bundle on its way, for all who asked for it meanwhile. How it is fetched was said by the first.</summary>
internal sealed record KCDSContentRequestModel(
    string ContentRelativePath, int Priority, uint Crc, string[] CdnCollection, bool InternetCheck, float TimeOutSeconds)
{
    public List<KCDSAccumulatedContentRequest> Requests { get; } = [];

    /// <summary>Nobody wants the bundle now: it is only to lie ready.</summary>
    public bool IsSilent() => Requests.TrueForAll(request => request.OnSuccess is null);
    public bool AnyRequestUsesCache() => Requests.Exists(request => request.CacheAvailable);
}
