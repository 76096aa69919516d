using System.Buffers.Binary;
using System.Numerics;

namespace KivoChess.Core;

/// <summary>
/// Decodes PVRTC images for graphics chips of older phones. An image is a blend of two small pictures that are enlarged
/// to full size. Each block contains one pixel of both, and the share of the second picture for each full-size pixel.
/// So decoding a pixel needs the neighbouring blocks, and at the edges those of the opposite side.
/// </summary>
internal sealed class PvrtcPicture
{
    private const int BlockBytes = 8;
    private const int BlockHeight = 4;

    /// <summary>
    /// Stands for a transparent pixel in a list of shares, whose other values are eighths. The colour of such a pixel
    /// is an equal mix of both colours.
    /// </summary>
    private const byte TransparentShare = 14;

    private static readonly byte[] _shares = [0, 3, 5, 8];
    private static readonly byte[] _sharesWithTransparency = [0, 4, TransparentShare, 8];

    /// <summary>
    /// Neighbouring pixels from which a missing share is averaged. Some blocks store the share of the second colour
    /// only for every other pixel.
    /// </summary>
    private enum Neighbours : byte
    {
        None,
        All,
        LeftAndRight,
        AboveAndBelow,
    }

    // All sizes are powers of two, so that a bit mask wraps a position to the opposite side.
    private readonly int _width;
    private readonly int _height;
    private readonly int _blockWidth;
    private readonly int _blocksAcross;
    private readonly int _blocksDown;

    /// <summary>
    /// Red, green and blue (5 bits) and alpha (4 bits) of the first colour of each block, then of its second colour.
    /// </summary>
    private readonly byte[] _colors;

    /// <summary>Share of the second colour in each pixel, in eighths.</summary>
    private readonly byte[] _shareOfSecondColor;
    private readonly Neighbours[] _neighbours;

    public PvrtcPicture(ReadOnlySpan<byte> data, int width, int height, int bitsPerPixel)
    {
        (_width, _height) = StoredSize(width, height, bitsPerPixel);
        _blockWidth = BlockWidth(bitsPerPixel);
        _blocksAcross = _width / _blockWidth;
        _blocksDown = _height / BlockHeight;
        _colors = new byte[_blocksAcross * _blocksDown * 8];
        _neighbours = new Neighbours[_blocksAcross * _blocksDown];
        _shareOfSecondColor = new byte[_width * _height];
        for (int y = 0; y < _blocksDown; y++)
        {
            for (int x = 0; x < _blocksAcross; x++)
            {
                var block = data.Slice(StoredIndexOf(x, y) * BlockBytes, BlockBytes);
                int first = BinaryPrimitives.ReadUInt16LittleEndian(block[4..]);
                int second = BinaryPrimitives.ReadUInt16LittleEndian(block[6..]);
                var colors = _colors.AsSpan((y * _blocksAcross + x) * 8, 8);
                ReadColor(first, modeBits: 1, colors);
                ReadColor(second, modeBits: 0, colors[4..]);
                _neighbours[y * _blocksAcross + x] = ReadSharesAndNeighbours(
                    BinaryPrimitives.ReadUInt32LittleEndian(block),
                    (first & 1) == 1,
                    x * _blockWidth,
                    y * BlockHeight
                );
            }
        }
    }

    /// <summary>Returns whether both sides are powers of two. Other sizes cannot be stored.</summary>
    public static bool IsValidSize(int width, int height) =>
        BitOperations.IsPow2(width) && BitOperations.IsPow2(height);

    public static int DataLength(int width, int height, int bitsPerPixel)
    {
        (width, height) = StoredSize(width, height, bitsPerPixel);
        return width * height / 8 * bitsPerPixel;
    }

