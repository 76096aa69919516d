using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Ordinary matches, and the lesson.</summary>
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
