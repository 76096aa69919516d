using System.Globalization;

namespace KivoChess.Ui;

/// <summary>
/// Reorders a line that is written from right to left, so that it can be drawn from left to right. Numbers and foreign
/// words keep their own direction. A line with only foreign words, such as a path, does not change. Reordering a line
/// twice restores it.
/// </summary>
internal static class VisualOrder
{
    private enum Kind
    {
        RightToLeft,
        LeftToRight,
        Number,
        Neutral,
    }

    private const string BracketPairs = "()[]{}<>«»‹›";

    public static string Reorder(string line)
    {
        var kinds = GetKinds(line);
        if (kinds.Contains(Kind.LeftToRight) && !kinds.Contains(Kind.RightToLeft))
            return line;
        JoinSignsToNumbers(line, kinds);
        JoinNumbersToWords(kinds);
        ResolveNeutrals(kinds);

        var seen = new char[line.Length];
        var free = line.Length; // filled from the end, because the line begins on the right
        for (int i = 0, end; i < line.Length; i = end)
        {
            end = i + 1;
            var turns = kinds[i] == Kind.RightToLeft;
            while (end < line.Length && (turns ? BelongsToPrevious(line[end]) : kinds[end] == kinds[i]))
                end++;
            free -= end - i;
            line.CopyTo(i, seen, free, end - i);
            if (turns)
                seen[free] = Mirror(line[i]);
        }
        return new(seen);
    }

    /// <summary>Returns whether the line contains characters that are written from right to left.</summary>
    public static bool ContainsRightToLeft(string line) =>
        line.Any(static character => KindOf(character) == Kind.RightToLeft);

    private static Kind[] GetKinds(string line)
    {
        var kinds = new Kind[line.Length];
        for (var i = 0; i < line.Length; i++)
            kinds[i] = i > 0 && BelongsToPrevious(line[i]) ? kinds[i - 1] : KindOf(line[i]);
        return kinds;
    }

    /// <summary>
    /// Makes signs part of a number, such as the colon of 3:45, the percent sign of 50% and the minus of -5.
    /// </summary>
    private static void JoinSignsToNumbers(string line, Kind[] kinds)
    {
        for (var i = 0; i < line.Length; i++)
        {
            var (before, after) = (
                i > 0 && kinds[i - 1] == Kind.Number,
                i < line.Length - 1 && kinds[i + 1] == Kind.Number
            );
            var joins = line[i] switch
            {
                '.' or ',' or ':' or '/' => before && after,
                '-' or '+' => after && (before || i == 0 || line[i - 1] == ' '),
                '%' or '$' or '€' => before || after,
                _ => false,
            };
            if (joins)
                kinds[i] = Kind.Number;
        }
    }

    /// <summary>
    /// Makes a number part of the foreign word before it, as in "Level 5", so that both stay in this order.
    /// </summary>
    private static void JoinNumbersToWords(Kind[] kinds)
    {
        var last = Kind.RightToLeft;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is Kind.RightToLeft or Kind.LeftToRight)
                last = kinds[i];
            else if (kinds[i] == Kind.Number && last == Kind.LeftToRight)
                kinds[i] = Kind.LeftToRight;
        }
    }

    /// <summary>
    /// Gives spaces and signs a direction. Between two foreign words they have the direction of these words, otherwise
    /// that of the line.
    /// </summary>
    private static void ResolveNeutrals(Kind[] kinds)
    {
        for (int i = 0, end; i < kinds.Length; i = end)
        {
            end = i + 1;
            if (kinds[i] != Kind.Neutral)
                continue;
            while (end < kinds.Length && kinds[end] == Kind.Neutral)
                end++;
            var inside =
                i > 0 && end < kinds.Length && kinds[i - 1] == Kind.LeftToRight && kinds[end] == Kind.LeftToRight;
            Array.Fill(kinds, inside ? Kind.LeftToRight : Kind.RightToLeft, i, end - i);
        }
    }

    private static Kind KindOf(char character) =>
        character switch
        {
            _ when char.IsDigit(character) => Kind.Number,
            >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC' =>
                Kind.RightToLeft,
            _ when char.IsLetter(character) || char.GetUnicodeCategory(character) == UnicodeCategory.NonSpacingMark =>
                Kind.LeftToRight,
            _ => Kind.Neutral,
        };

    /// <summary>
    /// Returns whether a character is the second half of a sign that consists of two characters. The halves must stay
    /// in this order.
    /// </summary>
    private static bool BelongsToPrevious(char character) => char.IsLowSurrogate(character);

    private static char Mirror(char character) =>
        BracketPairs.IndexOf(character) is >= 0 and var place ? BracketPairs[place ^ 1] : character;
}
