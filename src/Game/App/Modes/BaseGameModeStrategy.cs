using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Decides what happens after a game of one mode, and which screens are opened. A feature derives its own strategy, and
/// creates it in a <see cref="GameModeProviderBase"/> that it registers with the <see cref="GameModeController"/>.
/// </summary>
/// <param name="widgetControllers">Templates of the features' panels that are shown below results.</param>
public abstract class BaseGameModeStrategy(
    GameProfileManager gameProfileManager,
    RateUsController rateUsController,
    Action? levelCompleted,
    List<AbstractWidgetController> widgetControllers
)
{
    /// <summary>Uses the panels that features have added to <see cref="ResultWidgetTemplates"/>.</summary>
    protected BaseGameModeStrategy()
        : this(Service<GameProfileManager>(), Service<RateUsController>(), null, Service<ResultWidgetTemplates>()) { }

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

    /// <summary>
    /// Opens the result screen after a won match or level, or a drawn match. After the tutorial, no features are shown
    /// below the result.
    /// </summary>
    public virtual void OpenWinScreen(IWindowsManager windowsManager, IGameData gameData, KivoChessGameResult result) =>
        windowsManager.Open<WinScreenController, WinScreenSettings>(
            new(
                gameData.GameMode is GameMode.DailyChallenge or GameMode.LiveOps ? gameData.GameMode : GameMode.Default,
                result.Game.IsTutorial ? [] : GetWidgetList(),
                result.Match,
                result.FinishType,
                result.Winner,
                NeedAnimation: true,
                result.UnlockedDifficulty,
                result.Match.Level is not null || Service<NewModesLevelsProvider>().IsNewLevelsFlow,
                result.Game.IsTutorial
            )
        );

    /// <summary>
    /// Opens the result screen after a lost match. Also used for a drawn level of a feature, such as the daily
    /// challenge, because only a win completes it.
    /// </summary>
    public virtual void OpenLoseScreen(
        IWindowsManager windowsManager,
        IGameData gameData,
        KivoChessGameResult result
    ) => OpenWinScreen(windowsManager, gameData, result);

    /// <summary>
    /// Returns the buttons of the result screen. After a match, the player can start the next one. After a level of a
    /// feature, the player returns to the feature, or tries again if the level was lost.
    /// </summary>
    /// <param name="nextLevelAction">Starts the next match, or the same level again.</param>
    /// <param name="menuAction">Returns to the menu scene; see <see cref="OpenMainScreen"/>.</param>
    public virtual WinScreenConfig GetWinScreenConfig(
        WinScreenSettings result,
        Action nextLevelAction,
        Action menuAction
    )
    {
        if (result.Match.Level is null)
        {
            return new(
                new(
                    KivoChessLocalKeys.Finish.GetNewGameButtonKey(result.IsNewModes, result.IsLost),
                    IsTransparent: false,
                    nextLevelAction
                ),
                new("win_screen_main", IsTransparent: true, menuAction)
            );
        }
        var leave = new WinScreenButtonConfig("win_screen_continue", IsTransparent: !result.IsWon, menuAction);
        return result.IsWon
            ? new(leave)
            : new(new(KivoChessLocalKeys.RestartButtonKey, IsTransparent: false, nextLevelAction), leave);
    }

    /// <summary>Opens the first screen of the menu scene after a game of this mode.</summary>
    public virtual void OpenMainScreen(WindowsManager windowsManager) =>
        windowsManager.Open<MainMenuWindowController>();

    /// <summary>Called when the player has left an unfinished level. The level is already saved.</summary>
    public virtual void OnGameScreenBackClick(IGameData gameData) { }

    /// <summary>
    /// Returns the text that the game screen shows in place of "First to 5". If it is empty, the screen keeps its own
    /// text.
    /// </summary>
    public virtual string GetLevelTitle() => "";

    public virtual List<AbstractWidgetController> GetWidgetList() => widgetControllers;

    public void OnGameSuccess(IGameData gameData) => gameProfileManager.OnGameSuccess();

    public void OnGameFailed(IGameData gameData) => gameProfileManager.OnGameFailed();
}
