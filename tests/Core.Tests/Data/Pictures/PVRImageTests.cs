/*
 * Tests PVRImage, which reads a PVR file in its constructor and unpacks it to four bytes a pixel
 * in Decode. The tests build their files in memory: Picture puts a header before the blocks, and
 * Noise supplies blocks that are the same in every run. Large pictures are compared by checksum,
 * small ones by pixels worked out by hand. LoadIntoTexture is tested both with a returned picture
 * and with a callback, and the last tests cover files that the constructor must refuse.
 */
using System.Buffers.Binary;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Core.Tests;

public class PVRImageTests
{
    /// <summary>
    /// 512 pixels are 128 blocks of 4 pixels, so each picture tests 128 * 128 = 16384 different
    /// blocks.
    /// </summary>
    private const int Side = 512;

    // The checksums are those of pixels that a graphics driver (ETC) and an image converter (DXT) decoded from the same
    // blocks.
    [Theory]
    [InlineData(PixelFormat.ETC1, 0x17574BF7)]
    [InlineData(PixelFormat.ETC2_RGB, 0x17574BF7)]
    [InlineData(PixelFormat.ETC2_RGB_A1, 0x4C0E1C40)]
    [InlineData(PixelFormat.ETC2_RGBA, 0x5CE9EDE5)]
    [InlineData(PixelFormat.DXT1, 0x7E9DBC49)]
    [InlineData(PixelFormat.DXT5, 0x0029D6B3)]
    public void Decoded_pixels_match_those_of_other_decoders(PixelFormat format, uint crc) =>
        Assert.Equal(crc, CrcCalculator.GetCrc(new PVRImage(Picture(format, Side, Side)).Decode()));

    // Most random blocks are invalid in these formats. The graphics driver showed an error colour for exactly those
    // that are refused here.
    [Theory]
    [InlineData(PixelFormat.BC7, 4, 0x878CCEC5, 8156)]
    [InlineData(PixelFormat.ASTC_4x4, 4, 0xDC3C26E3, 182)]
    [InlineData(PixelFormat.ASTC_5x5, 5, 0xBA24B8D9, 315)]
    [InlineData(PixelFormat.ASTC_6x6, 6, 0xB55038EE, 440)]
    [InlineData(PixelFormat.ASTC_8x8, 8, 0x89758480, 626)]
    [InlineData(PixelFormat.ASTC_10x10, 10, 0x327E7442, 759)]
    [InlineData(PixelFormat.ASTC_12x12, 12, 0xC520F1E1, 856)]
    public void Random_blocks_are_decoded_as_by_a_graphics_driver_or_refused(
        PixelFormat format,
        int side,
        uint crc,
        int valid
    )
    {
        var pixels = new List<byte>();
        // Each block becomes a picture of its own, exactly one block in size, because a single
        // invalid block makes the whole picture fail.
        foreach (byte[] block in Noise(8192 * 16).Chunk(16))
        {
            try
            {
                // Decode throws before AddRange gets anything, so a refused block leaves no bytes
                // behind.
                pixels.AddRange(new PVRImage(Picture(format, side, side, block)).Decode());
            }
            catch (InvalidDataException) { }
        }

        // This turns bytes back into blocks: 182 valid blocks of ASTC_4x4 are 182 * 4 * 4 * 4 =
        // 11648 bytes. Checking the number first tells a wrong choice of blocks from wrong pixels.
        Assert.Equal(valid, pixels.Count / (side * side * 4));
        Assert.Equal(crc, CrcCalculator.GetCrc([.. pixels]));
    }

