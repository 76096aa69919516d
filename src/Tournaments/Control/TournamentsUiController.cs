/*
 * Chooses a screen by the state of the current tournament and by the data that is already loaded.
 * The banner and the leaderboard transition go through OpenCurrentTournamentInfoScreen, while the
 * widget has a shorter path to the modal leaderboard. If data is missing, the loading screen sends
 * a request and its answer leads back to the same method with sendRequest off, so one tap cannot
 * loop. _isTournamentsScreenOpen blocks a second calibration or leaderboard screen until
 * CloseTournamentsScreen is called.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>
/// Opens the right screen after a tap on the banner, on the result panel or on a link, and manages the pending popup.
/// The screens come from the tournament's own file.
/// </summary>
public sealed partial class TournamentsUiController(
    TournamentsController controller,
    TournamentsInitializationData data
) : TournamentsSubControllerBase(controller, data)
{
    /// <summary>
    /// The migration writes the old flag under this key too. With another value, players whose flag
    /// is already saved would count as not having seen the tutorial.
    /// </summary>
    public const string TutorialShownKey = "TournamentsTutorialShown";
    private const string BannerShownKey = "TournamentsBannerShown";

    /// <summary>Whether a screen of the tournament is open, so that a second tap does not open another one.</summary>
    private bool _isTournamentsScreenOpen;

    /// <summary>Raised when the player sees a tournament for the first time.</summary>
    public event Action? OnBannerHasBeenShown;

    public bool IsTutorialPopUpShown
    {
        get => Data.DataProvider.GetValue(TutorialShownKey, false);
        set => Data.DataProvider.SetValue(TutorialShownKey, value);
    }

    /// <summary>Windows of the current scene, with the tournament's screens added.</summary>
    public IWindowsManager? WindowsManager
    {
        // Each read adds the screens again, because another scene can have its own manager. The
        // result is null if the adapter has none, and without a loaded bundle the manager comes
        // back without the tournament's screens.
        get
        {
            var windows = Data.UiAdapter.GetWindowsManager();
            if (Bundle is { } bundle)
                windows?.AddUiSceneSettings(bundle.UiScreenSettings!);
            return windows;
        }
    }

    public bool CanShowUi => Tournament is { Silent: false } && Bundle is not null;

    /// <summary>
    /// CanShowUi includes the check for the bundle, which is why Bundle is not null in the first
    /// branch.
    /// </summary>
    public TournamentsBannerView? GetBannerTemplate =>
        CanShowUi ? Bundle!.UiScreenSettings!.GetTemplate<TournamentsBannerView>(ScreenUtils.IsTablet) : null;

    private TournamentEvent? Tournament => Controller.CurrentTournament;
    private TournamentsBundleData? Bundle => Controller.EventController.ResourcesLoader.CurrentBundleData;
    private string? TopScreen => Data.UiAdapter.GetWindowsManager()?.GetTop()?.ScreenId;

    public void OnBannerShown()
    {
        // This flag is shared by all tournaments, unlike IsBannerShown in the data of a single
        // tournament. It is saved before the event is raised, so a handler that calls back here
        // does not raise it again.
        if (Data.DataProvider.GetValue(BannerShownKey, false))
            return;
        Data.DataProvider.SetValue(BannerShownKey, true);
        OnBannerHasBeenShown?.Invoke();
    }

    public void OnBannerClicked() =>
        OpenCurrentTournamentInfoScreen(
            static name => TournamentsAnalytics.TournamentScreenAction(name, PopupType.tr_banner, CloseAction.play),
            TopScreen,
            sendRequest: true
        );

    public void OpenLeaderboardWithClientTransition(IWindowTransition transition) =>
        OpenCurrentTournamentInfoScreen(
            static name => TournamentsAnalytics.TournamentScreenAction(name, PopupType.tr_game, CloseAction.back),
            TopScreen,
            sendRequest: true,
            transition
        );

    public void OnWidgetClicked()
    {
        // The widget reacts only while the tournament is active. Unlike the banner, it never opens
        // the loading screen.
        if (Tournament is not { State: TournamentState.Active } tournament)
            return;
        if (NeedsConnection(tournament))
            ShowPopUp_Internal(PopUpType.NoInternet);
        else if (!tournament.IsCalibrated)
            OpenCalibrationScreen(tournament, TopScreen, null);
        else if (tournament.HasLeaderboards)
            OpenLeaderboardsScreen(new(tournament, TopScreen) { SendRequest = true }, isModal: true, null);
    }

    /// <param name="callback">Gets the tournament's name when one of its screens opens.</param>
    /// <returns>Whether there is a tournament to show.</returns>
    public bool OpenCurrentTournamentInfoScreen(
        Action<string>? callback,
        string? placement,
        bool sendRequest,
        IWindowTransition? transition = null
    )
    {
        // True means that a tournament was found, not that a screen opened: a popup may have
        // appeared instead, or a screen may already be open. A silent tournament, or one that is
        // neither active nor finished, gives false.
        switch (Tournament)
        {
            case { Silent: false, State: TournamentState.Finished } tournament:
                OpenFinishedTournamentInfoScreen(tournament, placement, sendRequest);
                return true;
            case { Silent: false, State: TournamentState.Active } tournament:
                OpenActiveTournamentInfoScreen(tournament, callback, placement, sendRequest, transition);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Called when a tournament's screen has closed.</summary>
    public void CloseTournamentsScreen() => _isTournamentsScreenOpen = false;

    /// <summary>Keeps the screen from rotating while a row is moving.</summary>
    public void DisableAutorotation()
    {
        // If the setting is off, the module leaves the rotation as it is. EnableAutorotation has
        // the same check, so it does not allow a rotation that was not blocked here.
        if (Data.EnabledAutorotation)
            World.Current.Screen.RotationAllowed = false;
    }

    public void EnableAutorotation()
    {
        if (Data.EnabledAutorotation)
            World.Current.Screen.RotationAllowed = true;
    }

    /// <summary>
    /// Being offline stops the player only until he has visited the tournament's screen. After
    /// that, the data that is already there is used.
    /// </summary>
    private static bool NeedsConnection(TournamentEvent tournament) =>
        !tournament.Data.VisitedTournamentScreen && !ApplicationUtils.IsInternetConnection;

    private void OpenActiveTournamentInfoScreen(
        TournamentEvent tournament,
        Action<string>? callback,
        string? placement,
        bool sendRequest,
        IWindowTransition? transition
    )
    {
        if (NeedsConnection(tournament))
        {
            ShowPopUp_Internal(PopUpType.NoInternet);
            return;
        }
        // Runs after the connection check, so an offline player who gets the popup is not reported
        // as having opened a screen.
        callback?.Invoke(tournament.Name);
        var hasScreens = Bundle is not null;
        // Trial games come before leaderboards: a player who still has some left sees the
        // calibration screen even if leaderboards have arrived. A missing bundle skips both
        // screens and leads to the loading screen.
        if (hasScreens && !tournament.IsCalibrated)
            OpenCalibrationScreen(tournament, placement, transition);
        else if (hasScreens && tournament.HasLeaderboards)
            OpenLeaderboardsScreen(
                new(tournament, placement) { SendRequest = sendRequest },
                isModal: false,
                transition
            );
        else if (sendRequest)
            OpenLoadingScreen(tournament, placement);
        else
            // Another request would not help, because the service has just responded.
            ShowPopUp_Internal(PopUpType.SmthWrong);
    }

    private void OpenFinishedTournamentInfoScreen(TournamentEvent tournament, string? placement, bool sendRequest)
    {
        // State says that the time is over, while IsFinished says that the service has sent the
        // result. Between the two, the player has to wait for a response.
        if (tournament.IsFinished)
        {
            // Has to be set before the popup is chosen. Otherwise a player without medals could
            // tap and see nothing once the days for the "next time" popup have passed.
            tournament.ForceShowFinishPopUp = true;
            ShowFinishPopUp();
        }
        else if (!ApplicationUtils.IsInternetConnection)
            ShowPopUp_Internal(PopUpType.NoInternet);
        else if (sendRequest)
            OpenLoadingScreen(tournament, placement);
        else
            // Another request would not help, because the service is still calculating the result.
            ShowPopUp_Internal(PopUpType.SmthWrong);
    }

    private void OpenCalibrationScreen(TournamentEvent tournament, string? placement, IWindowTransition? transition)
    {
        // Returns before the flag is set, so a scene without windows does not block later taps.
        if (_isTournamentsScreenOpen || WindowsManager is not { } windows)
            return;
        _isTournamentsScreenOpen = true;
        windows.Open<TournamentsCalibrationScreenController, TournamentUISettings>(
            new(tournament, placement),
            transition ?? new Dissolve(KivoTransitionType.Forward)
        );
    }

    private void OpenLeaderboardsScreen(TournamentUISettings settings, bool isModal, IWindowTransition? transition)
    {
        if (_isTournamentsScreenOpen || WindowsManager is not { } windows)
            return;
        _isTournamentsScreenOpen = true;
        if (isModal)
            windows.Open<TournamentsLeaderboardsModalScreenController, TournamentUISettings>(
                settings,
                transition ?? SheetOrPage.OpenTransition,
                SheetOrPage.IsSheet
            );
        else
            windows.Open<TournamentsLeaderboardsScreenController, TournamentUISettings>(
                settings,
                transition ?? new Dissolve(KivoTransitionType.Forward)
            );
    }

    /// <summary>
    /// Shows a loading screen until the service has responded and the tournament's screens are loaded. The player can
    /// leave it early.
    /// </summary>
    private void OpenLoadingScreen(TournamentEvent tournament, string? placement)
    {
        if (WindowsManager is not { } windows)
            return;
        // The nested methods share these two flags. isOpen turns false when the loading screen
        // closes, and hasAnswer tells a close after an answer from one by the player.
        var (backend, events, isOpen, hasAnswer) = (
            Controller.BackendController,
            Controller.EventController,
            true,
            false
        );
        windows.Open<LoadingScreen, Action?>(OnClosed, isPopup: true);
        // The handlers are added before the request is sent, so that even an immediate answer
        // reaches them.
        backend.OnTournamentSingleUpdatedFailed += OnFailed;
        backend.OnResponseUpdated += OnAnswered;
        // The event controller must not handle the response by itself meanwhile, because Follow
        // passes it on at the right moment. OnClosed turns its subscription on again.
        events.SubscribeBackend(false);
        backend.TrySendRequestToServer(RequestReason.click);

        void OnFailed()
        {
            // Set before the screen closes, because OnClosed reads it to decide on the click
            // sound.
            hasAnswer = true;
            windows.Close<LoadingScreen>();
            ShowPopUp_Internal(PopUpType.SmthWrong);
        }

        void OnAnswered(BackendSingleResponse response)
        {
            if (!response.IsUpdatedFromServer)
                return; // waits for the service's own response, because a new session starts with the saved one
            // The screens are needed before Follow can open one. Loading may take so long that the
            // player has left by then, and Follow still runs.
            if (Bundle is null)
                events.ResourcesLoader.LoadBundleData(response, _ => Follow(response));
            else
                Follow(response);
        }

        void Follow(BackendSingleResponse response)
        {
            // isOpen has to be copied before Close, which runs OnClosed and sets it to false. Read
            // later, it would look as if the player had left, and no screen would follow.
            var (isAwaited, isFinished) = (isOpen, response.IsFinished); // not awaited if the player has gone back
            hasAnswer = true;
            if (isAwaited)
                windows.Close<LoadingScreen>();
            // Set before the response is passed on, so that the flag is already there when the
            // popup for the result is chosen.
            if (isAwaited && isFinished)
                tournament.ForceShowFinishPopUp = true;
            events.OnResponseUpdated(response);
            // sendRequest is off, so if the response brought no leaderboards, the player gets the
            // error popup and not another loading screen.
            if (isAwaited && !isFinished)
                OpenCurrentTournamentInfoScreen(callback: null, placement, sendRequest: false);
        }

        // Runs after an answer, after a failure and when the player goes back, so the handlers are
        // removed in each case. The click sound is only for the player's own tap.
        void OnClosed()
        {
            isOpen = false;
            if (!hasAnswer)
                Data.SoundsAdapter.SoundRequested(TournamnetsSoundPlacement.click);
            backend.OnTournamentSingleUpdatedFailed -= OnFailed;
            backend.OnResponseUpdated -= OnAnswered;
            events.SubscribeBackend(true);
        }
    }
}
