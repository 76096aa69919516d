using System.Globalization;

namespace KivoChess.Engine;

/// <summary>
/// Converts the progress of a tween's time into the progress of its value, both from 0 to 1. Some eases go beyond 1 in
/// between.
/// </summary>
public delegate float Ease(float progress);

public static class Eases
{
    private static readonly Dictionary<string, Ease> _named = new(StringComparer.OrdinalIgnoreCase)
    {
        ["linear"] = Linear,
        ["inQuad"] = InQuad,
        ["outQuad"] = OutQuad,
        ["inOutQuad"] = InOutQuad,
        ["outCubic"] = OutCubic,
        ["inOutCubic"] = InOutCubic,
        ["outQuart"] = OutQuart,
        ["inOutQuart"] = InOutQuart,
        ["inSine"] = InSine,
        ["outSine"] = OutSine,
        ["inOutSine"] = InOutSine,
        ["inOutCirc"] = InOutCirc,
        ["outBack"] = OutBack,
        ["inOutBack"] = InOutBack,
    };

    public static float Linear(float progress) => progress;

    public static float InQuad(float progress) => progress * progress;

    public static float OutQuad(float progress) => progress * (2 - progress);

    public static float InOutQuad(float progress) => MirrorHalves(progress, InQuad);

    public static float OutCubic(float progress) => 1 - MathF.Pow(1 - progress, 3);

    public static float InOutCubic(float progress) => MirrorHalves(progress, static half => half * half * half);

    public static float OutQuart(float progress) => 1 - MathF.Pow(1 - progress, 4);

    public static float InOutQuart(float progress) => MirrorHalves(progress, static half => half * half * half * half);

    public static float InSine(float progress) => 1 - MathF.Cos(progress * MathF.PI / 2);

    public static float OutSine(float progress) => MathF.Sin(progress * MathF.PI / 2);

    public static float InOutSine(float progress) => (1 - MathF.Cos(progress * MathF.PI)) / 2;

    public static float InOutCirc(float progress) =>
        MirrorHalves(progress, static half => 1 - MathF.Sqrt(1 - half * half));

    public static float OutBack(float progress) => OutBack(progress, Overshoot);

    public static float InOutBack(float progress) =>
        MirrorHalves(progress, static half => half * half * ((Overshoot * 1.525f + 1) * half - Overshoot * 1.525f));

    /// <summary>Makes the value go a tenth beyond its end and return.</summary>
    private const float Overshoot = 1.70158f;

    public static Ease OutBackBy(float overshoot) => progress => OutBack(progress, overshoot);

    private static float OutBack(float progress, float overshoot) =>
        1 + (progress - 1) * (progress - 1) * ((overshoot + 1) * (progress - 1) + overshoot);

    /// <summary>Uses the ease for the first half and its mirror image for the second.</summary>
    private static float MirrorHalves(float progress, Ease half) =>
        progress < 0.5f ? half(progress * 2) / 2 : 1 - half(2 - progress * 2) / 2;

    /// <summary>Returns the curve from (0, 0) to (1, 1) with two control points, as in style sheets.</summary>
    public static Ease Bezier(float x1, float y1, float x2, float y2)
    {
        x1 = Math.Clamp(x1, 0, 1);
        x2 = Math.Clamp(x2, 0, 1);
        return progress =>
        {
            if (progress is <= 0 or >= 1)
                return progress;
            var (low, high, at) = (0f, 1f, progress);
            for (var step = 0; step < 24; step++)
            {
                var miss = Along(x1, x2, at) - progress;
                if (MathF.Abs(miss) < 1e-6f)
                    break;
                if (miss > 0)
                    high = at;
                else
                    low = at;
                var slope = 3 * (1 - at) * (1 - at) * x1 + 6 * (1 - at) * at * (x2 - x1) + 3 * at * at * (1 - x2);
                var next = at - miss / slope;
                // Where the curve is flat, Newton's method may leave the range. The middle of the range is used then.
                at = next > low && next < high ? next : (low + high) / 2;
            }
            return Along(y1, y2, at);
        };

        static float Along(float one, float two, float at) =>
            3 * (1 - at) * (1 - at) * at * one + 3 * (1 - at) * at * at * two + at * at * at;
    }

    /// <summary>Reads a name, such as "outQuad", or the four numbers of a Bezier curve.</summary>
    public static bool TryParse(string text, out Ease ease)
    {
        if (_named.TryGetValue(text.Trim(), out ease!))
            return true;
        Span<float> points = stackalloc float[4];
        var count = 0;
        foreach (var number in text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries))
            if (
                count == 4
                || !float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out points[count++])
            )
                return false;
        if (count != 4)
            return false;
        ease = Bezier(points[0], points[1], points[2], points[3]);
        return true;
    }
}
