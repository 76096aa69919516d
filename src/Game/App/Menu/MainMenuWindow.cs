using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>New game, and Continue where a match was saved.</summary>
public sealed class MainMenuWindowController : AbstractWindowController<MainMenuWindowView>
{
    public override string ScreenId => Constants.ScreenId.MainScreen;

    protected override void OnInit() => _view.SetSaved(ProjectContext.GetInstance<MatchSaveProvider>()!.LoadMatch() is not null);

    /// <summary>There is nothing behind the menu: back leaves the app, which stays open.</summary>
    protected override void OnSubscribe()
    {
        _manager.OnEscape = static () => World.Current.Window.Minimise();
        _view.NewGame.Clicked += StartNewGame;
        _view.Continue.Clicked += Continue;
    }

    protected override void OnUnsubscribe()
    {
        _manager.OnEscape = null;
        _view.NewGame.Clicked -= StartNewGame;
        _view.Continue.Clicked -= Continue;
    }

    private void StartNewGame() => ProjectContext.GetInstance<StartNewModeGameCommand>()!.StartNewGame();

    private void Continue()
    {
        if (ProjectContext.GetInstance<MatchSaveProvider>()!.LoadMatch() is { } match)
            ProjectContext.GetInstance<GameModeController>()!.RequestGameStart(new DefaultGameData(match.GameMode));
    }
}

public sealed class MainMenuWindowView : AbstractWindowView
{
    [Authored] public Button NewGame { get; private set; } = null!;
    [Authored] public Button Continue { get; private set; } = null!;

    public void SetSaved(bool isSaved) => Continue.Node.Active = isSaved;

    protected override void OnUnsubscribe() { }
}
