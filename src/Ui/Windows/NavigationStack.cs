using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// The order of the open windows, and every change of it: who is shown, hidden, given input, and in which order.
/// A change may begin while an earlier one is still moving; what the earlier one has left to do then concerns only its own
/// windows. Input and the end of the transition belong to the window that is on top when they are due.
/// </summary>
public sealed class NavigationStack(IControllersFactory controllersFactory) : INavigationStack<IWindowController>
{
    private readonly List<NavigationObject> _list = [];
    private NavigationObject? _top;

    /// <summary>A window is still on its way to the top; going back has to wait.</summary>
    private bool _isTransition;

    public WindowEventHandler? WindowClosed { get; set; }

    public IWindowController? GetTop() => _top?.Controller;
    public bool IsOpened<T>() where T : class, IWindowController => _list.Exists(entry => entry.Controller is T);
    public bool IsTopPopup() => _top is { IsPopup: true };

    /// <summary>Puts a window on top. Without a transition, the one below first disappears, unless this is a popup.</summary>
    public T? Push<T>(bool isPopup, IWindowTransition? transition) where T : class, IWindowController
    {
        if (Find<T>() is not { } controller) return null;
        // The top window would be both the one that goes and the one that comes, and end up hidden.
        if (_top?.Controller == controller && (isPopup || transition is not null)) return controller;
        Push(controller, isPopup, transition);
        return controller;
    }

    /// <summary>The same with a value, which a window that is on top already does not get.</summary>
    public T? Push<T, TValue>(TValue value, bool isPopup, IWindowTransition? transition) where T : class, IWindowController
    {
        if (Find<T>() is not { } controller || _top?.Controller == controller) return GetTop() as T;
        if (controller is not IOpen<TValue> window) throw new InvalidOperationException("This window need to inherited from IOpen<T> class for open");
        window.Open(value);
        Push(controller, isPopup, transition);
        return controller;
    }

