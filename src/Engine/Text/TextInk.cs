/*
 * Turns glyphs already broken into lines into Skia text blobs or paths, and draws them at a place
 * and in a colour given at each call. Lay builds a stroke for each stretch of equal tag colour and
 * opacity in a line, measured from the line's left edge. Draw adds the alignment and the label's
 * colour, so a change of these needs no new Lay. Strokes refer to lines by index, so Draw must get
 * the same lines as the last Lay.
 */
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>The drawn form of a laid-out text: native objects, one for each line and colour, kept until the layout changes.</summary>
internal sealed class TextInk
{
    private readonly record struct Stroke(SKObject Ink, int Line, Color? Color, float? Alpha);

    private readonly List<Stroke> _strokes = [];

    public void Draw(in Pen pen, List<TextLine> lines, Rect room, TextAlign align, Color color)
    {
        var top = Top(lines, room, align);
        foreach (var stroke in _strokes)
        {
            var line = lines[stroke.Line];
            var ink = stroke.Color ?? color;
            // An alpha tag replaces the opacity of a colour tag: with a label at 0.5, a colour tag
            // at 0.5 gives 0.25, but an alpha tag of 1 inside it gives 0.5.
            var alpha = (stroke.Alpha ?? stroke.Color?.A ?? 1) * color.A;   // a fading label takes its tags along
            pen.Text(stroke.Ink, new(Left(line, room, align), top - line.BaseLine), ink.WithAlpha(alpha));
        }
    }

    /// <summary>
    /// Y grows upwards here, so the text's top lies above the room's bottom by the text's height,
    /// and baselines are subtracted from it.
    /// </summary>
    private static float Top(List<TextLine> lines, Rect room, TextAlign align)
    {
        if ((align & TextAlign.Top) != 0) return room.Top;
        var height = TextLayout.Height(lines);
        if ((align & TextAlign.Bottom) != 0) return room.Bottom + height;
        return room.Center.Y + ((align & TextAlign.Baseline) != 0 && lines.Count > 0 ? lines[0].BaseLine : height / 2);
    }

    private static float Left(in TextLine line, Rect room, TextAlign align) =>
        (align & TextAlign.Center) != 0 ? room.Center.X - line.Width / 2
        : (align & TextAlign.Right) != 0 ? room.Right - line.Width
        : room.Left;

    /// <param name="asOutlines">For a test's pictures: each system smooths letters in its own way, but all of them fill an outline alike.</param>
    public void Lay(ShapedText text, in Setting setting, List<TextLine> lines, bool asOutlines)
    {
        Clear();
        using var glyphs = new SKTextBlobBuilder();
        using var outlines = asOutlines ? new SKPathBuilder() : null;
        var ids = new ushort[text.Glyphs.Count];
        var points = new SKPoint[text.Glyphs.Count];
        // Moves forward only past runs that end before the line. A run over glyphs 0 to 10 stays
        // current for a next line that starts at 7.
        var firstRun = 0;
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            var dots = line.Dots ? setting.Style.Dots.Glyph.Advance * setting.Size : 0;
            var x = text.ReadsLeftwards ? dots : 0;
            TextLook look = default;
            while (firstRun < text.Runs.Count && text.Runs[firstRun].End <= line.FirstGlyph) firstRun++;
            for (var r = firstRun; r < text.Runs.Count && text.Runs[r].First < line.EndGlyph; r++)
            {
                var run = text.Runs[r];
                // Size and face are not compared, because runs that differ only in these can share
                // one stroke.
                if ((run.Look.Color, run.Look.Alpha) != (look.Color, look.Alpha)) Finish(i, look);
                look = run.Look;
                var (first, end) = (Math.Max(run.First, line.FirstGlyph), Math.Min(run.End, line.EndGlyph));
                // An empty line inside a run gets here, and its first glyph may not exist.
                if (first == end) continue;
                for (var g = first; g < end; g++)
                {
                    var glyph = text.Glyphs[g];
                    var size = setting.SizeOf(glyph);
                    (ids[g], points[g]) = (glyph.Id, new(x + glyph.X * size, glyph.Y * size));
                    x += glyph.Advance * size + setting.SpaceAfter(glyph);
                }
                // One font serves the whole run, so its glyphs must share the size of the first.
                using var font = run.Face.At(setting.SizeOf(text.Glyphs[first]), setting.Style.Slanted);
                Add(ids.AsSpan(first..end), font, points.AsSpan(first..end));
            }
            // Added before the last Finish, so the dots take the look of the line's last run.
            if (line.Dots)
            {
                var (face, glyph) = setting.Style.Dots;
                using var font = face.At(setting.Size, setting.Style.Slanted);
                Add([glyph.Id], font, [new(text.ReadsLeftwards ? 0 : x, 0)]);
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
                if (letter is not null) outlines.AddPath(letter, places[i].X, places[i].Y, SKPathAddMode.Append);
            }
        }

        void Finish(int line, TextLook look)
        {
            // Build and Detach also empty their builder, which the next stroke reuses. Build
            // returns null if nothing was added, as when a line starts with a coloured run.
            SKObject? ink = outlines is null ? glyphs.Build() : outlines.Detach();
            if (ink is not null) _strokes.Add(new(ink, line, look.Color, look.Alpha));
        }
    }

    public void Clear()
    {
        foreach (var stroke in _strokes) stroke.Ink.Dispose();
        _strokes.Clear();
    }
}
