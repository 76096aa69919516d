using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>Turns the rays while the player looks at what he has won, and lets them come to rest. Below a popup they stand still.</summary>
public sealed class WinScreenRaysRotation : Component, IFrameHook
{
    /// <summary>Rays that turned for ever would keep a machine without a graphics card busy as long as nobody touches the screen.</summary>
    private const float Seconds = 20;

    /// <summary>How much further they would get without slowing down.</summary>
    private const float SlowdownFactor = MathF.PI / 2;

    [Authored] private float _degreesPerSecond;
    private Tween? _rotation;
    private bool _didTakeTouches;

    protected override void OnActivated()
    {
        _didTakeTouches = false;
        _rotation = Node.TurnBy(_degreesPerSecond * Seconds / SlowdownFactor, Seconds).Ease(Eases.OutSine).AtLowRate();
    }

    void IFrameHook.OnFrame()
    {
        // While the window appears it takes none yet, and the rays turn already.
        var hasTouches = TouchGate.IsOpen(Node);
        _didTakeTouches |= hasTouches;
        if (_didTakeTouches && !hasTouches) _rotation?.Pause();
        else _rotation?.Resume();
    }

    protected override void OnDeactivated() => _rotation?.Stop();
}
