namespace KivoChess.Content;

/// <summary>Progress of a request for resources.</summary>
public sealed class KAMSRequest
{
    internal KAMSRequest(ulong id) => Id = id;

    /// <summary>Number of the request, starting at 1 in each run.</summary>
    public ulong Id { get; }

    /// <summary>From 0 to 100. Never decreases.</summary>
    public int Progress { get; private set; }

    public event Action<int>? OnProgressChanged;

    internal void RaiseProgress(int progress)
    {
        if (progress <= Progress)
            return;
        Progress = progress;
        OnProgressChanged?.Invoke(progress);
    }
}
