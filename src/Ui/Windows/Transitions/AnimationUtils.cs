using KivoChess.Engine;

namespace KivoChess.Ui;

public static class AnimationUtils
{
    /// <summary>The game's usual animation curve, with a quick start and a slow end.</summary>
    public static Ease DefaultCurve { get; } = CreateCurve(0.25f, 0.1f, 0.25f, 1);

    /// <summary>Returns the Bézier curve from (0, 0) to (1, 1) with these control points.</summary>
    public static Ease CreateCurve(float x1, float y1, float x2, float y2) => Eases.Bezier(x1, y1, x2, y2);
}
