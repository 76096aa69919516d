using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Shows a text inside its box. Whatever can be read from it, sizes and lines, is right in the same call in which the text
/// was set. Characters are drawn from left to right as given: right-to-left text comes already shaped and in visual order.
/// </summary>
[PackSafe]
public sealed class Label : Visual, ISized
{
    private readonly ShapedText _shaped = new();
    private readonly List<TextLine> _lines = [];
    private readonly List<TextLine> _measuredLines = [];
    private readonly DrawableText _drawableText = new();
    private float _shownSize;
    private Vector2 _availableSize;                  // the part of the box's size for which the lines were broken
    private bool _isShapeOutdated = true, _areLinesOutdated = true, _isDrawableOutdated = true;

    /// <summary>May hold the tags of <see cref="Tags"/>, unless <see cref="Literal"/> is set.</summary>
    [Authored] public string Text { get; set => SetText(ref field, value ?? "", reshape: true); } = "";

    /// <summary>Shows tags as they are written: for what a player typed.</summary>
    [Authored] public bool Literal { get; set => SetText(ref field, value, reshape: true); }

    /// <summary>Null is the plain interface font.</summary>
    [Authored] public FontStyle? Font { get; set => SetText(ref field, value, reshape: true); }

    /// <summary>The size of the letters. With <see cref="AutoSize"/> it reads as the size that was found.</summary>
    public float Size
    {
        get
        {
            if (!AutoSize) return _size;
            UpdateLines();
            return _shownSize;
        }
        set => _size = value;
    }

    /// <summary>The size as it was asked for, which is what templates set and copies take over.</summary>
    [Authored] private float _size { get; set => SetText(ref field, LimitSize(value)); } = 16;

    /// <summary>The largest size that <see cref="AutoSize"/> may take; 0 stands for the size as it was set.</summary>
    [Authored] public float MaxSize { get; set => SetText(ref field, LimitSize(value)); }

    /// <summary>Takes the largest size, in half units, at which the text fits its box without a cut word.</summary>
    [Authored] public bool AutoSize { get; set => SetText(ref field, value); }

    /// <summary>Extra room between letters, as a part of the size, on top of the font's own.</summary>
    [Authored] public float LetterSpacing { get; set => SetText(ref field, value); }

    /// <summary>Extra room between lines, as a part of the size.</summary>
    [Authored] public float LineSpacing { get; set => SetText(ref field, value); }

    [Authored] public TextAlign Align { get; set => Set(ref field, value); } = TextAlign.Left | TextAlign.Top;

    /// <summary>Breaks lines that are wider than the box; otherwise only line feeds do.</summary>
    [Authored] public bool Wrap { get; set => SetText(ref field, value); } = true;

    /// <summary>Makes the lines of a wrapped text about equally long, in place of a last one with a single word.</summary>
    [Authored] public bool EvenLines { get; set => SetText(ref field, value); }

    [Authored] public Overflow Overflow { get; set => SetText(ref field, value); }

    /// <summary>Room to keep free inside the edges of the box.</summary>
    [Authored] public Insets Margins { get; set => SetText(ref field, value); }

    /// <summary>The width of a box that holds the text without wrapping.</summary>
    public float PreferredWidth
    {
        get
        {
            Measure(float.PositiveInfinity);
            return TextLayout.Width(_measuredLines) + Margins.Width;
        }
    }

    /// <summary>How wide another text would be in this label, on one line: where the characters of its own are.</summary>
    public float WidthOf(string text)
    {
        var (shaped, lines) = (new ShapedText(), new List<TextLine>());
        shaped.Shape(text, Style, withTags: !Literal);
        LineBreaker.Break(shaped, FormatFor(FullSize), float.PositiveInfinity, lines);
        return TextLayout.Width(lines);
    }

    /// <summary>The height that the text needs at the present width of the box.</summary>
    public float PreferredHeight => HeightFor(Box.Size.X);

    /// <summary>The height that the text needs in a box of this width. Measured, like all preferred sizes, at the full size.</summary>
    public float HeightFor(float width)
    {
        Measure(Wrap ? width - Margins.Width : float.PositiveInfinity);
        return TextLayout.Height(_measuredLines) + Margins.Height;
    }

    /// <summary>The lines as they are shown. The list is the label's own and follows its next change.</summary>
    public IReadOnlyList<TextLine> Lines
    {
        get
        {
            UpdateLines();
            return _lines;
        }
    }

    SizeWish ISized.Wish(Axis axis) => new(-1, axis == Axis.Horizontal ? PreferredWidth : PreferredHeight, -1);

    /// <summary>The text begins somewhere in its box, so it ends at most its own size outside of the box. A letter may be a little larger than its line.</summary>
    protected internal override Rect? Reach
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
        if (_isDrawableOutdated) _drawableText.Prepare(_shaped, FormatFor(_shownSize), _lines, asOutlines: World.Renderer.OnlyShoots);
        _isDrawableOutdated = false;
        _drawableText.Draw(pen, _lines, Box.Rect.Without(Margins), Align, Color);
    }

    protected override void OnDestroyed() => _drawableText.Clear();

    private float FullSize => AutoSize && MaxSize > 0 ? MaxSize : _size;

    private static float LimitSize(float size) => float.IsFinite(size) ? Math.Clamp(size, 0, Tags.MaxSize) : 0;

    private FontStyle Style => Font ?? World.Shared<PlainFont>().Style;

    private TextFormat FormatFor(float size) => new(Style, size, FullSize, Style.LetterSpacing + LetterSpacing, LineSpacing);

    private void Measure(float width)
    {
        Shape();
        LineBreaker.Break(_shaped, FormatFor(FullSize), width, _measuredLines);
    }

    private void Shape()
    {
        if (!_isShapeOutdated) return;
        _isShapeOutdated = false;
        _shaped.Shape(Text, Style, withTags: !Literal);
    }

    /// <summary>Breaks the lines anew if the text, or a side of the box on which they depend, has changed.</summary>
    private void UpdateLines()
    {
        var room = Box.Size - new Vector2(Margins.Width, Margins.Height);
        var bound = AutoSize || Overflow != Overflow.Show;
        var counts = new Vector2(Wrap || bound ? room.X : 0, bound ? room.Y : 0);
        if (!_areLinesOutdated && counts == _availableSize) return;
        (_areLinesOutdated, _isDrawableOutdated, _availableSize) = (false, true, counts);

        Shape();
        var format = FormatFor(FullSize);
        if (AutoSize) format = format with { Size = TextLayout.FindFittingSize(_shaped, format, room, Wrap, _lines) };
        _shownSize = format.Size;
        LineBreaker.Break(_shaped, format, Wrap ? room.X : float.PositiveInfinity, _lines);
        if (EvenLines && Wrap) TextLayout.BalanceLines(_shaped, format, _lines);
        if (Overflow != Overflow.Show) TextLayout.RemoveOverflow(_shaped, format, room, Overflow == Overflow.Dots, _lines);
    }

    private void SetText<T>(ref T field, T value, bool reshape = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        Set(ref field, value);
        _areLinesOutdated = true;
        _isShapeOutdated |= reshape;
        if (On) World.Layout.Changed(Node);
    }
}
