/*
 * Builds a label's text from a function or from a key with parameters: the setters store the
 * source and call UpdateTextValue, and GetTranslation produces the text.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>A text with parameters, {0}, {1} and so on.</summary>
public sealed class ParametrizedLocalizedRichTextField : LocalizedRichLabel
{
    [Authored]
    private string _key = "";
    private string[]? _parameters;
    private Func<string>? _text;

    public void SetKey(string key) => SetKeyAndParameters(key, _parameters);

    public void SetParameters(params string[]? parameters) => SetKeyAndParameters(_key, parameters);

    public void SetKeyAndParameters(string key, params string[]? parameters)
    {
        _key = key;
        _parameters = parameters;
        // GetTranslation prefers the function, so a new key would have no effect if it stayed.
        _text = null;
        UpdateTextValue();
    }

    /// <summary>Sets a text that is already translated. The function is called again for each language.</summary>
    public void SetText(Func<string> text)
    {
        _text = text;
        UpdateTextValue();
    }

    protected override string GetTranslation()
    {
        if (_text is not null)
            return _text();
        if (string.IsNullOrEmpty(_key))
            return "";
        var text = Localization!.GetValueByKey(_key);
        // With null parameters the comparison is false, and the translation is returned unchanged.
        for (var i = 0; i < _parameters?.Length; i++)
        {
            var place = string.Create(CultureInfo.InvariantCulture, $"{{{i}}}");
            // Numbers must have no gaps: with three parameters, "{0} {2}" gets only the first one,
            // because {1} is missing.
            if (!text.Contains(place, StringComparison.Ordinal))
                break;
            text = text.Replace(place, _parameters[i], StringComparison.Ordinal);
        }
        return text;
    }
}
