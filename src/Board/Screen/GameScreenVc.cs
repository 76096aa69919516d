using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>
/// The game screen: the two players with their score and captured pieces, and the buttons. The board is drawn in front
/// of it.
/// </summary>
public sealed partial class GameScreenVc : AbstractWindowViewController, IFrameHook, ISizeHook
{
    private const float ButtonChangeDistance = 8;
    private const float ButtonChangeSeconds = 0.2f;

    [Authored]
    public TemplateWinGameFieldRoot FieldRoot { get; private set; } = null!;

    [Authored]
    public GameScreenAnimationsHandler Animations { get; private set; } = null!;

    /// <summary>Position from which the reminder of the board aids moves to its button.</summary>
    [Authored]
    public Node HintsReminderTooltipStart { get; private set; } = null!;

    /// <summary>Position of the reminder at its button.</summary>
    [Authored]
    public Node HintsReminderTooltipEnd { get; private set; } = null!;

    /// <summary>Position of the tutorial's texts above the board.</summary>
    [Authored]
    public Box ToastPlace { get; private set; } = null!;

    /// <summary>Position of the tutorial's text about the button for the board options.</summary>
    [Authored]
    public Box SetUpToastPlace { get; private set; } = null!;

    [Authored]
    private Group _navBarCanvasGroup = null!;

    [Authored]
    private Button _backButton = null!;

    [Authored]
    private Button _settingsButton = null!;

    [Authored]
    private Button _setUpTheBoardButton = null!;

    [Authored]
    private Image _playerAvatar = null!;

    [Authored]
    private Image _botAvatar = null!;

    [Authored]
    private DestroyedPiecesView _player = null!;

    [Authored]
    private DestroyedPiecesView _opponent = null!;

    [Authored]
    private Label _playerScore = null!;

    [Authored]
    private Label _botScore = null!;

    [Authored]
    private ParametrizedLocalizedRichTextField _needWins = null!;

    [Authored]
    private ParametrizedLocalizedRichTextField _levelTitle = null!;

    [Authored]
    private Node _scoreContainer = null!;

    [Authored]
    private Node _vsContainer = null!;

    [Authored]
    private Box _bannerWafer = null!;

    [Authored]
    private SizeHint? _bannerWaferPlaceholder;

    // Either the undo button is visible, or the confirm and cancel buttons for a move. They use the same place.
    [Authored]
    private Group _buttonsCanvasGroup = null!;

    [Authored]
    private Group _undoCanvasGroup = null!;

    [Authored]
    private Group _submitCanvasGroup = null!;

    [Authored]
    private UndoButton _undoButton = null!;

    [Authored]
    private Button _submitButton = null!;

    [Authored]
    private Button _cancelButton = null!;

    private KivoChessGameGUI _board = null!;
    private BoardView _boardView = null!;
    private InputLocker _inputLocker = null!;
    private MoveConfirmProvider _moveApprove = null!;
    private TutorialDataProvider _tutorialDataProvider = null!;
    private Tween? _sequence;
    private bool _hasShownCapturedPieces;
    private bool _isLeaving;

    public override string ScreenId => Constants.ScreenId.GameScreen;
    public Box BackButtonRect => _backButton.Box;
    public Button SetUpTheBoardButton => _setUpTheBoardButton;
    public Box SetUpTheBoardButtonRect => _setUpTheBoardButton.Box;
    public Box ConfirmButtonRect => _submitButton.Box;
    public Box CancelButtonRect => _cancelButton.Box;
    public Box ButtonsRect => _buttonsCanvasGroup.Box;
    public bool IsButtonAnimating => _sequence is { Playing: true };

    /// <summary>
    /// Locks or unlocks the buttons at the top. They are locked in the tutorial, which the player cannot leave.
    /// </summary>
    public void SetLockNavBar(bool isLocked) => _navBarCanvasGroup.TakesTouches = !isLocked;

    /// <summary>
    /// Disables or enables the buttons that have no effect in the tutorial. Disabled buttons also look like it.
    /// </summary>
    public void SetNavBarButtonsLocked(bool isLocked)
    {
        _settingsButton.Interactable = !isLocked;
        _backButton.Interactable = !isLocked;
        _undoButton.IsDisabledByTutorial = isLocked;
    }

    /// <summary>Reserves the space for a banner.</summary>
    public void SetBannerWaferHeight()
    {
        var height = Service<KivoChessAdsManager>().GetBannerHeight(out var density);
        var wafer = height + 891.43f / Node.GetAbove<Canvas>()!.Root.ReferenceSize.Y * density * 13 / 2.625f;
        _bannerWafer.SetSize(Axis.Vertical, wafer);
        var room = wafer - MathF.Ceiling(ScreenUtils.SafeArea.Bottom / density);
        if (_bannerWaferPlaceholder is { } placeholder)
            placeholder.MinHeight = placeholder.PreferredHeight = room;
    }

    protected override void OnInit()
    {
        _board = Service<KivoChessGameGUI>();
        _boardView = Service<BoardView>();
        _inputLocker = Service<InputLocker>();
        _moveApprove = Service<MoveConfirmProvider>();
        _tutorialDataProvider = Service<TutorialDataProvider>();
        _undoButton.Init(_board, Service<GameInputManager>(), Service<UndoCountProvider>());
        _boardView.Camera.CameraPositionSet += OnCameraPositionSet;
        Animations.Init();
    }

