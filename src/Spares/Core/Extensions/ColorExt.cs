using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Colours with one part changed, and as the text that labels and templates read.</summary>
public static class ColorExt
{
    public static Color SetA(this Color color, float a) => color with { A = a };
    public static Color SetR(this Color color, float r) => color with { R = r };
    public static Color SetG(this Color color, float g) => color with { G = g };
    public static Color SetB(this Color color, float b) => color with { B = b };

    /// <summary>The other colour with this one's opacity.</summary>
    public static Color SetRGB(this Color color, Color other) => other with { A = color.A };

    public static Color MultiplayRGB(this Color color, float coef) => new(color.R * coef, color.G * coef, color.B * coef, color.A);

    // Each part is to lie within 0 and 1: it is not cut.
    public static string ToStringHexRGBA(this Color color) => $"{color.ToStringHexRGB()}{ToHex(color.A)}";
    public static string ToStringHexRGB(this Color color) => $"#{ToHex(color.R)}{ToHex(color.G)}{ToHex(color.B)}";

    private static string ToHex(float part) => ((int)MathF.Round(part * 255)).ToString("X2", CultureInfo.InvariantCulture);
}
