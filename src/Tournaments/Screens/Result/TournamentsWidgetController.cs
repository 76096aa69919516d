/*
 * Runs the tournament panel of a result screen by choosing one of three views and fitting the
 * panel's height to it. Show attaches the handlers and draws the current tournament, and each
 * later TournamentUpdated event draws it again. Subscribe and Unsubscribe can also run while the
 * panel stays shown, when another window covers it, so being shown and being subscribed are
 * tracked separately. Hide undoes both. LaunchAnimation matters only to the animated view; with
 * the others it completes at once.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Panel on a result screen that shows how the game has changed the player's rank in the tournament.</summary>
public sealed class TournamentsWidgetController : AbstractWidgetController
{
    [Authored]
    private Group _rootBannerCanvasGroup = null!;

    [Authored]
    private Box _rootBannerRectTransform = null!;

    [Authored]
    private Button _seeAllButton = null!;

    [Authored]
    private WidgetCalibrationState _calibrationStateContainer = null!;

    [Authored]
    private WidgetActiveState _activeStateContainer = null!;

    [Authored]
    private WidgetAnimationState _animStateContainer = null!;

    [Authored]
    private float _headerHeight = 48;
    /// <summary>
    /// Null until a tournament that is no longer pending has been drawn; from then on one of the
    /// three views.
    /// </summary>
    private ITournamentsWidgetState? _state;
    private bool _isShown;
    private bool _isSubscribed;

    public override event Action? OnShow;
    public override event Action? OnHide;

    public override Group Group => _rootBannerCanvasGroup;
    public override Box ContentParent => _rootBannerRectTransform;
    public override bool HasAnimation => true;
    public override bool ReplacesBoardOnPhone => true;

    private static TournamentsController Controller => TournamentsController.Instance!;

    /// <summary>
    /// A missing controller instance fails the pattern too, so the result is then false instead of
    /// an exception.
    /// </summary>
    public override bool GetWidgetStateOnShow() =>
        TournamentsController.Instance
            is {
                IsEnabled: true,
                Data.AppStateSender.HasPlayedEnough: true,
                EventController.HasActiveAndVisibleTournament: true,
                UiController.CanShowUi: true
            };

    /// <summary>Called by <see cref="Show"/>, and again when a window above the result has closed.</summary>
    public override void Subscribe()
    {
        // Guards against attaching the handlers twice, which would make one click open the
        // leaderboard twice.
        if (_isSubscribed)
            return;
        _isSubscribed = true;
        _seeAllButton.Clicked += OnSeeAllClick;
        _animStateContainer.Subscribe();
        _animStateContainer.HeightChanged += UpdateWidgetHeight;
        if (_isShown)
            UpdateTournamentStats(); // the service may have responded while another window was open
    }

    public override void Unsubscribe()
    {
        if (!_isSubscribed)
            return;
        _isSubscribed = false;
        _seeAllButton.Clicked -= OnSeeAllClick;
        _animStateContainer.Unsubscribe();
        _animStateContainer.HeightChanged -= UpdateWidgetHeight;
    }

    public override void Show()
    {
        if (_isShown)
            return;
        // Comes before _isShown is set, so that Subscribe does not draw the tournament itself and
        // the call below does it just once. The animated view must also know that it is in front
        // before it is updated, or it could not start playing.
        Subscribe();
        _isShown = true;
        Controller.TournamentUpdated += UpdateTournamentStats;
        UpdateTournamentStats();
        OnShow?.Invoke();
    }

    public override void Hide()
    {
        if (!_isShown)
            return;
        _isShown = false;
        // Detached only here and not in Unsubscribe, so a panel covered by another window still
        // follows updates of the tournament.
        Controller.TournamentUpdated -= UpdateTournamentStats;
        Unsubscribe();
        _animStateContainer.OnHidden();
        OnHide?.Invoke();
    }

    public override void LaunchAnimation(Action? onComplete)
    {
        // Compares references, since the field has the interface type. A null callback is replaced
        // by an empty one, because the view expects a callback.
        if (_state == (object)_animStateContainer)
            _animStateContainer.LaunchAnimation(onComplete ?? (static () => { }));
        else
            onComplete?.Invoke();
    }

    /// <summary>
    /// Without this the controller's event would keep a reference to the destroyed panel and go on
    /// calling it. Does nothing if the panel is already hidden.
    /// </summary>
    protected override void OnDestroyed() => Hide();

    /// <summary>Shows the current tournament, but not before its start, because it has no texts until then.</summary>
    private void UpdateTournamentStats()
    {
        _seeAllButton.Node.Active = Controller.CurrentTournament is { State: TournamentState.Active };
        // A missing or pending tournament leaves the view and the height as they were.
        if (Controller.CurrentTournament is not { State: not TournamentState.Pending } tournament)
            return;
        // Calibration comes first: a player who is not on the leaderboard yet gets the trial view
        // whichever widget the settings ask for.
        _state =
            !tournament.IsCalibrated ? _calibrationStateContainer
            : Controller.Settings.IsNewWidget ? _animStateContainer
            : _activeStateContainer;
        foreach (
            var one in (ITournamentsWidgetState[])
                [_calibrationStateContainer, _activeStateContainer, _animStateContainer]
        )
            one.Node.Active = one == _state;
        // Must precede the height update, because the preferred height of the animated view
        // depends on the state chosen here.
        _state.UpdateState(tournament);
        UpdateWidgetHeight();
    }

    /// <summary>
    /// With a heading of 48 and a view of 200 the panel becomes 248 high; before a view is chosen
    /// it is just the heading.
    /// </summary>
    private void UpdateWidgetHeight() =>
        _rootBannerRectTransform.SetSize(Axis.Vertical, _headerHeight + (_state?.PreferredHeight ?? 0));

    /// <summary>
    /// Opens the leaderboard. Possible while the player's row still moves up, because it is already at its final place
    /// there.
    /// </summary>
    private void OnSeeAllClick()
    {
        Controller.Data.SoundsAdapter.SoundRequested(TournamnetsSoundPlacement.click);
        Controller.UiController.OnWidgetClicked();
    }
}
