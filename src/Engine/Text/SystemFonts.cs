using System.Text;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>The system's fonts, which draw what the game's own lack.</summary>
internal sealed class SystemFonts
{
    /// <summary>Alef in the form in which it stands alone. Many Arabic fonts lack these forms, and our Arabic texts consist of them.</summary>
    private static readonly Rune _shapedAlef = new('\uFE8D');

    private readonly Dictionary<string, Face> _faces = [];
    private readonly Dictionary<(Rune, int Weight), Face?> _found = [];

    /// <summary>The font for a character, or null if the system has none.</summary>
    public Face? For(Rune character, int weight)
    {
        if (_found.TryGetValue((character, weight), out var known)) return known;
        // One Arabic text should come out of one font, so the form that fewest fonts have chooses it.
        var face = IsArabic(character) && character != _shapedAlef ? For(_shapedAlef, weight) : null;
        if (face?.Has(character) != true) face = Match(character, weight);
        return _found[(character, weight)] = face;
    }

    /// <summary>For a style none of whose own fonts can be read.</summary>
    public Face Any(int weight) => For(new('A'), weight) ?? Keep(SKTypeface.Default);

    private Face? Match(Rune character, int weight)
    {
        using var style = new SKFontStyle(weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        if (SKFontManager.Default.MatchCharacter(null, style, null, character.Value) is not { } typeface) return null;
        var face = Keep(typeface);
        return face.Has(character) ? face : null;
    }

    private Face Keep(SKTypeface typeface)
    {
        var name = $"{typeface.FamilyName} {typeface.PostScriptName} {typeface.FontWeight}";
        if (!_faces.TryGetValue(name, out var face)) _faces[name] = face = new Face(typeface);
        return face;
    }

    private static bool IsArabic(Rune character) => character.Value is >= 0x600 and < 0x700 or >= 0xFB50 and < 0xFE00 or >= 0xFE70 and < 0xFEFF;
}
