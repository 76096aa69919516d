using System.Globalization;
using System.Text;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>
/// Reads and writes JSON as the game does: dates stay text, and numbers do not depend on the language.
/// </summary>
internal static class Json
{
    public static JsonSerializer Serializer { get; } =
        JsonSerializer.Create(
            new()
            {
                DateParseHandling = DateParseHandling.None,
                Culture = CultureInfo.InvariantCulture,
                MaxDepth = 16,
            }
        );

    public static byte[] Write(object? value)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        Serializer.Serialize(text, value);
        return Encoding.UTF8.GetBytes(text.ToString());
    }

    /// <summary>
    /// Reads the body of a request. Throws a <see cref="RequestException"/> if it is not the expected JSON.
    /// </summary>
    public static T Read<T>(byte[] body)
        where T : class
    {
        try
        {
            using var text = new StreamReader(new MemoryStream(body));
            return (T?)Serializer.Deserialize(text, typeof(T)) ?? throw new JsonException("The body is empty");
        }
        catch (JsonException)
        {
            throw new RequestException(StatusCodes.Status400BadRequest, "The body is not the expected JSON");
        }
    }
}
