using KivoChess.Core;

namespace KivoChess.LiveOps;

/// <summary>Runs asynchronous steps one after the other. The first error ends the chain.</summary>
public sealed class LiveOpsChain
{
    /// <param name="done">Has to be called at the end of the step, with an error or null.</param>
    public delegate void Step(Action<IFallbackData?> done);

    private readonly Queue<Step> _steps = [];
    private Action<IFallbackData?>? _callback;

    public bool IsRunning { get; private set; }
    public bool IsInterrupted { get; private set; }

    public LiveOpsChain Add(Step step)
    {
        _steps.Enqueue(step);
        return this;
    }

    /// <param name="callback">Called at the end, with an error or null.</param>
    public void Start(Action<IFallbackData?> callback)
    {
        if (IsRunning)
            throw new LiveOpsChainException();
        IsRunning = true;
        _callback = callback;
        Next(null);
    }

    /// <summary>Ends the chain after the current step, without calling back.</summary>
    public void Interrupt() => IsInterrupted = true;

    private void Next(IFallbackData? error)
    {
        if (IsInterrupted)
            return;
        if (error is null && _steps.TryDequeue(out var step))
        {
            step(Next);
            return;
        }
        IsRunning = false;
        _callback?.Invoke(error);
    }
}

public sealed class LiveOpsChainException() : Exception("already running");
