using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Counts game time up to a limit, and then calls a callback on the main thread. Every method locks, because the thread
/// of the computer opponent may stop the counter too.
/// </summary>
public sealed class TimeCounter
{
    private readonly Lock _lock = new();
    private Action? _onComplete;
    private float _time;
    private float _passedTime;
    private bool _counting;

    public bool Counting
    {
        get
        {
            lock (_lock)
                return _counting;
        }
    }
    public float Time
    {
        get
        {
            lock (_lock)
                return _time;
        }
    }
    public float PassedTime
    {
        get
        {
            lock (_lock)
                return _passedTime;
        }
    }

    public void Start(float time)
    {
        lock (_lock)
        {
            _time = time;
            _passedTime = 0;
            _counting = true;
        }
    }

    public float Pause()
    {
        lock (_lock)
        {
            _counting = false;
            return _passedTime;
        }
    }

    public void Resume(Action? onComplete)
    {
        lock (_lock)
        {
            _onComplete = onComplete;
            _counting = true;
        }
    }

    public void Stop()
    {
        Action? onComplete;
        lock (_lock)
            onComplete = Reset();
        if (onComplete is not null)
            World.Current.Post(onComplete);
    }

    /// <summary>Called once in each frame. The callback is called one frame after the limit was reached.</summary>
    internal void Update(float seconds)
    {
        Action? onComplete;
        lock (_lock)
        {
            if (!_counting)
                return;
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
        _onComplete = null;
        _counting = false;
        _passedTime = 0;
        return onComplete;
    }
}
