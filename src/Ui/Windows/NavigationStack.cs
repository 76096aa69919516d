using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// The order of the open windows, and every change of it: who is shown, hidden, given input, and in which order.
/// A change may begin while an earlier one is still moving; what the earlier one has left to do then concerns only its own
/// windows. Input and the end of the transition belong to the window that is on top when they are due.
/// A window whose own code fails is logged and holds up nobody.
/// </summary>
public sealed partial class NavigationStack(IControllersFactory controllersFactory) : INavigationStack<IWindowController>
{
    private readonly List<NavigationObject> _list = [];
    private NavigationObject? _top;

    /// <summary>A window is still on its way to the top; going back has to wait.</summary>
    private bool _isTransition;

    /// <summary>The window on its way to the top has just been opened; else it comes back.</summary>
    private bool _isTopNew;

    /// <summary>What was asked of a window that still appeared, in order. It is done when the window has arrived.</summary>
    private readonly Queue<Action> _postponedActions = [];

    public WindowEventHandler? WindowClosed { get; set; }

    /// <summary>Windows that still disappear, with what comes after each.</summary>
    private readonly Dictionary<IWindowController, Action> _hideCallbacks = [];

    /// <summary>Told of the window that is on top after a close that had to wait.</summary>
    public Action<IWindowController>? PostponedCloseDone { get; init; }

    /// <summary>A window is on its way to the top and has no input yet.</summary>
    public bool IsInTransition => _isTransition;

    public IWindowController? GetTop() => _top?.Controller;
    public bool IsOpened<T>() where T : class, IWindowController => _list.Exists(entry => entry.Controller is T);
    public bool IsTopPopup() => _top is { IsPopup: true };

    /// <summary>Puts a window on top. Without a transition, the one below first disappears, unless this is a popup.</summary>
    public T? Push<T>(bool isPopup, IWindowTransition? transition) where T : class, IWindowController => (T?)Push(typeof(T), isPopup, transition);

    /// <inheritdoc cref="Push{T}(bool, IWindowTransition?)"/>
    public IWindowController? Push(Type type, bool isPopup, IWindowTransition? transition)
    {
        if (Find(type) is not { } controller) return null;
        // The top window would be both the one that goes and the one that comes, and end up hidden.
        if (_top?.Controller == controller && (isPopup || transition is not null)) return controller;
        Push(controller, isPopup, transition);
        return controller;
    }

    /// <summary>
    /// The same with a value, which a window that is on top already does not get. A popup does: it goes and comes again, so that
    /// a button of one message can lead to the next.
    /// </summary>
    public T? Push<T, TValue>(TValue value, bool isPopup, IWindowTransition? transition) where T : class, IWindowController
    {
        if (isPopup && _top is { IsPopup: true, Controller: T and IOpen<TValue> } top && !top.Controller.IsLost())
        {
            if (_isTransition) _postponedActions.Enqueue(() => ReopenPopup(top, value));
            else ReopenPopup(top, value);
            return (T)top.Controller;
        }
        if (Find(typeof(T)) is not T controller || _top?.Controller == controller) return GetTop() as T;
        if (controller is not IOpen<TValue> window) throw new InvalidOperationException("This window need to inherited from IOpen<T> class for open");
        window.Open(value);
        Push(controller, isPopup, transition);
        return controller;
    }

    /// <summary>
    /// Goes back one window. One that was just opened and is still appearing closes as soon as it is there, and the answer is
    /// null; while a window comes back, nothing happens.
    /// </summary>
    public IWindowController? Pop(IWindowTransition? transition, bool withOpenPrevious)
    {
        if (_isTransition)
        {
            if (_isTopNew) PostponeClose(_top, withOpenPrevious);
            return null;
        }
        while (withOpenPrevious && _top is not null && _list.Count > 1 && !_list[^2].CanBeShownAgain()) _list.RemoveAt(_list.Count - 2);
        if (_top is not { } old || _list.Count <= 1 || !withOpenPrevious)
        {
            CloseTop();
            return null;
        }
        _list.RemoveAt(_list.Count - 1);
        var next = _top = _list[^1];
        (_isTransition, _isTopNew) = (true, false);
        if (old.Controller == next.Controller && (old.IsPopup || transition is not null)) ShowOnTop(next, playAnimation: false);     // nothing to see
        else if (transition is null && old.IsPopup)
        {
            ShowWindowsBelowPopups();
            Show(next, playAnimation: false, null);
            if (old.View is { } leaving) leaving.Index = int.MaxValue;
            EnableBackground(next);
            HideWindow(old, playAnimation: true, () =>
            {
                OnWindowClosed(old);
                FinishTransition(next);
            });
        }
        else SwitchWindows(old, next, transition);
        return next.Controller;
    }

