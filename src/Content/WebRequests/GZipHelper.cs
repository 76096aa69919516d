using System.IO.Compression;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>Compresses and decompresses the content of requests and responses.</summary>
public static class GZipHelper
{
    public static byte[]? Compress(byte[]? bytes) => GZipUtils.Compress(bytes);

    /// <summary>Returns null for null or empty data. Throws if the data is damaged.</summary>
    public static byte[]? Decompress(byte[]? bytes) => GZipUtils.DecompressWeb(bytes);

    /// <summary>
    /// Returns the decompressed content of a response, or the original content if it cannot be decompressed.
    /// </summary>
    internal static byte[] Unpack(byte[] body, string? encoding)
    {
        if (body.Length == 0)
            return body;
        try
        {
            return encoding switch
            {
                "gzip" => Decompress(body) is { Length: > 0 } plain ? plain : body,
                "deflate" => Inflate(body),
                _ => body,
            };
        }
        catch (InvalidDataException)
        {
            return body;
        }
    }

    private static byte[] Inflate(byte[] body)
    {
        using var packed = new ZLibStream(new MemoryStream(body), CompressionMode.Decompress);
        var plain = new MemoryStream();
        var chunk = new byte[64 * 1024];
        while (packed.Read(chunk) is > 0 and var count)
        {
            if (plain.Length + count > GZipUtils.MaxBytes)
                throw new InvalidDataException("The decompressed response is larger than any data of the game.");
            plain.Write(chunk, 0, count);
        }
        return plain.ToArray();
    }
}
