/*
 * Turns a game into bracketed tag lines followed by its moves as one text, while SavedGame borrows
 * Tag for its own header.
 */
using System.Globalization;
using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>Formats a game as lines of PGN.</summary>
internal static class PgnText
{
    /// <summary>
    /// Two-digit hours on a 12-hour clock, so 14:07 becomes "02:07 PM". The invariant culture keeps
    /// the slashes and the AM or PM the same on every device.
    /// </summary>
    private const string DateFormat = "M/d/yy  hh:mm tt";

    public static List<string> ToLines(ChessGame game, ChessColor player, string startingFen, DateTime now) =>
        [
            Tag("Event", "Gambit Forge : Complete Edition"),
            Tag("Site", "Android phone"),
            Tag("Date", now.ToString(DateFormat, CultureInfo.InvariantCulture)),
            Tag("White", player.IsWhite ? "Player" : "AI"),
            Tag("Black", player.IsWhite ? "AI" : "Player"),
            Tag("Result", game.ChessGameFinish?.Description ?? "Not Finished"),
            Tag("Starting FEN", startingFen),
            Tag("White Elo", "???"),
            Tag("Black Elo", "???"),
            "\n",
            game.GetFullGameAlgebraicNotation(),
            "\n",
        ];

    public static string Tag(string name, string value) => $"[{name} \"{value}\"]";
}
