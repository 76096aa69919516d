using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>What a full-screen window offers to transitions.</summary>
public interface IAnimatedTransitionWindow
{
    /// <summary>The part that moves.</summary>
    Box GetContent();
    void PlayContentBlackoutFade(KivoTransitionType type, float duration, Ease curve);
    void DisableBlackout();
}

[PackSafe]
public sealed class TransitionWindowBehaviour : Component, IAnimatedTransitionWindow
{
    [Authored] private Box _contentRect = null!;

    /// <summary>Covers the window, normally switched off. Its colour's opacity is the full strength of the darkening.</summary>
    [Authored] private Image _contentBlackout = null!;

    private readonly BlackoutFade _fade = new();

    public Box GetContent() => _contentRect;
    public void PlayContentBlackoutFade(KivoTransitionType type, float duration, Ease curve) => _fade.Play(_contentBlackout, type, duration, curve, keep: false);
    public void DisableBlackout() => _contentBlackout.Node.Active = false;
}

/// <summary>Darkens behind or over a window, and takes the darkness away again.</summary>
internal sealed class BlackoutFade
{
    /// <summary>That of the theme. It cannot be read from the image while that fades.</summary>
    private float _fullOpacity;
    private Tween? _tween;

    /// <param name="image">The dark layer.</param>
    /// <param name="type">Forward darkens, Back takes the darkness away.</param>
    /// <param name="duration">In seconds.</param>
    /// <param name="curve">How it comes and goes.</param>
    /// <param name="keep">Whether it stays when it has come.</param>
    public void Play(Image image, KivoTransitionType type, float duration, Ease curve, bool keep)
    {
        image.Node.Active = true;       // first, because the theme gives the colour to what is awake
        if (_tween is not { Active: true }) _fullOpacity = image.Color.A;
        var strength = _fullOpacity;
        var forward = type == KivoTransitionType.Forward;
        _tween?.Stop();
        _tween = image.FadeTo(forward ? strength : 0, duration).From(forward ? 0 : strength).Ease(curve).RealTime().OnDone(() =>
        {
            image.Color = image.Color.WithAlpha(strength);
            image.Node.Active = forward && keep;
        });
    }
}
