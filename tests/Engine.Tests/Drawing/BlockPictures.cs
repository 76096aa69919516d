/*
 * Checks the decoder of compressed pictures with fixed noise and a stored hash, and checks that
 * sizes and byte counts must match.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class BlockPictures
{
    // Noise holds every kind of block. A graphics driver's own decoder gave the same pixels, byte for byte.
    [Theory]
    [InlineData(BlockFormat.Etc2, 8, "EB370D5E51B539A7")]
    [InlineData(BlockFormat.Etc2Cutout, 8, "A156B685273C601D")]
    [InlineData(BlockFormat.Etc2Alpha, 16, "17CA02A85FBBAD27")]
    public void Every_kind_of_block_gives_the_pixels_that_graphics_chips_show(BlockFormat format, int blockSize, string hash)
    {
        // A block covers 4 × 4 pixels, so 256 × 256 pixels need 64 × 64 blocks.
        var blocks = new byte[64 * 64 * blockSize];
        var noise = 1u;
        for (var i = 0; i < blocks.Length; i++) blocks[i] = (byte)((noise = noise * 1664525 + 1013904223) >> 24);
        var pixels = Blocks.ToPixels(format, 256, 256, blocks, 256);
        Assert.Equal(hash, Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(pixels))[..16]);
    }

    [Fact]
    public void Sizes_that_do_not_fit_the_bytes_end_in_an_exception()
    {
        // 16 bytes are two blocks. 5 × 3 pixels are rounded up to 2 × 1 blocks and fit, but 5 × 5
        // needs four blocks and 9 × 1 three.
        Assert.Equal(new(5, 3), Picture.FromBlocks(BlockFormat.Etc2, 5, 3, new byte[16]).Size);
        foreach (var (width, height) in new[] { (5, 5), (9, 1), (0, 4), (4, -4), (int.MaxValue, int.MaxValue), (5000, 1) })
            Assert.Throws<InvalidDataException>(() => Picture.FromBlocks(BlockFormat.Etc2, width, height, new byte[16]));
    }
}
