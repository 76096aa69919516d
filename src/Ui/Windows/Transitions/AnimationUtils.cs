using KivoChess.Engine;

namespace KivoChess.Ui;

public static class AnimationUtils
{
    /// <summary>The house curve: a quick start and a long, soft landing.</summary>
    public static Ease HouseCurve { get; } = CreateCurve(0.25f, 0.1f, 0.25f, 1);

    /// <summary>The curve from (0, 0) to (1, 1) with these control points.</summary>
    public static Ease CreateCurve(float x1, float y1, float x2, float y2) => Eases.Bezier(x1, y1, x2, y2);
}
