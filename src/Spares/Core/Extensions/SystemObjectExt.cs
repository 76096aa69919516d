using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Any object as JSON, as a copy made through JSON, or as text with the tags that labels understand.</summary>
public static class SystemObjectExt
{
    internal static readonly GeneralJsonProvider General = new();
    internal static readonly EngineJsonProvider Engine = new();

    public static string ToGeneralJson(this object? obj) => General.ToJson(obj);
    public static string ToEngineJson(this object? obj) => Engine.ToJson(obj);

    public static T? CopyByGeneralJson<T>(this T obj) => General.FromJson<T>(General.ToJson(obj));

    /// <summary>Keeps public fields only.</summary>
    public static T? CopyByEngineJson<T>(this T obj) => Engine.FromJson<T>(Engine.ToJson(obj));

    public static string ToStringColorize(this object? obj, Color color) =>
        $"<color={(color with { R = Cut(color.R), G = Cut(color.G), B = Cut(color.B), A = Cut(color.A) }).ToStringHexRGBA()}>{obj}</color>";

    public static string ToStringColorize(this object? obj, System.Drawing.Color color) =>
        $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}>{obj}</color>";

    public static string ToStringSized(this string? str, int size) => $"<size={size}>{str}</size>";

    private static float Cut(float part) => Math.Clamp(part, 0, 1);
}
