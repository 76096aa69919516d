/*
 * Checks a PVR file once in the constructor and decodes it on demand. The constructor makes sure
 * that the size is in range and that the data of the largest image is complete, and Decode relies
 * on this when it cuts the data into blocks. PVRTC pictures are decoded as a whole by
 * PvrtcPicture. All other formats go through a table that gives the block size and a decoder for
 * one block.
 */
using System.Buffers.Binary;

namespace KivoChess.Core;

/// <summary>
/// A downloaded image in a PVR file of version 3, compressed for graphics chips of phones. The processor decodes it
/// here. Formats that no download uses are not supported.
/// </summary>
public sealed class PVRImage
{
    private const uint HeaderVersion = 0x03525650;
    private const int HeaderSize = 52;
    private const int MaxSide = 4096;

    /// <summary>
    /// Gets exactly the bytes of one block and writes four bytes for each of its pixels, row by
    /// row. It has to write all of them, because Decode reuses the buffer and would otherwise show
    /// pixels of the previous block.
    /// </summary>
    private delegate void BlockDecoder(ReadOnlySpan<byte> block, Span<byte> rgba);

    private readonly record struct BlockFormat(int BlockWidth, int BlockHeight, int BlockBytes, BlockDecoder Decode)
    {
        /// <summary>
        /// Counts incomplete blocks at the right and lower edges as whole ones: 10 x 10 pixels in 4
        /// x 4 blocks of 8 bytes need 3 * 3 * 8 = 72 bytes.
        /// </summary>
        public int DataLength(int width, int height) =>
            (width + BlockWidth - 1) / BlockWidth * ((height + BlockHeight - 1) / BlockHeight) * BlockBytes;
    }

    private static readonly Dictionary<PixelFormat, BlockFormat> _blockFormats = new()
    {
        [PixelFormat.ETC1] = new(4, 4, 8, EtcBlock.DecodeRgb),
        [PixelFormat.DXT1] = new(4, 4, 8, BcBlock.DecodeDxt1),
        [PixelFormat.DXT5] = new(4, 4, 16, BcBlock.DecodeDxt5),
        [PixelFormat.BC4] = new(4, 4, 8, BcBlock.DecodeBc4),
        [PixelFormat.BC5] = new(4, 4, 16, BcBlock.DecodeBc5),
        [PixelFormat.BC7] = new(4, 4, 16, Bc7Block.Decode),
        [PixelFormat.YUY2] = new(2, 1, 4, Yuy2Block.Decode),
        [PixelFormat.ETC2_RGB] = new(4, 4, 8, EtcBlock.DecodeRgb),
        [PixelFormat.ETC2_RGBA] = new(4, 4, 16, EtcBlock.DecodeRgba),
        [PixelFormat.ETC2_RGB_A1] = new(4, 4, 8, EtcBlock.DecodeRgbA1),
        [PixelFormat.ASTC_4x4] = AstcFormat(4),
        [PixelFormat.ASTC_5x5] = AstcFormat(5),
        [PixelFormat.ASTC_6x6] = AstcFormat(6),
        [PixelFormat.ASTC_8x8] = AstcFormat(8),
        [PixelFormat.ASTC_10x10] = AstcFormat(10),
        [PixelFormat.ASTC_12x12] = AstcFormat(12),
    };

    private readonly byte[] _rawData;
    private readonly int _dataOffset;

