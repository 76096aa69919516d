namespace KivoChess.Core;

/// <summary>
/// Reads the two end colours of an ASTC block. They are stored as two to eight numbers: from two shades of grey up to
/// red, green, blue and alpha of both colours.
/// </summary>
internal static class AstcEndpoints
{
    public static int Count(int mode) => (mode / 4 + 1) * 2;

    /// <summary>
    /// Converts the stored values to two colours, and writes red, green, blue and alpha of each to <paramref
    /// name="endpoints"/>.
    /// </summary>
    public static void Read(int mode, ReadOnlySpan<int> values, Span<int> endpoints)
    {
        Span<int> v = stackalloc int[8];
        values.CopyTo(v);
        switch (mode)
        {
            case 0:
                SetColor(endpoints, v[0], v[0], v[0], 255);
                SetColor(endpoints[4..], v[1], v[1], v[1], 255);
                break;
            case 1:
                int dark = v[0] >> 2 | v[1] & 0xC0;
                int light = dark + (v[1] & 0x3F);
                SetColor(endpoints, dark, dark, dark, 255);
                SetColor(endpoints[4..], light, light, light, 255);
                break;
            case 4:
                SetColor(endpoints, v[0], v[0], v[0], v[2]);
                SetColor(endpoints[4..], v[1], v[1], v[1], v[3]);
                break;
            case 5:
                ReadOffsets(v[..4]);
                SetColor(endpoints, v[0], v[0], v[0], v[2]);
                SetColor(endpoints[4..], v[0] + v[1], v[0] + v[1], v[0] + v[1], v[2] + v[3]);
                break;
            case 6 or 10:
                SetColor(endpoints, v[0] * v[3] >> 8, v[1] * v[3] >> 8, v[2] * v[3] >> 8, mode == 6 ? 255 : v[4]);
                SetColor(endpoints[4..], v[0], v[1], v[2], mode == 6 ? 255 : v[5]);
                break;
            case 8 or 12:
                if (mode == 8)
                {
                    v[6] = 255;
                    v[7] = 255;
                }
                SetEndpoints(endpoints, v, v[1] + v[3] + v[5] >= v[0] + v[2] + v[4]);
                break;
            case 9 or 13:
                if (mode == 9)
                {
                    v[6] = 255;
                    v[7] = 0;
                }
                ReadOffsets(v[..(mode == 9 ? 6 : 8)]);
                bool rises = v[1] + v[3] + v[5] >= 0;
                for (int i = 0; i < 8; i += 2)
                    v[i + 1] += v[i];
                SetEndpoints(endpoints, v, rises);
                break;
            default:
                throw new InvalidDataException(
                    "A block of the picture has colours brighter than white, which are not supported."
                );
        }
    }

    // If the colours are stored in reverse order, red and green have to be averaged with blue.
    private static void SetEndpoints(Span<int> endpoints, ReadOnlySpan<int> v, bool isInOrder)
    {
        if (isInOrder)
        {
            SetColor(endpoints, v[0], v[2], v[4], v[6]);
            SetColor(endpoints[4..], v[1], v[3], v[5], v[7]);
        }
        else
        {
            SetColor(endpoints, (v[1] + v[5]) >> 1, (v[3] + v[5]) >> 1, v[5], v[7]);
            SetColor(endpoints[4..], (v[0] + v[4]) >> 1, (v[2] + v[4]) >> 1, v[4], v[6]);
        }
    }

    // Converts pairs of stored numbers to a value and a signed difference. The highest bit of the value is stored in
    // the second number.
    private static void ReadOffsets(Span<int> pairs)
    {
        for (int i = 0; i < pairs.Length; i += 2)
        {
            pairs[i] = pairs[i] >> 1 | pairs[i + 1] & 0x80;
            pairs[i + 1] = ((pairs[i + 1] >> 1 & 0x3F) ^ 0x20) - 0x20;
        }
    }

    private static void SetColor(Span<int> color, int red, int green, int blue, int alpha)
    {
        color[0] = Math.Clamp(red, 0, 255);
        color[1] = Math.Clamp(green, 0, 255);
        color[2] = Math.Clamp(blue, 0, 255);
        color[3] = Math.Clamp(alpha, 0, 255);
    }
}
