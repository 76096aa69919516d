using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Applies the tint of a button to several graphics. Some of them can have an inverted alpha, so that they are visible
/// when the others are not, for example the second picture of a pair.
/// </summary>
[PackSafe]
public sealed class MultiGraphicsButton : EmptyGraphic
{
    [Authored]
    private Visual?[] _graphics = [];

    [Authored]
    private Visual?[] _flippedAlphaGraphics = [];

    public override void CrossFadeTint(Color tint, float seconds)
    {
        base.CrossFadeTint(tint, seconds);
        foreach (var graphic in _graphics)
            graphic.AliveOrNull()?.CrossFadeTint(tint, seconds);
        foreach (var graphic in _flippedAlphaGraphics)
            graphic.AliveOrNull()?.CrossFadeTint(tint.WithAlpha(SwapZeroAndOne(tint.A)), seconds);
    }

    /// <summary>Swaps 0 and 1. Other values stay the same.</summary>
    private static float SwapZeroAndOne(float alpha) =>
        alpha == 0 ? 1
        : MathF.Abs(alpha - 1) < 0.01f ? 0
        : alpha;
}
