using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Limits how long the start of the game waits for a new configuration, in real time.</summary>
public sealed class ConfigTimeoutHandler
{
    private Routine? _timer;

    public event Action? TimeoutReached;

    public bool IsFinished { get; private set; }

    public void Start(float seconds) =>
        _timer = RoutineManager.Instance?.InvokeAction(OnTimeoutFinished, seconds, isRealTime: true);

    /// <summary>Ends the wait without raising <see cref="TimeoutReached"/>.</summary>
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
