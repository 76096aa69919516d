using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>This part shows and hides windows and continues after their animations.</summary>
public sealed partial class NavigationStack
{
    /// <summary>
    /// Hides one window and shows another: both at once if there is a transition, otherwise one after the other.
    /// </summary>
    private void SwitchWindows(NavigationObject old, NavigationObject next, IWindowTransition? transition)
    {
        var returns = !_list.Contains(old);
        if (transition is not null && old.View is { } oldView && next.GetCurrentOrNew().GetView() is { } nextView)
        {
            RunSafely(old.Controller!, old.Controller!.Unsubscribe);
            Show(next, playAnimation: false, null);
            RunAndContinue(
                next.Controller!,
                done => transition.Transition(oldView, nextView, done),
                () =>
                {
                    var stays = IsVisible(old);
                    if (old.Controller != GetTop())
                        HideWindow(old, playAnimation: false, null, beforePopup: stays);
                    if (!stays)
                        OnWindowClosed(old);
                    FinishTransition(next);
                }
            );
        }
        else
        {
            HideWindow(old, playAnimation: true, () =>
            {
                OnWindowClosed(old);
                ShowWindowsBelowPopups();
                if (_top != next)
                    return;
                ShowOnTop(next, playAnimation: true);
                if (returns)
                    EnableBackground(next);
            });
        }
    }

    /// <summary>
    /// Shows the last window that still can be shown, if the windows above it were removed. Otherwise the screen would
    /// be empty.
    /// </summary>
    internal void ShowLastWindow()
    {
        if (_top is not null || _list.FindLast(static entry => entry.CanBeShownAgain()) is not { } last)
            return;
        _list.RemoveRange(_list.IndexOf(last) + 1, _list.Count - _list.IndexOf(last) - 1);
        _top = last;
        _isTransition = true;
        _isTopNew = false;
        ShowOnTop(last, playAnimation: false);
    }

    private void CloseTop()
    {
        if (_top is not { } old)
            return;
        if (_list.Count > 0 && _list[^1] == old)
            _list.RemoveAt(_list.Count - 1);
        _top = null;
        HideWindow(old, playAnimation: true, () =>
        {
            if (_top is null)
                _isTransition = false;
            OnWindowClosed(old);
        });
    }

    private void CloseCoveredWindow(NavigationObject entry)
    {
        _list.Remove(entry);
        if (IsVisible(entry))
            return; // the same window is also open further up
        HideWindow(entry, playAnimation: true, () =>
        {
            OnWindowClosed(entry);
            ShowWindowsBelowPopups();
        });
    }

    private void PostponeClose(NavigationObject? entry, bool withOpenPrevious) =>
        _postponedActions.Enqueue(() =>
        {
            if (entry is null || !_list.Contains(entry))
                return;
            if (entry != _top)
                CloseCoveredWindow(entry);
            else if (Pop(null, withOpenPrevious) is { } next)
                PostponedCloseDone?.Invoke(next);
        });

    /// <summary>Hides the popup on top and shows it again with a new value.</summary>
    private void ReopenPopup<TValue>(NavigationObject entry, TValue value)
    {
        if (entry != _top || entry.Controller is not { } popup)
            return;
        _isTransition = true;
        _isTopNew = true;
        HideWindow(entry, playAnimation: true, () =>
        {
            if (_top != entry)
                return;
            RunSafely(popup, () => ((IOpen<TValue>)popup).Open(value));
            ShowOnTop(entry, playAnimation: true);
        });
    }

    private void ShowOnTop(NavigationObject entry, bool playAnimation) =>
        Show(entry, playAnimation, () => FinishTransition(entry));

    /// <summary>
    /// Gives input to a window that has finished appearing. If another window is on top by now, that window does the
    /// same later.
    /// </summary>
    private void FinishTransition(NavigationObject entry)
    {
        if (_top != entry)
            return;
        if (entry.HasFailed && (entry.IsPopup || _list.Count > 1))
        {
            // Closes the window later, so that listeners are first notified that it was opened.
            World.Current.Post(() => CloseFailedWindow(entry));
            return;
        }
        _isTransition = false;
        ShowWindowsBelowPopups();
        while (!_isTransition && _postponedActions.TryDequeue(out var wanted))
            wanted();
        if (_isTransition || _top != entry || entry.Controller is not { } controller)
            return;
        controller.GetView()?.Get<ModalWindowBehaviour>()?.ResetAppearance();
        RunSafely(controller, controller.Subscribe);
        // The window may have closed itself or opened another one while it was subscribed.
        if (GetTop() != controller)
            RunSafely(controller, controller.Unsubscribe);
    }

