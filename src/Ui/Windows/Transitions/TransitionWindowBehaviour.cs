using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The parts of a full-screen window that move or darken during a transition.</summary>
public interface IAnimatedTransitionWindow
{
    /// <summary>Returns the part of the window that moves.</summary>
    Box GetContent();
    void PlayContentBlackoutFade(KivoTransitionType type, float duration, Ease curve);
    void DisableBlackout();
}

[PackSafe]
public sealed class TransitionWindowBehaviour : Component, IAnimatedTransitionWindow
{
    [Authored]
    private Box _contentRect = null!;

    /// <summary>
    /// Dark layer above the window, normally inactive. Its colour has the opacity that the layer reaches after fading
    /// in.
    /// </summary>
    [Authored]
    private Image _contentBlackout = null!;

    private readonly BlackoutFade _fade = new();

    public Box GetContent() => _contentRect;

    public void PlayContentBlackoutFade(KivoTransitionType type, float duration, Ease curve) =>
        _fade.Play(_contentBlackout, type, duration, curve, keep: false);

    public void DisableBlackout() => _contentBlackout.Node.Active = false;
}

/// <summary>Fades a dark layer in or out.</summary>
internal sealed class BlackoutFade
{
    /// <summary>
    /// Opacity of the layer in the theme. It is saved here, because the opacity of the image changes during a fade.
    /// </summary>
    private float _fullOpacity;
    private Tween? _tween;

    /// <param name="image">The dark layer.</param>
    /// <param name="type">Forward fades in, Back fades out.</param>
    /// <param name="duration">In seconds.</param>
    /// <param name="curve">Curve of the animation.</param>
    /// <param name="keep">Whether the layer stays visible after it has faded in.</param>
    public void Play(Image image, KivoTransitionType type, float duration, Ease curve, bool keep)
    {
        image.Node.Active = true; // first, because only active nodes get their colour from the theme
        if (_tween is not { Active: true })
            _fullOpacity = image.Color.A;
        var strength = _fullOpacity;
        var forward = type == KivoTransitionType.Forward;
        _tween?.Stop();
        _tween = image
            .FadeTo(forward ? strength : 0, duration)
            .From(forward ? 0 : strength)
            .Ease(curve)
            .RealTime()
            .OnDone(() =>
            {
                image.Color = image.Color.WithAlpha(strength);
                image.Node.Active = forward && keep;
            });
    }
}
