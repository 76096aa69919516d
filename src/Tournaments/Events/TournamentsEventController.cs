/*
 * Takes a tournament from the first response about it until its result is dismissed. A user's
 * login subscribes to responses, server time and finished games, and his logout undoes this. The
 * first response waits in a field while resources download, and then CreateTournament uses it.
 * Later ones go to TryUpdateCurrentTournament, which chooses between removal, waiting, result and
 * update. OnStateChange delays the result or update until the screens are loaded. Initialize has
 * to run before all this, because it attaches the login handlers and stores the callbacks that
 * removal and logout invoke.
 */
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// Creates the current tournament from the service's responses. There is never more than one. It starts when its
/// screens are loaded, is updated by later responses, and is removed when the player has seen the result.
/// </summary>
public sealed class TournamentsEventController : TournamentsSubControllerBase
{
    private readonly EventStateController _state;
    /// <summary>
    /// Only its length is tested. It tells CreateTournament whether a user is still logged in when
    /// a download ends.
    /// </summary>
    private string _userToken = "";

    /// <summary>Response with a tournament whose screens are still being loaded.</summary>
    private BackendSingleResponse? _responseWaitingForScreens;
    private Action _tournamentUpdated = null!;
    private Action _userChanged = null!;

    public TournamentsEventController(TournamentsController controller, TournamentsInitializationData data)
        : base(controller, data)
    {
        ResourcesLoader = new(controller);
        _state = new(controller);
    }

    public TournamentsResourceLoader ResourcesLoader { get; }
    public TournamentEvent? CurrentTournament { get; private set; }

    /// <summary>Whether the menu shows the tournament's banner. The screens then stay loaded after the end.</summary>
    public bool IsBannerActive { get; set; }
    public bool HasTournament => CurrentTournament is { Silent: false };
    public bool HasActiveAndVisibleTournament => CurrentTournament is { Silent: false, State: TournamentState.Active };

    public void Initialize(Action tournamentUpdated, Action userChanged)
    {
        _tournamentUpdated = tournamentUpdated;
        _userChanged = userChanged;
        Controller.BackendController.OnUserLogIn += ProceedUserLogIn;
        Controller.BackendController.OnUserLogOut += ProceedUserLogOut;
    }

    /// <summary>
    /// Starts or stops handling the service's responses. An open loading screen handles them instead.
    /// </summary>
    public void SubscribeBackend(bool isSubscribed)
    {
        // Removing the handler first means that repeated calls with true still leave just one
        // subscription.
        Controller.BackendController.OnResponseUpdated -= OnResponseUpdated;
        if (isSubscribed)
            Controller.BackendController.OnResponseUpdated += OnResponseUpdated;
    }

    public void OnResponseUpdated(BackendSingleResponse? response)
    {
        // A response that arrives while the player is seeing the result is dropped, not queued,
        // even if it contains no tournament.
        if (response is null || CurrentTournament is { SkipTournamentUpdate: true })
            return;
        if (response.GetActualTournamentResponse is null)
        {
            // If this response did not come from the server, it may be outdated, so the server is
            // asked as well.
            ClearCurrentTournament();
            if (!response.IsUpdatedFromServer)
                Controller.BackendController.TrySendRequestToServer(RequestReason.session);
        }
        else if (CurrentTournament is not null)
            TryUpdateCurrentTournament(response);
        else
        {
            // Stored before the download starts, because CreateTournament reads this field. A
            // newer response that arrives during the download replaces it, so the tournament is
            // created from the latest one.
            _responseWaitingForScreens = response;
            ResourcesLoader.DownloadTournamentResources(response, CreateTournament, () => RetryLater(response));
        }
    }

    public void FinishEvent()
    {
        // Read before the call below, so that a change of the banner during that call does not
        // decide whether the resources are unloaded.
        var isBannerActive = IsBannerActive;
        Controller.BackendController.FinishCurrentTournament();
        if (!isBannerActive)
            UnloadResources();
    }

    /// <param name="id">Id of the tournament whose result is no longer needed.</param>
    public void FinishEventAndClearFinishData(string? id)
    {
        Controller.BackendController.ClearTournamentFinishData(id);
        FinishEvent();
    }

    public void UnloadResources()
    {
        ResourcesLoader.ClearAllData();
        Controller.BackendController.PrepareNextTournament();
    }

