namespace KivoChess.Core;

/// <summary>
/// Decodes BC7 blocks: 4 x 4 pixels in 128 bits, in one of eight modes. The pixels are divided into up to three sets
/// with two end colours each. Every pixel is a blend of these two, in some modes with a separate weight for alpha.
/// </summary>
internal static class Bc7Block
{
    private readonly record struct Mode(
        int Sets,
        int PartitionBits,
        int RotationBits,
        int SelectorBits,
        int ColorBits,
        int AlphaBits,
        int OwnLowBits,
        int SharedLowBits,
        int StepBits,
        int SecondStepBits
    );

    private static readonly Mode[] _modes =
    [
        new(3, 4, 0, 0, 4, 0, 1, 0, 3, 0),
        new(2, 6, 0, 0, 6, 0, 0, 1, 3, 0),
        new(3, 6, 0, 0, 5, 0, 0, 0, 2, 0),
        new(2, 6, 0, 0, 7, 0, 1, 0, 2, 0),
        new(1, 0, 2, 1, 5, 6, 0, 0, 2, 3),
        new(1, 0, 2, 0, 7, 8, 0, 0, 2, 2),
        new(1, 0, 0, 0, 7, 7, 1, 0, 4, 0),
        new(2, 6, 0, 0, 5, 5, 1, 0, 2, 0),
    ];

    private static readonly int[][] _weights =
    [
        [],
        [],
        [0, 21, 43, 64],
        [0, 9, 18, 27, 37, 46, 55, 64],
        [0, 4, 9, 13, 17, 21, 26, 30, 34, 38, 43, 47, 51, 55, 60, 64],
    ];

    // For each pattern, the set to which each pixel belongs: one bit for each pixel, starting with the lowest.
    private static readonly ushort[] _patternsOfTwoSets =
    [
        0xCCCC,
        0x8888,
        0xEEEE,
        0xECC8,
        0xC880,
        0xFEEC,
        0xFEC8,
        0xEC80,
        0xC800,
        0xFFEC,
        0xFE80,
        0xE800,
        0xFFE8,
        0xFF00,
        0xFFF0,
        0xF000,
        0xF710,
        0x008E,
        0x7100,
        0x08CE,
        0x008C,
        0x7310,
        0x3100,
        0x8CCE,
        0x088C,
        0x3110,
        0x6666,
        0x366C,
        0x17E8,
        0x0FF0,
        0x718E,
        0x399C,
        0xAAAA,
        0xF0F0,
        0x5A5A,
        0x33CC,
        0x3C3C,
        0x55AA,
        0x9696,
        0xA55A,
        0x73CE,
        0x13C8,
        0x324C,
        0x3BDC,
        0x6996,
        0xC33C,
        0x9966,
        0x0660,
        0x0272,
        0x04E4,
        0x4E40,
        0x2720,
        0xC936,
        0x936C,
        0x39C6,
        0x639C,
        0x9336,
        0x9CC6,
        0x817E,
        0xE718,
        0xCCF0,
        0x0FCC,
        0x7744,
        0xEE22,
    ];

    // For each pattern, the set to which each pixel belongs: two bits for each pixel.
    private static readonly uint[] _patternsOfThreeSets =
    [
        0xAA685050,
        0x6A5A5040,
        0x5A5A4200,
        0x5450A0A8,
        0xA5A50000,
        0xA0A05050,
        0x5555A0A0,
        0x5A5A5050,
        0xAA550000,
        0xAA555500,
        0xAAAA5500,
        0x90909090,
        0x94949494,
        0xA4A4A4A4,
        0xA9A59450,
        0x2A0A4250,
        0xA5945040,
        0x0A425054,
        0xA5A5A500,
        0x55A0A0A0,
        0xA8A85454,
        0x6A6A4040,
        0xA4A45000,
        0x1A1A0500,
        0x0050A4A4,
        0xAAA59090,
        0x14696914,
        0x69691400,
        0xA08585A0,
        0xAA821414,
        0x50A4A450,
        0x6A5A0200,
        0xA9A58000,
        0x5090A0A8,
        0xA8A09050,
        0x24242424,
        0x00AA5500,
        0x24924924,
        0x24499224,
        0x50A50A50,
        0x500AA550,
        0xAAAA4444,
        0x66660000,
        0xA5A0A5A0,
        0x50A050A0,
        0x69286928,
        0x44AAAA44,
        0x66666600,
        0xAA444444,
        0x54A854A8,
        0x95809580,
        0x96969600,
        0xA85454A8,
        0x80959580,
        0xAA141414,
        0x96960000,
        0xAAAA1414,
        0xA05050A0,
        0xA0A5A5A0,
        0x96000000,
        0x40804080,
        0xA9A8A9A8,
        0xAAAAAA44,
        0x2A4A5254,
    ];

