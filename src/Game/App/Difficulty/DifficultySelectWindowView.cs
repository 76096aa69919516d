/*
 * Moves and fades the difficulty panel and passes its button presses to the controller. The
 * controller calls SetUnlocked before the window shows and Subscribe when it takes input;
 * OnUnsubscribe drops those handlers again. PlayShow and PlayHide share one running animation,
 * which each of them finishes before starting its own. ShowLogic sets the same end state that
 * PlayShow animates towards.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// The panel with the difficulties. On phones it comes from below. On large screens it appears in the middle, like all
/// questions.
/// </summary>
public sealed class DifficultySelectWindowView : AbstractWindowView, IShowAnimation, IHideAnimation
{
    private const float AnimationDuration = 0.3f;
    private const float RiseDistance = 10;

    [Authored]
    private DifficultySelectWindowButtonView[] _buttons = [];

    [Authored]
    private KivoButton[] _cancelButtons = [];

    [Authored]
    private Box _content = null!;

    [Authored]
    private Group _contentCanvasGroup = null!;

    [Authored]
    private Image _back = null!;

    [Authored]
    private Vector2 _showPos = new(0, 16);

    private Tween? _animation;

    public void SetUnlocked(ProgressProvider progressProvider)
    {
        foreach (var button in _buttons)
            button.SetUnlocked(progressProvider);
    }

    public void Subscribe(Action<DifficultyType> onSelected, Action onCancel)
    {
        // One callback serves the whole row: each button passes its own Difficulty to it.
        foreach (var button in _buttons)
            button.KivoButton.Subscribe(onSelected, button.Difficulty);
        foreach (var button in _cancelButtons)
            button.Subscribe(onCancel);
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        // An animation still running is finished first, so that two never drive the same offset,
        // tint and opacity.
        _animation?.Finish();
        showLogic();
        _back.Tint = Color.White.WithAlpha(0);
        // The start position differs by device. A tablet panel starts 10 units under its place, so
        // with _showPos at (0, 16) it rises from (0, 6). A phone panel starts at HiddenPosition:
        // with a height of 400, a Box height of 1000 and a parent anchor of 0.1, that is -400 -
        // 100 = -500.
        _content.Offset = ScreenUtils.IsTablet ? _showPos - new Vector2(0, RiseDistance) : HiddenPosition;
        // Only tablets fade the panel. On phones it stays opaque, and the slide alone brings it
        // in.
        _contentCanvasGroup.Opacity = ScreenUtils.IsTablet ? 0 : 1;
        Play(
            new Sequence()
                .Then(_back.TintTo(Color.White, AnimationDuration).Ease(AnimationUtils.DefaultCurve))
                .With(_content.OffsetTo(_showPos, AnimationDuration).Ease(AnimationUtils.DefaultCurve))
                .With(_contentCanvasGroup.FadeTo(1, AnimationDuration).Ease(AnimationUtils.DefaultCurve)),
            onComplete
        );
    }

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        _animation?.Finish();
        // Read after Finish, because the tablet target is counted from the current offset: from
        // (0, 16) the panel sinks to (0, 6).
        var place = ScreenUtils.IsTablet ? _content.Offset - new Vector2(0, RiseDistance) : HiddenPosition;
        Play(
            new Sequence()
                .Then(_back.TintTo(Color.White.WithAlpha(0), AnimationDuration))
                .With(_content.OffsetTo(place, AnimationDuration).Ease(AnimationUtils.DefaultCurve))
                .With(
                    _contentCanvasGroup
                        .FadeTo(ScreenUtils.IsTablet ? 0 : 1, AnimationDuration)
                        .Ease(AnimationUtils.DefaultCurve)
                ),
            () =>
            {
                // Runs only when the animation is over, or the panel would vanish before it has
                // moved. The caller hears of the end after the hiding is done.
                hideLogic();
                onComplete?.Invoke();
            }
        );
    }

    protected override void OnUnsubscribe()
    {
        foreach (var button in _buttons)
            button.KivoButton.UnsubscribeAll();
        foreach (var button in _cancelButtons)
            button.UnsubscribeAll();
    }

    /// <summary>Shows the panel in its final state, without an animation.</summary>
    protected override void ShowLogic(Action? onComplete)
    {
        // Null holds the callback back until the values below are set, so it runs once, on the
        // finished panel.
        base.ShowLogic(null);
        _back.Tint = Color.White;
        _content.Offset = _showPos;
        _contentCanvasGroup.Opacity = 1;
        onComplete?.Invoke();
    }

    /// <summary>
    /// Plays an animation. The callback is called even if the window is destroyed, because the navigation waits for it.
    /// </summary>
    private void Play(Sequence sequence, Action? done) => _animation = sequence.RealTime().EndWith(this).Finally(done);

    /// <summary>Position below the visible part of the screen.</summary>
    private Vector2 HiddenPosition => new(0, -_content.Size.Y - Box.Size.Y * ((Box)_content.Parent!).Anchors.Min.Y);
}
