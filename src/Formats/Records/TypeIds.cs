namespace KivoChess.Formats;

/// <summary>Ids for the types of saved fields. Ids below 200 are the ids of the game's own classes.</summary>
internal static class TypeIds
{
    public const byte Bool = 200;
    public const byte String = 208;
    public const byte Array = 209;
    public const byte List = 210;
    public const byte Dictionary = 211;

    // Size of each type in bytes, starting with `Bool`. The format also defines the last three types, but the game
    // never writes them.
    private static ReadOnlySpan<byte> Widths => [1, 1, 2, 2, 4, 4, 8, 8, 0, 0, 0, 0, 2, 4, 8];

    public static bool HasFixedWidth(byte id) => id is >= Bool and not (String or Array or List or Dictionary);

    public static int Width(byte id) => id - Bool < Widths.Length ? Widths[id - Bool] : 0;
}
