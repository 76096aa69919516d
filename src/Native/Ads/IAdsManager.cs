using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Shows ads of all formats. A placement is the name of the place in the game where an ad is shown.</summary>
public interface IAdsImplementation
{
    bool IsBannerEnable { get; set; }
    bool IsInterstitialEnable { get; set; }
    bool IsRewardedEnable { get; set; }
    bool IsCrossPromoEnable { get; set; }

    /// <summary>Whether a banner at the bottom is moved above the area that the system uses.</summary>
    bool SafeAreaBannerEnabled { get; set; }

    /// <summary>Sets the largest area that a banner may use, as fractions of the screen.</summary>
    void SetBannerNormalizedRect(Rect rect, bool force);

    /// <summary>Returns the height of the banner in pixels.</summary>
    int GetBannerHeight();
    void ShowBanner(KivoBannerPosition position, string placement);
    void ShowBanner(KivoBannerPosition position, string placement, int insetPx);
    void HideBanner();

    bool IsInterstitialReady(string placement);
    bool ShowInterstitial(string placement);
    bool IsRewardedReady(string placement);
    bool ShowRewardedVideo(string placement);
    bool ShowCrossPromo();

    void SetLevelAttempt(int levelAttempt);
    void TrackUserAction();
    void ShowMaxMediationDebugger();
}

public interface IAdsManager : IAdsImplementation, IEInitialize
{
    event AdStateEventHandler? InterstitialStateChanged;
    event AdStateEventHandler? RewardedStateChanged;
    event CrossPromoEventHandler? CrossPromoStateChanged;
    event AdBannerEventHandler? BannerShowHideCall;

    bool IsInterstitialShown { get; }
    bool IsRewardedShown { get; }
    bool IsBannerShown { get; }
    bool IsCrossPromoShown { get; }

    /// <summary>
    /// Shows an ad. The callback gets all of its states, and the last one is always `closed` or `noads`.
    /// </summary>
    void ShowInterstitial(string placement, AdStateEventHandler? callback);

    /// <summary>
    /// Shows a rewarded video. The callback gets all of its states, and the last one is always `closed` or `noads`.
    /// </summary>
    void ShowRewardedVideo(string placement, AdStateEventHandler? callback);
    void ShowCrossPromo(CrossPromoEventHandler? callback);
    void SetSafeAreaBannerEnabled(bool isEnabled);
}

/// <summary>Connects the ads manager with one platform. All handlers are called on the main thread.</summary>
public interface IAdsProvider : IAdsImplementation
{
    AdStateEventHandler? InterstitialStateChanged { set; }
    AdStateEventHandler? RewardedStateChanged { set; }
    CrossPromoEventHandler? CrossPromoStateChanged { set; }
    AdBannerEventHandler? BannerShowHideCall { set; }

    /// <summary>Called once, when the native side is ready.</summary>
    Action? Initialized { get; set; }
    void Initialize(bool isLog);
}

/// <summary>Enables and disables the ad formats of a provider.</summary>
public interface IAdsEnableChanger
{
    bool IsBannerEnable { get; set; }
    bool IsInterstitialEnable { get; set; }
    bool IsRewardedEnable { get; set; }
    bool IsCrossPromoEnable { get; set; }
}

public sealed class AdsEnableChangerProd(IAdsProvider adsProvider) : IAdsEnableChanger
{
    public bool IsBannerEnable
    {
        get => adsProvider.IsBannerEnable;
        set => adsProvider.IsBannerEnable = value;
    }
    public bool IsInterstitialEnable
    {
        get => adsProvider.IsInterstitialEnable;
        set => adsProvider.IsInterstitialEnable = value;
    }
    public bool IsRewardedEnable
    {
        get => adsProvider.IsRewardedEnable;
        set => adsProvider.IsRewardedEnable = value;
    }
    public bool IsCrossPromoEnable
    {
        get => adsProvider.IsCrossPromoEnable;
        set => adsProvider.IsCrossPromoEnable = value;
    }
}

/// <summary>Lets an app rotate the screen for an ad.</summary>
public interface IAdsScreenRotator
{
    void BeforeShowCall();
    void OnAdsStateChanged(AdState state);
}
