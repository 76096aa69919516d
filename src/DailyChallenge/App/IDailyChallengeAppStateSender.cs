using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

public delegate void LevelStartedDelegate(DateTime date, float progress, PlayClickSource source);
public delegate void LevelProgressChanged(DateTime date, float progress);
public delegate void LevelCompleteDelegate(DateTime date, float progress);
public delegate void LevelLoseDelegate(DateTime date, float progress);

/// <summary>
/// Connects the daily challenge with the app, which plays the levels and has the screens around the calendar.
/// </summary>
public interface IDailyChallengeAppStateSender
{
    event LevelStartedDelegate? LevelStarted;
    event LevelProgressChanged? LevelProgressChanged;
    event LevelCompleteDelegate? LevelComplete;
    event LevelLoseDelegate? LevelFailed;

    /// <summary>
    /// Raised with true when the app covers the calendar with a message, and with false when that has closed.
    /// </summary>
    event Action<bool>? AppPopupStateChanged;

    /// <summary>Raised when the calendar and all its windows have to close.</summary>
    event Action? CloseDailyUI;

    int SessionNumber { get; }
    bool IsSound { get; }

    // Values for reports. Both are null if the app has no levels of its own.
    string? UserLevel { get; }
    string? LevelId { get; }

    /// <param name="isLocal">Whether the months are part of the app, and were not downloaded.</param>
    void RequestLevelStart(DateTime date, float progress, PlayClickSource source, bool isLocal);

    /// <summary>Explains to the player why a day cannot be played.</summary>
    void RequestLevelStartError(
        DateTime date,
        DailyChallengeKivoPopupData popupData,
        IFallbackData data,
        IWindowsManager windowsManager
    );

    void OnTabBarClick(TabBarButtonType button);
    void OnBackEscape();
    void OnMonthProgressChanged(DateTime month, int completedDays);
    void OnCompletedMonth(DateTime month);

    /// <summary>Returns the tabs below the calendar.</summary>
    IReadOnlyList<TabBarButtonType> GetTabBarButtons();

    /// <summary>Closes the app's own windows, because the calendar has opened.</summary>
    void CloseProjectUI();

    void ShowLoadingScreen(Action onLoadingScreenClosed);
    void CloseLoadingScreen();
}
