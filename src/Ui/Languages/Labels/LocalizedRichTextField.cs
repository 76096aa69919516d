using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Shows the text of a key, with values in it if it has places for them.</summary>
[PackSafe]
public class LocalizedRichTextField : LocalizedRichLabel
{
    [Authored] private string _key = "";

    public string KeyProperty
    {
        get => _key;
        set
        {
            _key = value;
            UpdateTextValue();
        }
    }

    /// <summary>What takes the place of {0}, {1} and so on, in every language.</summary>
    public IReadOnlyList<object> Values
    {
        get;
        set
        {
            field = value;
            UpdateTextValue();
        }
    } = [];

    protected override string GetTranslation() => Localization!.GetFilled(_key, [.. Values]);
}
