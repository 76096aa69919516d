using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Buffer = HarfBuzzSharp.Buffer;

namespace KivoChess.Engine;

/// <summary>
/// A glyph in a text: its number in the font, the index of its first character in the text, and its offset and width
/// for size 1. <paramref name="Size"/> comes from a size tag, and is 0 without one.
/// </summary>
internal readonly record struct Glyph(ushort Id, int Char, float X, float Y, float Advance, float Size);

/// <summary>
/// A font. Finds, positions and draws its characters. All measures are for text size 1. Never disposed explicitly,
/// because labels may still show the font after its bundle has been closed.
/// </summary>
public sealed class Face
{
    /// <summary>
    /// Switches off ligatures and replacements such as an arrow for "->", so that the given characters are drawn.
    /// Kerning stays on.
    /// </summary>
    private static readonly Feature[] _features =
    [
        new(Tag.Parse("liga"), 0),
        new(Tag.Parse("clig"), 0),
        new(Tag.Parse("calt"), 0),
    ];

    private readonly SKTypeface _typeface;
    private readonly Font _shaper;
    private readonly float _unit;

    /// <exception cref="InvalidDataException">The file is damaged or no font.</exception>
    internal Face(byte[] file)
        : this(SKTypeface.FromData(SKData.CreateCopy(file)) ?? throw new InvalidDataException("not a font file"))
    {
        if (IsEmpty)
            throw new InvalidDataException("a font without letters");
    }

    /// <summary>
    /// Creates an empty font in place of a file that cannot be read. It has no characters, so the next font in a list
    /// draws them.
    /// </summary>
    private Face()
        : this(SKTypeface.Empty) { }

    internal Face(SKTypeface typeface)
    {
        _typeface = typeface;
        _shaper = CreateShaper(typeface, out var unitsPerSize, out var glyphs);
        _unit = 1f / unitsPerSize;
        IsEmpty = glyphs == 0;
        if (_shaper.TryGetHorizontalFontExtents(out var extents) && extents.Ascender > 0)
        {
            Ascent = extents.Ascender * _unit;
            Descent = -extents.Descender * _unit;
        }
    }

    /// <summary>Height of letters above and below the baseline, both positive.</summary>
    internal float Ascent { get; } = 0.97f;
    internal float Descent { get; } = 0.24f;

    internal bool IsEmpty { get; }

    internal string Name => _typeface.FamilyName;

    internal bool HasGlyph(Rune character) => _shaper.TryGetNominalGlyph((uint)character.Value, out _);

    internal float Advance(Rune character) =>
        _shaper.TryGetNominalGlyph((uint)character.Value, out var glyph)
            ? _shaper.GetHorizontalGlyphAdvance(glyph) * _unit
            : 0;

    /// <summary>
    /// Adds the glyphs of a part of a text. Always shapes from left to right as Latin text, because right-to-left text
    /// arrives already shaped and in visual order, and would otherwise be reversed again.
    /// </summary>
    internal void Shape(ReadOnlySpan<char> text, int start, float size, List<Glyph> glyphs)
    {
        using var buffer = new Buffer { Direction = Direction.LeftToRight, Script = Script.Latin };
        buffer.AddUtf16(text);
        _shaper.Shape(buffer, _features);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            glyphs.Add(
                new(
                    (ushort)infos[i].Codepoint,
                    start + (int)infos[i].Cluster,
                    places[i].XOffset * _unit,
                    -places[i].YOffset * _unit,
                    places[i].XAdvance * _unit,
                    size
                )
            );
        }
    }

    /// <summary>
    /// Creates the font for drawing. Without hinting, so that letters keep their shape and position at every zoom.
    /// </summary>
    internal SKFont CreateFont(float size, bool slanted) =>
        new(_typeface, size, skewX: slanted && !_typeface.IsItalic ? -0.2f : 0)
        {
            Subpixel = true,
            LinearMetrics = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
        };

    private static Font CreateShaper(SKTypeface typeface, out int unitsPerSize, out int glyphs)
    {
        // The blob reads from the stream while it exists, and then closes it.
        using var blob = typeface.OpenStream(out var index)?.ToHarfBuzzBlob() ?? Blob.Empty;
        using var file = new HarfBuzzSharp.Face(blob, index);
        unitsPerSize = Math.Max(file.UnitsPerEm, 1);
        glyphs = file.GlyphCount;
        var shaper = new Font(file);
        shaper.SetFunctionsOpenType();
        shaper.SetScale(unitsPerSize, unitsPerSize);
        shaper.SetVariations([
            .. typeface.VariationDesignPosition.Select(at => new Variation { Tag = at.Axis, Value = at.Value }),
        ]);
        return shaper;
    }
}
