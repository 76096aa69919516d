using System.Globalization;

namespace KivoChess.Core;

/// <summary>Flags in enumerations, and names for them in texts.</summary>
public static class SystemEnumExt
{
    /// <summary>Whether the two share any flag. Not an extension: it would silently lose to the built-in method, which asks for all of them.</summary>
    public static bool HasFlag(Enum e, Enum flag) => (ToBits(e) & ToBits(flag)) != 0;

    /// <summary>Calls for every declared value that shares a flag with this one, combinations included, smallest first.</summary>
    public static void DoForAllFlags<T>(this T e, Action<T> action) where T : struct, Enum
    {
        foreach (var value in GetEnumValues<T>())
            if (HasFlag(e, value)) action(value);
    }

    public static T[] GetEnumValues<T>() where T : struct, Enum => Enum.GetValues<T>();

    /// <summary>How many of the lowest bits are set; <paramref name="significantBytes"/> says at how many bits, not bytes, to look.</summary>
    public static byte CountBits(long value, int significantBytes)
    {
        byte count = 0;
        for (var i = 0; i < significantBytes; i++) count += (byte)(value >> i & 1);
        return count;
    }

    /// <inheritdoc cref="CountBits(long, int)"/>
    public static byte CountBits(int value, int significantBytes)
    {
        byte count = 0;
        for (var i = 0; i < significantBytes; i++) count += (byte)(value >> i & 1);
        return count;
    }

    /// <inheritdoc cref="CountBits(long, int)"/>
    public static byte CountBits(byte value, int significantBytes) => CountBits((int)value, significantBytes);

    private static long ToBits(Enum value) =>
        value.GetTypeCode() == TypeCode.UInt64
            ? (long)Convert.ToUInt64(value, CultureInfo.InvariantCulture)
            : Convert.ToInt64(value, CultureInfo.InvariantCulture);
}
