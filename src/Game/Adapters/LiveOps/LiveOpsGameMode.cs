using KivoChess.LiveOps;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

public sealed class LiveOpsGameModeProvider(LiveOpsController controller, LiveOpsAppStateSender app)
    : GameModeProviderBase
{
    public override BaseGameModeStrategy ProvideMode() => new LiveOpsGameModeStrategy(controller, app);
}

/// <summary>
/// Reports the progress of an event's levels to the event, and returns the player to its screen afterwards.
/// </summary>
public sealed class LiveOpsGameModeStrategy(LiveOpsController controller, LiveOpsAppStateSender app)
    : BaseGameModeStrategy
{
    private LiveOpsGameData? _gameData;
    private LiveOpsScreenPlacement _previousScreen = LiveOpsScreenPlacement.GameScreen;

    public override RateUsAnalytics.Placement GetPlacement() => RateUsAnalytics.Placement.liveops;

    public override string GetLevelTitle() =>
        LocalizationControllerBase.Instance?.GetFilled(KivoChessLocalKeys.DynamicLevelKey, _gameData?.LevelNum) ?? "";

    public override void OnLevelStarted(IGameData gameData)
    {
        _gameData = (LiveOpsGameData)gameData;
        app.OnLevelStarted(_gameData);
    }

    public override void OnLevelProgressChanged(IGameData gameData) =>
        app.OnLevelProgressChanged((LiveOpsGameData)gameData);

    public override void OnLevelCompleted(IGameData gameData)
    {
        _previousScreen = LiveOpsScreenPlacement.WinScreen;
        app.OnLevelCompleted((LiveOpsGameData)gameData);
        base.OnLevelCompleted(gameData);
    }

    public override void OnLevelFailed(IGameData gameData)
    {
        _previousScreen = LiveOpsScreenPlacement.LoseScreen;
        app.OnLevelFailed((LiveOpsGameData)gameData);
        base.OnLevelFailed(gameData);
    }

    public override void OnGameScreenBackClick(IGameData gameData)
    {
        _previousScreen = LiveOpsScreenPlacement.GameScreen;
        app.OnLevelProgressChanged((LiveOpsGameData)gameData);
    }

    /// <summary>
    /// Removes the button for another try at a lost level once the event has ended, because a win would still bring a
    /// medal.
    /// </summary>
    public override WinScreenConfig GetWinScreenConfig(
        WinScreenSettings result,
        Action nextLevelAction,
        Action menuAction
    ) =>
        controller.CurrentEvent?.FinishDate > LiveOpsTimeManager.Now
            ? base.GetWinScreenConfig(result, nextLevelAction, menuAction)
            : new(new WinScreenButtonConfig("win_screen_continue", IsTransparent: false, menuAction));

    /// <summary>Opens the event's screen, or the menu if the event no longer exists.</summary>
    public override void OpenMainScreen(WindowsManager windowsManager)
    {
        if (!controller.OpenLiveOpsEventScreen(_previousScreen))
            base.OpenMainScreen(windowsManager);
    }
}
