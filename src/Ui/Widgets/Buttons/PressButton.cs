using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// The button of all screens: its face gives way under the finger, and comes back more slowly. The button itself stays as large
/// as it is, so that a finger on its edge does not lose it.
/// </summary>
[PackSafe]
public class PressButton : Button
{
    private const float DownSeconds = 0.08f, UpSeconds = 0.16f;
    private const float PressedScale = 0.98f, PressedOpacity = 0.92f;

    /// <summary>All that can be seen of the button; a group on it fades with the press.</summary>
    [Authored] private Node? _face;

    /// <summary>Parts of the face that take each other's place when the button can be used, and when it cannot.</summary>
    [Authored] private Node? _enabledSurface, _disabledSurface;

    private Tween? _scaleTween, _fadeTween;

    protected override Node Face => _enabledSurface ?? _face ?? Node;

    protected override void ShowState(ButtonState state, bool instant)
    {
        base.ShowState(state, instant);
        if (_disabledSurface is not null)
        {
            _disabledSurface.Active = state == ButtonState.Disabled;
            if (_enabledSurface is not null) _enabledSurface.Active = state != ButtonState.Disabled;
        }
        if (_face is null) return;
        _scaleTween?.Stop();
        _fadeTween?.Stop();
        var (scale, opacity, seconds) = state == ButtonState.Pressed ? (PressedScale, PressedOpacity, DownSeconds) : (1, 1, UpSeconds);
        var group = _face.Get<Group>();
        if (instant)
        {
            _face.Scale = new(scale);
            group?.Opacity = opacity;
            return;
        }
        _scaleTween = _face.ScaleTo(scale, seconds).RealTime();
        _fadeTween = group?.FadeTo(opacity, seconds).RealTime();
    }
}
