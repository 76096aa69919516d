using System.Globalization;

namespace KivoChess.Ui;

/// <summary>
/// Fills values into texts. Values must be inserted before an Arabic text is prepared for its label, because that
/// reverses the order of the text: "3 of 10" would become "10 of 3".
/// </summary>
public static class FilledTexts
{
    /// <summary>
    /// Returns the text for a key with its placeholders filled, not yet prepared for a label. If the placeholders do
    /// not match the values, they stay unfilled.
    /// </summary>
    public static string GetFilled(this ILocalizationController texts, string? key, params ReadOnlySpan<object?> values)
    {
        var mask = texts.GetValueByKey(key);
        if (values.IsEmpty)
            return mask;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, mask, values);
        }
        catch (FormatException)
        {
            return mask;
        }
    }

    /// <summary>Prepares a text for a label that does not do this itself. Only Arabic texts change.</summary>
    public static string PrepareForLabel(this ILocalizationController texts, string text) =>
        texts.IsArabic() ? ArabicSupport.Fix(text, showTashkeel: false, texts.UseHindu) : text;
}