    public IWindowController? Pop(int count, IWindowTransition? transition)
    {
        if (count > _list.Count)
        {
            World.Current.Log.Error($"[NavigationStack] Pop with count error : count in list : {_list.Count}, count : {count}");
            return null;
        }
        if (count < 1 || _top is null) return GetTop();
        if (_list.Count == 1)
        {
            CloseTop();
            return null;
        }
        return BackTo(Math.Max(_list.Count - count - 1, 0), transition);
    }

    public T? BackToSelectedWindow<T>(IWindowTransition? transition) where T : class, IWindowController
    {
        if (_top is not { } top) return null;
        if (top.ControllerType.IsAssignableTo(typeof(T)))
        {
            World.Current.Log.Error("Attempt to return to the top window");
            if (transition is not null) return top.Controller as T;
            (_isTransition, _isTopNew) = (true, false);
            SwitchWindows(top, top, null);       // it goes and comes again
            return top.Controller as T;
        }
        var index = _list.FindLastIndex(entry => entry.ControllerType.IsAssignableTo(typeof(T)));
        if (index >= 0) return (T?)BackTo(index, transition);
        World.Current.Log.Error("No window in navigation stack");
        return null;
    }

    /// <summary>Closes the uppermost window of this type, or will do so when it has arrived. False if there is none, or if it is just coming back.</summary>
    public bool Close<T>(bool withOpenPrevious) where T : class, IWindowController
    {
        if (_list.Count == 0) return false;
        if (_top == _list[^1] && _top.ControllerType.IsAssignableTo(typeof(T)))
        {
            var closes = !_isTransition || _isTopNew;
            Pop(null, withOpenPrevious);
            return closes;
        }
        if (_list.FindLast(entry => entry.Controller is T) is not { } found) return false;
        CloseCoveredWindow(found);
        return true;
    }

    public void CloseAll()
    {
        foreach (var controller in ClearWindows())
        {
            if (_list.Exists(entry => entry.Controller == controller)) continue;     // who heard of a closed window has opened this one
            NavigationObject last = new(controllersFactory, controller, isPopup: false);
            HideWindow(last, playAnimation: false, null);
            OnWindowClosed(last);
        }
    }

    /// <summary>Forgets a window whose template goes. If it was just disappearing, the one that waits for that comes now.</summary>
    public void Unload(IWindowController? controller)
    {
        if (controller is null) return;
        var next = _hideCallbacks.GetValueOrDefault(controller);
        if (_top?.ControllerType == controller.GetType()) (_top, _isTransition) = (null, false);
        // By type, because an entry whose one-off window was unloaded could not get a new one.
        if (_list.RemoveAll(entry => entry.ControllerType == controller.GetType()) > 0) UnloadWindow(controller);
        next?.Invoke();
    }

    public void Unload()
    {
        foreach (var controller in ClearWindows()) UnloadWindow(controller);
    }

    /// <summary>The windows that were open, the top first. What still moves ends without a word about them.</summary>
    private IWindowController[] ClearWindows()
    {
        var open = _list.AsEnumerable().Reverse().Select(entry => entry.Controller).OfType<IWindowController>().Distinct().ToArray();
        foreach (var entry in _list) entry.Controller = null;
        _list.Clear();
        _postponedActions.Clear();
        (_top, _isTransition) = (null, false);
        return open;
    }

    private IWindowController? Find(Type type) =>
        _list.Find(entry => type.IsInstanceOfType(entry.Controller) && !entry.Controller.IsLost())?.Controller ?? controllersFactory.GetController(type);

    private void Push(IWindowController controller, bool isPopup, IWindowTransition? transition)
    {
        var old = _top;
        var next = _top = new(controllersFactory, controller, isPopup);
        _list.Add(next);
        (_isTransition, _isTopNew) = (true, true);
        if (old is null) ShowOnTop(next, playAnimation: transition is null);
        else if (transition is not null) SwitchWindows(old, next, transition);
        else if (isPopup)
        {
            HideWindow(old, playAnimation: false, null, beforePopup: true);
            ShowOnTop(next, playAnimation: true);
        }
        else
        {
            if (controller.GetView() is { } view) view.Index = 0;     // it waits below the one that is leaving
            SwitchWindows(old, next, null);
        }
    }

    /// <summary>Closes everything above the entry, the top last and visibly.</summary>
    private IWindowController BackTo(int index, IWindowTransition? transition)
    {
        var old = _top ?? _list[^1];
        var next = _list[index];
        var controller = next.GetCurrentOrNew();
        (_top, _isTransition, _isTopNew) = (next, true, false);
        var between = _list[(index + 1)..];
        _list.RemoveRange(index + 1, between.Count);
        for (var i = between.Count - 1; i >= 0; i--)
        {
            var entry = between[i];
            if (entry.Controller is null || entry.Controller == old.Controller || entry.Controller == next.Controller) continue;
            HideWindow(entry, playAnimation: false, null);
            OnWindowClosed(entry);
        }
        if (old.Controller == next.Controller && transition is not null) ShowOnTop(next, playAnimation: false);
        else SwitchWindows(old, next, transition);
        return controller;
    }
}
