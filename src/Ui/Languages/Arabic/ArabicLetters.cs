using System.Text;

namespace KivoChess.Ui;

/// <summary>
/// Replaces Arabic letters by the character for their form, which depends on the neighbouring letters. Labels do not
/// choose the forms themselves.
/// </summary>
internal static class ArabicLetters
{
    /// <summary>Letter form that is missing in most fonts. A font with this form has all others too.</summary>
    public const string FontTestLetterForm = "\uFE8D";

    private const char Lam = '\u0644';
    private const char Tatweel = '\u0640';

    /// <summary>
    /// The isolated form of each letter, and its number of forms. In Unicode the final form comes next, then the
    /// initial and the medial form. Letters with only two forms never connect to the next letter.
    /// </summary>
    private static readonly Dictionary<char, (char IsolatedForm, int FormCount)> _letters = new()
    {
        ['ء'] = ('\uFE80', 1),
        ['آ'] = ('\uFE81', 2),
        ['أ'] = ('\uFE83', 2),
        ['ؤ'] = ('\uFE85', 2),
        ['إ'] = ('\uFE87', 2),
        ['ئ'] = ('\uFE89', 4),
        ['ا'] = ('\uFE8D', 2),
        ['ب'] = ('\uFE8F', 4),
        ['ة'] = ('\uFE93', 2),
        ['ت'] = ('\uFE95', 4),
        ['ث'] = ('\uFE99', 4),
        ['ج'] = ('\uFE9D', 4),
        ['ح'] = ('\uFEA1', 4),
        ['خ'] = ('\uFEA5', 4),
        ['د'] = ('\uFEA9', 2),
        ['ذ'] = ('\uFEAB', 2),
        ['ر'] = ('\uFEAD', 2),
        ['ز'] = ('\uFEAF', 2),
        ['س'] = ('\uFEB1', 4),
        ['ش'] = ('\uFEB5', 4),
        ['ص'] = ('\uFEB9', 4),
        ['ض'] = ('\uFEBD', 4),
        ['ط'] = ('\uFEC1', 4),
        ['ظ'] = ('\uFEC5', 4),
        ['ع'] = ('\uFEC9', 4),
        ['غ'] = ('\uFECD', 4),
        ['ف'] = ('\uFED1', 4),
        ['ق'] = ('\uFED5', 4),
        ['ك'] = ('\uFED9', 4),
        ['ل'] = ('\uFEDD', 4),
        ['م'] = ('\uFEE1', 4),
        ['ن'] = ('\uFEE5', 4),
        ['ه'] = ('\uFEE9', 4),
        ['و'] = ('\uFEED', 2),
        ['ى'] = ('\uFEEF', 2),
        ['ي'] = ('\uFEF1', 4),
        // Letters for sounds of other languages, for example in foreign names.
        ['پ'] = ('\uFB56', 4),
        ['چ'] = ('\uFB7A', 4),
        ['ڤ'] = ('\uFB6A', 4),
        ['گ'] = ('\uFB92', 4),
    };

    /// <summary>Characters that replace the letter Lam together with one of these letters.</summary>
    private static readonly Dictionary<char, char> _lamAlefLigatures = new()
    {
        ['آ'] = '\uFEF5',
        ['أ'] = '\uFEF7',
        ['إ'] = '\uFEF9',
        ['ا'] = '\uFEFB',
    };

    public static bool IsVowelMark(char character) => character is >= '\u064B' and <= '\u0652' or '\u0670';

    /// <summary>
    /// Returns the text with every letter in the form that its neighbours require. The order of the letters stays the
    /// same.
    /// </summary>
    public static string Shape(string text, bool keepVowelMarks)
    {
        if (!keepVowelMarks)
            text = string.Concat(text.Where(character => !IsVowelMark(character)));
        var shaped = new StringBuilder(text.Length);
        var joinsBefore = false; // whether the previous letter connects to the current one
        for (var i = 0; i < text.Length; i++)
        {
            var character = text[i];
            if (IsVowelMark(character))
            {
                shaped.Append(character);
                continue;
            }
            var next = IndexOfNextLetter(text, i);
            if (character == Lam && next < text.Length && _lamAlefLigatures.TryGetValue(text[next], out var both))
            {
                shaped.Append((char)(both + (joinsBefore ? 1 : 0))).Append(text, i + 1, next - i - 1);
                i = next;
                joinsBefore = false;
                continue;
            }
            if (!_letters.TryGetValue(character, out var letter))
            {
                shaped.Append(character);
                joinsBefore = character == Tatweel;
                continue;
            }
            var joinsAfter = letter.FormCount == 4 && next < text.Length && JoinsPreviousLetter(text[next]);
            var form = (joinsBefore && letter.FormCount > 1, joinsAfter) switch
            {
                (false, false) => 0,
                (true, false) => 1,
                (false, true) => 2,
                (true, true) => 3,
            };
            shaped.Append((char)(letter.IsolatedForm + form));
            joinsBefore = letter.FormCount == 4;
        }
        return shaped.ToString();
    }

    private static bool JoinsPreviousLetter(char character) =>
        character == Tatweel || (_letters.TryGetValue(character, out var letter) && letter.FormCount > 1);

    private static int IndexOfNextLetter(string text, int from)
    {
        do from++;
        while (from < text.Length && IsVowelMark(text[from]));
        return from;
    }
}
