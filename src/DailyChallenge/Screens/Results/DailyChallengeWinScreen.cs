/*
 * Presents a won day in three steps: opening reports the win to analytics, localization builds a
 * sentence with the date of the day, and the first show starts confetti and a sound. The date
 * comes from the screen's settings, so these must be set before the texts are localized.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>The result of a won day.</summary>
public sealed class DailyChallengeWinScreen : DailyChallengeGameResultScreen
{
    [Authored]
    private LocalizedRichTextField _description = null!;

    [Authored]
    private Node _confettiRoot = null!;

    /// <summary>Areas that the confetti must not cover.</summary>
    [Authored]
    private Box[] _readable = [];

    [Authored]
    private Asset<ParticleSystemScaleSetter> _confetti;

    public override string ScreenId => "dc_win_screen";

    public override void Open(DailyChallengeGameResultScreenSettings settings)
    {
        base.Open(settings);
        DailyChallengeAnalytics.DailyChallengeWinScreen(
            GetWidgetsForAnalytics(),
            DailyChallengeContext.Service<IDailyChallengeAppStateSender>().LevelId,
            settings.Month
        );
    }

    /// <summary>Updates the description. Also called each time the screen opens.</summary>
    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        // The month is padded to two digits to match the text keys: 5 March gives "month_03_day",
        // which is then filled with day 5. The invariant culture keeps the key independent of the
        // player's language.
        var day = string.Create(CultureInfo.InvariantCulture, $"month_{Settings.Month.Month:00}_day");
        // The finished date text becomes the only value inserted into the sentence chosen below.
        _description.Values =
        [
            DailyChallengeContext
                .Service<LocalizationControllerBase>()
                .GetFilled(day, new DayOfMonth(Settings.Month.Day)),
        ];
        _description.KeyProperty = "dc_complete_no_reward";
    }

    /// <summary>
    /// Unlike the report in Open, which is sent on each call, these effects are tied to the first
    /// show.
    /// </summary>
    protected override void OnFirstShow()
    {
        base.OnFirstShow();
        _confetti.Value.PlayFallingCopy(_confettiRoot, _readable);
        Sounds.PlaySound(DailyChallengeSoundType.CupScreenAnimation);
    }
}
