/*
 * Fills a temporary folder with good, damaged and restyled fonts, starts a world that searches it,
 * and compares the width of one letter to find out which font was chosen. The folder must be
 * filled before the lookup, and it is deleted after the test, when the world is already disposed.
 */
using System.Buffers.Binary;
using System.Text;

namespace KivoChess.Engine.Tests.Text;

/// <summary>
/// Tests which system font draws characters that the game's own fonts lack. Copies of the game's fonts serve as system
/// fonts.
/// </summary>
public sealed class SystemFontsTests : IDisposable
{
    private static readonly Rune _letter = new('W');
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("fonts");

    [Theory]
    [InlineData(400, "Regular")]
    [InlineData(700, "Bold")]
    [InlineData(300, "Light")]
    public void Missing_letters_are_drawn_by_the_plainest_font_with_the_right_weight(int weight, string expected)
    {
        Add("0/damaged.ttf", Font(expected).AsSpan(0, 40_000));
        Add("0/empty.ttf", []);
        Add("0/text.otf", "no font at all, although it has the name of one"u8);
        // These two declare exactly the wanted weight and lie in an earlier folder, so only their
        // style can rule them out.
        Add("1/typewriter.ttf", Restyled(weight, family: 2, proportion: 9));
        Add("1/ornate.ttf", Restyled(weight, family: 4, proportion: 3));
        foreach (var name in (string[])["Bold", "Light", "Regular", "Thin"])
            Add($"2/{name}.ttf", Font(name));

        // A folder that does not exist must not stop the search in the other one.
        using var world = new World(new() { FontFolders = [_folder.FullName, "/no/such/folder"] });
        Assert.Equal(new Face(Font(expected)).Advance(_letter), new FontStyle { Weight = weight }.Advance(_letter, 1));
        // None of the fonts in the folder has this Arabic letter, so there is nothing to fall back
        // on.
        Assert.False(new FontStyle().CanShow("\uFE8D"));
    }

    public void Dispose() => _folder.Delete(recursive: true);

    private static byte[] Font(string name) =>
        File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, $"assets/fonts/Inter-{name}.ttf"));

    /// <summary>
    /// Returns a font file that declares another weight and style. Its narrow letters show whether it was used.
    /// </summary>
    private static byte[] Restyled(int weight, byte family, byte proportion)
    {
        var font = Font("Thin");
        // An entry in the font's table directory holds a tag, a checksum and an offset of four
        // bytes each. The offset of the table is therefore 8 bytes after the start of its tag.
        // Font files are big-endian.
        var style = BinaryPrimitives.ReadInt32BigEndian(font.AsSpan(font.AsSpan().IndexOf("OS/2"u8) + 8));
        BinaryPrimitives.WriteInt16BigEndian(font.AsSpan(style + 4), (short)weight);
        // Bytes 32 to 41 of this table are the PANOSE classification, with the family first and
        // the proportion fourth.
        font[style + 32] = family;
        font[style + 35] = proportion;
        return font;
    }

    private void Add(string name, ReadOnlySpan<byte> content)
    {
        var path = Path.Combine(_folder.FullName, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
    }
}
