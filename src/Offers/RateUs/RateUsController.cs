/*
 * Takes a rating question from the decision to the player's answer. ShowRateDialog lets
 * RateUsLogicController decide and either asks or reports a refusal, while ShowRateDialogForced
 * skips the plan and checks only whether asking is possible. Both ask through ShowRateUs, which
 * opens the platform's dialog or the game's own window. Only the window leads back here, through
 * OnYesAction or OnNoAction. Initialize has to run first, as both methods return false until then.
 */
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Native;
using KivoChess.Ui;
using static KivoChess.Offers.RateUsAnalytics;

namespace KivoChess.Offers;

/// <summary>
/// Asks the player for a rating of the game. Call <see cref="ShowRateDialog"/> after each won match; usually it does
/// nothing. A positive answer opens the store.
/// </summary>
public sealed class RateUsController
{
    private readonly RateUsConfig _defaultConfig;
    private readonly IRateUsUiAdapter _uiAdapter;
    private readonly NativeRateUsProviderAndroid _rateUsProvider;

    public RateUsController(
        RateUsConfig defaultConfig,
        IRateUsUiAdapter uiAdapter,
        IDataProvider dataProvider,
        IConfigController configController,
        IKivoUtils kivoUtils,
        IResourceFiles resourcesProvider,
        ILanguageDetector languageDetector,
        LocalizationControllerBase projectLocalizationController,
        RichFontsControllerBase? projectFontsController,
        CultureInfoConfig cultureInfoConfig,
        RichFontsControllerSettings rateUsFontsSettings
    )
    {
        _defaultConfig = defaultConfig;
        _uiAdapter = uiAdapter;
        _rateUsProvider = new(kivoUtils);
        // The logic controller reads the times of the last crash and the last freeze from the same
        // provider that shows the dialog, so the provider must be created first.
        Controller = new(dataProvider, configController, _rateUsProvider, defaultConfig);
        LocalizationFacade = new(
            dataProvider,
            resourcesProvider,
            languageDetector,
            projectLocalizationController,
            projectFontsController,
            cultureInfoConfig,
            rateUsFontsSettings,
            configController
        );
    }

    public bool IsInitialized { get; private set; }

    /// <summary>Decides when to ask.</summary>
    public RateUsLogicController Controller { get; }

    public RateUsLocalizationFacade LocalizationFacade { get; }

    public void Initialize()
    {
        IsInitialized = true;
        LocalizationFacade.Initialize(Controller);
    }

    /// <summary>Asks for a rating if it is time for that. Returns whether the player was asked.</summary>
    public bool ShowRateDialog(Placement placement)
    {
        if (!IsInitialized)
            return false;
        var response = Controller.NeedShowRateUs();
        if (response.Result)
            ShowRateUs(response.Config, placement, Reason.planned);
        else
        {
            var reasons = Controller.LastFailedReasons;
            // The type comes from the config in the response, so it names the kind of question
            // that would have been shown under the settings used for the decision.
            SendFailedEvent(
                Controller.SuccessCounter,
                GetRateType(response.Config),
                placement,
                reasons.Count > 0 ? reasons : [RateFailedReason.no_internet]
            );
        }
        // The decision holds for one match only. If it stayed cached, NeedShowRateUs would repeat
        // a refusal after the next win without checking anything again.
        Controller.ClearCachedResponse();
        return response.Result;
    }

    /// <summary>
    /// Asks for a rating regardless of the plan, unless the player has already rated the game. Returns whether the
    /// player was asked.
    /// </summary>
    public bool ShowRateDialogForced(Placement placement)
    {
        if (!IsInitialized)
            return false;
        var config = Controller.GetConfigFromNative();
        // Checks that ratings are enabled, that no positive answer is saved and, for the
        // platform's dialog, that there is internet. Wins, failures and waiting days play no part.
        var can = Controller.CanShowRateUs(config);
        if (can)
            ShowRateUs(config, placement, Reason.extended);
        Controller.ClearCachedResponse();
        return can;
    }

    private void ShowRateUs(RateUsConfig config, Placement placement, Reason reason)
    {
        // Only a planned question moves the plan on and saves the time of asking. With Impressions
        // of 3 and 10, asking after win 3 raises the index from 0 to 1, so the next planned
        // question waits for win 10. A forced question leaves both as they were.
        if (reason == Reason.planned)
            Controller.RegisterEvent(RateEventType.ShowingRateUs);
        SendDisplayEvent(Controller.SuccessCounter, GetRateType(config), placement, reason);
        // ShowRateDialog returns nothing about the answer, so on this path no action event is sent
        // and AlreadyRated does not change. Later planned questions stay possible.
        if (!config.CustomUiForAndroid)
        {
            _rateUsProvider.ShowRateDialog(0);
            return;
        }
        LocalizationFacade.SelectLocalizationController();
        // The sorting order is taken from _defaultConfig because GetConfigFromNative does not fill
        // it in. The config passed to this method would hold 10, whatever the app has set.
        _uiAdapter.OpenPopup(
            new(OnYesAction, OnNoAction, placement, LocalizationFacade, _defaultConfig.CustomSortingOrder)
        );
    }

    private void OnYesAction(Placement placement)
    {
        _rateUsProvider.OpenAppInPlayStore();
        // Saved on the tap itself, as the store reports no result here. From then on CanShowRateUs
        // refuses both planned and forced questions.
        Controller.AlreadyRated = true;
        ReportAndClose(placement, PopupAction.yes);
    }

    private void OnNoAction(Placement placement) => ReportAndClose(placement, PopupAction.no);

    private void ReportAndClose(Placement placement, PopupAction action)
    {
        // The type is fixed because only the game's own window calls the two answer methods.
        SendActionEvent(Controller.SuccessCounter, RateUsAnalytics.Type.custom, placement, action);
        _uiAdapter.ClosePopup();
    }

    private static RateUsAnalytics.Type GetRateType(RateUsConfig config) =>
        config.CustomUiForAndroid ? RateUsAnalytics.Type.custom : RateUsAnalytics.Type.standart;
}
