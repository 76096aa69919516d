/*
 * Reads each 8-byte colour block as one big-endian number and picks its fields by bit position.
 * Decode chooses the mode: two halves with base colours, or, if a colour sum overflows, the T
 * mode, the H mode or a gradient. The modes compute colours as Rgb values, which may leave 0 to
 * 255 until SetPixel clamps them. Pixel numbers run down the columns, and OffsetOf turns them into
 * the row order of the output.
 */
using System.Buffers.Binary;

namespace KivoChess.Core;

/// <summary>
/// Decodes ETC blocks of 4 x 4 pixels, made for phones: one or two base colours, and a brightness step for each pixel.
/// The second colour is stored as a difference from the first. If the sum is outside of the valid range, the block uses
/// one of the newer modes of ETC2. Pixels are numbered column by column, and bytes are big-endian.
/// </summary>
internal static class EtcBlock
{
    private static readonly int[,] _brightnessSteps =
    {
        { 2, 8 },
        { 5, 17 },
        { 9, 29 },
        { 13, 42 },
        { 18, 60 },
        { 24, 80 },
        { 33, 106 },
        { 47, 183 },
    };
    private static readonly int[] _distances = [3, 6, 11, 16, 23, 32, 41, 64];
    /// <summary>
    /// In each row, the last four steps mirror the first four, less 1: -15 becomes 14.
    /// </summary>
    private static readonly int[,] _alphaSteps =
    {
        { -3, -6, -9, -15, 2, 5, 8, 14 },
        { -3, -7, -10, -13, 2, 6, 9, 12 },
        { -2, -5, -8, -13, 1, 4, 7, 12 },
        { -2, -4, -6, -13, 1, 3, 5, 12 },
        { -3, -6, -8, -12, 2, 5, 7, 11 },
        { -3, -7, -9, -11, 2, 6, 8, 10 },
        { -4, -7, -8, -11, 3, 6, 7, 10 },
        { -3, -5, -8, -11, 2, 4, 7, 10 },
        { -2, -6, -8, -10, 1, 5, 7, 9 },
        { -2, -5, -8, -10, 1, 4, 7, 9 },
        { -2, -4, -8, -10, 1, 3, 7, 9 },
        { -2, -5, -7, -10, 1, 4, 6, 9 },
        { -3, -4, -7, -10, 2, 3, 6, 9 },
        { -1, -2, -3, -10, 0, 1, 2, 9 },
        { -4, -6, -8, -9, 3, 5, 7, 8 },
        { -3, -5, -7, -9, 2, 4, 6, 8 },
    };

    private readonly record struct Rgb(int Red, int Green, int Blue)
    {
        public static Rgb operator +(Rgb color, int step) =>
            new(color.Red + step, color.Green + step, color.Blue + step);

        public static Rgb operator -(Rgb color, int step) => color + -step;

        /// <summary>
        /// Multiplying by 17 repeats the four bits: 10 is 0xA and becomes 0xAA.
        /// </summary>
        public static Rgb From4Bits(int red, int green, int blue) => new(red * 17, green * 17, blue * 17);

        public static Rgb From5Bits(int red, int green, int blue) =>
            new(red << 3 | red >> 2, green << 3 | green >> 2, blue << 3 | blue >> 2);

        public static Rgb From676Bits(int red, int green, int blue) =>
            new(red << 2 | red >> 4, green << 1 | green >> 6, blue << 2 | blue >> 4);
    }

    public static void DecodeRgb(ReadOnlySpan<byte> block, Span<byte> rgba) =>
        Decode(block, rgba, withTransparentPixels: false);

    /// <summary>Decodes a block that can have fully transparent pixels.</summary>
    public static void DecodeRgbA1(ReadOnlySpan<byte> block, Span<byte> rgba) =>
        Decode(block, rgba, withTransparentPixels: true);

    public static void DecodeRgba(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        // The colour half must be decoded first, because SetPixel writes an alpha of 255.
        Decode(block[8..], rgba, withTransparentPixels: false);
        int start = block[0];
        int factor = block[1] >> 4;
        int table = block[1] & 15;
        ulong bits = BinaryPrimitives.ReadUInt64BigEndian(block);
        // The 3-bit indexes start at bit 45 for pixel 0 and end at bit 0 for pixel 15. A start of
        // 100, a factor of 2, table 0 and index 3 give 100 + 2 * -15 = 70. A factor of 0 gives all
        // pixels the start value.
        for (int pixel = 0; pixel < 16; pixel++)
            rgba[OffsetOf(pixel) + 3] = ToByte(start + factor * _alphaSteps[table, ReadBits(bits, 45 - 3 * pixel, 3)]);
    }

