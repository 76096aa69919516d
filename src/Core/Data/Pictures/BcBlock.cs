/*
 * Turns one block into 64 bytes of RGBA, row by row. DecodeColors handles blocks with two RGB565
 * end colours, and DecodeChannel handles a single channel with two 8-bit ends. The latter writes
 * only every fourth byte, so its caller picks the channel by where the span starts, and the other
 * channels must be filled first.
 */
using System.Buffers.Binary;

namespace KivoChess.Core;

/// <summary>
/// Decodes BC and DXT blocks of 4 x 4 pixels, made for desktop graphics chips: two end values and, for each pixel, a
/// step between them.
/// </summary>
internal static class BcBlock
{
    public static void DecodeDxt1(ReadOnlySpan<byte> block, Span<byte> rgba) =>
        DecodeColors(block, rgba, alwaysFourColors: false);

    public static void DecodeDxt5(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        // The colours are in the second half of the block. They must come first, because they set
        // every alpha to 255.
        DecodeColors(block[8..], rgba, alwaysFourColors: true);
        DecodeChannel(block, rgba[3..]);
    }

    public static void DecodeBc4(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        FillBlack(rgba);
        DecodeChannel(block, rgba);
    }

    public static void DecodeBc5(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        FillBlack(rgba);
        DecodeChannel(block, rgba);
        DecodeChannel(block[8..], rgba[1..]);
    }

    private static void DecodeColors(ReadOnlySpan<byte> block, Span<byte> rgba, bool alwaysFourColors)
    {
        ushort first = BinaryPrimitives.ReadUInt16LittleEndian(block);
        ushort last = BinaryPrimitives.ReadUInt16LittleEndian(block[2..]);
        Span<byte> colors = stackalloc byte[16];
        UnpackRgb565(first, colors);
        UnpackRgb565(last, colors[4..]);
        // The order of the end colours selects the palette. If the first is not greater, there is
        // only one colour between them, and step 3 means transparent black.
        bool four = alwaysFourColors || first > last;
        for (int channel = 0; channel < 3; channel++)
        {
            int from = colors[channel];
            int to = colors[4 + channel];
            colors[8 + channel] = (byte)(four ? (2 * from + to) / 3 : (from + to) / 2);
            colors[12 + channel] = (byte)(four ? (from + 2 * to) / 3 : 0);
        }
        colors[11] = 255;
        colors[15] = (byte)(four ? 255 : 0);

        uint steps = BinaryPrimitives.ReadUInt32LittleEndian(block[4..]);
        for (int pixel = 0; pixel < 16; pixel++, steps >>= 2)
            colors.Slice((int)(steps & 3) * 4, 4).CopyTo(rgba[(pixel * 4)..]);
    }

    private static void DecodeChannel(ReadOnlySpan<byte> block, Span<byte> everyFourthByte)
    {
        int from = block[0];
        int to = block[1];
        Span<byte> values = [(byte)from, (byte)to, 0, 0, 0, 0, 0, 255];
        // With 6 values between the ends, the loop also overwrites the 0 and 255 at the end of the
        // list. With 4, these two stay selectable: ends 0 and 250 give 0, 250, 50, 100, 150, 200,
        // 0, 255.
        int between = from > to ? 6 : 4;
        for (int i = 1; i <= between; i++)
            values[1 + i] = (byte)(((between + 1 - i) * from + i * to) / (between + 1));

        // Drops the two end values, which leaves 16 steps of 3 bits.
        ulong steps = BinaryPrimitives.ReadUInt64LittleEndian(block) >> 16;
        for (int pixel = 0; pixel < 16; pixel++, steps >>= 3)
            everyFourthByte[pixel * 4] = values[(int)(steps & 7)];
    }

    private static void UnpackRgb565(ushort rgb565, Span<byte> color)
    {
        int red = rgb565 >> 11;
        int green = rgb565 >> 5 & 63;
        int blue = rgb565 & 31;
        // Repeats the upper bits below, so that 31 becomes 255 and not 248.
        color[0] = (byte)(red << 3 | red >> 2);
        color[1] = (byte)(green << 2 | green >> 4);
        color[2] = (byte)(blue << 3 | blue >> 2);
        color[3] = 255;
    }

    private static void FillBlack(Span<byte> rgba)
    {
        rgba.Clear();
        for (int pixel = 0; pixel < 16; pixel++)
            rgba[pixel * 4 + 3] = 255;
    }
}
