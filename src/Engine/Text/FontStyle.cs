using System.Globalization;
using System.Text;

namespace KivoChess.Engine;

/// <summary>How the letters of a label look. A data asset: many labels share one.</summary>
[PackSafe]
public sealed class FontStyle
{
    private Face[]? _usableFaces;
    private (Face, Glyph)? _dots;

    /// <summary>Font files, as in "fonts/Inter-Bold". The first one that has a character draws it, else a font of the system.</summary>
    [Authored] public Face[] Faces = [];

    /// <summary>From 100 to 900: which of the system's fonts stand in.</summary>
    [Authored] public int Weight = 400;

    /// <summary>Leans upright letters over, because the font has no italic files.</summary>
    [Authored] public bool Slanted;

    /// <summary>Room between letters, as a part of the size: -0.015 is 1.5 % narrower.</summary>
    [Authored] public float LetterSpacing;

    /// <summary>From base line to base line, in sizes; 0 leaves it to the font.</summary>
    [Authored] public float LineHeight;

    /// <summary>True if every character can be drawn. Arabic is asked for by "\uFE8D", the form that fewest fonts have.</summary>
    public bool CanShow(string text)
    {
        foreach (var character in text.EnumerateRunes())
            if (!FaceFor(character, null).HasGlyph(character)) return false;
        return true;
    }

    /// <summary>How far a single character moves the pen, for those who cut names to a width by themselves.</summary>
    public float Advance(Rune character, float size) => FaceFor(character, null).Advance(character) * size;

    /// <summary>The face whose measures hold for all lines, so that a foreign word does not move them.</summary>
    internal Face MainFace => UsableFaces[0];

    /// <summary>What stands for text that was left out.</summary>
    internal (Face Face, Glyph Glyph) Dots => _dots ??= ShapeDots();

    /// <summary>The face for the next character; spaces and marks stay with the one before, if it has them.</summary>
    internal Face FaceFor(Rune character, Face? previous)
    {
        if (previous is not null && previous != MainFace && KeepsPreviousFace(character) && previous.HasGlyph(character)) return previous;
        foreach (var face in UsableFaces)
            if (face.HasGlyph(character)) return face;
        return Rune.GetUnicodeCategory(character) is UnicodeCategory.Control or UnicodeCategory.Format
            ? previous ?? MainFace
            : SystemFonts.For(character, Weight) ?? MainFace;
    }

    private Face[] UsableFaces => _usableFaces ??= Array.FindAll(Faces, face => !face.IsEmpty) is { Length: > 0 } faces ? faces : [SystemFonts.Any(Weight)];
    private static SystemFonts SystemFonts => World.Current.Shared<SystemFonts>();

    private (Face, Glyph) ShapeDots()
    {
        List<Glyph> glyphs = [];
        var face = FaceFor(new('…'), null);
        face.Shape("…", 0, 0, glyphs);
        return (face, glyphs[0]);
    }

    private static bool KeepsPreviousFace(Rune character) => Rune.GetUnicodeCategory(character) is UnicodeCategory.SpaceSeparator
        or UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format;
}

/// <summary>What a label wears that was given no font.</summary>
internal sealed class PlainFont
{
    public FontStyle Style { get; } = World.Current.Assets.Load<FontStyle>("fonts/regular");
}
