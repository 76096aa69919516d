using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Enlarges and fades in the card of a popup while the screen behind it darkens. Only changes tints and the opacity of
/// a group, so that colours from the theme stay correct even if an animation is interrupted.
/// </summary>
[PackSafe]
public sealed class KivoPopupAnimation : Component, IShowAnimation, IHideAnimation
{
    private const float BackAnimationDuration = 0.3f;
    private const float ShowAnimationDuration = 0.4f;
    private const float HideAnimationDuration = 0.2f;
    private const float StartScale = 0.785f;
    private const float ScaleFactor = 2;
    private static readonly Ease _fadeEase = Eases.InOutCirc;
    private static readonly Ease _scaleEase = Eases.OutBackBy(ScaleFactor);
    private static readonly Ease _hideEase = Eases.OutCubic;

    [Authored]
    private Image? _back;

    [Authored]
    private Group? _content;
    private Tween? _animation;

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        if (_back is null || _content is null) // a downloaded template may lack them
        {
            showLogic();
            onComplete?.Invoke();
            return;
        }
        FinishPrevious();
        _back.Tint = Color.White.WithAlpha(0);
        _content.Opacity = 0;
        _content.Node.Scale = new(StartScale);
        showLogic();
        Play(
            new Sequence()
                .Then(_back.TintTo(Color.White, BackAnimationDuration).Ease(_fadeEase))
                .With(_content.FadeTo(1, ShowAnimationDuration).Ease(_scaleEase))
                .With(_content.Node.ScaleTo(1, ShowAnimationDuration).Ease(_scaleEase)),
            onComplete
        );
    }

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        if (_back is null || _content is null)
        {
            hideLogic();
            onComplete?.Invoke();
            return;
        }
        FinishPrevious();
        Play(
            new Sequence()
                .Then(_back.TintTo(Color.White.WithAlpha(0), HideAnimationDuration).Ease(_hideEase))
                .With(_content.FadeTo(0, HideAnimationDuration).Ease(_hideEase))
                .With(_content.Node.ScaleTo(StartScale, HideAnimationDuration).Ease(_hideEase)),
            () =>
            {
                ResetAppearance();
                hideLogic();
                onComplete?.Invoke();
            }
        );
    }

    /// <summary>Finishes the running animation first and calls its callback.</summary>
    private void FinishPrevious() => _animation?.Finish();

    /// <summary>
    /// Plays an animation. The callback is called even if the popup is destroyed, because the navigation waits for it.
    /// </summary>
    private void Play(Sequence sequence, Action? done) => _animation = sequence.RealTime().EndWith(this).Finally(done);

    private void ResetAppearance()
    {
        _back!.Tint = Color.White;
        _content!.Opacity = 1;
        _content.Node.Scale = new(1);
    }
}
