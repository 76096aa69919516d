using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

public delegate void LevelStartedDelegate(DateTime date, float progress, PlayClickSource source);
public delegate void LevelProgressChanged(DateTime date, float progress);
public delegate void LevelCompleteDelegate(DateTime date, float progress);
public delegate void LevelLoseDelegate(DateTime date, float progress);

/// <summary>The app, as the daily challenge sees it: it plays the levels and owns the screens around the calendar.</summary>
public interface IDailyChallengeAppStateSender
{
    event LevelStartedDelegate? LevelStarted;
    event LevelProgressChanged? LevelProgressChanged;
    event LevelCompleteDelegate? LevelComplete;
    event LevelLoseDelegate? LevelFailed;

    /// <summary>The app covers the calendar with a message of its own (true), or has taken it away.</summary>
    event Action<bool>? AppPopupStateChanged;

    /// <summary>The calendar and all that belongs to it has to go.</summary>
    event Action? CloseDailyUI;

    int SessionNumber { get; }
    bool IsSound { get; }

    /// <summary>For reports; an app without levels of its own has neither.</summary>
    string? UserLevel { get; }
    string? LevelId { get; }

    /// <param name="isLocal">The months came with the app.</param>
    void RequestLevelStart(DateTime date, float progress, PlayClickSource source, bool isLocal);

    /// <summary>Tells the player why a day cannot be played.</summary>
    void RequestLevelStartError(DateTime date, DailyChallengeKivoPopupData popupData, IFallbackData data, IWindowsManager windowsManager);

    void OnTabBarClick(TabBarButtonType button);
    void OnBackEscape();
    void OnMonthProgressChanged(DateTime month, int completedDays);
    void OnCompletedMonth(DateTime month);

    /// <summary>The tabs below the calendar.</summary>
    IReadOnlyList<TabBarButtonType> GetTabBarButtons();

    /// <summary>The calendar has come, and the app's own windows make room.</summary>
    void CloseProjectUI();

    void ShowLoadingScreen(Action onLoadingScreenClosed);
    void CloseLoadingScreen();
}
