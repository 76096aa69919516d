using System.Globalization;

namespace KivoChess.Core;

/// <summary>Converts values to text and back: simple types in the invariant culture, all others as JSON.</summary>
public static class ValueConverter
{
    public static bool IsSimpleType(Type type) => type.IsPrimitive || type == typeof(string);

    public static string ToText<T>(T value, IJsonProvider json) =>
        IsSimpleType(typeof(T)) ? Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" : json.ToJson(value);

    public static T FromText<T>(string text, IJsonProvider json) =>
        IsSimpleType(typeof(T))
            ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture)
            : json.FromJson<T>(text)!;
}
