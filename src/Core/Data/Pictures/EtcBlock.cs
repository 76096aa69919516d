using System.Buffers.Binary;

namespace KivoChess.Core;

/// <summary>
/// Blocks of 4 x 4 pixels as phones pack them: a base colour or two, and for each pixel a step brighter or darker.
/// The newer modes hide in base colours whose difference leaves the range of a colour, which the older format never writes.
/// Pixels are numbered down the columns, and bits from the highest byte.
/// </summary>
internal static class EtcBlock
{
    private static readonly int[,] _steps = { { 2, 8 }, { 5, 17 }, { 9, 29 }, { 13, 42 }, { 18, 60 }, { 24, 80 }, { 33, 106 }, { 47, 183 } };
    private static readonly int[] _distances = [3, 6, 11, 16, 23, 32, 41, 64];
    private static readonly int[,] _alphaSteps =
    {
        { -3, -6, -9, -15, 2, 5, 8, 14 }, { -3, -7, -10, -13, 2, 6, 9, 12 }, { -2, -5, -8, -13, 1, 4, 7, 12 }, { -2, -4, -6, -13, 1, 3, 5, 12 },
        { -3, -6, -8, -12, 2, 5, 7, 11 }, { -3, -7, -9, -11, 2, 6, 8, 10 }, { -4, -7, -8, -11, 3, 6, 7, 10 }, { -3, -5, -8, -11, 2, 4, 7, 10 },
        { -2, -6, -8, -10, 1, 5, 7, 9 }, { -2, -5, -8, -10, 1, 4, 7, 9 }, { -2, -4, -8, -10, 1, 3, 7, 9 }, { -2, -5, -7, -10, 1, 4, 6, 9 },
        { -3, -4, -7, -10, 2, 3, 6, 9 }, { -1, -2, -3, -10, 0, 1, 2, 9 }, { -4, -6, -8, -9, 3, 5, 7, 8 }, { -3, -5, -7, -9, 2, 4, 6, 8 },
    };

    private readonly record struct Rgb(int Red, int Green, int Blue)
    {
        public static Rgb operator +(Rgb color, int step) => new(color.Red + step, color.Green + step, color.Blue + step);
        public static Rgb operator -(Rgb color, int step) => color + -step;

        public static Rgb From4Bits(int red, int green, int blue) => new(red * 17, green * 17, blue * 17);
        public static Rgb From5Bits(int red, int green, int blue) => new(red << 3 | red >> 2, green << 3 | green >> 2, blue << 3 | blue >> 2);
        public static Rgb From676Bits(int red, int green, int blue) => new(red << 2 | red >> 4, green << 1 | green >> 6, blue << 2 | blue >> 4);
    }

    public static void DecodeRgb(ReadOnlySpan<byte> block, Span<byte> rgba) => Decode(block, rgba, cutOut: false);

    /// <summary>With pixels that are cut out: the bit that chose between the two older modes says whether there are any.</summary>
    public static void DecodeRgbA1(ReadOnlySpan<byte> block, Span<byte> rgba) => Decode(block, rgba, cutOut: true);

    public static void DecodeRgba(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        Decode(block[8..], rgba, cutOut: false);
        int start = block[0], factor = block[1] >> 4, table = block[1] & 15;
        ulong bits = BinaryPrimitives.ReadUInt64BigEndian(block);
        for (int pixel = 0; pixel < 16; pixel++)
            rgba[Place(pixel) + 3] = Byte(start + factor * _alphaSteps[table, Bits(bits, 45 - 3 * pixel, 3)]);
    }

    private static void Decode(ReadOnlySpan<byte> block, Span<byte> rgba, bool cutOut)
    {
        ulong bits = BinaryPrimitives.ReadUInt64BigEndian(block);
        bool difference = Bits(bits, 33, 1) == 1;
        bool holes = cutOut && !difference;
        if (!cutOut && !difference)
        {
            DecodeHalves(bits, rgba, holes,
                Rgb.From4Bits(Bits(bits, 60, 4), Bits(bits, 52, 4), Bits(bits, 44, 4)),
                Rgb.From4Bits(Bits(bits, 56, 4), Bits(bits, 48, 4), Bits(bits, 40, 4)));
            return;
        }

        int red = Bits(bits, 59, 5), green = Bits(bits, 51, 5), blue = Bits(bits, 43, 5);
        int red2 = red + Signed3(bits, 56), green2 = green + Signed3(bits, 48), blue2 = blue + Signed3(bits, 40);
        if (red2 is < 0 or > 31)
            DecodeOneAndThree(bits, rgba, holes);
        else if (green2 is < 0 or > 31)
            DecodeTwoAndTwo(bits, rgba, holes);
        else if (blue2 is < 0 or > 31)
            DecodeSlope(bits, rgba);
        else
            DecodeHalves(bits, rgba, holes, Rgb.From5Bits(red, green, blue), Rgb.From5Bits(red2, green2, blue2));
    }

