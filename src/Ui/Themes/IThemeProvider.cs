using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Provides theme values of a feature package, for keys that the game's own themes do not have. For an unknown key,
/// methods return false and leave the value unchanged.
/// </summary>
public interface IThemeProvider
{
    bool GetColor(string key, ref Color value);
    bool GetSprite(string key, ref Picture? value);
    bool GetSpriteExtended(string key, ref Picture? value, ref float multiplier);
    bool GetState(string key, ref bool value);
    void ThemeChanged(string themeName);
}
