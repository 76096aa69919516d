using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Counts game time up to a limit and then does what it was asked to do. The opponent's thread may stop it too, so every step
/// holds the lock, and what follows always happens on the main thread.
/// </summary>
public sealed class TimeCounter
{
    private readonly Lock _lock = new();
    private Action? _onComplete;
    private float _time, _passedTime;
    private bool _counting;

    public bool Counting { get { lock (_lock) return _counting; } }
    public float Time { get { lock (_lock) return _time; } }
    public float PassedTime { get { lock (_lock) return _passedTime; } }

    public void Start(float time)
    {
        lock (_lock) (_time, _passedTime, _counting) = (time, 0, true);
    }

    public float Pause()
    {
        lock (_lock)
        {
            _counting = false;
            return _passedTime;
        }
    }

    /// <summary>Goes on where it paused.</summary>
    public void Resume(Action? onComplete)
    {
        lock (_lock) (_onComplete, _counting) = (onComplete, true);
    }

    public void Stop()
    {
        Action? onComplete;
        lock (_lock) onComplete = Reset();
        if (onComplete is not null) World.Current.Post(onComplete);
    }

    /// <summary>The limit is noticed one frame after it was reached.</summary>
    internal void Update(float seconds)
    {
        Action? onComplete;
        lock (_lock)
        {
            if (!_counting) return;
            if (_time > _passedTime)
            {
                _passedTime += seconds;
                return;
            }
            onComplete = Reset();
        }
        onComplete?.Invoke();
    }

    private Action? Reset()
    {
        var onComplete = _onComplete;
        (_onComplete, _counting, _passedTime) = (null, false, 0);
        return onComplete;
    }
}
