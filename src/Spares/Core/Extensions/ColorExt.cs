using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Changes single components of a colour, and converts colours to the text format of labels and templates.
/// </summary>
public static class ColorExt
{
    public static Color SetA(this Color color, float a) => color with { A = a };

    public static Color SetR(this Color color, float r) => color with { R = r };

    public static Color SetG(this Color color, float g) => color with { G = g };

    public static Color SetB(this Color color, float b) => color with { B = b };

    /// <summary>Returns the other colour with the opacity of this one.</summary>
    public static Color SetRGB(this Color color, Color other) => other with { A = color.A };

    public static Color MultiplayRGB(this Color color, float coef) =>
        new(color.R * coef, color.G * coef, color.B * coef, color.A);

    // All components must be between 0 and 1, because they are not clamped.
    public static string ToStringHexRGBA(this Color color) => $"{color.ToStringHexRGB()}{ToHex(color.A)}";

    public static string ToStringHexRGB(this Color color) => $"#{ToHex(color.R)}{ToHex(color.G)}{ToHex(color.B)}";

    private static string ToHex(float part) =>
        ((int)MathF.Round(part * 255)).ToString("X2", CultureInfo.InvariantCulture);
}