    [Fact]
    public void Formats_with_one_or_two_channels_are_decoded_like_the_alpha_of_DXT5()
    {
        byte[] both = Picture(PixelFormat.BC5, 4, 4);
        byte[] colours = [.. both];
        // The format is the third header field and begins at byte 8. Only its lowest byte is
        // replaced, so the same 16 bytes of data are read as DXT5, whose first 8 bytes hold the
        // alpha.
        colours[8] = (byte)PixelFormat.DXT5;
        // BC4 has 8 bytes a block, so the second half of the BC5 block, its other channel, is cut
        // off.
        byte[] red = both[..^8];
        red[8] = (byte)PixelFormat.BC4;

        byte[] expected = new PVRImage(colours).Decode();
        byte[] pixels = new PVRImage(both).Decode();

        for (int pixel = 0; pixel < expected.Length; pixel += 4)
        {
            Assert.Equal(expected[pixel + 3], pixels[pixel]);
            // With one channel, green and blue are 0 and alpha is 255.
            Assert.Equal([expected[pixel + 3], 0, 0, 255], new PVRImage(red).Decode()[pixel..(pixel + 4)]);
        }
    }

    // The expected values are the pixels of the second row: 0 is black, 255 white, and -1 transparent.
    [Theory]
    [InlineData(PixelFormat.PVRTC_4bpp_RGBA, 0xFFFF8000, 0x0000E400, new[] { 0, 95, 159, 255 })]
    [InlineData(PixelFormat.PVRTC_4bpp_RGBA, 0xFFFF8001, 0x0000E400, new[] { 0, 127, -1, 255 })]
    [InlineData(PixelFormat.PVRTC_4bpp_RGB, 0xFFFF8001, 0x0000E400, new[] { 0, 127, 127, 255 })]
    [InlineData(PixelFormat.PVRTC_2bpp_RGBA, 0xFFFF8000, 0x0000A500, new[] { 255, 0, 255, 0, 0, 255, 0, 255 })]
    [InlineData(PixelFormat.PVRTC_2bpp_RGBA, 0xFFFF8001, 0xF0F0F0F0, new[] { 63, 0, 0, 0, 191, 255, 255, 255 })]
    [InlineData(PixelFormat.PVRTC_2bpp_RGBA, 0xFFFF8001, 0xF0E0F0F1, new[] { 127, 0, 0, 0, 127, 255, 255, 255 })]
    [InlineData(PixelFormat.PVRTC_2bpp_RGBA, 0xFFFF8001, 0xF0F0F0F1, new[] { 0, 0, 0, 0, 255, 255, 255, 255 })]
    public void PVRTC_pixels_are_blends_of_two_colours(PixelFormat format, uint colors, uint mix, int[] expected)
    {
        // The first four bytes of a block choose the blend for each pixel, the last four hold the
        // two colours. In 0xE400 the second row is 0xE4, which from its low bits up reads 0, 1, 2,
        // 3. These stand for 0, 3/8, 5/8 and all of white: 0, 95, 159, 255. With the lowest colour
        // bit set, 1 and 2 both mean one half, and 2 is also transparent if the format has alpha.
        byte[] block = new byte[8];
        BinaryPrimitives.WriteUInt32LittleEndian(block, mix);
        BinaryPrimitives.WriteUInt32LittleEndian(block.AsSpan(4), colors);
        // The picture is two blocks wide and two high. All four blocks are equal, so interpolating
        // the colours between them changes nothing and only the blend is tested.
        int width = expected.Length * 2;

        byte[] pixels = new PVRImage(Picture(format, width, 8, [.. block, .. block, .. block, .. block])).Decode();

        // Skipping one width of pixels leads to the second row, and only the part in the first
        // block is compared. In the last three cases, the first pixel is the mean of four
        // neighbours (63), of the two beside it (127) or of those above and below (0).
        Assert.Equal(
            expected,
            pixels.Chunk(4).Skip(width).Take(expected.Length).Select(pixel => pixel[3] == 0 ? -1 : pixel[0])
        );
    }

