using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Theme values of a feature package, asked when the game's own themes have none. False leaves the value as it is.</summary>
public interface IThemeProvider
{
    bool GetColor(string key, ref Color value);
    bool GetSprite(string key, ref Picture? value);
    bool GetSpriteExtended(string key, ref Picture? value, ref float multiplier);
    bool GetState(string key, ref bool value);
    void ThemeChanged(string themeName);
}
