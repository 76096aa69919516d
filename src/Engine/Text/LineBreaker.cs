namespace KivoChess.Engine;

/// <summary>
/// Font, size and spacing of a shaped text. Spacings are relative to the size. <paramref name="FullSize"/> is the size
/// before the text was made smaller to fit its label.
/// </summary>
internal readonly record struct TextFormat(
    FontStyle Style,
    float Size,
    float FullSize,
    float LetterSpacing,
    float LineSpacing
)
{
    /// <summary>Returns the size of a glyph. Sizes from tags shrink with the rest of the text.</summary>
    public float SizeOf(in Glyph glyph) => glyph.Size > 0 ? glyph.Size * ShrinkFactor : Size;

    /// <summary>
    /// Returns the space after a glyph. A glyph without width is a mark on the previous letter and gets none.
    /// </summary>
    public float SpaceAfter(in Glyph glyph) => glyph.Advance == 0 ? 0 : LetterSpacing * SizeOf(glyph);

    private float ShrinkFactor => FullSize > 0 ? Size / FullSize : 1;

    public float Tolerance => Size * 0.002f;
}

/// <summary>
/// Breaks a shaped text into lines: at each line feed, at the last space that fits, and inside a word that is wider
/// than the line.
/// </summary>
internal ref struct LineBreaker
{
    private readonly ShapedText _text;
    private readonly TextFormat _format;
    private readonly float _maxWidth;
    private readonly List<TextLine> _lines;
    private int _glyph;
    private int _character; // start of the next line
    private float _top;
    private bool _hasCutWord;

    private LineBreaker(ShapedText text, in TextFormat format, float width, List<TextLine> lines)
    {
        _text = text;
        _format = format;
        // Adds a tolerance, because rounding errors could otherwise make a box with exactly the text's width too
        // narrow.
        _maxWidth = width + format.Tolerance;
        _lines = lines;
    }

    /// <summary>Replaces the content of <paramref name="lines"/>. Returns false if a word had to be broken.</summary>
    public static bool Break(ShapedText text, in TextFormat format, float width, List<TextLine> lines)
    {
        lines.Clear();
        if (text.Glyphs.Count == 0)
            return true;
        var breaker = new LineBreaker(text, format, width, lines);
        while (breaker.BreakNextLine()) { }
        return !breaker._hasCutWord;
    }

    /// <summary>Adds the next line. Returns false after the last one.</summary>
    private bool BreakNextLine()
    {
        var glyphs = _text.Glyphs;
        var (x, end, tallest) = (0f, 0f, 0f);
        var space = (Glyph: -1, After: 0, End: 0f, Tallest: 0f); // last position where the line can be broken
        for (var i = _glyph; i < glyphs.Count; i++)
        {
            var glyph = glyphs[i];
            var character = _text.Text[glyph.Char];
            var size = _format.SizeOf(glyph);
            if (character == '\n')
            {
                AddLine(i, glyph.Char, end, tallest);
                while (i < glyphs.Count && glyphs[i].Char == glyph.Char)
                    i++;
                _glyph = i;
                _character = glyph.Char + 1;
                return true;
            }
            var right = x + glyph.Advance * size;
            if (IsSpace(character))
            {
                space = space.After == i && space.Glyph >= 0 ? space with { After = i + 1 } : (i, i + 1, end, tallest);
            }
            else if (right > _maxWidth && i > _glyph && glyphs[i - 1].Char != glyph.Char)
            {
                if (space.Glyph >= 0)
                {
                    AddLine(space.Glyph, glyphs[space.Glyph].Char, space.End, space.Tallest);
                    _glyph = space.After;
                    _character = glyphs[space.After - 1].Char + 1;
                }
                else
                {
                    _hasCutWord = true;
                    AddLine(i, glyph.Char, end, tallest);
                    _glyph = i;
                    _character = glyph.Char;
                }
                return true;
            }
            end = right;
            x = right + _format.SpaceAfter(glyph);
            tallest = Math.Max(tallest, size);
        }
        var hanging = end > _maxWidth && space.After == glyphs.Count;
        AddLine(glyphs.Count, _text.Text.Length, hanging ? space.End : end, tallest);
        return false;
    }

    private void AddLine(int endGlyph, int endCharacter, float width, float tallest)
    {
        if (tallest == 0)
            tallest = _format.Size;
        var face = _format.Style.MainFace;
        var letters = face.Ascent + face.Descent;
        var height = _format.Style.LineHeight > 0 ? _format.Style.LineHeight : letters;
        if (_lines.Count > 0)
            _top += _format.LineSpacing * _format.Size;
        _lines.Add(
            new(_character, endCharacter - _character, width, height * tallest)
            {
                FirstGlyph = _glyph,
                EndGlyph = endGlyph,
                BaseLine = _top + ((height - letters) / 2 + face.Ascent) * tallest,
                Bottom = _top += height * tallest,
            }
        );
    }

    private static bool IsSpace(char character) =>
        character switch
        {
            '\u00A0' or '\u2007' or '\u202F' => false, // spaces that forbid a line break
            '\u200B' => true,
            _ => char.IsWhiteSpace(character),
        };
}
