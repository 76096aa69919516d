using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>On a manager that is registered: the back key reaches it only while its windows are those that the player sees.</summary>
public sealed class TemplateBackButtonListener : Component, IBackButtonListener
{
    public Action? BackClick { get; set; }
}

/// <summary>
/// The one owner of all window managers, the scene's and those that features bring. Whichever opened a window last, and still
/// has one, lies on top, gets the back key, and is the screen that the device hears of.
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

    /// <summary>Empty while the splash shows: nobody starts a game from there.</summary>
    public string LastRegisteredScreenId => _lastScreenId == Constants.ScreenId.Splash ? "" : _lastScreenId;

    public void Initialize(KivoUtils kivoUtils, IKivoAppController appController)
    {
        _kivoUtils = kivoUtils;
        appController.AppStateChanged += OnAppStateChanged;
    }

    /// <summary>To be called once for each manager, before it opens a window. It is forgotten when it is destroyed.</summary>
    public void Register(WindowsManager manager)
    {
        _managers.RemoveAll(one => !one.Manager.Alive);
        if (_managers.Exists(one => one.Manager == manager)) return;
        var listener = manager.Node.Get<TemplateBackButtonListener>()
            ?? throw new InvalidOperationException($"{manager} needs a {nameof(TemplateBackButtonListener)}, or the back key would go two ways");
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

    /// <summary>A window that still appears lets touches through. Within one manager that does no harm; those of others would take them.</summary>
    private void UpdateTouchGates()
    {
        var isCovered = false;
        for (var i = _managers.Count - 1; i >= 0; i--)
        {
            if (!_managers[i].Manager.Alive) continue;
            _managers[i].Gate.Enabled = !isCovered;
            isCovered |= _managers[i].Manager.IsMoving;
        }
    }

    /// <summary>The last window of one manager gives way to those of another, which nobody opens: they have been there all the time.</summary>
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

    /// <summary>A manager that is alone lies where its template says, for instance below the board's messages.</summary>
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
