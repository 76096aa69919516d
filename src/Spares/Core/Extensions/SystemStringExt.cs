namespace KivoChess.Core;

public static class SystemStringExt
{
    /// <summary>Reads an object from JSON. Returns the default value for an empty text.</summary>
    public static T? ParseJsonGeneral<T>(this string? str) =>
        string.IsNullOrEmpty(str) ? default : SystemObjectExt.GeneralJson.FromJson<T>(str);

    public static T? ParseEngineJson<T>(this string str) => SystemObjectExt.EngineJson.FromJson<T>(str);

    /// <summary>Returns the enum value with exactly this name.</summary>
    public static T ParseToEnum<T>(this string enumStr)
        where T : struct, Enum =>
        FindByName<T>(enumStr, StringComparison.Ordinal)
        ?? throw new ArgumentException($"{typeof(T).Name} has no value '{enumStr}'");

    /// <summary>
    /// Finds the enum value with this name, in upper or lower case. If there is none, <paramref name="enumValue"/>
    /// becomes 0.
    /// </summary>
    public static bool TryParseToEnum<T>(this string? strEnum, ref T enumValue)
        where T : struct, Enum
    {
        var found = FindByName<T>(strEnum, StringComparison.OrdinalIgnoreCase);
        enumValue = found ?? default;
        return found is not null;
    }

    /// <summary>Searches only by name, because the standard library also accepts numbers.</summary>
    private static T? FindByName<T>(string? name, StringComparison comparison)
        where T : struct, Enum
    {
        var at = Array.FindIndex(Enum.GetNames<T>(), each => each.Equals(name, comparison));
        return at < 0 ? null : Enum.GetValues<T>()[at];
    }
}
