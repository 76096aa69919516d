using System.Text.Json;

namespace KivoChess.Native;

/// <summary>
/// Reads the small JSON objects in native messages. Names are case-sensitive. A missing field is returned as false or
/// null.
/// </summary>
internal static class NativeMessage
{
    public static bool GetBool(string data, string field)
    {
        using var json = JsonDocument.Parse(data);
        return json.RootElement.TryGetProperty(field, out var value) && value.GetBoolean();
    }

    public static string? GetText(string data, string field)
    {
        using var json = JsonDocument.Parse(data);
        return json.RootElement.TryGetProperty(field, out var value) ? value.GetString() : null;
    }

    /// <summary>
    /// Reads an object such as {"state":"name"}. Returns false if the type has no value with this name.
    /// </summary>
    public static bool TryGetState<T>(string data, out T state)
        where T : struct, Enum => TryParseExact(GetText(data, "state"), out state);

    /// <summary>Finds the enum value with exactly this name.</summary>
    public static bool TryParseExact<T>(string? name, out T value)
        where T : struct, Enum
    {
        value = default;
        return name is not null && Enum.IsDefined(typeof(T), name) && Enum.TryParse(name, out value);
    }
}
