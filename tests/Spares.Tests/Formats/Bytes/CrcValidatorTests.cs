/*
 * Writes a known sentence to a temporary file and compares its checksum with the right value and
 * with one that differs in the last bit.
 */
using KivoChess.Formats;

namespace KivoChess.Spares.Tests;

public sealed class CrcValidatorTests : IDisposable
{
    private readonly string _file = Path.GetTempFileName();

    public void Dispose() => File.Delete(_file);

    [Fact]
    public void A_file_is_valid_if_its_checksum_matches()
    {
        File.WriteAllText(_file, "The quick brown fox jumps over the lazy dog");
        // WriteAllText adds no byte order mark, so the checksum covers only the sentence itself.
        Assert.True(CrcValidator.IsFileValid(_file, 0x414FA339));
        Assert.False(CrcValidator.IsFileValid(_file, 0x414FA338));
    }
}