    public void ClearCurrentTournament()
    {
        // OnDestroyed removes the tournament's listeners and saved progress. The menu's callback
        // is therefore invoked directly below, and this happens even if there was no tournament.
        CurrentTournament?.OnDestroyed();
        CurrentTournament = null;
        _state.TryStopScheduledAction();
        _tournamentUpdated();
    }

    /// <summary>Called when the player sees the result. Grants his medals and deletes the result.</summary>
    public void OnEventEndedPopUpShown()
    {
        if (CurrentTournament is not { } tournament)
            return;
        // Has to come before the deletion below: claiming marks the medals as applied and saves
        // the progress, which would bring the deleted progress back.
        ClaimMedals(tournament.Data, tournament.Achievements);
        // Holds back responses until OnFinishPopUpClosed, so that none changes the tournament
        // while its result is on the screen.
        tournament.SkipTournamentUpdate = true;
        // Progress and result are deleted together, so that nothing remains if the game is killed now.
        Data.ProgressCollection.DeleteProgress<TournamentsEventProgress>(tournament.Id);
        Controller.BackendController.ClearTournamentFinishData(tournament.Id);
    }

    /// <summary>Grants the medals of a result that is replaced by a later one before the player has seen it.</summary>
    public void ClaimMedals(TournamentResponse result)
    {
        if (result.Info is { IsSilent: true })
            return;
        var medals = (result.Achievements ?? []).OfType<AchievementResponse>().Select(AchievementInfo.Create);
        // If the result belongs to the current tournament, its saved flag prevents a second grant.
        // For another tournament there is no progress at hand, so the medals are applied without
        // that check.
        if (CurrentTournament is { } current && current.Id == result.Uuid)
            ClaimMedals(current.Data, medals);
        else
            Controller.AwardsController.ApplyAchievements(medals);
    }

    public void OnFinishPopUpClosed(TournamentEvent? tournament)
    {
        if (tournament is null)
            return;
        // Lifted before FinishEvent, so that a response raised during that call is not dropped.
        tournament.SkipTournamentUpdate = false;
        FinishEvent();
    }

    private void ClaimMedals(TournamentEventData progress, IEnumerable<AchievementInfo> medals)
    {
        if (progress.AchievementsApplied)
            return;
        Controller.AwardsController.ApplyAchievements(medals);
        progress.AchievementsApplied = true;
    }

    private void ProceedUserLogIn(string token)
    {
        _userToken = token;
        if (token.Length == 0)
            return;
        SubscribeBackend(true);
        // Unlike SubscribeBackend, these two lines add a handler on each call, so each login with
        // a token needs a logout before the next one.
        Controller.TimeStampController.OnTimestamp += OnTimestamp;
        Data.AppStateSender.OnLevelCompleted += OnLevelCompleted;
    }

    private void ProceedUserLogOut()
    {
        ClearCurrentTournament();
        // Token and waiting response are emptied before the loader is cleared, so that a download
        // ending late creates no tournament.
        _userToken = "";
        _responseWaitingForScreens = null;
        SubscribeBackend(false);
        Controller.TimeStampController.OnTimestamp -= OnTimestamp;
        Data.AppStateSender.OnLevelCompleted -= OnLevelCompleted;
        _userChanged();
        ResourcesLoader.ClearAllData();
    }

    private void OnTimestamp() => CurrentTournament?.TryCalculateState();

    private void OnLevelCompleted(int score) => CurrentTournament?.AddPendingScore(score);

    private void CreateTournament(string resource)
    {
        // Reached without a user after a logout, or without a response if an earlier download has
        // already created the tournament. The resource is then not needed.
        if (_userToken.Length == 0 || _responseWaitingForScreens is not { } response)
        {
            ResourcesLoader.CleanUpAfterDownload(resource);
            return;
        }
        CurrentTournament = new(response, Controller);
        // Attached before the first update below, so that the menu hears of that update too.
        CurrentTournament.OnTournamentUpdated += () => _tournamentUpdated();
        _responseWaitingForScreens = null;
        TryUpdateCurrentTournament(response);
    }

