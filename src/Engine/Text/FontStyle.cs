using System.Globalization;
using System.Text;

namespace KivoChess.Engine;

/// <summary>Font, weight and spacing of a text. This is a data asset that many labels share.</summary>
[PackSafe]
public sealed class FontStyle
{
    private Face[]? _usableFaces;
    private (Face, Glyph)? _dots;

    /// <summary>
    /// Font files, such as "fonts/Inter-Bold". The first one that has a character draws it, otherwise a font of the
    /// system.
    /// </summary>
    [Authored]
    public Face[] Faces = [];

    /// <summary>From 100 to 900. Only used to choose a system font for missing characters.</summary>
    [Authored]
    public int Weight = 400;

    /// <summary>Slants upright letters, for fonts without an italic file.</summary>
    [Authored]
    public bool Slanted;

    /// <summary>Extra space between letters, relative to the size: -0.015 is 1.5 % narrower.</summary>
    [Authored]
    public float LetterSpacing;

    /// <summary>Distance between baselines, relative to the size. 0 uses the font's own value.</summary>
    [Authored]
    public float LineHeight;

    /// <summary>
    /// Returns whether all characters can be drawn. To test for Arabic, pass "\uFE8D", the form that the fewest fonts
    /// have.
    /// </summary>
    public bool CanShow(string text)
    {
        foreach (var character in text.EnumerateRunes())
            if (!FaceFor(character, null).HasGlyph(character))
                return false;
        return true;
    }

    /// <summary>
    /// Returns the width of a single character, for callers that shorten names to a width themselves.
    /// </summary>
    public float Advance(Rune character, float size) => FaceFor(character, null).Advance(character) * size;

    /// <summary>Font that defines the height of all lines, so that a foreign word does not move them.</summary>
    internal Face MainFace => UsableFaces[0];

    /// <summary>The "…" that replaces removed text.</summary>
    internal (Face Face, Glyph Glyph) Dots => _dots ??= ShapeDots();

    /// <summary>
    /// Returns the font for the next character. Spaces and combining marks use the previous character's font if it has
    /// them.
    /// </summary>
    internal Face FaceFor(Rune character, Face? previous)
    {
        if (
            previous is not null
            && previous != MainFace
            && KeepsPreviousFace(character)
            && previous.HasGlyph(character)
        )
            return previous;
        foreach (var face in UsableFaces)
            if (face.HasGlyph(character))
                return face;
        return Rune.GetUnicodeCategory(character) is UnicodeCategory.Control or UnicodeCategory.Format
            ? previous ?? MainFace
            : SystemFonts.For(character, Weight) ?? MainFace;
    }

    private Face[] UsableFaces =>
        _usableFaces ??= Array.FindAll(Faces, face => !face.IsEmpty) is { Length: > 0 } faces
            ? faces
            : [SystemFonts.Any(Weight)];
    private static SystemFonts SystemFonts => World.Current.Shared<SystemFonts>();

    private (Face, Glyph) ShapeDots()
    {
        List<Glyph> glyphs = [];
        var face = FaceFor(new('…'), null);
        face.Shape("…", 0, 0, glyphs);
        return (face, glyphs[0]);
    }

    private static bool KeepsPreviousFace(Rune character) =>
        Rune.GetUnicodeCategory(character)
            is UnicodeCategory.SpaceSeparator
                or UnicodeCategory.NonSpacingMark
                or UnicodeCategory.SpacingCombiningMark
                or UnicodeCategory.EnclosingMark
                or UnicodeCategory.Format;
}

/// <summary>Default font of labels.</summary>
internal sealed class DefaultFont
{
    public FontStyle Style { get; } = World.Current.Assets.Load<FontStyle>("fonts/regular");
}
