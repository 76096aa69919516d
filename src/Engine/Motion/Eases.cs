using System.Globalization;

namespace KivoChess.Engine;

/// <summary>Turns the part of the time that has passed into the part of the way. Some go past 1 on their way.</summary>
public delegate float Ease(float part);

public static class Eases
{
    private static readonly Dictionary<string, Ease> _named = new(StringComparer.OrdinalIgnoreCase)
    {
        ["linear"] = Linear,
        ["inQuad"] = InQuad, ["outQuad"] = OutQuad, ["inOutQuad"] = InOutQuad,
        ["outCubic"] = OutCubic, ["inOutCubic"] = InOutCubic,
        ["outQuart"] = OutQuart, ["inOutQuart"] = InOutQuart,
        ["inSine"] = InSine, ["outSine"] = OutSine, ["inOutSine"] = InOutSine,
        ["inOutCirc"] = InOutCirc, ["outBack"] = OutBack, ["inOutBack"] = InOutBack,
    };

    public static float Linear(float part) => part;
    public static float InQuad(float part) => part * part;
    public static float OutQuad(float part) => part * (2 - part);
    public static float InOutQuad(float part) => Halves(part, InQuad);
    public static float OutCubic(float part) => 1 - MathF.Pow(1 - part, 3);
    public static float InOutCubic(float part) => Halves(part, static half => half * half * half);
    public static float OutQuart(float part) => 1 - MathF.Pow(1 - part, 4);
    public static float InOutQuart(float part) => Halves(part, static half => half * half * half * half);
    public static float InSine(float part) => 1 - MathF.Cos(part * MathF.PI / 2);
    public static float OutSine(float part) => MathF.Sin(part * MathF.PI / 2);
    public static float InOutSine(float part) => (1 - MathF.Cos(part * MathF.PI)) / 2;
    public static float InOutCirc(float part) => Halves(part, static half => 1 - MathF.Sqrt(1 - half * half));
    public static float OutBack(float part) => OutBack(part, Overshoot);
    public static float InOutBack(float part) => Halves(part, static half => half * half * ((Overshoot * 1.525f + 1) * half - Overshoot * 1.525f));

    /// <summary>Past the end by a tenth of the way, and back.</summary>
    private const float Overshoot = 1.70158f;

    public static Ease OutBackBy(float overshoot) => part => OutBack(part, overshoot);

    private static float OutBack(float part, float overshoot) => 1 + (part - 1) * (part - 1) * ((overshoot + 1) * (part - 1) + overshoot);

    /// <summary>The second half is the first one, turned by half a turn.</summary>
    private static float Halves(float part, Ease half) => part < 0.5f ? half(part * 2) / 2 : 1 - half(2 - part * 2) / 2;

    /// <summary>The curve from (0, 0) to (1, 1) with these two control points, as style sheets write it.</summary>
    public static Ease Bezier(float x1, float y1, float x2, float y2)
    {
        (x1, x2) = (Math.Clamp(x1, 0, 1), Math.Clamp(x2, 0, 1));
        return part =>
        {
            if (part is <= 0 or >= 1) return part;
            var (low, high, at) = (0f, 1f, part);
            for (var step = 0; step < 24; step++)
            {
                var miss = Along(x1, x2, at) - part;
                if (MathF.Abs(miss) < 1e-6f) break;
                if (miss > 0) high = at; else low = at;
                var slope = 3 * (1 - at) * (1 - at) * x1 + 6 * (1 - at) * at * (x2 - x1) + 3 * at * at * (1 - x2);
                var next = at - miss / slope;
                at = next > low && next < high ? next : (low + high) / 2;       // a flat stretch throws Newton's step far away
            }
            return Along(y1, y2, at);
        };

        static float Along(float one, float two, float at) => 3 * (1 - at) * (1 - at) * at * one + 3 * (1 - at) * at * at * two + at * at * at;
    }

    /// <summary>Reads a name, such as "outQuad", or the four numbers of a Bezier curve.</summary>
    public static bool TryParse(string text, out Ease ease)
    {
        if (_named.TryGetValue(text.Trim(), out ease!)) return true;
        Span<float> points = stackalloc float[4];
        var count = 0;
        foreach (var number in text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries))
            if (count == 4 || !float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out points[count++])) return false;
        if (count != 4) return false;
        ease = Bezier(points[0], points[1], points[2], points[3]);
        return true;
    }
}
