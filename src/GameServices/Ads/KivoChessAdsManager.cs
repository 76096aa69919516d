/*
 * Turns each ad placement into the name that the ads module uses and passes requests on to the
 * base manager. One saved flag drives the switches for the kinds of ads: it is applied when the
 * base class has initialized, and again whenever it changes. State changes of interstitial and
 * rewarded ads meet in one handler, which keeps the status bar and the active screen in step with
 * a full-screen ad.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>
/// Ads manager of this app. All kinds of ads are switched on or off together, and a banner is shown only after the
/// tutorial.
/// </summary>
public sealed class KivoChessAdsManager(
    IDataProvider settings,
    TutorialDataProvider tutorialDataProvider,
    IKivoUtils kivoUtils,
    WindowsManagersResolver windowsManagersResolver
) : AdsManager
{
    private const string IsAdsEnabledKey = "AdsManagerBg.IsAdsEnabled";

    /// <summary>
    /// True until a value has been saved. A value set before initialization is only saved, and
    /// OnInitialized applies it later.
    /// </summary>
    public bool IsAdsEnabled
    {
        get => settings.GetValue(IsAdsEnabledKey, true);
        set
        {
            settings.SetValue(IsAdsEnabledKey, value);
            UpdateAdsState(value);
        }
    }

    public bool IsInterstitialReady(AdPlacement placement) =>
        IsInterstitialReady(GetPlacementStringByPlacement(placement));

    /// <summary>
    /// Returns false without asking the ads module while ads are off. The overload with a callback
    /// has no such check, because its caller waits for a last state.
    /// </summary>
    public bool ShowInterstitial(AdPlacement placement) =>
        IsAdsEnabled && ShowInterstitial(GetPlacementStringByPlacement(placement));

    /// <param name="callback">Called for every state of the ad up to the last one, even if there is no ad.</param>
    public void ShowInterstitial(AdPlacement placement, AdStateEventHandler callback) =>
        ShowInterstitial(GetPlacementStringByPlacement(placement), callback);

    /// <summary>Reports to the ads module that no ad was ready during a game.</summary>
    public void ShowInProgressInterstitialReadyFalse() =>
        ShowInterstitial(AdsPlacements.GameScreenProgressIsReadyFalse);

    public void ShowGameScreenBanner()
    {
        if (tutorialDataProvider.TutorialCompleted)
            ShowBanner(KivoBannerPosition.bottom, AdsPlacements.GameScreenBannerBottom);
    }

    /// <summary>Returns the height of the banner in layout units.</summary>
    public float GetBannerHeight(out float density)
    {
        density = World.Current.Native.Call<float>("com.kivolane.engine.EngineUtils", "GetDensity");
        // Written as a negation so that NaN is replaced too, not only zero and negative values. A
        // height of 150 at density 3 gives 50.
        if (!(density > 0))
            density = 1;
        return base.GetBannerHeight() / density;
    }

    public static string GetPlacementStringByPlacement(AdPlacement placement) =>
        placement switch
        {
            AdPlacement.LevelStart => AdsPlacements.GameStartInterstitial,
            AdPlacement.LevelContinue => AdsPlacements.GameContinueInterstitial,
            AdPlacement.GameOver => AdsPlacements.GameOverInterstitial,
            AdPlacement.GameProgress => AdsPlacements.GameScreenProgress,
            _ => throw new ArgumentOutOfRangeException(nameof(placement), $"No implementation for {placement}"),
        };

    protected override void OnInitialized()
    {
        base.OnInitialized();
        SetSafeAreaBannerEnabled(true);
        UpdateAdsState(IsAdsEnabled);
    }

    protected override void OnInterstitialStateChanged(AdState state)
    {
        base.OnInterstitialStateChanged(state);
        OnFullScreenStateChanged(state);
    }

    protected override void OnRewardedStateChanged(AdState state)
    {
        base.OnRewardedStateChanged(state);
        OnFullScreenStateChanged(state);
    }

    /// <summary>
    /// Only two states matter here: showing hides the status bar, and closed brings it back and
    /// makes the last registered screen active again.
    /// </summary>
    private void OnFullScreenStateChanged(AdState state)
    {
        if (state == AdState.showing)
            kivoUtils.HideStatusBar();
        if (state != AdState.closed)
            return;
        kivoUtils.ShowStatusBar();
        windowsManagersResolver.SetActiveScreenToModule(windowsManagersResolver.LastRegisteredScreenId);
    }

    private void UpdateAdsState(bool isEnabled)
    {
        // The switches are left alone until the base class is initialized.
        if (!IsInitialized)
            return;
        IsBannerEnable = isEnabled;
        IsInterstitialEnable = isEnabled;
        IsRewardedEnable = isEnabled;
        IsCrossPromoEnable = isEnabled;
    }
}
