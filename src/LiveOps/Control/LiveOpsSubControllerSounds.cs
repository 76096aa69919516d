/*
 * Plays event sounds through the static PlaybackController, to which the constructor first adds
 * the settings' custom sound asset if that is enabled and present.
 */
using KivoChess.Ui;

namespace KivoChess.LiveOps;

public enum SoundPlacement
{
    ButtonClick = 0,
    TrophySound = 1,
    WinSound = 2,
}

/// <summary>Plays the sounds of events.</summary>
public sealed class LiveOpsSubControllerSounds
{
    /// <summary>
    /// PlaySound uses the SoundPlacement value as the index, so both must keep the same order.
    /// </summary>
    private static readonly string[] _ids =
    [
        LiveOpsConstants.SoundKeyClick,
        LiveOpsConstants.SoundKeyTrophy,
        LiveOpsConstants.SoundKeyWin,
    ];

    public LiveOpsSubControllerSounds(LiveOpsSettings settings)
    {
        if (settings is { UseCustomSoundAsset: true, SoundAsset: { } sounds })
            PlaybackController.AddSettings(sounds);
    }

    public void PlaySound(SoundPlacement placement)
    {
        if (Enum.IsDefined(placement))
            PlaybackController.PlaySound(_ids[(int)placement]);
    }
}
