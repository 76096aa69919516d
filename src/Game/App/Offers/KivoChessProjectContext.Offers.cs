/*
 * Builds the rewarded-video wrapper and the rating controller from authored settings and binds
 * both as services. The rating setup reads the configuration service, the localization instance
 * and other fields of this class while it runs, so these must be ready before it is called.
 */
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>This part sets up rewarded videos and the question about ratings.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored]
    private Asset<RewardedManagerSettings> _rewards;

    [Authored]
    private Asset<RateUsConfig> _rateUs;

    [Authored]
    private Asset<RichFontsControllerSettings> _rateUsFonts;
    private KivoChessRewardedWrapper _rewarded = null!;

    private void SetUpRewardedVideos(KivoChessAdsManager ads, IConfigController configuration)
    {
        _rewarded = new(ads, _rewards.Value, configuration);
        // The manager inside the wrapper gets its ads, configuration and settings only here, so
        // this comes before the wrapper is bound.
        _rewarded.InitializeRewardedManager();
        Bind(_rewarded);
    }

    private void SetUpRateUs()
    {
        var rateUs = new RateUsController(
            _rateUs.Value,
            new RateUsUiAdapter(),
            _settings,
            Service<IConfigController>(),
            _kivoUtils,
            _contentFiles,
            new LanguageDetector(_kivoUtils),
            LocalizationControllerBase.Instance!,
            RichFontsControllerBase.Instance,
            _numbers.Value,
            _rateUsFonts.Value
        );
        rateUs.Initialize();
        Bind(rateUs);
        Bind(rateUs.Controller);
    }
}
