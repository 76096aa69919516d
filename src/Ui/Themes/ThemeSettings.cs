/*
 * Holds the values of one theme and answers lookups by text key for ThemesCatalog. Each lookup
 * asks the blocks in Settings in list order and stops at the first hit, so a block can override a
 * shared colour or picture, and an earlier block overrides a later one. Switches have no shared
 * list and come only from blocks.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// One theme. Looks up a key in the settings of single features first, then in those that all screens share.
/// </summary>
[PackSafe]
public sealed class ThemeSettings
{
    [Authored]
    public string ThemeName = "";

    [Authored]
    public StatusBarStyle DefaultStatusBarStyle;

    [Authored]
    public StatusBarStyle AlternativeStatusBarStyle;

    [Authored]
    public List<ThemeDataColor> CommonColors = [];

    [Authored]
    public List<ThemeDataSprite> CommonSprites = [];

    [Authored]
    public List<AbstractThemeSettingBase> Settings = [];

    public bool GetColor(string key, out Color value)
    {
        foreach (var block in Settings)
            if (block.GetColor(key, out value))
                return true;
        // A block that misses has already written a transparent colour to value. This last lookup
        // overwrites it and also decides the result.
        return CommonColors.GetColor(key, out value);
    }

    public bool GetSprite(string key, out Picture? value) => GetSpriteExtended(key, out value, out _);

    public bool GetSpriteExtended(string key, out Picture? value, out float multiplier)
    {
        foreach (var block in Settings)
            if (block.GetSpriteExtended(key, out value, out multiplier))
                return true;
        return CommonSprites.GetSprite(key, out value, out multiplier);
    }

    public bool GetState(string key, out bool value)
    {
        // Blocks without switches are skipped by the type test, as only some implement the
        // interface.
        foreach (var block in Settings)
            if (block is IThemeSettings<bool> states && states.GetValue(key, out value))
                return true;
        value = false;
        return false;
    }

    public StatusBarStyle GetStatusBar(bool useDefault) =>
        useDefault ? DefaultStatusBarStyle : AlternativeStatusBarStyle;
}
