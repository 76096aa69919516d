using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>On a manager that is followed: the back key reaches it only while its windows are those that the player sees.</summary>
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
    private sealed record Followed(WindowsManager Manager, TemplateBackButtonListener Listener, TouchGate Gate, DrawOrder? Order)
    {
        public bool HasWindow => Manager.Alive && Manager.GetTop() is not null;
    }

    private readonly List<Followed> _followed = [];     // the last one is on top
    private KivoUtils _kivoUtils = null!;
    private string _last = "";

    public string PreviousRegisteredScreenId { get; private set; } = "";

    /// <summary>Empty while the splash shows: nobody starts a game from there.</summary>
    public string LastRegisteredScreenId => _last == Constants.ScreenId.Splash ? "" : _last;

    public void Initialize(KivoUtils kivoUtils, IKivoAppController appController)
    {
        _kivoUtils = kivoUtils;
        appController.AppStateChanged += OnAppStateChanged;
    }

    /// <summary>To be called once for each manager, before it opens a window. It is forgotten when it is destroyed.</summary>
    public void Follow(WindowsManager manager)
    {
        _followed.RemoveAll(one => !one.Manager.Alive);
        if (_followed.Exists(one => one.Manager == manager)) return;
        var listener = manager.Node.Get<TemplateBackButtonListener>()
            ?? throw new InvalidOperationException($"{manager} needs a {nameof(TemplateBackButtonListener)}, or the back key would go two ways");
        Followed followed = new(manager, listener, manager.Node.Get<TouchGate>() ?? manager.Node.Add<TouchGate>(), manager.Canvas?.Order);
        _followed.Insert(0, followed);
        manager.OpenWindow += window => OnOpenWindow(followed, window);
        manager.WindowClosed += _ => OnWindowClosed(followed);
        if (ProjectContext.TryGetInstance<InputLocker>(out var locker)) locker!.Cover(manager);
    }

    public void SetActiveScreenToModule(string screenId)
    {
        _kivoUtils.SetActiveScreenToModule(screenId, true);
        (PreviousRegisteredScreenId, _last) = (_last, screenId);
    }

    void IFrameHook.OnFrame()
    {
        GuardTouches();
        if (World.Input.BackPressed) _followed.FindLast(one => one.HasWindow)?.Listener.BackClick?.Invoke();
    }

    private void OnOpenWindow(Followed followed, IWindowController window)
    {
        _followed.Remove(followed);
        LayOnTop(followed);
        _followed.Add(followed);
        GuardTouches();
        Report(window);
    }

    /// <summary>A window that still appears lets touches through. Within one manager that does no harm; those of others would take them.</summary>
    private void GuardTouches()
    {
        var isCovered = false;
        for (var i = _followed.Count - 1; i >= 0; i--)
        {
            if (!_followed[i].Manager.Alive) continue;
            _followed[i].Gate.Enabled = !isCovered;
            isCovered |= _followed[i].Manager.IsMoving;
        }
    }

    /// <summary>The last window of one manager gives way to those of another, which nobody opens: they have been there all the time.</summary>
    private void OnWindowClosed(Followed followed)
    {
        if (_followed[^1] != followed || followed.HasWindow) return;
        if (_followed.FindLast(one => one.HasWindow) is not { } next) return;
        _followed.Remove(next);
        _followed.Add(next);
        Report(next.Manager.GetTop()!);
    }

    private void Report(IWindowController window)
    {
        SetActiveScreenToModule(window.ScreenId);
        if (window.IsStatusBar && _kivoUtils.StatusBar != window.StatusBar) _kivoUtils.StatusBar = window.StatusBar;
    }

    /// <summary>A manager that is alone lies where its template says, for instance below the board's messages.</summary>
    private void LayOnTop(Followed followed)
    {
        if (followed.Manager.Canvas is not { } canvas) return;
        var highest = followed.Order;
        foreach (var other in _followed)
        {
            if (!other.HasWindow) continue;
            var order = other.Manager.Canvas?.Order ?? default;
            if (highest is not { } so || order.Layer > so.Layer || (order.Layer == so.Layer && order.Order >= so.Order)) highest = order with { Order = order.Order + 1 };
        }
        canvas.Order = highest;
    }

    private void OnAppStateChanged(KivoAppState state)
    {
        if (state == KivoAppState.foreground) _kivoUtils.SetActiveScreenToModule(_last, true);
    }
}
