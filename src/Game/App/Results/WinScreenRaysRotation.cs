using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>Rotates the rays behind the board for some time. They pause while a popup covers them.</summary>
public sealed class WinScreenRaysRotation : Component, IFrameHook
{
    /// <summary>
    /// Duration of the rotation. It is limited, because computers without a graphics card would be busy for as long as
    /// it runs.
    /// </summary>
    private const float Seconds = 20;

    /// <summary>Speed at the start of the rotation, relative to its average speed.</summary>
    private const float SlowdownFactor = MathF.PI / 2;

    [Authored]
    private float _degreesPerSecond;
    private Tween? _rotation;
    private bool _wasWindowTouchable;

    protected override void OnActivated()
    {
        _wasWindowTouchable = false;
        _rotation = Node.TurnBy(_degreesPerSecond * Seconds / SlowdownFactor, Seconds)
            .Ease(Eases.OutSine)
            .AtLowFrameRate();
    }

    void IFrameHook.OnFrame()
    {
        // A window takes no input while it appears, but its rays already rotate then.
        var hasTouches = TouchGate.AllowsTouches(Node);
        _wasWindowTouchable |= hasTouches;
        if (_wasWindowTouchable && !hasTouches)
            _rotation?.Pause();
        else
            _rotation?.Resume();
    }

    protected override void OnDeactivated() => _rotation?.Stop();
}
