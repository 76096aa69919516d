using System.Globalization;

namespace KivoChess.Core;

/// <summary>Values as text: simple ones as the invariant culture writes them, whatever the device's language, all others as JSON.</summary>
public static class ValueText
{
    public static bool IsSimpleType(Type type) => type.IsPrimitive || type == typeof(string);

    public static string From<T>(T value, IJsonProvider json) =>
        IsSimpleType(typeof(T)) ? Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" : json.ToJson(value);

    public static T To<T>(string text, IJsonProvider json) =>
        IsSimpleType(typeof(T)) ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture) : json.FromJson<T>(text)!;
}
