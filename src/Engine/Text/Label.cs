using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Shows a text inside its box. Sizes and lines are up to date as soon as the text is set. Characters are drawn from
/// left to right as given, so right-to-left text has to be shaped and in visual order.
/// </summary>
[PackSafe]
public sealed class Label : Visual, ISized
{
    private readonly ShapedText _shaped = new();
    private readonly List<TextLine> _lines = [];
    private readonly List<TextLine> _measuredLines = [];
    private readonly DrawableText _drawableText = new();
    private float _shownSize;
    private Vector2 _availableSize; // size for which the lines were broken; 0 for an axis that did not matter
    private bool _isShapeOutdated = true;
    private bool _areLinesOutdated = true;
    private bool _isDrawableOutdated = true;

    /// <summary>
    /// The text to show. It may contain the tags of <see cref="Tags"/>, unless <see cref="Literal"/> is set.
    /// </summary>
    [Authored]
    public string Text
    {
        get;
        set => SetText(ref field, value ?? "", reshape: true);
    } = "";

    /// <summary>Whether to show tags as plain text. Needed for text that a player typed.</summary>
    [Authored]
    public bool Literal
    {
        get;
        set => SetText(ref field, value, reshape: true);
    }

    /// <summary>Font of the text, or null for the interface's regular font.</summary>
    [Authored]
    public FontStyle? Font
    {
        get;
        set => SetText(ref field, value, reshape: true);
    }

    /// <summary>Size of the letters. With <see cref="AutoSize"/>, returns the size that was found.</summary>
    public float Size
    {
        get
        {
            if (!AutoSize)
                return _size;
            UpdateLines();
            return _shownSize;
        }
        set => _size = value;
    }

    /// <summary>Size as it was set. Templates set this value, and copies get it.</summary>
    [Authored]
    private float _size
    {
        get;
        set => SetText(ref field, LimitSize(value));
    } = 16;

    /// <summary>Maximum size for <see cref="AutoSize"/>. 0 means the size that was set.</summary>
    [Authored]
    public float MaxSize
    {
        get;
        set => SetText(ref field, LimitSize(value));
    }

    /// <summary>
    /// Uses the largest size, in steps of half a unit, at which the text fits its box without a broken word.
    /// </summary>
    [Authored]
    public bool AutoSize
    {
        get;
        set => SetText(ref field, value);
    }

    /// <summary>Extra space between letters, relative to the size, in addition to the font's own.</summary>
    [Authored]
    public float LetterSpacing
    {
        get;
        set => SetText(ref field, value);
    }

    /// <summary>Extra space between lines, relative to the size.</summary>
    [Authored]
    public float LineSpacing
    {
        get;
        set => SetText(ref field, value);
    }

    [Authored]
    public TextAlign Align
    {
        get;
        set => Set(ref field, value);
    } = TextAlign.Left | TextAlign.Top;

    /// <summary>Breaks lines that are wider than the box. Otherwise only line feeds start a new line.</summary>
    [Authored]
    public bool Wrap
    {
        get;
        set => SetText(ref field, value);
    } = true;

    /// <summary>
    /// Makes the lines of a wrapped text about equally long, so that the last one is not a single word.
    /// </summary>
    [Authored]
    public bool EvenLines
    {
        get;
        set => SetText(ref field, value);
    }

    [Authored]
    public Overflow Overflow
    {
        get;
        set => SetText(ref field, value);
    }

    /// <summary>Space to keep free inside the edges of the box.</summary>
    [Authored]
    public Insets Margins
    {
        get;
        set => SetText(ref field, value);
    }

    /// <summary>Width of a box in which the text needs no wrapping.</summary>
    public float PreferredWidth
    {
        get
        {
            Measure(float.PositiveInfinity);
            return TextLayout.Width(_measuredLines) + Margins.Width;
        }
    }

    /// <summary>Returns the width of another text on one line of this label.</summary>
    public float WidthOf(string text)
    {
        var (shaped, lines) = (new ShapedText(), new List<TextLine>());
        shaped.Shape(text, Style, withTags: !Literal);
        LineBreaker.Break(shaped, FormatFor(FullSize), float.PositiveInfinity, lines);
        return TextLayout.Width(lines);
    }

