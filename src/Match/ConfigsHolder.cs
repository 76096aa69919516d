using KivoChess.Engine;

namespace KivoChess.Match;

/// <summary>Gives access to the settings that are read from assets.</summary>
public sealed class ConfigsHolder
{
    [Authored]
    private Asset<ColorsConfig> _light;

    [Authored]
    private Asset<ColorsConfig> _dark;

    /// <summary>Colours for the current theme. Read this again after the theme has changed.</summary>
    public ColorsConfig ColorsConfig => (World.Current.SystemSettings.Dark ? _dark : _light).Value;
}
