/*
 * Decodes ETC2 texture data to RGBA bytes on the processor. ToPixels checks the sizes, then takes
 * one block after the other, has it decoded into a small buffer and copies that to its place in
 * the picture. ReadColors finds out which of the colour modes a block uses and passes its 64 bits
 * on to the method for that mode. All modes end in Write, which limits each colour part to a byte.
 * Nothing is kept between calls, and the tables are only read.
 */
using System.Buffers.Binary;

namespace KivoChess.Engine;

/// <summary>Pixels in blocks of four by four, as graphics chips of phones read them.</summary>
public enum BlockFormat
{
    /// <summary>Older files are valid here too: what was added since takes the place of impossible colours.</summary>
    Etc2,
    /// <summary>Each pixel is opaque or not there.</summary>
    Etc2Cutout,
    /// <summary>
    /// Blocks have 16 bytes instead of 8: the opacities first, then the colours as in Etc2.
    /// </summary>
    Etc2Alpha,
}

/// <summary>Turns blocks into plain pixels. Numbers in comments are bits of a block, the highest first.</summary>
internal static class Blocks
{
    private const int Side = 4;

    /// <summary>
    /// Brightness steps for Halves. Three bits of the block pick a pair for each half, two bits of
    /// each pixel then pick small or large and the sign.
    /// </summary>
    private static readonly (int Small, int Large)[] _shades = [(2, 8), (5, 17), (9, 29), (13, 42), (18, 60), (24, 80), (33, 106), (47, 183)];
    private static readonly int[] _distances = [3, 6, 11, 16, 23, 32, 41, 64];
    private static readonly sbyte[][] _alphaSteps =
    [
        [-3, -6, -9, -15, 2, 5, 8, 14], [-3, -7, -10, -13, 2, 6, 9, 12], [-2, -5, -8, -13, 1, 4, 7, 12], [-2, -4, -6, -13, 1, 3, 5, 12],
        [-3, -6, -8, -12, 2, 5, 7, 11], [-3, -7, -9, -11, 2, 6, 8, 10], [-4, -7, -8, -11, 3, 6, 7, 10], [-3, -5, -8, -11, 2, 4, 7, 10],
        [-2, -6, -8, -10, 1, 5, 7, 9], [-2, -5, -8, -10, 1, 4, 7, 9], [-2, -4, -8, -10, 1, 3, 7, 9], [-2, -5, -7, -10, 1, 4, 6, 9],
        [-3, -4, -7, -10, 2, 3, 6, 9], [-1, -2, -3, -10, 0, 1, 2, 9], [-4, -6, -8, -9, 3, 5, 7, 8], [-3, -5, -7, -9, 2, 4, 6, 8],
    ];

    /// <summary>
    /// Parts may leave 0 to 255 after a shade is added, so they stay int until Write limits them.
    /// Value needs parts within a byte, otherwise they would run into each other.
    /// </summary>
    private readonly record struct Rgb(int R, int G, int B)
    {
        public static Rgb operator +(Rgb c, int shade) => new(c.R + shade, c.G + shade, c.B + shade);
        public int Value => R << 16 | G << 8 | B;
    }

    /// <returns>Four bytes for each pixel: red, green, blue and opacity, row by row from the top.</returns>
    /// <exception cref="InvalidDataException">The size is impossible, or there are too few bytes for it.</exception>
    public static byte[] ToPixels(BlockFormat format, int width, int height, ReadOnlySpan<byte> blocks, int longestSide)
    {
        if (width < 1 || height < 1 || width > longestSide || height > longestSide) throw new InvalidDataException($"{width} x {height} pixels");
        // Rounds up, because a picture whose sides are no multiples of four still has whole blocks
        // at its edges: 5 pixels need (5 + 3) / 4 = 2 blocks.
        var (across, down) = ((width + Side - 1) / Side, (height + Side - 1) / Side);
        var blockSize = format == BlockFormat.Etc2Alpha ? 16 : 8;
        if (blocks.Length < across * down * blockSize) throw new InvalidDataException($"{blocks.Length} bytes are too few for {width} x {height} pixels");

        var pixels = new byte[width * height * 4];
        Span<byte> block = stackalloc byte[Side * Side * 4];   // column by column, as the format counts
        for (var i = 0; i < across * down; i++)
        {
            var bits = blocks.Slice(i * blockSize, blockSize);
            ReadColors(BinaryPrimitives.ReadUInt64BigEndian(bits[^8..]), format == BlockFormat.Etc2Cutout, block);
            // Must come after ReadColors, because Write sets the opacity of each pixel to 255 and
            // would overwrite the values from here.
            if (format == BlockFormat.Etc2Alpha) ReadAlpha(BinaryPrimitives.ReadUInt64BigEndian(bits), block);
            var (left, top) = (i % across * Side, i / across * Side);
            for (var p = 0; p < Side * Side; p++)
            {
                // Pixels count down the columns: number 6 is in column 6 / 4 = 1 and row 6 % 4 =
                // 2.
                var (x, y) = (left + p / Side, top + p % Side);
                // Leaves out the pixels of edge blocks that lie beyond the picture.
                if (x < width && y < height) block.Slice(4 * p, 4).CopyTo(pixels.AsSpan(4 * (y * width + x)));
            }
        }
        return pixels;
    }

