using System.Globalization;
using KivoChess.Core;
using KivoChess.DailyChallenge;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Starts levels for the daily challenge, and closes the game's own windows when it opens the calendar.
/// </summary>
public sealed class DailyChallengeAppStateSender(
    IKivoAppController appController,
    KivoZendesk helpDesk,
    GameModeController gameModes,
    UserProfileManager userProfile,
    DailyChallengeController controller
) : IDailyChallengeAppStateSender
{
    public event LevelStartedDelegate? LevelStarted;
    public event LevelProgressChanged? LevelProgressChanged;
    public event LevelCompleteDelegate? LevelComplete;
    public event LevelLoseDelegate? LevelFailed;
    public event Action<bool>? AppPopupStateChanged;
    public event Action? CloseDailyUI;

    public int SessionNumber => appController.SessionNumber;
    public bool IsSound => userProfile.IsSound;
    public string? UserLevel => null;
    public string? LevelId => null;

    /// <summary>The button with which the last level was started.</summary>
    public PlayClickSource PlayClickSource { get; private set; }

    /// <summary>
    /// Whether the player has started the level in the menu, and therefore returns there afterwards. Further tries at
    /// the same level do not change this.
    /// </summary>
    public bool IsLevelFromMenu { get; private set; }

    public AwardsAdapterChallenges? AwardsAdapterChallenges { get; set; }

    private static WindowsManager? Windows => ProjectContext.GetInstance<WindowsManager>();

    public void RequestLevelStart(DateTime date, float progress, PlayClickSource source, bool isLocal)
    {
        PlayClickSource = source;
        IsLevelFromMenu = source == PlayClickSource.banner;
        if (TemplateDcLevel.Find(date, controller) is { } level)
            Start(date, progress, level);
        else
            ReportMissingLevel(date, source);
    }

    /// <summary>Starts a lost level again with the same position, even if its pack has changed.</summary>
    public void RestartLevel(DailyChallengeGameData lost)
    {
        PlayClickSource = PlayClickSource.lose_screen;
        Start(lost.Date, lost.LevelProgress, lost.Level);
    }

    public void RequestLevelStartError(
        DateTime date,
        DailyChallengeKivoPopupData popupData,
        IFallbackData data,
        IWindowsManager windowsManager
    )
    {
        var popup = popupData.Popup;
        popup.Button1Data.ButtonClick = popup.BackButtonClick = () =>
        {
            windowsManager.Back();
            AppPopupStateChanged?.Invoke(false);
        };
        popup
            .Button2Data
            ?.ButtonClick = () =>
            {
                windowsManager.Back();
                AppPopupStateChanged?.Invoke(false);
                helpDesk.ShowHelpCenter(0);
            };
        AppPopupStateChanged?.Invoke(true);
        windowsManager.Open<KivoPopupController, KivoPopupData>(popup, isPopup: true);
    }

    private void Start(DateTime date, float progress, TemplateDcLevel level)
    {
        var title = string.IsNullOrEmpty(level.Value)
            ? string.Create(CultureInfo.InvariantCulture, $"Dc level {date.Day}.{date.Month}.{date.Year}")
            : level.Value;
        gameModes.RequestGameStart(new DailyChallengeGameData(date, title, progress, level));
        CloseDailyUI?.Invoke();
    }

    /// <summary>
    /// Shows an error, because the pack of the month has no such day. Downloads the pack again, because the service may
    /// have corrected it.
    /// </summary>
    private void ReportMissingLevel(DateTime date, PlayClickSource source)
    {
        controller.ForceUpdateContentForMonth(date);
        var popup = DailyChallengeContext.Service<DailyChallengeResourceManager>().DefineErrorPopupData();
        DailyChallengeAnalytics.DailyChallengeNoContent(popup.Reason);
        RequestLevelStartError(
            date,
            popup,
            new PackageFallbackData(),
            source == PlayClickSource.calendar ? DailyChallengeContext.Service<WindowsManager>() : Windows!
        );
    }

    public void OnTabBarClick(TabBarButtonType button)
    {
        if (button == TabBarButtonType.Main)
            OnBackEscape();
    }

    public void OnBackEscape()
    {
        Service<SceneFade>().CrossFade();
        CloseDailyUI?.Invoke();
        if (SceneHelper.CurrentScene != ProjectScenes.Menu)
            SceneHelper.LoadSceneAsync(ProjectScenes.Menu);
        else
            Windows?.Open<MainMenuWindowController>();
    }

    public IReadOnlyList<TabBarButtonType> GetTabBarButtons() =>
        [TabBarButtonType.Main, TabBarButtonType.DailyChallenge];

    public void OnMonthProgressChanged(DateTime month, int completedDays) =>
        AwardsAdapterChallenges?.InvokeOnProgressChanged(month.Year, month.Month, completedDays);

    /// <summary>Does nothing, because the daily challenge adds the cup to the player's awards itself.</summary>
    public void OnCompletedMonth(DateTime month) { }

    public void CloseProjectUI() => Windows?.CloseAll();

    public void ShowLoadingScreen(Action onLoadingScreenClosed) =>
        Windows?.Open<LoadingScreen, Action?>(onLoadingScreenClosed, isPopup: true);

    public void CloseLoadingScreen() => Windows?.Close<LoadingScreen>();

    public void OnLevelStarted(DailyChallengeGameData level) =>
        LevelStarted?.Invoke(level.Date, level.LevelProgress, PlayClickSource);

    public void OnLevelProgressChanged(DailyChallengeGameData level) =>
        LevelProgressChanged?.Invoke(level.Date, level.LevelProgress);

    public void OnLevelCompleted(DailyChallengeGameData level) =>
        LevelComplete?.Invoke(level.Date, level.LevelProgress);

    public void OnLevelFailed(DailyChallengeGameData level) => LevelFailed?.Invoke(level.Date, level.LevelProgress);
}
