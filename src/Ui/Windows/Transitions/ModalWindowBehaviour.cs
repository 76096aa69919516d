using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The parts of a sheet that move or darken during a transition.</summary>
public interface IAnimatedModalWindow
{
    Box? GetContent();
    void PlayBackgroundFade(KivoTransitionType type, float duration, Ease curve);
    void DisableBackground();
    void EnableBackground();
    void PlayModalFullBlackout(KivoTransitionType type, float duration, Ease curve, float delay = 0);
    void PlayModalContentBlackout(KivoTransitionType type, float duration, Ease curve);
    void SetMask(bool isOn);
}

/// <summary>A sheet above the current screen. A click beside the sheet closes it.</summary>
[PackSafe]
public sealed class ModalWindowBehaviour : Component, IAnimatedModalWindow, IClick
{
    /// <summary>Box of the sheet itself.</summary>
    [Authored]
    private Box? _contentRect;

    /// <summary>Darkens the current page of the sheet while the next page slides over it.</summary>
    [Authored]
    private Group? _modalContentBlackoutCanvasGroup;

    /// <summary>Darkens the whole sheet while another sheet covers it.</summary>
    [Authored]
    private Group? _modalFullBlackoutCanvasGroup;

    /// <summary>Darkens the screen behind the sheet.</summary>
    [Authored]
    private Image? _background;

    /// <summary>Clips the pages to the sheet while they slide.</summary>
    [Authored]
    private Clip? _mask;

    /// <summary>
    /// Button on the sheet that closes it. A click beside the sheet clicks this button, or does the same as Escape if
    /// there is none.
    /// </summary>
    [Authored]
    private Button? _done;

    /// <summary>
    /// Duration of the animation that resets an interrupted transition. As long as the longest transition, so that it
    /// ends last.
    /// </summary>
    private const float ResetSeconds = ModalWindowTransition.AnimationDuration;

    private readonly BlackoutFade _fade = new();

    public Box? GetContent() => _contentRect;

    /// <summary>
    /// Fades the darkening behind the sheet in or out. On tablets it stays visible after fading in, because the sheet
    /// does not cover the screen.
    /// </summary>
    public void PlayBackgroundFade(KivoTransitionType type, float duration, Ease curve)
    {
        if (_background is not null)
            _fade.Play(_background, type, duration, curve, keep: ScreenUtils.IsTablet);
    }

    public void DisableBackground() => SetBackground(false);

    public void EnableBackground() => SetBackground(true);

    public void PlayModalContentBlackout(KivoTransitionType type, float duration, Ease curve) =>
        Fade(_modalContentBlackoutCanvasGroup, type, duration, curve)
            ?.OnDone(() => _modalContentBlackoutCanvasGroup!.Opacity = 0);

    public void PlayModalFullBlackout(KivoTransitionType type, float duration, Ease curve, float delay = 0) =>
        Fade(_modalFullBlackoutCanvasGroup, type, duration, curve)?.Delay(delay);

    public void SetMask(bool isOn)
    {
        if (_mask is not null)
            _mask.Enabled = isOn;
    }

    void IClick.OnClick(Pointer pointer)
    {
        if (_contentRect is null || !ClickBeside.IsBeside(_contentRect, pointer))
            return;
        if (_done is not null)
            World.Input.Click(_done);
        else
            Node.GetAbove<IBackButtonListener>()?.BackClick?.Invoke();
    }

    /// <summary>
    /// Animates the sheet to its usual position and size, and removes its darkening. Needed when the sheet returns to
    /// the top without a transition.
    /// </summary>
    internal void ResetAppearance()
    {
        if (
            _contentRect is { } content
            && ((content.Scale, content.Offset) != (Vector2.One, Vector2.Zero) || Tween.Any(content))
        )
        {
            content.ScaleTo(1, ResetSeconds).RealTime();
            content.OffsetTo(Vector2.Zero, ResetSeconds).RealTime();
        }
        if (_modalFullBlackoutCanvasGroup is { } dark && (dark.Opacity > 0 || Tween.Any(dark)))
            dark.FadeTo(0, ResetSeconds).RealTime();
    }

    protected override void OnDeactivated()
    {
        if (_contentRect is not null)
            _contentRect.Scale = Vector2.One;
        if (_modalContentBlackoutCanvasGroup is not null)
            _modalContentBlackoutCanvasGroup.Opacity = 0;
        if (_modalFullBlackoutCanvasGroup is not null)
            _modalFullBlackoutCanvasGroup.Opacity = 0;
    }

    private void SetBackground(bool active)
    {
        if (_background is not null)
            _background.Node.Active = active;
    }

    private static Tween? Fade(Group? group, KivoTransitionType type, float duration, Ease curve)
    {
        if (group is null)
            return null;
        var forward = type == KivoTransitionType.Forward;
        return group.FadeTo(forward ? 1 : 0, duration).From(forward ? 0 : 1).Ease(curve).RealTime();
    }
}
