using System.Buffers.Binary;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace KivoChess.Engine;

/// <summary>Style of a font, ordered by how well it fits beside the game's own font.</summary>
internal enum FontKind
{
    Sans,
    Unknown,
    Serif,
    Mono,
    Decorative,
}

/// <summary>
/// Describes one font in a file. Read with a few short reads, because thousands of fonts are checked while the game
/// starts.
/// </summary>
/// <param name="Index">Index of the font in its file, because some files contain several.</param>
/// <param name="Width">5 is normal, and smaller values are narrower.</param>
/// <param name="Ranges">
/// First and last character of each range that the font supports, in ascending order. The font may lack a few
/// characters of a range.
/// </param>
internal sealed record FontEntry(
    string File,
    int Index,
    FontKind Kind,
    int Weight,
    int Width,
    bool Slanted,
    List<(int First, int Last)> Ranges
)
{
    private const uint CollectionTag = 0x74746366; // "ttcf"
    private const int MaxFonts = 64;
    private const int MaxTables = 64;
    private const int MaxTableBytes = 1 << 20;

    /// <summary>
    /// Whether the file name says that the font is plain. Some makers classify all of their fonts as plain, even
    /// calligraphic ones.
    /// </summary>
    public bool IsNamedSans => Path.GetFileName(File.AsSpan()).Contains("Sans", StringComparison.OrdinalIgnoreCase);

    public bool MayHave(Rune character)
    {
        foreach (var (first, last) in Ranges)
            if (character.Value <= last)
                return character.Value >= first;
        return false;
    }

    /// <summary>Returns the fonts of a file. Empty if the file is damaged or cannot be read.</summary>
    public static List<FontEntry> Read(string path)
    {
        List<FontEntry> found = [];
        try
        {
            using var file = System.IO.File.OpenHandle(path);
            var head = ReadBytes(file, 0, 12);
            if (UInt(head, 0) != CollectionTag)
                found.Add(Read(path, file, 0, 0));
            else
            {
                var places = ReadBytes(file, 12, 4 * Math.Min(UInt(head, 8), MaxFonts));
                for (var i = 0; i < places.Length / 4; i++)
                    found.Add(Read(path, file, i, UInt(places, 4 * i)));
            }
        }
        catch (Exception problem)
            when (problem
                    is IOException
                        or UnauthorizedAccessException
                        or InvalidDataException
                        or ArgumentOutOfRangeException
            ) { }
        return found;
    }

    private static FontEntry Read(string path, SafeFileHandle file, int index, long start)
    {
        var tables = ReadBytes(file, start + 12, 16 * Math.Min(UShort(ReadBytes(file, start, 12), 4), MaxTables));
        var style = ReadBytes(file, FindTable(tables, "OS/2"u8).Start, 64);
        var characters = FindTable(tables, "cmap"u8);
        return new(
            path,
            index,
            GetKind(style.AsSpan(32, 10)),
            UShort(style, 4),
            UShort(style, 6),
            (style[63] & 1) != 0,
            ReadRanges(ReadBytes(file, characters.Start, Math.Min(characters.Length, MaxTableBytes)))
        );
    }

    /// <param name="classes">
    /// Ten numbers that classify the font, from its file. The first is the family, the second the serifs, the fourth
    /// the proportion.
    /// </param>
    private static FontKind GetKind(ReadOnlySpan<byte> classes) =>
        (classes[0], classes[1], classes[3]) switch
        {
            (0, _, _) => FontKind.Unknown,
            (not 2, _, _) => FontKind.Decorative,
            (_, _, 9) => FontKind.Mono,
            (_, >= 11, _) => FontKind.Sans,
            (_, >= 2, _) => FontKind.Serif,
            _ => FontKind.Unknown,
        };

    /// <summary>
    /// Returns the ranges of characters. A font may have several tables for different systems. Format 12 with all
    /// characters is better than format 4, which has only the first 65,536.
    /// </summary>
    private static List<(int, int)> ReadRanges(byte[] map)
    {
        List<(int, int)> ranges = [];
        for (var i = 0; i < UShort(map, 2); i++)
        {
            var table = map.AsSpan((int)Math.Min(UInt(map, 8 + 8 * i), int.MaxValue));
            var format = UShort(table, 0);
            if (format == 12)
                return ReadGroups(table);
            if (format == 4)
                ranges = ReadSegments(table);
        }
        return ranges;
    }

    private static List<(int, int)> ReadSegments(ReadOnlySpan<byte> table)
    {
        List<(int, int)> ranges = [];
        var count = UShort(table, 6) / 2;
        for (var i = 0; i < count; i++)
            AddRange(ranges, UShort(table, 16 + 2 * (count + i)), UShort(table, 14 + 2 * i));
        return ranges;
    }

    private static List<(int, int)> ReadGroups(ReadOnlySpan<byte> table)
    {
        List<(int, int)> ranges = [];
        var count = UInt(table, 12);
        for (var i = 0; i < count; i++)
            AddRange(ranges, (int)UInt(table, 16 + 12 * i), (int)UInt(table, 20 + 12 * i));
        return ranges;
    }

    /// <summary>
    /// Adds a range, or extends the last one if they touch. Otherwise a Chinese font would have tens of thousands of
    /// ranges, because fonts split them by the order of their glyphs.
    /// </summary>
    private static void AddRange(List<(int First, int Last)> ranges, int first, int last)
    {
        if (ranges.Count > 0 && ranges[^1].Last + 1 == first)
            ranges[^1] = (ranges[^1].First, last);
        else
            ranges.Add((first, last));
    }

    private static (long Start, long Length) FindTable(ReadOnlySpan<byte> tables, ReadOnlySpan<byte> name)
    {
        for (; tables.Length > 0; tables = tables[16..])
            if (tables.StartsWith(name))
                return (UInt(tables, 8), UInt(tables, 12));
        throw new InvalidDataException("a table is missing");
    }

    private static byte[] ReadBytes(SafeFileHandle file, long start, long count)
    {
        var bytes = new byte[count];
        for (var read = 0; read < count; )
        {
            var more = RandomAccess.Read(file, bytes.AsSpan(read), start + read);
            if (more == 0)
                throw new EndOfStreamException();
            read += more;
        }
        return bytes;
    }

    private static int UShort(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt16BigEndian(bytes[at..]);

    private static long UInt(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt32BigEndian(bytes[at..]);
}
