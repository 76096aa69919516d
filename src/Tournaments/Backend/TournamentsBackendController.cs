using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Tournaments;

/// <summary>
/// Manages the communication with the service: the login, the times of requests, and the changes by each response.
/// </summary>
public sealed class TournamentsBackendController : TournamentsSubControllerBase
{
    private readonly TournamentsApiMigration _apiMigration;
    private readonly TournamentsManagerData _data;
    private readonly TournamentsAuthManager _auth;
    private readonly TournamentsRequestScheduler _scheduler;
    private readonly BackendControllerBase _single;
    private readonly BackendControllerBase _timestamp;
    private readonly SavedGamesProvider _gamesProvider;
    private TournamentsRequestManager? _manager;
    private string? _tournamentIdToMigrate;

    public TournamentsBackendController(TournamentsController controller, TournamentsInitializationData initData)
        : base(controller, initData)
    {
        var clock = controller.TimeStampController;
        _apiMigration = new(initData.DataProvider);
        _data = new(initData.DataProvider);
        _auth = new(_data);
        _scheduler = new(clock, () => TrySendRequestToServer(RequestReason.empty));
        _single = new("/2.0", controller.AppInfoProvider, initData);
        _single.OnTimeStampReceived += clock.UpdateTimeStamp;
        _single.OnNextUpdateTimeStampReceived += clock.UpdateNextUpdateTimeStamp;
        _timestamp = new("/timestamp", controller.AppInfoProvider, initData);
        _timestamp.OnTimeStampReceived += clock.UpdateTimeStamp;
        // Saved games cannot be older than the current tournament, because earlier ones were already reported.
        _gamesProvider = new(initData.DataProvider, clock, _apiMigration, () =>
            _data.SingleResponse?.Tournament?.Info?.StartTime ?? 0
        );
        initData.AppStateSender.OnLevelCompleted += OnLevelCompleted;
        clock.OnTimestamp += _gamesProvider.TryApplyServerTimestamp;
        _tournamentIdToMigrate = _apiMigration.GetTournamentIdToMigrate();
        _auth.OnUserLogOut += LogOut;
        _auth.OnUserLogIn += LogIn;
        _auth.OnUserSession += StartSession;
        _auth.OnUserStartLogIn += _gamesProvider.OverrideEmptyTokensForSavedGameResults;
        _auth.OnUserStartLogIn += SendGamesOfOtherPlayers;
    }

    /// <summary>Raised after a response from the service, and when the saved one is used.</summary>
    public event Action<BackendSingleResponse>? OnResponseUpdated;
    public event Action? OnTournamentSingleUpdatedFailed;
    public event Action<string>? OnUserLogIn;
    public event Action? OnUserLogOut;

    /// <summary>Number of the player's games that the service has not counted yet.</summary>
    public int UnconfirmedGameCount => _gamesProvider.CountGames(_data.UserToken);

    public void Initialize()
    {
        Authenticate();
        Data.AppController.SessionStateChanged += state =>
        {
            if (state != KivoSessionState.started)
                return;
            Controller.TimeStampController.ResetTimeStamp();
            Authenticate();
        };
        Data.AppController.AppStateChanged += state =>
        {
            if (state != KivoAppState.foreground)
                return;
            Controller.TimeStampController.ResetTimeStamp();
            if (_manager is { HasActiveRequest: false })
                _timestamp.RequestGet(new(_data.UserToken, LastState: null, RequestReason.empty));
        };
        Data.AppStateSender.OnAuthenticated += Authenticate;
    }

    public void TrySendRequestToServer(RequestReason reason) => _manager?.SendRequestToServer(reason);

    /// <param name="callback">
    /// Called once, after the next response of the service, with true if the response was valid. The response may
    /// belong to an earlier request.
    /// </param>
    public void RequestTournamentInfo(RequestReason reason, Action<bool>? callback)
    {
        if (callback is not null)
        {
            OnResponseUpdated += OnUpdated;
            OnTournamentSingleUpdatedFailed += OnFailed;
        }
        TrySendRequestToServer(reason);

        void OnUpdated(BackendSingleResponse _) => Answer(true);
        void OnFailed() => Answer(false);

        void Answer(bool success)
        {
            OnResponseUpdated -= OnUpdated;
            OnTournamentSingleUpdatedFailed -= OnFailed;
            callback(success);
        }
    }

    /// <summary>
    /// Schedules the next request. If the tournament comes from saved data, requests new data at once.
    /// </summary>
    public void OnTournamentAssetsLoaded(BackendSingleResponse response)
    {
        if (response.GetActualTournamentResponse is null)
            return;
        _scheduler.ScheduleNextSingleRequest(response);
        if (!response.IsUpdatedFromServer)
            TrySendRequestToServer(RequestReason.session);
    }

    /// <summary>
    /// Deletes the result of a tournament after the player has seen it. The result of a later tournament stays.
    /// </summary>
    public void ClearTournamentFinishData(string? id)
    {
        if (_data.SingleResponse is not { TournamentResult: { } result } response || result.Uuid != id)
            return;
        response.ClearFinish();
        _data.Save(response);
        _data.ForceSave();
    }

    /// <summary>Makes all listeners remove the current tournament.</summary>
    public void FinishCurrentTournament() => ProceedResponse(new() { IsUpdatedFromServer = true });

