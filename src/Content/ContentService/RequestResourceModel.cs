using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>A set of resources that somebody wants from the service. Each of them is alreadyProvided once: it arrives, or it has failed.</summary>
/// <param name="alreadyProvided">Those that the caller has already, out of the cache: they may arrive in a newer version, but cannot fail.</param>
internal sealed class RequestResourceModel(string[] resourcesId, int priority, IEnumerable<string>? alreadyProvided = null)
{
    private readonly HashSet<string> _unanswered = [.. resourcesId.Except(alreadyProvided ?? [])];
    private readonly HashSet<string> _missing = [.. resourcesId];

    public string[] ResourcesId => resourcesId;
    public int Priority => priority;
    /// <summary>The silent retries of the same resources have the same.</summary>
    public string Key { get; } = string.Join('_', resourcesId);

    /// <summary>Without callbacks, only the cache is brought up to date.</summary>
    public Action<string, byte[]>? OnReceived { get; init; }
    public Action<string[]>? OnFailed { get; init; }
    public Action<string, byte[]>? OnRetryReceived { get; init; }
    public KAMSRequest? KAMSRequest { get; init; }
    /// <summary>A retry of its own kind: when it fails, the next one is already planned.</summary>
    public bool IsSilent { get; init; }

    public bool HasFinished { get; private set; }
    public bool IsUnanswered(string id) => _unanswered.Contains(id);

    /// <summary>What was not to be had, and may be later.</summary>
    public string[] IdsToRetry => [.. _missing];

    public void ReportReceived(string id, byte[] content)
    {
        _unanswered.Remove(id);
        _missing.Remove(id);
        World.Current.Log.Notify(OnReceived, listener => listener(id, content));
    }

    /// <summary>The service has nothing newer, or no such thing at all: asking again would not help.</summary>
    public void ExcludeFromRetry(string id) => _missing.Remove(id);

    public void Finish()
    {
        HasFinished = true;
        if (_unanswered.Count == 0) KAMSRequest?.RaiseProgress(100);
        else World.Current.Log.Notify(OnFailed, listener => listener([.. _unanswered]));
    }
}
