using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>A piece of the table, on which the player's row goes to its new place. Without an answer it offers to try again.</summary>
public sealed class WidgetAnimationState : Component, ITournamentsWidgetState
{
    private const float LongestWait = 5;
    private const int Index = 0;        // all points

    private enum WidgetState { Show = 0, NoInternet = 1, Loading = 2 }

    [Authored] private LeaderboardView _leaderboard = null!;
    [Authored] private Node _loader = null!, _noInternet = null!;
    [Authored] private Button _retryButton = null!;
    [Authored] private float _tableHeight, _otherHeight;

    private WidgetState _state;
    private Routine? _waiting;
    private Action? _launched;
    private bool _isInFront, _isLaunched, _isPlayed;

    /// <summary>Another face needs another height.</summary>
    public event Action? HeightChanged;

    public float PreferredHeight => _state == WidgetState.Show ? _tableHeight : _otherHeight;

    private static TournamentsController Controller => TournamentsController.Instance!;
    private static TournamentEvent? Tournament => Controller.CurrentTournament;

    /// <summary>Once the row has travelled, the table stays as it is: the player is looking at it.</summary>
    public void UpdateState(TournamentEvent tournament)
    {
        if (_isPlayed) return;
        if (tournament.WaitingForUpdate || !tournament.HasLeaderboards)
        {
            if (_state != WidgetState.NoInternet) Wait();
            return;
        }
        tournament.VisitLeaderboards();
        var (data, board) = (new LeaderboardsOpenData(tournament, Index), tournament.Leaderboards[Index]);
        _waiting?.Stop();
        Turn(WidgetState.Show);
        _leaderboard.Prepare(data with { OldScore = data.NewScore }, board, tournament.AvailableTrophies.GetValueOrDefault(board.Type));
        if (_isLaunched) Play();
    }

    /// <summary>The block has come in. If the answer is still on its way, the row sets off with it, however late.</summary>
    public void Launch(Action onComplete)
    {
        (_isLaunched, _launched) = (true, onComplete);
        if (_state == WidgetState.Show) Play();
        else if (_state == WidgetState.NoInternet) Complete();
    }

    public void Subscribe()
    {
        _isInFront = true;
        _retryButton.Clicked += TryConnect;
        if (_state == WidgetState.Loading) Wait();
    }

    public void Unsubscribe()
    {
        _isInFront = false;
        _retryButton.Clicked -= TryConnect;
        _waiting?.Stop();
        _leaderboard.Finish();
    }

    /// <summary>A result that comes back launches nothing any more.</summary>
    public void Leave() => _isLaunched = true;

    /// <summary>Behind another window nobody would see the row travel, and the table may be about to show the same way.</summary>
    private void Play()
    {
        if (_isPlayed || !_isInFront || Tournament is not { } tournament) return;
        _isPlayed = true;
        TournamentsAnalytics.TournamentScreen(tournament.Name, PopupType.tr_lb_anim, "widget", tournament.CalibrationGamesLeft);
        _leaderboard.OnAnimatingStateChanged += OnMoved;
        if (Controller.Settings.IsAnimatedWidget) _leaderboard.Play();
        if (!_leaderboard.Animating) OnMoved();
    }

    private void OnMoved()
    {
        if (_leaderboard.Animating)
        {
            Controller.UiController.DisableAutorotation();
            return;
        }
        _leaderboard.OnAnimatingStateChanged -= OnMoved;
        Controller.UiController.EnableAutorotation();
        Tournament?.OnLeaderboardVisited(Index);
        Complete();
    }

    private void Complete()
    {
        var launched = _launched;
        _launched = null;
        launched?.Invoke();
    }

    private void TryConnect()
    {
        if (Tournament is not { } tournament) return;
        TournamentsAnalytics.TournamentScreenAction(tournament.Name, PopupType.tr_no_connection, CloseAction.retry);
        _isLaunched = true;
        Wait();
        Controller.BackendController.TrySendRequestToServer(RequestReason.click);
    }

    private void Wait()
    {
        Turn(WidgetState.Loading);
        if (_waiting is not { Running: true }) _waiting = Start(GiveUp());
    }

    private IEnumerator<Wait> GiveUp()
    {
        yield return Engine.Wait.RealSeconds(LongestWait);
        if (_state != WidgetState.Loading || Tournament is not { } tournament) yield break;
        Turn(WidgetState.NoInternet);
        TournamentsAnalytics.TournamentScreen(tournament.Name, PopupType.tr_no_connection, "widget", tournament.CalibrationGamesLeft);
        Complete();
    }

    private void Turn(WidgetState state)
    {
        _state = state;
        (_leaderboard.Node.Active, _loader.Active, _noInternet.Active) = (state == WidgetState.Show, state == WidgetState.Loading, state == WidgetState.NoInternet);
        HeightChanged?.Invoke();
    }
}
