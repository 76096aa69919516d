/*
 * Builds the two tweens of a banner: showing grows the node slightly past full size and settles it
 * back while an optional group fades in, and hiding only fades the group.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Shows an event's banner with a short bounce, and hides it by fading.</summary>
public sealed class DefaultBannerAnimation(
    Node banner,
    Group? canvasGroup,
    float hideAnimationTime = 0.3f,
    float showAnimationTime = 0.3f
) : BannerAnimationBase(banner, canvasGroup)
{
    private const float StartScale = 0.5f;
    private const float MaxScale = 1.05f;
    private const float StartOpacity = 0.15f;
    /// <summary>
    /// Share of the show time spent growing. With the default 0.3 seconds, the banner grows for
    /// 0.21 and settles for 0.09.
    /// </summary>
    private const float GrowFraction = 0.7f;

    protected override Tween CreateShowTween()
    {
        Banner.Scale = new(StartScale);
        var sequence = new Sequence();
        if (CanvasGroup is { } group)
        {
            group.Opacity = StartOpacity;
            group.TakesTouches = false;
            sequence.Then(group.FadeTo(1, showAnimationTime).Ease(Eases.Linear));
        }
        return sequence
            .At(0, Banner.ScaleTo(MaxScale, showAnimationTime * GrowFraction).Ease(Eases.Linear))
            .At(
                showAnimationTime * GrowFraction,
                Banner.ScaleTo(1, showAnimationTime * (1 - GrowFraction)).Ease(Eases.Linear)
            )
            .Ease(Eases.Linear);
    }

    protected override Tween CreateHideTween(Group group)
    {
        // Set first, so that the fade begins at full opacity whatever value an earlier tween left.
        group.Opacity = 1;
        group.TakesTouches = false;
        return new Sequence().Then(group.FadeTo(0, hideAnimationTime).Ease(Eases.InOutQuad)).Ease(Eases.Linear);
    }
}
