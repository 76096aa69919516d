using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Reasons why a timer is paused.</summary>
[Flags]
public enum TimerFreezeFactors
{
    None = 0,
    GameWindowNotOnTop = 1,
    AdsShown = 2,
    ApplicationPaused = 4,
    ApplicationNotFocused = 8,
}

/// <summary>
/// Counts real time, and reports it at regular intervals. It is paused as long as there is any reason for a pause.
/// </summary>
public sealed class Timer
{
    private Tween? _tickTween;
    private double _lastCountTime;

    public Timer(float tickPeriod)
    {
        if (tickPeriod <= 0)
            throw new ArgumentException("Tick period must be greater than 0", nameof(tickPeriod));
        TickPeriod = tickPeriod;
    }

    public float TickPeriod { get; set; }
    public float Time { get; set; }

    public event Action<float>? Tick;

    /// <summary>Current time in seconds, from a clock that the player cannot change.</summary>
    private static double Now => World.Current.Clock.RealNow;

    public TimerFreezeFactors FreezeFactors
    {
        get;
        set
        {
            var wasFrozen = field != TimerFreezeFactors.None;
            field = value;
            var isFrozen = value != TimerFreezeFactors.None;
            if (_tickTween is null || wasFrozen == isFrozen)
                return;
            if (isFrozen)
            {
                _tickTween.Pause();
                Count();
                return;
            }
            _lastCountTime = Now;
            _tickTween.Resume();
        }
    }

    public void Start()
    {
        if (_tickTween is not null)
            return;
        _lastCountTime = Now;
        _tickTween = new Sequence().Idle(TickPeriod).Do(Count).Repeat(-1).RealTime();
        if (FreezeFactors != TimerFreezeFactors.None)
            _tickTween.Pause();
    }

    /// <summary>Stops the timer. The time since the last tick is not counted.</summary>
    public void Pause()
    {
        _tickTween?.Stop();
        _tickTween = null;
    }

    public void Reset()
    {
        Pause();
        Time = 0;
    }

    private void Count()
    {
        Time += (float)(Now - _lastCountTime);
        _lastCountTime = Now;
        Tick?.Invoke(Time);
    }
}
