using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Puts a game scene together: its windows, the board, and the match that is played on it.</summary>
public sealed class GameSceneContext : SceneContext
{
    [Authored] private WindowsManager _windowsManager = null!;
    [Authored] private KivoChessGameGUI _kivoChessGameGUI = null!;
    [Authored] private BoardView _boardView = null!;
    [Authored] private FadeAnimation _fadeAnimation = null!;
    [Authored] private GameScreenTooltipsManager _tooltipsManager = null!;

    protected override void InitContainer()
    {
        _windowsManager.Initialize(Service<ILocalizationListener>());
        Bind(_windowsManager);
        Bind(_kivoChessGameGUI);
        Bind(_boardView);
        Bind(_boardView.Camera);
        Bind(_fadeAnimation);
        Bind(_tooltipsManager);

        var confirm = new MoveConfirmProvider(() => Service<UserProfileManager>().IsMoveConfirmActive || !Service<TutorialDataProvider>().TutorialCompleted);
        Bind(confirm);
        var input = new GameInputManager(_kivoChessGameGUI, confirm);
        Bind(input);
        Bind<IGameInputState>(input);
        Service<InputLocker>().InitGame(input);

        _boardView.Init(_kivoChessGameGUI);
        Bind<IBoardMarks>(_boardView.Marks);
        Bind(_boardView.Maker);
        BindLazy<IBoardAnimations>(() => _windowsManager.GetController<GameScreenVc>()!.Animations);
        var gameController = new GameController(_kivoChessGameGUI, _windowsManager);
        Bind(gameController);
        Bind<IRoundHost>(gameController);

        gameController.StartGame();
        _fadeAnimation.Init(_windowsManager);
        _tooltipsManager.Init(_kivoChessGameGUI, _windowsManager);
        _windowsManager.Open<GameScreenVc>();
    }

    protected override void OnDestroyed()
    {
        if (ProjectContext.TryGetInstance<GameController>(out var gameController)) gameController.Dispose();
        _fadeAnimation.Dispose();
        base.OnDestroyed();
    }

    private static T Service<T>() where T : class => ProjectContext.GetInstance<T>()!;
}
