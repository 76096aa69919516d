using System.Text;
using System.Text.RegularExpressions;

namespace KivoChess.Demo;

/// <summary>Converts the different ways to write a move to the one that the chess engine reads.</summary>
internal static partial class PgnNotation
{
    /// <summary>Remarks that can stand beside a move.</summary>
    private static readonly string[] _remarks = ["e.p.", "ep", "ep.", "e.p", "ch", "ch.", "mate", "dis", "dbl", "N"];

    /// <summary>Chess symbols and other signs that moves contain in books and on web pages.</summary>
    private const string PrintedSymbols = "♔♕♖♗♘♙♚♛♜♝♞♟×–−‑";

    /// <summary>Plain characters that replace those of <see cref="PrintedSymbols"/>, in the same order.</summary>
    private const string PlainLetters = "KQRBNPKQRBNPx---";

    /// <summary>Invisible characters. They can follow a chess symbol to select its plain or coloured form.</summary>
    private const string InvisibleCharacters = "\uFE0E\uFE0F\u200B";

    /// <summary>Replaces printed symbols by letters: "♘f3" becomes "Nf3", and "0−0" becomes "0-0".</summary>
    public static string ToPlainLetters(string word)
    {
        if (Ascii.IsValid(word))
            return word;
        return string.Concat(
            from letter in word
            where !InvisibleCharacters.Contains(letter)
            let place = PrintedSymbols.IndexOf(letter)
            select place < 0 ? letter : PlainLetters[place]
        );
    }

    /// <summary>
    /// Returns a move as the chess engine reads it: "12...exd6e.p.!?" becomes "exd6", "0-0+" becomes "O-O+", and "e8Q"
    /// becomes "e8=Q". Returns an empty text for numbers and remarks, or null for a word that is not allowed.
    /// </summary>
    public static string? Normalize(string word)
    {
        word = NumberRegex().Replace(word, "");
        if (Array.IndexOf(_remarks, word) >= 0 || !word.Any(char.IsLetterOrDigit))
            return word is "--" ? null : "";
        if (CastlingRegex().Match(word) is { Success: true } castling)
            return (castling.Groups["long"].Success ? "O-O-O" : "O-O") + castling.Groups["check"].Value;
        if (MoveRegex().Match(word) is not { Success: true } move)
            return null;
        var promotion = move.Groups["promotion"].Value.ToUpperInvariant();
        return string.Concat(
            move.Groups["piece"].Value,
            move.Groups["from"].Value,
            move.Groups["takes"].Success ? "x" : "",
            move.Groups["to"].Value,
            promotion.Length > 0 ? "=" : "",
            promotion,
            move.Groups["check"].Value
        );
    }

    [GeneratedRegex(@"^[1-9]\d*(?=[.…a-hNBRQKO]|$)[.…]*|^[.…]+")]
    private static partial Regex NumberRegex();

    // A move can end with signs that rate it: !? □ ⩲ +/- ∞ N. These are removed, and only the sign for a check is kept.
    [GeneratedRegex(@"^[0Oo]-?[0Oo](?<long>-?[0Oo])?(?<check>[+#]+(?![-+#/=]))?(?>[^\p{L}\p{N}]*)N?[^\p{L}\p{N}]*$")]
    private static partial Regex CastlingRegex();

    [GeneratedRegex(
        @"^P?(?<piece>[NBRQK])?(?<from>[a-h]?[1-8]?)(?<takes>[x:])?-?(?<to>[a-h][1-8])(?(piece)|((?<=[18])[=/(]?(?<promotion>[NBRQnbrq])\)?)?)"
            + @"(e\.?p\.?)?(?<check>[+#]+(?![-+#/=]))?(?>[^\p{L}\p{N}]*)(e\.?p\.?)?N?[^\p{L}\p{N}]*$"
    )]
    private static partial Regex MoveRegex();
}