    protected override void OnSubscribe()
    {
        _boardView.TakesTouches = true; // on again after a window that covered only a part of this screen
        _manager.OnEscape = OnEscape;
        _backButton.Clicked += Back;
        _settingsButton.Clicked += OnSettings;
        _setUpTheBoardButton.Clicked += OnSetUpTheBoard;
        _submitButton.Clicked += OnSubmitButton;
        _cancelButton.Clicked += _moveApprove.RejectMove;
        _moveApprove.ActionRequested += OnGameStateChanged;
        _moveApprove.MoveRejected += OnGameStateChanged;
        _moveApprove.MoveConfirmed += OnGameStateChanged;
        Service<IGameInputState>().GameInputStateChanged += OnGameInputChanged;
        Service<KivoChessAdsManager>().ShowGameScreenBanner();
        UpdateConfirmButtons(isInstant: true);
    }

    protected override void OnUnsubscribe()
    {
        _manager.OnEscape = null;
        _boardView.CancelDrag(); // because another window now covers the board
        _backButton.Clicked -= Back;
        _settingsButton.Clicked -= OnSettings;
        _setUpTheBoardButton.Clicked -= OnSetUpTheBoard;
        _submitButton.Clicked -= OnSubmitButton;
        _cancelButton.Clicked -= _moveApprove.RejectMove;
        _moveApprove.ActionRequested -= OnGameStateChanged;
        _moveApprove.MoveRejected -= OnGameStateChanged;
        _moveApprove.MoveConfirmed -= OnGameStateChanged;
        Service<IGameInputState>().GameInputStateChanged -= OnGameInputChanged;
        Service<KivoChessAdsManager>().HideBanner();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        _boardView.TakesTouches = true;
        Node.Active = true;
        ShowPlayers();
        base.ShowLogic(onComplete);
    }

    /// <summary>Also moves the board, because the new language may mirror the screen.</summary>
    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        FieldRoot.PlaceBoard();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _sequence?.Stop();
    }

    /// <summary>Updates the undo button. This happens in every frame, because input locks raise no event.</summary>
    void IFrameHook.OnFrame()
    {
        _undoButton.Refresh(_inputLocker is { IsLocked: true });
        if (!IsSubscribed)
            return;
        if (World.Input.RightPressed)
            CancelSelectionOrMove();
        for (var i = 0; i < World.Input.Keys.Count; i++)
            if (World.Input.Keys[i] == Key.Undo)
                Undo();
    }

    /// <summary>Moves the board to its place again when the window changes its shape.</summary>
    void ISizeHook.OnSizeChanged() => FieldRoot.PlaceBoard();

    private void OnSettings()
    {
        Service<KivoChessAnalytics>().SendAppSettingsClick();
        Service<GameController>().OpenSettings();
        _boardView.TakesTouches = false;
    }

    private void OnSetUpTheBoard() => OpenSetUpTheBoard();

    /// <summary>Opens the board options. Returns false if another window is just being opened.</summary>
    public bool OpenSetUpTheBoard()
    {
        if (_manager.Open<SetUpTheBoardScreenVc, bool>(true, SheetOrPage.OpenTransition, SheetOrPage.IsSheet) is null)
            return false;
        _boardView.TakesTouches = false;
        return true;
    }

    /// <summary>
    /// Closes a tooltip, ends the selection or cancels an unconfirmed move. Leaves the game only if none of these is
    /// possible. The tutorial cannot be left, but its full screen can. On a phone, Escape is the back key, which also
    /// leaves the game during a selection or an unconfirmed move.
    /// </summary>
    private void OnEscape()
    {
        if (Service<GameScreenTooltipsManager>().OnEscape())
            return;
        if (!ScreenUtils.IsTablet)
            Back();
        else if (!_tutorialDataProvider.TutorialCompleted)
            LeaveFullScreen();
        else if (!CancelSelectionOrMove())
            Back();
    }

    /// <summary>Ignores a repeated key press, with which the player only wanted to close the board options.</summary>
    private void LeaveFullScreen()
    {
        if (!World.Input.BackPressedAgain)
            ApplicationUtils.LeaveFullScreen();
    }

    /// <summary>
    /// Ends the selection, also of a dragged piece, or cancels the move that waits for confirmation. Returns false if
    /// there is neither.
    /// </summary>
    private bool CancelSelectionOrMove()
    {
        if (_boardView.CancelDrag())
            return true;
        if (!_tutorialDataProvider.TutorialCompleted)
            return false;
        if (Service<GameInputManager>().EndSelection())
            return true;
        if (!_moveApprove.IsMoveConfirmRequested)
            return false;
        _moveApprove.RejectMove();
        return true;
    }

    /// <summary>
    /// Closes a tooltip, or leaves the game if there is none. The player cannot leave while input is locked or before
    /// the result of a finished round is shown.
    /// </summary>
    private void Back()
    {
        if (Service<GameScreenTooltipsManager>().OnEscape())
            return;
        if (_isLeaving || _inputLocker.IsLocked || _board.IsResultPending || !_tutorialDataProvider.TutorialCompleted)
            return;
        _isLeaving = true;
        _boardView.TakesTouches = false;
        Service<GameController>().OnBack();
        SceneHelper.LoadSceneAsync(ProjectScenes.Menu);
    }

    /// <summary>Fades the game in, because the board has its final position now.</summary>
    private void OnCameraPositionSet()
    {
        _boardView.Camera.CameraPositionSet -= OnCameraPositionSet;
        GameScreenAnimationsHandler.FadeOut(() =>
            Deferred.WaitFor(
                () => !_inputLocker.IsLocked,
                () =>
                {
                    if (CanShowHintsReminder)
                        Service<HintsReminder>().TryShowTooltipOnGameStart();
                },
                this
            )
        );
    }

    /// <summary>
    /// Whether the button for the board options is visible, because the reminder of the board aids points at it.
    /// </summary>
    public bool CanShowHintsReminder => _setUpTheBoardButton.Node.ActiveInTree;
}
