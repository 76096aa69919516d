/*
 * Checks that GZipUtils restores packed text, including what it packed itself, and refuses damaged
 * input with InvalidDataException. Both tests decode the same known gzip bytes and damage their
 * own array.
 */
using System.Text;

namespace KivoChess.Formats.Tests;

/// <summary>The compressed text was made with the program gzip.</summary>
public class GZipUtilsTests
{
    private const string Fox = "The quick brown fox jumps over the lazy dog";
    private const string FoxPacked =
        "1f8b08000000000000030bc94855282ccd4cce56482aca2fcf5348cbaf50c82acd2d2856c82f4b2d5228014ae72456552aa4e4a7030039a34f412b000000";

    private static readonly byte[] _fox = Encoding.ASCII.GetBytes(Fox);

    [Fact]
    public void Gzip_data_is_decompressed_and_incomplete_or_changed_data_is_refused()
    {
        byte[] packed = Convert.FromHexString(FoxPacked);
        byte[] changed = [.. packed];
        // Gzip data ends with a four-byte checksum and a four-byte length, so ^6 hits the checksum
        // and leaves the compressed text intact.
        changed[^6] ^= 1;

        Assert.Equal(_fox, GZipUtils.DecompressFile(packed));
        Assert.Equal(_fox, GZipUtils.DecompressWeb(GZipUtils.Compress(_fox)));
        Assert.Equal([.. _fox, .. _fox], GZipUtils.DecompressFile([.. packed, .. packed])!);
        Assert.Null(GZipUtils.DecompressFile([]));
        Assert.Throws<InvalidDataException>(() => GZipUtils.DecompressFile(changed));
        // Starts at 1 because empty input gives null, not an exception.
        for (int length = 1; length < packed.Length; length++)
            Assert.Throws<InvalidDataException>(() => GZipUtils.DecompressFile(packed[..length]));
    }

    [Fact]
    public void A_wrong_length_in_gzip_data_allocates_little_memory()
    {
        byte[] packed = Convert.FromHexString(FoxPacked);
        // The last four bytes now claim 31 million bytes instead of 43, so a buffer of the claimed
        // size would break the limit below.
        BitConverter.TryWriteBytes(packed.AsSpan(^4), 31_000_000);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() => GZipUtils.DecompressFile(packed));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 4_000_000);
    }
}
