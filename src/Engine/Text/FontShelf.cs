using System.Text;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>The fonts of this run. Each file is opened once, when a text first needs it; the system's fonts fill the gaps.</summary>
internal sealed class FontShelf
{
    /// <summary>Alef in the form in which it stands alone. Many Arabic fonts lack these forms, and our Arabic texts consist of them.</summary>
    private static readonly Rune _shapedAlef = new('\uFE8D');

    private readonly Dictionary<string, Face?> _files = [];
    private readonly Dictionary<string, Face> _system = [];
    private readonly Dictionary<(Rune, int Weight), Face?> _found = [];

    /// <summary>What a label wears until it is given a font.</summary>
    public FontStyle Plain { get; } = new() { Faces = ["Inter-Regular"] };

    /// <summary>The font file of this name, or null, after one line in the log, if it is missing or damaged.</summary>
    public Face? Open(string name)
    {
        if (_files.TryGetValue(name, out var known)) return known;
        // Names may come from a download, and must not lead out of the folder.
        var path = Path.Combine(AppContext.BaseDirectory, "assets", "fonts", Path.GetFileName(name) + ".ttf");
        var typeface = File.Exists(path) ? SKTypeface.FromFile(path) : null;
        var face = typeface is null ? null : new Face(typeface);
        if (face is null || !face.Has(new Rune('A')))
        {
            World.Current.Log.Warn($"The font file '{path}' is {(File.Exists(path) ? "damaged" : "missing")}; other fonts take its place");
            face?.Dispose();
            face = null;
        }
        return _files[name] = face;
    }

    /// <summary>The system's font for a character, or null if it has none.</summary>
    public Face? FromSystem(Rune character, int weight)
    {
        if (_found.TryGetValue((character, weight), out var known)) return known;
        // One Arabic text should come out of one font, so the form that fewest fonts have chooses it.
        var face = IsArabic(character) && character != _shapedAlef ? FromSystem(_shapedAlef, weight) : null;
        if (face?.Has(character) != true) face = Match(character, weight);
        return _found[(character, weight)] = face;
    }

    /// <summary>What draws boxes where not even the system knows a character.</summary>
    public Face Fallback(int weight) => FromSystem(new Rune('A'), weight) ?? Keep(SKTypeface.Default);

    private Face? Match(Rune character, int weight)
    {
        var typeface = SKFontManager.Default.MatchCharacter(null, new SKFontStyle(weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright), null, character.Value);
        if (typeface is null) return null;
        var face = Keep(typeface);
        return face.Has(character) ? face : null;
    }

    private Face Keep(SKTypeface typeface)
    {
        var name = $"{typeface.FamilyName} {typeface.PostScriptName} {typeface.FontWeight}";
        if (!_system.TryGetValue(name, out var face)) _system[name] = face = new Face(typeface);
        return face;
    }

    private static bool IsArabic(Rune character) => character.Value is >= 0x600 and < 0x700 or >= 0xFB50 and < 0xFE00 or >= 0xFE70 and < 0xFEFF;
}
