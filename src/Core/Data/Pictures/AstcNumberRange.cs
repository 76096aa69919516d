/*
 * Unpacks the packed numbers of ASTC blocks and scales them. Read works group by group: five
 * numbers share an 8-bit code if Base is 3, three share a 7-bit code if Base is 5, and with Base 1
 * each number is plain bits. It returns each number as its digit above its lower bits, the form
 * that ToColor and ToWeight expect. BitLength has to agree with the code lengths in Read, which
 * cuts off its input there.
 */
namespace KivoChess.Core;

/// <summary>
/// Reads numbers of a limited range, such as 0 to 11. Each number consists of <paramref name="Bits"/> lower bits and an
/// upper digit, which is less than <paramref name="Base"/>. The digits of several numbers are stored together as one
/// code.
/// </summary>
internal readonly record struct AstcNumberRange(int Bits, int Base)
{
    /// <summary>
    /// Ranges of 2, 3, 4, 5, 6, 8, 10, 12, 16, 20, 24, 32, 40, 48, 64, 80, 96, 128, 160, 192 and 256 values.
    /// </summary>
    public static readonly AstcNumberRange[] All =
    [
        new(1, 1),
        new(0, 3),
        new(2, 1),
        new(0, 5),
        new(1, 3),
        new(3, 1),
        new(1, 5),
        new(2, 3),
        new(4, 1),
        new(2, 5),
        new(3, 3),
        new(5, 1),
        new(3, 5),
        new(4, 3),
        new(6, 1),
        new(4, 5),
        new(5, 3),
        new(7, 1),
        new(5, 5),
        new(6, 3),
        new(8, 1),
    ];

    /// <summary>
    /// How many bits of the shared code follow the lower bits of each number. The running sums, 2,
    /// 4, 5, 7, 8 and 3, 5, 7, are what BitLength adds for incomplete groups.
    /// </summary>
    private static readonly int[] _tritCodeBits = [2, 2, 1, 2, 1];
    private static readonly int[] _quintCodeBits = [3, 2, 2];
    private static readonly int[] _noCodeBits = [0];

    /// <summary>Returns how many bits this count of numbers needs.</summary>
    public int BitLength(int count) =>
        count * Bits
        + Base switch
        {
            3 => (8 * count + 4) / 5,
            5 => (7 * count + 2) / 3,
            _ => 0,
        };

    /// <summary>
    /// Fills all of values. Their total length must stay below 128 bits, because a UInt128 shift by
    /// 128 counts as a shift by 0 and would leave an empty mask.
    /// </summary>
    public void Read(UInt128 bits, Span<int> values)
    {
        // Clears the bits after the last number, because they would be read as part of its code.
        var reader = new BlockBits(bits & ((UInt128.One << BitLength(values.Length)) - 1));
        int[] codeBits = Base switch
        {
            3 => _tritCodeBits,
            5 => _quintCodeBits,
            _ => _noCodeBits,
        };
        Span<int> own = stackalloc int[5];
        Span<int> digits = stackalloc int[5];
        digits.Clear();
        for (int start = 0; start < values.Length; start += codeBits.Length)
        {
            int code = 0;
            int codeLength = 0;
            for (int i = 0; i < codeBits.Length; i++)
            {
                own[i] = reader.Next(Bits);
                code |= reader.Next(codeBits[i]) << codeLength;
                codeLength += codeBits[i];
            }
            if (Base == 3)
                ReadTrits(code, digits);
            else if (Base == 5)
                ReadQuints(code, digits);
            // The last group can be incomplete. Its missing numbers were read as zeros and are
            // dropped here.
            for (int i = 0; i < codeBits.Length && start + i < values.Length; i++)
                values[start + i] = digits[i] << Bits | own[i];
        }
    }

    /// <summary>Scales a number of this range to 0 to 255.</summary>
    public int ToColor(int value)
    {
        if (Base == 1)
            return RepeatBits(value, 8);
        int high = (value & ((1 << Bits) - 1)) >> 1;
        // With Base 3 or 5, at least one lower bit is needed: the last case belongs to Base 5 with
        // 5 bits.
        var (offset, factor) = (Base, Bits) switch
        {
            (3, 1) => (0, 204),
            (3, 2) => (high * 0b100010110, 93),
            (3, 3) => (high * 0b10000101, 44),
            (3, 4) => (high * 0b1000001, 22),
            (3, 5) => (high << 5 | high >> 2, 11),
            (3, 6) => (high << 4 | high >> 4, 5),
            (5, 1) => (0, 113),
            (5, 2) => (high * 0b100001100, 54),
            (5, 3) => (high << 7 | high << 1 | high >> 1, 26),
            (5, 4) => (high << 6 | high >> 1, 13),
            _ => (high << 5 | high >> 3, 6),
        };
        // With Base 3 and 1 bit, number 2 gives 204 >> 2 = 51. Number 3 has the same digit but its
        // lowest bit is set: 204 ^ 511 = 307, and 307 >> 2 | 128 = 204, which is 255 - 51.
        return Unquantize(value, offset, factor, 0x1FF);
    }

    /// <summary>Scales a number of this range to 0 to 64.</summary>
    public int ToWeight(int value)
    {
        if (Bits == 0)
            return value * 64 / (Base - 1);
        int high = (value & ((1 << Bits) - 1)) >> 1;
        int weight = (Base, Bits) switch
        {
            (1, _) => RepeatBits(value, 6),
            (3, 1) => Unquantize(value, 0, 50, 0x7F),
            (3, 2) => Unquantize(value, high * 0b1000101, 23, 0x7F),
            (3, _) => Unquantize(value, high * 0b100001, 11, 0x7F),
            (_, 1) => Unquantize(value, 0, 28, 0x7F),
            _ => Unquantize(value, high * 0b1000010, 13, 0x7F),
        };
        // The scaled weights end at 63, so the upper half moves up by 1 to reach 64.
        return weight > 32 ? weight + 1 : weight;
    }

    /// <summary>
    /// Puts copies of the value side by side from the top and cuts the last one: 10011 becomes
    /// 10011100 in 8 bits.
    /// </summary>
    private int RepeatBits(int value, int length)
    {
        int result = 0;
        for (int shift = length - Bits; shift > -Bits; shift -= Bits)
            result |= shift >= 0 ? value << shift : value >> -shift;
        return result;
    }

    /// <summary>Scales a number. If its lowest bit is set, it counts down from the upper end of the range.</summary>
    private int Unquantize(int value, int offset, int factor, int mask)
    {
        int result = (value >> Bits) * factor + offset;
        int top = (mask + 1) >> 2;
        return (value & 1) == 0 ? result >> 2 : (result ^ mask) >> 2 | top;
    }

    /// <summary>
    /// Splits an 8-bit code into five digits of 0 to 2. Bit pairs that would give a digit of 3 mark
    /// that certain digits are 2 and that the other bits have moved. The binary code 10100110 has
    /// no such mark and gives 2, 1, 0, 1, 1.
    /// </summary>
    private static void ReadTrits(int code, Span<int> digits)
    {
        int rest = code & 31;
        if ((code >> 2 & 7) == 7)
        {
            rest = code >> 5 << 2 | code & 3;
            digits[3] = 2;
            digits[4] = 2;
        }
        else if ((code >> 5 & 3) == 3)
        {
            digits[3] = code >> 7;
            digits[4] = 2;
        }
        else
        {
            digits[3] = code >> 5 & 3;
            digits[4] = code >> 7;
        }

        if ((rest & 3) == 3)
        {
            digits[0] = UpTo2(rest >> 2);
            digits[1] = rest >> 4;
            digits[2] = 2;
        }
        else if ((rest >> 2 & 3) == 3)
        {
            digits[0] = rest & 3;
            digits[1] = 2;
            digits[2] = 2;
        }
        else
        {
            digits[0] = UpTo2(rest);
            digits[1] = rest >> 2 & 3;
            digits[2] = rest >> 4;
        }

        static int UpTo2(int bits) => (bits & 2) == 2 ? 2 : bits & 1;
    }

    /// <summary>
    /// Splits a 7-bit code into three digits of 0 to 4. The binary code 0100101 gives 0, 4, 1: its
    /// lowest three bits are 5, which marks the second digit as 4.
    /// </summary>
    private static void ReadQuints(int code, Span<int> digits)
    {
        int rest = code & 31;
        bool special = (code >> 1 & 3) == 3;
        if (special && code >> 5 == 0)
        {
            digits[0] = 4;
            digits[1] = 4;
            digits[2] = (code & 1) == 1 ? 4 : code >> 3 & 3;
            return;
        }
        if (special)
        {
            // Bits 5 and 6 are not both 0 here, so their inverse is at most 2. This keeps the
            // lowest three bits of rest at 5 or less, as the last step needs.
            rest = code & 0b11000 | (~code >> 5 & 3) << 1 | code & 1;
            digits[2] = 4;
        }
        else
            digits[2] = code >> 5;
        (digits[0], digits[1]) = (rest & 7) == 5 ? (rest >> 3, 4) : (rest & 7, rest >> 3);
    }
}
