using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Calls back when the system clock reaches a certain time, even weeks later. The clock is checked in every frame,
/// because the player can change it, and the computer may sleep while the game is open.
/// </summary>
public sealed class TimerBehaviour : Component, IFrameHook
{
    public sealed class TimerData
    {
        public DateTime TargetTime { get; init; }
        public Action? Callback { get; init; }
    }

    private sealed class SharedState
    {
        public TimerBehaviour? Instance;
    }

    private readonly List<TimerData> _timers = [];

    /// <summary>
    /// The only object of this class. It is created at the first access, and kept until the game ends.
    /// </summary>
    public static TimerBehaviour Instance
    {
        get
        {
            var run = World.Current.Shared<SharedState>();
            if (run.Instance.IsAlive())
                return run.Instance;
            var node = new Node(nameof(TimerBehaviour));
            node.KeepAcrossScenes();
            return run.Instance = node.Add<TimerBehaviour>();
        }
    }

    /// <summary>
    /// Sets a timer. A second call with the same arguments returns the same timer. If the time has already come, calls
    /// back at once and returns null.
    /// </summary>
    public TimerData? SetupTimer(DateTime targetTime, Action? callback)
    {
        if (_timers.Find(timer => timer.TargetTime == targetTime && timer.Callback == callback) is { } known)
            return known;
        if (targetTime <= LiveOpsTimeManager.Now)
        {
            callback?.Invoke();
            return null;
        }
        var data = new TimerData { TargetTime = targetTime, Callback = callback };
        _timers.Add(data);
        return data;
    }

    public void StopTimer(TimerData? data)
    {
        if (data is not null)
            _timers.Remove(data);
    }

    /// <summary>
    /// Completes all timers whose time has come, the newest first. Callbacks may set and stop timers. A timer that is
    /// skipped because of that follows in the next frame.
    /// </summary>
    void IFrameHook.OnFrame()
    {
        if (_timers.Count == 0)
            return;
        var now = LiveOpsTimeManager.Now;
        for (var i = _timers.Count - 1; i >= 0 && i < _timers.Count; i--)
            if (now >= _timers[i].TargetTime)
                Complete(_timers[i]);
    }

    /// <summary>Removes the timer before it calls back, because the callback may set the same timer again.</summary>
    private void Complete(TimerData data)
    {
        _timers.Remove(data);
        World.Log.Notify(data.Callback, static callback => callback());
    }
}
