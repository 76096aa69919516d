/*
 * Compares CrcCalculator with fixed checksums, for arrays and for files, which must agree on the
 * same bytes.
 */
namespace KivoChess.Formats.Tests;

/// <summary>The expected values were computed with another program.</summary>
public class CrcCalculatorTests
{
    [Fact]
    public void Checksums_of_bytes_and_files_match_known_values()
    {
        using var folder = new TempFolder();
        // The cast keeps only the low eight bits, so the pattern repeats after 256 bytes: i = 37
        // gives 259, stored as 3.
        byte[] large = [.. Enumerable.Range(0, 1_200_000).Select(i => (byte)(i * 7))];
        File.WriteAllBytes(folder.File("large"), large);
        File.WriteAllBytes(folder.File("empty"), []);

        Assert.Equal(0x414FA339u, CrcCalculator.GetCrc("The quick brown fox jumps over the lazy dog"u8.ToArray()));
        Assert.Equal(0xAA10E537u, CrcCalculator.GetCrc(large));
        Assert.Equal(0xAA10E537u, CrcCalculator.GetCrc(folder.File("large")));
        Assert.Equal(0u, CrcCalculator.GetCrc(folder.File("empty")));
        Assert.Throws<FileNotFoundException>(() => CrcCalculator.GetCrc(folder.File("missing")));
    }
}
