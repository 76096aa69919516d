using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Plays sounds and music by name. Whoever has sounds adds its settings; everybody may play them. A name that nobody
/// defines is silence. Instead of a text, any object can be the name, such as a value of an enumeration.
/// </summary>
public static class PlaybackController
{
    /// <summary>Raised with true when the first reason to be silent came, and with false when the last one went.</summary>
    public static event Action<bool>? OnSoundMuteChanged { add => Now.SoundMuteChanged += value; remove => Now.SoundMuteChanged -= value; }
    public static event Action<bool>? OnMusicMuteChanged { add => Now.MusicMuteChanged += value; remove => Now.MusicMuteChanged -= value; }

    public static bool SoundMute => Now.SoundMuteReasons.Count > 0;
    public static bool MusicMute => Now.MusicMuteReasons.Count > 0;

    public static void AddSettings(ISoundEngineSettings settings)
    {
        if (Now.SoundEngineSettingsList.Contains(settings)) return;
        Now.SoundEngineSettingsList.Add(settings);
        Now.FillTables();
    }

    public static void RemoveSettings(ISoundEngineSettings settings)
    {
        if (Now.SoundEngineSettingsList.Remove(settings)) Now.FillTables();
    }

    public static void AddSoundMuteReason(string reason)
    {
        if (Now.SoundMuteReasons.Add(reason) && Now.SoundMuteReasons.Count == 1) Now.SoundMuteChanged?.Invoke(true);
    }

    public static void RemoveSoundMuteReason(string reason)
    {
        if (Now.SoundMuteReasons.Remove(reason) && Now.SoundMuteReasons.Count == 0) Now.SoundMuteChanged?.Invoke(false);
    }

    public static void AddMusicMuteReason(string reason)
    {
        if (Now.MusicMuteReasons.Add(reason) && Now.MusicMuteReasons.Count == 1) Now.MusicMuteChanged?.Invoke(true);
    }

    public static void RemoveMusicMuteReason(string reason)
    {
        if (Now.MusicMuteReasons.Remove(reason) && Now.MusicMuteReasons.Count == 0) Now.MusicMuteChanged?.Invoke(false);
    }

    /// <param name="repeatTime">0 repeats the sound until it is stopped; any other number plays it once.</param>
    /// <param name="onPlaySoundFinished">Comes after its end, unless it was stopped before or never played.</param>
    public static void PlaySound(string id, float firstPlayDelaySeconds = 0, uint repeatTime = 1, Action? onPlaySoundFinished = null)
    {
        if (Now.SoundModels.TryGetValue(id, out var sound)) Now.Sounds.Play(sound, firstPlayDelaySeconds, repeatTime, onPlaySoundFinished);
    }

    public static void StopLastSound(string id) => Now.Mixer.StopLast(id);
    public static void StopAllSounds(string id) => Now.Mixer.StopAll(id);
    public static void StopAllSounds() => Now.Sounds.StopAll();
    public static int GetPlayingSounds(string id) => Now.Mixer.GetPlayingSounds(id);

    public static void PlayPlaylist(string id)
    {
        if (Now.Playlists.TryGetValue(id, out var playlist)) Now.Music.PlayPlaylist(playlist);
    }

    public static void StopCurrentMusicPlaylist() => Now.Music.StopCurrentPlaylist();

    public static void AddSoundMuteReason(object reason) => AddSoundMuteReason(Name(reason));
    public static void RemoveSoundMuteReason(object reason) => RemoveSoundMuteReason(Name(reason));
    public static void AddMusicMuteReason(object reason) => AddMusicMuteReason(Name(reason));
    public static void RemoveMusicMuteReason(object reason) => RemoveMusicMuteReason(Name(reason));
    public static void PlaySound(object id, float firstPlayDelaySeconds = 0, uint repeatTime = 1, Action? onPlaySoundFinished = null) =>
        PlaySound(Name(id), firstPlayDelaySeconds, repeatTime, onPlaySoundFinished);
    public static void StopLastSound(object id) => StopLastSound(Name(id));
    public static void StopAllSounds(object id) => StopAllSounds(Name(id));
    public static int GetPlayingSounds(object id) => GetPlayingSounds(Name(id));
    public static void PlayPlaylist(object id) => PlayPlaylist(Name(id));

    private static string Name(object id) => id.ToString() ?? "";

    private static Run Now => World.Current.Shared<Run>();

    private sealed class Run
    {
        public readonly HashSet<string> SoundMuteReasons = [], MusicMuteReasons = [];
        public readonly List<ISoundEngineSettings> SoundEngineSettingsList = [];
        public readonly Dictionary<string, SoundModel> SoundModels = [];
        public readonly Dictionary<string, MusicPlaylist> Playlists = [];
        public readonly BaseMixerController Mixer;
        public readonly BaseSoundController Sounds;
        public readonly BaseMusicController Music;
        public Action<bool>? SoundMuteChanged, MusicMuteChanged;

        public Run()
        {
            var node = new Node("MixerController");
            node.KeepAcrossScenes();
            Mixer = node.Add<BaseMixerController>();
            (Music, Sounds) = (new(Mixer, mute: false), new(Mixer, mute: false));
            SoundMuteChanged += Sounds.UpdateMute;
            MusicMuteChanged += Music.UpdateMute;
        }

        /// <summary>The last one to define a name wins, so the sources stand by rising priority.</summary>
        public void FillTables()
        {
            SoundModels.Clear();
            Playlists.Clear();
            foreach (var settings in SoundEngineSettingsList.OrderBy(settings => settings.Priority))
            {
                foreach (var sound in settings.SoundsModels) SoundModels[sound.Id] = sound;
                foreach (var playlist in settings.Playlists) Playlists[playlist.Id] = playlist;
            }
        }
    }
}
