namespace KivoChess.LiveOps;

public delegate void PopupStateChanged(bool opened);

public enum LiveOpsAlertPopupType { NoInternet = 0, NoDiskSpace = 1, SomethingWrong = 2 }

/// <summary>The game's own screens, as far as events need them.</summary>
public interface ILiveOpsUiAdapter
{
    /// <summary>The game wants the place of the event's windows, for a level that begins.</summary>
    event Action? HideLiveOpsUi;

    /// <summary>A popup of the game stands above the event's screen, or has gone.</summary>
    event PopupStateChanged? AppPopupStateChanged;

    /// <param name="leaveEvent">Closes the windows of the event. To be called before the start screen opens.</param>
    void OpenStartScreen(Action leaveEvent);
    void CloseStartScreen();

    /// <summary>Until the event is ready.</summary>
    void OpenLoadingScreen();

    /// <summary>Everything of the current event is there. Whoever waits behind the loading screen can be led to it.</summary>
    void ReadyToShowEvent();
    void OpenAlertPopup(LiveOpsAlertPopupType type);
}
