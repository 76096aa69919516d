/*
 * Tests how PVRImage unpacks blocks of 4 by 4 pixels and which files its constructor refuses. Each
 * test gets a complete file from Picture, a header of 52 bytes followed by repeatable noise, and
 * some then change single bytes of it. Results are compared with known checksums or with another
 * decoding of the same noise.
 */
using System.Buffers.Binary;

namespace KivoChess.Core.Tests;

public class PvrImageTests
{
    /// <summary>
    /// The checksums hold for this size only, because it decides how much noise is unpacked.
    /// </summary>
    private const int Side = 512;

    // What a graphics driver (ETC) and an image converter (DXT) made of the same blocks.
    [Theory]
    [InlineData(PixelFormat.ETC1, 0x17574BF7)]
    [InlineData(PixelFormat.ETC2_RGB, 0x17574BF7)]
    [InlineData(PixelFormat.ETC2_RGB_A1, 0x4C0E1C40)]
    [InlineData(PixelFormat.ETC2_RGBA, 0x5CE9EDE5)]
    [InlineData(PixelFormat.DXT1, 0x7E9DBC49)]
    [InlineData(PixelFormat.DXT5, 0x0029D6B3)]
    public void Blocks_unpack_to_the_pixels_of_other_decoders(PixelFormat format, uint crc) =>
        Assert.Equal(crc, CrcCalculator.GetCrc(new PVRImage(Picture(format, Side, Side)).Decode()));

    [Fact]
    public void Single_channels_unpack_as_the_alpha_of_colour_blocks()
    {
        byte[] both = Picture(PixelFormat.BC5, 4, 4);
        byte[] colours = [.. both];
        // Byte 8 is the low byte of the format, so the same data is now read as DXT5.
        colours[8] = (byte)PixelFormat.DXT5;
        // Without its last 8 bytes the block has the one channel that BC4 expects.
        byte[] red = both[..^8];
        red[8] = (byte)PixelFormat.BC4;

        byte[] expected = new PVRImage(colours).Decode();
        byte[] pixels = new PVRImage(both).Decode();

        for (int pixel = 0; pixel < expected.Length; pixel += 4)
        {
            Assert.Equal(expected[pixel + 3], pixels[pixel]);
            Assert.Equal([expected[pixel + 3], 0, 0, 255], new PVRImage(red).Decode()[pixel..(pixel + 4)]);
        }
    }

    [Fact]
    public void Sizes_need_not_be_whole_blocks_and_metadata_is_passed_over()
    {
        byte[] whole = new PVRImage(Picture(PixelFormat.ETC1, 8, 8)).Decode();
        // Rounded up to whole blocks, 5 by 7 is as large as 8 by 8, so both files hold the same 32
        // bytes of noise.
        byte[] file = Picture(PixelFormat.ETC1, 5, 7);
        var image = new PVRImage([.. file[..48], 16, 0, 0, 0, .. new byte[16], .. file[52..]]);

        byte[] cut = image.Decode();

        Assert.Equal(16, image.MetaData.Length);
        Assert.Equal(32, image.TextureData.Length);
        Assert.Equal(5 * 7 * 4, cut.Length);
        // A row takes 8 * 4 = 32 bytes in the whole picture but 5 * 4 = 20 in the cut one, so the
        // rows are compared one at a time.
        for (int row = 0; row < 7; row++)
            Assert.Equal(whole.AsSpan(row * 8 * 4, 5 * 4), cut.AsSpan(row * 5 * 4, 5 * 4));
    }

    [Fact]
    public void Formats_that_are_not_unpacked_are_refused_by_name()
    {
        // The constructor itself throws, before anything is decoded.
        var error = Assert.Throws<NotSupportedException>(() => new PVRImage(Picture(PixelFormat.ASTC_5x4, 4, 4)));
        Assert.Equal("Unsupported PixelFormat! ASTC_5x4", error.Message);
    }

    [Theory]
    [InlineData(0, 0x50565203u)] // the other byte order
    [InlineData(24, 0u)]
    [InlineData(28, 0xFFFFFFFFu)]
    [InlineData(28, 9u)] // needs more blocks than there are
    [InlineData(48, 1u)]
    [InlineData(48, 0xFFFFFFF0u)]
    public void Damaged_headers_are_refused(int field, uint value)
    {
        byte[] file = Picture(PixelFormat.DXT1, 8, 8);
        // The offsets lead to the signature (0), height (24), width (28) and length of the
        // metadata (48). With 1 as that length, only 31 of the 32 bytes needed are left for
        // blocks.
        BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(field), value);

        Assert.Throws<InvalidDataException>(() => new PVRImage(file));
        Assert.Throws<InvalidDataException>(() => new PVRImage(file[..20]));
    }

    private static byte[] Picture(PixelFormat format, int width, int height)
    {
        int blockBytes = format is PixelFormat.ETC2_RGBA or PixelFormat.DXT5 or PixelFormat.BC5 ? 16 : 8;
        // The last factor is the size of a block in bytes: 8 by 8 pixels of DXT1 give 52 + 2 * 2 *
        // 8 = 84 bytes.
        byte[] file = new byte[52 + (width + 3) / 4 * ((height + 3) / 4) * blockBytes];
        uint[] header = [0x03525650, 0, (uint)format, 0, 0, 0, (uint)height, (uint)width, 1, 1, 1, 1, 0];
        for (int i = 0; i < header.Length; i++)
            BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(i * 4), header[i]);
        // The sequence starts anew for each file, so two files with equally many blocks have equal
        // data whatever their format.
        uint noise = 1;
        for (int i = 52; i < file.Length; i++)
            file[i] = (byte)((noise = noise * 1664525 + 1013904223) >> 24);
        return file;
    }
}
