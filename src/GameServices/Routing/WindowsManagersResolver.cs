using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>Gets the back key for a registered manager, but only while the player sees its windows.</summary>
public sealed class TemplateBackButtonListener : Component, IBackButtonListener
{
    public Action? BackClick { get; set; }
}

/// <summary>
/// Coordinates all window managers, those of the scene and of the features. The manager that opened the last window is on top and gets the back key,
/// and its screen is reported to the device.
/// </summary>
public sealed class WindowsManagersResolver : Component, IFrameHook
{
    private sealed record RegisteredManager(WindowsManager Manager, TemplateBackButtonListener Listener, TouchGate Gate, DrawOrder? Order)
    {
        public bool HasWindow => Manager.Alive && Manager.GetTop() is not null;
    }

    private readonly List<RegisteredManager> _managers = [];     // the last one is on top
    private KivoUtils _kivoUtils = null!;
    private string _lastScreenId = "";

    public string PreviousRegisteredScreenId { get; private set; } = "";

    /// <summary>Empty during the splash screen, because no game is started from there.</summary>
    public string LastRegisteredScreenId => _lastScreenId == Constants.ScreenId.Splash ? "" : _lastScreenId;

    public void Initialize(KivoUtils kivoUtils, IKivoAppController appController)
    {
        _kivoUtils = kivoUtils;
        appController.AppStateChanged += OnAppStateChanged;
    }

    /// <summary>Has to be called once for each manager, before it opens a window. A destroyed manager is removed.</summary>
    public void Register(WindowsManager manager)
    {
        _managers.RemoveAll(one => !one.Manager.Alive);
        if (_managers.Exists(one => one.Manager == manager)) return;
        var listener = manager.Node.Get<TemplateBackButtonListener>()
            ?? throw new InvalidOperationException($"{manager} needs a {nameof(TemplateBackButtonListener)}, because otherwise two listeners would get the back key");
        RegisteredManager registered = new(manager, listener, manager.Node.Get<TouchGate>() ?? manager.Node.Add<TouchGate>(), manager.Canvas?.Order);
        _managers.Insert(0, registered);
        manager.OpenWindow += window => OnOpenWindow(registered, window);
        manager.WindowClosed += _ => OnWindowClosed(registered);
        if (ProjectContext.TryGetInstance<InputLocker>(out var locker)) locker!.ApplyTo(manager);
    }

    public void SetActiveScreenToModule(string screenId)
    {
        _kivoUtils.SetActiveScreenToModule(screenId, true);
        (PreviousRegisteredScreenId, _lastScreenId) = (_lastScreenId, screenId);
    }

    void IFrameHook.OnFrame()
    {
        UpdateTouchGates();
        if (World.Input.BackPressed) _managers.FindLast(one => one.HasWindow)?.Listener.BackClick?.Invoke();
    }

    private void OnOpenWindow(RegisteredManager registered, IWindowController window)
    {
        _managers.Remove(registered);
        MoveToTop(registered);
        _managers.Add(registered);
        UpdateTouchGates();
        ReportScreen(window);
    }

    /// <summary>Blocks touches for all managers below one with an appearing window, because such a window lets touches through.</summary>
    private void UpdateTouchGates()
    {
        var isCovered = false;
        for (var i = _managers.Count - 1; i >= 0; i--)
        {
            if (!_managers[i].Manager.Alive) continue;
            _managers[i].Gate.Enabled = !isCovered;
            isCovered |= _managers[i].Manager.IsInTransition;
        }
    }

    /// <summary>
    /// When a manager has closed its last window, the manager below becomes the top one. Its windows are already open, so no other event reports
    /// them.
    /// </summary>
    private void OnWindowClosed(RegisteredManager registered)
    {
        if (_managers[^1] != registered || registered.HasWindow) return;
        if (_managers.FindLast(one => one.HasWindow) is not { } next) return;
        _managers.Remove(next);
        _managers.Add(next);
        ReportScreen(next.Manager.GetTop()!);
    }

    private void ReportScreen(IWindowController window)
    {
        SetActiveScreenToModule(window.ScreenId);
        if (window.IsStatusBar && _kivoUtils.StatusBar != window.StatusBar) _kivoUtils.StatusBar = window.StatusBar;
    }

    /// <summary>
    /// Moves a manager above all others with windows. If it is the only one, it keeps the order from its template, for example below the board's
    /// messages.
    /// </summary>
    private void MoveToTop(RegisteredManager registered)
    {
        if (registered.Manager.Canvas is not { } canvas) return;
        var highest = registered.Order;
        foreach (var other in _managers)
        {
            if (!other.HasWindow) continue;
            var order = other.Manager.Canvas?.Order ?? default;
            if (highest is not { } so || order.Layer > so.Layer || (order.Layer == so.Layer && order.Order >= so.Order)) highest = order with { Order = order.Order + 1 };
        }
        canvas.Order = highest;
    }

    private void OnAppStateChanged(KivoAppState state)
    {
        if (state == KivoAppState.foreground) _kivoUtils.SetActiveScreenToModule(_lastScreenId, true);
    }
}
