using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>
/// A request for several resources from the service. Each resource is reported once, as received or as failed.
/// </summary>
/// <param name="alreadyProvided">
/// Resources that the caller has already received from the cache. A newer version can still be received, but they
/// cannot fail.
/// </param>
internal sealed class RequestResourceModel(
    string[] resourcesId,
    int priority,
    IEnumerable<string>? alreadyProvided = null
)
{
    private readonly HashSet<string> _unanswered = [.. resourcesId.Except(alreadyProvided ?? [])];
    private readonly HashSet<string> _idsToRetry = [.. resourcesId];

    public string[] ResourcesId => resourcesId;
    public int Priority => priority;

    /// <summary>Identifies the resources, so that a new request can stop earlier retries for the same ones.</summary>
    public string Key { get; } = string.Join('_', resourcesId);

    /// <summary>Called for each received resource. Without callbacks, the request only updates the cache.</summary>
    public Action<string, byte[]>? OnReceived { get; init; }
    public Action<string[]>? OnFailed { get; init; }
    public Action<string, byte[]>? OnRetryReceived { get; init; }
    public KAMSRequest? KAMSRequest { get; init; }

    /// <summary>Whether this is an automatic retry. If it fails, it starts no further retries itself.</summary>
    public bool IsSilent { get; init; }

    public bool HasFinished { get; private set; }

    public bool IsUnanswered(string id) => _unanswered.Contains(id);

    /// <summary>Resources that were not received and should be requested again later.</summary>
    public string[] IdsToRetry => [.. _idsToRetry];

    public void ReportReceived(string id, byte[] content)
    {
        _unanswered.Remove(id);
        _idsToRetry.Remove(id);
        World.Current.Log.Notify(OnReceived, listener => listener(id, content));
    }

    /// <summary>
    /// Excludes a resource from retries, because the service has no newer version or does not know it.
    /// </summary>
    public void ExcludeFromRetry(string id) => _idsToRetry.Remove(id);

    public void Finish()
    {
        HasFinished = true;
        if (_unanswered.Count == 0)
            KAMSRequest?.RaiseProgress(100);
        else
            World.Current.Log.Notify(OnFailed, listener => listener([.. _unanswered]));
    }
}
