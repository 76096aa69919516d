using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>
/// The tutorial, which runs during a player's first game on the real board. Darkens unimportant parts, explains what to
/// do, and allows only that. Each step waits for one event and ignores all others.
/// </summary>
public sealed partial class TutorialController : Component, IBoardTutorial, IDisposable
{
    /// <summary>The event that ends a step.</summary>
    private enum StepEnd
    {
        TileTouched,
        ContinuePressed,
        MoveShown,
        OpponentMoved,
        BoardSetUp,
        Never,
    }

    /// <param name="Show">Shows the step on the screen.</param>
    /// <param name="Ending">The event that ends the step.</param>
    /// <param name="Tile">The only square that the player may touch.</param>
    /// <param name="ShowsMove">
    /// Whether a touch on the square hides the overlay, so that the next move is visible.
    /// </param>
    /// <param name="Explained">
    /// Squares that the step explains. A touch on one of them does the same as the "Continue" button.
    /// </param>
    private sealed record Step(
        Action Show,
        StepEnd Ending,
        ChessSquare? Tile = null,
        bool ShowsMove = false,
        IReadOnlyList<ChessSquare>? Explained = null
    );

    [Authored]
    private OverlayCutout _overlayCutout = null!;

    [Authored]
    private TutorialToastRoot _tutorialToastRoot = null!;

    [Authored]
    private TutorialFinger _tutorialFinger = null!;

    [Authored]
    private TutorialContinueButton _tutorialContinueButton = null!;

    private TutorialDataProvider _tutorialDataProvider = null!;
    private InputLocker _inputLocker = null!;
    private KivoChessAnalytics _analytics = null!;
    private WindowsManagersResolver _windowsManagersResolver = null!;
    private GameManager _gameManager = null!;
    private GameInputManager _gameInputManager = null!;
    private HintVisualDataProvider _hintDataProvider = null!;
    private MoveConfirmProvider _moveConfirm = null!;
    private KivoChessGameGUI _board = null!;
    private IWindowsManager _windowsManager = null!;
    private GameScreenVc _gameScreenVc = null!;

    private Step[] _steps = [];
    private byte _tutorialStep;
    private bool _isTutorialStarted;
    private bool _isTileTouched;
    private InputLocker.InputLock? _uiLock;

    /// <summary>Number of the visible step for analytics. Null after the end of the step has been reported.</summary>
    private int? _analyticsStepAction;

    private Step Current => _steps[_tutorialStep];

    /// <summary>
    /// The only square that the player may touch now. Null while the board is locked, because the tutorial would
    /// otherwise continue after a touch that the board ignores.
    /// </summary>
    public ChessSquare? ClickableSquare =>
        _isTutorialStarted && !_isTileTouched && !_inputLocker.IsGamePlayInputLocked ? Current.Tile : null;

    public void Init(IWindowsManager windowsManager)
    {
        _tutorialDataProvider = Service<TutorialDataProvider>();
        _inputLocker = Service<InputLocker>();
        _analytics = Service<KivoChessAnalytics>();
        _windowsManagersResolver = Service<WindowsManagersResolver>();
        _gameManager = Service<GameManager>();
        _gameInputManager = Service<GameInputManager>();
        _hintDataProvider = Service<HintVisualDataProvider>();
        _moveConfirm = Service<MoveConfirmProvider>();
        _board = Service<KivoChessGameGUI>();
        _windowsManager = windowsManager;
        _gameScreenVc = ((IControllersFactory)windowsManager).GetController<GameScreenVc>()!;
        _windowsManager.OpenWindow += OnWindowOpened;
        _windowsManager.WindowClosed += OnWindowClosed;
        _board.ConfirmationRequested += ProcessFinishCheckAnimation;
        _board.OpponentMoved += OnOpponentMoved;
        _moveConfirm.MoveConfirmed += OnMoveConfirmed;
        World.SystemSettings.Changed += OnThemeChanged;
        _uiLock = _inputLocker.LockInput(LockType.UI);

        var type = Service<NewModesLevelsProvider>().CurrentNewModesType;
        _steps = type switch
        {
            NewModesType.Challenges => ChallengeSteps(),
            NewModesType.NoHints => StepsWithoutHints(),
            _ => RegularSteps(),
        };
        if (type == NewModesType.Challenges)
        {
            // Makes the match end with the tutorial's checkmate; after the other tutorials the game continues.
            _gameManager.Game!.IsTutorial = true;
            SwitchAids(on: false);
        }

        _gameScreenVc.SetNavBarButtonsLocked(true);
        _gameScreenVc.SetUpTheBoardButton.Interactable = false;
        _overlayCutout.Hide();
        _tutorialFinger.Hide();
        _tutorialContinueButton.Hide();
        _tutorialContinueButton.Init(this, _gameScreenVc);
        _tutorialToastRoot.Init(_gameScreenVc);
        _tutorialToastRoot.SetUpTheBoardAction += SetUpTheBoardAction;
        _windowsManagersResolver.SetActiveScreenToModule(TutorialConstants.ActiveScreen);
        Deferred.DoInSeconds(TutorialConstants.StartDelay, StartTutorial, this);
    }

