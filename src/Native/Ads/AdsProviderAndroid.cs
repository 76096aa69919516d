/*
 * Translates ad calls into static calls on native Android modules, and turns native messages back
 * into handler calls. Enable flags are kept here so that the native side hears only of changes,
 * and full-screen show calls return the module's immediate answer. Initialize registers the
 * message listener and starts the ads module. From then on OnNativeMessage parses incoming states
 * and queues the matching handler on MainThreadDispatcher. Banner visibility takes another path:
 * ShowBanner and HideBanner raise BannerShowHideCall directly, on the caller's thread.
 */
using KivoChess.Core;
using KivoChess.Engine;
using static KivoChess.Native.AndroidModule;

namespace KivoChess.Native;

/// <summary>
/// Keeps the concrete provider class out of AdsManager, which works with IAdsProvider alone.
/// </summary>
public static class AdsProviderFactory
{
    public static IAdsProvider GetImplementation() => CreateAndroidProvider();

    private static AdsProviderAndroid CreateAndroidProvider() => new();
}

/// <summary>
/// Connects the ads manager with the native ads module: forwards its calls, and raises its handlers for native
/// messages.
/// </summary>
public sealed class AdsProviderAndroid : IAdsProvider
{
    private const string Tag = "[ads]";

    /// <summary>
    /// The values select the method that AndroidInvoker calls in the ads module. CrossPromoMethods
    /// does the same for the cross-promotion module.
    /// </summary>
    private enum Methods
    {
        AdsInit,
        EnableBanner,
        DisableBanner,
        EnableInterstitial,
        DisableInterstitial,
        EnableRewarded,
        DisableRewarded,
        ShowBanner,
        HideBanner,
        GetBannerHeight,
        IsInterstitialCached,
        ShowInterstitial,
        IsInterstitialReady,
        IsRewardedCached,
        ShowRewarded,
        SetLevelAttempt,
        TrackUserAction,
        ShowMaxMediationDebugger,
    }

    private enum CrossPromoMethods
    {
        CrossPromoInit,
        CrossPromoShow,
    }

    private bool _isBannerEnable;
    private bool _isInterstitialEnable;
    private bool _isRewardedEnable;
    private bool _isCrossPromoEnable;
    private bool _isCrossPromoInitialized;
    /// <summary>
    /// The native answer to the last SetBannerNormalizedRect call, or -1 before the first one.
    /// </summary>
    private int _maxBannerHeight = -1;

    public AdStateEventHandler? InterstitialStateChanged { private get; set; }
    public AdStateEventHandler? RewardedStateChanged { private get; set; }
    public CrossPromoEventHandler? CrossPromoStateChanged { private get; set; }
    public AdBannerEventHandler? BannerShowHideCall { private get; set; }
    public Action? Initialized { get; set; }
    public bool SafeAreaBannerEnabled { get; set; }

    public bool IsBannerEnable
    {
        get => _isBannerEnable;
        set => SetEnabled(ref _isBannerEnable, value, Methods.EnableBanner, Methods.DisableBanner);
    }

    public bool IsInterstitialEnable
    {
        get => _isInterstitialEnable;
        set => SetEnabled(ref _isInterstitialEnable, value, Methods.EnableInterstitial, Methods.DisableInterstitial);
    }

    public bool IsRewardedEnable
    {
        get => _isRewardedEnable;
        set => SetEnabled(ref _isRewardedEnable, value, Methods.EnableRewarded, Methods.DisableRewarded);
    }

    /// <summary>Enables cross-promotion. The native module is initialized once and cannot be stopped.</summary>
    public bool IsCrossPromoEnable
    {
        get => _isCrossPromoEnable;
        set
        {
            // The flag follows each change, but the native call happens once: setting true, false
            // and true again initializes the module only the first time.
            _isCrossPromoEnable = value;
            if (!value || _isCrossPromoInitialized)
                return;
            _isCrossPromoInitialized = true;
            AndroidInvoker.CallStatic(CrossPromo, CrossPromoMethods.CrossPromoInit, Tag);
        }
    }

    public void Initialize(bool isLog)
    {
        // Registered before AdsInit, so that no message sent in reply to it is missed.
        KivoDispatcher.RegisterListener(OnNativeMessage);
        Call(Methods.AdsInit, $$"""{"logs":{{isLog}}}""");
    }

