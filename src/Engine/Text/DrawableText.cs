/*
 * Turns laid-out lines into native Skia objects once, and only places and colours them at each
 * draw. Prepare walks the glyph runs of each line and closes a part where the colour or opacity
 * changes and where the line ends. A new room, alignment or label colour therefore needs no new
 * Prepare. Changed lines do, because parts refer to them by index.
 */
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Native objects that draw a laid-out text, one for each line and colour. They are cached until the layout changes.
/// </summary>
internal sealed class DrawableText
{
    /// <summary>
    /// The drawing's origin is the left end of its line on the baseline. A null colour means the
    /// label's colour, which is chosen only while drawing.
    /// </summary>
    private readonly record struct Part(SKObject Drawing, int Line, Color? Color, float? Alpha);

    private readonly List<Part> _parts = [];

    public void Draw(in Pen pen, List<TextLine> lines, Rect room, TextAlign align, Color color)
    {
        var top = Top(lines, room, align);
        foreach (var part in _parts)
        {
            var line = lines[part.Line];
            // The part's Alpha replaces the opacity of its colour, but is multiplied by the
            // label's: 0.5 in a label of 0.8 gives 0.4.
            var partColor = part.Color ?? color;
            // A text with a colour tag also gets the label's own opacity.
            var alpha = (part.Alpha ?? part.Color?.A ?? 1) * color.A;
            pen.Text(part.Drawing, new(Left(line, room, align), top - line.BaseLine), partColor.WithAlpha(alpha));
        }
    }

    /// <summary>
    /// Returns the upper edge of the text. Y grows upwards here, so baselines are subtracted from
    /// it.
    /// </summary>
    private static float Top(List<TextLine> lines, Rect room, TextAlign align)
    {
        if ((align & TextAlign.Top) != 0)
            return room.Top;
        var height = TextLayout.Height(lines);
        if ((align & TextAlign.Bottom) != 0)
            return room.Bottom + height;
        // With Baseline, the first line's baseline lands on the centre: centre 50 and BaseLine 8
        // give 58, and Draw subtracts the 8 again.
        return room.Center.Y + ((align & TextAlign.Baseline) != 0 && lines.Count > 0 ? lines[0].BaseLine : height / 2);
    }

    private static float Left(in TextLine line, Rect room, TextAlign align) =>
        (align & TextAlign.Center) != 0 ? room.Center.X - line.Width / 2
        : (align & TextAlign.Right) != 0 ? room.Right - line.Width
        : room.Left;

    /// <param name="asOutlines">
    /// Whether to draw letters as outlines. Needed for pictures in tests, because systems smooth letters differently
    /// but fill outlines alike.
    /// </param>
    public void Prepare(ShapedText text, in TextFormat format, List<TextLine> lines, bool asOutlines)
    {
        Clear();
        using var glyphs = new SKTextBlobBuilder();
        using var outlines = asOutlines ? new SKPathBuilder() : null;
        var ids = new ushort[text.Glyphs.Count];
        var points = new SKPoint[text.Glyphs.Count];
        var firstRun = 0;
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            var dots = line.Dots ? format.Style.Dots.Glyph.Advance * format.Size : 0;
            // Right-to-left text has its dots at the left end, so the letters start after them.
            var x = text.IsRightToLeft ? dots : 0;
            TextLook look = default;
            // Skips only runs that end before this line. A run that crosses a line break stays for
            // the next line, so lines have to be in glyph order.
            while (firstRun < text.Runs.Count && text.Runs[firstRun].End <= line.FirstGlyph)
                firstRun++;
            for (var r = firstRun; r < text.Runs.Count && text.Runs[r].First < line.EndGlyph; r++)
            {
                var run = text.Runs[r];
                if ((run.Look.Color, run.Look.Alpha) != (look.Color, look.Alpha))
                    Finish(i, look);
                look = run.Look;
                var (first, end) = (Math.Max(run.First, line.FirstGlyph), Math.Min(run.End, line.EndGlyph));
                if (first == end)
                    continue;
                for (var g = first; g < end; g++)
                {
                    var glyph = text.Glyphs[g];
                    var size = format.SizeOf(glyph);
                    ids[g] = glyph.Id;
                    points[g] = new(x + glyph.X * size, glyph.Y * size);
                    x += glyph.Advance * size + format.SpaceAfter(glyph);
                }
                // One font serves the whole run, so its glyphs must share the size of the first.
                using var font = run.Face.CreateFont(format.SizeOf(text.Glyphs[first]), format.Style.Slanted);
                Add(ids.AsSpan(first..end), font, points.AsSpan(first..end));
            }
            if (line.Dots)
            {
                var (face, glyph) = format.Style.Dots;
                using var font = face.CreateFont(format.Size, format.Style.Slanted);
                // Added before Finish, so the dots get the look of the line's last run.
                Add([glyph.Id], font, [new(text.IsRightToLeft ? 0 : x, 0)]);
            }
            Finish(i, look);
        }

        void Add(ReadOnlySpan<ushort> run, SKFont font, ReadOnlySpan<SKPoint> places)
        {
            if (outlines is null)
            {
                glyphs.AddPositionedRun(run, font, places);
                return;
            }
            for (var i = 0; i < run.Length; i++)
            {
                using var letter = font.GetGlyphPath(run[i]);
                // A glyph without an outline is left out, but keeps its space, because the places
                // are already computed.
                if (letter is not null)
                    outlines.AddPath(letter, places[i].X, places[i].Y, SKPathAddMode.Append);
            }
        }

        void Finish(int line, TextLook look)
        {
            // Both calls also empty the builder for the next part. Build returns null if nothing
            // was added, as when a line's first run has its own colour.
            SKObject? drawing = outlines is null ? glyphs.Build() : outlines.Detach();
            if (drawing is not null)
                _parts.Add(new(drawing, line, look.Color, look.Alpha));
        }
    }

    public void Clear()
    {
        foreach (var part in _parts)
            part.Drawing.Dispose();
        _parts.Clear();
    }
}
