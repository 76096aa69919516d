/*
 * Turns one 16-byte block into RGBA bytes. Fields are read from both ends: the header and end
 * colours upwards from bit 0, the weights downwards from bit 127, with a few extra fields just
 * below the weights. Decoding therefore has to follow a fixed order, since each step moves the
 * read position or the upper limit that the next one relies on. Once weights and end colours are
 * known, each pixel finds its set, interpolates its weight and blends. Impossible combinations
 * throw InvalidDataException.
 */
using System.Buffers.Binary;

namespace KivoChess.Core;

/// <summary>
/// Decodes ASTC blocks, which store 4 x 4 to 12 x 12 pixels in 128 bits. The pixels are divided into up to four sets
/// ("partitions") with two end colours each. Every pixel is a blend of these two. Its weight is interpolated from a
/// coarser grid.
/// </summary>
internal sealed class AstcBlock(int width, int height)
{
    private const int SolidColorMode = 0x1FC;
    private const int MaxWeights = 64;

    private readonly record struct WeightGrid(int Width, int Height, int Range, bool TwoPlanes)
    {
        /// <summary>
        /// With two planes, each grid point has two weights, stored next to each other.
        /// </summary>
        public int WeightCount => Width * Height * (TwoPlanes ? 2 : 1);
    }

