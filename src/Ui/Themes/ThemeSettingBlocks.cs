using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Colours and pictures that one part of the game adds to a theme.</summary>
public abstract class AbstractThemeSettingBase
{
    public abstract string SettingName { get; }

    public abstract bool GetColor(string key, out Color value);
    public abstract bool GetSprite(string key, out Picture? value);
    public abstract bool GetSpriteExtended(string key, out Picture? value, out float multiplier);
}

/// <summary>Values of another type in a theme, such as switches.</summary>
public interface IThemeSettings<T>
{
    bool GetValue(string key, out T value);
}

/// <summary>Colours and pictures of a theme whose keys are the names of two enums.</summary>
public abstract class ThemeSettingBase<TColorKey, TSpriteKey> : AbstractThemeSettingBase
    where TColorKey : struct, Enum
    where TSpriteKey : struct, Enum
{
    [Authored]
    private List<ThemeDataColor> _colors = [];

    [Authored]
    private List<ThemeDataSprite> _sprites = [];

    public override bool GetColor(string key, out Color value) => _colors.GetColor(key, out value);

    public override bool GetSprite(string key, out Picture? value) => GetSpriteExtended(key, out value, out _);

    public override bool GetSpriteExtended(string key, out Picture? value, out float multiplier) =>
        _sprites.GetSprite(key, out value, out multiplier);
}

/// <summary>Theme settings of the widgets.</summary>
public sealed class ThemeSettingsUiElements : ThemeSettingBase<UiElementsThemeColorKey, UiElementsThemeSpriteKey>
{
    public override string SettingName => "UiElements";
}

/// <summary>
/// Colours, pictures and switches of a theme whose keys can be any texts, for parts of the game without an enum.
/// </summary>
[PackSafe]
public sealed class ThemeStringKeysSetting : AbstractThemeSettingBase, IThemeSettings<bool>
{
    [Authored]
    private string _settingName = "";

    [Authored]
    private List<ThemeDataColor> _colors = [];

    [Authored]
    private List<ThemeDataSprite> _sprites = [];

    [Authored]
    private List<ThemeDataBool> _states = [];

    public override string SettingName => _settingName;

    public override bool GetColor(string key, out Color value) => _colors.GetColor(key, out value);

    public override bool GetSprite(string key, out Picture? value) => GetSpriteExtended(key, out value, out _);

    public override bool GetSpriteExtended(string key, out Picture? value, out float multiplier) =>
        _sprites.GetSprite(key, out value, out multiplier);

    public bool GetValue(string key, out bool value)
    {
        var found = _states.Find(element => element.Key == key);
        value = found?.Value ?? false;
        return found is not null;
    }
}
