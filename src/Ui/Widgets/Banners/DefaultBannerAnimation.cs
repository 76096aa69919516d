/*
 * Builds the tweens that BannerAnimationBase plays when a banner appears or disappears, and
 * crossfades two views inside a banner that stays active. The base class finishes the running
 * tween first and applies the final state after a show or hide.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Shrinks a banner to its usual size while it fades in, and fades it out.</summary>
public sealed class DefaultBannerAnimation(Node banner, Group? canvasGroup) : BannerAnimationBase(banner, canvasGroup)
{
    public const float AnimationShowBanner = 0.8f;
    public const float AnimationHideLoadingBanner = 0.8f;
    private const float StartScale = 1.3f;

    /// <summary>Fades from one part of the banner to another.</summary>
    public void ChangeView(Node from, Node to, Action? activateTo, Action? callback)
    {
        // The view has already changed, so a running animation goes on and keeps its own callback.
        if (to.Active && !from.Active)
        {
            callback?.Invoke();
            return;
        }
        FinishPrevious(callback);
        Play(
            new Sequence()
                .Then(Fade(CanvasGroup!, from: 1, to: 0, AnimationHideLoadingBanner))
                .Do(() =>
                {
                    // Swapped between the two fades, while the opacity is 0, so that the change is
                    // not seen.
                    from.Active = false;
                    to.Active = true;
                    activateTo?.Invoke();
                })
                .Then(CanvasGroup!.FadeTo(1, AnimationShowBanner).Ease(Eases.Linear))
                .Ease(Eases.InOutQuad),
            Finish
        );
    }

    protected override Tween CreateShowTween()
    {
        // A banner with scale 1 starts at 1.3 and shrinks back to 1.
        var sequence = new Sequence().Then(
            Banner.ScaleTo(Banner.Scale, AnimationShowBanner).Ease(Eases.Linear).From(Banner.Scale * StartScale)
        );
        if (CanvasGroup is { } group)
            sequence.With(Fade(group, from: 0, to: 1, AnimationShowBanner));
        return sequence.Ease(Eases.InOutQuad);
    }

    /// <summary>
    /// Without a group the base class hides the banner at once and does not call this.
    /// </summary>
    protected override Tween CreateHideTween(Group group) =>
        new Sequence().Then(Fade(group, from: 1, to: 0, AnimationHideLoadingBanner)).Ease(Eases.InOutQuad);

    private static Tween Fade(Group group, float from, float to, float seconds)
    {
        // Takes effect when the tween is built, before it plays.
        group.TakesTouches = false;
        return group.FadeTo(to, seconds).Ease(Eases.Linear).From(from);
    }
}
