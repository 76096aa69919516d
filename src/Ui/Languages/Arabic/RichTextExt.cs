using KivoChess.Engine;

namespace KivoChess.Ui;

public static class RichTextExt
{
    /// <summary>
    /// Extra width of a line, in units, because a line in reverse order can be slightly wider than the original.
    /// </summary>
    private const float ExtraWidth = 0.5f;

    /// <summary>
    /// Breaks an Arabic text into lines that can be read from top to bottom. Otherwise the end of the text would be in
    /// the top line.
    /// </summary>
    /// <param name="text">Text that was prepared for a label. If null or empty, the label's own text is used.</param>
    /// <returns>Whether the text needed line breaks, so that the label's text has changed.</returns>
    public static bool FixArabicLines(this Label label, bool isFixArabic, string? text = null)
    {
        if (string.IsNullOrEmpty(text))
            text = label.Text;
        if (!isFixArabic || text.Contains('<'))
            return false; // a line break could split a tag

        var shown = label.Text;
        var (overflow, margins) = (label.Overflow, label.Margins);
        label.Overflow = Overflow.Show;
        label.Margins = margins with { Right = margins.Right - ExtraWidth };
        // Breaks the text into lines in reading order, because the label fills its first line with the start of the
        // text.
        label.Text = ReorderWithinLines(text.Split('\n'));
        var written = label.Text;
        var wraps = label.Lines.Count > text.Count('\n') + 1;
        if (wraps)
            label.Margins = margins with { Right = margins.Right + ExtraWidth }; // so that the reversed lines fit too
        label.Text = wraps
            ? ReorderWithinLines(label.Lines.Select(line => written.Substring(line.First, line.Count)))
            : shown;
        label.Overflow = overflow;
        label.Margins = margins;
        return wraps;
    }

    private static string ReorderWithinLines(IEnumerable<string> lines) =>
        string.Join('\n', lines.Select(VisualOrder.Reorder));
}
