using System.Text;

namespace KivoChess.Chess;

/// <summary>Boards drawn with letters, for logs and debuggers. A capital is wider than a small letter, and both are wider than a point: that decides on the blanks.</summary>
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
