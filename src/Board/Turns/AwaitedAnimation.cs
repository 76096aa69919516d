namespace KivoChess.Board;

/// <summary>
/// An animation or ad that the round waits for. <see cref="End"/> continues the round, but only at the first call and
/// not after <see cref="Cancel"/>.
/// </summary>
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