    /// <summary>Goes back one window. Ignored while a window is still on its way to the top.</summary>
    public IWindowController? Pop(IWindowTransition? transition, bool withOpenPrevious)
    {
        if (_isTransition) return null;
        if (_top is not { } old || _list.Count <= 1 || !withOpenPrevious)
        {
            CloseTop();
            return null;
        }
        _list.RemoveAt(_list.Count - 1);
        var next = _top = _list[^1];
        _isTransition = true;
        if (old.Controller == next.Controller) Arrive(next);        // it stood there twice
        else if (transition is null && old.IsPopup)
        {
            next.GetCurrentOrNew().Show(playAnimation: false);
            Leave(old, playAnimation: true, () =>
            {
                OnWindowClosed(old);
                Arrive(next);
            });
        }
        else Exchange(old, next, transition);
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
            return top.Controller as T;
        }
        var index = _list.FindLastIndex(entry => entry.ControllerType.IsAssignableTo(typeof(T)));
        if (index >= 0) return (T?)BackTo(index, transition);
        World.Current.Log.Error("No window in navigation stack");
        return null;
    }

    /// <summary>Closes the uppermost window of this type. False if there is none, or if the one on top is still on its way.</summary>
    public bool Close<T>(bool withOpenPrevious) where T : class, IWindowController
    {
        if (_list.Count == 0) return false;
        if (_top == _list[^1] && _top.ControllerType.IsAssignableTo(typeof(T)))
        {
            if (_isTransition) return false;
            Pop(null, withOpenPrevious);
            return true;
        }
        if (_list.FindLast(entry => entry.Controller is T) is not { } found) return false;
        _list.Remove(found);
        if (found.Controller != GetTop()) Leave(found, playAnimation: true, () => OnWindowClosed(found));
        return true;
    }

    public void CloseAll()
    {
        while (_list.Count > 0)
        {
            var last = _list[^1];
            _list.RemoveAll(entry => entry.ControllerType == last.ControllerType);
            if (last.Controller is null) continue;
            Leave(last, playAnimation: false, null);
            OnWindowClosed(last);
        }
        (_top, _isTransition) = (null, false);
    }

    public void Unload(IWindowController? controller)
    {
        if (controller is null) return;
        if (GetTop() == controller) (_top, _isTransition) = (null, false);
        if (_list.RemoveAll(entry => entry.Controller == controller) > 0) UnloadWindow(controller);
    }

    public void Unload()
    {
        var open = _list.Select(entry => entry.Controller).Prepend(GetTop()).OfType<IWindowController>().Distinct().ToArray();
        _list.Clear();
        (_top, _isTransition) = (null, false);
        foreach (var controller in open) UnloadWindow(controller);
    }

    private T? Find<T>() where T : class, IWindowController =>
        _list.Find(entry => entry.Controller is T)?.Controller as T ?? controllersFactory.GetController<T>();

    private void Push(IWindowController controller, bool isPopup, IWindowTransition? transition)
    {
        var old = _top;
        var next = _top = new(controllersFactory, controller, isPopup);
        _list.Add(next);
        _isTransition = true;
        if (old is null) Appear(next, playAnimation: transition is null);
        else if (transition is not null) Exchange(old, next, transition);
        else if (isPopup)
        {
            Leave(old, playAnimation: false, null, beforePopup: true);
            Appear(next, playAnimation: true);
        }
        else
        {
            if (controller.GetView() is { } view) view.Index = 0;     // it waits below the one that is leaving
            Exchange(old, next, null);
        }
    }

    /// <summary>Closes everything above the entry, the top last and visibly.</summary>
    private IWindowController BackTo(int index, IWindowTransition? transition)
    {
        var old = _top ?? _list[^1];
        var next = _top = _list[index];
        _isTransition = true;
        var between = _list[(index + 1)..];
        _list.RemoveRange(index + 1, between.Count);
        for (var i = between.Count - 1; i >= 0; i--)
        {
            var entry = between[i];
            if (entry.Controller is null || entry.Controller == old.Controller || entry.Controller == next.Controller) continue;
            Leave(entry, playAnimation: false, null);
            OnWindowClosed(entry);
        }
        if (old.Controller == next.Controller) Arrive(next);
        else Exchange(old, next, transition);
        return next.GetCurrentOrNew();
    }

    /// <summary>One window goes and another comes: together if there is a transition, else one after the other.</summary>
    private void Exchange(NavigationObject old, NavigationObject next, IWindowTransition? transition)
    {
        var staysBelow = next.IsPopup && _list.Contains(old);
        if (transition is not null && old.View is { } oldView && next.View is { } nextView)
        {
            old.GetCurrentOrNew().Unsubscribe();
            next.GetCurrentOrNew().Show(playAnimation: false);
            transition.Transition(oldView, nextView, () =>
            {
                if (old.Controller != GetTop()) Leave(old, playAnimation: false, null, beforePopup: staysBelow);
                if (!staysBelow) OnWindowClosed(old);
                Arrive(next);
            });
        }
        else
        {
            Leave(old, playAnimation: true, () =>
            {
                OnWindowClosed(old);
                if (_top == next) Appear(next, playAnimation: true);
            });
        }
    }

    private void CloseTop()
    {
        if (_top is not { } old) return;
        if (_list.Count > 0 && _list[^1] == old) _list.RemoveAt(_list.Count - 1);
        _top = null;
        Leave(old, playAnimation: true, () =>
        {
            if (_top is null) _isTransition = false;
            OnWindowClosed(old);
        });
    }

    private void Appear(NavigationObject entry, bool playAnimation) =>
        entry.GetCurrentOrNew().Show(playAnimation, () => Arrive(entry));

    /// <summary>The window has finished appearing. If another one has taken its place meanwhile, that one will arrive itself.</summary>
    private void Arrive(NavigationObject entry)
    {
        if (_top != entry) return;
        _isTransition = false;
        entry.GetCurrentOrNew().Subscribe();
    }

    private static void Leave(NavigationObject entry, bool playAnimation, Action? onComplete, bool beforePopup = false)
    {
        var controller = entry.GetCurrentOrNew();
        controller.Unsubscribe();
        controller.Hide(beforePopup, playAnimation, onComplete);
    }

    private void OnWindowClosed(NavigationObject entry)
    {
        if (entry.Controller is not { } controller) return;
        WindowClosed?.Invoke(controller);
        if (!controller.IsOneOff || controller == GetTop()) return;
        foreach (var each in _list)
            if (each.Controller == controller) each.Controller = null;
        entry.Controller = null;
        controllersFactory.UnloadController(controller);
    }

    private void UnloadWindow(IWindowController controller)
    {
        controller.Unsubscribe();
        controller.Hide(beforePopup: false, playAnimation: false);
        controller.Unload();
        WindowClosed?.Invoke(controller);
    }
}
