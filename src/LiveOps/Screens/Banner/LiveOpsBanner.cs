using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

public enum LiveOpsBannerState
{
    None = 0,
    Hidden = 1,
    Active = 4,
}

/// <summary>
/// Banner of the current event on the menu. The view inside it is loaded with the event. The banner opens the event's
/// screen, and lets the menu show the finish popup of an event that is over.
/// </summary>
public sealed partial class LiveOpsBanner : Component, IMenuEntry, IAppHook
{
    /// <summary>The part that is animated. It contains the event's own view.</summary>
    [Authored]
    private Node? _rootBannerObject;

    [Authored]
    private Group? _canvasGroup;

    private LiveOpsController? _liveOpsController;
    private IBannerAnimation _animation = null!;
    private LiveOpsBannerVcBase? _eventBannerVc;
    private LiveOpsStartScreenPopupProvider? _startScreenPopupProvider;
    private bool _isShown;
    private bool _isBannerShown;
    private bool _isSubscribed;
    private bool _isSubscribedInternal;
    private bool _isFadingOut;

    public event Action? Changed;

    public LiveOpsBannerState State { get; private set; }
    public bool IsBannerActive => State == LiveOpsBannerState.Active;
    public bool IsBannerVisible => _eventBannerVc is { Node.ActiveInTree: true };
    public Node GetRoot => _rootBannerObject ?? Node;

    public bool IsOffered => LiveOpsContext.GetInstance<LiveOpsController>() is not null;

    /// <summary>Whether the banner is visible, also while it is fading out.</summary>
    public bool HasContent => IsBannerActive || _isFadingOut;

    public IStartScreenPopupProvider? StartScreenPopupProvider => _startScreenPopupProvider;

    private LiveOpsController Controller => _liveOpsController!;

    /// <summary>
    /// Prepares the banner each time before the menu is shown. If the game has no events, all other methods do nothing.
    /// </summary>
    public void Initialize(IBannerAnimation? animation = null)
    {
        _liveOpsController = LiveOpsContext.GetInstance<LiveOpsController>();
        if (_liveOpsController is null)
            return;
        _startScreenPopupProvider = new(_liveOpsController, OnFinishPopupOpened, OnFinishPopupClosed);
        _animation = animation ?? new DefaultBannerAnimation(GetRoot, _canvasGroup);
    }

    void IMenuEntry.Show(IMenu menu)
    {
        Initialize();
        Show();
    }

    public void Show()
    {
        if (_liveOpsController is null)
            return;
        _isShown = true;
        InternalSubscribe();
        UpdateBannerState();
    }

    public void Hide()
    {
        if (_liveOpsController is null)
            return;
        InternalUnsubscribe();
        _isShown = false;
        _animation.DoFinalize();
        SetBannerState(LiveOpsBannerState.Hidden, animated: false);
    }

    public void Subscribe()
    {
        if (_liveOpsController is null || _startScreenPopupProvider!.IsFinishPopupShown)
            return;
        if (_isSubscribed)
            return;
        _isSubscribed = true;
        SubscribeView();
        if (_isSubscribedInternal)
            return;
        InternalSubscribe();
        UpdateBannerState();
    }

    /// <summary>
    /// Stops updates while a window covers the menu. <see cref="Subscribe"/> shows all later changes.
    /// </summary>
    public void Unsubscribe()
    {
        if (_liveOpsController is null)
            return;
        InternalUnsubscribe();
        _isSubscribed = false;
        _eventBannerVc?.Unsubscribe();
    }

    void IAppHook.OnFocus(bool focused)
    {
        if (focused && _isSubscribed)
            this.LiveOpsDelayFrames(UpdateBannerState, 1);
    }

    void IAppHook.OnQuit() { }

    protected override void OnDestroyed() => InternalUnsubscribe();

    /// <summary>Shows or hides the banner according to the event's current state.</summary>
    private void UpdateBannerState()
    {
        if (Controller is not { IsEnabled: true, CurrentEvent: { CanShowBanner: true } current })
        {
            SetBannerState(LiveOpsBannerState.Hidden, animated: false);
            return;
        }
        if (current is { State: LiveOpsEventState.Missed, CanShowFullUi: false })
        {
            if (!current.PackagesValidation.IsValidatingResources)
                Controller.SetEventFinished(current.Id);
            return;
        }
        if (!TryCreateView(current))
        {
            SetBannerState(LiveOpsBannerState.Hidden, animated: false);
            return;
        }
        if (current.State == LiveOpsEventState.Started)
            ShowRunningEvent(current);
        else if (
            current.State is LiveOpsEventState.Won or LiveOpsEventState.Lost
            || (
                current.State == LiveOpsEventState.Missed
                && current.IsCustomValue(LiveOpsEventProgress.WasInitialized)
                && current.IsCustomValue(LiveOpsEventProgress.BannerShown)
            )
        )
            ShowEndedEvent(current);
    }

