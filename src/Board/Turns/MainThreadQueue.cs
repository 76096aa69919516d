using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Hands work from any thread to the main thread, where it runs in order at the end of a frame. What is queued meanwhile
/// waits for the next one.
/// </summary>
public sealed class MainThreadQueue : Component, ILateHook
{
    private readonly Lock _lock = new();
    private List<Action> _pending = [];
    private List<Action> _batch = [];
    private volatile bool _hasPending;

    /// <summary>The one queue of this run, which outlives scenes. Only the main thread may ask for it.</summary>
    public static MainThreadQueue Init()
    {
        if (World.Current.First<MainThreadQueue>() is { } queue) return queue;
        var node = new Node("MainThreadExecuter");
        node.KeepAcrossScenes();
        return node.Add<MainThreadQueue>();
    }

    public void ExecuteOnMainThread(Action action)
    {
        ArgumentNullException.ThrowIfNull(action);
        lock (_lock)
        {
            _pending.Add(action);
            _hasPending = true;
        }
    }

    public void OnLate()
    {
        if (!_hasPending) return;
        lock (_lock)
        {
            (_batch, _pending) = (_pending, _batch);
            _hasPending = false;
        }
        foreach (var action in _batch)
        {
            try { action(); }
            catch (Exception problem) { World.Log.Error(problem, action.Method.DeclaringType); }
        }
        _batch.Clear();
    }
}
