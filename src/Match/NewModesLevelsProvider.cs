using KivoChess.Native;

namespace KivoChess.Match;

/// <summary>Variants of the game that are tested with some of the players.</summary>
public enum NewModesType
{
    Off,
    Levels,
    Challenges,
    NoHints,
}

/// <summary>
/// Knows which variant of the game this player gets. The variant stays the same until the game is restarted, even if
/// the configuration changes.
/// </summary>
public sealed class NewModesLevelsProvider(NewModesType type)
{
    public NewModesLevelsProvider(IConfigController config)
        : this(config.TryGetValue<int>("ab_newmodes_enabled", out var type) ? (NewModesType)type : NewModesType.Off) { }

    public NewModesType CurrentNewModesType => type;
    public bool IsNewLevelsFlow => type is NewModesType.Levels or NewModesType.Challenges;
}
