/*
 * Pins the checksum, digest and gzip helpers to fixed answers, so that a change in their results
 * shows even if reading and writing still agree with each other. Tests that need files put them
 * into a TempFolder, which is disposed at the end of the test. The gzip tests decode FoxPacked and
 * damage their own array.
 */
using System.Text;

namespace KivoChess.Formats.Tests;

/// <summary>The answers come from the openssl and gzip programs.</summary>
public class KnownAnswers
{
    private const string Fox = "The quick brown fox jumps over the lazy dog";
    private const string FoxPacked =
        "1f8b08000000000000030bc94855282ccd4cce56482aca2fcf5348cbaf50c82acd2d2856c82f4b2d5228014ae72456552aa4e4a7030039a34f412b000000";

    private static readonly byte[] _fox = Encoding.ASCII.GetBytes(Fox);

    [Fact]
    public void Crc_of_bytes_and_files()
    {
        using var folder = new TempFolder();
        byte[] large = [.. Enumerable.Range(0, 1_200_000).Select(i => (byte)(i * 7))];
        File.WriteAllBytes(folder.File("large"), large);
        File.WriteAllBytes(folder.File("empty"), []);

        Assert.Equal(0x414FA339u, CrcCalculator.GetCrc(_fox));
        Assert.Equal(0xAA10E537u, CrcCalculator.GetCrc(large));
        Assert.Equal(0xAA10E537u, CrcCalculator.GetCrc(folder.File("large")));
        Assert.Equal(0u, CrcCalculator.GetCrc(folder.File("empty")));
        // The expected value is the checksum of the short text, not of this file, so a mismatch
        // must give false and not an exception.
        Assert.False(CrcValidator.IsFileValid(folder.File("large"), 0x414FA339));
        Assert.Throws<FileNotFoundException>(() => CrcCalculator.GetCrc(folder.File("missing")));
    }

    /// <summary>
    /// The value 9 expects the same digest as MD5: a type outside the tested names falls back to
    /// MD5 and does not throw.
    /// </summary>
    [Theory]
    [InlineData(HashAlgorithmType.MD5, "9e107d9d372bb6826bd81d3542a419d6")]
    [InlineData((HashAlgorithmType)9, "9e107d9d372bb6826bd81d3542a419d6")]
    [InlineData(HashAlgorithmType.SHA1, "2fd4e1c67a2d28fced849ee1bb76e7391b93eb12")]
    [InlineData(HashAlgorithmType.SHA256, "d7a8fbb307d7809469ca9abcb0082e4f8d5651e46d3cdb762d02d0bf37c9e592")]
    [InlineData(HashAlgorithmType.SHA384, "ca737f1014a48f4c0b6dd43cb177b0afd9e5169367544c494011e3317dbf9a509cb1e5dc1e85a941bbee3d7f2afbc9b1")]
    [InlineData(HashAlgorithmType.SHA512,
        "07e547d9586f6a73f73fbac0435ed76951218fb7d0c8d788a309d785436bbb642e93a252a954f23912547d1e8a3b5ed6e1bfd7097821233fa0538f3db854fee6")]
    public void Digests_of_texts(HashAlgorithmType type, string digest) => Assert.Equal(digest, HashUtils.GetHashUtf8Encoding(Fox, type));

    [Fact]
    public void Digests_of_files_and_their_text_form()
    {
        using var folder = new TempFolder();
        File.WriteAllText(folder.File("a"), Fox);
        File.WriteAllText(folder.File("b"), Fox);
        File.WriteAllText(folder.File("c"), "other");

        Assert.Equal(
            "d087c9f5f0246e1c8cccade4b8f9a2252925d4a7efbdbddc667a92975a69913a",
            HashUtils.GetHashUnicodeEncoding("The quick brown fox", HashAlgorithmType.SHA256));
        // One digest per file is expected, even though a and b have the same content.
        Assert.Equal(3, HashUtils.GetHashAllFilesInDirectory(folder.Path, HashAlgorithmType.MD5).Length);
        Assert.True(HashUtils.CompareFilesByHash(folder.Path, "a", "b", HashAlgorithmType.SHA1));
        Assert.False(HashUtils.CompareFilesByHash(folder.Path, "a", "c", HashAlgorithmType.SHA1));
        // A missing file counts as different, so callers get false where GetCrc would throw.
        Assert.False(HashUtils.CompareFilesByHash(folder.Path, "a", "missing", HashAlgorithmType.SHA1));
        // A space follows each full group of four bytes, even when nothing comes after it. Five
        // bytes give "0102030A 05", and exactly four give a text that ends with a space.
        Assert.Equal("0102030A 05", HashUtils.HashToString([1, 2, 3, 10, 5], isLowerCase: false, withSpaces: true));
        Assert.Equal("0102030a ", HashUtils.HashToString([1, 2, 3, 10], isLowerCase: true, withSpaces: true));
    }

    [Fact]
    public void Gzip_reads_what_gzip_packed_and_refuses_what_is_cut_or_changed()
    {
        byte[] packed = Convert.FromHexString(FoxPacked);
        byte[] changed = [.. packed];
        // Changes one bit in the stored checksum, which precedes the four length bytes. The text
        // still unpacks, so only comparing checksums can reveal the change.
        changed[^6] ^= 1;

        Assert.Equal(_fox, GZipUtils.DecompressFile(packed));
        Assert.Equal(_fox, GZipUtils.DecompressWeb(GZipUtils.Compress(_fox)));
        // A gzip file may consist of several packed parts in a row, and the result is their texts
        // joined, so reading must not stop after the first.
        Assert.Equal([.. _fox, .. _fox], GZipUtils.DecompressFile([.. packed, .. packed])!);
        Assert.Null(GZipUtils.DecompressFile([]));
        Assert.Throws<InvalidDataException>(() => GZipUtils.DecompressFile(changed));
        for (int length = 1; length < packed.Length; length++)
            Assert.Throws<InvalidDataException>(() => GZipUtils.DecompressFile(packed[..length]));
    }

    [Fact]
    public void Gzip_that_lies_about_its_length_costs_no_room()
    {
        byte[] packed = Convert.FromHexString(FoxPacked);
        // Overwrites the stored length of 43 with 245 million. The length may be checked after
        // unpacking, but memory must not be reserved on its word.
        BitConverter.TryWriteBytes(packed.AsSpan(^4), 245_000_000);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() => GZipUtils.DecompressFile(packed));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 4_000_000);
    }
}
