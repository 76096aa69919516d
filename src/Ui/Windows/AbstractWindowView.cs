/*
 * Shows, hides and gates the input of a view on behalf of its controller. Init looks up the
 * components on the node and must run before Show, Hide or Subscribe. Show and Hide record the
 * wanted state, then call ShowLogic or HideLogic directly or from a callback of the animation.
 * Visibility and input are separate: Subscribe and Unsubscribe only switch the touch gate.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Base class for views whose controller is a separate object. If the view has a <see cref="Group"/>, hiding only makes
/// it transparent. Otherwise it is deactivated.
/// </summary>
public abstract class AbstractWindowView : Component, IWindowView
{
    [Authored]
    private bool _isStatusBar;

    [Authored]
    private StatusBarStyle _statusBarStyle;

    [Authored]
    private bool _isOneOff;

    [Authored]
    private KivoUiMultiTouch _multiTouch;

    [Authored]
    private KivoScreenOrientation _orientation = KivoScreenOrientation.Everything;

    [Authored]
    private SafeAreaBase? _safeArea;

    /// <summary>
    /// Null if the node has no Group. This decides between the two ways of hiding.
    /// </summary>
    private Group? _canvasGroup;
    private TouchGate _touchGate = null!;
    private Action? _finalizeCallback;
    /// <summary>
    /// The state requested last. Animation callbacks check it, because they may arrive after a
    /// newer request.
    /// </summary>
    private bool _shouldBeVisible;

    protected IShowAnimation? ShowAnimation { get; private set; }
    protected IHideAnimation? HideAnimation { get; private set; }

    public virtual KivoUiMultiTouch MultiTouch => _multiTouch;
    public virtual bool IsStatusBar => _isStatusBar;
    public virtual StatusBarStyle StatusBar => _statusBarStyle;
    public virtual bool IsOneOff => _isOneOff;
    public virtual SafeAreaBase? SafeArea => _safeArea;
    public virtual KivoScreenOrientation Orientation
    {
        get => _orientation;
        set => _orientation = value;
    }

    /// <summary>Prepares and hides the view. Called once after its creation.</summary>
    public virtual void Init()
    {
        _canvasGroup = Node.Get<Group>();
        _touchGate = Node.Get<TouchGate>() ?? Node.Add<TouchGate>(); // otherwise a covered window would receive touches
        _touchGate.Enabled = false;
        ShowAnimation = Node.Get<IShowAnimation>();
        HideAnimation = Node.Get<IHideAnimation>();
        // Hides without an animation. It must follow the lookup of the Group, which HideLogic uses
        // to choose how to hide.
        HideLogic(null);
    }

    public virtual void Show(bool playAnimation, Action? onComplete = null)
    {
        _shouldBeVisible = true;
        if (_safeArea is { IsApplied: false })
            _safeArea.Apply();
        if (playAnimation && ShowAnimation is { } animation)
            animation.PlayShow(
                () =>
                {
                    // If Hide is called before this callback, the flag is false and the view stays
                    // hidden. ShowLogic gets null because the animation already receives
                    // onComplete, which would otherwise run twice.
                    if (_shouldBeVisible)
                        ShowLogic(null);
                },
                onComplete
            );
        else
            ShowLogic(onComplete);
    }

    public virtual void Hide(bool playAnimation, Action? onComplete = null)
    {
        _shouldBeVisible = false;
        // A view that was shown again during the animation must not be hidden at its end.
        if (playAnimation && HideAnimation is { } animation)
            animation.PlayHide(
                () =>
                {
                    if (!_shouldBeVisible)
                        HideLogic(null);
                },
                onComplete
            );
        else
            HideLogic(onComplete);
    }

    public virtual void OnOrientationChanged(KivoScreenOrientation orientation) => _safeArea?.OnRotate(orientation);

    public virtual void Subscribe() => _touchGate.Enabled = true;

    public virtual void Unsubscribe()
    {
        // The gate closes before the hook runs, so input is already off if the hook opens or
        // closes windows.
        _touchGate.Enabled = false;
        OnUnsubscribe();
    }

    public void SetFinalizeCallback(Action? callback) => _finalizeCallback = callback;

    public virtual void Unload()
    {
        // Runs before the node is destroyed, so overrides can still use it.
        OnUnload();
        Node.Destroy();
    }

    protected abstract void OnUnsubscribe();

    protected virtual void OnUnload() { }

    protected virtual void ShowLogic(Action? onComplete)
    {
        SetVisible(true);
        Node.Active = true;
        // Puts the view in front of its siblings. A caller that wants another position must set
        // Index after this, as the controller does when it swaps views.
        Node.Index = int.MaxValue;
        onComplete?.Invoke();
    }

    protected virtual void HideLogic(Action? onComplete)
    {
        // With a Group the node stays active, and only opacity and input change.
        if (_canvasGroup is null)
            Node.Active = false;
        else
            SetVisible(false);
        onComplete?.Invoke();
    }

    /// <summary>
    /// Leads to the controller's OnFinalize, if that controller registered it in Init.
    /// </summary>
    protected override void OnDestroyed() => _finalizeCallback?.Invoke();

    private void SetVisible(bool visible)
    {
        if (_canvasGroup is not { } group)
            return;
        group.Opacity = visible ? 1 : 0;
        // Input follows opacity, because a transparent view is still an active node.
        group.Interactable = group.TakesTouches = visible;
    }
}