    private static void Decode(ReadOnlySpan<byte> block, Span<byte> rgba, bool withTransparentPixels)
    {
        ulong bits = BinaryPrimitives.ReadUInt64BigEndian(block);
        bool difference = ReadBits(bits, 33, 1) == 1;
        // In blocks that can have transparent pixels, bit 33 does not choose between two ways to
        // store the colours. It says whether the block is opaque, and the second colour is a
        // difference either way.
        bool holes = withTransparentPixels && !difference;
        if (!withTransparentPixels && !difference)
        {
            DecodeHalves(
                bits,
                rgba,
                holes,
                Rgb.From4Bits(ReadBits(bits, 60, 4), ReadBits(bits, 52, 4), ReadBits(bits, 44, 4)),
                Rgb.From4Bits(ReadBits(bits, 56, 4), ReadBits(bits, 48, 4), ReadBits(bits, 40, 4))
            );
            return;
        }

        int red = ReadBits(bits, 59, 5);
        int green = ReadBits(bits, 51, 5);
        int blue = ReadBits(bits, 43, 5);
        int red2 = red + ReadSigned3Bits(bits, 56);
        int green2 = green + ReadSigned3Bits(bits, 48);
        int blue2 = blue + ReadSigned3Bits(bits, 40);
        // The order of these checks matters. Once red is out of range, the green and blue bits
        // hold other data, so their sums mean nothing. The same applies to blue after green. A
        // gradient has no pixel indexes and thus no transparent pixels.
        if (red2 is < 0 or > 31)
            DecodeTMode(bits, rgba, holes);
        else if (green2 is < 0 or > 31)
            DecodeHMode(bits, rgba, holes);
        else if (blue2 is < 0 or > 31)
            DecodeGradient(bits, rgba);
        else
            DecodeHalves(bits, rgba, holes, Rgb.From5Bits(red, green, blue), Rgb.From5Bits(red2, green2, blue2));
    }

    // Decodes a block of two halves, side by side or one above the other, each with its own base colour and steps.
    private static void DecodeHalves(ulong bits, Span<byte> rgba, bool hasTransparentPixels, Rgb first, Rgb second)
    {
        bool above = ReadBits(bits, 32, 1) == 1;
        for (int pixel = 0; pixel < 16; pixel++)
        {
            // The pixel's row decides if the halves are above each other, otherwise its column.
            bool inSecond = (above ? pixel % 4 : pixel / 4) >= 2;
            int table = ReadBits(bits, inSecond ? 34 : 37, 3);
            int index = Index(bits, pixel);
            int step = _brightnessSteps[table, index & 1];
            // Index 2 means transparent here, so the small step could only brighten. Index 0
            // therefore gives the plain base colour, while 1 and 3 still add or subtract the large
            // step.
            if (hasTransparentPixels && index == 0)
                step = 0;
            SetPixel(
                rgba,
                pixel,
                (inSecond ? second : first) + (index < 2 ? step : -step),
                isTransparent: hasTransparentPixels && index == 2
            );
        }
    }

    // Decodes a block with one plain colour, and another one with a brighter and a darker variant.
    private static void DecodeTMode(ulong bits, Span<byte> rgba, bool hasTransparentPixels)
    {
        // Red is split around bit 58. That bit and bits 61 to 63 hold no colour, but take part in
        // the red sum that led to this mode.
        var first = Rgb.From4Bits(
            ReadBits(bits, 59, 2) << 2 | ReadBits(bits, 56, 2),
            ReadBits(bits, 52, 4),
            ReadBits(bits, 48, 4)
        );
        var second = Rgb.From4Bits(ReadBits(bits, 44, 4), ReadBits(bits, 40, 4), ReadBits(bits, 36, 4));
        // Skips bit 33, which Decode has already used to choose the mode.
        int distance = _distances[ReadBits(bits, 34, 2) << 1 | ReadBits(bits, 32, 1)];
        SetPixels(bits, rgba, hasTransparentPixels, [first, second + distance, second, second - distance]);
    }

