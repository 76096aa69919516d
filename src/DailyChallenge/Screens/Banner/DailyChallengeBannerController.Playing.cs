/*
 * Decides what a tap does, in this order: a finished day opens the calendar, an available pack
 * starts the level, a missing connection shows an error, and otherwise a download begins. During a
 * download, _isWaiting is true and three listeners are attached to the resource manager. The wait
 * ends with the pack, an error, a content update without the month, or a call of StopWaiting from
 * elsewhere, such as when the banner is hidden. A separate check reports the pack's state to
 * analytics.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>
/// This part handles taps on the banner. If the level pack of the current month is not cached, the app shows its
/// loading screen during the download.
/// </summary>
public sealed partial class DailyChallengeBannerController
{
    private sealed class LastReportedState
    {
        /// <summary>
        /// Differs from any session number that is not negative, so the first check then reports.
        /// </summary>
        public int Session = -1;
        public bool IsPackCached;
    }

    private IMenu _menu = null!;
    private bool _isWaiting;

    private static IDailyChallengeAppStateSender App => DailyChallengeContext.Service<IDailyChallengeAppStateSender>();
    private static DailyChallengeResourceManager Months =>
        DailyChallengeContext.Service<DailyChallengeResourceManager>();
    private static bool IsPackCached =>
        DailyChallengeContext.Service<DailyChallengeCacheManager>().IsPackExist(ActualKey);
    private static bool UsesLocalPack => DailyChallengeContext.Service<DailyChallengeSettings>().UseLocalKpk;

    private void BannerClick()
    {
        DailyChallengeContext.Service<DailyChallengeSoundController>().PlaySound(DailyChallengeSoundType.Click);
        if (Constants.IsDone(Controller.GetProgressForDay(Today)))
            Controller.OpenCalendar(ShowCalendarPlacement.banner, resetSelectedMonth: true);
        else if (UsesLocalPack || IsPackCached)
            RequestLevelStart();
        else if (!ApplicationUtils.IsInternetConnection)
            ShowError(DailyChallengeKivoPopupDataProvider.GetNoInternetPopupData(), new NetworkFallbackData());
        else
        {
            // The flag and the listeners are set before the download is requested, so that an
            // event raised during that call is not missed.
            _isWaiting = true;
            Months.OnKpkDownloaded += OnKpkDownloaded;
            Months.OnDownloadError += OnDownloadError;
            Months.OnContentUpdated += OnContentUpdated;
            App.ShowLoadingScreen(StopWaiting);
            Months.DownloadContent();
        }
    }

    private static void RequestLevelStart()
    {
        Controller.LastRequestedLevelDate = Today;
        App.RequestLevelStart(Today, Controller.GetProgressForDay(Today), PlayClickSource.banner, UsesLocalPack);
    }

    private void OnKpkDownloaded(string monthKey)
    {
        // Compares with today's month and not with the month at the time of the tap. If July's
        // pack arrives when it is already August, it starts nothing.
        if (monthKey != ActualKey)
            return;
        CloseLoadingScreen();
        RequestLevelStart();
    }

    private void OnDownloadError(DailyChallengeKivoPopupData popup, IFallbackData error)
    {
        // Only a package error that names another month is ignored. An error without a month ends
        // the wait too.
        if (error is PackageFallbackData { Id: { } month } && month != ActualKey)
            return;
        CloseLoadingScreen();
        ShowError(popup, error);
    }

    private void OnContentUpdated()
    {
        // If the month is on offer, the wait goes on until its pack or an error arrives.
        if (Months.ContentExists(ActualKey))
            return;
        CloseLoadingScreen();
        ShowError(Months.DefineErrorPopupData(), new PackageFallbackData());
    }

    private void ShowError(DailyChallengeKivoPopupData popup, IFallbackData error)
    {
        DailyChallengeAnalytics.DailyChallengeNoContent(popup.Reason);
        App.RequestLevelStartError(Today, popup, error, _menu.Windows);
    }

    private void CloseLoadingScreen()
    {
        // Detaches the listeners first, so that a later event cannot start the level or show an
        // error a second time.
        StopWaiting();
        App.CloseLoadingScreen();
    }

    private void StopWaiting()
    {
        // Several paths lead here, some of them when nothing is awaited, so a repeated call does
        // nothing.
        if (!_isWaiting)
            return;
        _isWaiting = false;
        Months.OnKpkDownloaded -= OnKpkDownloaded;
        Months.OnDownloadError -= OnDownloadError;
        Months.OnContentUpdated -= OnContentUpdated;
    }

    /// <summary>Reports whether today's level can be played, once for each session and after each change.</summary>
    private void CheckBannerState()
    {
        var (reported, session, isThere) = (World.Shared<LastReportedState>(), App.SessionNumber, IsPackCached);
        // If session 5 begins without the pack, one report is sent, and a second one follows when
        // a check in that session finds the pack.
        if (reported.Session == session && reported.IsPackCached == isThere)
            return;
        reported.Session = session;
        reported.IsPackCached = isThere;
        DailyChallengeAnalytics.DailyChallengeBanner(
            UsesLocalPack ? LoadingState.local
            : isThere ? LoadingState.ready
            : LoadingState.loading
        );
    }
}