    /// <summary>
    /// Closes a window whose code failed while it was being shown, because it would block all touches. The only window
    /// of a screen stays open, because an incomplete screen is better than none.
    /// </summary>
    private void CloseFailedWindow(NavigationObject entry)
    {
        if (!_list.Contains(entry))
            return;
        if (entry != _top)
        {
            CloseCoveredWindow(entry);
            return;
        }
        _isTransition = false;
        if (Pop(null, withOpenPrevious: true) is { } next)
            PostponedCloseDone?.Invoke(next);
    }

    private static void Show(NavigationObject entry, bool playAnimation, Action? onComplete)
    {
        var controller = entry.GetCurrentOrNew();
        if (controller.IsShown && controller.GetView() is { } view)
            view.Index = int.MaxValue; // hidden windows move to the top when they are shown
        RunAndContinue(
            controller,
            done => controller.Show(playAnimation, done),
            onComplete,
            failed: () => entry.HasFailed = true
        );
    }

    private void HideWindow(NavigationObject entry, bool playAnimation, Action? onComplete, bool beforePopup = false)
    {
        if (entry.Controller is not { } controller)
        {
            onComplete?.Invoke();
            return;
        }
        RunSafely(controller, controller.Unsubscribe);
        RunAndContinue(
            controller,
            done =>
            {
                _hideCallbacks[controller] = done;
                controller.Hide(beforePopup, playAnimation, done);
            },
            () =>
            {
                _hideCallbacks.Remove(controller);
                onComplete?.Invoke();
            }
        );
    }

    /// <summary>Returns whether the window is on top or only covered by popups.</summary>
    private bool IsVisible(NavigationObject entry) =>
        _list.FindIndex(FirstVisibleIndex, other => other.Controller == entry.Controller) >= 0;

    private int FirstVisibleIndex => Math.Max(_list.FindLastIndex(entry => !entry.IsPopup), 0);

    /// <summary>
    /// Shows all windows that are only covered by popups, in the right order. After several quick changes some of them
    /// can be hidden or in a wrong place.
    /// </summary>
    internal void ShowWindowsBelowPopups()
    {
        if (_top is null || FirstVisibleIndex == _list.Count - 1)
            return;
        foreach (var entry in _list[FirstVisibleIndex..])
        {
            if (entry != _top && entry.CanBeShownAgain() && !entry.Controller!.IsShown)
                Show(entry, playAnimation: false, null);
            if (entry.View is { } view)
                view.Index = int.MaxValue;
        }
    }

    /// <summary>
    /// Darkens the screen behind a sheet that returns to the top without a transition. A transition would do this
    /// itself.
    /// </summary>
    private static void EnableBackground(NavigationObject entry) =>
        entry.View?.Get<IAnimatedModalWindow>()?.EnableBackground();

    private void OnWindowClosed(NavigationObject entry)
    {
        if (entry.Controller is not { } controller)
            return;
        RunSafely(controller, () => WindowClosed?.Invoke(controller));
        if (!controller.IsOneOff || controller == GetTop())
            return;
        foreach (var each in _list)
            if (each.Controller == controller)
                each.Controller = null;
        entry.Controller = null;
        controllersFactory.UnloadController(controller);
    }

    private void UnloadWindow(IWindowController controller)
    {
        RunSafely(controller, controller.Unsubscribe);
        RunSafely(controller, () => controller.Hide(beforePopup: false, playAnimation: false));
        RunSafely(controller, controller.Unload);
        RunSafely(controller, () => WindowClosed?.Invoke(controller));
    }

    private static void RunSafely(IWindowController window, Action step) => RunAndContinue(window, _ => step(), null);

    /// <summary>
    /// Runs a step of a window, then calls <paramref name="then"/> exactly once, even if the step throws an exception.
    /// </summary>
    private static void RunAndContinue(
        IWindowController window,
        Action<Action> step,
        Action? then,
        Action? failed = null
    )
    {
        var waits = true;
        try
        {
            step(Continue);
        }
        catch (Exception problem)
        {
            World.Current.Log.Error(problem, window);
            failed?.Invoke();
            Continue();
        }

        void Continue()
        {
            if (!waits)
                return;
            waits = false;
            then?.Invoke();
        }
    }
}
