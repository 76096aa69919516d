using KivoChess.Engine;

namespace KivoChess.Ui;

public enum BannerState
{
    None = 0,
    Hidden = 1,
    Active = 4,
    Loading = 5,
    ActiveStub = 6,
}

/// <summary>
/// Base class for the banner of a feature on the menu. It manages the banner's state and animations. Derived classes
/// decide what the banner shows and when.
/// </summary>
public abstract class BaseBanner<T> : Component, IAppHook, IMenuEntry
    where T : Component
{
    [Authored]
    private Node? _rootBannerObject;

    [Authored]
    private Group? _canvasGroup;
    private IBannerAnimation _animation = null!;
    private bool _isSubscribed;
    private bool _isShown;
    private bool _isHiding;

    [Authored]
    protected T? _bannerView;
    protected BannerState _state;

    public event Action? Changed;

    public virtual bool IsOffered => true;

    /// <summary>Whether the banner takes space in the menu. Also true while it is still fading out.</summary>
    public bool HasContent => _state is BannerState.Active or BannerState.ActiveStub || _isHiding;

    /// <summary>The menu with this banner. Null until the menu has shown it.</summary>
    protected IMenu? Menu { get; private set; }

    public Node GetRoot => _rootBannerObject ?? Node;
    public Group? GetCanvasGroup => _canvasGroup;

    protected virtual bool CanSubscribe => !_isSubscribed;

    protected virtual void OnStateUpdated() { }

    protected virtual void OnShow() => UpdateBannerState();

    protected abstract void OnInitialize();
    protected abstract void OnBecomeVisible();
    protected abstract void OnSubscribe();
    protected abstract void OnUnsubscribe();
    protected abstract void OnFocused();

    /// <summary>Decides what the banner should show, and calls <see cref="SetBannerState"/>.</summary>
    protected abstract void UpdateBannerState();

    public void Initialize(IBannerAnimation? animation = null)
    {
        _animation = animation ?? new DefaultBannerAnimation(GetRoot, _canvasGroup);
        OnInitialize();
    }

    void IMenuEntry.Show(IMenu menu)
    {
        Menu = menu;
        Initialize();
        Show();
    }

    public void Show()
    {
        _isShown = true;
        OnShow();
    }

    public void Hide()
    {
        _isShown = false;
        _animation.DoFinalize();
        if (_bannerView.IsAlive())
            SetBannerState(BannerState.Hidden, animated: false);
        else
            _state = BannerState.Hidden;
    }

    public void Subscribe()
    {
        if (!CanSubscribe)
            return;
        _isSubscribed = true;
        OnSubscribe();
    }

    public void Unsubscribe()
    {
        if (!_isSubscribed)
            return;
        _isSubscribed = false;
        OnUnsubscribe();
    }

    /// <param name="callback">
    /// Called when the banner has appeared or disappeared. Not called if the state does not change, nor for <see
    /// cref="BannerState.Loading"/>.
    /// </param>
    public void SetBannerState(BannerState state, bool animated = true, Action? callback = null)
    {
        if (state == _state)
            return;
        _state = state;
        switch (state)
        {
            case BannerState.Hidden:
                HideBanner(animated, callback);
                break;
            case BannerState.Active or BannerState.ActiveStub:
                AnimateShow(animated, callback);
                break;
            case BannerState.Loading:
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(state), state, null);
        }
        OnStateUpdated();
        Changed?.Invoke();
    }

    public void AnimateShow(bool animated, Action? callback) => _animation.Show(animated, callback);

    public void AnimateHide(bool animated, Action? callback) => _animation.Hide(animated, callback);

    /// <summary>Hides the banner. The menu closes the gap only after the animation.</summary>
    private void HideBanner(bool animated, Action? callback)
    {
        _isHiding = true;
        AnimateHide(animated, () =>
        {
            _isHiding = false;
            callback?.Invoke();
            Changed?.Invoke();
        });
    }

    protected override void OnActivated()
    {
        if (_isShown)
            OnBecomeVisible();
    }

    void IAppHook.OnFocus(bool focused)
    {
        if (focused && _isSubscribed)
            OnFocused();
    }

    void IAppHook.OnQuit() { }
}
