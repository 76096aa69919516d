using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// An emoji whose parts are animated once. The template defines the parts and the steps of the animation.
/// </summary>
public sealed class EmojiAnimation : Component
{
    [Authored]
    private float _seconds;

    [Authored]
    private Step[] _steps = [];

    /// <summary>Easing curve of each step.</summary>
    [Authored]
    private Ease _ease = Eases.OutQuad;

    /// <summary>Easing curve of the whole animation.</summary>
    [Authored]
    private Ease _tempo = Eases.Linear;

    /// <summary>
    /// One step of the animation. It changes some parts between two times, in seconds, relative to their state after
    /// the previous step.
    /// </summary>
    private struct Step
    {
        [Authored]
        public Box[] Parts;

        [Authored]
        public float From;

        [Authored]
        public float To;

        [Authored]
        public float Turn;

        [Authored]
        public Vector2 Move;

        [Authored]
        public Vector2? Scale;

        [Authored]
        public float? Alpha;
    }

    /// <summary>
    /// Starts the animation and returns it, so that it can become a part of a longer sequence. At the end, the parts of
    /// the emoji are not reset, because each copy of an emoji is used only once.
    /// </summary>
    public Sequence Play()
    {
        var motion = new Sequence().Idle(_seconds);
        foreach (var step in _steps)
        foreach (var part in step.Parts)
        {
            var seconds = step.To - step.From;
            if (step.Move != default)
                Add(part.OffsetTo(step.Move, seconds).Relative());
            if (step.Turn != 0)
                Add(part.TurnBy(step.Turn, seconds));
            if (step.Scale is { } scale)
                Add(part.ScaleTo(scale, seconds));
            if (step.Alpha is { } alpha)
                Add(part.Get<Image>()!.FadeTo(alpha, seconds));

            void Add(Tween tween) => motion.At(step.From, tween.Ease(_ease));
        }
        motion.Ease(_tempo);
        return motion;
    }
}
