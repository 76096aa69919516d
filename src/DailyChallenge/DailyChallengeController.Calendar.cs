using System.Numerics;
using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Opening the calendar, from wherever the player comes.</summary>
public sealed partial class DailyChallengeController
{
    /// <summary>From where the calendar was opened last.</summary>
    public ShowCalendarPlacement ActualPlacement { get; private set; }

    public TabBarController? GetTabBarTemplate() => IsInitialized ? _data.NavigationBarTemplate : null;

    /// <param name="starCorners">Where the result screen has left its star. It flies into its day from there.</param>
    public void OpenCalendar(Vector2[] starCorners, ShowCalendarPlacement placement)
    {
        if (!IsInitialized) return;
        Open(placement, starCorners);
        this.DelayFrames(AppStateSender.CloseProjectUI, 1);
    }

    /// <param name="resetSelectedMonth">Begins where there is something to play, and celebrates nothing that was seen already.</param>
    public void OpenCalendar(ShowCalendarPlacement placement, bool resetSelectedMonth)
    {
        if (!IsInitialized) return;
        if (resetSelectedMonth) _calendar.ResetCalendarSelectedMonth();
        Open(placement, null);
        AppStateSender.CloseProjectUI();
    }

    public void OpenCalendar(ShowCalendarPlacement placement, DateTime openMonth)
    {
        if (!IsInitialized) return;
        _calendar.SetCalendarSelectedMonth(openMonth);
        Open(placement, null);
        AppStateSender.CloseProjectUI();
    }

    private void Open(ShowCalendarPlacement placement, Vector2[]? starCorners)
    {
        ActualPlacement = placement;
        // A game that was left goes on, and a day that was lost is tried again. One that has its star leads to the next.
        var returns = placement == ShowCalendarPlacement.game_screen
            || (placement == ShowCalendarPlacement.win_screen && !Constants.IsDone(GetProgressForDay(LastRequestedLevelDate)));
        _data.WindowsManager.Open<DailyChallengeCalendarWindow, DailyChallengeCalendarWindowSettings>(
            new(ShowTutorialOnce, AppStateSender.OnTabBarClick, AppStateSender.OnBackEscape, starCorners, returns ? LastRequestedLevelDate : null));
        DailyChallengeAnalytics.DailyChallengeCalendarShow(placement,
            _data.Settings.UseLocalKpk ? LoadingState.local : _calendar.OpeningMonthIndex >= 0 && _cacheManager.IsPackExist(_calendar.GetMonthByIndex(_calendar.OpeningMonthIndex).DateKey)
                ? LoadingState.ready : LoadingState.loading);
    }

    private void ShowTutorialOnce()
    {
        if (Data.IsTutorialShown) return;
        _dataController.IsTutorialShown = true;
        this.DelayFrames(() =>
        {
            _data.WindowsManager.Open<DailyChallengeTutorialWindow, PagesSettings>(new() { Pages = _data.Settings.TutorialPages.Value }, isPopup: true);
            DailyChallengeAnalytics.DailyChallengeCalendarInfoShow();
        }, 1);
    }
}
