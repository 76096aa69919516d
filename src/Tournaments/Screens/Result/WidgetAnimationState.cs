/*
 * Moves between three states: loading, the leaderboard, and a retry offer after a wait of five
 * seconds without data. UpdateState brings in the tournament's data, LaunchAnimation gives
 * permission to animate, and whichever comes last starts Play. Play also requires that the panel
 * is in front and runs only once in the life of the component. The callback of LaunchAnimation is
 * kept until the animation ends or the wait runs out, so that the result screen is not held up by
 * a missing response.
 */
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// Shows a part of the leaderboard, and moves the player's row to its new rank. Without a response of the service, it
/// offers a retry.
/// </summary>
public sealed class WidgetAnimationState : Component, ITournamentsWidgetState
{
    private const float MaxWaitSeconds = 5;
    private const int Index = 0; // the leaderboard of the total scores

    private enum WidgetState
    {
        Show = 0,
        NoInternet = 1,
        Loading = 2,
    }

    [Authored]
    private LeaderboardView _leaderboard = null!;

    [Authored]
    private Node _loader = null!;

    [Authored]
    private Node _noInternet = null!;

    [Authored]
    private Button _retryButton = null!;

    [Authored]
    private float _tableHeight;

    [Authored]
    private float _otherHeight;

    private WidgetState _state;
    /// <summary>
    /// Counts down to the retry offer. It is stopped when data arrives or the panel is covered.
    /// </summary>
    private Routine? _waitRoutine;
    private Action? _onAnimationEnd;
    /// <summary>
    /// True between Subscribe and Unsubscribe.
    /// </summary>
    private bool _isInFront;
    /// <summary>
    /// Permission to animate, given by LaunchAnimation, a retry or hiding the panel. It is not
    /// withdrawn again.
    /// </summary>
    private bool _mayAnimate;
    /// <summary>
    /// Set when the animation starts and never reset, so later updates cannot disturb the result.
    /// </summary>
    private bool _hasPlayed;

    /// <summary>Raised when the view needs another height.</summary>
    public event Action? HeightChanged;

    public float PreferredHeight => _state == WidgetState.Show ? _tableHeight : _otherHeight;

    private static TournamentsController Controller => TournamentsController.Instance!;
    private static TournamentEvent? Tournament => Controller.CurrentTournament;

    /// <summary>
    /// Shows the leaderboard or the loader. Does nothing after the animation, because the player is looking at its
    /// result.
    /// </summary>
    public void UpdateState(TournamentEvent tournament)
    {
        if (_hasPlayed)
            return;
        if (tournament.WaitingForUpdate || !tournament.HasLeaderboards)
        {
            // A further update without data must not replace the retry offer by the loader; only
            // the player's click does that.
            if (_state != WidgetState.NoInternet)
                ShowLoader();
            return;
        }
        tournament.MarkLeaderboardsVisited();
        var (data, board) = (new LeaderboardsOpenData(tournament, Index), tournament.Leaderboards[Index]);
        _waitRoutine?.Stop();
        SetState(WidgetState.Show);
        // The old score is set equal to the new one, so the leaderboard is given no change in
        // score to show.
        _leaderboard.Prepare(
            data with
            {
                OldScore = data.NewScore,
            },
            board,
            tournament.AvailableTrophies.GetValueOrDefault(board.Type)
        );
        // Covers a launch that came before the data, and one that was refused because another
        // window was in front.
        if (_mayAnimate)
            Play();
    }

    /// <summary>Starts the animation now, or as soon as the service has responded.</summary>
    public void LaunchAnimation(Action onAnimationEnd)
    {
        _mayAnimate = true;
        _onAnimationEnd = onAnimationEnd;
        // While loading, nothing happens yet: the callback waits for UpdateState or for the end of
        // the wait. If the retry offer is already showing, there is nothing to wait for.
        if (_state == WidgetState.Show)
            Play();
        else if (_state == WidgetState.NoInternet)
            Complete();
    }

