using System.Text;
using System.Text.RegularExpressions;

namespace KivoChess.Demo;

/// <summary>Moves are written in many ways; the chess engine reads one of them.</summary>
internal static partial class PgnNotation
{
    /// <summary>Words that say something about a move beside them.</summary>
    private static readonly string[] _remarks = ["e.p.", "ep", "ep.", "e.p", "ch", "ch.", "mate", "dis", "dbl", "N"];

    /// <summary>What books and web pages print, and below it what players write.</summary>
    private const string
        PrintedSymbols = "♔♕♖♗♘♙♚♛♜♝♞♟×–−‑",
        PlainLetters = "KQRBNPKQRBNPx---";

    /// <summary>A figure may be followed by a sign that nobody sees: it asks for a plain one instead of a coloured one.</summary>
    private const string InvisibleCharacters = "\uFE0E\uFE0F\u200B";

    /// <summary>"♘f3" becomes "Nf3", and "0−0" becomes "0-0".</summary>
    public static string ToPlainLetters(string word)
    {
        if (Ascii.IsValid(word)) return word;
        return string.Concat(
            from letter in word
            where !InvisibleCharacters.Contains(letter)
            let place = PrintedSymbols.IndexOf(letter)
            select place < 0 ? letter : PlainLetters[place]);
    }

    /// <summary>
    /// "12...exd6e.p.!?" becomes "exd6", "0-0+" becomes "O-O+", and "e8Q" becomes "e8=Q". What is no move but belongs between
    /// them becomes nothing, and none is returned for what belongs nowhere.
    /// </summary>
    public static string? Normalize(string word)
    {
        word = NumberRegex().Replace(word, "");
        if (Array.IndexOf(_remarks, word) >= 0 || !word.Any(char.IsLetterOrDigit)) return word is "--" ? null : "";
        if (CastlingRegex().Match(word) is { Success: true } castling)
            return (castling.Groups["long"].Success ? "O-O-O" : "O-O") + castling.Groups["check"].Value;
        if (MoveRegex().Match(word) is not { Success: true } move) return null;
        var promotion = move.Groups["promotion"].Value.ToUpperInvariant();
        return string.Concat(
            move.Groups["piece"].Value, move.Groups["from"].Value, move.Groups["takes"].Success ? "x" : "", move.Groups["to"].Value,
            promotion.Length > 0 ? "=" : "", promotion, move.Groups["check"].Value);
    }

    [GeneratedRegex(@"^[1-9]\d*(?=[.…a-hNBRQKO]|$)[.…]*|^[.…]+")]
    private static partial Regex NumberRegex();

    // What is glued to a move's end says how good it is, who stands better or that it is new: !? □ ⩲ +/- ∞ N. Only a check belongs to the move.
    [GeneratedRegex(@"^[0Oo]-?[0Oo](?<long>-?[0Oo])?(?<check>[+#]+(?![-+#/=]))?(?>[^\p{L}\p{N}]*)N?[^\p{L}\p{N}]*$")]
    private static partial Regex CastlingRegex();

    [GeneratedRegex(@"^P?(?<piece>[NBRQK])?(?<from>[a-h]?[1-8]?)(?<takes>[x:])?-?(?<to>[a-h][1-8])(?(piece)|((?<=[18])[=/(]?(?<promotion>[NBRQnbrq])\)?)?)"
        + @"(e\.?p\.?)?(?<check>[+#]+(?![-+#/=]))?(?>[^\p{L}\p{N}]*)(e\.?p\.?)?N?[^\p{L}\p{N}]*$")]
    private static partial Regex MoveRegex();
}
