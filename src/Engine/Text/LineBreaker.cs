namespace KivoChess.Engine;

/// <summary>
/// How a shaped text is set: the spacings are parts of the size, and <paramref name="FullSize"/> is the size before the label
/// looked for a smaller one that fits.
/// </summary>
internal readonly record struct Setting(FontStyle Style, float Size, float FullSize, float LetterSpacing, float LineSpacing)
{
    /// <summary>Sizes named in tags shrink along with the rest.</summary>
    public float SizeOf(in Glyph glyph) => glyph.Size > 0 ? glyph.Size * Shrunk : Size;

    /// <summary>Glyphs without width are marks that sit on the letter before.</summary>
    public float SpaceAfter(in Glyph glyph) => glyph.Advance == 0 ? 0 : LetterSpacing * SizeOf(glyph);

    private float Shrunk => FullSize > 0 ? Size / FullSize : 1;

    public float Slack => Size * 0.002f;
}

/// <summary>
/// Cuts a shaped text into lines: at every line feed, at the last space that fits, and inside a word that is wider than the line.
/// </summary>
internal ref struct LineBreaker
{
    private readonly ShapedText _text;
    private readonly Setting _setting;
    private readonly float _limit;
    private readonly List<TextLine> _lines;
    private int _glyph, _character;     // where the next line begins
    private float _top;
    private bool _wordCut;

    private LineBreaker(ShapedText text, in Setting setting, float width, List<TextLine> lines)
    {
        _text = text;
        _setting = setting;
        _limit = width + setting.Slack;     // a box made to the width of its text is a sum of fractions, and must still hold it
        _lines = lines;
    }

    /// <summary>Fills <paramref name="lines"/> anew; answers whether every word stayed whole.</summary>
    public static bool Break(ShapedText text, in Setting setting, float width, List<TextLine> lines)
    {
        lines.Clear();
        if (text.Glyphs.Count == 0) return true;
        var breaker = new LineBreaker(text, setting, width, lines);
        while (breaker.TakeLine()) { }
        return !breaker._wordCut;
    }

    /// <summary>Takes one line off the text; false after the last one.</summary>
    private bool TakeLine()
    {
        var glyphs = _text.Glyphs;
        var (x, end, tallest) = (0f, 0f, 0f);
        var space = (Glyph: -1, After: 0, End: 0f, Tallest: 0f);    // the last place where the line may end
        for (var i = _glyph; i < glyphs.Count; i++)
        {
            var glyph = glyphs[i];
            var character = _text.Text[glyph.Char];
            var size = _setting.SizeOf(glyph);
            if (character == '\n')
            {
                EndLine(i, glyph.Char, end, tallest);
                while (i < glyphs.Count && glyphs[i].Char == glyph.Char) i++;
                (_glyph, _character) = (i, glyph.Char + 1);
                return true;
            }
            var right = x + glyph.Advance * size;
            if (IsSpace(character))
            {
                space = space.After == i && space.Glyph >= 0 ? space with { After = i + 1 } : (i, i + 1, end, tallest);
            }
            else if (right > _limit && i > _glyph && glyphs[i - 1].Char != glyph.Char)
            {
                if (space.Glyph >= 0)
                {
                    EndLine(space.Glyph, glyphs[space.Glyph].Char, space.End, space.Tallest);
                    (_glyph, _character) = (space.After, glyphs[space.After - 1].Char + 1);
                }
                else
                {
                    _wordCut = true;
                    EndLine(i, glyph.Char, end, tallest);
                    (_glyph, _character) = (i, glyph.Char);
                }
                return true;
            }
            end = right;
            x = right + _setting.SpaceAfter(glyph);
            tallest = Math.Max(tallest, size);
        }
        var hanging = end > _limit && space.After == glyphs.Count;
        EndLine(glyphs.Count, _text.Text.Length, hanging ? space.End : end, tallest);
        return false;
    }

    private void EndLine(int endGlyph, int endCharacter, float width, float tallest)
    {
        if (tallest == 0) tallest = _setting.Size;
        var face = _setting.Style.Main;
        var letters = face.Ascent + face.Descent;
        var height = _setting.Style.LineHeight > 0 ? _setting.Style.LineHeight : letters;
        if (_lines.Count > 0) _top += _setting.LineSpacing * _setting.Size;
        _lines.Add(new(_character, endCharacter - _character, width, height * tallest)
        {
            FirstGlyph = _glyph,
            EndGlyph = endGlyph,
            BaseLine = _top + ((height - letters) / 2 + face.Ascent) * tallest,
            Bottom = _top += height * tallest,
        });
    }

    private static bool IsSpace(char character) => character switch
    {
        '\u00A0' or '\u2007' or '\u202F' => false,      // made to hold words together
        '\u200B' => true,
        _ => char.IsWhiteSpace(character),
    };
}
