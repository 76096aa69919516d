using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Applies the language and theme of the device to the game, also when they change while the game runs.
/// </summary>
public sealed class SystemPreferences
{
    private readonly LocalizationTextFileProvider _texts;
    private readonly LocalizationControllerBase _localization;
    private readonly ThemeManager _themes;
    private string _language = "";

    public SystemPreferences(
        LocalizationTextFileProvider texts,
        LocalizationControllerBase localization,
        ThemeManager themes
    )
    {
        _texts = texts;
        _localization = localization;
        _themes = themes;
        World.Current.SystemSettings.Changed += ApplySystemSettings;
        ApplySystemSettings();
    }

    private void ApplySystemSettings()
    {
        // Only sets the language if that of the device has changed. Otherwise a change of theme would undo a language
        // that was chosen in the game.
        if (_texts.GetPreferredCode() is var language && language != _language)
            _localization.SetLanguage(_language = language);
        _themes.Show(World.Current.SystemSettings.Dark ? "dark" : "light");
        if (ThemeManager.GetColorStatic(CommonThemeColor.Background, out var page))
            World.Current.Camera.Background = page;
    }
}
