using KivoChess.Engine;

namespace KivoChess.Ui;

public static class RichTextExt
{
    /// <summary>In units. Written the other way round, the same letters may be a little wider than the box that was made for them.</summary>
    private const float ExtraWidth = 0.5f;

    /// <summary>
    /// A label breaks lines from the left, where an Arabic text ends, so that it would have to be read from the bottom. If the
    /// text needs more than one line, this breaks it from its beginning and puts that on top.
    /// </summary>
    /// <param name="text">Shaped and in visual order; the label's own if there is none.</param>
    /// <returns>Whether the label has another text now.</returns>
    public static bool FixArabicLines(this Label label, bool isFixArabic, string? text = null)
    {
        if (string.IsNullOrEmpty(text)) text = label.Text;
        if (!isFixArabic || text.Contains('<')) return false;       // lines would tear tags apart

        var shown = label.Text;
        var (overflow, margins) = (label.Overflow, label.Margins);
        label.Overflow = Overflow.Show;
        label.Margins = margins with { Right = margins.Right - ExtraWidth };
        label.Text = ReorderLines(text.Split('\n'));      // as it was written, the label finds the right places
        var written = label.Text;
        var wraps = label.Lines.Count > text.Count('\n') + 1;
        label.Text = wraps ? ReorderLines(label.Lines.Select(line => written.Substring(line.First, line.Count))) : shown;
        (label.Overflow, label.Margins) = (overflow, margins);
        return wraps;
    }

    private static string ReorderLines(IEnumerable<string> lines) => string.Join('\n', lines.Select(VisualOrder.Reorder));
}
