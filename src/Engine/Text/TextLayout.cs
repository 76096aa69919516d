using System.Numerics;

namespace KivoChess.Engine;

/// <summary>Fits a shaped text into an area: finds the size, breaks the lines, and removes what does not fit.</summary>
internal static class TextLayout
{
    /// <summary>
    /// Minimum size of letters, because smaller ones cannot be read. Text that still does not fit is handled by
    /// <see cref="Overflow"/>.
    /// </summary>
    private const float MinSize = 4;

    /// <summary>
    /// Returns the largest size up to the full one, in steps of half a unit, at which the text fits without a broken
    /// word.
    /// </summary>
    public static float FindFittingSize(
        ShapedText text,
        in TextFormat format,
        Vector2 room,
        bool wrap,
        List<TextLine> lines
    )
    {
        if (room.X <= 0 || room.Y <= 0 || Fits(text, format, room, wrap, lines))
            return format.Size;
        var (low, high) = ((int)(MinSize * 2), (int)MathF.Ceiling(format.FullSize * 2) - 1);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (Fits(text, format with { Size = middle / 2f }, room, wrap, lines))
                low = middle;
            else
                high = middle - 1;
        }
        return MathF.Min(low / 2f, format.FullSize);
    }

    private static bool Fits(ShapedText text, in TextFormat format, Vector2 room, bool wrap, List<TextLine> lines) =>
        LineBreaker.Break(text, format, wrap ? room.X : float.PositiveInfinity, lines)
        && Height(lines) <= room.Y + format.Tolerance
        && (wrap || Width(lines) <= room.X + format.Tolerance);

    /// <summary>Breaks the lines again at the smallest width that needs no additional line.</summary>
    public static void BalanceLines(ShapedText text, in TextFormat format, List<TextLine> lines)
    {
        var count = lines.Count;
        if (count < 2)
            return;
        var (low, high) = (0f, Width(lines));
        while (high - low > format.Size / 4)
        {
            var middle = (low + high) / 2;
            if (LineBreaker.Break(text, format, middle, lines) && lines.Count == count)
                high = middle;
            else
                low = middle;
        }
        LineBreaker.Break(text, format, high, lines);
    }

    /// <summary>Removes lines below the area, and text beyond its right edge. At least one line stays.</summary>
    public static void RemoveOverflow(
        ShapedText text,
        in TextFormat format,
        Vector2 room,
        bool dots,
        List<TextLine> lines
    )
    {
        var kept = lines.Count;
        while (kept > 1 && lines[kept - 1].Bottom > room.Y + format.Tolerance)
            kept--;
        var goesOn = kept < lines.Count;
        lines.RemoveRange(kept, lines.Count - kept);
        for (var i = 0; i < kept; i++)
        {
            var lastOfMore = goesOn && i == kept - 1;
            if (lines[i].Width > room.X + format.Tolerance || (lastOfMore && dots))
                lines[i] = Shorten(text, format, room.X, dots, lines[i]);
        }
    }

    /// <summary>Removes the end of a line. In shaped Arabic text, the end is on the left.</summary>
    private static TextLine Shorten(ShapedText text, in TextFormat format, float room, bool dots, in TextLine line)
    {
        var ending = dots ? format.Style.Dots.Glyph.Advance * format.Size : 0;
        if (ending > room)
        {
            dots = false;
            ending = 0;
        }
        var limit = room + format.Tolerance - ending;
        var (x, width, kept) = (0f, 0f, 0);
        for (var count = 1; count <= line.EndGlyph - line.FirstGlyph; count++)
        {
            var glyph = text.Glyphs[text.IsRightToLeft ? line.EndGlyph - count : line.FirstGlyph + count - 1];
            var reach = x + glyph.Advance * format.SizeOf(glyph);
            if (reach > limit)
                break;
            x = reach + format.SpaceAfter(glyph);
            if (text.Text[glyph.Char] != ' ')
            {
                width = reach;
                kept = count;
            }
        }
        var first = text.IsRightToLeft ? line.EndGlyph - kept : line.FirstGlyph;
        var firstChar = first == line.FirstGlyph ? line.First : CharacterAtGlyph(text, first);
        return line with
        {
            First = firstChar,
            Count = Math.Min(CharacterAtGlyph(text, first + kept), line.First + line.Count) - firstChar,
            FirstGlyph = first,
            EndGlyph = first + kept,
            Width = width + ending,
            Dots = dots,
        };
    }

    private static int CharacterAtGlyph(ShapedText text, int glyph) =>
        glyph < text.Glyphs.Count ? text.Glyphs[glyph].Char : text.Text.Length;

    public static float Width(List<TextLine> lines)
    {
        var width = 0f;
        foreach (var line in lines)
            width = MathF.Max(width, line.Width);
        return width;
    }

    public static float Height(List<TextLine> lines) => lines.Count == 0 ? 0 : lines[^1].Bottom;
}