    private static void ReadColors(ulong bits, bool cutout, Span<byte> block)
    {
        // In Etc2 and Etc2Alpha this bit tells whether the second colour is a difference. In a
        // cutout it is always a difference, and the bit tells instead that the block has no holes.
        var flag = Part(bits, 33, 1) == 1;
        var holes = cutout && !flag;
        if (!cutout && !flag)
        {
            // Times 17 spreads four bits over the whole byte: 15 becomes 255.
            var first = new Rgb(Part(bits, 60, 4) * 17, Part(bits, 52, 4) * 17, Part(bits, 44, 4) * 17);
            var second = new Rgb(Part(bits, 56, 4) * 17, Part(bits, 48, 4) * 17, Part(bits, 40, 4) * 17);
            Halves(bits, first, second, holes: false, block);
            return;
        }
        // The second colour as a difference from the first. One that leaves its range marks another kind of block.
        var (r, g, b) = (Part(bits, 59, 5), Part(bits, 51, 5), Part(bits, 43, 5));
        var (r2, g2, b2) = (r + Signed(Part(bits, 56, 3)), g + Signed(Part(bits, 48, 3)), b + Signed(Part(bits, 40, 3)));
        // The order of the tests matters: once red is out of range, green and blue are not looked
        // at, as their bits then have another meaning. For example, red 30 with difference 3 gives
        // 33 and leads to OneAndThree.
        if (r2 is < 0 or > 31) OneAndThree(bits, holes, block);
        else if (g2 is < 0 or > 31) TwoPairs(bits, holes, block);
        else if (b2 is < 0 or > 31) Plane(bits, block);
        else Halves(bits, new(Five(r), Five(g), Five(b)), new(Five(r2), Five(g2), Five(b2)), holes, block);

        static int Signed(int three) => three >= 4 ? three - 8 : three;
        // Repeats the highest bits at the lower end, so that 31 becomes 248 + 7 = 255 and 0 stays
        // 0.
        static int Five(int five) => five << 3 | five >> 2;
    }

    /// <summary>Two colours, one for each half, in four shades.</summary>
    private static void Halves(ulong bits, Rgb first, Rgb second, bool holes, Span<byte> block)
    {
        var upright = Part(bits, 32, 1) == 0;
        for (var p = 0; p < Side * Side; p++)
        {
            // Upright halves are the left and right two columns, the others the upper and lower
            // two rows.
            var inSecond = (upright ? p / Side : p % Side) >= Side / 2;
            var (small, large) = _shades[Part(bits, inSecond ? 34 : 37, 3)];
            // With holes, choice 0 is the plain colour and choice 2 the hole, so only the large
            // shade is left for 1 and 3.
            if (holes) small = 0;
            var choice = Choice(bits, p);
            var shade = (choice & 1) == 0 ? small : large;
            Write(block, p, (inSecond ? second : first) + (choice >= 2 ? -shade : shade), holes && choice == 2);
        }
    }

    /// <summary>One colour, and another one in three shades.</summary>
    private static void OneAndThree(ulong bits, bool holes, Span<byte> block)
    {
        // Red is read in two pieces around bit 58. That bit and bits 61 to 63 carry no colour, as
        // they serve to push the sum in ReadColors out of range.
        var one = new Rgb((Part(bits, 59, 2) << 2 | Part(bits, 56, 2)) * 17, Part(bits, 52, 4) * 17, Part(bits, 48, 4) * 17);
        var other = new Rgb(Part(bits, 44, 4) * 17, Part(bits, 40, 4) * 17, Part(bits, 36, 4) * 17);
        var distance = _distances[Part(bits, 34, 2) << 1 | Part(bits, 32, 1)];
        // The position in the list is the pixel's choice, so the order must stay. With holes, the
        // third colour is never shown.
        Paint(bits, [one, other + distance, other, other + -distance], holes, block);
    }

