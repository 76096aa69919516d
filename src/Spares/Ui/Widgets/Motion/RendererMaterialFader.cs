using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Shows a visual for some seconds and then fades it out.</summary>
public sealed class RendererMaterialFader : Component
{
    /// <summary>Visual that is faded out. By default, the one on the same node.</summary>
    [Authored]
    private Visual? _renderer;

    [Authored]
    private float _waitBeforeFadeTime = 4.5f;

    [Authored]
    private float _fadeTime = 1;
    private Tween? _fadeTween;

    protected override void OnActivated()
    {
        if ((_renderer ??= Node.Get<Visual>()) is not { } visual)
            return;
        visual.Color = visual.Color.WithAlpha(1);
        _fadeTween = visual.FadeTo(0, _fadeTime).Delay(_waitBeforeFadeTime);
    }

    protected override void OnDeactivated() => _fadeTween?.Stop();
}
