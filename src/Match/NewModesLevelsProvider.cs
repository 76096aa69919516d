using KivoChess.Native;

namespace KivoChess.Match;

/// <summary>Ways to play that are tried out with some of the players.</summary>
public enum NewModesType { Off, Levels, Challenges, NoHints }

/// <summary>The way that this player has. It does not change during a run, whatever the configuration does.</summary>
public sealed class NewModesLevelsProvider(NewModesType type)
{
    public NewModesLevelsProvider(IConfigController config)
        : this(config.TryGetValue<int>("ab_newmodes_enabled", out var type) ? (NewModesType)type : NewModesType.Off) { }

    public NewModesType CurrentNewModesType => type;
    public bool IsNewLevelsFlow => type is NewModesType.Levels or NewModesType.Challenges;
}
