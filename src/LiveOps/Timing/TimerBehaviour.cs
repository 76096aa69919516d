using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Calls back when the clock on the wall has reached a moment, be it in two weeks, and whatever happened to clock or computer meanwhile.</summary>
public sealed class TimerBehaviour : Component, IAppHook
{
    public sealed class TimerData
    {
        public DateTime TargetTime { get; init; }
        public Action? Callback { get; init; }
        internal Routine? TimerRoutine { get; set; }
    }

    private sealed class Run
    {
        public TimerBehaviour? Instance;
    }

    private readonly List<TimerData> _timers = [];

    /// <summary>Made when first asked for, and there until the game ends.</summary>
    public static TimerBehaviour Instance
    {
        get
        {
            var run = World.Current.Shared<Run>();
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
        Arm(data);
        return data;
    }

    public void StopTimer(TimerData? data)
    {
        if (data is null || !_timers.Remove(data)) return;
        data.TimerRoutine?.Stop();
    }

    void IAppHook.OnFocus(bool focused) => UpdateAllTimers();
    void IAppHook.OnQuit() { }

    /// <summary>The latest first. Who is called may stop other timers and set new ones; the rest is looked at all the same.</summary>
    private void UpdateAllTimers()
    {
        var now = LiveOpsTimeManager.Now;
        foreach (var data in Enumerable.Reverse(_timers.ToArray()))
        {
            if (!_timers.Contains(data)) continue;
            data.TimerRoutine?.Stop();
            if (now < data.TargetTime) Arm(data);
            else Ring(data);
        }
    }

    private void Arm(TimerData data) => data.TimerRoutine = Start(Waiting(data));

    private IEnumerator<Wait> Waiting(TimerData data)
    {
        // A computer may sleep with the game in front. Only the clock on the wall goes on then, and nobody tells of it.
        yield return Wait.Until(() => LiveOpsTimeManager.Now >= data.TargetTime);
        Ring(data);
    }

    /// <summary>Forgotten first: who is called may set the same timer again.</summary>
    private void Ring(TimerData data)
    {
        if (_timers.Remove(data)) World.Log.Notify(data.Callback, static callback => callback());
    }
}
