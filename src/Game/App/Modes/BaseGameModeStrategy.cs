using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// What one way of playing does with results, and which screens it opens. A feature derives its own, says what differs, and hands it out
/// through a <see cref="GameModeProviderBase"/>, which it registers with the <see cref="GameModeController"/>.
/// </summary>
/// <param name="widgetControllers">The blocks below its results.</param>
public abstract class BaseGameModeStrategy(
    GameProfileManager gameProfileManager, RateUsController rateUsController, Action? levelCompleted, List<AbstractWidgetController> widgetControllers)
{
    /// <summary>With the blocks that all features have put below results.</summary>
    protected BaseGameModeStrategy() : this(Service<GameProfileManager>(), Service<RateUsController>(), null, Service<ResultBlocks>()) { }

    protected GameProfileManager GameProfileManager => gameProfileManager;
    protected RateUsController RateUsController => rateUsController;
    protected Action? LevelCompleted => levelCompleted;

    /// <summary>Where reports say that the player was asked for a rating.</summary>
    public abstract RateUsAnalytics.Placement GetPlacement();

    /// <summary>The level stands on the board, new or gone on with.</summary>
    public virtual void OnLevelStarted(IGameData gameData) { }

    /// <summary>After each move. What is kept now is still there when the game is killed.</summary>
    public virtual void OnLevelProgressChanged(IGameData gameData) { }

    public virtual void OnLevelCompleted(IGameData gameData)
    {
        gameProfileManager.TotalFinishedLevels++;
        rateUsController.Controller.RegisterEvent(RateEventType.Success);
    }

    public virtual void OnLevelFailed(IGameData gameData)
    {
        gameProfileManager.TotalFinishedLevels++;
        rateUsController.Controller.RegisterEvent(RateEventType.Failure);
    }

    /// <summary>After a match that the player has won, or that ended in a draw. The lesson itself ends without blocks.</summary>
    public virtual void OpenWinScreen(IWindowsManager windowsManager, IGameData gameData, KivoChessGameResult result) =>
        windowsManager.Open<WinScreenController, WinScreenSettings>(new(
            gameData.GameMode is GameMode.DailyChallenge or GameMode.LiveOps ? gameData.GameMode : GameMode.Default,
            result.Game.IsTutorial ? [] : GetWidgetList(), result.Match, result.FinishType, result.Winner, NeedAnimation: true, result.UnlockedDifficulty,
            result.Match.Level is not null || Service<NewModesLevelsProvider>().IsNewLevelsFlow, result.Game.IsTutorial));

    /// <summary>Any other end of a feature's level, a draw too. One screen tells of both, unless the mode has another for those who lost.</summary>
    public virtual void OpenLoseScreen(IWindowsManager windowsManager, IGameData gameData, KivoChessGameResult result) =>
        OpenWinScreen(windowsManager, gameData, result);

    /// <summary>
    /// The buttons of the result screen: a match leads to a new one. A feature's level that was lost can be played again at once; one that
    /// was won leads back to where it came from.
    /// </summary>
    /// <param name="nextLevelAction">Goes on playing: the next match, or the same level again.</param>
    /// <param name="menuAction">Leads to <see cref="OpenMainScreen"/>.</param>
    public virtual WinScreenConfig GetWinScreenConfig(WinScreenSettings result, Action nextLevelAction, Action menuAction)
    {
        if (result.Match.Level is null)
        {
            return new(
                new(KivoChessLocalKeys.Finish.GetNewGameButtonKey(result.IsNewModes, result.IsLost), IsTransparent: false, nextLevelAction),
                new("win_screen_main", IsTransparent: true, menuAction));
        }
        var leave = new WinScreenButtonConfig("win_screen_continue", IsTransparent: !result.IsWon, menuAction);
        return result.IsWon ? new(leave) : new(new(KivoChessLocalKeys.RestartButtonKey, IsTransparent: false, nextLevelAction), leave);
    }

    /// <summary>The first screen of the menu scene after a game of this mode.</summary>
    public virtual void OpenMainScreen(WindowsManager windowsManager) => windowsManager.Open<MainMenuWindowController>();

    /// <summary>The player has left the level, which is saved.</summary>
    public virtual void OnGameScreenBackClick(IGameData gameData) { }

    /// <summary>Stands on the game screen where a match says "First to 5". Empty leaves that line as it is.</summary>
    public virtual string GetLevelTitle() => "";
    public virtual List<AbstractWidgetController> GetWidgetList() => widgetControllers;

    public void OnGameSuccess(IGameData gameData) => gameProfileManager.OnGameSuccess();
    public void OnGameFailed(IGameData gameData) => gameProfileManager.OnGameFailed();
}
