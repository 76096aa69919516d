/*
 * Holds at most one pending popup and opens the popups of the current tournament. RequestShowPopUp
 * stores a type and asks the UI adapter for a moment; TryShowPendingPopUp later takes it and
 * passes it to ShowPopUp_Internal, which can also be called directly. That method picks the
 * opening code by type, and its result tells whether a popup was opened. The popup for the end of
 * a tournament hands control to the event controller, either when it closes or at once if there is
 * nothing to show.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>
/// CalibrationPassed and EventEnded are the types that can open after waiting. NoEvent has no
/// branch of its own in ShowPopUp_Internal, so it shows the same message as SmthWrong.
/// </summary>
public enum PopUpType
{
    CalibrationPassed = 0,
    EventEnded = 1,
    NoEvent = 2,
    NoInternet = 3,
    LeaderboardUpdateFail = 4,
    SmthWrong = 5,
}

/// <summary>This part decides which popups the player sees, and when.</summary>
public sealed partial class TournamentsUiController
{
    /// <summary>Popup that waits for a suitable moment. A later one replaces it.</summary>
    private PopUpType? _pendingPopUp;

    public void RequestShowPopUp(PopUpType type)
    {
        // Stored before the adapter is asked, so that the type is already there if the adapter
        // reacts during the call.
        _pendingPopUp = type;
        Data.UiAdapter.RequestShowPopUp();
    }

    /// <returns>Whether a pending popup was opened.</returns>
    public bool TryShowPendingPopUp()
    {
        if (_pendingPopUp is not { } type)
            return false;
        // The popup stays pending on this path, so a later call can still open it when the screens
        // are loaded.
        if (!CanShowUi || WindowsManager is null)
        {
            World.Current.Log.Explain(
                "Why does the tournament's popup not open?",
                $"{type} waits for the screens of {Tournament?.Id ?? "the next one"}."
            );
            return false;
        }
        // Cleared before the attempt, so a popup that is refused below is dropped and not tried
        // again. A pending type other than these two, such as NoInternet, is also dropped and
        // gives false.
        ClearPendingPopUp();
        return type is PopUpType.CalibrationPassed or PopUpType.EventEnded && ShowPopUp_Internal(type);
    }

    public void ShowFinishPopUp()
    {
        // Withdraws a waiting popup first, so that the same result does not appear again from the
        // pending one.
        ClearPendingPopUp();
        ShowPopUp_Internal(PopUpType.EventEnded);
    }

    /// <summary>
    /// Shows how the tournament ended. If a leaderboard is open, the player sees his final rank there first.
    /// </summary>
    /// <param name="isForced">Whether the player has asked for the result.</param>
    public void ProceedEventFinish(bool isForced)
    {
        // An open leaderboard gets ShowFinishPopUp as a callback, so the popup follows when the
        // view calls it. Without such a view, a forced call opens the popup now and any other call
        // makes it wait.
        if (WindowsManager is { } windows && ReturnToLeaderboards(windows) is { } table)
            table.ProceedTournamentFinished(ShowFinishPopUp);
        else if (isForced)
            ShowFinishPopUp();
        else
            RequestShowPopUp(PopUpType.EventEnded);
    }

    /// <summary>
    /// Gives false without opening anything if there is no tournament, if it is silent, or if the
    /// scene has no windows. The cases after that decide for themselves.
    /// </summary>
    public bool ShowPopUp_Internal(PopUpType type) =>
        Tournament is { Silent: false } tournament
        && WindowsManager is { } windows
        && type switch
        {
            PopUpType.CalibrationPassed => ShowCalibrationPassed(tournament, windows),
            PopUpType.EventEnded => ShowEventEnded(tournament, windows),
            PopUpType.NoInternet => ShowNoInternet(windows, "tournaments_no_internet_description"),
            PopUpType.LeaderboardUpdateFail => ShowNoInternet(
                windows,
                "tournaments_no_internet_description_leaderboards"
            ),
            _ => ShowSomethingWrong(windows),
        };

    public void ShowTutorialPopUp()
    {
        // If the screens are not loaded yet, this returns before the flag is set, so the tutorial
        // still counts as not shown.
        if (WindowsManager is not { } windows || Bundle is not { } bundle)
            return;
        IsTutorialPopUpShown = true;
        windows.Open<TournamentsTutorialPopUpVc, TournamentWithStepsSettings>(
            new()
            {
                Tournament = Tournament,
                Pages = bundle.TutorialPages!,
                Placement = TopScreen,
                SortingOrder = SortingOrder,
            },
            isPopup: true
        );
    }

    private int SortingOrder => Controller.Settings.PopUpSortingOrder;

    /// <summary>
    /// Clears the stored type and the adapter's request together. If only one were cleared, the
    /// adapter could ask for a popup that is gone, or a popup could wait without a request.
    /// </summary>
    private void ClearPendingPopUp()
    {
        _pendingPopUp = null;
        Data.UiAdapter.CancelRequestShowPopup();
    }

    /// <summary>
    /// Looks for the full leaderboard screen first, then for the modal one. A leaderboard view that
    /// is already on top is used as it is; otherwise the manager is told to go back to the screen.
    /// Null means that no leaderboard can show the final rank.
    /// </summary>
    private static ILeaderboardsView? ReturnToLeaderboards(IWindowsManager windows)
    {
        if (windows.IsOpened<TournamentsLeaderboardsScreenController>())
            return windows.GetTop() as ILeaderboardsView
                ?? windows.BackToSelectWindow<TournamentsLeaderboardsScreenController>() as ILeaderboardsView;
        if (windows.IsOpened<TournamentsLeaderboardsModalScreenController>())
            return windows.GetTop() as ILeaderboardsView
                ?? windows.BackToSelectWindow<TournamentsLeaderboardsModalScreenController>() as ILeaderboardsView;
        return null;
    }

    private bool ShowCalibrationPassed(TournamentEvent tournament, IWindowsManager windows)
    {
        if (tournament is not { IsCalibrated: true, Data.NeedShowCalibration: true })
            return false;
        // The flag is used up even if the checks below refuse the popup. RetrieveCalibration sets
        // it again only while trial games are left in an active tournament.
        tournament.Data.NeedShowCalibration = false;
        // The popup may have waited for a while, so the state is calculated again before it is
        // checked.
        tournament.TryCalculateState();
        // The popup is too late if the tournament is over, or if the player has already played in it.
        if (tournament.State != TournamentState.Active || tournament.LocalTotalScore > 0)
            return false;
        return windows.Open<TournamentsCalibrationFinishedPopUpVc, TournamentUISettings>(
            new(tournament, TopScreen) { SortingOrder = SortingOrder },
            isPopup: true
        )
            is not null;
    }

    private bool ShowEventEnded(TournamentEvent tournament, IWindowsManager windows)
    {
        // The end date alone is not enough here: without the service's result the medals are
        // unknown, so the event is not closed either.
        if (!tournament.IsFinished)
        {
            TournamentsAwardsController.LogWhyNoMedal($"The service has not sent the result of {tournament.Id} yet.");
            return false;
        }
        // An achievement counts as a medal only if its award id parses to a number above 0.
        AchievementInfo[] won =
        [
            .. tournament.Achievements.Where(static won => TournamentsAwardsController.ParseAwardId(won.AwardId) > 0),
        ];
        // Leaves out medals that the player already has, because a wrong clock can make the service send a result
        // twice.
        AchievementInfo[] medals = [.. won.Where(medal => !Controller.AwardsController.HasMedal(medal))];
        if (medals.Length == 0)
            TournamentsAwardsController.LogWhyNoMedal(
                won.Length == 0 ? tournament.DescribeResult() : $"The player already has the medals of {tournament.Id}."
            );
        // No popup appears for a player who has not finished his trial games, even with medals.
        // Without new medals, any achievement also prevents it: with one achievement whose medal
        // he already has, won has 1 entry, medals has 0, and the "next time" popup is skipped.
        if (
            !tournament.IsCalibrated
            || (medals.Length == 0 && (tournament.HasAchievements || !NeedShowNextTimePopUp(tournament)))
        )
        {
            // No popup will close and call OnClose on this path, so the event has to be finished
            // here.
            Controller.EventController.FinishEventAndClearFinishData(tournament.Id);
            return false;
        }

        void OnClose() => Controller.EventController.OnFinishPopUpClosed(tournament);
        // TopScreen is read before a popup opens, because afterwards the popup itself could be the
        // top window.
        var (order, placement) = (SortingOrder, TopScreen);
        switch (medals)
        {
            case []:
                windows.Open<TournamentsNextTimePopUpVc, TournamentUISettings>(
                    new(tournament, placement) { SortingOrder = order, OnClose = OnClose },
                    isPopup: true
                );
                break;
            case [var medal]:
                windows.Open<TournamentsFinishedWithAward, TournamentAwardPopUpSettings>(
                    new(tournament, placement, TournamentsAwardsController.ParseAwardId(medal.AwardId))
                    {
                        SortingOrder = order,
                        OnClose = OnClose,
                    },
                    isPopup: true
                );
                break;
            default:
                // Two or more medals share one popup with a page for each. The page id is the
                // medal's index, so three medals give pages 0, 1 and 2 from the same template.
                windows.Open<TournamentsFinishedWithAwards, TournamentAwardsPopUpSettings>(
                    new()
                    {
                        Tournament = tournament,
                        Placement = placement,
                        Medals = medals,
                        SortingOrder = order,
                        OnClose = OnClose,
                        Pages = new()
                        {
                            Pages =
                            [
                                .. medals.Select(
                                    (_, i) => new SlidedPages.TutorialPage { Id = i, Page = Bundle!.AwardPageTemplate }
                                ),
                            ],
                        },
                    },
                    isPopup: true
                );
                break;
        }
        Controller.EventController.OnEventEndedPopUpShown();
        return true;
    }

    /// <summary>
    /// Returns whether to tell a player without medals how the tournament ended. After some days it is too late for
    /// that.
    /// </summary>
    private bool NeedShowNextTimePopUp(TournamentEvent tournament) =>
        tournament.ForceShowFinishPopUp
        || (
            (tournament.Data.VisitedLeaderboards || tournament.HasPoints)
            && Controller.TimeStampController.ServerTimeStamp - tournament.FinishDate
                <= Controller.AppInfoProvider.NextTimePopUpSkipInSeconds
        );

    private bool ShowNoInternet(IWindowsManager windows, string text) =>
        ShowMessage(windows, "tournaments_no_internet_title", text, "tournaments_no_internet_pop_up", null);

    private bool ShowSomethingWrong(IWindowsManager windows) =>
        ShowMessage(
            windows,
            "tournaments_smth_wrong_popup_title",
            "tournaments_smth_wrong_popup_text",
            "tournaments_issue_waiting_results",
            new("tournaments_smth_wrong_popup_button", () =>
            {
                // The message is closed first, so that it is not left on top when the help center
                // opens.
                Close(windows);
                Data.Zendesk.ShowHelpCenter(0);
            })
        );

    /// <summary>
    /// Builds the popup for both kinds of message. The OK button is there in each case, and second
    /// is null when no other button is needed. A sorting order of 0 or more also turns on the flag
    /// before it, while -1 leaves it off.
    /// </summary>
    private bool ShowMessage(
        IWindowsManager windows,
        string title,
        string text,
        string screen,
        KivoPopupButtonData? second
    ) =>
        windows.Open<KivoPopupController, KivoPopupData>(
            new(
                title,
                text,
                screen,
                new("tournaments_ok", () => Close(windows)),
                second,
                SortingOrder >= 0,
                SortingOrder
            ),
            isPopup: true
        )
            is not null;

    private void Close(IWindowsManager windows)
    {
        Data.SoundsAdapter.SoundRequested(TournamnetsSoundPlacement.click);
        windows.Back();
    }
}