    /// <summary>Called when the player has touched the expected square, before the board handles the touch.</summary>
    public void ProcessTileClick()
    {
        _isTileTouched = true;
        if (Current.ShowsMove)
        {
            _tutorialFinger.Hide();
            _tutorialToastRoot.Hide();
            _overlayCutout.HideAnimated();
        }
        EndStep(StepEnd.TileTouched);
    }

    public void ProcessContinueButtonClick() => EndStep(StepEnd.ContinuePressed);

    /// <summary>
    /// Continues if the player touches an explained square, because the explanation has been understood.
    /// </summary>
    public void ProcessExplainedTileClick(ChessSquare square)
    {
        if (_isTutorialStarted && Current.Explained?.Contains(square) == true)
            ProcessContinueButtonClick();
    }

    public void Dispose()
    {
        if (_windowsManager is null)
            return;
        _windowsManager.OpenWindow -= OnWindowOpened;
        _windowsManager.WindowClosed -= OnWindowClosed;
        _board.ConfirmationRequested -= ProcessFinishCheckAnimation;
        _board.OpponentMoved -= OnOpponentMoved;
        _moveConfirm.MoveConfirmed -= OnMoveConfirmed;
        World.SystemSettings.Changed -= OnThemeChanged;
        _tutorialToastRoot.Dispose();
        _tutorialContinueButton.Dispose();
        ReleaseUIInput();
    }

    protected override void OnDestroyed() => Dispose();

    private void StartTutorial()
    {
        _isTutorialStarted = true;
        Show();
    }

    private void Show()
    {
        _isTileTouched = false;
        // While the player has to touch the board, nothing else can be clicked.
        if (Current.Tile is null)
            ReleaseUIInput();
        else
            _uiLock ??= _inputLocker.LockInput(LockType.UI);
        // While the player has to confirm the move, the buttons at the top stay locked.
        _gameScreenVc.SetLockNavBar(Current.Ending == StepEnd.OpponentMoved);
        if (Current.Ending == StepEnd.ContinuePressed)
            _tutorialContinueButton.Show();
        else
            _tutorialContinueButton.Hide();
        _gameScreenVc.SetUpTheBoardButton.Interactable = Current.Ending == StepEnd.BoardSetUp;
        Current.Show();
        if (_tutorialDataProvider.TutorialCompleted)
        {
            _analytics.SendGTutorialFinish();
            return;
        }
        _analyticsStepAction = _tutorialStep + 1;
        _analytics.SendGTutorialDisplay(_tutorialStep + 1);
    }

    /// <param name="dontSendAnalytics">
    /// Whether not to report the end of the step, for example because it has already been reported.
    /// </param>
    private void ContinueToNextTutorialStep(bool dontSendAnalytics = false)
    {
        if (_analyticsStepAction is { } shown && !dontSendAnalytics)
            _analytics.SendGTutorialAction(shown, "continue");
        _analyticsStepAction = null;
        _tutorialStep++;
        Show();
    }

    private void EndStep(StepEnd ending, bool dontSendAnalytics = false)
    {
        if (_isTutorialStarted && Current.Ending == ending)
            ContinueToNextTutorialStep(dontSendAnalytics);
    }

    /// <summary>
    /// Called when the animations of the player's move have ended, including the message about a check.
    /// </summary>
    private void ProcessFinishCheckAnimation() => EndStep(StepEnd.MoveShown);

    private void OnOpponentMoved() => EndStep(StepEnd.OpponentMoved);

    private void SetUpTheBoardAction(ToastSetUpTheBoardAction action)
    {
        _tutorialToastRoot.SetUpTheBoardAction -= SetUpTheBoardAction;
        // Removes the highlight from the button, which could otherwise open the same window again.
        _rectCutoutDisposable?.Dispose();
        _analytics.SendGTutorialAction(
            _tutorialStep + 1,
            action == ToastSetUpTheBoardAction.SetUpTheBoard ? "set_up_the_board" : "continue"
        );
        if (action == ToastSetUpTheBoardAction.SetUpTheBoard)
        {
            _tutorialToastRoot.Hide();
            _overlayCutout.HideAnimated(() =>
            {
                if (!_gameScreenVc.OpenSetUpTheBoard())
                    EndStep(StepEnd.BoardSetUp, dontSendAnalytics: true);
            });
        }
        else
            _tutorialToastRoot.Hide(() => EndStep(StepEnd.BoardSetUp, dontSendAnalytics: true));
    }

    private void OnWindowOpened(IWindowController window)
    {
        if (window is not SetUpTheBoardScreenVc)
            return;
        _overlayCutout.Hide();
        _tutorialToastRoot.Hide();
    }

    private void OnWindowClosed(IWindowController window)
    {
        if (window is not SetUpTheBoardScreenVc)
            return;
        _overlayCutout.FillScreen();
        EndStep(StepEnd.BoardSetUp, dontSendAnalytics: true);
    }

    private void ReleaseUIInput()
    {
        _uiLock?.Unlock();
        _uiLock = null;
    }
}
