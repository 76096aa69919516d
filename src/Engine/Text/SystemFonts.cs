using System.Text;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// The system's fonts, which draw what the game's own lack. Their folders are looked through once, on another thread, and only
/// who needs a letter before that has ended waits for it.
/// </summary>
internal sealed class SystemFonts
{
    /// <summary>Alef in the form in which it stands alone. Many Arabic fonts lack these forms, and our Arabic texts consist of them.</summary>
    private static readonly Rune _shapedAlef = new('\uFE8D');

    private const uint WeightAxis = 0x77676874;     // "wght"

    private readonly Task<FontEntry[]> _entries = ReadAllFonts(World.Current.Options.FontFolders);
    private readonly Dictionary<(string File, int Index, int Weight), Face?> _faces = [];
    private readonly Dictionary<(Rune, int Weight), Face?> _faceByCharacter = [];

    /// <summary>The name of the font in which Arabic is written here, if there is one.</summary>
    public string? ArabicFont => For(_shapedAlef, 400)?.Name;

    /// <summary>The font for a character, or null if the system has none.</summary>
    public Face? For(Rune character, int weight)
    {
        if (_faceByCharacter.TryGetValue((character, weight), out var known)) return known;
        // One Arabic text should come out of one font, so the form that fewest fonts have chooses it.
        var face = IsArabic(character) && character != _shapedAlef ? For(_shapedAlef, weight) : null;
        if (face?.HasGlyph(character) != true) face = FindBest(character, weight);
        return _faceByCharacter[(character, weight)] = face;
    }

    /// <summary>For a style none of whose own fonts can be read.</summary>
    public Face Any(int weight) => For(new('A'), weight) ?? new Face(SKTypeface.Empty);

    /// <summary>An upright font as plain as the game's own before any other; equals follow in the order of their files.</summary>
    private Face? FindBest(Rune character, int weight) => _entries.GetAwaiter().GetResult()
        .Where(entry => entry.MayHave(character))
        .OrderBy(static entry => entry.Slanted)
        .ThenBy(static entry => entry.Kind)
        .ThenBy(static entry => !entry.IsNamedSans)
        .ThenBy(static entry => Math.Abs(entry.Width - 5))
        .ThenBy(entry => Math.Abs(entry.Weight - weight))
        .Select(entry => Open(entry, weight))
        .FirstOrDefault(face => face?.HasGlyph(character) == true);

    private Face? Open(FontEntry entry, int weight)
    {
        if (_faces.TryGetValue((entry.File, entry.Index, weight), out var face)) return face;
        if (SKTypeface.FromFile(entry.File, entry.Index) is { } typeface) face = new(WithWeight(typeface, weight));
        return _faces[(entry.File, entry.Index, weight)] = face;
    }

    /// <summary>Some fonts hold all weights in one.</summary>
    private static SKTypeface WithWeight(SKTypeface typeface, int weight) =>
        Array.Exists(typeface.VariationDesignParameters, static axis => axis.Tag == WeightAxis)
            ? typeface.Clone([new() { Axis = WeightAxis, Value = weight }]) ?? typeface : typeface;

    private static Task<FontEntry[]> ReadAllFonts(IEnumerable<string>? folders) =>
        Task.Run(() => FontFolders.FindFonts(folders ?? FontFolders.GetSystemFolders()).SelectMany(FontEntry.Read).ToArray());

    private static bool IsArabic(Rune character) => character.Value is >= 0x600 and < 0x700 or >= 0xFB50 and < 0xFE00 or >= 0xFE70 and < 0xFEFF;
}
