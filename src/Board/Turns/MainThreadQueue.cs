using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Runs actions from any thread on the main thread, in order, at the end of a frame. An action that is added during
/// this time runs in the next frame.
/// </summary>
public sealed class MainThreadQueue : Component, ILateFrameHook
{
    private readonly Lock _lock = new();
    private List<Action> _pending = [];
    private List<Action> _batch = [];
    private volatile bool _hasPending;

    /// <summary>
    /// Returns the only queue, and creates it at the first call. It is kept when scenes change. May only be called on
    /// the main thread.
    /// </summary>
    public static MainThreadQueue Init()
    {
        if (World.Current.First<MainThreadQueue>() is { } queue)
            return queue;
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

    public void OnLateFrame()
    {
        if (!_hasPending)
            return;
        lock (_lock)
        {
            (_batch, _pending) = (_pending, _batch);
            _hasPending = false;
        }
        foreach (var action in _batch)
        {
            try
            {
                action();
            }
            catch (Exception problem)
            {
                World.Log.Error(problem, action.Method.DeclaringType);
            }
        }
        _batch.Clear();
    }
}