    [Fact]
    public void PVRTC_colours_are_interpolated_between_blocks_and_across_the_edges()
    {
        // Each block has a little more red than the one before. The blocks are stored in squares, first down and then
        // to the right.
        byte[] blocks =
        [
            .. Enumerable
                .Range(0, 8)
                .SelectMany(red => new byte[] { 0, 0, 0, 0, 0, (byte)(0x80 | red << 2), 0, (byte)(0x80 | red << 2) }),
        ];

        byte[] pixels = new PVRImage(Picture(PixelFormat.PVRTC_4bpp_RGB, 16, 8, blocks)).Decode();

        // Pixel 2 of each 4 is the centre of a block, where its colour is exact. The upper row has
        // the blocks 0, 2, 4 and 6; their five-bit reds widen to eight bits as 0, 16, 33 and 49.
        Assert.Equal([0, 16, 33, 49], new[] { 2, 6, 10, 14 }.Select(x => (int)Red(x, 2)));
        Assert.Equal([8, 24, 41, 57], new[] { 2, 6, 10, 14 }.Select(x => (int)Red(x, 6)));
        // Pixel 0 lies halfway between block 0 and, across the left edge, block 6: red 3, or 24 in
        // eight bits. Pixel 4 lies between the blocks 0 and 2 (red 1, or 8), and the one in row 4
        // between 0 and 1 (half a step, or 4).
        Assert.Equal([24, 8, 4], new[] { Red(0, 2), Red(4, 2), Red(2, 4) }.Select(red => (int)red));

        byte Red(int x, int y) => pixels[(y * 16 + x) * 4];
    }

    [Fact]
    public void Two_video_pixels_share_their_colour()
    {
        // Four bytes hold two brightnesses with a shared colour between them: Y, U, Y, V. Three
        // pixels need two such groups, and the last brightness goes unused.
        var image = new PVRImage(Picture(PixelFormat.YUY2, 3, 1, [16, 128, 235, 128, 81, 90, 81, 240]));

        using var picture = image.LoadIntoTexture();
        using var shown = SkiaSharp.SKBitmap.Decode(picture.ToPng());

        Assert.Equal([0xFF000000, 0xFFFFFFFF, 0xFFFF0000], shown.Pixels.Select(color => (uint)color));
    }

    [Fact]
    public void Pictures_can_be_decoded_in_the_background()
    {
        List<Picture?> pictures = [];
        using var run = TestRun.Start(_ =>
        {
            new PVRImage(Picture(PixelFormat.YUY2, 3, 1, [16, 128, 235, 128, 81, 90, 81, 240])).LoadIntoTexture(
                pictures.Add
            );
            new PVRImage(Picture(PixelFormat.ASTC_4x4, 4, 4, new byte[16])).LoadIntoTexture(pictures.Add); // damaged
        });
        // The callbacks may come in either order, so the checks below look for the null picture
        // instead of relying on an index. A damaged picture is reported as null, not by an
        // exception.
        run.Until(() => pictures.Count == 2);
        Assert.Equal(1, pictures.Count(picture => picture is null));
        Assert.Equal(3, pictures.Single(picture => picture is not null)!.Size.X);
    }

    [Fact]
    public void Images_can_end_within_a_block_and_metadata_is_skipped()
    {
        byte[] whole = new PVRImage(Picture(PixelFormat.ETC1, 8, 8)).Decode();
        // 5 by 7 pixels still take 2 by 2 blocks, so Noise gives this file the same 32 bytes as
        // the 8 by 8 one, and its pixels must be the upper left part of the whole.
        byte[] file = Picture(PixelFormat.ETC1, 5, 7);
        // The field at byte 48 is the length of the metadata, which stands between the header and
        // the blocks.
        var image = new PVRImage([.. file[..48], 16, 0, 0, 0, .. new byte[16], .. file[52..]]);

        byte[] cut = image.Decode();

        Assert.Equal(16, image.MetaData.Length);
        Assert.Equal(32, image.TextureData.Length);
        Assert.Equal(5 * 7 * 4, cut.Length);
        for (int row = 0; row < 7; row++)
            Assert.Equal(whole.AsSpan(row * 8 * 4, 5 * 4), cut.AsSpan(row * 5 * 4, 5 * 4));
    }

