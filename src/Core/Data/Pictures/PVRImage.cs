using System.Buffers.Binary;

namespace KivoChess.Core;

/// <summary>
/// A downloaded picture in the PVR container, version 3, whose pixels are packed for graphics chips of phones.
/// Here they are unpacked by the processor, for the formats in the table; the others are refused by name.
/// </summary>
public sealed class PVRImage
{
    private const uint HeaderVersion = 0x03525650;
    private const int HeaderSize = 52;
    private const int BlockSide = 4;
    private const int LongestSide = 4096;

    private delegate void BlockDecoder(ReadOnlySpan<byte> block, Span<byte> rgba);

    private static readonly Dictionary<PixelFormat, (int BlockBytes, BlockDecoder Decode)> _formats = new()
    {
        [PixelFormat.ETC1] = (8, EtcBlock.DecodeRgb),
        [PixelFormat.ETC2_RGB] = (8, EtcBlock.DecodeRgb),
        [PixelFormat.ETC2_RGB_A1] = (8, EtcBlock.DecodeRgbA1),
        [PixelFormat.ETC2_RGBA] = (16, EtcBlock.DecodeRgba),
        [PixelFormat.DXT1] = (8, BcBlock.DecodeDxt1),
        [PixelFormat.DXT5] = (16, BcBlock.DecodeDxt5),
        [PixelFormat.BC4] = (8, BcBlock.DecodeBc4),
        [PixelFormat.BC5] = (16, BcBlock.DecodeBc5),
    };

    private readonly byte[] _rawData;
    private readonly int _dataOffset;

    /// <summary>Damaged files, files of the other byte order and unsupported formats throw here, before anything is unpacked.</summary>
    public PVRImage(byte[] rawData)
    {
        if (rawData.Length < HeaderSize || Field(rawData, 0) != HeaderVersion)
            throw new InvalidDataException("This is no PVR file of version 3 in little-endian order.");
        Format = (PixelFormat)Field(rawData, 8);
        if (!_formats.TryGetValue(Format, out var format))
            throw new NotSupportedException($"Unsupported PixelFormat! {Format}");

        long height = Field(rawData, 24), width = Field(rawData, 28), metaDataSize = Field(rawData, 48);
        if (width is 0 or > LongestSide || height is 0 or > LongestSide)
            throw new InvalidDataException($"A picture of {width} x {height} pixels is not possible.");
        Width = (int)width;
        Height = (int)height;
        if (HeaderSize + metaDataSize + BlocksAcross * BlocksDown * format.BlockBytes > rawData.Length)
            throw new InvalidDataException("The PVR file ends too early.");
        _rawData = rawData;
        _dataOffset = HeaderSize + (int)metaDataSize;
    }

    public PixelFormat Format { get; }
    public int Width { get; }
    public int Height { get; }
    public ReadOnlySpan<byte> MetaData => _rawData.AsSpan(HeaderSize, _dataOffset - HeaderSize);
    public ReadOnlySpan<byte> TextureData => _rawData.AsSpan(_dataOffset);

    private int BlocksAcross => (Width + BlockSide - 1) / BlockSide;
    private int BlocksDown => (Height + BlockSide - 1) / BlockSide;

    /// <summary>The largest picture of the file: red, green, blue and alpha of each pixel, row by row from the top.</summary>
    public byte[] Decode()
    {
        (int blockBytes, BlockDecoder decode) = _formats[Format];
        byte[] pixels = new byte[Width * Height * 4];
        Span<byte> block = stackalloc byte[BlockSide * BlockSide * 4];
        var data = TextureData;
        for (int top = 0; top < Height; top += BlockSide)
        {
            for (int left = 0; left < Width; left += BlockSide)
            {
                decode(data[..blockBytes], block);
                data = data[blockBytes..];
                int length = Math.Min(BlockSide, Width - left) * 4;
                for (int row = 0; row < Math.Min(BlockSide, Height - top); row++)
                    block.Slice(row * BlockSide * 4, length).CopyTo(pixels.AsSpan(((top + row) * Width + left) * 4));
            }
        }
        return pixels;
    }

    private static uint Field(byte[] file, int offset) => BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(offset));
}
