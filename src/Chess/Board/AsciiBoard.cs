using System.Text;

namespace KivoChess.Chess;

/// <summary>
/// Draws a board as text for logs and debuggers. Callers pad each square with blanks, because letters and points have
/// different widths in most fonts.
/// </summary>
internal static class AsciiBoard
{
    private const string Border = "  +--------------------+\n";

    public static string Draw(Func<ChessSquare, string> textOf)
    {
        var text = new StringBuilder(Border);
        for (var row = ChessRow.Eight; row >= ChessRow.One; row--)
        {
            text.Append((int)row).Append(" | ");
            for (var column = ChessColumn.A; column <= ChessColumn.H; column++)
                text.Append(textOf(ChessSquare.At(column, row)));
            text.Append('\n');
        }
        return text.Append(Border).Append("     a  b   c   d   e   f   g   h  ").ToString();
    }
}