    [Fact]
    public void The_exception_for_an_unsupported_format_names_it()
    {
        var error = Assert.Throws<NotSupportedException>(() => new PVRImage(Picture(PixelFormat.ASTC_5x4, 4, 4)));
        Assert.Equal("Unsupported PixelFormat! ASTC_5x4", error.Message);
    }

    /// <summary>
    /// The fields are byte offsets: 0 is the signature, 24 the height, 28 the width and 48 the
    /// length of the metadata. A width of 9 needs 3 * 2 blocks of 8 bytes, but the file has 32
    /// bytes. One byte of metadata leaves only 31 for the blocks.
    /// </summary>
    [Theory]
    [InlineData(0, 0x50565203u)] // big-endian
    [InlineData(24, 0u)]
    [InlineData(28, 0xFFFFFFFFu)]
    [InlineData(28, 9u)] // needs more blocks than the file has
    [InlineData(48, 1u)]
    [InlineData(48, 0xFFFFFFF0u)]
    public void Damaged_headers_are_refused(int field, uint value)
    {
        byte[] file = Picture(PixelFormat.DXT1, 8, 8);
        BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(field), value);

        Assert.Throws<InvalidDataException>(() => new PVRImage(file));
        // 20 bytes are less than the header of 52.
        Assert.Throws<InvalidDataException>(() => new PVRImage(file[..20]));
    }

    [Fact]
    public void PVRTC_images_need_sides_that_are_powers_of_two()
    {
        // PVRTC needs at least two blocks each way, so even 4 by 8 pixels take 4 blocks of 8
        // bytes. That is why 31 bytes are refused below.
        Assert.Equal(4 * 8 * 4, new PVRImage(Picture(PixelFormat.PVRTC_2bpp_RGB, 4, 8, new byte[32])).Decode().Length);
        // 64 bytes are more than the 3 * 2 blocks need, so only the width of 24 can be the reason
        // for the refusal.
        Assert.Throws<InvalidDataException>(() =>
            new PVRImage(Picture(PixelFormat.PVRTC_2bpp_RGB, 24, 8, new byte[64]))
        );
        Assert.Throws<InvalidDataException>(() =>
            new PVRImage(Picture(PixelFormat.PVRTC_2bpp_RGB, 4, 8, new byte[31]))
        );
    }

    /// <summary>
    /// Fits formats with blocks of 4 by 4 pixels. Both sides are rounded up to whole blocks.
    /// </summary>
    private static byte[] Picture(PixelFormat format, int width, int height)
    {
        int blockBytes = format is PixelFormat.ETC2_RGBA or PixelFormat.DXT5 or PixelFormat.BC5 ? 16 : 8;
        return Picture(format, width, height, Noise((width + 3) / 4 * ((height + 3) / 4) * blockBytes));
    }

    private static byte[] Picture(PixelFormat format, int width, int height, byte[] data)
    {
        byte[] header = new byte[52];
        uint[] fields = [0x03525650, 0, (uint)format, 0, 0, 0, (uint)height, (uint)width, 1, 1, 1, 1, 0];
        for (int i = 0; i < fields.Length; i++)
            BinaryPrimitives.WriteUInt32LittleEndian(header.AsSpan(i * 4), fields[i]);
        return [.. header, .. data];
    }

    /// <summary>
    /// The checksums above depend on these exact bytes, so the start value, the factors and the
    /// shift must stay as they are. The product wraps at 32 bits, and the top byte is used because
    /// the low bits of such a sequence repeat quickly. The first byte is 60.
    /// </summary>
    private static byte[] Noise(int length)
    {
        byte[] bytes = new byte[length];
        uint noise = 1;
        for (int i = 0; i < length; i++)
            bytes[i] = (byte)((noise = noise * 1664525 + 1013904223) >> 24);
        return bytes;
    }
}
