using System.Globalization;

namespace KivoChess.Ui;

/// <summary>
/// Texts with numbers or names in them. The values go in before an Arabic text is shaped: a shaped text is in the order in which
/// it is seen, and "3 of 10" would become "10 of 3".
/// </summary>
public static class FilledTexts
{
    /// <summary>The text of a key with its placeholders filled, still as it is written. A text that asks for other values stays as it is.</summary>
    public static string GetFilled(this ILocalizationController texts, string? key, params ReadOnlySpan<object?> values)
    {
        var mask = texts.GetValueByKey(key);
        if (values.IsEmpty) return mask;
        try { return string.Format(CultureInfo.InvariantCulture, mask, values); }
        catch (FormatException) { return mask; }
    }

    /// <summary>Makes a text ready for a label that does not follow the language itself.</summary>
    public static string ForLabel(this ILocalizationController texts, string text) =>
        texts.IsArabic() ? ArabicSupport.Fix(text, showTashkeel: false, texts.UseHindu) : text;
}
