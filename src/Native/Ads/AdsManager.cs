/*
 * Decides when banners, interstitials, rewarded videos and cross-promotion may open, and passes
 * the allowed calls to the platform provider. A full-screen show call checks the format's enable
 * flag, tells the screen rotator, asks the provider, and on success raises `showing` itself. Later
 * states come from the provider, or from a LostAdWatch when an end goes unreported, and run
 * through the same handlers, which update the shown flags before notifying listeners and the
 * waiting callback. Interstitials and rewarded videos share one callback slot, while
 * cross-promotion has its own. OnInitialize must run before any call that reaches the provider,
 * because it creates the provider.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Shows all ads. Each format is off until it is enabled. Only one full-screen ad with a callback can be open at a
/// time. The callback always gets a final state, even if the native side fails.
/// </summary>
public class AdsManager : EInitializeBase, IAdsManager
{
    public const string Tag = "[ads]";

    private readonly IAdsScreenRotator? _screenRotator;
    private readonly LostAdWatch _lostInterstitialWatch;
    private readonly LostAdWatch _lostRewardedWatch;
    private IAdsProvider _provider = null!;
    private AdsEnableChangerProd _adsEnableChanger = null!;
    private bool _isInterstitialShown;
    private bool _isRewardedShown;
    private bool _isBannerShown;
    private bool _isCrossPromoShown;
    private bool _isBannerEnable;
    private bool _isCrossPromoEnable;
    private bool _isInterstitialEnable;
    private bool _isRewardedEnable;
    /// <summary>
    /// While this is set, ShowWithCallback answers a further request with `noads`, whichever of the
    /// two formats it asks for. A final state or a failed show empties it.
    /// </summary>
    private AdStateEventHandler? _currentAdsCallback;
    private bool _isCurrentRewarded; // whether the callback belongs to a rewarded video
    private CrossPromoEventHandler? _currentCrossPromoCallback;

    public AdsManager()
        : this(null, typeof(AdsManager)) { }

    public AdsManager(IAdsScreenRotator rotator)
        : this(rotator, typeof(IAdsManager)) { }

    /// <summary>
    /// Binds the manager under the type that the public constructor chose: AdsManager without a
    /// rotator, IAdsManager with one. The watches send the end state they assume into the same
    /// handlers as native messages, so flags, listeners and callback are all updated.
    /// </summary>
    private AdsManager(IAdsScreenRotator? rotator, Type boundAs)
    {
        _screenRotator = rotator;
        _lostInterstitialWatch = new(state => OnInterstitialStateChanged(state));
        _lostRewardedWatch = new(state => OnRewardedStateChanged(state));
        WrapperContext.Bind(boundAs, this);
    }

    public event AdStateEventHandler? InterstitialStateChanged;
    public event AdStateEventHandler? RewardedStateChanged;
    public event CrossPromoEventHandler? CrossPromoStateChanged;
    public event AdBannerEventHandler? BannerShowHideCall;

    public virtual bool IsInterstitialShown => _isInterstitialShown;
    public virtual bool IsRewardedShown => _isRewardedShown;
    public virtual bool IsBannerShown => _isBannerShown;
    public virtual bool IsCrossPromoShown => _isCrossPromoShown;

    public virtual bool IsBannerEnable
    {
        get => _isBannerEnable;
        set
        {
            // Only a real change reaches the provider. Setting false on a new manager does
            // nothing, while the first true needs the _adsEnableChanger that OnInitialize creates.
            if (Changed(ref _isBannerEnable, value))
                _adsEnableChanger.IsBannerEnable = value;
        }
    }

    public virtual bool IsInterstitialEnable
    {
        get => _isInterstitialEnable;
        set
        {
            if (Changed(ref _isInterstitialEnable, value))
                _adsEnableChanger.IsInterstitialEnable = value;
        }
    }

    public virtual bool IsRewardedEnable
    {
        get => _isRewardedEnable;
        set
        {
            if (Changed(ref _isRewardedEnable, value))
                _adsEnableChanger.IsRewardedEnable = value;
        }
    }

    public virtual bool IsCrossPromoEnable
    {
        get => _isCrossPromoEnable;
        set
        {
            if (Changed(ref _isCrossPromoEnable, value))
                _adsEnableChanger.IsCrossPromoEnable = value;
        }
    }

    /// <summary>Has no effect. Use <see cref="SetSafeAreaBannerEnabled"/> instead.</summary>
    public virtual bool SafeAreaBannerEnabled { get; set; }

    private static Log Log => World.Current.Log;

    public virtual void SetSafeAreaBannerEnabled(bool isEnabled) => _provider.SafeAreaBannerEnabled = isEnabled;

    public virtual void SetBannerNormalizedRect(Rect rect, bool force) =>
        _provider.SetBannerNormalizedRect(rect, force);

    public virtual void SetLevelAttempt(int levelAttempt) => _provider.SetLevelAttempt(levelAttempt);

    public virtual void TrackUserAction() => _provider.TrackUserAction();

    public virtual void ShowMaxMediationDebugger() => _provider.ShowMaxMediationDebugger();

    public virtual int GetBannerHeight() => _provider.GetBannerHeight();

    public virtual void ShowBanner(KivoBannerPosition position, string placement)
    {
        if (!_isBannerEnable)
            return;
        // Set before the provider call, because the Android provider raises BannerShowHideCall
        // during it and a listener may read IsBannerShown.
        _isBannerShown = true;
        _provider.ShowBanner(position, placement);
    }

    public virtual void ShowBanner(KivoBannerPosition position, string placement, int insetPx)
    {
        if (!_isBannerEnable)
            return;
        _isBannerShown = true;
        _provider.ShowBanner(position, placement, insetPx);
    }

    public virtual void HideBanner()
    {
        // Tests the shown flag, not the enable flag, so a visible banner can still be hidden after
        // its format was disabled.
        if (!_isBannerShown)
            return;
        _isBannerShown = false;
        _provider.HideBanner();
    }

    public virtual bool IsInterstitialReady(string placement) =>
        _isInterstitialEnable && _provider.IsInterstitialReady(placement);

    public virtual void ShowInterstitial(string placement, AdStateEventHandler? callback) =>
        ShowWithCallback(callback, isRewarded: false, () => ShowInterstitial(placement));

    public virtual bool ShowInterstitial(string placement)
    {
        if (!_isInterstitialEnable)
            return false;
        // Runs before the provider is asked, so the rotator also hears of attempts that the
        // provider then declines.
        _screenRotator?.BeforeShowCall();
        if (!_provider.ShowInterstitial(placement))
            return false;
        // Raised here without waiting for a native message. It starts the 8-second timer of
        // LostAdWatch, and a waiting callback gets `showing` before this method returns.
        OnInterstitialStateChanged(AdState.showing);
        return true;
    }

    public virtual bool IsRewardedReady(string placement) => _isRewardedEnable && _provider.IsRewardedReady(placement);

    public virtual void ShowRewardedVideo(string placement, AdStateEventHandler? callback) =>
        ShowWithCallback(callback, isRewarded: true, () => ShowRewardedVideo(placement));

    public virtual bool ShowRewardedVideo(string placement)
    {
        if (!_isRewardedEnable)
            return false;
        _screenRotator?.BeforeShowCall();
        if (!_provider.ShowRewardedVideo(placement))
            return false;
        OnRewardedStateChanged(AdState.showing);
        return true;
    }

    public virtual bool ShowCrossPromo()
    {
        if (!_isCrossPromoEnable)
            return false;
        _screenRotator?.BeforeShowCall();
        if (!_provider.ShowCrossPromo())
            return false;
        OnCrossPromoStateChanged(CrossPromoState.showing);
        return true;
    }

    public virtual void ShowCrossPromo(CrossPromoEventHandler? callback)
    {
        if (_currentCrossPromoCallback is not null)
        {
            // The second request is refused without touching the first callback, which still waits
            // for its own end.
            callback?.Invoke(CrossPromoState.noAds);
            return;
        }
        _currentCrossPromoCallback = callback;
        if (ShowCrossPromo())
            return;
        _currentCrossPromoCallback = null;
        callback?.Invoke(CrossPromoState.noAds);
    }

    /// <summary>
    /// Returns the area of an element as fractions of the screen, from the upper left corner. An element narrower than
    /// half the screen gets the full width.
    /// </summary>
    public static Rect GetNativeAdPos(Box box)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        box.Corners(corners);
        // The values start at opposite extremes so that the first corner replaces all four. Pixel
        // Y grows upwards here, so the top edge has the largest Y.
        Vector2 topLeft = new(float.MaxValue, float.MinValue);
        Vector2 bottomRight = new(float.MinValue, float.MaxValue);
        foreach (var corner in corners)
        {
            var at = World.Current.Camera.ToPixels(corner);
            topLeft = new(MathF.Min(topLeft.X, at.X), MathF.Max(topLeft.Y, at.Y));
            bottomRight = new(MathF.Max(bottomRight.X, at.X), MathF.Min(bottomRight.Y, at.Y));
        }
        var screen = World.Current.Screen.Pixels;
        var (left, width) = (topLeft.X / screen.X, (bottomRight.X - topLeft.X) / screen.X);
        // On a 1000 by 2000 screen, a box from x 100 to 900 and y 200 to 400 gives left 0.1, top 1
        // - 400 / 2000 = 0.8, width 0.8 and height 0.1. A box from x 600 to 900 has left 0.6 and
        // width 0.3, which become 0 and 1.
        return new(
            left > 0.5f ? 0 : left,
            1 - topLeft.Y / screen.Y,
            width < 0.5f ? 1 : width,
            (topLeft.Y - bottomRight.Y) / screen.Y
        );
    }

    protected override void OnInitialize()
    {
        _provider = AdsProviderFactory.GetImplementation();
        // The handlers and _adsEnableChanger are in place before Initialize, since native messages
        // can follow from that call on. The manager counts as initialized only when the provider
        // calls Initialized, not when this method returns.
        _provider.InterstitialStateChanged = OnInterstitialStateChanged;
        _provider.RewardedStateChanged = OnRewardedStateChanged;
        _provider.CrossPromoStateChanged = OnCrossPromoStateChanged;
        _provider.BannerShowHideCall = OnBannerShowHideCall;
        _adsEnableChanger = new(_provider);
        _provider.Initialized = OnInitialized;
        // The watches need the app state: a return to the foreground while an ad is open starts
        // their one-second wait for its end.
        WrapperContext.AddCallback<IKivoAppController>(app => app.AppStateChanged += OnAppStateChanged);
        _provider.Initialize(ELog.IsLog(Tag));
    }

    protected virtual void OnInitialized() => SetInitialized();

    protected virtual void OnInterstitialStateChanged(AdState state)
    {
        // The watch must go first. If a listener opens the next ad on `closed`, that ad starts its
        // own timer, which a later call with the old `closed` would stop.
        _lostInterstitialWatch.OnAdStateChanged(state);
        OnAdStateChanged(state, isRewarded: false, ref _isInterstitialShown, InterstitialStateChanged);
    }

    protected virtual void OnRewardedStateChanged(AdState state)
    {
        _lostRewardedWatch.OnAdStateChanged(state);
        OnAdStateChanged(state, isRewarded: true, ref _isRewardedShown, RewardedStateChanged);
    }

    protected virtual void OnCrossPromoStateChanged(CrossPromoState state)
    {
        // Copied before the field is cleared, so the final state still reaches the callback.
        // Clearing it before the notifications lets a listener open the next cross-promotion at
        // once.
        var callback = _currentCrossPromoCallback;
        if (state is CrossPromoState.showing or CrossPromoState.shown)
            _isCrossPromoShown = true;
        else
        {
            _isCrossPromoShown = false;
            _currentCrossPromoCallback = null;
        }
        Log.Notify(CrossPromoStateChanged, listener => listener(state));
        Log.Notify(callback, listener => listener(state));
    }

    protected virtual void OnBannerShowHideCall(bool show) =>
        Log.Notify(BannerShowHideCall, listener => listener(show));

    /// <summary>
    /// Notifies the listeners, and the callback if it waits for this ad format. A report that no rewarded video is
    /// available must not call the callback of another ad, which would resume the game while that ad covers it.
    /// </summary>
    private void OnAdStateChanged(AdState state, bool isRewarded, ref bool isShown, AdStateEventHandler? listeners)
    {
        _screenRotator?.OnAdsStateChanged(state);
        // Stays null if the slot belongs to the other format. With an interstitial open, a
        // rewarded `noads` reaches the rewarded listeners but neither calls nor clears the
        // interstitial's callback.
        var callback = _isCurrentRewarded == isRewarded ? _currentAdsCallback : null;
        // The states `cached`, `clicked`, `completed` and `idle` match neither branch: they are
        // passed on but change no flag. A completed rewarded video therefore keeps the slot until
        // `closed`.
        if (state is AdState.showing or AdState.shown)
            isShown = true;
        else if (state is AdState.closed or AdState.noads)
        {
            isShown = false;
            // Emptied before the notifications, so that a listener or the callback can request
            // another ad without being refused. The local copy still gets this final state, even
            // if a listener has filled the slot again.
            if (callback is not null)
                _currentAdsCallback = null;
        }
        Log.Notify(listeners, listener => listener(state));
        Log.Notify(callback, listener => listener(state));
    }

    private void ShowWithCallback(AdStateEventHandler? callback, bool isRewarded, Func<bool> show)
    {
        if (_currentAdsCallback is not null)
        {
            callback?.Invoke(AdState.noads);
            return;
        }
        // Stored before show(), because a successful show raises `showing` at once and
        // OnAdStateChanged looks for the callback here. A null callback leaves the slot free, so
        // that ad does not block the next request.
        _currentAdsCallback = callback;
        _isCurrentRewarded = isRewarded;
        if (show())
            return;
        // A failed show has raised no state, so the callback gets its final one directly.
        _currentAdsCallback = null;
        callback?.Invoke(AdState.noads);
    }

    private void OnAppStateChanged(KivoAppState state)
    {
        _lostInterstitialWatch.AppStateChanged(state);
        _lostRewardedWatch.AppStateChanged(state);
    }

    /// <summary>
    /// Stores the value and returns true only if it differs, so setters can skip the provider call
    /// otherwise.
    /// </summary>
    private static bool Changed(ref bool field, bool value)
    {
        if (field == value)
            return false;
        field = value;
        return true;
    }
}

/// <summary>Defines the area in which a banner may appear.</summary>
public sealed class BannerRectHandler : Component
{
    /// <summary>
    /// Measures the box at the moment of the call, so a later change of layout or screen size needs
    /// another call.
    /// </summary>
    public void Apply(IAdsManager adsManager) =>
        adsManager.SetBannerNormalizedRect(AdsManager.GetNativeAdPos(Box), force: false);
}
