/*
 * Carries a daily level from its start to the screen that follows it. The provider hands out a
 * strategy, which casts the game data it receives to the daily type and passes start, progress,
 * win and loss on to the app-state sender, whose events announce them. The strategy remembers the
 * started level and whether the player left through the back button; OpenMainScreen combines both
 * with the state of the sender and the controller to pick the calendar or the menu.
 */
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The daily level that is being played.</summary>
public sealed class DailyChallengeGameData(DateTime date, string title, float progress, TemplateDcLevel level)
    : IGameData
{
    public DateTime Date => date;
    public string LevelTitle => title;
    public TemplateDcLevel Level => level;
    public float LevelProgress { get; set; } = progress;
    public float LevelTime1S { get; set; }
    public GameMode GameMode { get; set; } = GameMode.DailyChallenge;
    public GameConfiguration? GameConfiguration { get; set; }
    /// <summary>
    /// The slot holds the year and month as one number and the day as another: 5 July 2024 gives
    /// 202407 and 5, so two different dates never get the same pair.
    /// </summary>
    public LevelRules Rules { get; } =
        level.RulesFor(new(GameMode.DailyChallenge, date.Year * 100 + date.Month, date.Day));
}

public sealed class DailyChallengeGameModeProvider(
    DailyChallengeController controller,
    DailyChallengeAppStateSender app
) : GameModeProviderBase
{
    public override BaseGameModeStrategy ProvideMode() => new DailyChallengeGameModeStrategy(controller, app);
}

/// <summary>
/// Opens the result screens of daily levels. Afterwards the player returns to the screen where the level was started:
/// the calendar or the menu.
/// </summary>
public sealed class DailyChallengeGameModeStrategy(
    DailyChallengeController controller,
    DailyChallengeAppStateSender app
) : BaseGameModeStrategy
{
    private const float SecondsBeforeRatingQuestion = 2;

    private DailyChallengeGameData? _gameData;
    private bool _isBackFromGameScreen;

    public override RateUsAnalytics.Placement GetPlacement() => RateUsAnalytics.Placement.dc;

    public override string GetLevelTitle()
    {
        // The title can be a localization key or plain text. If the lookup gives null or an empty
        // text, the title itself is returned, or an empty string before a level has started.
        var text = LocalizationControllerBase.Instance?.GetValueByKey(_gameData?.LevelTitle);
        return string.IsNullOrEmpty(text) ? _gameData?.LevelTitle ?? "" : text;
    }

    public override void OnLevelStarted(IGameData gameData)
    {
        _gameData = (DailyChallengeGameData)gameData;
        app.OnLevelStarted(_gameData);
    }

    public override void OnLevelProgressChanged(IGameData gameData) =>
        app.OnLevelProgressChanged((DailyChallengeGameData)gameData);

    public override void OnLevelCompleted(IGameData gameData)
    {
        app.OnLevelCompleted((DailyChallengeGameData)gameData);
        base.OnLevelCompleted(gameData);
    }

    /// <summary>
    /// Also reports the progress, so that the calendar removes the day's progress ring before the result is shown.
    /// </summary>
    public override void OnLevelFailed(IGameData gameData)
    {
        var level = (DailyChallengeGameData)gameData;
        app.OnLevelProgressChanged(level);
        app.OnLevelFailed(level);
        base.OnLevelFailed(gameData);
    }

    public override void OpenWinScreen(IWindowsManager windowsManager, IGameData gameData, KivoChessGameResult result)
    {
        _isBackFromGameScreen = false;
        var date = ((DailyChallengeGameData)gameData).Date;
        // Without custom pictures the screen opens at once; otherwise it opens only when the
        // provider calls Open back, which also accepts null as the picture.
        if (!controller.UseCustomImageForDays)
            Open(null);
        else
            DailyChallengeContext.Service<IDailyChallengeLevelPreviewProvider>().GetWinScreenLevelPreview(date, Open);

        void Open(Picture? picture)
        {
            Service<SceneFade>().CrossFade();
            var result = windowsManager.Open<DailyChallengeWinScreen, DailyChallengeGameResultScreenSettings>(
                new(date, OpenCalendarWindow, GetWidgetList(), picture)
            );
            Deferred.DoInSeconds(
                SecondsBeforeRatingQuestion,
                () => AskForRating(windowsManager, result),
                result as Component
            );
        }
    }

    public override void OpenLoseScreen(IWindowsManager windowsManager, IGameData gameData, KivoChessGameResult result)
    {
        _isBackFromGameScreen = false;
        var level = (DailyChallengeGameData)gameData;
        Service<SceneFade>().CrossFade();
        windowsManager.Open<DailyChallengeLoseScreen, DailyChallengeGameResultScreenSettings>(
            new(level.Date, OpenCalendarWindow, GetWidgetList()) { OnRestart = () => app.RestartLevel(level) }
        );
    }

    /// <summary>
    /// The flag lasts until the next OpenMainScreen or result screen resets it, so that leaving one
    /// level does not affect where a later one returns.
    /// </summary>
    public override void OnGameScreenBackClick(IGameData gameData)
    {
        _isBackFromGameScreen = true;
        app.OnLevelProgressChanged((DailyChallengeGameData)gameData);
    }

    public override void OpenMainScreen(WindowsManager windowsManager)
    {
        // Both values are read before the flag is reset, because the choice below needs them. A
        // level started from the menu leads back to the menu. One left through the back button
        // leads to the calendar on its own day, even if the placement is still win_screen. Without
        // leaving, win_screen leads to the menu, and any other placement opens the calendar with
        // the selected month reset.
        var (wasLeft, from) = (_isBackFromGameScreen, controller.ActualPlacement);
        _isBackFromGameScreen = false;
        var isFromCalendar = (from != ShowCalendarPlacement.win_screen || wasLeft) && !app.IsLevelFromMenu;
        if (!isFromCalendar)
            base.OpenMainScreen(windowsManager);
        else if (wasLeft && _gameData is { Date: var day })
            controller.OpenCalendar(ShowCalendarPlacement.game_screen, day);
        else
            controller.OpenCalendar(ShowCalendarPlacement.start_screen, resetSelectedMonth: true);
    }

    /// <summary>Asks for a rating, unless the player has already left the result screen.</summary>
    private void AskForRating(IWindowsManager windowsManager, IWindowController? result)
    {
        if (windowsManager.GetTop() == result)
            RateUsController.ShowRateDialog(GetPlacement());
    }

    private void OpenCalendarWindow(System.Numerics.Vector2[] starCorners)
    {
        Service<SceneFade>().CrossFade();
        controller.OpenCalendar(starCorners, ShowCalendarPlacement.win_screen);
    }
}
