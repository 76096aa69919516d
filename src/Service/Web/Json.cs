using System.Globalization;
using System.Text;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>JSON as the game writes and reads it: dates stay texts, numbers know no language.</summary>
internal static class Json
{
    public static JsonSerializer Serializer { get; } = JsonSerializer.Create(new()
    {
        DateParseHandling = DateParseHandling.None,
        Culture = CultureInfo.InvariantCulture,
        MaxDepth = 16,
    });

    public static byte[] Write(object? value)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        Serializer.Serialize(text, value);
        return Encoding.UTF8.GetBytes(text.ToString());
    }

    /// <summary>What a client sent. Anything else than the expected ends the request.</summary>
    public static T Read<T>(byte[] body) where T : class
    {
        try
        {
            using var text = new StreamReader(new MemoryStream(body));
            return (T?)Serializer.Deserialize(text, typeof(T)) ?? throw new JsonException("nothing");
        }
        catch (JsonException) { throw new RequestException(StatusCodes.Status400BadRequest, "The body is not the JSON that belongs here"); }
    }
}