    // Two halves, side by side or one above the other, each with its base colour and its own steps.
    private static void DecodeHalves(ulong bits, Span<byte> rgba, bool holes, Rgb first, Rgb second)
    {
        bool above = Bits(bits, 32, 1) == 1;
        for (int pixel = 0; pixel < 16; pixel++)
        {
            bool inSecond = (above ? pixel % 4 : pixel / 4) >= 2;
            int table = Bits(bits, inSecond ? 34 : 37, 3), index = Index(bits, pixel);
            int step = _steps[table, index & 1];
            if (holes && index == 0)
                step = 0;
            Set(rgba, pixel, (inSecond ? second : first) + (index < 2 ? step : -step), hole: holes && index == 2);
        }
    }

    // One colour alone, and another one with a brighter and a darker neighbour.
    private static void DecodeOneAndThree(ulong bits, Span<byte> rgba, bool holes)
    {
        var first = Rgb.From4Bits(Bits(bits, 59, 2) << 2 | Bits(bits, 56, 2), Bits(bits, 52, 4), Bits(bits, 48, 4));
        var second = Rgb.From4Bits(Bits(bits, 44, 4), Bits(bits, 40, 4), Bits(bits, 36, 4));
        int distance = _distances[Bits(bits, 34, 2) << 1 | Bits(bits, 32, 1)];
        SetAll(bits, rgba, holes, [first, second + distance, second, second - distance]);
    }

    // Two colours, each brighter and darker.
    private static void DecodeTwoAndTwo(ulong bits, Span<byte> rgba, bool holes)
    {
        (int red, int green, int blue) = (Bits(bits, 59, 4), Bits(bits, 56, 3) << 1 | Bits(bits, 52, 1), Bits(bits, 51, 1) << 3 | Bits(bits, 47, 3));
        (int red2, int green2, int blue2) = (Bits(bits, 43, 4), Bits(bits, 39, 4), Bits(bits, 35, 4));
        // The last bit of the distance is not stored: the order of the colours tells it.
        int ordered = (red << 8 | green << 4 | blue) >= (red2 << 8 | green2 << 4 | blue2) ? 1 : 0;
        int distance = _distances[Bits(bits, 34, 1) << 2 | Bits(bits, 32, 1) << 1 | ordered];
        var first = Rgb.From4Bits(red, green, blue);
        var second = Rgb.From4Bits(red2, green2, blue2);
        SetAll(bits, rgba, holes, [first + distance, first - distance, second + distance, second - distance]);
    }

    // Colours at three corners, and everything between them.
    private static void DecodeSlope(ulong bits, Span<byte> rgba)
    {
        var start = Rgb.From676Bits(
            Bits(bits, 57, 6), Bits(bits, 56, 1) << 6 | Bits(bits, 49, 6), Bits(bits, 48, 1) << 5 | Bits(bits, 43, 2) << 3 | Bits(bits, 39, 3));
        var right = Rgb.From676Bits(Bits(bits, 34, 5) << 1 | Bits(bits, 32, 1), Bits(bits, 25, 7), Bits(bits, 19, 6));
        var below = Rgb.From676Bits(Bits(bits, 13, 6), Bits(bits, 6, 7), Bits(bits, 0, 6));
        for (int pixel = 0; pixel < 16; pixel++)
        {
            int x = pixel / 4, y = pixel % 4;
            Set(rgba, pixel, new Rgb(At(start.Red, right.Red, below.Red), At(start.Green, right.Green, below.Green), At(start.Blue, right.Blue, below.Blue)));
            int At(int from, int across, int down) => (x * (across - from) + y * (down - from) + 4 * from + 2) >> 2;
        }
    }

    private static void SetAll(ulong bits, Span<byte> rgba, bool holes, ReadOnlySpan<Rgb> colors)
    {
        for (int pixel = 0; pixel < 16; pixel++)
        {
            int index = Index(bits, pixel);
            Set(rgba, pixel, colors[index], hole: holes && index == 2);
        }
    }

    private static void Set(Span<byte> rgba, int pixel, Rgb color, bool hole = false)
    {
        var place = rgba.Slice(Place(pixel), 4);
        if (hole)
            place.Clear();
        else
            (place[0], place[1], place[2], place[3]) = (Byte(color.Red), Byte(color.Green), Byte(color.Blue), 255);
    }

    private static int Place(int pixel) => (pixel % 4 * 4 + pixel / 4) * 4;

    private static int Index(ulong bits, int pixel) => Bits(bits, 16 + pixel, 1) << 1 | Bits(bits, pixel, 1);

    private static int Bits(ulong bits, int lowest, int count) => (int)(bits >> lowest) & ((1 << count) - 1);

    private static int Signed3(ulong bits, int lowest) => (Bits(bits, lowest, 3) ^ 4) - 4;

    private static byte Byte(int value) => (byte)Math.Clamp(value, 0, 255);
}
