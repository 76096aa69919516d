/*
 * Drives a window whose view is a separate object of type T. Init stores the manager, the
 * localization and the view, and must run before the other calls. Show and Hide attach and detach
 * the language and orientation handlers around the visible period, while Subscribe and Unsubscribe
 * bracket the period with input. A rotation passes through OnRotated, which asks the manager for
 * the matching view and lets ChangeView swap it by running the same four methods again. Derived
 * windows add their behaviour in the On and After hooks.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Base class for window controllers that are not components. A visible window follows changes of the language and of
/// the orientation, and switches to another view if there is one for the new orientation.
/// </summary>
public abstract class AbstractWindowController<T> : IWindowController
    where T : class, IWindowView
{
    /// <summary>
    /// Must not become readonly: Apply stores the previous device setting inside this struct, and
    /// Restore would then read a copy without it.
    /// </summary>
    private MultiTouchPolicy _multiTouchPolicy;
    private bool _unloaded;
    /// <summary>
    /// The orientation this window last adapted to. It can lag behind the manager while the window
    /// is hidden.
    /// </summary>
    private KivoScreenOrientation _orientation;

#pragma warning disable CA1707 // because derived windows use these names
    protected T _view = null!;
    protected IWindowsManager _manager = null!;
    protected ILocalizationListener? _localization;
#pragma warning restore CA1707

    public virtual KivoUiMultiTouch MultiTouch => _view.MultiTouch;
    public virtual bool IsStatusBar => _view is { IsStatusBar: true };
    public virtual StatusBarStyle StatusBar => _view.StatusBar;
    public virtual bool IsSubscribed { get; private set; }
    public virtual bool IsShown { get; private set; }
    public virtual bool IsOneOff => _view.IsOneOff;
    public virtual SafeAreaBase? SafeArea => _view.SafeArea;
    public virtual IWindowTransition? DefaultOpenTransaction { get; set; }
    public virtual IWindowTransition? DefaultCloseTransaction { get; set; }
    public virtual Type ViewType => typeof(T);
    public abstract string ScreenId { get; }
    public KivoScreenOrientation ActualWindowOrientation => _orientation;
    public KivoScreenOrientation Orientation => _view.Orientation;

    public virtual void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization)
    {
        _manager = manager;
        _localization = localization;
        // Becomes null if the view is missing or is not a T.
        _view = (view as T)!;
        _view?.SetFinalizeCallback(OnFinalize);
        _orientation = manager.Orientation;
        OnInit();
    }

    public virtual Box? GetView() => (_view as Component)?.Node as Box;

    public virtual void Subscribe()
    {
        if (IsSubscribed)
            return;
        try
        {
            OnSubscribe();
        }
        finally
        {
            // In the finally block, so that after an exception in OnSubscribe the window still
            // counts as subscribed and a later Unsubscribe does its clean-up.
            _view.Subscribe();
            IsSubscribed = true;
            _multiTouchPolicy.Apply(MultiTouch);
        }
    }

    public virtual void Unsubscribe()
    {
        if (!IsSubscribed)
            return;
        IsSubscribed = false; // first, because the code below may close the window
        try
        {
            _view.Unsubscribe();
            OnUnsubscribe();
        }
        finally
        {
            _multiTouchPolicy.Restore(MultiTouch);
        }
    }

    public virtual void Show(bool playAnimation, Action? onComplete = null)
    {
        if (IsShown)
        {
            onComplete?.Invoke();
            AfterShow();
            return;
        }
        IsShown = true;
        // Attached only while shown, so a hidden window misses rotations and language changes. The
        // next lines and the end of this method catch up on them.
        _manager.OrientationChanged += OnRotated;
        if (_localization is { } localization)
        {
            localization.LocalizationChanged += ApplyLocalization;
            ApplyLocalization(localization.GetLanguageCode());
        }
        OnShow(playAnimation, () =>
        {
            AfterShow();
            onComplete?.Invoke();
        });
        // Example: hidden in Portrait, the device turns, and Show finds Landscape in the manager,
        // so the rotation is handled now. IsShown is read again because a callback of OnShow may
        // have hidden the window.
        if (IsShown && _orientation != _manager.Orientation)
            OnRotated(_manager.Orientation);
    }

    public virtual void Hide(bool beforePopup, bool playAnimation, Action? onComplete = null)
    {
        // Below a popup the window keeps its handlers and IsShown stays true; only the completion
        // callbacks run.
        if (beforePopup || !IsShown)
        {
            Done();
            return;
        }
        IsShown = false;
        if (_localization is not null)
            _localization.LocalizationChanged -= ApplyLocalization;
        _manager.OrientationChanged -= OnRotated;
        OnHide(playAnimation, Done);

        void Done()
        {
            AfterHide();
            onComplete?.Invoke();
        }
    }

    public virtual void Unload()
    {
        if (_unloaded)
            return;
        // Set before the hooks, so a nested call returns at once. OnUnload still finds the view in
        // place.
        _unloaded = true;
        OnUnload();
        _view?.Unload();
    }

    /// <summary>Mirrors the whole window if the language is written from right to left.</summary>
    protected virtual void ApplyLocalization(string languageCode)
    {
        if (_localization is { } localization && GetView() is { } view)
            view.Scale = new Vector2(localization.IsArabic() ? -1 : 1, 1);
        OnLanguageChanged(languageCode);
    }

    /// <summary>Adds the listeners for the window's buttons and other input.</summary>
    protected abstract void OnSubscribe();

    protected virtual void OnUnsubscribe() { }

    protected virtual void OnInit() { }

    protected virtual void OnShow(bool playAnimation, Action onComplete) => _view.Show(playAnimation, onComplete);

    protected virtual void OnHide(bool playAnimation, Action onComplete) => _view.Hide(playAnimation, onComplete);

    protected virtual void AfterShow() { }

    protected virtual void AfterHide() { }

    protected virtual void OnUnload() { }

    protected virtual void OnFinalize() { }

    protected virtual void OnLanguageChanged(string langCode) { }

    protected virtual void OnOrientationChanged(KivoScreenOrientation orientation) { }

    protected virtual void OnViewChange(T oldView, T newView) { }

    private void OnRotated(KivoScreenOrientation orientation)
    {
        // Updated before a view change, because ChangeView calls Show, which would otherwise see a
        // difference and start another rotation.
        _orientation = _manager.Orientation;
        OnOrientationChanged(orientation);
        var next = _manager.GetView<T>();
        if (next != _view)
            ChangeView(next);
        (_view as AbstractWindowView)?.OnOrientationChanged(orientation);
    }

    private void ChangeView(T next)
    {
        // At this point the old view is still in _view, shown and possibly subscribed.
        OnViewChange(_view, next);
        // Both values are read now, because Unsubscribe and Hide change the state and their
        // callbacks may close the window.
        var (wasTop, wasSubscribed) = (_manager.GetTop() == this, IsSubscribed);
        // A destroyed view has no position in the drawing order.
        var place =
            !this.IsLost() ? GetView()?.Index ?? 0
            : wasTop ? int.MaxValue
            : 0;
        // Must precede the assignment of _view: the old view has to be unsubscribed and hidden,
        // and its own multi-touch setting decides what is restored.
        Unsubscribe();
        Hide(beforePopup: false, playAnimation: false);
        _view = next;
        if (wasTop && _manager.GetTop() != this)
            return; // the window has closed itself in a callback
        Show(playAnimation: false);
        if (GetView() is { } view)
            view.Index = place; // keeps its position, because there may be a popup above it
        if (!wasSubscribed)
            return;
        Subscribe();
        // OnSubscribe may have opened another window. An Unsubscribe call made from inside it
        // returned early, because IsSubscribed was still false, so it is repeated here.
        if (_manager.GetTop() != this)
            Unsubscribe();
    }
}
