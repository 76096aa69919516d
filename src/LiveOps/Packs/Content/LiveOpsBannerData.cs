using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Describes where a pack contains the event's banner.</summary>
[PackSafe]
public sealed class LiveOpsBannerData
{
    [Authored]
    private string _bannerPhone = "";

    [Authored]
    private string _bannerTablet = "";

    [Authored]
    private ThemeData[] _themeSettings = [];

    /// <summary>Returns the path of the template for this device.</summary>
    public string GetBannerPath() => ScreenUtils.IsTablet ? _bannerTablet : _bannerPhone;

    /// <summary>Returns the path of a theme's colours, or null if it has none of its own.</summary>
    public string? GetThemeSettingsPath(string? themeName) => ThemeData.FindThemePath(_themeSettings, themeName);
}
