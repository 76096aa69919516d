using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using System.IO.Hashing;

namespace KivoChess.Formats;

public static class GZipUtils
{
    /// <summary>
    /// Maximum size of decompressed data, because a few megabytes of hostile data could become gigabytes. All data of
    /// the game is much smaller.
    /// </summary>
    public const uint MaxBytes = 32 * 1024 * 1024;

    private const int MinPackedLength = 18;
    private const int FirstBufferSize = 1024 * 1024;
    private const int MinBufferSize = 4096;

    /// <summary>
    /// Compressed form of empty data. The library would write no bytes at all, which readers do not accept as
    /// compressed data.
    /// </summary>
    private static readonly byte[] _packedEmptyContent =
    [
        0x1F,
        0x8B,
        8,
        0,
        0,
        0,
        0,
        0,
        0,
        0xFF,
        3,
        0,
        0,
        0,
        0,
        0,
        0,
        0,
        0,
        0,
    ];

    [return: NotNullIfNotNull(nameof(bytes))]
    public static byte[]? Compress(byte[]? bytes)
    {
        if (bytes is null)
            return null;
        if (bytes.Length == 0)
            return [.. _packedEmptyContent];
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            gzip.Write(bytes);
        return packed.ToArray();
    }

    /// <summary>
    /// Decompresses one or more gzip files in a row. Returns null for null or empty data. Throws if the data is
    /// damaged.
    /// </summary>
    public static byte[]? DecompressFile(byte[]? bytes)
    {
        if (bytes is null or [])
            return null;
        uint length = bytes.Length < MinPackedLength ? 0 : BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(^4));
        byte[] content = Inflate(bytes, length, MaxBytes);

        // The library accepts incomplete data. So the checksum and length at the end of the data have to be compared
        // with the content.
        if (
            bytes.Length < MinPackedLength
            || length > content.Length
            || length == 0 && content.Length > 0
            || !bytes.AsSpan(^8).SequenceEqual(TrailerOf(content.AsSpan(content.Length - (int)length)))
        )
            throw new InvalidDataException("The gzip data is incomplete.");
        return content;
    }

    /// <summary>Returns the last eight bytes of gzip data with this content: its checksum and length.</summary>
    public static byte[] TrailerOf(ReadOnlySpan<byte> content)
    {
        byte[] end = new byte[8];
        BinaryPrimitives.WriteUInt32LittleEndian(end, Crc32.HashToUInt32(content));
        BinaryPrimitives.WriteInt32LittleEndian(end.AsSpan(4), content.Length);
        return end;
    }

    /// <summary>
    /// Decompresses gzip data. The buffer grows with the content, so that a wrong length in damaged data costs no
    /// memory. Callers have to check with <see cref="TrailerOf"/> whether the data is complete.
    /// </summary>
    /// <param name="expectedLength">Expected length of the content.</param>
    /// <param name="maxLength">Length at which decompressing stops.</param>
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
