using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>Receives the back key for a window manager, but only while the player sees its windows.</summary>
public sealed class TemplateBackButtonListener : Component, IBackButtonListener
{
    public Action? BackClick { get; set; }
}

/// <summary>
/// Coordinates all window managers. The manager that opened the last window is on top and gets the back key. The name
/// of its screen is passed to the device for reports.
/// </summary>
public sealed class WindowsManagersResolver : Component, IFrameHook
{
    private sealed record RegisteredManager(
        WindowsManager Manager,
        TemplateBackButtonListener Listener,
        TouchGate Gate,
        DrawOrder? Order
    )
    {
        public bool HasWindow => Manager.Alive && Manager.GetTop() is not null;
    }

    private readonly List<RegisteredManager> _managers = []; // the last manager in the list is on top
    private KivoUtils _kivoUtils = null!;
    private string _lastScreenId = "";

    public string PreviousRegisteredScreenId { get; private set; } = "";

    /// <summary>
    /// Name of the screen that was opened last, for reports about where something was started. Empty during the splash
    /// screen, because nothing is started there.
    /// </summary>
    public string LastRegisteredScreenId => _lastScreenId == Constants.ScreenId.Splash ? "" : _lastScreenId;

    public void Initialize(KivoUtils kivoUtils, IKivoAppController appController)
    {
        _kivoUtils = kivoUtils;
        appController.AppStateChanged += OnAppStateChanged;
    }

    /// <summary>Adds a window manager. Has to be called once for each manager, before it opens a window.</summary>
    public void Register(WindowsManager manager)
    {
        _managers.RemoveAll(one => !one.Manager.Alive);
        if (_managers.Exists(one => one.Manager == manager))
            return;
        var listener = manager.Node.Get<TemplateBackButtonListener>()
            ?? throw new InvalidOperationException(
                $"{manager} needs a {nameof(TemplateBackButtonListener)}, "
                    + "because otherwise two listeners would get the back key"
            );
        RegisteredManager registered = new(
            manager,
            listener,
            manager.Node.Get<TouchGate>() ?? manager.Node.Add<TouchGate>(),
            manager.Canvas?.Order
        );
        _managers.Insert(0, registered);
        manager.OpenWindow += window => OnOpenWindow(registered, window);
        manager.WindowClosed += _ => OnWindowClosed(registered);
        if (ProjectContext.TryGetInstance<InputLocker>(out var locker))
            locker!.ApplyTo(manager);
    }

    public void SetActiveScreenToModule(string screenId)
    {
        _kivoUtils.SetActiveScreenToModule(screenId, true);
        PreviousRegisteredScreenId = _lastScreenId;
        _lastScreenId = screenId;
    }

    void IFrameHook.OnFrame()
    {
        UpdateTouchGates();
        if (World.Input.BackPressed)
            _managers.FindLast(one => one.HasWindow)?.Listener.BackClick?.Invoke();
    }

    private void OnOpenWindow(RegisteredManager registered, IWindowController window)
    {
        _managers.Remove(registered);
        MoveToTop(registered);
        _managers.Add(registered);
        UpdateTouchGates();
        ReportScreen(window);
    }

    /// <summary>
    /// Blocks touches for all managers below one whose window is still appearing, because touches would pass through
    /// that window.
    /// </summary>
    private void UpdateTouchGates()
    {
        var isCovered = false;
        for (var i = _managers.Count - 1; i >= 0; i--)
        {
            if (!_managers[i].Manager.Alive)
                continue;
            _managers[i].Gate.Enabled = !isCovered;
            isCovered |= _managers[i].Manager.IsInTransition;
        }
    }

    /// <summary>
    /// Called when a manager has closed a window. If it was the last one, the next manager with an open window becomes
    /// the top one. Its screen is reported here, because no window is opened.
    /// </summary>
    private void OnWindowClosed(RegisteredManager registered)
    {
        if (_managers[^1] != registered || registered.HasWindow)
            return;
        if (_managers.FindLast(one => one.HasWindow) is not { } next)
            return;
        _managers.Remove(next);
        _managers.Add(next);
        ReportScreen(next.Manager.GetTop()!);
    }

    private void ReportScreen(IWindowController window)
    {
        SetActiveScreenToModule(window.ScreenId);
        if (window.IsStatusBar && _kivoUtils.StatusBar != window.StatusBar)
            _kivoUtils.StatusBar = window.StatusBar;
    }

    /// <summary>
    /// Draws a manager's windows above those of all others. If no other manager has windows, its original sorting order
    /// is used.
    /// </summary>
    private void MoveToTop(RegisteredManager registered)
    {
        if (registered.Manager.Canvas is not { } canvas)
            return;
        var highest = registered.Order;
        foreach (var other in _managers)
        {
            if (!other.HasWindow)
                continue;
            var order = other.Manager.Canvas?.Order ?? default;
            if (highest is not { } so || order.Layer > so.Layer || (order.Layer == so.Layer && order.Order >= so.Order))
                highest = order with { Order = order.Order + 1 };
        }
        canvas.Order = highest;
    }

    private void OnAppStateChanged(KivoAppState state)
    {
        if (state == KivoAppState.foreground)
            _kivoUtils.SetActiveScreenToModule(_lastScreenId, true);
    }
}
