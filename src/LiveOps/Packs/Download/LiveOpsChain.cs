using KivoChess.Core;

namespace KivoChess.LiveOps;

/// <summary>Steps one after the other, each of which may take its time. The first that fails ends them all.</summary>
public sealed class LiveOpsChain
{
    /// <param name="done">Null goes on with the next step.</param>
    public delegate void Link(Action<IFallbackData?> done);

    private readonly Queue<Link> _links = [];
    private Action<IFallbackData?>? _callback;

    public bool IsRunning { get; private set; }
    public bool IsInterrupted { get; private set; }

    public LiveOpsChain Add(Link link)
    {
        _links.Enqueue(link);
        return this;
    }

    /// <param name="callback">Null for success.</param>
    public void Start(Action<IFallbackData?> callback)
    {
        if (IsRunning) throw new LiveOpsChainException();
        (IsRunning, _callback) = (true, callback);
        Next(null);
    }

    /// <summary>The step that runs may finish, but nothing follows.</summary>
    public void Interrupt() => IsInterrupted = true;

    private void Next(IFallbackData? error)
    {
        if (IsInterrupted) return;
        if (error is null && _links.TryDequeue(out var link))
        {
            link(Next);
            return;
        }
        IsRunning = false;
        _callback?.Invoke(error);
    }
}

public sealed class LiveOpsChainException() : Exception("already running");
