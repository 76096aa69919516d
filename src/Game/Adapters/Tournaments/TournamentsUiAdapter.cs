/*
 * Carries popup requests from the tournaments to the start screen. A request sets a flag and
 * invokes the start screen's callback; the start screen can then ask whether a popup is wanted,
 * have it shown, and be told when it closes. Independently of this, closed windows are matched by
 * screen id to raise OnTournamentsClose.
 */
using KivoChess.Core;
using KivoChess.Tournaments;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Opens the tournaments' windows with the window manager of the current scene. Popups wait until the player is in the
/// menu.
/// </summary>
public sealed class TournamentsUiAdapter : ITournamentsUiAdapter, IStartScreenPopupProvider
{
    private static readonly string[] _tournamentScreenIds = ["tournaments_leaderboards", "tournaments_calibration"];

    private readonly TournamentsController _controller;
    private bool _isRequested;

    public TournamentsUiAdapter(TournamentsController controller)
    {
        _controller = controller;
        // The event is static, so this subscription does not depend on which window manager is
        // current.
        WindowsManager.WindowClosedStatic += (window, _) =>
        {
            if (_tournamentScreenIds.Contains(window.ScreenId))
                OnTournamentsClose?.Invoke();
        };
    }

    public event Action? OnTournamentsClose;

    public Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }

    public IWindowsManager? GetWindowsManager() => ProjectContext.GetInstance<WindowsManager>();

    public void RequestShowPopUp()
    {
        // Set before the callback, which may be null; the request then stays visible through
        // IsNeedToShowPopup until it is cancelled.
        _isRequested = true;
        RequestToShowPopup?.Invoke(this);
    }

    public void CancelRequestShowPopup() => _isRequested = false;

    bool IStartScreenPopupProvider.IsNeedToShowPopup() => _isRequested;

    bool IStartScreenPopupProvider.ShowPopup(Action? onClose)
    {
        // The order matters: the controller opens the popup first, and only then is the top window
        // the one to watch. After false, onClose is not called.
        if (
            GetWindowsManager() is not { } windows
            || !_controller.TryShowPendingPopUp()
            || windows.GetTop() is not { } popup
        )
            return false;
        windows.WindowClosed += OnWindowClosed;
        return true;

        void OnWindowClosed(IWindowController window)
        {
            // Other windows may close while the popup is open. Only the popup's own closing
            // counts, and the handler then removes itself, so onClose runs once at most.
            if (window != popup)
                return;
            windows.WindowClosed -= OnWindowClosed;
            onClose?.Invoke();
        }
    }
}
