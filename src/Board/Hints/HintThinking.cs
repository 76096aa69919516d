/*
 * Scales and fades a bubble in or out, and loops an animation of its dots in between. One field
 * holds the running animation, so showing, hiding and looping each stop the one before. The sprite
 * colours recorded at creation are the state that they return to.
 */
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>A bubble with three animated dots, which shows that the opponent is thinking.</summary>
public sealed class HintThinking : Component
{
    private const float ShowDuration = 0.2f;
    private const float HiddenScale = 0.6f;

    /// <summary>
    /// Needs at least three entries, because Play reads indexes 0 to 2 and animates them in that
    /// order.
    /// </summary>
    [Authored]
    private Sprite[] _dots = [];
    private readonly Dictionary<Sprite, Color> _spriteColors = [];
    private Tween? _sequence;

    protected override void OnCreated()
    {
        foreach (var sprite in Node.AllBelow<Sprite>())
            _spriteColors.Add(sprite, sprite.Color);
    }

    public void Show(bool playOnShow)
    {
        var sequence = StartScaling(HiddenScale, 1);
        // Fades to the recorded alpha and not to 1, so a half-transparent sprite with alpha 0.5
        // ends at 0.5 again.
        foreach (var (sprite, color) in _spriteColors)
            sequence.With(sprite.FadeTo(color.A, ShowDuration).From(0).Ease(AnimationConstants.DefaultCurve));
        if (playOnShow)
            sequence.OnDone(Play);
    }

    public void Hide(Action? onComplete)
    {
        var sequence = StartScaling(1, HiddenScale);
        foreach (var (sprite, _) in _spriteColors)
            sequence.With(sprite.FadeTo(0, ShowDuration).Ease(AnimationConstants.DefaultCurve));
        sequence.OnDone(onComplete);
    }

    /// <summary>Repeats the animation of the dots: one after another grows and brightens, then fades.</summary>
    public void Play()
    {
        _sequence?.Stop();
        var (one, two, three) = (_dots[0], _dots[1], _dots[2]);
        // One pass takes 1.65 seconds, pauses included, and leaves the dots at scale 1 and alpha
        // 0.3, where the next pass begins.
        _sequence = new Sequence()
            .Idle(0.5f)
            .Then(two.FadeTo(0.5f, 0.2f))
            .With(one.Node.ScaleTo(1.2f, 0.2f))
            .With(one.FadeTo(1, 0.2f))
            .Then(three.FadeTo(0.5f, 0.2f))
            .With(two.Node.ScaleTo(1.2f, 0.2f))
            .With(two.FadeTo(1, 0.2f))
            .Idle(0.05f)
            .Then(one.Node.ScaleTo(1, 0.15f))
            .With(one.FadeTo(0.3f, 0.15f))
            .Then(three.Node.ScaleTo(1.2f, 0.15f))
            .With(three.FadeTo(1, 0.15f))
            .Idle(0.05f)
            .Then(two.Node.ScaleTo(1, 0.1f))
            .Then(two.FadeTo(0.3f, 0.1f))
            .Then(three.Node.ScaleTo(1, 0.15f))
            .With(three.FadeTo(0.3f, 0.15f))
            .Repeat(-1)
            .EndWith(this)
            .Finally(ResetToDefaults);
    }

    private Sequence StartScaling(float from, float to)
    {
        _sequence?.Stop();
        // The stopped animation may have left dots enlarged or sprites faded, so both start from
        // their defaults. The reset leaves the bubble's own scale alone, which is why it is set
        // next.
        ResetToDefaults();
        Node.Scale = new(from);
        var sequence = new Sequence();
        _sequence = sequence.Then(Node.ScaleTo(to, ShowDuration).Ease(AnimationConstants.DefaultCurve)).EndWith(this);
        return sequence;
    }

    private void ResetToDefaults()
    {
        if (!Alive)
            return;
        foreach (var dot in _dots)
            dot.Node.Scale = System.Numerics.Vector2.One;
        foreach (var (sprite, color) in _spriteColors)
            sprite.Color = color;
    }
}
