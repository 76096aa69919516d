using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>
/// Shows an interstitial ad on one kind of occasion. The caller is called back exactly once, even if there is no ad.
/// </summary>
public abstract class InterstitialPlacementBase
{
    private readonly KivoChessAdsManager _adsManager = Service<KivoChessAdsManager>();
    private readonly InputLocker _inputLocker = Service<InputLocker>();

    protected GsInterDataProvider GsInterDataProvider { get; } = Service<GsInterDataProvider>();
    protected TutorialDataProvider TutorialDataProvider { get; } = Service<TutorialDataProvider>();

    public abstract AdPlacement Placement { get; }
    public virtual bool ShouldShowInterstitial => true;
    public bool CanShowPlacement => ShouldShowInterstitial && IsInterstitialCached;

    /// <summary>
    /// Whether an ad is ready. Unlike <see cref="IsInterstitialCached"/>, does not report a missing ad to the ads
    /// module.
    /// </summary>
    public bool IsReady => _adsManager.IsInterstitialReady(Placement);

    /// <summary>Whether an ad is ready. A missing ad is reported to the ads module.</summary>
    public bool IsInterstitialCached
    {
        get
        {
            if (IsReady)
                return true;
            if (Placement == AdPlacement.GameProgress)
                _adsManager.ShowInProgressInterstitialReadyFalse();
            else
                _adsManager.ShowInterstitial(Placement);
            return false;
        }
    }

    public void ShowInterstitial(Action? onFinished, Action<AdState>? onAdsStateChanged = null)
    {
        if (!CanShowPlacement)
        {
            onFinished?.Invoke();
            OnAdFailedToShow();
            return;
        }
        InputLocker.InputLock? inputLock = _inputLocker.LockInput(LockType.All);
        var hasStarted = false;
        _adsManager.ShowInterstitial(Placement, state =>
        {
            if (state == AdState.showing)
            {
                hasStarted = true;
                OnAdStartedToShow();
            }
            onAdsStateChanged?.Invoke(state);
            if (state is not (AdState.closed or AdState.noads) || inputLock is null)
                return;
            inputLock.Unlock();
            inputLock = null;
            onFinished?.Invoke();
            _adsManager.ShowGameScreenBanner();
            if (!hasStarted)
                OnAdFailedToShow();
        });
    }

    protected virtual void OnAdStartedToShow() => _adsManager.HideBanner();

    protected virtual void OnAdFailedToShow() { }
}

public sealed class InterstitialPlacementStartGame : InterstitialPlacementBase
{
    public override AdPlacement Placement => AdPlacement.LevelStart;
}

public sealed class InterstitialPlacementContinueGame : InterstitialPlacementBase
{
    public override AdPlacement Placement => AdPlacement.LevelContinue;
}

/// <summary>An ad during a game, before the computer moves.</summary>
public sealed class InterstitialPlacementGameProgress : InterstitialPlacementBase
{
    public override AdPlacement Placement => AdPlacement.GameProgress;

    public override bool ShouldShowInterstitial =>
        GsInterDataProvider.GsInterEnabled
        && TutorialDataProvider.TutorialCompleted
        && GsInterDataProvider.IsGsInterReady;

    protected override void OnAdStartedToShow()
    {
        base.OnAdStartedToShow();
        GsInterDataProvider.SetGsInterTimestamp();
    }

    /// <summary>
    /// Retries at the next move after the first failure. After later failures, waits for the usual delay between two
    /// ads.
    /// </summary>
    protected override void OnAdFailedToShow()
    {
        if (GsInterDataProvider.GsInterShowAttempts == 0)
            GsInterDataProvider.GsInterShowAttempts = 1;
        else
            GsInterDataProvider.SetGsInterTimestamp();
    }
}
