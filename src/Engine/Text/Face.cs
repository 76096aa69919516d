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

/// <summary>One font: what knows its letters, what sets them side by side, and what draws them. All measures are for size 1.</summary>
internal sealed class Face : IDisposable
{
    /// <summary>Ligatures and replaced signs such as "->" would draw something else than the characters given. Kerning stays on.</summary>
    private static readonly Feature[] _plain =
        [new(Tag.Parse("liga"), 0), new(Tag.Parse("clig"), 0), new(Tag.Parse("calt"), 0)];

    private readonly SKTypeface _typeface;
    private readonly Font _shaper;
    private readonly SKFont _font;
    private readonly Buffer _buffer = new();
    private readonly float _unit;

    public Face(SKTypeface typeface)
    {
        _typeface = typeface;
        // The blob reads from the stream as long as it lives, and closes it then.
        using var blob = typeface.OpenStream(out var index)?.ToHarfBuzzBlob() ?? Blob.Empty;
        using var file = new HarfBuzzSharp.Face(blob, index);
        _shaper = new Font(file);
        _shaper.SetFunctionsOpenType();
        _shaper.SetScale(file.UnitsPerEm, file.UnitsPerEm);
        _shaper.SetVariations([.. typeface.VariationDesignPosition.Select(at => new Variation { Tag = at.Axis, Value = at.Value })]);
        _unit = 1f / Math.Max(file.UnitsPerEm, 1);
        _font = new SKFont(typeface) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };

        if (_shaper.TryGetHorizontalFontExtents(out var extents) && extents.Ascender > 0)
            (Ascent, Descent) = (extents.Ascender * _unit, -extents.Descender * _unit);
    }

    /// <summary>How far letters reach above and below the base line, both positive.</summary>
    public float Ascent { get; } = 0.97f;
    public float Descent { get; } = 0.24f;

    public bool Has(Rune character) => _shaper.TryGetNominalGlyph((uint)character.Value, out _);

    public float Advance(Rune character) =>
        _shaper.TryGetNominalGlyph((uint)character.Value, out var glyph) ? _shaper.GetHorizontalGlyphAdvance(glyph) * _unit : 0;

    /// <summary>
    /// Adds the glyphs of a part of a text. Direction and script are pinned: right-to-left text arrives shaped and in the order
    /// in which it is seen, and a shaper that knew better would turn it round again.
    /// </summary>
    public void Shape(ReadOnlySpan<char> text, int start, float size, List<Glyph> into)
    {
        _buffer.ClearContents();
        _buffer.Direction = Direction.LeftToRight;
        _buffer.Script = Script.Latin;
        _buffer.AddUtf16(text);
        _shaper.Shape(_buffer, _plain);
        var infos = _buffer.GetGlyphInfoSpan();
        var places = _buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            into.Add(new((ushort)infos[i].Codepoint, start + (int)infos[i].Cluster,
                places[i].XOffset * _unit, -places[i].YOffset * _unit, places[i].XAdvance * _unit, size));
        }
    }

    /// <summary>The font to draw with. It is one object, set anew by every call: use it up before the next.</summary>
    public SKFont At(float size, bool slanted)
    {
        _font.Size = size;
        _font.SkewX = slanted && !_typeface.IsItalic ? -0.2f : 0;
        return _font;
    }

    public void Dispose()
    {
        _buffer.Dispose();
        _font.Dispose();
        _shaper.Dispose();
        _typeface.Dispose();
    }
}