    /// <summary>
    /// Needs a current tournament and a response that contains one. The order of the cases matters:
    /// a forced removal applies whatever the ids are, while the id check keeps another tournament's
    /// result away from this one.
    /// </summary>
    private void TryUpdateCurrentTournament(BackendSingleResponse response)
    {
        var tournament = CurrentTournament!;
        if (response.IsForceKill)
        {
            var gone = response.TournamentResult!.Uuid;
            World.Current.Log.Explain(
                "Why is the tournament gone?",
                $"The service does not know {gone}. The player joined it at another service, "
                    + "or while the clock was wrong."
            );
            FinishEventAndClearFinishData(gone);
        }
        else if (response.GetActualTournamentResponse!.Uuid is var other && other != tournament.Id)
            World.Current.Log.Explain(
                "Why is there no new tournament?",
                $"{other} waits until the player has seen how {tournament.Id} ended."
            );
        else if (response.TournamentResult is { } result)
        {
            // The result replaces the planned change of state, which would otherwise still run
            // later. The start is not checked, because a result needs the screens in any case.
            _state.TryStopScheduledAction();
            OnStateChange(tournament, response, checkStart: false, () => UpdateFinishedTournament(tournament, result));
        }
        else
            OnStateChange(tournament, response, checkStart: true, () => Update(tournament, response));
    }

    /// <summary>
    /// Runs the next step when the tournament's screens are loaded. With <paramref name="checkStart"/>, runs it at once
    /// if the tournament has not begun, because nobody needs the screens yet.
    /// </summary>
    private void OnStateChange(TournamentEvent tournament, BackendSingleResponse response, bool checkStart, Action next)
    {
        // With a start at 1000 and server time 900, an update runs at once without screens. At
        // 1000 the comparison is false, so the screens are loaded first.
        if (
            ResourcesLoader.CurrentBundleData is not null
            || (checkStart && Controller.TimeStampController.ServerTimeStamp < tournament.StartDate)
        )
        {
            next();
            return;
        }
        // Only TryCalculateState obeys this lock, so server time and finished games cannot change
        // the state during loading.
        tournament.LockState(true);
        ResourcesLoader.LoadBundleData(response, isLoaded =>
        {
            // Unlocked before the next step, because that step may be TryCalculateState, which
            // does nothing while locked.
            tournament.LockState(false);
            // The tournament may have been removed during loading. Going on would update an object
            // whose progress is already deleted.
            if (tournament != CurrentTournament)
                return;
            if (isLoaded)
                next();
            else
                RetryLater(response);
        });
    }

    /// <summary>
    /// Schedules another request, because the tournament cannot be shown without its screens. The next response loads
    /// them again.
    /// </summary>
    private void RetryLater(BackendSingleResponse response)
    {
        World.Current.Log.Explain(
            "Why is there no tournament?",
            $"The screens of {response.GetActualTournamentResponse?.Uuid} could not be downloaded."
        );
        Controller.BackendController.OnTournamentAssetsLoaded(response);
    }

    private void Update(TournamentEvent tournament, BackendSingleResponse response)
    {
        tournament.UpdateWithResponse(response.Tournament, response.IsUpdatedFromServer);
        // Scheduled after the update, which has refreshed the dates. It passes through
        // OnStateChange again, so a tournament that was updated before its start gets its screens
        // when it begins.
        _state.TryScheduleStateChange(tournament, () =>
            OnStateChange(tournament, response, checkStart: true, tournament.TryCalculateState)
        );
        if (tournament is { IsCalibrated: true, Data.NeedShowCalibration: true })
            Controller.UiController.RequestShowPopUp(PopUpType.CalibrationPassed);
        Controller.AwardsController.TryLoadTrophyAssets(response.Tournament);
        Controller.BackendController.OnTournamentAssetsLoaded(response);
    }

    private void UpdateFinishedTournament(TournamentEvent tournament, TournamentResponse result)
    {
        // Has to run first, because the conditions below read the medals and points that it takes
        // from the result.
        tournament.UpdateWithResponse_Finished(result);
        var isNews =
            tournament.HasAchievements
            || tournament.HasPoints
            || tournament.Data.VisitedLeaderboards
            || tournament.ForceShowFinishPopUp;
        // A calibrated player without medals or points, who never opened the leaderboards and did
        // not ask, sees nothing, and the event is finished at once. If the result is shown,
        // OnEventEndedPopUpShown and OnFinishPopUpClosed do the clearing instead.
        if (tournament is { Silent: false, IsCalibrated: true } && isNews)
            Controller.UiController.ProceedEventFinish(tournament.ForceShowFinishPopUp);
        else
        {
            TournamentsAwardsController.LogWhyNoMedal(tournament.DescribeResult());
            FinishEventAndClearFinishData(tournament.Id);
        }
    }
}
