using System.Text;
using System.Text.RegularExpressions;

namespace KivoChess.Ui;

/// <summary>Prepares Arabic texts for labels: letters in the forms in which they are seen, in the order in which they are seen.</summary>
public static partial class ArabicSupport
{
    /// <summary>Characters without a meaning of their own: each stands for one placeholder while the text around it is turned.</summary>
    private const char FirstPlaceholderCharacter = '\uE000', LastPlaceholderCharacter = '\uF8FF';

    public static string Fix(string text) => Fix(text, showTashkeel: false, useHinduNumbers: true);

    /// <summary>Leaves placeholders such as {0} as they are, so that they can still be filled.</summary>
    /// <param name="showTashkeel">Keeps the marks for short vowels.</param>
    /// <param name="useHinduNumbers">Writes ٣ for 3.</param>
    public static string Fix(string text, bool showTashkeel, bool useHinduNumbers)
    {
        List<string> placeholders = [];
        var guarded = PlaceholderRegex().Replace(text, match =>
        {
            if (FirstPlaceholderCharacter + placeholders.Count > LastPlaceholderCharacter) return match.Value;
            placeholders.Add(match.Value);
            return $"{(char)(FirstPlaceholderCharacter + placeholders.Count - 1)}";
        });
        var shaped = FixCleanText(guarded, showTashkeel, useHinduNumbers);
        if (placeholders.Count == 0) return shaped;

        var filled = new StringBuilder(text.Length);
        foreach (var character in shaped)
            if (character - FirstPlaceholderCharacter is >= 0 and var index && index < placeholders.Count) filled.Append(placeholders[index]);
            else filled.Append(character);
        return filled.ToString();
    }

    /// <summary>Whether a text that may be in any language is one for <see cref="Fix(string)"/>.</summary>
    public static bool IsRightToLeft(string text) => VisualOrder.ContainsRightToLeft(text);

    /// <summary>Turns braces and what they hold like any other text.</summary>
    public static string FixCleanText(string text, bool showTashkeel, bool useHinduNumbers) =>
        string.Join('\n', text.ReplaceLineEndings("\n").Split('\n').Select(line => FixLine(line, showTashkeel, useHinduNumbers)));

    private static string FixLine(string line, bool showTashkeel, bool useHinduNumbers)
    {
        var seen = VisualOrder.Reorder(ArabicLetters.Shape(line, showTashkeel));
        return useHinduNumbers ? string.Concat(seen.Select(character => char.IsAsciiDigit(character) ? (char)(character - '0' + '٠') : character)) : seen;
    }

    [GeneratedRegex(@"\{([^}]{1,})\}")]
    private static partial Regex PlaceholderRegex();
}
