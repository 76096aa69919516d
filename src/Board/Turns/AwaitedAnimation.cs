namespace KivoChess.Board;

/// <summary>Something that the game waits for. It goes on once, however often it is told to, or never when the step was dropped.</summary>
public sealed class AwaitedAnimation(Action then)
{
    private Action? _then = then;

    public bool IsRunning => _then is not null;

    public void End()
    {
        var next = _then;
        _then = null;
        next?.Invoke();
    }

    public void Cancel() => _then = null;
}
