using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Keeps the open windows in order, and shows and hides them when the order changes. The order can change again during
/// an animation. In the end, only the window on top receives input. An exception in the code of a window is logged and
/// does not stop the navigation.
/// </summary>
public sealed partial class NavigationStack(IControllersFactory controllersFactory)
    : INavigationStack<IWindowController>
{
    private readonly List<NavigationObject> _list = [];
    private NavigationObject? _top;

    /// <summary>Whether the top window is still appearing. Going back has to wait until it has finished.</summary>
    private bool _isTransition;

    /// <summary>
    /// Whether the appearing top window was just opened. Otherwise it returns because another window was closed.
    /// </summary>
    private bool _isTopNew;

    /// <summary>
    /// Requests for a window that is still appearing, in order. They run when the window has finished appearing.
    /// </summary>
    private readonly Queue<Action> _postponedActions = [];

    public WindowEventHandler? WindowClosed { get; set; }

    /// <summary>Callbacks that run when a window is hidden, for windows whose animation still runs.</summary>
    private readonly Dictionary<IWindowController, Action> _hideCallbacks = [];

    /// <summary>
    /// Called after a window whose closing was postponed has closed. Gets the window that is now on top.
    /// </summary>
    public Action<IWindowController>? PostponedCloseDone { get; init; }

    /// <summary>Whether the top window is still appearing and does not receive input yet.</summary>
    public bool IsInTransition => _isTransition;

    public int Count => _list.Count;

    public IWindowController? GetTop() => _top?.Controller;

    public bool IsOpened<T>()
        where T : class, IWindowController => _list.Exists(entry => entry.Controller is T);

    public bool IsTopPopup() => _top is { IsPopup: true };

    /// <summary>
    /// Opens a window on top. Without a transition, the window below disappears first, unless the new one is a popup.
    /// </summary>
    public T? Push<T>(bool isPopup, IWindowTransition? transition)
        where T : class, IWindowController => (T?)Push(typeof(T), isPopup, transition);

    /// <inheritdoc cref="Push{T}(bool, IWindowTransition?)"/>
    public IWindowController? Push(Type type, bool isPopup, IWindowTransition? transition)
    {
        if (Find(type) is not { } controller)
            return null;
        // A window that is already on top stays as it is. Otherwise it would be both hidden and shown, and end up
        // hidden.
        if (_top?.Controller == controller && (isPopup || transition is not null))
            return controller;
        Push(controller, isPopup, transition);
        return controller;
    }

    /// <summary>
    /// Opens a window with a value. If a popup of this type is already on top, it is hidden and shown again with the
    /// new value, so that a button of one message can open the next. If a full window of this type is on top, nothing
    /// happens, and it does not get the value.
    /// </summary>
    public T? Push<T, TValue>(TValue value, bool isPopup, IWindowTransition? transition)
        where T : class, IWindowController
    {
        if (isPopup && _top is { IsPopup: true, Controller: T and IOpen<TValue> } top && !top.Controller.IsLost())
        {
            if (_isTransition)
                _postponedActions.Enqueue(() => ReopenPopup(top, value));
            else
                ReopenPopup(top, value);
            return (T)top.Controller;
        }
        if (Find(typeof(T)) is not T controller || _top?.Controller == controller)
            return GetTop() as T;
        if (controller is not IOpen<TValue> window)
            throw new InvalidOperationException("This window need to inherited from IOpen<T> class for open");
        window.Open(value);
        Push(controller, isPopup, transition);
        return controller;
    }

    /// <summary>
    /// Goes back one window. A window that was just opened is closed only after it has appeared; the method then
    /// returns null. Does nothing while the window on top is returning from an earlier step back.
    /// </summary>
    public IWindowController? Pop(IWindowTransition? transition, bool withOpenPrevious)
    {
        if (_isTransition)
        {
            if (_isTopNew)
                PostponeClose(_top, withOpenPrevious);
            return null;
        }
        while (withOpenPrevious && _top is not null && _list.Count > 1 && !_list[^2].CanBeShownAgain())
            _list.RemoveAt(_list.Count - 2);
        if (_top is not { } old || _list.Count <= 1 || !withOpenPrevious)
        {
            CloseTop();
            return null;
        }
        _list.RemoveAt(_list.Count - 1);
        var next = _top = _list[^1];
        _isTransition = true;
        _isTopNew = false;
        // The same window may be open twice. It then stays visible.
        if (old.Controller == next.Controller && (old.IsPopup || transition is not null))
            ShowOnTop(next, playAnimation: false);
        else if (transition is null && old.IsPopup)
        {
            ShowWindowsBelowPopups();
            Show(next, playAnimation: false, null);
            if (old.View is { } leaving)
                leaving.Index = int.MaxValue;
            EnableBackground(next);
            HideWindow(old, playAnimation: true, () =>
            {
                OnWindowClosed(old);
                FinishTransition(next);
            });
        }
        else
            SwitchWindows(old, next, transition);
        return next.Controller;
    }

    public IWindowController? Pop(int count, IWindowTransition? transition)
    {
        if (count > _list.Count)
        {
            World.Current.Log.Error(
                $"[NavigationStack] Pop with count error : count in list : {_list.Count}, count : {count}"
            );
            return null;
        }
        if (count < 1 || _top is null)
            return GetTop();
        if (_list.Count == 1)
        {
            CloseTop();
            return null;
        }
        return BackTo(Math.Max(_list.Count - count - 1, 0), transition);
    }

    public T? BackToSelectedWindow<T>(IWindowTransition? transition)
        where T : class, IWindowController
    {
        if (_top is not { } top)
            return null;
        if (top.ControllerType.IsAssignableTo(typeof(T)))
        {
            World.Current.Log.Error("Attempt to return to the top window");
            if (transition is not null)
                return top.Controller as T;
            _isTransition = true;
            _isTopNew = false;
            SwitchWindows(top, top, null); // hides the window and shows it again
            return top.Controller as T;
        }
        var index = _list.FindLastIndex(entry => entry.ControllerType.IsAssignableTo(typeof(T)));
        if (index >= 0)
            return (T?)BackTo(index, transition);
        World.Current.Log.Error("No window in navigation stack");
        return null;
    }

    /// <summary>
    /// Closes the topmost window of this type, if necessary after it has finished appearing. Returns false if there is
    /// none, or if it is just returning.
    /// </summary>
    public bool Close<T>(bool withOpenPrevious)
        where T : class, IWindowController
    {
        if (_list.Count == 0)
            return false;
        if (_top == _list[^1] && _top.ControllerType.IsAssignableTo(typeof(T)))
        {
            var closes = !_isTransition || _isTopNew;
            Pop(null, withOpenPrevious);
            return closes;
        }
        if (_list.FindLast(entry => entry.Controller is T) is not { } found)
            return false;
        CloseCoveredWindow(found);
        return true;
    }

    public void CloseAll()
    {
        foreach (var controller in ClearWindows())
        {
            if (_list.Exists(entry => entry.Controller == controller))
                continue; // a listener has opened this window again
            NavigationObject last = new(controllersFactory, controller, isPopup: false);
            HideWindow(last, playAnimation: false, null);
            OnWindowClosed(last);
        }
    }

    /// <summary>
    /// Removes a window whose template was removed. If the window was just being hidden, its callback runs now.
    /// </summary>
    public void Unload(IWindowController? controller)
    {
        if (controller is null)
            return;
        var next = _hideCallbacks.GetValueOrDefault(controller);
        if (_top?.ControllerType == controller.GetType())
        {
            _top = null;
            _isTransition = false;
        }
        // Compares types, because an entry may have lost its controller: windows that are unloaded after their first
        // use leave only their type.
        if (_list.RemoveAll(entry => entry.ControllerType == controller.GetType()) > 0)
            UnloadWindow(controller);
        next?.Invoke();
    }

    public void Unload()
    {
        foreach (var controller in ClearWindows())
            UnloadWindow(controller);
    }

    /// <summary>
    /// Removes all entries and returns their windows, the top one first. Running animations have no further effect on
    /// the stack.
    /// </summary>
    private IWindowController[] ClearWindows()
    {
        var open = _list
            .AsEnumerable()
            .Reverse()
            .Select(entry => entry.Controller)
            .OfType<IWindowController>()
            .Distinct()
            .ToArray();
        foreach (var entry in _list)
            entry.Controller = null;
        _list.Clear();
        _postponedActions.Clear();
        _top = null;
        _isTransition = false;
        return open;
    }

    private IWindowController? Find(Type type) =>
        _list.Find(entry => type.IsInstanceOfType(entry.Controller) && !entry.Controller.IsLost())?.Controller
        ?? controllersFactory.GetController(type);

    private void Push(IWindowController controller, bool isPopup, IWindowTransition? transition)
    {
        var old = _top;
        var next = _top = new(controllersFactory, controller, isPopup);
        _list.Add(next);
        _isTransition = true;
        _isTopNew = true;
        if (old is null)
            ShowOnTop(next, playAnimation: transition is null);
        else if (transition is not null)
            SwitchWindows(old, next, transition);
        else if (isPopup)
        {
            HideWindow(old, playAnimation: false, null, beforePopup: true);
            ShowOnTop(next, playAnimation: true);
        }
        else
        {
            if (controller.GetView() is { } view)
                view.Index = 0; // below the window that is being hidden
            SwitchWindows(old, next, null);
        }
    }

    /// <summary>Closes all windows above this entry. Only the top one is closed with an animation.</summary>
    private IWindowController BackTo(int index, IWindowTransition? transition)
    {
        var old = _top ?? _list[^1];
        var next = _list[index];
        var controller = next.GetCurrentOrNew();
        _top = next;
        _isTransition = true;
        _isTopNew = false;
        var between = _list[(index + 1)..];
        _list.RemoveRange(index + 1, between.Count);
        for (var i = between.Count - 1; i >= 0; i--)
        {
            var entry = between[i];
            if (entry.Controller is null || entry.Controller == old.Controller || entry.Controller == next.Controller)
                continue;
            HideWindow(entry, playAnimation: false, null);
            OnWindowClosed(entry);
        }
        if (old.Controller == next.Controller && transition is not null)
            ShowOnTop(next, playAnimation: false);
        else
            SwitchWindows(old, next, transition);
        return controller;
    }
}
