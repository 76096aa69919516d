/*
 * Picks a random clip of a sound and passes it to the mixer in the sound category, together with
 * the mute state for new clips.
 */
using KivoChess.Core;

namespace KivoChess.Ui;

/// <summary>Plays single sounds.</summary>
public sealed class BaseSoundController(BaseMixerController baseMixerController, bool mute)
{
    private bool _mute = mute;

    public void Play(SoundModel sound, float firstPlayDelaySeconds, uint repeatTime, Action? onPlaySoundFinished)
    {
        // 0 means no limit. With a limit of 3, a fourth request is dropped without its callback
        // while three sources are in use, including delayed ones.
        if (sound.MaxCountSameTime != 0 && sound.MaxCountSameTime <= baseMixerController.GetPlayingSounds(sound.Id))
            return;
        if (sound.AudioClipModels.Random() is { } clip)
            baseMixerController.Play(
                sound.Id,
                clip,
                _mute,
                AudioCategory.Sound,
                firstPlayDelaySeconds,
                repeatTime,
                onPlaySoundFinished
            );
    }

    public void StopAll() => baseMixerController.StopAll(AudioCategory.Sound);

    public void UpdateMute(bool mute)
    {
        _mute = mute;
        baseMixerController.SetCategoryMute(AudioCategory.Sound, mute);
    }
}
