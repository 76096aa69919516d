using System.Globalization;

namespace KivoChess.Ui;

/// <summary>
/// Puts a line that is read from right to left into the order in which it is seen from left to right. Numbers and words of
/// other scripts inside it keep their own direction, and so does a line of nothing else, such as a path. Applied to its own
/// result, it gives the line back.
/// A short form of what Unicode says about mixed directions, without its invisible control characters.
/// </summary>
internal static class VisualOrder
{
    private enum Kind { RightToLeft, LeftToRight, Number, Neutral }

    private const string BracketPairs = "()[]{}<>«»‹›";

    public static string Reorder(string line)
    {
        var kinds = GetKinds(line);
        if (kinds.Contains(Kind.LeftToRight) && !kinds.Contains(Kind.RightToLeft)) return line;
        JoinSignsToNumbers(line, kinds);
        JoinNumbersToWords(kinds);
        ResolveNeutrals(kinds);

        var seen = new char[line.Length];
        var free = line.Length;         // the line is filled from its right end
        for (int i = 0, end; i < line.Length; i = end)
        {
            end = i + 1;
            var turns = kinds[i] == Kind.RightToLeft;
            while (end < line.Length && (turns ? BelongsToPrevious(line[end]) : kinds[end] == kinds[i])) end++;
            free -= end - i;
            line.CopyTo(i, seen, free, end - i);
            if (turns) seen[free] = Mirror(line[i]);
        }
        return new(seen);
    }

    /// <summary>Whether anything in the line is written from right to left.</summary>
    public static bool ContainsRightToLeft(string line) => line.Any(static character => KindOf(character) == Kind.RightToLeft);

    private static Kind[] GetKinds(string line)
    {
        var kinds = new Kind[line.Length];
        for (var i = 0; i < line.Length; i++) kinds[i] = i > 0 && BelongsToPrevious(line[i]) ? kinds[i - 1] : KindOf(line[i]);
        return kinds;
    }

    /// <summary>The colon of 3:45, the sign of 50% and the minus of -5 are parts of the number.</summary>
    private static void JoinSignsToNumbers(string line, Kind[] kinds)
    {
        for (var i = 0; i < line.Length; i++)
        {
            var (before, after) = (i > 0 && kinds[i - 1] == Kind.Number, i < line.Length - 1 && kinds[i + 1] == Kind.Number);
            var joins = line[i] switch
            {
                '.' or ',' or ':' or '/' => before && after,
                '-' or '+' => after && (before || i == 0 || line[i - 1] == ' '),
                '%' or '$' or '€' => before || after,
                _ => false,
            };
            if (joins) kinds[i] = Kind.Number;
        }
    }

    /// <summary>The number of "Level 5" follows its word, whatever lies around both.</summary>
    private static void JoinNumbersToWords(Kind[] kinds)
    {
        var last = Kind.RightToLeft;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is Kind.RightToLeft or Kind.LeftToRight) last = kinds[i];
            else if (kinds[i] == Kind.Number && last == Kind.LeftToRight) kinds[i] = Kind.LeftToRight;
        }
    }

    /// <summary>Spaces and signs between two foreign words belong to them, all others to the line.</summary>
    private static void ResolveNeutrals(Kind[] kinds)
    {
        for (int i = 0, end; i < kinds.Length; i = end)
        {
            end = i + 1;
            if (kinds[i] != Kind.Neutral) continue;
            while (end < kinds.Length && kinds[end] == Kind.Neutral) end++;
            var inside = i > 0 && end < kinds.Length && kinds[i - 1] == Kind.LeftToRight && kinds[end] == Kind.LeftToRight;
            Array.Fill(kinds, inside ? Kind.LeftToRight : Kind.RightToLeft, i, end - i);
        }
    }

    private static Kind KindOf(char character) => character switch
    {
        _ when char.IsDigit(character) => Kind.Number,
        >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC' => Kind.RightToLeft,
        _ when char.IsLetter(character) || char.GetUnicodeCategory(character) == UnicodeCategory.NonSpacingMark => Kind.LeftToRight,
        _ => Kind.Neutral,
    };

    /// <summary>Some signs take two characters. Vowel marks are turned with their letters: drawn first, they sit on what follows.</summary>
    private static bool BelongsToPrevious(char character) => char.IsLowSurrogate(character);

    private static char Mirror(char character) => BracketPairs.IndexOf(character) is >= 0 and var place ? BracketPairs[place ^ 1] : character;
}
