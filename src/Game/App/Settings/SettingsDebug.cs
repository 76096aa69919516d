using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>For testers, who find it on their panel: goes through all languages, forwards and backwards.</summary>
public sealed class SettingsDebug : Component
{
    [Authored] private Button _prevLanguageButton = null!, _nextLanguageButton = null!;
    private ILocalizationController _localization = null!;

    public void Init() => _localization = Service<ILocalizationController>();

    public void Subscribe()
    {
        _prevLanguageButton.Clicked += PrevLanguage;
        _nextLanguageButton.Clicked += NextLanguage;
    }

    public void Unsubscribe()
    {
        _prevLanguageButton.Clicked -= PrevLanguage;
        _nextLanguageButton.Clicked -= NextLanguage;
    }

    public void PrevLanguage() => ChangeLanguage(-1);
    public void NextLanguage() => ChangeLanguage(1);

    /// <summary>After the last language comes the first.</summary>
    private void ChangeLanguage(int step)
    {
        var languages = _localization.GetLanguagesListUnique();
        var at = Math.Max(languages.IndexOf(_localization.GetActual()), 0);
        _localization.SetLanguage(languages[(at + step + languages.Count) % languages.Count]);
        (Node.Parent as Box)?.LayOutNow();
    }
}
