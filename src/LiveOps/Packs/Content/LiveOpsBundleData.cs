using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Where a pack keeps the colours of a theme, by the theme's name in any case.</summary>
public struct ThemeData
{
    [Authored] public string ThemeName;

    /// <summary>The path of a <see cref="ThemeStringKeysSetting"/> in the pack.</summary>
    [Authored] public string ThemePath;

    internal static string? FindThemePath(ThemeData[]? themes, string? themeName) =>
        themes?.FirstOrDefault(theme => string.Equals(theme.ThemeName, themeName, StringComparison.OrdinalIgnoreCase)).ThemePath;
}

/// <summary>The picture of an award, by the stage that brings it.</summary>
public struct QualityAward
{
    /// <summary>From 1 on.</summary>
    [Authored] public int Quality;
    [Authored] public Asset<Picture> Sprite;
}

/// <summary>The heart of an event's resources: which windows it has, and its colours and pictures.</summary>
[PackSafe]
public sealed class LiveOpsBundleData
{
    /// <summary>Whatever screen derives from <see cref="LiveOpsEventScreenBase"/> in here is the event's.</summary>
    [Authored] public UiSceneSettingsLazy UiScreenSettings = null!;
    [Authored] public Color EventTopColor = Color.White;
    [Authored] public Color EventBottomColor = Color.White;
    [Authored] private List<QualityAward> _qualityAwards = [];
    [Authored] private ThemeData[] _themeSettings = [];

    /// <summary>Null for a theme without colours of its own.</summary>
    public string? GetThemeSettingsPath(string? themeName) => ThemeData.FindThemePath(_themeSettings, themeName);
    public List<QualityAward> GetCustomAwards() => _qualityAwards;
}
