using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The strategy for ordinary matches and the tutorial.</summary>
public sealed class DefaultGameModeStrategy(
    GameProfileManager gameProfileManager,
    RateUsController rateUsController,
    Action? levelCompleted,
    List<AbstractWidgetController> widgetControllers,
    Func<NewModesType> newModesType
) : BaseGameModeStrategy(gameProfileManager, rateUsController, levelCompleted, widgetControllers)
{
    public override RateUsAnalytics.Placement GetPlacement() => RateUsAnalytics.Placement.core;

    /// <summary>Counts the match as won, except for the tutorial of players with challenges.</summary>
    public override void OnLevelCompleted(IGameData gameData)
    {
        LevelCompleted?.Invoke();
        if (gameData.GameMode != GameMode.Tutorial || newModesType() != NewModesType.Challenges)
            GameProfileManager.TotalSuccessLevels++;
        base.OnLevelCompleted(gameData);
    }
}