    /// <summary>Starts the next tournament if it is already known.</summary>
    public void PrepareNextTournament()
    {
        if (_data.SingleResponse is { } response)
            ProceedResponse(response);
    }

    /// <summary>Discards unsent games after the player's data was deleted.</summary>
    public void DiscardGames() => _gamesProvider.Clear();

    public void ProceedResponse(BackendSingleResponse response) => OnResponseUpdated?.Invoke(response);

    private void Authenticate() => _auth.OnAuth(Data.AppStateSender.AuthUserInfo);

    private void SendGamesOfOtherPlayers(string token)
    {
        foreach (var (other, results) in _gamesProvider.GetGameResultsToSendPerUser())
            if (other != token)
                new SimpleRequestManager(other, _gamesProvider, _single).SendGamesRequestToServer(results);
    }

    private void LogIn(AuthUserInfo info)
    {
        CreateRequestManager(info);
        TrySendRequestToServer(RequestReason.session);
    }

    private void StartSession(AuthUserInfo info)
    {
        if (_manager is null)
            CreateRequestManager(info);
        if (_data.SingleResponse is not { } response)
        {
            _manager!.SendRequestToServer(RequestReason.upgrade, _tournamentIdToMigrate);
            return;
        }
        response.IsUpdatedFromServer = false;
        ProceedResponse(response);
    }

    private void CreateRequestManager(AuthUserInfo info)
    {
        _manager = new(
            info,
            _gamesProvider,
            _single,
            _data,
            Data.AppStateSender,
            Controller.TimeStampController,
            new(Data.JsonProvider, _data)
        );
        _manager.OnResponseSuccess += OnResponse;
        _manager.OnResponseRetry += _scheduler.ScheduleNextSingleRequest;
        _manager.OnResponseFail += () =>
        {
            World.Current.Log.Explain(
                "Why is the tournament's leaderboard old?",
                $"The service sent no valid response, and has not counted {UnconfirmedGameCount} games yet."
            );
            OnTournamentSingleUpdatedFailed?.Invoke();
        };
        _data.UserToken = info.Token;
        OnUserLogIn?.Invoke(info.Token);
    }

    private void LogOut()
    {
        FinishMigration();
        _scheduler.TryStopScheduledRequest();
        _manager?.CancelActiveRequest();
        _manager?.ResetAllActions();
        _manager = null;
        if (_data.SingleResponse?.GetLastTournamentUuid is { Length: > 0 } id)
            Data.ProgressCollection.DeleteProgress<TournamentsEventProgress>(id);
        _data.Clear();
        OnUserLogOut?.Invoke();
    }

    private void OnLevelCompleted(int score)
    {
        _gamesProvider.SavePassedLevel(score, _data.UserToken);
        TrySendRequestToServer(RequestReason.game);
    }

    private void FinishMigration()
    {
        if (_tournamentIdToMigrate is null)
            return;
        _apiMigration.FinishMigration();
        _tournamentIdToMigrate = null;
    }

    private void OnResponse(BackendSingleResponse response)
    {
        FinishMigration();
        var unseen = _data.SingleResponse?.TournamentResult;
        if (Merge(_data.SingleResponse, response) is not { } merged)
            return;
        if (unseen is not null && merged.TournamentResult != unseen && merged.Tournament?.Uuid != unseen.Uuid)
            Controller.EventController.ClaimMedals(unseen);
        merged.IsUpdatedFromServer = true;
        _data.Save(merged);
        ProceedResponse(merged);
    }

    /// <summary>
    /// Merges a response with the saved one, because the service leaves out what has not changed. Returns null if they
    /// belong to different tournaments.
    /// </summary>
    private static BackendSingleResponse? Merge(BackendSingleResponse? known, BackendSingleResponse response)
    {
        if (known is null)
            return response;
        var (result, tournament) = (known.TournamentResult, known.Tournament);
        if (response.TournamentResult is { } ended)
        {
            if (!response.IsForceKill)
            {
                if (tournament?.Uuid != ended.Uuid)
                    return Leave($"the end of {ended.Uuid}");
                ended.Info = tournament!.Info;
                ended.GamesLeft = tournament.GamesLeft;
                result = ended;
            }
            // Keeps an earlier result that the player has not seen yet. Replaces it only if it belongs to the current
            // tournament, because then a wrong clock had ended that tournament too early.
            else if (result is null || result.Uuid == response.Tournament?.Uuid)
                result = ended;
            tournament = null;
        }
        if (response.Tournament is { } next)
        {
            if (tournament is not null && tournament.Uuid != next.Uuid)
                return Leave(next.Uuid);
            next.Info ??= tournament?.Info;
            tournament = next;
        }
        return new()
        {
            UserName = string.IsNullOrEmpty(response.UserName) ? known.UserName : response.UserName,
            Application = known.Application,
            TournamentResult = result,
            Tournament = tournament,
        };

        BackendSingleResponse? Leave(string? what)
        {
            TournamentsAwardsController.LogWhyNoMedal(
                $"The service reported {what} while the player was in {known.Tournament?.Uuid ?? "none"}, "
                    + "so that was ignored."
            );
            return null;
        }
    }
}
