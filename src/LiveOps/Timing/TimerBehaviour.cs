using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Calls back when the clock on the wall has reached a moment, be it in two weeks. It looks at that clock in every frame: clocks are set, and a
/// computer may sleep with the game in front, which nobody tells of.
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

    /// <summary>Made when first asked for, and there until the game ends.</summary>
    public static TimerBehaviour Instance
    {
        get
        {
            var run = World.Current.Shared<SharedState>();
            if (run.Instance.IsAlive()) return run.Instance;
            var node = new Node(nameof(TimerBehaviour));
            node.KeepAcrossScenes();
            return run.Instance = node.Add<TimerBehaviour>();
        }
    }

    /// <summary>
    /// Asking twice for the same call at the same time gives one timer. A time that has come calls back inside this call, and there is no
    /// timer then.
    /// </summary>
    public TimerData? SetupTimer(DateTime targetTime, Action? callback)
    {
        if (_timers.Find(timer => timer.TargetTime == targetTime && timer.Callback == callback) is { } known) return known;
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
        if (data is not null) _timers.Remove(data);
    }

    /// <summary>The latest first. Who is called may stop other timers and set new ones; what is missed for that has its turn in the next frame.</summary>
    void IFrameHook.OnFrame()
    {
        if (_timers.Count == 0) return;
        var now = LiveOpsTimeManager.Now;
        for (var i = _timers.Count - 1; i >= 0 && i < _timers.Count; i--)
            if (now >= _timers[i].TargetTime) Complete(_timers[i]);
    }

    /// <summary>Forgotten first: who is called may set the same timer again.</summary>
    private void Complete(TimerData data)
    {
        _timers.Remove(data);
        World.Log.Notify(data.Callback, static callback => callback());
    }
}
