namespace KivoChess.LiveOps;

public delegate void PopupStateChanged(bool opened);

public enum LiveOpsAlertPopupType
{
    NoInternet = 0,
    NoDiskSpace = 1,
    SomethingWrong = 2,
}

/// <summary>Gives the events access to the game's own screens.</summary>
public interface ILiveOpsUiAdapter
{
    /// <summary>Raised when a level starts and the event's window has to close.</summary>
    event Action? HideLiveOpsUi;

    /// <summary>Raised when a popup of the game has opened above the event's screen, or has closed.</summary>
    event PopupStateChanged? AppPopupStateChanged;

    /// <param name="leaveEvent">
    /// Closes the windows of the event. Has to be called before the start screen opens.
    /// </param>
    void OpenStartScreen(Action leaveEvent);
    void CloseStartScreen();

    /// <summary>Opens a screen that is shown until the event is ready.</summary>
    void OpenLoadingScreen();

    /// <summary>Called when the current event is completely loaded. Opens it if the loading screen is shown.</summary>
    void ReadyToShowEvent();
    void OpenAlertPopup(LiveOpsAlertPopupType type);
}
