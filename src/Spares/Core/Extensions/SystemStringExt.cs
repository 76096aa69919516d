namespace KivoChess.Core;

/// <summary>Values out of texts.</summary>
public static class SystemStringExt
{
    /// <summary>The default for an empty text.</summary>
    public static T? ParseJsonGeneral<T>(this string? str) => string.IsNullOrEmpty(str) ? default : SystemObjectExt.GeneralJson.FromJson<T>(str);

    public static T? ParseEngineJson<T>(this string str) => SystemObjectExt.EngineJson.FromJson<T>(str);

    /// <summary>The value of exactly this name.</summary>
    public static T ParseToEnum<T>(this string enumStr) where T : struct, Enum =>
        FindByName<T>(enumStr, StringComparison.Ordinal) ?? throw new ArgumentException($"'{enumStr}' is no {typeof(T).Name}");

    /// <summary>The value of this name in any case; zero if there is none.</summary>
    public static bool TryParseToEnum<T>(this string? strEnum, ref T enumValue) where T : struct, Enum
    {
        var found = FindByName<T>(strEnum, StringComparison.OrdinalIgnoreCase);
        enumValue = found ?? default;
        return found is not null;
    }

    /// <summary>By names alone, where the standard library would also take numbers.</summary>
    private static T? FindByName<T>(string? name, StringComparison comparison) where T : struct, Enum
    {
        var at = Array.FindIndex(Enum.GetNames<T>(), each => each.Equals(name, comparison));
        return at < 0 ? null : Enum.GetValues<T>()[at];
    }
}
