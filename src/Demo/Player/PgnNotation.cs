using System.Text.RegularExpressions;

namespace KivoChess.Demo;

/// <summary>Moves are written in many ways; the chess engine reads one of them.</summary>
internal static partial class PgnNotation
{
    /// <summary>Words that say something about a move beside them.</summary>
    private static readonly string[] _remarks = ["e.p.", "ep", "ep.", "e.p", "ch", "ch.", "mate", "dis", "dbl", "N"];

    /// <summary>
    /// "12...exd6e.p.!?" becomes "exd6", "0-0+" becomes "O-O+", and "e8Q" becomes "e8=Q". What is no move but belongs between
    /// them becomes nothing, and none is returned for what belongs nowhere.
    /// </summary>
    public static string? Clean(string word)
    {
        word = Number().Replace(word, "");
        if (Array.IndexOf(_remarks, word) >= 0 || !word.Any(char.IsLetterOrDigit)) return word is "--" ? null : "";
        if (Castling().Match(word) is { Success: true } castling)
            return (castling.Groups["long"].Success ? "O-O-O" : "O-O") + castling.Groups["check"].Value;
        if (Move().Match(word) is not { Success: true } move) return null;
        var promotion = move.Groups["promotion"].Value.ToUpperInvariant();
        return string.Concat(
            move.Groups["piece"].Value, move.Groups["from"].Value, move.Groups["takes"].Success ? "x" : "", move.Groups["to"].Value,
            promotion.Length > 0 ? "=" : "", promotion, move.Groups["check"].Value);
    }

    [GeneratedRegex(@"^[1-9]\d*(?=[.…a-hNBRQKO]|$)[.…]*|^[.…]+")]
    private static partial Regex Number();

    // What is glued to a move's end says how good it is or who stands better: !? □ ⩲ +/- ∞. Only a check belongs to the move.
    [GeneratedRegex(@"^[0Oo]-?[0Oo](?<long>-?[0Oo])?(?<check>[+#]+(?![-+#/=−]))?[^\p{L}\p{N}]*$")]
    private static partial Regex Castling();

    [GeneratedRegex(@"^P?(?<piece>[NBRQK])?(?<from>[a-h]?[1-8]?)(?<takes>[x:])?-?(?<to>[a-h][1-8])([=/(]?(?<promotion>[NBRQnbrq])\)?)?"
        + @"(e\.?p\.?)?(?<check>[+#]+(?![-+#/=−]))?(?>[^\p{L}\p{N}]*)(e\.?p\.?)?[^\p{L}\p{N}]*$")]
    private static partial Regex Move();
}