    public void Subscribe()
    {
        _isInFront = true;
        _retryButton.Clicked += TryConnect;
        // Unsubscribe stopped the wait, so it starts again with its full length when the panel
        // returns to the front.
        if (_state == WidgetState.Loading)
            ShowLoader();
    }

    public void Unsubscribe()
    {
        _isInFront = false;
        _retryButton.Clicked -= TryConnect;
        _waitRoutine?.Stop();
        _leaderboard.Finish();
    }

    /// <summary>
    /// Lets the animation start by itself when the result is shown again. No further call of <see
    /// cref="LaunchAnimation"/> follows.
    /// </summary>
    public void OnHidden() => _mayAnimate = true;

    /// <summary>Starts the animation, unless another window covers the panel.</summary>
    private void Play()
    {
        if (_hasPlayed || !_isInFront || Tournament is not { } tournament)
            return;
        // Set before anything else runs, so that a call made during the steps below cannot start a
        // second animation.
        _hasPlayed = true;
        TournamentsAnalytics.TournamentScreen(
            tournament.Name,
            PopupType.tr_lb_anim,
            "widget",
            tournament.CalibrationGamesLeft
        );
        // Attached before Play, so that the start of the animation is noticed as well and
        // autorotation is turned off in time.
        _leaderboard.OnAnimatingStateChanged += OnAnimatingStateChanged;
        if (Controller.Settings.IsAnimatedWidget)
            _leaderboard.Play();
        // If the settings turn the animation off, or the leaderboard has nothing to animate, the
        // end is handled straight away, so that the callback still runs.
        if (!_leaderboard.Animating)
            OnAnimatingStateChanged();
    }

    /// <summary>
    /// Handles both the start and the end of the animation. Only the end detaches the handler,
    /// marks the leaderboard as visited and runs the callback.
    /// </summary>
    private void OnAnimatingStateChanged()
    {
        if (_leaderboard.Animating)
        {
            Controller.UiController.DisableAutorotation();
            return;
        }
        _leaderboard.OnAnimatingStateChanged -= OnAnimatingStateChanged;
        Controller.UiController.EnableAutorotation();
        Tournament?.OnLeaderboardVisited(Index);
        Complete();
    }

    private void Complete()
    {
        // The field is cleared before the call, so one launch completes once, even if the callback
        // leads back here.
        var launched = _onAnimationEnd;
        _onAnimationEnd = null;
        launched?.Invoke();
    }

    private void TryConnect()
    {
        if (Tournament is not { } tournament)
            return;
        TournamentsAnalytics.TournamentScreenAction(tournament.Name, PopupType.tr_no_connection, CloseAction.retry);
        _mayAnimate = true;
        // The loader comes before the request, or it could cover a result that arrives during the
        // call.
        ShowLoader();
        Controller.BackendController.TrySendRequestToServer(RequestReason.click);
    }

    private void ShowLoader()
    {
        SetState(WidgetState.Loading);
        // A running wait is kept, so repeated updates without data cannot postpone the retry
        // offer.
        if (_waitRoutine is not { Running: true })
            _waitRoutine = Start(ShowNoInternetAfterWait());
    }

    private IEnumerator<Wait> ShowNoInternetAfterWait()
    {
        yield return Engine.Wait.RealSeconds(MaxWaitSeconds);
        // The state may have changed during the wait, in which case the offer would replace a
        // newer view.
        if (_state != WidgetState.Loading || Tournament is not { } tournament)
            yield break;
        SetState(WidgetState.NoInternet);
        TournamentsAnalytics.TournamentScreen(
            tournament.Name,
            PopupType.tr_no_connection,
            "widget",
            tournament.CalibrationGamesLeft
        );
        Complete();
    }

    private void SetState(WidgetState state)
    {
        _state = state;
        _leaderboard.Node.Active = state == WidgetState.Show;
        _loader.Active = state == WidgetState.Loading;
        _noInternet.Active = state == WidgetState.NoInternet;
        // Raised last, because listeners read PreferredHeight, which depends on the new state.
        HeightChanged?.Invoke();
    }
}
