using System.Text.Json;

namespace KivoChess.Native;

/// <summary>Reads the small JSON objects that come with messages. Names are exact, and a missing field has its type's zero value.</summary>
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

    /// <summary>Reads {"state":"name"}; false when it names none of the type's values.</summary>
    public static bool TryGetState<T>(string data, out T state) where T : struct, Enum => TryParseExact(GetText(data, "state"), out state);

    /// <summary>The value of exactly this name.</summary>
    public static bool TryParseExact<T>(string? name, out T value) where T : struct, Enum
    {
        value = default;
        return name is not null && Enum.IsDefined(typeof(T), name) && Enum.TryParse(name, out value);
    }
}
