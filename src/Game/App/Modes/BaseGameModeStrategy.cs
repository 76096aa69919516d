using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Defines what happens with the results of a game mode, and which screens it opens. A feature derives its own strategy, and creates it in a
/// <see cref="GameModeProviderBase"/> that it registers with the <see cref="GameModeController"/>.
/// </summary>
/// <param name="widgetControllers">Templates of the blocks that are shown below results.</param>
public abstract class BaseGameModeStrategy(
    GameProfileManager gameProfileManager, RateUsController rateUsController, Action? levelCompleted, List<AbstractWidgetController> widgetControllers)
{
    /// <summary>Uses the blocks that features have added to <see cref="ResultBlocks"/>.</summary>
    protected BaseGameModeStrategy() : this(Service<GameProfileManager>(), Service<RateUsController>(), null, Service<ResultBlocks>()) { }

    protected GameProfileManager GameProfileManager => gameProfileManager;
    protected RateUsController RateUsController => rateUsController;
    protected Action? LevelCompleted => levelCompleted;

    /// <summary>Returns the name under which analytics reports the question about ratings.</summary>
    public abstract RateUsAnalytics.Placement GetPlacement();

    /// <summary>Called when a level has started or is continued.</summary>
    public virtual void OnLevelStarted(IGameData gameData) { }

    /// <summary>Called after each move. Progress that is saved here is not lost if the game is killed.</summary>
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

    /// <summary>Opens the result screen after a won match or level, or a drawn match. The tutorial has no blocks below its result.</summary>
    public virtual void OpenWinScreen(IWindowsManager windowsManager, IGameData gameData, KivoChessGameResult result) =>
        windowsManager.Open<WinScreenController, WinScreenSettings>(new(
            gameData.GameMode is GameMode.DailyChallenge or GameMode.LiveOps ? gameData.GameMode : GameMode.Default,
            result.Game.IsTutorial ? [] : GetWidgetList(), result.Match, result.FinishType, result.Winner, NeedAnimation: true, result.UnlockedDifficulty,
            result.Match.Level is not null || Service<NewModesLevelsProvider>().IsNewLevelsFlow, result.Game.IsTutorial));

    /// <summary>
    /// Opens the result screen after a lost match, and after a feature's level that was lost or drawn. By default this is the same screen.
    /// </summary>
    public virtual void OpenLoseScreen(IWindowsManager windowsManager, IGameData gameData, KivoChessGameResult result) =>
        OpenWinScreen(windowsManager, gameData, result);

    /// <summary>
    /// Returns the buttons of the result screen. A match leads to the next match. A feature's level leads back to the feature, and can be repeated if
    /// it was lost.
    /// </summary>
    /// <param name="nextLevelAction">Starts the next match, or the same level again.</param>
    /// <param name="menuAction">Returns to the menu scene; see <see cref="OpenMainScreen"/>.</param>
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

    /// <summary>Opens the first screen of the menu scene after a game of this mode.</summary>
    public virtual void OpenMainScreen(WindowsManager windowsManager) => windowsManager.Open<MainMenuWindowController>();

    /// <summary>Called when the player has left an unfinished level. The level is already saved.</summary>
    public virtual void OnGameScreenBackClick(IGameData gameData) { }

    /// <summary>Returns the text that the game screen shows in place of "First to 5". If it is empty, the screen keeps its own text.</summary>
    public virtual string GetLevelTitle() => "";
    public virtual List<AbstractWidgetController> GetWidgetList() => widgetControllers;

    public void OnGameSuccess(IGameData gameData) => gameProfileManager.OnGameSuccess();
    public void OnGameFailed(IGameData gameData) => gameProfileManager.OnGameFailed();
}
