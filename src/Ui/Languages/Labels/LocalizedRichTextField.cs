using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Shows the text for a key, with its placeholders filled.</summary>
[PackSafe]
public class LocalizedRichTextField : LocalizedRichLabel
{
    [Authored]
    private string _key = "";

    public string KeyProperty
    {
        get => _key;
        set
        {
            _key = value;
            UpdateTextValue();
        }
    }

    /// <summary>Values for the placeholders {0}, {1} and so on, in every language.</summary>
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