    public void Decode(int width, int height, bool opaque, Span<byte> rgba)
    {
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                var pixel = rgba.Slice((y * width + x) * 4, 4);
                int share = ShareOf(x, y);
                Mix(x, y, share == TransparentShare ? 4 : share, pixel);
                if (opaque || share == TransparentShare)
                    pixel[3] = (byte)(opaque ? 255 : 0);
            }
        }
    }

    private static int BlockWidth(int bitsPerPixel) => bitsPerPixel == 2 ? 8 : 4;

    private static (int Width, int Height) StoredSize(int width, int height, int bitsPerPixel) =>
        (Math.Max(width, 2 * BlockWidth(bitsPerPixel)), Math.Max(height, 2 * BlockHeight));

    /// <summary>
    /// Returns the index at which a block is stored: the bits of both coordinates alternate, and the remaining bits of
    /// the longer side follow.
    /// </summary>
    private int StoredIndexOf(int x, int y)
    {
        int place = 0;
        int bit = 0;
        for (int side = Math.Min(_blocksAcross, _blocksDown); side > 1; side >>= 1, bit++)
            place |= (y >> bit & 1) << (2 * bit) | (x >> bit & 1) << (2 * bit + 1);
        return place | (Math.Max(x >> bit, y >> bit) << (2 * bit));
    }

    /// <summary>
    /// Reads a colour. If it has alpha, each channel has one bit less. In the first colour, blue has one bit less,
    /// because this bit stores the mode of the block.
    /// </summary>
    private static void ReadColor(int bits, int modeBits, Span<byte> color)
    {
        bool opaque = bits >> 15 == 1;
        int size = opaque ? 5 : 4;
        color[0] = To5Bits(bits >> (2 * size), size);
        color[1] = To5Bits(bits >> size, size);
        color[2] = To5Bits(bits >> modeBits, size - modeBits);
        color[3] = (byte)(opaque ? 15 : bits >> 12 << 1);

        static byte To5Bits(int value, int size)
        {
            value &= (1 << size) - 1;
            return (byte)(value << (5 - size) | value >> (2 * size - 5));
        }
    }

    private Neighbours ReadSharesAndNeighbours(uint bits, bool otherMode, int left, int top)
    {
        bool everyOther = _blockWidth == 8 && otherMode;
        bool single = _blockWidth == 8 && !otherMode;
        var neighbours = Neighbours.None;
        if (everyOther)
        {
            // Each share has two bits. The lower bit of the first share says whether all four neighbours are used. If
            // not, the lower bit of the share in the middle says which two are. The real lower bit of these two shares
            // is a copy of their higher bit.
            neighbours =
                (bits & 1) == 0 ? Neighbours.All
                : (bits >> 20 & 1) == 0 ? Neighbours.LeftAndRight
                : Neighbours.AboveAndBelow;
            if (neighbours != Neighbours.All)
                bits = bits & ~(1u << 20) | (bits >> 21 & 1) << 20;
            bits = bits & ~1u | bits >> 1 & 1;
        }

        byte[] shares = otherMode && !everyOther ? _sharesWithTransparency : _shares;
        for (int y = 0; y < BlockHeight; y++)
        {
            for (int x = 0; x < _blockWidth; x++)
            {
                if (everyOther && ((x ^ y) & 1) == 1)
                    continue;
                _shareOfSecondColor[(top + y) * _width + left + x] = single ? (byte)((bits & 1) * 8) : shares[bits & 3];
                bits >>= single ? 1 : 2;
            }
        }
        return neighbours;
    }

    private int ShareOf(int x, int y)
    {
        var neighbours =
            ((x ^ y) & 1) == 0 ? Neighbours.None : _neighbours[y / BlockHeight * _blocksAcross + x / _blockWidth];
        return neighbours switch
        {
            Neighbours.All => (At(x, y - 1) + At(x, y + 1) + At(x - 1, y) + At(x + 1, y) + 2) / 4,
            Neighbours.LeftAndRight => (At(x - 1, y) + At(x + 1, y) + 1) / 2,
            Neighbours.AboveAndBelow => (At(x, y - 1) + At(x, y + 1) + 1) / 2,
            _ => At(x, y),
        };

        int At(int x, int y) => _shareOfSecondColor[(y & (_height - 1)) * _width + (x & (_width - 1))];
    }

    private void Mix(int x, int y, int share, Span<byte> pixel)
    {
        // The stored colour of a block is that of its centre.
        int fromLeft = x + _blockWidth / 2;
        int fromTop = y + BlockHeight / 2;
        int right = fromLeft / _blockWidth & (_blocksAcross - 1);
        int left = (right - 1) & (_blocksAcross - 1);
        int below = fromTop / BlockHeight & (_blocksDown - 1);
        int above = (below - 1) & (_blocksDown - 1);
        int across = fromLeft % _blockWidth;
        int down = fromTop % BlockHeight;
        int size = _blockWidth * BlockHeight;
        for (int channel = 0; channel < 4; channel++)
        {
            int bits = channel < 3 ? 5 : 4;
            pixel[channel] = (byte)((Stretched(channel) * (8 - share) + Stretched(4 + channel) * share) / 8);

            int Stretched(int part)
            {
                int value =
                    (BlockHeight - down)
                        * ((_blockWidth - across) * Color(left, above, part) + across * Color(right, above, part))
                    + down * ((_blockWidth - across) * Color(left, below, part) + across * Color(right, below, part));
                return (value << (8 - bits)) / size + (value >> (2 * bits - 8)) / size;
            }
        }

        int Color(int x, int y, int part) => _colors[(y * _blocksAcross + x) * 8 + part];
    }
}
