using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Sets up a game scene: its windows, the board and the match.</summary>
public sealed class GameSceneContext : DisposableSceneContext
{
    [Authored]
    private KivoChessGameGUI _kivoChessGameGUI = null!;

    [Authored]
    private BoardView _boardView = null!;

    [Authored]
    private GameScreenTooltipsManager _tooltipsManager = null!;

    [Authored]
    private Asset<TutorialController> _tutorial;

    protected override void InitContainer()
    {
        base.InitContainer();
        Windows.WindowClosed += OnWindowClosed;
        BindBoard();
        var gameController = new GameController(_kivoChessGameGUI, Windows, () =>
            Windows.Open<SettingsScreenVc>(SheetOrPage.OpenTransition, SheetOrPage.IsSheet)
        );
        Disposables.Add(gameController);
        Bind(gameController);
        Bind<IRoundHost>(gameController);
        gameController.StartGame();
        Service<GsInterDataProvider>().SetGsInterTimestamp();

        _tooltipsManager.Init(_kivoChessGameGUI, Windows);
        Windows.Open<GameScreenVc>();
        if (
            Service<GameManager>().Match is { GameMode: GameMode.Tutorial }
            && !Service<TutorialDataProvider>().TutorialCompleted
        )
            _boardView.Camera.CameraPositionSet += StartTutorial;
        Service<IScreenAutoLockAdapter>().SetAutoLockOptional(true);
    }

    protected override void DisposeAction()
    {
        Windows.WindowClosed -= OnWindowClosed;
        Service<IScreenAutoLockAdapter>().SetAutoLockOptional(false);
        base.DisposeAction();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GetInstance<InputLocker>()?.RemoveGameCallbacks();
    }

    /// <summary>Starts the tutorial as soon as the board has its position on the screen.</summary>
    private void StartTutorial()
    {
        var lesson = _tutorial.Value.Copy(Windows.Node);
        lesson.Init(Windows);
        Bind<IBoardTutorial>(lesson);
    }

    private void BindBoard()
    {
        Bind(_kivoChessGameGUI);
        Bind(_boardView);
        Bind(_boardView.Camera);
        Bind(Node.Add<SleepController>());
        Bind(_tooltipsManager);

        // In the tutorial the player has to confirm moves, even if confirmations are switched off in the settings.
        var (profile, tutorial) = (Service<UserProfileManager>(), Service<TutorialDataProvider>());
        var confirm = new MoveConfirmProvider(() => profile.IsMoveConfirmActive || !tutorial.TutorialCompleted);
        var input = new GameInputManager(_kivoChessGameGUI, confirm);
        Bind(confirm);
        Bind(input);
        Bind<IGameInputState>(input);
        Service<InputLocker>().InitGame(input.Block, input.Unblock);

        _boardView.Init(_kivoChessGameGUI);
        Bind<IBoardMarks>(_boardView.Marks);
        Bind(_boardView.PieceMaker);
        BindLazy<IBoardAnimations>(() => Windows.GetController<GameScreenVc>()!.Animations);
    }

    /// <summary>
    /// After the popup for a video or a rating has closed, reports the screen below it as active again.
    /// </summary>
    private void OnWindowClosed(IWindowController window)
    {
        if (window.ScreenId is not ("rewarded_popup" or "rate_us"))
            return;
        var resolver = Service<WindowsManagersResolver>();
        resolver.SetActiveScreenToModule(resolver.PreviousRegisteredScreenId);
    }
}
