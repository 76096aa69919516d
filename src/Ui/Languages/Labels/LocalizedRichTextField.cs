using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Shows the text of a key.</summary>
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

    protected override string GetTranslation() => Localization!.GetValueByKey(_key);
}
