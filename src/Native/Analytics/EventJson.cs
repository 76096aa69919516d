using System.Globalization;
using System.Text;

namespace KivoChess.Native;

/// <summary>
/// Writes an event's parameters as JSON, in the order of the calls, and without a library because the receivers expect
/// exactly this format.
/// </summary>
internal static class EventJson
{
    /// <summary>
    /// Appends a key, after a comma if it is not the first. Keys come from the code, so they need no escaping.
    /// </summary>
    public static void AddKey(StringBuilder json, string key)
    {
        if (json.Length > 1)
            json.Append(',');
        json.Append('"').Append(key).Append("\":");
    }

    public static void Add(StringBuilder json, string key, object? value)
    {
        AddKey(json, key);
        switch (value)
        {
            case bool flag:
                json.Append(flag ? "true" : "false");
                break;
            case float number when !float.IsFinite(number):
            case double real when !double.IsFinite(real):
                json.Append("null");
                break;
            case sbyte or byte or short or ushort or int or uint or long or ulong or float or double:
                json.Append(((IFormattable)value).ToString(null, CultureInfo.InvariantCulture).ToLowerInvariant());
                break;
            default:
                AddQuoted(json, Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
                break;
        }
    }

    /// <summary>
    /// Appends a text in quotes. If a name was cut in the middle of a surrogate pair, the remaining half becomes
    /// U+FFFD.
    /// </summary>
    private static void AddQuoted(StringBuilder json, string text)
    {
        Span<char> letters = stackalloc char[2];
        json.Append('"');
        foreach (var character in text.EnumerateRunes())
            _ = character.Value switch
            {
                '\t' => json.Append("\\t"),
                '\n' => json.Append("\\n"),
                '\r' => json.Append("\\r"),
                '"' => json.Append("\\\""),
                '\\' => json.Append("\\\\"),
                < ' ' => json.Append(CultureInfo.InvariantCulture, $"\\u{character.Value:X4}"),
                _ => json.Append(letters[..character.EncodeToUtf16(letters)]),
            };
        json.Append('"');
    }
}
