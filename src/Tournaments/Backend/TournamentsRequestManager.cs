namespace KivoChess.Tournaments;

/// <summary>
/// Requests data about the player's tournaments, and reports his finished games in the same request. Only one request
/// runs at a time. Games that are finished during a request are sent right after it.
/// </summary>
public sealed class TournamentsRequestManager(
    AuthUserInfo user,
    SavedGamesProvider gamesProvider,
    BackendControllerBase backendController,
    TournamentsManagerData data,
    ITournamentsAppStateSender appStateSender,
    TimeStampController clock,
    SingleResponseBuilder validator
) : SimpleRequestManager(user.Token, gamesProvider, backendController)
{
    private readonly BackendErrorResponseController _errorResponseController = new(clock);
    private List<TournamentsSavedGameResult> _sentGames = [];
    private long _activeRequestId;
    private bool _isRequesting;

    public event Action<BackendSingleResponse>? OnResponseSuccess;

    /// <summary>Raised when a failed request has to be retried.</summary>
    public event Action<BackendSingleResponse?>? OnResponseRetry;
    public event Action? OnResponseFail;

    public bool HasActiveRequest => _isRequesting;

    public void SendRequestToServer(RequestReason reason, string? tournamentIdToMigrate = null)
    {
        if (_isRequesting)
            return;
        if (reason != RequestReason.upgrade)
            tournamentIdToMigrate = null;
        else if (string.IsNullOrEmpty(tournamentIdToMigrate))
            reason = RequestReason.session;

        var (known, newPlayerData) = (data.LastRequestData, GetChangedPlayerData());
        List<TournamentsSavedGameResult> games = _sentGames = Games
            .GetGameResultsToSendPerUser()
            .GetValueOrDefault(Token)
            ?? [];
        var body = new Dictionary<string, object>(newPlayerData);
        if (games.Count > 0)
            body["games"] = GetGameInfos(games);
        Games.AppToPending(games);
        _isRequesting = true; // set before the request, because the callback may already run during this call
        var id = Backend.Request(
            new(
                Token,
                known?.serverState,
                reason,
                tournamentIdToMigrate,
                _errorResponseController.LastErrorCode,
                _errorResponseController.LastErrorMessage
            ),
            body,
            (success, text, headers) => OnResponse(reason, newPlayerData, games, success, text, headers)
        );
        _activeRequestId = _isRequesting ? id : 0;
    }

    public void CancelActiveRequest()
    {
        if (!_isRequesting)
            return;
        Backend.Abort(_activeRequestId);
        _isRequesting = false;
        Games.RemoveFromPending(success: false, _sentGames);
    }

    /// <summary>Removes all listeners.</summary>
    public void ResetAllActions()
    {
        OnResponseSuccess = null;
        OnResponseRetry = null;
        OnResponseFail = null;
    }

    /// <summary>Returns the player data that the service does not have yet.</summary>
    private Dictionary<string, object> GetChangedPlayerData()
    {
        var (known, zone, group) = (
            data.LastRequestData,
            Math.Clamp((int)Optimize.GetTimeZoneOffset.TotalHours, -12, 12),
            appStateSender.ScoreGroup
        );
        Dictionary<string, object> newPlayerData = [];
        if (user.Name.Length > 0 && known?.username != user.Name)
            newPlayerData["username"] = user.Name;
        if (known?.timezone != zone)
            newPlayerData["timezone"] = zone;
        if (group > 0 && known?.score_group != group)
            newPlayerData["score_group"] = group;
        return newPlayerData;
    }

    private void OnResponse(
        RequestReason reason,
        Dictionary<string, object> newPlayerData,
        List<TournamentsSavedGameResult> games,
        bool success,
        string? text,
        IReadOnlyDictionary<string, string>? headers
    )
    {
        _isRequesting = false;
        Games.RemoveFromPending(success, games);
        if (!success)
        {
            OnResponseFail?.Invoke();
            if (reason != RequestReason.empty)
                // Starts again with the shortest delay. Only requests in the background get longer delays after each
                // failure.
                _errorResponseController.ResetRetries();
            _errorResponseController.RegisterFail(text, headers, Retry);
            return;
        }
        _errorResponseController.RegisterSuccess();
        if (validator.BuildResponseData(text) is { } response)
        {
            SaveSentPlayerData(newPlayerData, headers);
            OnResponseSuccess?.Invoke(response);
        }
        else
        {
            OnResponseFail?.Invoke();
            Retry();
        }
        // Sends games that were finished during the request, or whose time is known only since its response.
        if (Games.GetGameResultsToSendPerUser().ContainsKey(Token))
            SendRequestToServer(RequestReason.game);
    }

    private void Retry() => OnResponseRetry?.Invoke(data.SingleResponse);

    private void SaveSentPlayerData(
        Dictionary<string, object> newPlayerData,
        IReadOnlyDictionary<string, string>? headers
    )
    {
        var known = data.LastRequestData ?? new();
        if (newPlayerData.TryGetValue("username", out var name))
            known.username = (string)name;
        if (newPlayerData.TryGetValue("timezone", out var zone))
            known.timezone = (int)zone;
        if (newPlayerData.TryGetValue("score_group", out var group))
            known.score_group = (int)group;
        RequestHeadersBuilder.RetrieveStringHeader(headers, "X-Kivo-State", out known.serverState);
        data.Save(known);
    }
}
