using System.IO.Hashing;

namespace KivoChess.Formats;

/// <summary>Computes CRC-32 checksums, as used by zlib and gzip.</summary>
public static class CrcCalculator
{
    private const int BlockSize = 512 * 1024;

    public static uint GetCrc(byte[] bytes) => Crc32.HashToUInt32(bytes);

    /// <summary>
    /// Returns the checksum of a file. Blocks the thread until the whole file is read. Throws if the file cannot be
    /// read.
    /// </summary>
    public static uint GetCrc(string path) => Task.Run(() => GetCrcAsync(path)).GetAwaiter().GetResult();

    public static async Task<uint> GetCrcAsync(string path, CancellationToken cancellation = default)
    {
        var crc = new Crc32();
        byte[] block = new byte[BlockSize];
        await using var file = new FileStream(
            path,
            FileMode.Open,
            FileAccess.Read,
            FileShare.Read,
            bufferSize: 0,
            useAsync: true
        );
        int length;
        while ((length = await file.ReadAsync(block, cancellation).ConfigureAwait(false)) > 0)
            crc.Append(block.AsSpan(0, length));
        return crc.GetCurrentHashAsUInt32();
    }
}
