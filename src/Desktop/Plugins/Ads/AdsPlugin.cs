using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Replaces ads. Placeholders for banners and videos are shown only if a start option asks for them. A rewarded video
/// is always replaced by a short pause, so that every player can get more undos.
/// </summary>
internal sealed class AdsPlugin(LocalDevice device, LifecyclePlugin life, bool hasAds) : NativePlugin
{
    private const float SecondsToAppear = 0.2f;
    private const float SecondsWhenLate = 12;
    private const float SecondsToBreakOff = 1;

    private const string InterstitialMessage = "EAInterstitialStateChanged";
    private const string RewardedMessage = "EARewardedStateChanged";

    private bool _hasBanners;
    private bool _hasInterstitials;
    private Routine? _adRoutine;

    private SimulatedAdFault SimulatedFault =>
        hasAds && Enum.TryParse<SimulatedAdFault>(device.Settings.Text("ad_fault"), ignoreCase: true, out var fault)
            ? fault
            : SimulatedAdFault.None;

    public void AdsInit(string settings) => Send("EASdkInitialized", "{}");

    public void EnableBanner() => _hasBanners = hasAds;

    public void DisableBanner() => _hasBanners = false;

    public void EnableInterstitial() => _hasInterstitials = hasAds;

    public void DisableInterstitial() => _hasInterstitials = false;

    public static void EnableRewarded() { }

    public static void DisableRewarded() { }

    /// <summary>Does nothing, because a banner is only an empty strip that the game leaves free.</summary>
    public static void ShowBanner(string placement, string position, int inset) { }

    public static void HideBanner() { }

    /// <summary>Returns the height in pixels.</summary>
    public int GetBannerHeight() =>
        _hasBanners ? (int)(device.Settings.Number("banner_height") * device.World.Screen.Scale) : 0;

    public int GetBannerHeight(int most) => Math.Min(GetBannerHeight(), most);

    public bool IsInterstitialReady(string placement) =>
        _hasInterstitials && SimulatedFault != SimulatedAdFault.NotReady;

    public bool ShowInterstitial(string placement) =>
        _hasInterstitials && TryStart(InterstitialMessage, () => new PlaceholderAd(device));

    public bool IsRewardedCached(string placement) => SimulatedFault != SimulatedAdFault.NotReady;

    public bool ShowRewarded(string placement) => TryStart(RewardedMessage, () => new RewardedPause(device));

    public static void SetLevelAttempt(int attempt) { }

    public static void TrackUserAction() { }

    public static void ShowMaxMediationDebugger() { }

    public static void SetAppScreen(string screen) { }

    /// <summary>Returns the time since the last crash in seconds, or -1 if there was none.</summary>
    public long GetLastCrashTimeInterval() =>
        device.Time("crashed") is { } crashed ? (long)(device.World.Clock.Utc - crashed).TotalSeconds : -1;

    public static long GetLastAnrTimeInterval() => -1;

    private bool TryStart(string message, Func<FullScreenAd> open)
    {
        if (_adRoutine is { Running: true } || SimulatedFault is SimulatedAdFault.NotReady or SimulatedAdFault.Refused)
            return false;
        _adRoutine = device.World.Start(Show(message, open, SimulatedFault));
        return true;
    }

    private IEnumerator<Wait> Show(string message, Func<FullScreenAd> open, SimulatedAdFault fault)
    {
        if (fault == SimulatedAdFault.Silent)
            yield break;
        yield return Wait.RealSeconds(fault == SimulatedAdFault.Late ? SecondsWhenLate : SecondsToAppear);
        if (fault == SimulatedAdFault.NeverShown)
        {
            Tell("noads");
            yield break;
        }

        var ad = open();
        life.IsCoveredByAd = true;
        Tell("shown");
        if (fault == SimulatedAdFault.BreaksOff)
            yield return Wait.RealSeconds(SecondsToBreakOff);
        else
            yield return Wait.Until(ad.IsOver);
        ad.Close();
        life.IsCoveredByAd = false;

        if (ad.IsEarned)
            Tell("completed");
        if (fault != SimulatedAdFault.EndNotTold)
            Tell(fault == SimulatedAdFault.BreaksOff ? "noads" : "closed");
        if (fault == SimulatedAdFault.EndToldTwice)
            Tell("closed");

        void Tell(string state) =>
            Send(message, fault == SimulatedAdFault.Garbled ? "{\"state\":" : $$"""{"state":"{{state}}"}""");
    }
}

/// <summary>Replaces the native ads for other games. There are no such ads here.</summary>
internal sealed class CrossPromoPlugin : NativePlugin
{
    public static void CrossPromoInit() { }

    public static bool CrossPromoShow() => false;
}