    // In each set, one pixel's weight is stored without its highest bit. In the first set, this is pixel 0. For the
    // other sets, each of these texts has one hexadecimal digit for each pattern: the number of that pixel.
    private const string SecondAnchorOfTwo = "FFFFFFFFFFFFFFFFF282288F28228822FF6828FF28222FF66268FF22FFFFF22F";
    private const string SecondAnchorOfThree = "33FF83FF88666533338F336A588685FF8F356A8FF3F5FFFF3F55585A5A8DFC33";
    private const string ThirdAnchorOfThree = "F883FF38FFFFFFF8F8F3F8F83F6AFFA8F3FAA89A6F8F3668F3FFFFFFFFFF3FF8";

    public static void Decode(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        int number = System.Numerics.BitOperations.TrailingZeroCount(block[0] | 0x100);
        if (number == _modes.Length)
            throw new InvalidDataException("A block of the picture has an unknown mode.");
        var mode = _modes[number];
        var bits = new BlockBits(block);
        bits.Next(number + 1);
        int partition = bits.Next(mode.PartitionBits);
        int rotation = bits.Next(mode.RotationBits);
        bool colorTakesSecond = bits.Next(mode.SelectorBits) == 1;

        Span<int> ends = stackalloc int[3 * 2 * 4];
        ReadEndpoints(ref bits, mode, ends[..(mode.Sets * 8)]);

        Span<int> first = stackalloc int[16];
        Span<int> second = stackalloc int[16];
        ReadWeights(ref bits, mode.StepBits, mode.Sets, partition, first);
        if (mode.SecondStepBits > 0)
            ReadWeights(ref bits, mode.SecondStepBits, 1, 0, second);
        else
            first.CopyTo(second);
        var colorSteps = colorTakesSecond ? second : first;
        var alphaSteps = colorTakesSecond ? first : second;

        for (int pixel = 0; pixel < 16; pixel++)
        {
            var set = ends.Slice(SetOf(pixel, mode.Sets, partition) * 8, 8);
            var color = rgba.Slice(pixel * 4, 4);
            for (int channel = 0; channel < 4; channel++)
            {
                int weight = (channel < 3 ? colorSteps : alphaSteps)[pixel];
                color[channel] = (byte)(((64 - weight) * set[channel] + weight * set[4 + channel] + 32) >> 6);
            }
            if (rotation > 0)
                (color[rotation - 1], color[3]) = (color[3], color[rotation - 1]);
        }
    }

    // End colours are stored channel by channel. In some modes, their lowest bits follow at the end, one for each
    // colour or one for each set of pixels.
    private static void ReadEndpoints(ref BlockBits bits, Mode mode, Span<int> endpoints)
    {
        for (int channel = 0; channel < 4; channel++)
        {
            for (int end = channel; end < endpoints.Length; end += 4)
                endpoints[end] = bits.Next(channel < 3 ? mode.ColorBits : mode.AlphaBits);
        }

        int lowBits = mode.OwnLowBits + mode.SharedLowBits;
        int low = 0;
        for (int i = 0; i < endpoints.Length; i++)
        {
            if (lowBits > 0 && i % (mode.SharedLowBits > 0 ? 8 : 4) == 0)
                low = bits.Next(1);
            int count = (i % 4 < 3 ? mode.ColorBits : mode.AlphaBits) + lowBits;
            int value = (endpoints[i] << lowBits | low) << (8 - count);
            endpoints[i] = i % 4 == 3 && mode.AlphaBits == 0 ? 255 : value | value >> count;
        }
    }

    private static void ReadWeights(ref BlockBits bits, int count, int sets, int partition, Span<int> weights)
    {
        int second = sets == 1 ? 0 : Digit((sets == 2 ? SecondAnchorOfTwo : SecondAnchorOfThree)[partition]);
        int third = sets < 3 ? 0 : Digit(ThirdAnchorOfThree[partition]);
        for (int pixel = 0; pixel < 16; pixel++)
            weights[pixel] = _weights[count][
                bits.Next(pixel == 0 || pixel == second || pixel == third ? count - 1 : count)
            ];

        static int Digit(char digit) => char.IsAsciiDigit(digit) ? digit - '0' : digit - 'A' + 10;
    }

    private static int SetOf(int pixel, int sets, int partition) =>
        sets switch
        {
            1 => 0,
            2 => _patternsOfTwoSets[partition] >> pixel & 1,
            _ => (int)(_patternsOfThreeSets[partition] >> (2 * pixel)) & 3,
        };
}
