using System.Text;
using System.Text.RegularExpressions;

namespace KivoChess.Ui;

/// <summary>
/// Prepares Arabic texts for labels, which draw characters from left to right and do not join letters.
/// </summary>
public static partial class ArabicSupport
{
    /// <summary>
    /// First of the private Unicode characters. Each replaces one placeholder while the text around the placeholder is
    /// reordered.
    /// </summary>
    private const char FirstPlaceholderCharacter = '\uE000';

    /// <summary>Last of the private Unicode characters.</summary>
    private const char LastPlaceholderCharacter = '\uF8FF';

    public static string Fix(string text) => Fix(text, showTashkeel: false, useHinduNumbers: true);

    /// <summary>
    /// Prepares a text for a label. Placeholders such as {0} stay intact, so that they can still be filled.
    /// </summary>
    /// <param name="showTashkeel">Whether to keep the marks for short vowels.</param>
    /// <param name="useHinduNumbers">Whether to write numbers with Eastern Arabic digits, such as ٣ for 3.</param>
    public static string Fix(string text, bool showTashkeel, bool useHinduNumbers)
    {
        List<string> placeholders = [];
        var guarded = PlaceholderRegex()
            .Replace(text, match =>
            {
                if (FirstPlaceholderCharacter + placeholders.Count > LastPlaceholderCharacter)
                    return match.Value;
                placeholders.Add(match.Value);
                return $"{(char)(FirstPlaceholderCharacter + placeholders.Count - 1)}";
            });
        var shaped = FixCleanText(guarded, showTashkeel, useHinduNumbers);
        if (placeholders.Count == 0)
            return shaped;

        var filled = new StringBuilder(text.Length);
        foreach (var character in shaped)
            if (character - FirstPlaceholderCharacter is >= 0 and var index && index < placeholders.Count)
                filled.Append(placeholders[index]);
            else
                filled.Append(character);
        return filled.ToString();
    }

    /// <summary>
    /// Returns whether a text has to be prepared with <see cref="Fix(string)"/>, because it contains letters that are
    /// written from right to left.
    /// </summary>
    public static bool IsRightToLeft(string text) => VisualOrder.ContainsRightToLeft(text);

    /// <summary>Prepares a text without placeholders. Text in braces is reordered like any other text.</summary>
    public static string FixCleanText(string text, bool showTashkeel, bool useHinduNumbers) =>
        string.Join(
            '\n',
            text.ReplaceLineEndings("\n").Split('\n').Select(line => FixLine(line, showTashkeel, useHinduNumbers))
        );

    private static string FixLine(string line, bool showTashkeel, bool useHinduNumbers)
    {
        var seen = VisualOrder.Reorder(ArabicLetters.Shape(line, showTashkeel));
        return useHinduNumbers
            ? string.Concat(
                seen.Select(character => char.IsAsciiDigit(character) ? (char)(character - '0' + '٠') : character)
            )
            : seen;
    }

    [GeneratedRegex(@"\{([^}]{1,})\}")]
    private static partial Regex PlaceholderRegex();
}
