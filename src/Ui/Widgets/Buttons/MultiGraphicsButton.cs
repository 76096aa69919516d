using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// The target of a button that consists of several graphics: it passes its tint on to them. Those with the flipped opacity
/// show where the others do not, as the second picture of a pair.
/// </summary>
[PackSafe]
public sealed class MultiGraphicsButton : EmptyGraphic
{
    [Authored] private Visual?[] _graphics = [], _flippedAlphaGraphics = [];

    public override void CrossFadeTint(Color tint, float seconds)
    {
        base.CrossFadeTint(tint, seconds);
        foreach (var graphic in _graphics) graphic.OrNull()?.CrossFadeTint(tint, seconds);
        foreach (var graphic in _flippedAlphaGraphics) graphic.OrNull()?.CrossFadeTint(tint.WithAlpha(InvertAlpha(tint.A)), seconds);
    }

    /// <summary>Only the two ends change places.</summary>
    private static float InvertAlpha(float alpha) => alpha == 0 ? 1 : MathF.Abs(alpha - 1) < 0.01f ? 0 : alpha;
}
