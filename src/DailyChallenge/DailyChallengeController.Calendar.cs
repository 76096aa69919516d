using System.Numerics;
using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>This part opens the calendar from all other screens.</summary>
public sealed partial class DailyChallengeController
{
    /// <summary>Screen from which the calendar was last opened.</summary>
    public ShowCalendarPlacement ActualPlacement { get; private set; }

    public TabBarController? GetTabBarTemplate() => IsInitialized ? _data.NavigationBarTemplate : null;

    /// <param name="starCorners">Position of the star on the result screen. From there it flies to its day.</param>
    public void OpenCalendar(Vector2[] starCorners, ShowCalendarPlacement placement)
    {
        if (!IsInitialized)
            return;
        Open(placement, starCorners);
        this.DelayFrames(AppStateSender.CloseProjectUI, 1);
    }

    /// <param name="resetSelectedMonth">
    /// Whether to show the newest month with unfinished days, without repeating old animations.
    /// </param>
    public void OpenCalendar(ShowCalendarPlacement placement, bool resetSelectedMonth)
    {
        if (!IsInitialized)
            return;
        if (resetSelectedMonth)
            _calendar.ResetCalendarSelectedMonth();
        Open(placement, null);
        AppStateSender.CloseProjectUI();
    }

    public void OpenCalendar(ShowCalendarPlacement placement, DateTime openMonth)
    {
        if (!IsInitialized)
            return;
        _calendar.SetCalendarSelectedMonth(openMonth);
        Open(placement, null);
        AppStateSender.CloseProjectUI();
    }

    private void Open(ShowCalendarPlacement placement, Vector2[]? starCorners)
    {
        ActualPlacement = placement;
        // After an unfinished or lost game, the calendar selects the day of this game again. After a won game, it
        // selects the last day that is not won yet.
        var returns =
            placement == ShowCalendarPlacement.game_screen
            || (
                placement == ShowCalendarPlacement.win_screen
                && !Constants.IsDone(GetProgressForDay(LastRequestedLevelDate))
            );
        _data.WindowsManager.Open<DailyChallengeCalendarWindow, DailyChallengeCalendarWindowSettings>(
            new(
                ShowTutorialOnce,
                AppStateSender.OnTabBarClick,
                AppStateSender.OnBackEscape,
                starCorners,
                returns ? LastRequestedLevelDate : null
            )
        );
        DailyChallengeAnalytics.DailyChallengeCalendarShow(
            placement,
            _data.Settings.UseLocalKpk ? LoadingState.local
                : _calendar.OpeningMonthIndex >= 0
                && _cacheManager.IsPackExist(_calendar.GetMonthByIndex(_calendar.OpeningMonthIndex).DateKey)
                    ? LoadingState.ready
                : LoadingState.loading
        );
    }

    private void ShowTutorialOnce()
    {
        if (Data.IsTutorialShown)
            return;
        _dataController.IsTutorialShown = true;
        this.DelayFrames(
            () =>
            {
                _data.WindowsManager.Open<DailyChallengeTutorialWindow, PagesSettings>(
                    new() { Pages = _data.Settings.TutorialPages.Value },
                    isPopup: true
                );
                DailyChallengeAnalytics.DailyChallengeCalendarInfoShow();
            },
            1
        );
    }
}
