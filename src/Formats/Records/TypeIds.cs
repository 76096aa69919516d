namespace KivoChess.Formats;

/// <summary>Ids for the types of fields in a container's description. An id below 200 is the class id of a nested record.</summary>
internal static class TypeIds
{
    public const byte Bool = 200;
    public const byte String = 208;
    public const byte Array = 209;
    public const byte List = 210;
    public const byte Dictionary = 211;

    // Sizes in bytes, starting with `Bool`. The ids 212 to 214 are never written, but their sizes are defined.
    private static ReadOnlySpan<byte> Widths => [1, 1, 2, 2, 4, 4, 8, 8, 0, 0, 0, 0, 2, 4, 8];

    public static bool HasFixedWidth(byte id) => id is >= Bool and not (String or Array or List or Dictionary);

    public static int Width(byte id) => id - Bool < Widths.Length ? Widths[id - Bool] : 0;
}