    /// <summary>Two colours in two shades each.</summary>
    private static void TwoPairs(ulong bits, bool holes, Span<byte> block)
    {
        var one = new Rgb(Part(bits, 59, 4) * 17, (Part(bits, 56, 3) << 1 | Part(bits, 52, 1)) * 17, (Part(bits, 51, 1) << 3 | Part(bits, 47, 3)) * 17);
        var other = new Rgb(Part(bits, 43, 4) * 17, Part(bits, 39, 4) * 17, Part(bits, 35, 4) * 17);
        // The order of the two is the lowest bit of the distance.
        var distance = _distances[Part(bits, 34, 1) << 2 | Part(bits, 32, 1) << 1 | (one.Value >= other.Value ? 1 : 0)];
        Paint(bits, [one + distance, one + -distance, other + distance, other + -distance], holes, block);
    }

    /// <summary>A smooth run between three corners.</summary>
    private static void Plane(ulong bits, Span<byte> block)
    {
        var start = new Rgb(Six(Part(bits, 57, 6)), Seven(Part(bits, 56, 1) << 6 | Part(bits, 49, 6)),
            Six(Part(bits, 48, 1) << 5 | Part(bits, 43, 2) << 3 | Part(bits, 39, 3)));
        var right = new Rgb(Six(Part(bits, 34, 5) << 1 | Part(bits, 32, 1)), Seven(Part(bits, 25, 7)), Six(Part(bits, 19, 6)));
        var below = new Rgb(Six(Part(bits, 13, 6)), Seven(Part(bits, 6, 7)), Six(Part(bits, 0, 6)));
        for (var p = 0; p < Side * Side; p++)
        {
            var (x, y) = (p / Side, p % Side);
            Write(block, p, new(At(start.R, right.R, below.R), At(start.G, right.G, below.G), At(start.B, right.B, below.B)), hole: false);

            // The corners right and below lie at x = 4 and y = 4, just outside the block. Adding 2
            // before the division by 4 rounds: from 0 to 255 on the right, x = 3 and y = 0 give
            // (765 + 2) >> 2 = 191. Far from the start the result can be negative or above 255.
            int At(int start, int right, int below) => (x * (right - start) + y * (below - start) + 4 * start + 2) >> 2;
        }

        static int Six(int six) => six << 2 | six >> 4;
        static int Seven(int seven) => seven << 1 | seven >> 6;
    }

    private static void Paint(ulong bits, ReadOnlySpan<Rgb> colors, bool holes, Span<byte> block)
    {
        for (var p = 0; p < Side * Side; p++)
        {
            var choice = Choice(bits, p);
            Write(block, p, colors[choice], holes && choice == 2);
        }
    }

    private static void ReadAlpha(ulong bits, Span<byte> block)
    {
        var (middle, factor, steps) = (Part(bits, 56, 8), Part(bits, 52, 4), _alphaSteps[Part(bits, 48, 4)]);
        // Pixel 0 has the highest three of the 48 bits. With middle 128, factor 2 and step -15 the
        // opacity is 98. Only the fourth byte is written, the colours stay.
        for (var p = 0; p < Side * Side; p++) block[4 * p + 3] = Byte(middle + steps[Part(bits, 45 - 3 * p, 3)] * factor);
    }

    private static int Choice(ulong bits, int pixel) => Part(bits, 16 + pixel, 1) << 1 | Part(bits, pixel, 1);
    /// <summary>
    /// The subtraction comes before the &amp;, so the mask has as many ones as count says.
    /// </summary>
    private static int Part(ulong bits, int lowest, int count) => (int)(bits >> lowest) & (1 << count) - 1;
    private static byte Byte(int value) => (byte)Math.Clamp(value, 0, 255);

    private static void Write(Span<byte> block, int pixel, Rgb color, bool hole)
    {
        var target = block.Slice(4 * pixel, 4);
        // Clears the colour as well, so that nothing of the previous block stays in the shared
        // buffer.
        if (hole) target.Clear();
        else (target[0], target[1], target[2], target[3]) = (Byte(color.R), Byte(color.G), Byte(color.B), 255);
    }
}
