/*
 * Offers extension methods over two shared JSON providers, which SystemStringExt also uses for
 * parsing, so both directions go through the same instances. Copies are made by writing an object
 * to JSON and reading it again, so they hold only what survives that trip. The other methods wrap
 * an object's text in colour or size tags.
 */
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Converts objects to JSON, copies them through JSON, and adds the tags that labels understand.</summary>
public static class SystemObjectExt
{
    internal static readonly GeneralJsonProvider GeneralJson = new();
    internal static readonly EngineJsonProvider EngineJson = new();

    public static string ToGeneralJson(this object? obj) => GeneralJson.ToJson(obj);

    public static string ToEngineJson(this object? obj) => EngineJson.ToJson(obj);

    public static T? CopyByGeneralJson<T>(this T obj) => GeneralJson.FromJson<T>(GeneralJson.ToJson(obj));

    /// <summary>Copies an object through JSON. Only public fields are copied.</summary>
    public static T? CopyByEngineJson<T>(this T obj) => EngineJson.FromJson<T>(EngineJson.ToJson(obj));

    /// <summary>
    /// Clamped first, because ToStringHexRGBA does not do it: a red of 2 would become 510, which is
    /// 1FE and has three digits instead of two.
    /// </summary>
    public static string ToStringColorize(this object? obj, Color color) =>
        $"<color={(color with { R = Clamp(color.R), G = Clamp(color.G), B = Clamp(color.B), A = Clamp(color.A) }).ToStringHexRGBA()}>{obj}</color>";

    public static string ToStringColorize(this object? obj, System.Drawing.Color color) =>
        $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}>{obj}</color>";

    public static string ToStringSized(this string? str, int size) => $"<size={size}>{str}</size>";

    private static float Clamp(float part) => Math.Clamp(part, 0, 1);
}
