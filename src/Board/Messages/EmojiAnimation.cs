using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>A face whose parts move once. What moves when is written in its template, beside the parts.</summary>
public sealed class EmojiAnimation : Component
{
    [Authored] private float _seconds;
    [Authored] private Step[] _steps = [];

    /// <summary>How each step speeds up and slows down, and how the whole does.</summary>
    [Authored] private Ease _ease = Eases.OutQuad, _tempo = Eases.Linear;

    /// <summary>Some parts do this between two moments. All begin from how the step before left them.</summary>
    private struct Step
    {
        [Authored] public Box[] Parts;
        [Authored] public float From, To, Turn;
        [Authored] public Vector2 Move;
        [Authored] public Vector2? Scale;
        [Authored] public float? Alpha;
    }

    /// <summary>Begins, or waits to be a step of a longer sequence. The parts stay as they are at the end: a face is played once.</summary>
    public Sequence Play()
    {
        var motion = new Sequence().Idle(_seconds);
        foreach (var step in _steps)
            foreach (var part in step.Parts)
            {
                var seconds = step.To - step.From;
                if (step.Move != default) Add(part.OffsetTo(step.Move, seconds).Relative());
                if (step.Turn != 0) Add(part.TurnBy(step.Turn, seconds));
                if (step.Scale is { } scale) Add(part.ScaleTo(scale, seconds));
                if (step.Alpha is { } alpha) Add(part.Get<Image>()!.FadeTo(alpha, seconds));

                void Add(Tween tween) => motion.At(step.From, tween.Ease(_ease));
            }
        motion.Ease(_tempo);
        return motion;
    }
}
