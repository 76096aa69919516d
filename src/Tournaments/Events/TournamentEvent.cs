using KivoChess.Engine;

namespace KivoChess.Tournaments;

public enum TournamentState { Pending = 0, Active = 1, Finished = 2 }

/// <summary>The tournament that the player is in: when it runs, the tables, what can be won, and what the player has seen of it.</summary>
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

    /// <summary>Nothing on the screen tells of it.</summary>
    public bool Silent { get; private set; }
    public TournamentState State { get; private set; }
    public TournamentEventData Data { get; }

    /// <summary>How it ended is known.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>What is shown is older than the player's last game, or than this run.</summary>
    public bool WaitingForUpdate { get; private set; }

    /// <summary>The player asked how it ended, and is told even if there is little to tell.</summary>
    public bool ForceShowFinishPopUp { get; set; }

    /// <summary>The player is just being told how it ended.</summary>
    public bool SkipTournamentUpdate { get; set; }

    private long Now => _controller.TimeStampController.ServerTimeStamp;

    /// <summary>News of a tournament that runs, or that is to come.</summary>
    public void UpdateWithResponse(TournamentResponse? response, bool isUpdatedFromServer)
    {
        if (response is null) return;
        WaitingForUpdate = !isUpdatedFromServer;
        RetrieveInfo(response.Info);
        RetrieveCalibration(response);
        RetrieveLeaderBoards(response.Scores, isUpdatedFromServer);
        UpdateState();
        NotifyUpdated();
        _controller.StatsEventsController.ProceedTournamentUpdated(this);
    }

    public void UpdateWithResponse_Finished(TournamentResponse? response)
    {
        if (response is null) return;
        (WaitingForUpdate, IsFinished) = (false, true);
        RetrieveInfo(response.Info);
        CalibrationGamesLeft = response.GamesLeft;
        ReportCalibrated(response);
        RetrieveLeaderBoards(response.Scores, hasLastGames: true);
        RetrieveAchievements(response.Achievements);
        State = TournamentState.Finished;
        ReportFinished();
        NotifyUpdated();
    }

    /// <summary>While its screens are being loaded, a tournament stays as it is.</summary>
    public void LockState(bool isLocked) => _isStateLocked = isLocked;

    public void TryCalculateState()
    {
        if (!_isStateLocked) CalculateState();
    }

    public void CalculateState()
    {
        UpdateState();
        NotifyUpdated();
    }

    public void UpdateState() => State = Now >= FinishDate ? TournamentState.Finished : Now <= StartDate ? TournamentState.Pending : TournamentState.Active;

    /// <summary>The player has finished a game.</summary>
    public void AddPendingScore(int score)
    {
        TryCalculateState();        // it may have ended while the device slept
        if (State != TournamentState.Active) return;
        WaitingForUpdate = true;
        if (!IsCalibrated) return;
        Data.Progress.PendingScore += score;
        Data.OnProgressChanged();
    }

    /// <summary>It has gone, with all that was kept of it.</summary>
    public void OnDestroyed()
    {
        OnTournamentUpdated = null;
        _controller.Data.ProgressCollection.DeleteProgress<TournamentsEventProgress>(Id);
    }

    private void NotifyUpdated() => World.Current.Log.Notify(OnTournamentUpdated, static listener => listener());

    private void RetrieveInfo(TournamentInfoResponse? info)
    {
        if (info is null) return;
        (StartDate, FinishDate, Silent, Name) = (info.StartTime, info.EndTime, info.IsSilent, info.Name ?? "");
        if (info.Trophies is not { } trophies) return;
        AvailableTrophies = trophies.OfType<TournamentTrophyResponse>().GroupBy(static trophy => trophy.Leaderboard)
            .ToDictionary(static table => table.Key, static table => table.Select(static trophy => (trophy.Trophy, trophy.MaxPlace)).OrderBy(static trophy => trophy.MaxPlace).ToList());
    }
}