    /// <summary>
    /// Reads the header, but decodes nothing yet. Throws if the file is damaged, big-endian or in an unsupported
    /// format.
    /// </summary>
    public PVRImage(byte[] rawData)
    {
        // The length is checked first, so that all header fields can be read. A big-endian file
        // has the bytes of its version reversed and is refused here too.
        if (rawData.Length < HeaderSize || ReadField(rawData, 0) != HeaderVersion)
            throw new InvalidDataException("The data is not a PVR file of version 3 in little-endian order.");
        Format = (PixelFormat)ReadField(rawData, 8);
        if (!IsPvrtc && !_blockFormats.ContainsKey(Format))
            throw new NotSupportedException($"Unsupported PixelFormat! {Format}");

        // These are long, so that the sum in the length check below cannot overflow, whatever the
        // header says.
        long height = ReadField(rawData, 24);
        long width = ReadField(rawData, 28);
        long metaDataSize = ReadField(rawData, 48);
        if (
            width is 0 or > MaxSide
            || height is 0 or > MaxSide
            || (IsPvrtc && !PvrtcPicture.IsValidSize((int)width, (int)height))
        )
            throw new InvalidDataException($"A PVR file cannot have {width} x {height} pixels in the format {Format}.");
        Width = (int)width;
        Height = (int)height;
        int length = IsPvrtc
            ? PvrtcPicture.DataLength(Width, Height, PvrtcBitsPerPixel)
            : _blockFormats[Format].DataLength(Width, Height);
        if (HeaderSize + metaDataSize + length > rawData.Length)
            throw new InvalidDataException("The PVR file ends too early.");
        // Keeps the caller's array without copying it, so later changes to it show up in MetaData,
        // TextureData and Decode.
        _rawData = rawData;
        // The cast is exact, because the metadata fits into the array.
        _dataOffset = HeaderSize + (int)metaDataSize;
    }

    public PixelFormat Format { get; }
    public int Width { get; }
    public int Height { get; }
    public ReadOnlySpan<byte> MetaData => _rawData.AsSpan(HeaderSize, _dataOffset - HeaderSize);
    public ReadOnlySpan<byte> TextureData => _rawData.AsSpan(_dataOffset);

    /// <summary>
    /// This and the next property depend on the order of the enum: the PVRTC formats come first,
    /// those with 2 bits per pixel before those with 4.
    /// </summary>
    private bool IsPvrtc => Format <= PixelFormat.PVRTC_4bpp_RGBA;
    private int PvrtcBitsPerPixel => Format <= PixelFormat.PVRTC_2bpp_RGBA ? 2 : 4;

    /// <summary>
    /// Returns the largest image of the file: red, green, blue and alpha of each pixel, row by row from the top.
    /// </summary>
    /// <exception cref="InvalidDataException">A block contains invalid data.</exception>
    public byte[] Decode()
    {
        // With sides of up to 4096, this is at most 64 MiB and cannot overflow.
        byte[] pixels = new byte[Width * Height * 4];
        if (IsPvrtc)
        {
            bool opaque = Format is PixelFormat.PVRTC_2bpp_RGB or PixelFormat.PVRTC_4bpp_RGB;
            new PvrtcPicture(TextureData, Width, Height, PvrtcBitsPerPixel).Decode(Width, Height, opaque, pixels);
            return pixels;
        }

        var (blockWidth, blockHeight, blockBytes, decode) = _blockFormats[Format];
        Span<byte> block = stackalloc byte[blockWidth * blockHeight * 4];
        var data = TextureData;
        for (int top = 0; top < Height; top += blockHeight)
        {
            for (int left = 0; left < Width; left += blockWidth)
            {
                decode(data[..blockBytes], block);
                data = data[blockBytes..];
                // Blocks at the right and lower edges can reach beyond the image, so only their
                // visible part is copied. In an image 10 pixels wide, the third 4 x 4 block gives
                // 2 pixels, or 8 bytes, per row.
                int length = Math.Min(blockWidth, Width - left) * 4;
                for (int row = 0; row < Math.Min(blockHeight, Height - top); row++)
                    block.Slice(row * blockWidth * 4, length).CopyTo(pixels.AsSpan(((top + row) * Width + left) * 4));
            }
        }
        return pixels;
    }

    /// <summary>
    /// The delegate holds on to one AstcBlock, which all images of this format share.
    /// </summary>
    private static BlockFormat AstcFormat(int side) => new(side, side, 16, new AstcBlock(side, side).Decode);

    private static uint ReadField(byte[] file, int offset) =>
        BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(offset));
}
