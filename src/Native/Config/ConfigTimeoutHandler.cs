using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>How long the start waits for a fresh configuration. The time is real, whatever the game's speed.</summary>
public sealed class ConfigTimeoutHandler
{
    private Routine? _timer;

    public event Action? TimeoutReached;

    public bool IsFinished { get; private set; }

    public void Start(float seconds) => _timer = RoutineManager.Instance?.InvokeAction(OnTimeoutFinished, seconds, isRealTime: true);

    /// <summary>Ends the wait without telling anyone.</summary>
    public void Stop()
    {
        IsFinished = true;
        _timer?.Stop();
    }

    private void OnTimeoutFinished()
    {
        IsFinished = true;
        TimeoutReached?.Invoke();
    }
}
