using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;

namespace KivoChess.Core;

public static class GZipUtils
{
    /// <summary>Nothing is unpacked beyond this: a few megabytes of packed zeros are gigabytes, and nothing that the game keeps comes near it.</summary>
    public const uint MostBytes = 256 * 1024 * 1024;

    private const int ShortestMember = 18;

    [return: NotNullIfNotNull(nameof(bytes))]
    public static byte[]? Compress(byte[]? bytes)
    {
        if (bytes is null)
            return null;
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            gzip.Write(bytes);
        return packed.ToArray();
    }

    /// <summary>Null for null and for no bytes; damaged data throws.</summary>
    public static byte[]? DecompressFile(byte[]? bytes)
    {
        if (bytes is null or [])
            return null;
        // The platform takes data that was cut off for complete. The last four bytes tell how much there was.
        uint length = bytes.Length < ShortestMember ? uint.MaxValue : BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(^4));
        if (length > MostBytes)
            throw new InvalidDataException("The gzip data is cut off or too large.");

        using var gzip = new GZipStream(new MemoryStream(bytes), CompressionMode.Decompress);
        byte[] content = new byte[length];
        if (gzip.ReadAtLeast(content, content.Length, throwOnEndOfStream: false) < content.Length || gzip.ReadByte() >= 0)
            throw new InvalidDataException("The gzip data is cut off.");
        return content;
    }

    public static byte[]? DecompressWeb(byte[]? bytes) => DecompressFile(bytes);
}
