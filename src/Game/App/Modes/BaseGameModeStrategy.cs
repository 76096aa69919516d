using KivoChess.Core;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>What one way of playing does with results, and which screens it opens.</summary>
public abstract class BaseGameModeStrategy(
    GameProfileManager gameProfileManager, RateUsController rateUsController, Action? levelCompleted, List<AbstractWidgetController> widgetControllers)
{
    protected GameProfileManager GameProfileManager => gameProfileManager;
    protected RateUsController RateUsController => rateUsController;
    protected Action? LevelCompleted => levelCompleted;

    /// <summary>Where reports say that the player was asked for a rating.</summary>
    public abstract RateUsAnalytics.Placement GetPlacement();

    public virtual void OnLevelStarted(IGameData gameData) { }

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

    /// <summary>After a match that the player has won, or that ended in a draw.</summary>
    public virtual void OpenWinScreen(IWindowsManager windowsManager, IGameData gameData, KivoChessGameResult result) =>
        windowsManager.Open<WinScreenController, WinScreenSettings>(new(
            gameData.GameMode is GameMode.DailyChallenge or GameMode.LiveOps ? gameData.GameMode : GameMode.Default,
            GetWidgetList(), result.Match, result.FinishType, result.Winner, NeedAnimation: true, result.UnlockedDifficulty,
            ProjectContext.GetInstance<NewModesLevelsProvider>()!.IsNewLevelsFlow, result.Game.IsTutorial));

    /// <summary>One screen tells of both, unless the mode has another for those who lost.</summary>
    public virtual void OpenLoseScreen(IWindowsManager windowsManager, IGameData gameData, KivoChessGameResult result) =>
        OpenWinScreen(windowsManager, gameData, result);

    public virtual void OpenMainScreen(WindowsManager windowsManager) => windowsManager.Open<MainMenuWindowController>();
    public virtual void OnGameScreenBackClick(IGameData gameData) { }
    public virtual string GetLevelTitle() => "";
    public virtual List<AbstractWidgetController> GetWidgetList() => widgetControllers;

    public void OnGameSuccess(IGameData gameData) => gameProfileManager.OnGameSuccess();
    public void OnGameFailed(IGameData gameData) => gameProfileManager.OnGameFailed();
}

public sealed class DefaultGameModeStrategy(
    GameProfileManager gameProfileManager, RateUsController rateUsController, Action? levelCompleted, List<AbstractWidgetController> widgetControllers,
    Func<NewModesType> newModesType)
    : BaseGameModeStrategy(gameProfileManager, rateUsController, levelCompleted, widgetControllers)
{
    public override RateUsAnalytics.Placement GetPlacement() => RateUsAnalytics.Placement.core;

    /// <summary>The lesson is no success where it ends in a challenge.</summary>
    public override void OnLevelCompleted(IGameData gameData)
    {
        LevelCompleted?.Invoke();
        if (gameData.GameMode != GameMode.Tutorial || newModesType() != NewModesType.Challenges) GameProfileManager.TotalSuccessLevels++;
        base.OnLevelCompleted(gameData);
    }
}