    private bool TryCreateView(LiveOpsEvent current)
    {
        if (_eventBannerVc is { } old && (old.EventId != current.Id || !old.Alive))
        {
            old.Unsubscribe();
            old.Node.Destroy();
            _eventBannerVc = null;
            _isBannerShown = false;
        }
        if (_eventBannerVc is not null)
            return true;
        if (current.BannerVc is not { } template)
            return false;
        _eventBannerVc = template.Copy(GetRoot);
        _eventBannerVc.Box.FillParent();
        _eventBannerVc.Initialize(Controller, current.Id);
        _eventBannerVc.Node.Active = false;
        if (_isSubscribed)
            SubscribeView();
        return true;
    }

    private void ShowRunningEvent(LiveOpsEvent current)
    {
        if (current.FinishDate <= LiveOpsTimeManager.Now || !current.IsStartDateReached)
        {
            Controller.UpdateState(allowFinish: true);
            return;
        }
        // The banner is animated only the first time. Its report is sent again when all files of the event are
        // downloaded.
        var wasShown = current.GetCustomValue(LiveOpsEventProgress.BannerShown, out var readiness);
        if (!wasShown || (current.CanShowFullUi && string.IsNullOrEmpty(readiness)))
        {
            current.SetCustomValue(LiveOpsEventProgress.BannerShown, current.CanShowFullUi ? "1" : "");
            LiveopsShowBanner(
                current,
                ready: wasShown || current.PackagesValidation.IsPackagesDownloadedAll,
                Controller.AppStateSender.GetBannerType()
            );
        }
        SetBannerState(LiveOpsBannerState.Active, animated: !wasShown);
    }

    /// <summary>Handles an event that is over before the player has seen the finish popup.</summary>
    private void ShowEndedEvent(LiveOpsEvent current)
    {
        if (_startScreenPopupProvider!.IsNeedToShowPopup())
        {
            _eventBannerVc!.Unsubscribe();
            SetBannerState(LiveOpsBannerState.Active, animated: false);
            _startScreenPopupProvider.InvokeRequest();
        }
        else if (
            Controller.CurrentEvent == current
            && LiveOpsTimeManager.Now <= Controller.GetUiFinishTime(current.Progress, current.Config.Duration)
        )
            SetBannerState(LiveOpsBannerState.Active, animated: false);
    }

    private void SetBannerState(LiveOpsBannerState state, bool animated, Action? callback = null)
    {
        if (state == State && state != LiveOpsBannerState.Active)
        {
            callback?.Invoke();
            return;
        }
        State = state;
        switch (state)
        {
            case LiveOpsBannerState.Active:
                Changed?.Invoke(); // first, because the animation needs the room that the menu makes for the banner
                if (!_isBannerShown)
                    _animation.Show(animated, callback);
                _isBannerShown = true;
                _eventBannerVc?.ShowBanner();
                return;
            case LiveOpsBannerState.Hidden:
                if (_isBannerShown)
                    FadeOut(animated, callback);
                _isBannerShown = false;
                _eventBannerVc?.HideBanner();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(state), state, null);
        }
        Changed?.Invoke();
    }

    /// <summary>Hides the banner. The menu closes the gap only after the animation.</summary>
    private void FadeOut(bool animated, Action? callback)
    {
        _isFadingOut = true;
        _animation.Hide(animated, () =>
        {
            _isFadingOut = false;
            callback?.Invoke();
            Changed?.Invoke();
        });
    }

    private void SubscribeView() => _eventBannerVc?.Subscribe(OnBannerClick, OnFinishTimer);

    private void InternalSubscribe()
    {
        if (_isSubscribedInternal)
            return;
        _isSubscribedInternal = true;
        Controller.EventChanged += UpdateBannerState;
        Controller.EventInitializationStateChanged += OnInitializationChanged;
        Controller.EventStateChanged += OnStateChanged;
        // Updates the banner in each new session, because a new day may have started or the clock may have been
        // changed.
        Controller.AppStateSender.SessionChanged += UpdateBannerState;
    }

    private void InternalUnsubscribe()
    {
        if (!_isSubscribedInternal)
            return;
        _isSubscribedInternal = false;
        Controller.EventChanged -= UpdateBannerState;
        Controller.EventInitializationStateChanged -= OnInitializationChanged;
        Controller.EventStateChanged -= OnStateChanged;
        Controller.AppStateSender.SessionChanged -= UpdateBannerState;
    }

    private void OnInitializationChanged(LiveOpsEvent liveOpsEvent) => UpdateBannerState();

    private void OnStateChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventState state) => UpdateBannerState();
}
