using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Defines sounds and playlists by name. If several settings define the same name, the highest priority wins.
/// </summary>
public interface ISoundEngineSettings
{
    SoundModel[] SoundsModels { get; }
    MusicPlaylist[] Playlists { get; }
    byte Priority { get; }
}

/// <summary>Sound settings from a data asset, such as "sounds/common".</summary>
public sealed class SoundEngineSettingsScriptable : ISoundEngineSettings
{
    public const byte DefaultPriority = 127;

    [Authored]
    private SoundModel[] _soundModels = [];

    [Authored]
    private MusicPlaylist[] _playlists = [];

    [Authored]
    private byte _priority = DefaultPriority;

    public SoundModel[] SoundsModels => _soundModels;
    public MusicPlaylist[] Playlists => _playlists;
    public byte Priority => _priority;
}

/// <summary>Sound settings that are created in code.</summary>
public sealed class SoundEngineSettingsDynamic(SoundModel[] soundsModels, MusicPlaylist[] playlists, byte priority)
    : ISoundEngineSettings
{
    public SoundModel[] SoundsModels => soundsModels;
    public MusicPlaylist[] Playlists => playlists;
    public byte Priority => priority;
}
