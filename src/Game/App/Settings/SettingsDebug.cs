/*
 * Steps through the available languages with two buttons and lays out the parent box again after
 * each change. Init must run before a button is used, because it fetches the localization service.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Lets testers switch through all languages.</summary>
public sealed class SettingsDebug : Component
{
    [Authored]
    private Button _prevLanguageButton = null!;

    [Authored]
    private Button _nextLanguageButton = null!;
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

    /// <summary>Switches forwards (1) or backwards (-1) by one language. The first language follows the last.</summary>
    private void ChangeLanguage(int step)
    {
        var languages = _localization.GetLanguagesListUnique();
        // IndexOf gives -1 for a language that is not in the list; it then counts as the first
        // one.
        var at = Math.Max(languages.IndexOf(_localization.GetActual()), 0);
        // Adding the count keeps the sum from going negative: with 5 languages, stepping back from
        // 0 gives (0 - 1 + 5) % 5 = 4, the last.
        _localization.SetLanguage(languages[(at + step + languages.Count) % languages.Count]);
        (Node.Parent as Box)?.LayOutNow();
    }
}
