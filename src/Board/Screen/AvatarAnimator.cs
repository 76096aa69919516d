/*
 * Fades two sets of groups between full opacity and a resting value; both public methods go
 * through Animate, which replaces running fades, so the latest call decides the look.
 */
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Highlights a player's avatar during that player's turn.</summary>
public sealed class AvatarAnimator : Component
{
    [Authored]
    private Group[] _animatedParts = [];

    /// <summary>Parts of the avatar that are visible only during the player's turn.</summary>
    [Authored]
    private Group[] _marks = [];

    /// <summary>
    /// Resting opacity of the animated parts only; the marks go down to 0.
    /// </summary>
    [Authored]
    private float _hideAlpha = 0.5f;

    [Authored]
    private float _duration = 0.2f;

    [Authored]
    private Ease _curve = AnimationConstants.DefaultCurve;

    private readonly List<Tween> _tweens = [];

    public void AnimateShow(bool isInstant) => Animate(isShown: true, isInstant);

    public void AnimateHide(bool isInstant) => Animate(isShown: false, isInstant);

    private void Animate(bool isShown, bool isInstant)
    {
        // A fade left running would keep changing the opacity, even after an instant change.
        foreach (var tween in _tweens)
            tween.Stop();
        _tweens.Clear();
        foreach (var part in _animatedParts)
            Fade(part, _hideAlpha);
        foreach (var mark in _marks)
            Fade(mark, 0);

        void Fade(Group part, float hidden)
        {
            // With a hidden value of 0.5, showing runs from 0.5 to 1 and hiding from 1 to 0.5,
            // whatever the present opacity is.
            var (from, to) = isShown ? (hidden, 1f) : (1f, hidden);
            if (isInstant)
                part.Opacity = to;
            else
                _tweens.Add(part.FadeTo(to, _duration).From(from).Ease(_curve));
        }
    }
}
