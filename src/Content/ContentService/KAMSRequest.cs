namespace KivoChess.Content;

/// <summary>How far a call for resources is.</summary>
public sealed class KAMSRequest
{
    internal KAMSRequest(ulong id) => Id = id;

    /// <summary>1 for the first call of a run.</summary>
    public ulong Id { get; }

    /// <summary>From 0 to 100. Never falls.</summary>
    public int Progress { get; private set; }

    public event Action<int>? OnProgressChanged;

    internal void RaiseProgress(int progress)
    {
        if (progress <= Progress) return;
        Progress = progress;
        OnProgressChanged?.Invoke(progress);
    }
}
