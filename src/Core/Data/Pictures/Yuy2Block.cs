namespace KivoChess.Core;

/// <summary>
/// Decodes two neighbouring pixels with separate brightness but a common colour, as video cameras deliver them.
/// </summary>
internal static class Yuy2Block
{
    public static void Decode(ReadOnlySpan<byte> block, Span<byte> rgba)
    {
        int blueness = block[1] - 128;
        int redness = block[3] - 128;
        for (int pixel = 0; pixel < 2; pixel++)
        {
            // In video signals, black is 16 instead of 0. The factors are multiplied by 256.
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
