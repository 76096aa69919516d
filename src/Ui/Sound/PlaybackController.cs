/*
 * Forwards static calls to the mixer and the two controllers in SharedState, which is fetched
 * through World.Current. Settings are merged into two tables by name, and the play methods look
 * names up there before they call a controller. Mute works with sets of reasons: the first reason
 * and the removal of the last one raise an event, to which the controllers are subscribed.
 * Overloads that take an object convert it to a name and call the string version.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Plays sounds and music by name. Features define sounds with <see cref="AddSettings"/>; unknown names play nothing. A
/// name can also be an enum value or another object.
/// </summary>
public static class PlaybackController
{
    /// <summary>
    /// Raised with true after the first mute reason was added, and with false after the last one was removed.
    /// </summary>
    public static event Action<bool>? OnSoundMuteChanged
    {
        // The handler is stored in the state of the world that is current at this moment, so it
        // has to be removed while the same world is current.
        add => Current.SoundMuteChanged += value;
        remove => Current.SoundMuteChanged -= value;
    }
    public static event Action<bool>? OnMusicMuteChanged
    {
        add => Current.MusicMuteChanged += value;
        remove => Current.MusicMuteChanged -= value;
    }

    public static bool SoundMute => Current.SoundMuteReasons.Count > 0;
    public static bool MusicMute => Current.MusicMuteReasons.Count > 0;

    public static void AddSettings(ISoundEngineSettings settings)
    {
        if (Current.SoundEngineSettingsList.Contains(settings))
            return;
        Current.SoundEngineSettingsList.Add(settings);
        // The tables are filled only when settings are added or removed. Sounds that a settings
        // object gains later stay unknown until the next such call.
        Current.CollectSoundsAndPlaylists();
    }

    public static void RemoveSettings(ISoundEngineSettings settings)
    {
        // Collecting again brings back definitions that the removed settings had replaced.
        if (Current.SoundEngineSettingsList.Remove(settings))
            Current.CollectSoundsAndPlaylists();
    }

    public static void AddSoundMuteReason(string reason)
    {
        // Adding "a" and then "b" raises the event once, with true. Adding "a" again changes
        // nothing, because Add returns false.
        if (Current.SoundMuteReasons.Add(reason) && Current.SoundMuteReasons.Count == 1)
            Current.SoundMuteChanged?.Invoke(true);
    }

    public static void RemoveSoundMuteReason(string reason)
    {
        // If "a" and "b" are set, removing "a" keeps the mute and removing "b" raises false. An
        // unknown reason raises nothing, even if the set is empty.
        if (Current.SoundMuteReasons.Remove(reason) && Current.SoundMuteReasons.Count == 0)
            Current.SoundMuteChanged?.Invoke(false);
    }

    public static void AddMusicMuteReason(string reason)
    {
        if (Current.MusicMuteReasons.Add(reason) && Current.MusicMuteReasons.Count == 1)
            Current.MusicMuteChanged?.Invoke(true);
    }

    public static void RemoveMusicMuteReason(string reason)
    {
        if (Current.MusicMuteReasons.Remove(reason) && Current.MusicMuteReasons.Count == 0)
            Current.MusicMuteChanged?.Invoke(false);
    }

    /// <param name="repeatTime">0 repeats the sound until it is stopped. Any other number plays it once.</param>
    /// <param name="onPlaySoundFinished">
    /// Called when the sound has ended. Not called if it was stopped or not played.
    /// </param>
    public static void PlaySound(
        string id,
        float firstPlayDelaySeconds = 0,
        uint repeatTime = 1,
        Action? onPlaySoundFinished = null
    )
    {
        if (Current.SoundModels.TryGetValue(id, out var sound))
            Current.Sounds.Play(sound, firstPlayDelaySeconds, repeatTime, onPlaySoundFinished);
    }

    /// <summary>
    /// The mixer finds sources by id in both categories, so the id of a playlist matches its music
    /// clip too.
    /// </summary>
    public static void StopLastSound(string id) => Current.Mixer.StopLast(id);

    public static void StopAllSounds(string id) => Current.Mixer.StopAll(id);

    /// <summary>
    /// Limited to the sound category, so music continues.
    /// </summary>
    public static void StopAllSounds() => Current.Sounds.StopAll();

    public static int GetPlayingSounds(string id) => Current.Mixer.GetPlayingSounds(id);

    public static void PlayPlaylist(string id)
    {
        // Switches instantly. If this playlist is already current, it is stopped and begins again
        // with a new playback.
        if (Current.Playlists.TryGetValue(id, out var playlist))
            Current.Music.PlayPlaylist(playlist);
    }

    public static void StopCurrentMusicPlaylist() => Current.Music.StopCurrentPlaylist();

    /// <summary>
    /// A string argument binds to the string overload, other types come here. An enum value and a
    /// string with the same text count as one reason.
    /// </summary>
    public static void AddSoundMuteReason(object reason) => AddSoundMuteReason(GetName(reason));

    public static void RemoveSoundMuteReason(object reason) => RemoveSoundMuteReason(GetName(reason));

    public static void AddMusicMuteReason(object reason) => AddMusicMuteReason(GetName(reason));

    public static void RemoveMusicMuteReason(object reason) => RemoveMusicMuteReason(GetName(reason));

    public static void PlaySound(
        object id,
        float firstPlayDelaySeconds = 0,
        uint repeatTime = 1,
        Action? onPlaySoundFinished = null
    ) => PlaySound(GetName(id), firstPlayDelaySeconds, repeatTime, onPlaySoundFinished);

    public static void StopLastSound(object id) => StopLastSound(GetName(id));

    public static void StopAllSounds(object id) => StopAllSounds(GetName(id));

    public static int GetPlayingSounds(object id) => GetPlayingSounds(GetName(id));

    public static void PlayPlaylist(object id) => PlayPlaylist(GetName(id));

    /// <summary>
    /// The object must not be null; only a null result of ToString becomes an empty name.
    /// </summary>
    private static string GetName(object id) => id.ToString() ?? "";

    private static SharedState Current => World.Current.Shared<SharedState>();

    private sealed class SharedState
    {
        /// <summary>
        /// A set counts each reason once, so a single removal is enough however often it was added.
        /// </summary>
        public readonly HashSet<string> SoundMuteReasons = [];
        public readonly HashSet<string> MusicMuteReasons = [];
        public readonly List<ISoundEngineSettings> SoundEngineSettingsList = [];
        public readonly Dictionary<string, SoundModel> SoundModels = [];
        public readonly Dictionary<string, MusicPlaylist> Playlists = [];
        public readonly BaseMixerController Mixer;
        public readonly BaseSoundController Sounds;
        public readonly BaseMusicController Music;
        /// <summary>
        /// Plain delegate fields instead of events, because the enclosing class raises them and C#
        /// lets only the declaring type raise an event.
        /// </summary>
        public Action<bool>? SoundMuteChanged;
        public Action<bool>? MusicMuteChanged;

        public SharedState()
        {
            var node = new Node("MixerController");
            node.KeepAcrossScenes();
            Mixer = node.Add<BaseMixerController>();
            // Both controllers share this mixer, so it has to be created first. They start
            // unmuted, which matches the empty sets of reasons.
            Music = new(Mixer, mute: false);
            Sounds = new(Mixer, mute: false);
            // Subscribed before any outside handler, so the controllers have already applied a
            // change when other handlers hear of it.
            SoundMuteChanged += Sounds.UpdateMute;
            MusicMuteChanged += Music.UpdateMute;
        }

        /// <summary>
        /// Collects all sounds and playlists by name. Sorts by priority, because later definitions of a name replace
        /// earlier ones.
        /// </summary>
        public void CollectSoundsAndPlaylists()
        {
            // Cleared first, so that names from removed settings disappear. Clips that already
            // play are not affected.
            SoundModels.Clear();
            Playlists.Clear();
            // With priorities 10 and 5, the settings with 5 are written first and those with 10
            // win, whichever was added first. OrderBy is stable, so at equal priority the settings
            // added last win.
            foreach (var settings in SoundEngineSettingsList.OrderBy(settings => settings.Priority))
            {
                foreach (var sound in settings.SoundsModels)
                    SoundModels[sound.Id] = sound;
                foreach (var playlist in settings.Playlists)
                    Playlists[playlist.Id] = playlist;
            }
        }
    }
}
