using KivoChess.Engine;

namespace KivoChess.Ui;

public static class ArabicRichTextHelper
{
    /// <summary>The same alignment with left and right exchanged.</summary>
    public static TextAlign InvertHorizontalTextAlignment(TextAlign alignment) => (alignment & (TextAlign.Left | TextAlign.Right)) switch
    {
        TextAlign.Left => alignment ^ TextAlign.Left | TextAlign.Right,
        TextAlign.Right => alignment ^ TextAlign.Right | TextAlign.Left,
        _ => alignment,
    };
}
