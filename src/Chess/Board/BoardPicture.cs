using System.Text;

namespace KivoChess.Chess;

/// <summary>Boards drawn with letters, for logs and debuggers. A capital is wider than a small letter, and both are wider than a point: that decides on the blanks.</summary>
internal static class BoardPicture
{
    private const string Edge = "  +--------------------+\n";

    public static string Of(Func<ChessSquare, string> draw)
    {
        var text = new StringBuilder(Edge);
        for (var row = ChessRow.Eight; row >= ChessRow.One; row--)
        {
            text.Append((int)row).Append(" | ");
            for (var column = ChessColumn.A; column <= ChessColumn.H; column++)
                text.Append(draw(ChessSquare.At(column, row)));
            text.Append('\n');
        }
        return text.Append(Edge).Append("     a  b   c   d   e   f   g   h  ").ToString();
    }
}