    /// <summary>Height that the text needs at the current width of the box.</summary>
    public float PreferredHeight => HeightFor(Box.Size.X);

    /// <summary>Returns the height that the text needs in a box of this width, at its full size.</summary>
    public float HeightFor(float width)
    {
        Measure(Wrap ? width - Margins.Width : float.PositiveInfinity);
        return TextLayout.Height(_measuredLines) + Margins.Height;
    }

    /// <summary>Lines of the text as they are shown. The next change of the label also changes this list.</summary>
    public IReadOnlyList<TextLine> Lines
    {
        get
        {
            UpdateLines();
            return _lines;
        }
    }

    SizeRequest ISized.GetSizeRequest(Axis axis) =>
        new(-1, axis == Axis.Horizontal ? PreferredWidth : PreferredHeight, -1);

    /// <summary>
    /// Area in which the text is drawn. The text starts inside its box, so it can extend beyond the edges by no more
    /// than its own size. One letter's size is added because a letter may be a little larger than its line.
    /// </summary>
    protected internal override Rect? DrawnBounds
    {
        get
        {
            UpdateLines();
            var (width, height) = (-TextLayout.Width(_lines) - _shownSize, -TextLayout.Height(_lines) - _shownSize);
            return Box.Rect.Without(Margins).Without(new(width, height, width, height));
        }
    }

    protected override void Draw(in Pen pen)
    {
        UpdateLines();
        if (_isDrawableOutdated)
            _drawableText.Prepare(_shaped, FormatFor(_shownSize), _lines, asOutlines: World.Renderer.DrawsNoFrames);
        _isDrawableOutdated = false;
        _drawableText.Draw(pen, _lines, Box.Rect.Without(Margins), Align, Color);
    }

    protected override void OnDestroyed() => _drawableText.Clear();

    private float FullSize => AutoSize && MaxSize > 0 ? MaxSize : _size;

    private static float LimitSize(float size) => float.IsFinite(size) ? Math.Clamp(size, 0, Tags.MaxSize) : 0;

    private FontStyle Style => Font ?? World.Shared<DefaultFont>().Style;

    private TextFormat FormatFor(float size) =>
        new(Style, size, FullSize, Style.LetterSpacing + LetterSpacing, LineSpacing);

    private void Measure(float width)
    {
        Shape();
        LineBreaker.Break(_shaped, FormatFor(FullSize), width, _measuredLines);
    }

    private void Shape()
    {
        if (!_isShapeOutdated)
            return;
        _isShapeOutdated = false;
        _shaped.Shape(Text, Style, withTags: !Literal);
    }

    /// <summary>
    /// Breaks the lines again if the text has changed, or an axis of the box on which the lines depend.
    /// </summary>
    private void UpdateLines()
    {
        var room = Box.Size - new Vector2(Margins.Width, Margins.Height);
        var bound = AutoSize || Overflow != Overflow.Show;
        var counts = new Vector2(Wrap || bound ? room.X : 0, bound ? room.Y : 0);
        if (!_areLinesOutdated && counts == _availableSize)
            return;
        _areLinesOutdated = false;
        _isDrawableOutdated = true;
        _availableSize = counts;

        Shape();
        var format = FormatFor(FullSize);
        if (AutoSize)
            format = format with { Size = TextLayout.FindFittingSize(_shaped, format, room, Wrap, _lines) };
        _shownSize = format.Size;
        LineBreaker.Break(_shaped, format, Wrap ? room.X : float.PositiveInfinity, _lines);
        if (EvenLines && Wrap)
            TextLayout.BalanceLines(_shaped, format, _lines);
        if (Overflow != Overflow.Show)
            TextLayout.RemoveOverflow(_shaped, format, room, Overflow == Overflow.Dots, _lines);
    }

    private void SetText<T>(ref T field, T value, bool reshape = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        Set(ref field, value);
        _areLinesOutdated = true;
        _isShapeOutdated |= reshape;
        if (On)
            World.Layout.Changed(Node);
    }
}
