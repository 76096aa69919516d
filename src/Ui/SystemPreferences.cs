using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Keeps the game in the language and the theme that the player has chosen for the whole device, also when that changes while it runs.</summary>
public sealed class SystemPreferences
{
    private readonly LocalizationTextFileProvider _texts;
    private readonly LocalizationControllerBase _localization;
    private readonly ThemeManager _themes;

    public SystemPreferences(LocalizationTextFileProvider texts, LocalizationControllerBase localization, ThemeManager themes)
    {
        (_texts, _localization, _themes) = (texts, localization, themes);
        World.Current.SystemSettings.Changed += Follow;
        Follow();
    }

    private void Follow()
    {
        _localization.SetLanguage(_texts.GetPreferredCode());
        _themes.Show(World.Current.SystemSettings.Dark ? "dark" : "light");
    }
}
