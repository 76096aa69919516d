using System.Text;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Finds system fonts for characters that the game's own fonts lack. Reads all fonts once on another thread. Only a
/// character that is needed before this is done has to wait.
/// </summary>
internal sealed class SystemFonts
{
    /// <summary>
    /// The letter alef in its isolated form. The game's Arabic texts use such forms, which many Arabic fonts lack.
    /// </summary>
    private static readonly Rune _shapedAlef = new('\uFE8D');

    private const uint WeightAxis = 0x77676874; // "wght"

    private readonly Task<FontEntry[]> _entries = ReadAllFonts(World.Current.Options.FontFolders);
    private readonly Dictionary<(string File, int Index, int Weight), Face?> _faces = [];
    private readonly Dictionary<(Rune, int Weight), Face?> _faceByCharacter = [];

    /// <summary>Name of the system font that draws Arabic, or null if there is none.</summary>
    public string? ArabicFont => For(_shapedAlef, 400)?.Name;

    /// <summary>Returns a font with the character, or null if the system has none.</summary>
    public Face? For(Rune character, int weight)
    {
        if (_faceByCharacter.TryGetValue((character, weight), out var known))
            return known;
        // All letters of an Arabic text should use the same font, so it is chosen by the letter form that the fewest
        // fonts have.
        var face = IsArabic(character) && character != _shapedAlef ? For(_shapedAlef, weight) : null;
        if (face?.HasGlyph(character) != true)
            face = FindBest(character, weight);
        return _faceByCharacter[(character, weight)] = face;
    }

    /// <summary>
    /// Returns a system font for a text style, because none of the style's own font files can be read.
    /// </summary>
    public Face Any(int weight) => For(new('A'), weight) ?? new Face(SKTypeface.Empty);

    /// <summary>
    /// Returns the font that is most similar to the game's own: upright, plain and of normal width. Among equals, the
    /// order of files decides.
    /// </summary>
    private Face? FindBest(Rune character, int weight) =>
        _entries
            .GetAwaiter()
            .GetResult()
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
        if (_faces.TryGetValue((entry.File, entry.Index, weight), out var face))
            return face;
        if (SKTypeface.FromFile(entry.File, entry.Index) is { } typeface)
            face = new(WithWeight(typeface, weight));
        return _faces[(entry.File, entry.Index, weight)] = face;
    }

    /// <summary>Applies the weight to a font that contains all weights.</summary>
    private static SKTypeface WithWeight(SKTypeface typeface, int weight) =>
        Array.Exists(typeface.VariationDesignParameters, static axis => axis.Tag == WeightAxis)
            ? typeface.Clone([new() { Axis = WeightAxis, Value = weight }]) ?? typeface
            : typeface;

    private static Task<FontEntry[]> ReadAllFonts(IEnumerable<string>? folders) =>
        Task.Run(() =>
            FontFolders.FindFonts(folders ?? FontFolders.GetSystemFolders()).SelectMany(FontEntry.Read).ToArray()
        );

    private static bool IsArabic(Rune character) =>
        character.Value is >= 0x600 and < 0x700 or >= 0xFB50 and < 0xFE00 or >= 0xFE70 and < 0xFEFF;
}
