using System.Globalization;

namespace KivoChess.Core;

public static class SystemEnumExt
{
    /// <summary>
    /// Returns whether both values have a flag in common. Not an extension method, because the built-in one would be
    /// called instead, and that one requires all flags.
    /// </summary>
    public static bool HasFlag(Enum e, Enum flag) => (ToBits(e) & ToBits(flag)) != 0;

    /// <summary>
    /// Calls the action for each defined value that has a flag in common with this one, starting with the smallest.
    /// Combined values are included.
    /// </summary>
    public static void DoForAllFlags<T>(this T e, Action<T> action)
        where T : struct, Enum
    {
        foreach (var value in GetEnumValues<T>())
            if (HasFlag(e, value))
                action(value);
    }

    public static T[] GetEnumValues<T>()
        where T : struct, Enum => Enum.GetValues<T>();

    /// <summary>
    /// Counts the bits that are set among the lowest ones. Despite its name, <paramref name="significantBytes"/> is a
    /// number of bits.
    /// </summary>
    public static byte CountBits(long value, int significantBytes)
    {
        byte count = 0;
        for (var i = 0; i < significantBytes; i++)
            count += (byte)(value >> i & 1);
        return count;
    }

    /// <summary>Counts the bits that are set among the lowest <paramref name="significantBytes"/> bits.</summary>
    public static byte CountBits(int value, int significantBytes)
    {
        byte count = 0;
        for (var i = 0; i < significantBytes; i++)
            count += (byte)(value >> i & 1);
        return count;
    }

    /// <summary>Counts the bits that are set among the lowest <paramref name="significantBytes"/> bits.</summary>
    public static byte CountBits(byte value, int significantBytes) => CountBits((int)value, significantBytes);

    private static long ToBits(Enum value) =>
        value.GetTypeCode() == TypeCode.UInt64
            ? (long)Convert.ToUInt64(value, CultureInfo.InvariantCulture)
            : Convert.ToInt64(value, CultureInfo.InvariantCulture);
}
