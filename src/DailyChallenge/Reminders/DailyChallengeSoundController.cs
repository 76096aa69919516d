/*
 * Plays the challenge's sounds by name, and only while the app state has sound switched on.
 */
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Sounds, named as in the settings.</summary>
public enum DailyChallengeSoundType
{
    Click = 0,
    StarFlyAnimation = 1,
    CalendarMonthAnimation = 2,
    CupScreenAnimation = 3,
}

public sealed class DailyChallengeSoundController(IDailyChallengeAppStateSender appStateSender)
{
    /// <summary>
    /// The enum member's name is appended, as in "dc_Click", so renaming a member changes the sound
    /// that is requested.
    /// </summary>
    private const string Prefix = "dc_";

    public void PlaySound(DailyChallengeSoundType type)
    {
        if (appStateSender.IsSound)
            PlaybackController.PlaySound(Prefix + type);
    }
}
