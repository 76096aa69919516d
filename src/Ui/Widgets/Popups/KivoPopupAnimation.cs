using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A popup's card grows into its place while the screen behind it darkens. Both are done with tints and the card's group,
/// so that the colours stay the theme's, however often a movement is cut short.
/// </summary>
[PackSafe]
public sealed class KivoPopupAnimation : Component, IShowAnimation, IHideAnimation
{
    private const float BackAnimationDuration = 0.3f, ShowAnimationDuration = 0.4f, HideAnimationDuration = 0.2f;
    private const float StartScale = 0.785f, ScaleFactor = 2;
    private static readonly Ease _fadeEase = Eases.InOutCirc, _scaleEase = Eases.OutBackBy(ScaleFactor), _hideEase = Eases.OutCubic;

    [Authored] private Image? _back;
    [Authored] private Group? _content;
    private Tween? _animation;

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        if (_back is null || _content is null)      // a download may have forgotten them
        {
            showLogic();
            onComplete?.Invoke();
            return;
        }
        FinishPrevious();
        _back.Tint = Color.White.WithAlpha(0);
        (_content.Opacity, _content.Node.Scale) = (0, new(StartScale));
        showLogic();
        Play(new Sequence()
            .Then(_back.TintTo(Color.White, BackAnimationDuration).Ease(_fadeEase))
            .With(_content.FadeTo(1, ShowAnimationDuration).Ease(_scaleEase))
            .With(_content.Node.ScaleTo(1, ShowAnimationDuration).Ease(_scaleEase)), onComplete);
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
        Play(new Sequence()
            .Then(_back.TintTo(Color.White.WithAlpha(0), HideAnimationDuration).Ease(_hideEase))
            .With(_content.FadeTo(0, HideAnimationDuration).Ease(_hideEase))
            .With(_content.Node.ScaleTo(StartScale, HideAnimationDuration).Ease(_hideEase)), () =>
        {
            ResetAppearance();
            hideLogic();
            onComplete?.Invoke();
        });
    }

    /// <summary>What is still moving comes to its end first, with all that waits for it.</summary>
    private void FinishPrevious() => _animation?.Finish();

    /// <summary>Navigation waits for the end, so it comes even if the popup is destroyed on the way.</summary>
    private void Play(Sequence sequence, Action? done) => _animation = sequence.RealTime().EndWith(this).OnEnd(done);

    private void ResetAppearance()
    {
        _back!.Tint = Color.White;
        (_content!.Opacity, _content.Node.Scale) = (1, new(1));
    }
}
