using System.IO.Compression;
using KivoChess.Formats;

namespace KivoChess.Service;

/// <summary>
/// Reads requests. Throws a <see cref="RequestException"/> if the body is too large, damaged or not of the expected
/// kind.
/// </summary>
internal static class Requests
{
    /// <summary>Applies to the body as it was sent, and also to its decompressed content.</summary>
    public const int MaxBodyBytes = 1 << 20;

    /// <summary>Returns the whole body, decompressed if necessary.</summary>
    public static async Task<byte[]> ReadBody(this HttpRequest request)
    {
        if (request.Headers.ContentEncoding != "gzip")
            return await ReadToEnd(request.Body, request.HttpContext.RequestAborted);
        await using var unpacked = new GZipStream(request.Body, CompressionMode.Decompress);
        try
        {
            return await ReadToEnd(unpacked, request.HttpContext.RequestAborted);
        }
        catch (InvalidDataException)
        {
            throw new RequestException(StatusCodes.Status400BadRequest, "The compressed body is damaged");
        }
    }

    public static async Task<T> ReadJson<T>(this HttpRequest request)
        where T : class => Json.Read<T>(await request.ReadBody());

    public static async Task<T> ReadRecord<T>(this HttpRequest request, RecordContainer<T> format)
        where T : class, new()
    {
        try
        {
            return format.DeserializeContainer(await request.ReadBody());
        }
        catch (Exception damage) when (damage is InvalidDataException or NotSupportedException)
        {
            throw new RequestException(StatusCodes.Status400BadRequest, "The body is not the expected record");
        }
    }

    private static async Task<byte[]> ReadToEnd(Stream stream, CancellationToken cancellation)
    {
        var whole = new MemoryStream();
        var part = new byte[16 * 1024];
        while (await stream.ReadAsync(part, cancellation) is > 0 and var count)
        {
            if (whole.Length + count > MaxBodyBytes)
                throw new RequestException(StatusCodes.Status413PayloadTooLarge, "The body is larger than 1 MB");
            whole.Write(part, 0, count);
        }
        return whole.ToArray();
    }
}
