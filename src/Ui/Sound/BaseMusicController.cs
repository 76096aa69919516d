/*
 * Feeds the clips of the current playlist to the mixer, one at a time. PlayPlaylist stops or fades
 * out the current playlist and starts the next one, either at once or when the _fadeOut tween
 * ends. StartPlaylist then runs the Play routine on the mixer, which waits for the end of each
 * clip. The old routine has to be stopped before a new one replaces it in _playRoutine, or both
 * would keep starting clips.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

public enum SwitchPlaylistsTransitionType
{
    Instant,
    Crossfade,
    FadeInFadeOut,
}

/// <summary>Plays one playlist at a time, with transitions between playlists.</summary>
public sealed class BaseMusicController(BaseMixerController baseMixerController, bool mute)
{
    private MusicPlaylist? _currentMusicPlaylist;
    private Routine? _playRoutine;
    private Tween? _fadeOut; // runs while the old playlist fades out, and can start the next playlist at its end
    private bool _mute = mute;

    public void PlayPlaylist(MusicPlaylist playlist) =>
        PlayPlaylist(playlist, SwitchPlaylistsTransitionType.Instant, 0, 0);

    public void PlayPlaylist(
        MusicPlaylist playlist,
        SwitchPlaylistsTransitionType transition,
        float fadeInSeconds,
        float fadeOutSeconds
    )
    {
        switch (transition)
        {
            case SwitchPlaylistsTransitionType.Instant:
                StopCurrentPlaylist();
                StartPlaylist(playlist, 0);
                break;
            case SwitchPlaylistsTransitionType.Crossfade:
                FadeOutCurrent(fadeOutSeconds, onFinished: null);
                StartPlaylist(playlist, fadeInSeconds);
                break;
            // While a fade-out is active, including one from a crossfade, a further request of
            // this kind matches no case and is ignored.
            case SwitchPlaylistsTransitionType.FadeInFadeOut when _fadeOut is not { Active: true }:
                FadeOutCurrent(fadeOutSeconds, () => StartPlaylist(playlist, fadeInSeconds));
                break;
        }
    }

    public void StopCurrentPlaylist()
    {
        _playRoutine?.Stop();
        // Also cancels a next playlist that waits for the end of the fade.
        _fadeOut?.Stop();
        if (_currentMusicPlaylist is { } playlist)
            baseMixerController.StopAll(playlist.Id);
        _currentMusicPlaylist = null;
    }

    public void UpdateMute(bool mute)
    {
        // Kept for clips that start later; the mixer call below reaches those that already play.
        _mute = mute;
        baseMixerController.SetCategoryMute(AudioCategory.Music, mute);
    }

    /// <summary>
    /// Fades out the current playlist. Its current clip continues during the fade, but no other clip starts.
    /// </summary>
    private void FadeOutCurrent(float seconds, Action? onFinished)
    {
        _playRoutine?.Stop();
        _fadeOut?.Stop();
        if (_currentMusicPlaylist is null)
        {
            onFinished?.Invoke();
            return;
        }
        baseMixerController.StopAll(_currentMusicPlaylist.Id, seconds, onFinished: null);
        // Uses its own tween, because the mixer's callback comes once for each source, and not at
        // all if no source plays.
        _fadeOut = Tween.After(seconds, () => onFinished?.Invoke());
    }

    private void StartPlaylist(MusicPlaylist playlist, float fadeInSeconds)
    {
        _currentMusicPlaylist = playlist;
        _playRoutine =
            playlist.AudioClipModels.Length > 0 ? baseMixerController.Start(Play(playlist, fadeInSeconds)) : null;
    }

    private IEnumerator<Wait> Play(MusicPlaylist playlist, float fadeInSeconds)
    {
        IPlaylistPlayback playback = playlist.ShuffleClips
            ? new ShufflePlaylistPlayback(playlist.AudioClipModels)
            : new DefaultPlaylistPlayback(playlist.AudioClipModels);
        while (true)
        {
            // Each round has its own variable for the callback to set. The mixer reports only
            // clips that ended by themselves, so stopping a clip does not start the next one.
            var isPlaying = true;
            baseMixerController.Play(
                playlist.Id,
                playback.Next(),
                _mute,
                AudioCategory.Music,
                onFinished: () => isPlaying = false,
                fadeInSeconds: fadeInSeconds
            );
            yield return Wait.Until(() => !isPlaying);
        }
    }
}
