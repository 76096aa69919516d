using System.Text;

namespace KivoChess.Chess;

/// <summary>
/// Draws a board as text for logs and debuggers. The caller gives the text of each square, with enough blanks that the
/// columns stay aligned in a font with letters of different widths.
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
