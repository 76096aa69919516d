using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Buffer = HarfBuzzSharp.Buffer;

namespace KivoChess.Engine;

/// <summary>
/// A drawn character: its number in the face, the place in the text where it began, and its measures for size 1.
/// <paramref name="Size"/> is the size that a tag asked for, else 0.
/// </summary>
internal readonly record struct Glyph(ushort Id, int Char, float X, float Y, float Advance, float Size);

/// <summary>
/// One font: what knows its letters, what sets them side by side, and what draws them. All measures are for size 1.
/// It is never closed by hand: labels may still show it when the bundle that it came from is long gone.
/// </summary>
public sealed class Face
{
    /// <summary>Ligatures and replaced signs such as "->" would draw something else than the characters given. Kerning stays on.</summary>
    private static readonly Feature[] _features =
        [new(Tag.Parse("liga"), 0), new(Tag.Parse("clig"), 0), new(Tag.Parse("calt"), 0)];

    private readonly SKTypeface _typeface;
    private readonly Font _shaper;
    private readonly float _unit;

    /// <exception cref="InvalidDataException">This is no font file, or a damaged one.</exception>
    internal Face(byte[] file) : this(SKTypeface.FromData(SKData.CreateCopy(file)) ?? throw new InvalidDataException("no font"))
    {
        if (IsEmpty) throw new InvalidDataException("a font without letters");
    }

    /// <summary>Takes the place of a file that cannot be read: it has no characters, so that the next face draws them.</summary>
    private Face() : this(SKTypeface.Empty) { }

    internal Face(SKTypeface typeface)
    {
        _typeface = typeface;
        _shaper = CreateShaper(typeface, out var unitsPerSize, out var glyphs);
        _unit = 1f / unitsPerSize;
        IsEmpty = glyphs == 0;
        if (_shaper.TryGetHorizontalFontExtents(out var extents) && extents.Ascender > 0)
            (Ascent, Descent) = (extents.Ascender * _unit, -extents.Descender * _unit);
    }

    /// <summary>How far letters reach above and below the base line, both positive.</summary>
    internal float Ascent { get; } = 0.97f;
    internal float Descent { get; } = 0.24f;

    internal bool IsEmpty { get; }

    internal string Name => _typeface.FamilyName;

    internal bool HasGlyph(Rune character) => _shaper.TryGetNominalGlyph((uint)character.Value, out _);

    internal float Advance(Rune character) =>
        _shaper.TryGetNominalGlyph((uint)character.Value, out var glyph) ? _shaper.GetHorizontalGlyphAdvance(glyph) * _unit : 0;

    /// <summary>
    /// Adds the glyphs of a part of a text. Direction and script are pinned: right-to-left text arrives shaped and in the order
    /// in which it is seen, and a shaper that knew better would turn it round again.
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
            glyphs.Add(new((ushort)infos[i].Codepoint, start + (int)infos[i].Cluster,
                places[i].XOffset * _unit, -places[i].YOffset * _unit, places[i].XAdvance * _unit, size));
        }
    }

    /// <summary>What draws the letters, unhinted: they keep their shape and place at every zoom.</summary>
    internal SKFont CreateFont(float size, bool slanted) => new(_typeface, size, skewX: slanted && !_typeface.IsItalic ? -0.2f : 0)
    {
        Subpixel = true,
        LinearMetrics = true,
        Hinting = SKFontHinting.None,
        Edging = SKFontEdging.Antialias,
    };

    private static Font CreateShaper(SKTypeface typeface, out int unitsPerSize, out int glyphs)
    {
        // The blob reads from the stream as long as it lives, and closes it then.
        using var blob = typeface.OpenStream(out var index)?.ToHarfBuzzBlob() ?? Blob.Empty;
        using var file = new HarfBuzzSharp.Face(blob, index);
        (unitsPerSize, glyphs) = (Math.Max(file.UnitsPerEm, 1), file.GlyphCount);
        var shaper = new Font(file);
        shaper.SetFunctionsOpenType();
        shaper.SetScale(unitsPerSize, unitsPerSize);
        shaper.SetVariations([.. typeface.VariationDesignPosition.Select(at => new Variation { Tag = at.Axis, Value = at.Value })]);
        return shaper;
    }
}
