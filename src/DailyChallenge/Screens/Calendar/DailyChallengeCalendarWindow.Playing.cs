/*
 * Starts the selected day's level, or first downloads its month. A click without a cached pack
 * stores the month in _awaitedMonth, shows the loading bar and requests the content. When that
 * month's pack arrives, the bar is hidden and the click handler runs again, now finding the pack.
 * Errors and content updates without the month end the wait with a popup. _awaitedMonth is the
 * only sign of a wait, so the event handlers check it before they act.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>
/// This part handles the play button. If the month's level pack is not cached, it is downloaded first, and the button
/// shows a loading bar.
/// </summary>
public sealed partial class DailyChallengeCalendarWindow
{
    private const float LoadingFadeSeconds = 0.3f;
    private const float PopoverDelaySeconds = 1;

    [Authored]
    private Button _playButton = null!;

    [Authored]
    private LocalizedRichTextField _playButtonText = null!;

    [Authored]
    private Group _playButtonGroup = null!;

    [Authored]
    private Group _playButtonProgressBarGroup = null!;

    [Authored]
    private Group _popover = null!;

    private DailyChallengeCacheManager CacheManager =>
        field ??= DailyChallengeContext.Service<DailyChallengeCacheManager>();
    private DailyChallengeResourceManager ResourceManager =>
        field ??= DailyChallengeContext.Service<DailyChallengeResourceManager>();
    private DailyChallengeSettings ChallengeSettings =>
        field ??= DailyChallengeContext.Service<DailyChallengeSettings>();
    /// <summary>
    /// The latest fade of the loading bar, in or out. It is finished before another one is built,
    /// so that two sequences do not drive the same groups.
    /// </summary>
    private Sequence? _loading;

    /// <summary>Key of the month whose download the player is waiting for, or null.</summary>
    private string? _awaitedMonth;

    private void OnDaySelected()
    {
        Click();
        UpdatePlayButtonText();
    }

    /// <summary>Shows on the button what it does with the selected day.</summary>
    private void UpdatePlayButtonText()
    {
        // Done is tested before started, so a finished day offers a restart. Without a selected
        // day the text stays as it is.
        if (GetCurrentMonth()?.SelectedDay is { } day)
            _playButtonText.KeyProperty =
                day.LooksDone ? "dc_losescreen_restart"
                : day.IsStarted ? "common_continue"
                : "common_play";
    }

    private void OnPlayButtonClick()
    {
        // This also applies to the call after a download: if the page is sliding or no day is
        // selected then, no level starts.
        if (_pager.IsSliding || GetCurrentMonth()?.SelectedDay is not { Date: { } date })
            return;
        Click();
        // The first condition is always true and only names the month's key. A local pack skips
        // the cache check.
        if (
            DailyChallengeUtils.ToDateStringBackend(date) is var month
            && !ChallengeSettings.UseLocalKpk
            && !CacheManager.IsPackExist(month)
        )
        {
            // Comes before the request, so that an event raised during it already finds the
            // awaited month.
            ShowLoadingAnimation(month);
            ResourceManager.DownloadContent();
            return;
        }
        Controller.LastRequestedLevelDate = date;
        App.RequestLevelStart(
            date,
            DataController.GetProgressForDay(date),
            PlayClickSource.calendar,
            ChallengeSettings.UseLocalKpk
        );
    }

    /// <summary>
    /// These listeners do not depend on a click, so events can also arrive while nothing is
    /// awaited.
    /// </summary>
    private void SubscribeForContent()
    {
        ResourceManager.OnKpkDownloaded += OnKpkDownloaded;
        ResourceManager.OnDownloadError += OnDownloadError;
        ResourceManager.OnContentUpdated += OnContentUpdated;
    }

    private void UnsubscribeFromContent()
    {
        ResourceManager.OnKpkDownloaded -= OnKpkDownloaded;
        ResourceManager.OnDownloadError -= OnDownloadError;
        ResourceManager.OnContentUpdated -= OnContentUpdated;
    }

    private void OnKpkDownloaded(string monthKey)
    {
        if (monthKey != _awaitedMonth)
            return;
        // Clears the awaited month before the click is repeated. The repeated click uses the day
        // selected now, and if that is in another month without a pack, a new wait must be able to
        // begin.
        HideLoadingAnimation(animated: true);
        OnPlayButtonClick();
    }

    /// <summary>Shows the error, unless it belongs to a month that the player is not waiting for.</summary>
    private void OnDownloadError(DailyChallengeKivoPopupData popup, IFallbackData error)
    {
        // While "7_2024" is awaited, a package error for "8_2024" is ignored, but one without a
        // month, or an error of another kind, ends the wait.
        if (_awaitedMonth is not null && (error is not PackageFallbackData { Id: { } month } || month == _awaitedMonth))
            ShowLoadingError(popup, error);
    }

    /// <summary>Shows an error if the service does not offer the month.</summary>
    private void OnContentUpdated()
    {
        if (_awaitedMonth is not null && !ResourceManager.ContentExists(_awaitedMonth))
            ShowLoadingError(ResourceManager.DefineErrorPopupData(), new PackageFallbackData());
    }

    private void ShowLoadingError(DailyChallengeKivoPopupData popup, IFallbackData error)
    {
        HideLoadingAnimation(animated: true);
        DailyChallengeAnalytics.DailyChallengeNoContent(popup.Reason);
        // Reports the day selected now, or today if there is none.
        App.RequestLevelStartError(
            GetCurrentMonth()?.SelectedDay?.Date ?? DailyChallengeTimeManager.Today,
            popup,
            error,
            _manager
        );
    }

    private void ShowLoadingAnimation(string month)
    {
        // Allows one wait at a time, so the first month stays the awaited one.
        if (_awaitedMonth is not null)
            return;
        _awaitedMonth = month;
        // The button keeps its look, because the level will start after the download.
        _playButtonGroup.TakesTouches = false;
        // Has to come before the bar is activated, because the end of an earlier fade-out
        // deactivates both the bar and the popover.
        _loading?.Finish();
        _playButtonProgressBarGroup.Node.Active = true;
        _loading = new Sequence().Then(_playButtonProgressBarGroup.FadeTo(1, LoadingFadeSeconds).From(0f));
        // The popover is left out while a toast is shown. Otherwise it appears after one second
        // and moves from an offset 16 lower in value to the one read here.
        if (!_toasts.IsShown)
        {
            _loading
                .DoAt(PopoverDelaySeconds, () => _popover.Node.Active = true)
                .Then(_popover.FadeTo(1, LoadingFadeSeconds).From(0f))
                .With(
                    _popover.Box.OffsetYTo(_popover.Box.Offset.Y, LoadingFadeSeconds).From(_popover.Box.Offset.Y - 16)
                );
        }
    }

    private void HideLoadingAnimation(bool animated)
    {
        // Without a wait there is nothing to undo, so repeated calls do no harm.
        if (_awaitedMonth is null)
            return;
        _awaitedMonth = null;
        _playButtonGroup.TakesTouches = true;
        _loading?.Finish();
        var seconds = animated ? LoadingFadeSeconds : 0;
        _loading = new Sequence()
            .Then(_playButtonProgressBarGroup.FadeTo(0, seconds))
            .With(_popover.FadeTo(0, seconds));
        // The groups stay active until the fade ends, since deactivating them at once would cut it
        // off.
        _loading.OnDone(() => _popover.Node.Active = _playButtonProgressBarGroup.Node.Active = false);
    }
}
