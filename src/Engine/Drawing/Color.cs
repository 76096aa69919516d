using System.Globalization;
using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Red, green, blue and opacity from 0 to 1, not premultiplied. Values out of range are kept, and limited when they are
/// drawn.
/// </summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public static Color FromBytes(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>Reads #RRGGBB or #RRGGBBAA. The # can be left out.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        text = text.Trim().TrimStart('#');
        if (
            text.Length is not (6 or 8)
            || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits)
        )
            return false;
        if (text.Length == 6)
            bits = bits << 8 | 0xFF;
        color = FromBytes((int)(bits >> 24), (int)(bits >> 16 & 255), (int)(bits >> 8 & 255), (int)(bits & 255));
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color)
            ? color
            : throw new FormatException($"'{text}' is no colour: expected #RRGGBB or #RRGGBBAA");

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public Vector4 ToVector() => new(R, G, B, A);

    public static Color FromVector(Vector4 v) => new(v.X, v.Y, v.Z, v.W);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Returns the colour in the byte order AARRGGBB. Each part is first limited to the range from 0 to 1.
    /// </summary>
    public uint ToArgb() => (uint)(Byte(A) << 24 | Byte(R) << 16 | Byte(G) << 8 | Byte(B));

    public override string ToString() => $"#{ToArgb() << 8 | ToArgb() >> 24:X8}";

    private static int Byte(float part) => (int)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