    /// <summary>
    /// The output is written row by row, four bytes for each pixel, so rgba needs at least width *
    /// height * 4 bytes.
    /// </summary>
    public void Decode(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        var bits = new BlockBits(block);
        int mode = bits.Next(11);
        // This test has to come first: ReadWeightGrid would reject the mode 0x1FC as damaged.
        if ((mode & 0x1FF) == SolidColorMode)
        {
            FillWithSolidColor(block, rgba);
            return;
        }

        var grid = ReadWeightGrid(mode);
        var weightRange = AstcNumberRange.All[grid.Range];
        int weightBits = weightRange.BitLength(grid.WeightCount);
        int parts = bits.Next(2) + 1;
        // These limits also bound the stack allocation below to 64 weights and keep the grid from
        // being finer than the pixels.
        if (
            grid.Width > width
            || grid.Height > height
            || grid.WeightCount > MaxWeights
            || weightBits is < 24 or > 96
            || (grid.TwoPlanes && parts == 4)
        )
            throw DamagedBlock();

        // Weights are stored backwards from the end of the block.
        Span<int> weights = stackalloc int[grid.WeightCount];
        // After the reversal, bit 127 is bit 0, so the weights can be read upwards like other
        // numbers.
        weightRange.Read(ReverseBits(BinaryPrimitives.ReadUInt128LittleEndian(block)), weights);
        for (int i = 0; i < weights.Length; i++)
            weights[i] = weightRange.ToWeight(weights[i]);

        // First bit that belongs to the weights. Optional fields are taken from just below it,
        // each lowering it: with 48 weight bits it is 80, and a second channel then uses bits 78
        // and 79.
        int end = 128 - weightBits;
        int partition = parts > 1 ? bits.Next(10) : 0;
        Span<int> kinds = stackalloc int[parts];
        ReadEndpointModes(ref bits, kinds, ref end);
        // -1 matches no channel, so with a single plane all four use the first weight.
        int secondChannel = -1;
        if (grid.TwoPlanes)
            secondChannel = bits.At(end -= 2, 2);
        Span<int> ends = stackalloc int[parts * 8];
        // The colour numbers fill the gap between the header and the lowered end. They start at
        // bit 17 with one set and at bit 29 with more.
        ReadEndpoints(
            BinaryPrimitives.ReadUInt128LittleEndian(block) >> bits.Position,
            end - bits.Position,
            kinds,
            ends
        );

        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                int first = WeightAt(weights, grid, x, y, plane: 0);
                int second = grid.TwoPlanes ? WeightAt(weights, grid, x, y, plane: 1) : 0;
                var pair = ends.Slice(PartitionOf(x, y, partition, parts) * 8, 8);
                for (int channel = 0; channel < 4; channel++)
                {
                    // Multiplying by 257 widens 255 to 65535. The two shares add up to 64, so the
                    // shift by 14 removes 6 bits for them and 8 for the precision. Blending 0 and
                    // 255 with weight 32 gives 2097152 >> 14 = 128.
                    int weight = channel == secondChannel ? second : first;
                    // Blends with 16 bits for each channel and uses the upper 8.
                    rgba[(y * width + x) * 4 + channel] = (byte)(
                        (pair[channel] * 257 * (64 - weight) + pair[channel + 4] * 257 * weight + 32) >> 14
                    );
                }
            }
        }
    }

    private static InvalidDataException DamagedBlock() => new("A block of the picture is damaged.");

    private void FillWithSolidColor(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        if ((block[1] & 2) != 0)
            throw new InvalidDataException(
                "A block of the picture has colours brighter than white, which are not supported."
            );
        // The block also stores the area of the image that has this single colour. Decoding does not need the area, but
        // an impossible one means that the block is damaged.
        var bits = new BlockBits(block);
        int left = bits.At(12, 13);
        int right = bits.At(25, 13);
        int top = bits.At(38, 13);
        int bottom = bits.At(51, 13);
        // All ones in the four fields means that no area is given, which is valid.
        if ((left & right & top & bottom) != 0x1FFF && (left >= right || top >= bottom))
            throw DamagedBlock();
        // Bytes 8 to 15 hold four 16-bit channels, low byte first. Bytes 9, 11, 13 and 15 are the
        // upper halves.
        for (int i = 0; i < width * height * 4; i++)
            rgba[i] = block[9 + i % 4 * 2];
    }

    /// <summary>
    /// Unpacks the 11 mode bits, whose layout depends on the lowest four and, if the lowest two are
    /// 0, on b. Example: 0x53 has a = 2, b = 0 and range 7, which gives a 4 x 4 grid with one plane
    /// and index 5 in AstcNumberRange.All.
    /// </summary>
    private static WeightGrid ReadWeightGrid(int mode)
    {
        int a = mode >> 5 & 3;
        int b = mode >> 7 & 3;
        int range = mode >> 4 & 1;
        bool fine = (mode >> 9 & 1) == 1;
        bool twoPlanes = (mode >> 10 & 1) == 1;
        int columns;
        int rows;
        if ((mode & 3) != 0)
        {
            range |= (mode & 3) << 1;
            (columns, rows) = (mode >> 2 & 3) switch
            {
                0 => (b + 4, a + 2),
                1 => (b + 8, a + 2),
                2 => (a + 2, b + 8),
                _ => b < 2 ? (a + 2, b + 6) : (b, a + 2),
            };
        }
        else
        {
            range |= (mode >> 2 & 3) << 1;
            (columns, rows) = b switch
            {
                0 => (12, a + 2),
                1 => (a + 2, 12),
                2 => (a + 6, (mode >> 9) + 6),
                _ => a switch
                {
                    0 => (6, 10),
                    1 => (10, 6),
                    _ => throw DamagedBlock(),
                },
            };
            if (b == 2)
            {
                // In this layout bits 9 and 10 hold the number of rows, so they must not count as
                // flags too.
                fine = false;
                twoPlanes = false;
            }
        }
        // Ranges 2 to 7 become index 0 to 5, or 6 to 11 if fine.
        return range < 2 ? throw DamagedBlock() : new(columns, rows, range - 2 + (fine ? 6 : 0), twoPlanes);
    }

    // Reads the mode in which each set of pixels stores its end colours. If the sets have different modes, some of the
    // bits are in another part of the block.
    private static void ReadEndpointModes(ref BlockBits bits, Span<int> modes, ref int end)
    {
        int group = modes.Length > 1 ? bits.Next(2) : 0;
        if (group == 0)
        {
            modes.Fill(bits.Next(4));
            return;
        }
        // Each set needs three bits, and four of them are in the header. That leaves 2, 5 or 8
        // bits below the weights for two, three or four sets.
        int more = 3 * modes.Length - 4;
        int all = bits.Next(4) | bits.At(end -= more, more) << 4;
        // The first bits, one for each set, choose between two neighbouring groups of four modes;
        // two bits for each set then select the mode. With two sets, group 1 and all = 38 (binary
        // 100110), the modes are 1 and 6.
        for (int i = 0; i < modes.Length; i++)
            modes[i] = (group - 1 + (all >> i & 1)) * 4 + (all >> (modes.Length + 2 * i) & 3);
    }

    // End colours are stored with the highest precision that fits into the remaining bits.
    private static void ReadEndpoints(UInt128 bits, int length, ReadOnlySpan<int> modes, Span<int> endpoints)
    {
        int count = 0;
        foreach (int kind in modes)
            count += AstcEndpoints.Count(kind);
        // Takes the last range whose numbers still fit. If none does, the index is -1, which the
        // next check rejects together with more than 18 numbers.
        int range = Array.FindLastIndex(AstcNumberRange.All, range => range.BitLength(count) <= length);
        if (count > 18 || range < 4)
            throw DamagedBlock();

        Span<int> values = stackalloc int[count];
        AstcNumberRange.All[range].Read(bits, values);
        for (int i = 0; i < count; i++)
            values[i] = AstcNumberRange.All[range].ToColor(values[i]);
        for (int part = 0; part < modes.Length; part++)
        {
            int used = AstcEndpoints.Count(modes[part]);
            AstcEndpoints.Read(modes[part], values[..used], endpoints[(part * 8)..]);
            values = values[used..];
        }
    }

    private int WeightAt(ReadOnlySpan<int> weights, WeightGrid grid, int x, int y, int plane)
    {
        // Position of the pixel in the grid of weights, in sixteenths of a cell.
        int across = (Step(width) * x * (grid.Width - 1) + 32) >> 6;
        int down = (Step(height) * y * (grid.Height - 1) + 32) >> 6;
        int left = across >> 4;
        int top = down >> 4;
        int toRight = across & 15;
        int toBottom = down & 15;
        // The four shares add up to 16, and the 8 in the sum rounds. With 8 pixels across 4
        // columns, x = 3 gives across = 21: in the top row, 11 parts of column 1 and 5 of column
        // 2.
        int both = (toRight * toBottom + 8) >> 4;
        int planes = grid.TwoPlanes ? 2 : 1;
        int at = (top * grid.Width + left) * planes + plane;
        int next = grid.Width * planes;
        int sum = weights[at] * (16 - toRight - toBottom + both) + 8;
        // The last pixel lies exactly on the last column or row, where the remainder is 0. Without
        // these conditions, the neighbour would be read from outside the grid.
        if (toRight > 0)
            sum += weights[at + planes] * (toRight - both);
        if (toBottom > 0)
            sum += weights[at + next] * (toBottom - both);
        if (both > 0)
            sum += weights[at + next + planes] * both;
        return sum >> 4;

        static int Step(int side) => (1024 + side / 2) / (side - 1);
    }

    /// <summary>
    /// Returns the set to which a pixel belongs. ASTC computes the sets from the number of a pattern.
    /// </summary>
    private int PartitionOf(int x, int y, int pattern, int partitionCount)
    {
        if (partitionCount == 1)
            return 0;
        if (width * height < 31)
        {
            // Blocks of fewer than 31 pixels double the coordinates, so the pattern changes twice
            // as fast across them.
            x = x * 2;
            y = y * 2;
        }
        uint noise = Shuffle((uint)(pattern + (partitionCount - 1) * 1024));
        int one = (pattern & 2) != 0 ? 4 : 5;
        int other = partitionCount == 3 ? 6 : 5;
        var (even, odd) = (pattern & 1) != 0 ? (one, other) : (other, one);

        int first = Line(0, 14);
        int second = Line(8, 10);
        // Sets that are not in use stay 0 and lose every tie to a lower number, so the result is
        // below partitionCount.
        int third = partitionCount > 2 ? Line(16, 6) : 0;
        int fourth = partitionCount > 3 ? Line(24, 2) : 0;
        if (first >= second && first >= third && first >= fourth)
            return 0;
        if (second >= third && second >= fourth)
            return 1;
        return third >= fourth ? 2 : 3;

        // The mask applies to the whole sum, because & binds more weakly than +. Each set gets a
        // value from 0 to 63, and the largest wins.
        int Line(int bit, int offset) =>
            (int)(Square(bit) >> even) * x + (int)(Square(bit + 4) >> odd) * y + (int)(noise >> offset) & 63;
        uint Square(int bit) => (noise >> bit & 15) * (noise >> bit & 15);
    }

    /// <summary>
    /// Relies on uint arithmetic that wraps on overflow. The constants and the order of steps
    /// determine the patterns, so any change would assign pixels to other sets.
    /// </summary>
    private static uint Shuffle(uint number)
    {
        number ^= number >> 15;
        number *= 0xEEDE0891;
        number ^= number >> 5;
        number += number << 16;
        number ^= number >> 7;
        number ^= number >> 3;
        number ^= number << 6;
        return number ^ number >> 17;
    }

    private static UInt128 ReverseBits(UInt128 bits)
    {
        UInt128 result = 0;
        for (int i = 0; i < 128; i++, bits >>= 1)
            result = result << 1 | bits & 1;
        return result;
    }
}