    public void ShowBanner(KivoBannerPosition position, string placement)
    {
        // Only a bottom banner is lifted, and only in this overload; the other one uses the
        // caller's inset as it is. Rounding up keeps the banner fully clear of the system area:
        // 33.2 becomes 34.
        var isLifted = SafeAreaBannerEnabled && position == KivoBannerPosition.bottom;
        ShowBanner(position, placement, isLifted ? (int)MathF.Ceiling(ScreenUtils.SafeArea.Bottom) : 0);
    }

    public void ShowBanner(KivoBannerPosition position, string placement, int insetPx)
    {
        // Both overloads end here, so a call raises BannerShowHideCall once. The position is sent
        // in capitals, such as "BOTTOM".
        Call(Methods.ShowBanner, placement, position.ToString().ToUpperInvariant(), insetPx);
        BannerShowHideCall?.Invoke(true);
    }

    public void HideBanner()
    {
        Call(Methods.HideBanner);
        BannerShowHideCall?.Invoke(false);
    }

    /// <summary>
    /// Updates the largest height of a banner in the area. The native side needs only the height of the area.
    /// </summary>
    public void SetBannerNormalizedRect(Rect rect, bool force) =>
        _maxBannerHeight = CallWithResult<int>(
            Methods.GetBannerHeight,
            (int)MathF.Round(rect.Height * World.Current.Screen.Pixels.Y)
        );

    /// <summary>
    /// SetBannerNormalizedRect asks with the area's height in pixels, for example 0.1 of a
    /// 2000-pixel screen as 200, and stores the answer. A positive answer is reused here, while -1
    /// or 0 leads to a new query without a height.
    /// </summary>
    public int GetBannerHeight() =>
        _maxBannerHeight > 0 ? _maxBannerHeight : CallWithResult<int>(Methods.GetBannerHeight);

    public bool IsInterstitialReady(string placement) => CallWithResult<bool>(Methods.IsInterstitialReady, placement);

    public bool ShowInterstitial(string placement) => CallWithResult<bool>(Methods.ShowInterstitial, placement);

    public bool IsRewardedReady(string placement) => CallWithResult<bool>(Methods.IsRewardedCached, placement);

    public bool ShowRewardedVideo(string placement) => CallWithResult<bool>(Methods.ShowRewarded, placement);

    public bool ShowCrossPromo() => AndroidInvoker.CallStatic<bool>(CrossPromo, CrossPromoMethods.CrossPromoShow, Tag);

    public void SetLevelAttempt(int levelAttempt) => Call(Methods.SetLevelAttempt, levelAttempt);

    /// <summary>
    /// Bypasses Call because it passes "_" where Call would pass Tag.
    /// </summary>
    public void TrackUserAction() => AndroidInvoker.CallStatic(AndroidModule.Ads, Methods.TrackUserAction, "_");

    public void ShowMaxMediationDebugger() => Call(Methods.ShowMaxMediationDebugger);

    private void OnNativeMessage(string message, string data)
    {
        // A message with an unknown name, or with a state that TryGetState rejects, matches no
        // case and is ignored.
        switch (message)
        {
            case "EASdkInitialized":
                // The handler is read now, when the message arrives, so it must be assigned before
                // Initialize. The state handlers below are read later, when the queued action
                // runs.
                MainThreadDispatcher.EnqueueStatic(Initialized);
                break;
            case "EAInterstitialStateChanged" when NativeMessage.TryGetState(data, out AdState state):
                MainThreadDispatcher.EnqueueStatic(() => InterstitialStateChanged?.Invoke(state));
                break;
            case "EARewardedStateChanged" when NativeMessage.TryGetState(data, out AdState state):
                MainThreadDispatcher.EnqueueStatic(() => RewardedStateChanged?.Invoke(state));
                break;
            case "ECrossPromoCallbackChanged" when NativeMessage.TryGetState(data, out CrossPromoState state):
                MainThreadDispatcher.EnqueueStatic(() => CrossPromoStateChanged?.Invoke(state));
                break;
        }
    }

    private static void SetEnabled(ref bool field, bool value, Methods on, Methods off)
    {
        // Both sides start as disabled, so setting false first sends nothing. A repeated value is
        // also dropped, which keeps the enable and disable calls alternating.
        if (field == value)
            return;
        field = value;
        Call(value ? on : off);
    }

    /// <summary>
    /// Puts Tag ahead of the method's own arguments. CallWithResult does the same for methods whose
    /// answer is needed.
    /// </summary>
    private static void Call(Methods method, params object?[] arguments) =>
        AndroidInvoker.CallStatic(AndroidModule.Ads, method, Tag, arguments);

    private static T CallWithResult<T>(Methods method, params object?[] arguments) =>
        AndroidInvoker.CallStatic<T>(AndroidModule.Ads, method, Tag, arguments);
}