    // Two colours, each with a brighter and a darker variant.
    private static void DecodeHMode(ulong bits, Span<byte> rgba, bool hasTransparentPixels)
    {
        (int red, int green, int blue) = (
            ReadBits(bits, 59, 4),
            ReadBits(bits, 56, 3) << 1 | ReadBits(bits, 52, 1),
            ReadBits(bits, 51, 1) << 3 | ReadBits(bits, 47, 3)
        );
        (int red2, int green2, int blue2) = (ReadBits(bits, 43, 4), ReadBits(bits, 39, 4), ReadBits(bits, 35, 4));
        // Each pixel colour is a base colour, with the same distance added or subtracted. The lowest bit of the
        // distance's index is not stored, but follows from the order of the base colours.
        int ordered = (red << 8 | green << 4 | blue) >= (red2 << 8 | green2 << 4 | blue2) ? 1 : 0;
        // If both stored bits are 1 and 0 and the first colour is greater or equal, the index is
        // binary 101, so the distance is 32.
        int distance = _distances[ReadBits(bits, 34, 1) << 2 | ReadBits(bits, 32, 1) << 1 | ordered];
        var first = Rgb.From4Bits(red, green, blue);
        var second = Rgb.From4Bits(red2, green2, blue2);
        SetPixels(
            bits,
            rgba,
            hasTransparentPixels,
            [first + distance, first - distance, second + distance, second - distance]
        );
    }

    // Interpolates between the colours of three corners.
    private static void DecodeGradient(ulong bits, Span<byte> rgba)
    {
        // The fields have gaps, because the bits between them take part in the sums that Decode
        // checks: red and green must stay in range, and blue must not.
        var start = Rgb.From676Bits(
            ReadBits(bits, 57, 6),
            ReadBits(bits, 56, 1) << 6 | ReadBits(bits, 49, 6),
            ReadBits(bits, 48, 1) << 5 | ReadBits(bits, 43, 2) << 3 | ReadBits(bits, 39, 3)
        );
        var right = Rgb.From676Bits(
            ReadBits(bits, 34, 5) << 1 | ReadBits(bits, 32, 1),
            ReadBits(bits, 25, 7),
            ReadBits(bits, 19, 6)
        );
        var below = Rgb.From676Bits(ReadBits(bits, 13, 6), ReadBits(bits, 6, 7), ReadBits(bits, 0, 6));
        for (int pixel = 0; pixel < 16; pixel++)
        {
            int x = pixel / 4;
            int y = pixel % 4;
            SetPixel(
                rgba,
                pixel,
                new Rgb(
                    At(start.Red, right.Red, below.Red),
                    At(start.Green, right.Green, below.Green),
                    At(start.Blue, right.Blue, below.Blue)
                )
            );
            // The colours across and down belong to x = 4 and y = 4, just outside of the block.
            // From 0 to 100 across, the pixel at x = 3, y = 0 gets (300 + 2) >> 2 = 75. At x = 3
            // and y = 3, the result can exceed 255, and SetPixel clamps it.
            int At(int from, int across, int down) => (x * (across - from) + y * (down - from) + 4 * from + 2) >> 2;
        }
    }

    /// <summary>
    /// The order of the four colours is part of the format, as the pixel index selects among them.
    /// With transparent pixels, the third colour is never shown.
    /// </summary>
    private static void SetPixels(ulong bits, Span<byte> rgba, bool hasTransparentPixels, ReadOnlySpan<Rgb> colors)
    {
        for (int pixel = 0; pixel < 16; pixel++)
        {
            int index = Index(bits, pixel);
            SetPixel(rgba, pixel, colors[index], isTransparent: hasTransparentPixels && index == 2);
        }
    }

    /// <summary>
    /// A transparent pixel also loses its colour: all four bytes become 0.
    /// </summary>
    private static void SetPixel(Span<byte> rgba, int pixel, Rgb color, bool isTransparent = false)
    {
        var place = rgba.Slice(OffsetOf(pixel), 4);
        if (isTransparent)
            place.Clear();
        else
        {
            place[0] = ToByte(color.Red);
            place[1] = ToByte(color.Green);
            place[2] = ToByte(color.Blue);
            place[3] = 255;
        }
    }

    /// <summary>
    /// Pixel 6 is in column 1 and row 2, so its bytes start at (2 * 4 + 1) * 4 = 36.
    /// </summary>
    private static int OffsetOf(int pixel) => (pixel % 4 * 4 + pixel / 4) * 4;

    /// <summary>
    /// The two bits of an index are 16 bits apart: the high bits of all pixels come before the low
    /// ones.
    /// </summary>
    private static int Index(ulong bits, int pixel) => ReadBits(bits, 16 + pixel, 1) << 1 | ReadBits(bits, pixel, 1);

    private static int ReadBits(ulong bits, int lowest, int count) => (int)(bits >> lowest) & ((1 << count) - 1);

    /// <summary>
    /// Flipping the sign bit and subtracting 4 maps 0 to 3 to themselves and 4 to 7 to -4 to -1.
    /// </summary>
    private static int ReadSigned3Bits(ulong bits, int lowest) => (ReadBits(bits, lowest, 3) ^ 4) - 4;

    private static byte ToByte(int value) => (byte)Math.Clamp(value, 0, 255);
}
