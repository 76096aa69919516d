using KivoChess.Engine;

namespace KivoChess.Tournaments;

public enum TournamentState
{
    Pending = 0,
    Active = 1,
    Finished = 2,
}

/// <summary>The player's current tournament: its times, leaderboards and medals, and what he has seen of it.</summary>
public sealed partial class TournamentEvent
{
    private readonly TournamentsController _controller;
    private readonly bool _hasMaxScoreLeaderboard;
    private bool _isStateLocked;

    public TournamentEvent(BackendSingleResponse response, TournamentsController controller)
    {
        _controller = controller;
        var tournament = response.GetActualTournamentResponse!;
        Id = tournament.Uuid!;
        RetrieveInfo(tournament.Info);
        UpdateState();
        _hasMaxScoreLeaderboard = response.Application is { HasMaxScore: true };
        Data = new(controller.Data.ProgressCollection, Id);
        ReportNew();
    }

    public event Action? OnTournamentUpdated;

    public string Id { get; }
    public string Name { get; private set; } = "";

    /// <summary>Seconds since 1970, by the service's clock.</summary>
    public long StartDate { get; private set; }
    public long FinishDate { get; private set; }

    /// <summary>Whether the tournament is hidden from the player.</summary>
    public bool Silent { get; private set; }
    public TournamentState State { get; private set; }
    public TournamentEventData Data { get; }

    /// <summary>Whether the result is known.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>
    /// Whether the data is outdated, because it is from an earlier run or the player has finished a game since.
    /// </summary>
    public bool WaitingForUpdate { get; private set; }

    /// <summary>Whether the player has asked for the result. It is then shown even if he has won nothing.</summary>
    public bool ForceShowFinishPopUp { get; set; }

    /// <summary>Whether the player is seeing the result now, so that responses have to wait.</summary>
    public bool SkipTournamentUpdate { get; set; }

    private long Now => _controller.TimeStampController.ServerTimeStamp;

    /// <summary>Updates a tournament that is running or has not started yet.</summary>
    public void UpdateWithResponse(TournamentResponse? response, bool isUpdatedFromServer)
    {
        if (response is null)
            return;
        WaitingForUpdate = !isUpdatedFromServer;
        RetrieveInfo(response.Info);
        RetrieveCalibration(response);
        RetrieveLeaderBoards(response.LeaderboardRows, isUpdatedFromServer);
        UpdateState();
        NotifyUpdated();
        _controller.StatsEventsController.ProceedTournamentUpdated(this);
    }

    public void UpdateWithResponse_Finished(TournamentResponse? response)
    {
        if (response is null)
            return;
        WaitingForUpdate = false;
        IsFinished = true;
        RetrieveInfo(response.Info);
        CalibrationGamesLeft = response.GamesLeft;
        ReportCalibrated(response);
        RetrieveLeaderBoards(response.LeaderboardRows, hasLastGames: true);
        RetrieveAchievements(response.Achievements);
        State = TournamentState.Finished;
        ReportFinished();
        NotifyUpdated();
    }

    /// <summary>Keeps the state unchanged while the tournament's screens are being loaded.</summary>
    public void LockState(bool isLocked) => _isStateLocked = isLocked;

    public void TryCalculateState()
    {
        if (!_isStateLocked)
            CalculateState();
    }

    public void CalculateState()
    {
        UpdateState();
        NotifyUpdated();
    }

    public void UpdateState() =>
        State =
            Now >= FinishDate ? TournamentState.Finished
            : Now <= StartDate ? TournamentState.Pending
            : TournamentState.Active;

    /// <summary>Adds the points of a finished game until the service has counted it.</summary>
    public void AddPendingScore(int score)
    {
        TryCalculateState(); // the tournament may have ended while the computer slept
        if (State != TournamentState.Active)
            return;
        WaitingForUpdate = true;
        if (!IsCalibrated)
            return;
        Data.Progress.PendingScore += score;
        Data.OnProgressChanged();
    }

    /// <summary>Deletes all saved progress, because the tournament was removed.</summary>
    public void OnDestroyed()
    {
        OnTournamentUpdated = null;
        _controller.Data.ProgressCollection.DeleteProgress<TournamentsEventProgress>(Id);
    }

    private void NotifyUpdated() => World.Current.Log.Notify(OnTournamentUpdated, static listener => listener());

    private void RetrieveInfo(TournamentInfoResponse? info)
    {
        if (info is null)
            return;
        StartDate = info.StartTime;
        FinishDate = info.EndTime;
        Silent = info.IsSilent;
        Name = info.Name ?? "";
        if (info.Trophies is not { } trophies)
            return;
        AvailableTrophies = trophies
            .OfType<TournamentTrophyResponse>()
            .GroupBy(static trophy => trophy.Leaderboard)
            .ToDictionary(
                static table => table.Key,
                static table =>
                    table
                        .Select(static trophy => (trophy.Trophy, trophy.MaxPlace))
                        .OrderBy(static trophy => trophy.MaxPlace)
                        .ToList()
            );
    }
}
