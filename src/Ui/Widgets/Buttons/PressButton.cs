using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// The button of all screens. Its visible part shrinks a little when it is pressed, and grows back more slowly. The
/// area for touches keeps its size, so that a finger at the edge stays on the button.
/// </summary>
[PackSafe]
public class PressButton : Button
{
    private const float DownSeconds = 0.08f;
    private const float UpSeconds = 0.16f;
    private const float PressedScale = 0.98f;
    private const float PressedOpacity = 0.92f;

    /// <summary>
    /// Node with all visible parts of the button. If the node has a <see cref="Group"/>, its opacity changes when the
    /// button is pressed.
    /// </summary>
    [Authored]
    private Node? _face;

    /// <summary>Part that is only visible while the button is enabled.</summary>
    [Authored]
    private Node? _enabledSurface;

    /// <summary>Part that is only visible while the button is disabled.</summary>
    [Authored]
    private Node? _disabledSurface;

    private Tween? _scaleTween;
    private Tween? _fadeTween;

    protected override Node Face => _enabledSurface ?? _face ?? Node;

    protected override void ShowState(ButtonState state, bool instant)
    {
        base.ShowState(state, instant);
        if (_disabledSurface is not null)
        {
            _disabledSurface.Active = state == ButtonState.Disabled;
            if (_enabledSurface is not null)
                _enabledSurface.Active = state != ButtonState.Disabled;
        }
        if (_face is null)
            return;
        _scaleTween?.Stop();
        _fadeTween?.Stop();
        var (scale, opacity, seconds) =
            state == ButtonState.Pressed ? (PressedScale, PressedOpacity, DownSeconds) : (1, 1, UpSeconds);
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
