using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>A set of resources that somebody wants from the service. Each of them is answered once: it arrives, or it has failed.</summary>
/// <param name="answered">Those that the caller has already, out of the cache: they may arrive in a newer version, but cannot fail.</param>
internal sealed class RequestResourceModel(string[] resourcesId, int priority, IEnumerable<string>? answered = null)
{
    private readonly HashSet<string> _open = [.. resourcesId.Except(answered ?? [])];
    private readonly HashSet<string> _missing = [.. resourcesId];

    public string[] ResourcesId => resourcesId;
    public int Priority => priority;
    /// <summary>The silent retries of the same resources have the same.</summary>
    public string Key { get; } = string.Join('_', resourcesId);

    /// <summary>Without callbacks, only the cache is brought up to date.</summary>
    public Action<string, byte[]>? OnArrived { get; init; }
    public Action<string[]>? OnFailed { get; init; }
    public Action<string, byte[]>? OnRetryArrived { get; init; }
    public KAMSRequest? KAMSRequest { get; init; }
    /// <summary>A retry of its own kind: when it fails, the next one is already planned.</summary>
    public bool IsSilent { get; init; }

    public bool HasEnded { get; private set; }
    public bool IsOpen(string id) => _open.Contains(id);

    /// <summary>What was not to be had, and may be later.</summary>
    public string[] ToRetry => [.. _missing];

    public void Arrive(string id, byte[] content)
    {
        _open.Remove(id);
        _missing.Remove(id);
        World.Current.Log.Notify(OnArrived, listener => listener(id, content));
    }

    /// <summary>The service has nothing newer, or no such thing at all: asking again would not help.</summary>
    public void GiveUp(string id) => _missing.Remove(id);

    public void End()
    {
        HasEnded = true;
        if (_open.Count == 0) KAMSRequest?.Raise(100);
        else World.Current.Log.Notify(OnFailed, listener => listener([.. _open]));
    }
}
