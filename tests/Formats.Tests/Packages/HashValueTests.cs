/*
 * Pins HashValue.Hash to exact values, because packages store these hashes in place of the names.
 */
namespace KivoChess.Formats.Tests;

public class HashValueTests
{
    [Theory]
    [InlineData("", 0xBD49D10D)]
    [InlineData("abc", 0x251E4793)]
    [InlineData("0", 0xF18A3536)]
    [InlineData("a\u0416", 0x4E8379A5)]
    public void Hashes_of_names_match_known_values(string name, uint hash) => Assert.Equal(hash, HashValue.Hash(name));
}
