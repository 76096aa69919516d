using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using System.IO.Hashing;

namespace KivoChess.Formats;

public static class GZipUtils
{
    /// <summary>Nothing is unpacked beyond this: a few megabytes of packed zeros are gigabytes, and nothing that the game keeps comes near it.</summary>
    public const uint MaxBytes = 32 * 1024 * 1024;

    private const int MinPackedLength = 18;
    private const int FirstBufferSize = 1024 * 1024, MinBufferSize = 4096;

    /// <summary>Nothing, packed. The platform would write not a single byte, which no reader takes for packed data.</summary>
    private static readonly byte[] _emptyContent = [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    [return: NotNullIfNotNull(nameof(bytes))]
    public static byte[]? Compress(byte[]? bytes)
    {
        if (bytes is null)
            return null;
        if (bytes.Length == 0)
            return [.. _emptyContent];
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            gzip.Write(bytes);
        return packed.ToArray();
    }

    /// <summary>Null for null and for no bytes; damaged data throws. Files that were packed one by one and put together are one.</summary>
    public static byte[]? DecompressFile(byte[]? bytes)
    {
        if (bytes is null or [])
            return null;
        uint length = bytes.Length < MinPackedLength ? 0 : BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(^4));
        byte[] content = Inflate(bytes, length, MaxBytes);

        // The platform takes data that was cut off for complete. The last eight bytes tell what the last part holds.
        if (bytes.Length < MinPackedLength || length > content.Length || length == 0 && content.Length > 0
            || !bytes.AsSpan(^8).SequenceEqual(TrailerOf(content.AsSpan(content.Length - (int)length))))
            throw new InvalidDataException("The gzip data is cut off.");
        return content;
    }

    /// <summary>The last eight bytes of packed data with this content: checksum and length.</summary>
    public static byte[] TrailerOf(ReadOnlySpan<byte> content)
    {
        byte[] end = new byte[8];
        BinaryPrimitives.WriteUInt32LittleEndian(end, Crc32.HashToUInt32(content));
        BinaryPrimitives.WriteInt32LittleEndian(end.AsSpan(4), content.Length);
        return end;
    }

    /// <summary>
    /// Makes room as the data comes: what damaged or hostile data says about its length costs nothing. Whether all of it has come, the caller
    /// finds out by <see cref="TrailerOf"/>.
    /// </summary>
    /// <param name="expectedLength">How long the content should be.</param>
    /// <param name="maxLength">What comes after that is left.</param>
    public static byte[] Inflate(byte[] packed, long expectedLength, long maxLength)
    {
        using var gzip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        byte[] content = new byte[Math.Min(Math.Min(expectedLength, maxLength), FirstBufferSize)];
        int filled = 0;
        while (true)
        {
            filled += gzip.ReadAtLeast(content.AsSpan(filled), content.Length - filled, throwOnEndOfStream: false);
            int next = filled < content.Length || filled >= maxLength ? -1 : gzip.ReadByte();
            if (next < 0)
            {
                Array.Resize(ref content, filled);
                return content;
            }
            Array.Resize(ref content, (int)Math.Min(maxLength, Math.Max(2L * filled, MinBufferSize)));
            content[filled++] = (byte)next;
        }
    }

    public static byte[]? DecompressWeb(byte[]? bytes) => DecompressFile(bytes);
}
