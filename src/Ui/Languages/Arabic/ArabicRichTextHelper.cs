/*
 * Swaps left and right by clearing one flag and setting the other; other flags stay, and an
 * alignment with both or neither is unchanged.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

public static class ArabicRichTextHelper
{
    /// <summary>Returns the alignment with left and right swapped.</summary>
    public static TextAlign InvertHorizontalTextAlignment(TextAlign alignment) =>
        (alignment & (TextAlign.Left | TextAlign.Right)) switch
        {
            TextAlign.Left => alignment ^ TextAlign.Left | TextAlign.Right,
            TextAlign.Right => alignment ^ TextAlign.Right | TextAlign.Left,
            _ => alignment,
        };
}
