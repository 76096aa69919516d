/*
 * Answers the theme's questions for colours, pictures and states from up to two loaded settings,
 * one for the event's screens and one for its banner. The Add methods load them for the current
 * theme, the Set methods for a given one, and both do nothing if settings of that name are already
 * there. A theme change drops both and reloads those that were loaded. The lookups go through the
 * loaded settings in order and stop at the first that has the key.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Adds the colours and pictures of the current event to the game's themes. If the event's screens and its banner set
/// the same key, that of the screens is used.
/// </summary>
public sealed class LiveOpsThemeProvider(LiveOpsController controller) : IThemeProvider
{
    private ThemeStringKeysSetting? _settingsEvent;
    private ThemeStringKeysSetting? _settingsBanner;

    public void AddEventSettings() => SetEventSettings(ThemeManager.ThemeName);

    public void AddBannerSettings() => SetBannerSettings(ThemeManager.ThemeName);

    public void SetEventSettings(string? themeName)
    {
        if (
            HasName(_settingsEvent, themeName)
            || controller.CurrentEvent is not { Config.ResourcePack: { } pack } current
        )
            return;
        // Without a path for this theme, the field keeps its value.
        if (current.BundleData?.GetThemeSettingsPath(themeName) is { Length: > 0 } path)
            _settingsEvent = Load(path, pack.Id, LiveOpsResourceType.ResourcePack);
    }

    public void SetBannerSettings(string? themeName)
    {
        if (HasName(_settingsBanner, themeName) || controller.CurrentEvent is not { } current)
            return;
        // An internal banner comes with the event's own resource pack, any other from a separate
        // banner pack. Pack and resource type must match, as both are used for loading.
        var (type, pack) = current.IsInternalBanner
            ? (LiveOpsResourceType.ResourcePack, current.Config.ResourcePack)
            : (LiveOpsResourceType.Banner, current.Config.BannerPack);
        if (pack is not null && current.BannerData?.GetThemeSettingsPath(themeName) is { Length: > 0 } path)
            _settingsBanner = Load(path, pack.Id, type);
    }

    public void ThemeChanged(string themeName)
    {
        // Must be read before unloading, which clears both fields. Clearing them also forces a
        // reload when the new theme has the same name as the old one.
        var (hadBanner, hadEvent) = (_settingsBanner is not null, _settingsEvent is not null);
        UnloadCurrent();
        if (hadBanner)
            SetBannerSettings(themeName);
        if (hadEvent)
            SetEventSettings(themeName);
    }

    public void UnloadCurrent()
    {
        _settingsEvent = null;
        _settingsBanner = null;
    }

    /// <summary>
    /// With no settings loaded, the value stays as the caller passed it and the result is false.
    /// </summary>
    public bool GetColor(string key, ref Color value)
    {
        foreach (var settings in Settings)
            if (settings.GetColor(key, out value))
                return true;
        return false;
    }

    public bool GetSprite(string key, ref Picture? value)
    {
        foreach (var settings in Settings)
            if (settings.GetSprite(key, out value))
                return true;
        return false;
    }

    public bool GetSpriteExtended(string key, ref Picture? value, ref float multiplier)
    {
        foreach (var settings in Settings)
            if (settings.GetSpriteExtended(key, out value, out multiplier))
                return true;
        return false;
    }

    public bool GetState(string key, ref bool value)
    {
        // The result says whether the key was found, not what the state is. A false found in the
        // event's settings therefore hides a true in the banner's.
        foreach (var settings in Settings)
            if (settings.GetValue(key, out value))
                return true;
        return false;
    }

    /// <summary>
    /// This order is what puts the screens before the banner in each lookup.
    /// </summary>
    private IEnumerable<ThemeStringKeysSetting> Settings
    {
        get
        {
            if (_settingsEvent is not null)
                yield return _settingsEvent;
            if (_settingsBanner is not null)
                yield return _settingsBanner;
        }
    }

    /// <summary>
    /// Ignores case. If there are neither settings nor a theme name, two nulls count as equal, so
    /// nothing is loaded.
    /// </summary>
    private static bool HasName(ThemeStringKeysSetting? settings, string? themeName) =>
        string.Equals(settings?.SettingName, themeName, StringComparison.OrdinalIgnoreCase);

    private ThemeStringKeysSetting? Load(string path, int packId, LiveOpsResourceType type) =>
        controller.ResourceManager.LoadResource<ThemeStringKeysSetting>(path, packId, type);
}
