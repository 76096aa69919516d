/*
 * Runs a window that is its own view, so state, input and animations are handled on one node. Init
 * must come first; it closes the touch gate and deactivates the node. Show attaches the language
 * and orientation handlers and reveals the node through ShowLogic, directly or from an animation
 * callback, and Hide reverses this. Subscribe and Unsubscribe separately control touches and the
 * multi-touch setting. Destroying the node also detaches the handlers, even if the window was
 * never hidden.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Base class for windows whose controller and view are one component. Its node is inactive until the window is first
/// shown.
/// </summary>
public abstract class AbstractWindowViewController : Component, IWindowViewController
{
    [Authored]
    private bool _isStatusBar;

    [Authored]
    private StatusBarStyle _statusBarStyle;

    [Authored]
    private bool _isOneOff;

    [Authored]
    private SafeAreaBase? _safeArea;

    [Authored]
    private KivoUiMultiTouch _multiTouch;

    private TouchGate _touchGate = null!;
    /// <summary>
    /// Must not become readonly, because Apply keeps the previous device setting inside this struct
    /// for Restore.
    /// </summary>
    private MultiTouchPolicy _multiTouchPolicy;
    private bool _unloaded;
    /// <summary>
    /// True only while ApplyLocalization is attached, which implies that _localization is not null.
    /// </summary>
    private bool _isLocalizationSubscribed;
    private KivoScreenOrientation _orientation;

#pragma warning disable CA1707 // because derived windows use these names
    protected IWindowsManager _manager = null!;
    protected ILocalizationListener? _localization;
#pragma warning restore CA1707

    protected IShowAnimation? ShowAnimation { get; set; }
    protected IHideAnimation? HideAnimation { get; set; }

    public virtual KivoUiMultiTouch MultiTouch => _multiTouch;
    public virtual bool IsStatusBar => _isStatusBar;
    public virtual StatusBarStyle StatusBar => _statusBarStyle;
    public virtual bool IsSubscribed { get; private set; }
    public virtual bool IsShown { get; private set; }
    public virtual bool IsOneOff => _isOneOff;
    public virtual SafeAreaBase? SafeArea => _safeArea;
    public virtual IWindowTransition? DefaultOpenTransaction { get; set; }
    public virtual IWindowTransition? DefaultCloseTransaction { get; set; }
    public virtual Type ViewType => GetType();
    public abstract string ScreenId { get; }
    public KivoScreenOrientation ActualWindowOrientation => _orientation;

    /// <summary>
    /// The view argument is not used, because this component is the view.
    /// </summary>
    public virtual void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization)
    {
        _manager = manager;
        _localization = localization;
        InitShowHideAnimations();
        _touchGate = Node.Get<TouchGate>() ?? Node.Add<TouchGate>(); // otherwise a covered window would receive touches
        _touchGate.Enabled = false;
        // Set directly instead of through Hide, so AfterHide does not run for a window that was
        // never shown.
        Node.Active = false;
        _orientation = manager.Orientation;
        // Comes last, so overrides find the manager, animations and gate ready.
        OnInit();
    }

    public virtual Box? GetView() => Box;

    public virtual void Subscribe()
    {
        if (IsSubscribed)
            return;
        _touchGate.Enabled = true;
        try
        {
            OnSubscribe();
        }
        finally
        {
            // Set even if OnSubscribe throws, so that a later Unsubscribe closes the gate and
            // restores multi-touch instead of returning early.
            IsSubscribed = true;
            _multiTouchPolicy.Apply(MultiTouch);
        }
    }

    public virtual void Unsubscribe()
    {
        if (!IsSubscribed)
            return;
        IsSubscribed = false; // first, because the code below may close the window
        _touchGate.Enabled = false;
        try
        {
            OnUnsubscribe();
        }
        finally
        {
            // Restores in the finally block, so an exception in the hook does not leave the
            // window's multi-touch setting on the device.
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
        // Set before the animation starts, because its callback checks this flag.
        IsShown = true;
        if (_safeArea is { IsApplied: false })
            _safeArea.Apply();
        if (_localization is not null && !_isLocalizationSubscribed)
        {
            _localization.LocalizationChanged += ApplyLocalization;
            _isLocalizationSubscribed = true;
        }
        _manager.OrientationChanged += OnOrientationChanged;
        if (playAnimation && ShowAnimation is { } animation)
            animation.PlayShow(
                () =>
                {
                    // If the window was hidden meanwhile, neither ShowLogic nor AfterShow runs,
                    // though the animation still holds onComplete. On the path without animation,
                    // one callback runs AfterShow and then onComplete.
                    if (IsShown)
                        ShowLogic(OnVisible);
                },
                onComplete
            );
        else
        {
            ShowLogic(() =>
            {
                OnVisible();
                onComplete?.Invoke();
            });
        }
        // Catches up on a rotation missed while hidden: with Portrait stored and Landscape in the
        // manager, the handler is called once by hand. IsShown is checked again because the
        // callbacks above may have hidden the window.
        if (IsShown && _orientation != _manager.Orientation)
            OnOrientationChanged(_manager.Orientation);

        void OnVisible()
        {
            // The language may have changed while the handler was detached, so the current one is
            // applied each time the window appears.
            if (_localization is { } localization)
                ApplyLocalization(localization.GetLanguageCode());
            AfterShow();
        }
    }

    public virtual void Hide(bool beforePopup, bool playAnimation, Action? onComplete = null)
    {
        // Before a popup nothing is hidden or detached, and IsShown stays true. The caller still
        // gets its callback.
        if (beforePopup || !IsShown)
        {
            Done();
            return;
        }
        IsShown = false;
        UnsubscribeLocalization();
        _manager.OrientationChanged -= OnOrientationChanged;
        // A window that was shown again during the animation must not be hidden at its end.
        if (playAnimation && HideAnimation is { } animation)
            animation.PlayHide(
                () =>
                {
                    // HideLogic gets null because Done is passed to the animation separately;
                    // passing it to both would run AfterHide twice.
                    if (!IsShown)
                        HideLogic(null);
                },
                Done
            );
        else
            HideLogic(Done);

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
        // Set first, so a call from OnUnload returns at once.
        _unloaded = true;
        OnUnload();
        Node.Destroy();
    }

    protected virtual void InitShowHideAnimations()
    {
        ShowAnimation = Node.Get<IShowAnimation>();
        HideAnimation = Node.Get<IHideAnimation>();
    }

    /// <summary>Mirrors the whole window if the language is written from right to left.</summary>
    protected virtual void ApplyLocalization(string languageCode) =>
        Node.Scale = new Vector2(_localization is { } localization && localization.IsArabic() ? -1 : 1, 1);

    protected virtual void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        // Overrides should call this base method. Without it _orientation keeps the old value, and
        // the check at the end of Show reports the same rotation again.
        _orientation = _manager.Orientation;
        _safeArea?.OnRotate(orientation);
    }

    protected virtual void OnInit() { }

    protected virtual void AfterShow() { }

    protected virtual void AfterHide() { }

    protected virtual void OnUnload() { }

    protected virtual void OnSubscribe() { }

    protected virtual void OnUnsubscribe() { }

    protected virtual void ShowLogic(Action? onComplete)
    {
        Node.Active = true;
        // Brings the window in front of its siblings each time it appears.
        Node.Index = int.MaxValue;
        onComplete?.Invoke();
    }

    protected virtual void HideLogic(Action? onComplete)
    {
        Node.Active = false;
        onComplete?.Invoke();
    }

    /// <summary>
    /// Needed when the node is destroyed while shown: the manager and the localization would
    /// otherwise keep calling this component. After a normal Hide the removals have no effect.
    /// Overrides must call the base method.
    /// </summary>
    protected override void OnDestroyed()
    {
        UnsubscribeLocalization();
        // The manager is null if the node is destroyed before Init.
        if (_manager is not null)
            _manager.OrientationChanged -= OnOrientationChanged;
    }

    private void UnsubscribeLocalization()
    {
        if (_isLocalizationSubscribed)
            _localization!.LocalizationChanged -= ApplyLocalization;
        // Clearing the flag lets Hide and OnDestroyed both call this method, and lets the next
        // Show attach the handler again.
        _isLocalizationSubscribed = false;
    }
}
