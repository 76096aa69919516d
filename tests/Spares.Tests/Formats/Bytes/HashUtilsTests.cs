/*
 * Compares the results of HashUtils with known digests, first for a text in UTF-8 with each
 * algorithm, then for a text in the Unicode encoding. It also compares files by their digests and
 * checks how raw bytes are written as text. The test framework creates a new instance for each
 * case, so each has its own temporary folder, which Dispose deletes with its files.
 */
using KivoChess.Formats;

namespace KivoChess.Spares.Tests;

/// <summary>The expected values were calculated with openssl.</summary>
public sealed class HashUtilsTests : IDisposable
{
    private const string Fox = "The quick brown fox jumps over the lazy dog";
    private readonly string _folder = Directory.CreateTempSubdirectory("kivochess").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// The case with the cast 9 expects the digest of MD5, so such a value falls back to MD5
    /// instead of throwing.
    /// </summary>
    [Theory]
    [InlineData(HashAlgorithmType.MD5, "9e107d9d372bb6826bd81d3542a419d6")]
    [InlineData((HashAlgorithmType)9, "9e107d9d372bb6826bd81d3542a419d6")]
    [InlineData(HashAlgorithmType.SHA1, "2fd4e1c67a2d28fced849ee1bb76e7391b93eb12")]
    [InlineData(HashAlgorithmType.SHA256, "d7a8fbb307d7809469ca9abcb0082e4f8d5651e46d3cdb762d02d0bf37c9e592")]
    [InlineData(
        HashAlgorithmType.SHA384,
        "ca737f1014a48f4c0b6dd43cb177b0afd9e5169367544c494011e3317dbf9a509cb1e5dc1e85a941bbee3d7f2afbc9b1"
    )]
    [InlineData(
        HashAlgorithmType.SHA512,
        "07e547d9586f6a73f73fbac0435ed76951218fb7d0c8d788a309d785436bbb642e93a252a954f23912547d1e8a3b5ed6e1bfd7097821233fa0538f3db854fee6"
    )]
    public void Texts_have_the_expected_digests(HashAlgorithmType type, string digest) =>
        Assert.Equal(digest, HashUtils.GetHashUtf8Encoding(Fox, type));

    [Fact]
    public void Files_have_the_expected_digests()
    {
        // The first two files have the same content under different names, so only a comparison by
        // content finds them equal.
        File.WriteAllText(Path.Combine(_folder, "a"), Fox);
        File.WriteAllText(Path.Combine(_folder, "b"), Fox);
        File.WriteAllText(Path.Combine(_folder, "c"), "other");

        Assert.Equal(
            "d087c9f5f0246e1c8cccade4b8f9a2252925d4a7efbdbddc667a92975a69913a",
            HashUtils.GetHashUnicodeEncoding("The quick brown fox", HashAlgorithmType.SHA256)
        );
        // There is one hash for each of the three files, not one for the whole folder.
        Assert.Equal(3, HashUtils.GetHashAllFilesInDirectory(_folder, HashAlgorithmType.MD5).Length);
        Assert.True(HashUtils.CompareFilesByHash(_folder, "a", "b", HashAlgorithmType.SHA1));
        Assert.False(HashUtils.CompareFilesByHash(_folder, "a", "c", HashAlgorithmType.SHA1));
        // A missing file counts as different and does not throw.
        Assert.False(HashUtils.CompareFilesByHash(_folder, "a", "missing", HashAlgorithmType.SHA1));
        // A space follows every four bytes: 1, 2, 3 and 10 become "0102030A", and 5 starts the
        // next group as "05".
        Assert.Equal("0102030A 05", HashUtils.HashToString([1, 2, 3, 10, 5], isLowerCase: false, withSpaces: true));
        // The space is written as soon as a group is full, so it stays at the end even if no byte
        // follows.
        Assert.Equal("0102030a ", HashUtils.HashToString([1, 2, 3, 10], isLowerCase: true, withSpaces: true));
    }
}
