using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Describes where a pack contains the colours of a theme. Upper and lower case do not matter in the theme's name.
/// </summary>
public struct ThemeData
{
    [Authored]
    public string ThemeName;

    /// <summary>Path of a <see cref="ThemeStringKeysSetting"/> in the pack.</summary>
    [Authored]
    public string ThemePath;

    internal static string? FindThemePath(ThemeData[]? themes, string? themeName) =>
        themes
            ?.FirstOrDefault(theme => string.Equals(theme.ThemeName, themeName, StringComparison.OrdinalIgnoreCase))
            .ThemePath;
}

/// <summary>Picture of the award for one stage.</summary>
public struct QualityAward
{
    /// <summary>Number of the stage, starting at 1.</summary>
    [Authored]
    public int Quality;

    [Authored]
    public Asset<Picture> Sprite;
}

/// <summary>Main description of an event's resource pack: its windows, colours and pictures.</summary>
[PackSafe]
public sealed class LiveOpsBundleData
{
    /// <summary>
    /// Windows of the event. The one that derives from <see cref="LiveOpsEventScreenBase"/> is its main screen.
    /// </summary>
    [Authored]
    public UiSceneSettingsLazy UiScreenSettings = null!;

    [Authored]
    public Color EventTopColor = Color.White;

    [Authored]
    public Color EventBottomColor = Color.White;

    [Authored]
    private List<QualityAward> _qualityAwards = [];

    [Authored]
    private ThemeData[] _themeSettings = [];

    /// <summary>Returns the path of a theme's colours, or null if it has none of its own.</summary>
    public string? GetThemeSettingsPath(string? themeName) => ThemeData.FindThemePath(_themeSettings, themeName);

    public List<QualityAward> GetCustomAwards() => _qualityAwards;
}
