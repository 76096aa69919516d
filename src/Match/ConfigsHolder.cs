using KivoChess.Engine;

namespace KivoChess.Match;

/// <summary>The app's settings assets.</summary>
public sealed class ConfigsHolder
{
    [Authored] private Asset<ColorsConfig> _light;
    [Authored] private Asset<ColorsConfig> _dark;

    /// <summary>Those that go with the theme. Ask again after a change of the theme.</summary>
    public ColorsConfig ColorsConfig => (World.Current.SystemSettings.Dark ? _dark : _light).Value;
}
