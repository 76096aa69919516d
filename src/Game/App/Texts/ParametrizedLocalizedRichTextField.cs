/*
 * Keeps a text key and its values, and updates the label when either is set, so that a change of
 * one leaves the other as it was.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>A text with places, {0}, {1} and so on, that its owner fills.</summary>
public sealed class ParametrizedLocalizedRichTextField : LocalizedRichLabel
{
    [Authored] private string _key = "";
    private string[]? _parameters;

    public void SetKey(string key) => SetKeyAndParameters(key, _parameters);
    public void SetParameters(params string[]? parameters) => SetKeyAndParameters(_key, parameters);

    public void SetKeyAndParameters(string key, params string[]? parameters)
    {
        (_key, _parameters) = (key, parameters);
        UpdateTextValue();
    }

    protected override string GetTranslation()
    {
        if (string.IsNullOrEmpty(_key)) return "";
        var text = Localization!.GetValueByKey(_key);
        for (var i = 0; i < _parameters?.Length; i++)
        {
            // The doubled braces stand for literal ones, so i = 0 gives "{0}".
            var place = string.Create(CultureInfo.InvariantCulture, $"{{{i}}}");
            // Stops at the first value without a place: a text with only {0} ignores a second
            // value.
            if (!text.Contains(place, StringComparison.Ordinal)) break;
            text = text.Replace(place, _parameters[i], StringComparison.Ordinal);
        }
        return text;
    }
}
