namespace KivoChess.Core;

/// <summary>Two pixels side by side, each with its brightness, which share their colour; as video cameras deliver them.</summary>
internal static class Yuy2Block
{
    public static void Decode(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        int blueness = block[1] - 128, redness = block[3] - 128;
        for (int pixel = 0; pixel < 2; pixel++)
        {
            // Video keeps room below black and above white. The factors are 256ths.
            int light = 298 * (block[pixel * 2] - 16) + 128;
            var color = rgba.Slice(pixel * 4, 4);
            color[0] = Byte(light + 409 * redness);
            color[1] = Byte(light - 100 * blueness - 208 * redness);
            color[2] = Byte(light + 516 * blueness);
            color[3] = 255;
        }

        static byte Byte(int value) => (byte)Math.Clamp(value >> 8, 0, 255);
    }
}
