using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.LiveOps.LiveOpsConstants;

namespace KivoChess.LiveOps;

/// <summary>
/// Base class of an event's screen. All callers open this type. The event's pack then says which derived screen is
/// shown. The screen closes by itself when the event can no longer be played.
/// </summary>
public abstract class LiveOpsEventScreenBase : AbstractWindowViewController, IOpen<EventScreenSettings>
{
    [Authored]
    protected Button _backButton = null!;

    [Authored]
    protected Button _infoButton = null!;

    /// <summary>The remaining time. The derived screen starts the timer.</summary>
    [Authored]
    protected KivoTimer _timer = null!;

    [Authored]
    private Asset<LiveOpsLevelPreviewController> _previewControllerTemplate;

    /// <summary>
    /// Parts of the screen that hide the preview of a level when they are tapped. The derived screen subscribes to
    /// them.
    /// </summary>
    [Authored]
    protected Button[] _hidePreviewButtons = [];

    private LiveOpsLevelPreviewController? _previewController;
    private Action? _onSubscribed;
    private bool _wasSubscribed;

    /// <summary>The event that was current when the screen was opened.</summary>
    protected LiveOpsEvent? Event { get; private set; }
    protected int EventId { get; private set; } = -1;
    protected string EventAnalyticsId { get; private set; } = "";
    protected EventScreenSettings? ScreenSettings { get; private set; }
    protected LiveOpsController EventsController { get; private set; } = null!;
    protected ILiveOpsUiAdapter LiveOpsUiAdapter { get; private set; } = null!;

    /// <summary>Whether the screen is about to close, so that nothing new may start.</summary>
    protected bool IsAwaitHide { get; set; }

    /// <summary>Whether the event is over. This never becomes false again while the screen is open.</summary>
    protected bool IsLost { get; private set; }
    protected bool IsOrientationChanging { get; private set; }
    protected bool IsPreview { get; private set; }

    public override string ScreenId => "event_screen";

    /// <summary>The level that the screen shows in its middle.</summary>
    public abstract LiveOpsLevel? CurrentLevel { get; }

    /// <summary>
    /// Preview of a level's position, which is created when it is first needed. Null if the event has no previews.
    /// </summary>
    protected LiveOpsLevelPreviewController? PreviewController
    {
        get
        {
            if (!IsPreview || _previewController is not null)
                return _previewController;
            _previewController = _previewControllerTemplate.Value.Copy(Node);
            _previewController.HideAnimation(animated: false);
            return _previewController;
        }
    }

    private int Segment => EventsController.CurrentSegment;

    protected override void OnInit()
    {
        EventsController = LiveOpsContext.GetInstance<LiveOpsController>()
            ?? throw new LiveOpsException(LiveOpsException.NotInitialized);
        LiveOpsUiAdapter = EventsController.UiAdapter;
    }

    public virtual void Open(EventScreenSettings value)
    {
        Event = EventsController.CurrentEvent;
        ScreenSettings = value;
        EventId = EventsController.CurrentEventId;
        EventAnalyticsId = EventsController.CurrentEventAnalyticsId;
        IsPreview = Event?.IsLevelPreview == true && _previewControllerTemplate.IsSet;
        IsAwaitHide = false;
        OnBoardingAnalytics();
    }

    public override void Subscribe()
    {
        base.Subscribe();
        var onArrived = _onSubscribed;
        _onSubscribed = null;
        if (IsSubscribed)
            onArrived?.Invoke();
    }

    protected override void OnSubscribe()
    {
        _infoButton.Clicked += OnInfoButtonPressed;
        _backButton.Clicked += OnBackButton;
        _manager.OnEscape = OnBackButton;
        EventsController.EventStateChanged += OnEventStateChanged;
        CheckEventLost(showMethod: false);
    }

    protected override void OnUnsubscribe()
    {
        _infoButton.Clicked -= OnInfoButtonPressed;
        _backButton.Clicked -= OnBackButton;
        EventsController.EventStateChanged -= OnEventStateChanged;
    }

    protected override void HideLogic(Action? onComplete)
    {
        _onSubscribed = null;
        LiveOpsUiAdapter.AppPopupStateChanged -= OnAppPopupStateChanged;
        _previewController?.OnScreenHide();
        base.HideLogic(onComplete);
    }

    protected override void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        IsOrientationChanging = true;
        _previewController?.UpdatePosition();
        IsOrientationChanging = false;
    }

    protected virtual void OnInfoButtonPressed()
    {
        SoundClick();
        _manager.Open<LiveOpsEventTutorialPopUpVc, EventScreenSettings>(new() { CurrentPage = 0 }, isPopup: true);
    }

    protected virtual void OnPreviewClick() { }

    /// <summary>
    /// Hides the preview of a level if it covers a part of the screen. A preview beside the content stays visible.
    /// </summary>
    protected void OnHidePreviewButtonClick()
    {
        if (PreviewController is { IsLargeCardUsed: false } preview)
            preview.HideAnimation(animated: true);
    }

    protected virtual void OnBackButton()
    {
        if (!IsSubscribed)
            return;
        SoundClick();
        AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.back);
        Event?.UpdateState(allowFinish: true);
        OpenStartScreen();
    }

    /// <summary>
    /// Runs an action as soon as the screen accepts input, for example when a reward popup has closed. If the action
    /// ran earlier, input would be enabled in the middle of it.
    /// </summary>
    protected void RunWhenSubscribed(Action action)
    {
        if (IsSubscribed)
            action();
        else
            _onSubscribed = action;
    }

    protected void SoundClick() => EventsController.Sounds.PlaySound(SoundPlacement.ButtonClick);

    protected void AnalyticsClosePopup(LiveOpsAnalytics.CloseAction action)
    {
        if (EventId != -1)
            LiveOpsAnalytics.LiveopsPopupClose(
                EventAnalyticsId,
                EventId,
                LiveOpsAnalytics.PopupType.ge_screen,
                action,
                Segment
            );
    }

    /// <summary>
    /// Disables the screen while a popup of the game is open. The derived screen adds this listener when it is shown.
    /// </summary>
    protected void OnAppPopupStateChanged(bool opened)
    {
        if (opened)
        {
            _wasSubscribed = IsSubscribed;
            Unsubscribe();
        }
        else if (_wasSubscribed)
            Subscribe();
    }

    /// <summary>Reports how far a new player has got in his first event.</summary>
    protected virtual void OnBoardingAnalytics()
    {
        if (ScreenSettings!.Placement != LiveOpsAnalytics.OpenPlacement.none)
            LiveOpsAnalytics.LiveopsPopupOpen(
                EventAnalyticsId,
                EventId,
                LiveOpsAnalytics.PopupType.ge_screen,
                ScreenSettings.Placement,
                Segment
            );
        if (Event is null)
            return;
        if (!Event.IsCustomValue(LiveOpsEventProgress.GeScreen))
            Event.SetCustomValue(LiveOpsEventProgress.GeScreen, null);
        Event.ReportOnBoarding(OnBoardingStep.GeScreen);
        if (Event.Progress.CompletedOnBoardingSteps.Contains(OnBoardingStep.GameFinish))
            Event.ReportOnBoarding(OnBoardingStep.GeScreenAgain);
    }

    /// <summary>Closes the screen if its event is over and no reward is waiting for the player.</summary>
    /// <param name="showMethod">
    /// Whether the screen is being shown, or a reward popup above it has closed. False if only the event's state has
    /// changed.
    /// </param>
    protected void CheckEventLost(bool showMethod)
    {
        if (
            IsLost
            || Event is not { State: not LiveOpsEventState.Won } liveOpsEvent
            || liveOpsEvent.FinishDate > LiveOpsTimeManager.Now
        )
            return;
        liveOpsEvent.SetCustomValue(LiveOpsEventProgress.LastLevel, null);
        var hasRewardsToShow = liveOpsEvent.Progress.NotVisitedRewards is { Count: > 0 };
        var isFromLostLevel =
            ScreenSettings is { } settings && (settings.OpenPlacement & ~LiveOpsScreenPlacement.LosePlacements) == 0;
        IsLost =
            EventsController.IsUiTimeFinished(liveOpsEvent.FinishDate)
            || (showMethod && !hasRewardsToShow && isFromLostLevel);
        if (!IsLost)
            return;
        IsAwaitHide = true;
        liveOpsEvent.UpdateState(allowFinish: true);
        this.LiveOpsDelayFrames(
            () =>
            {
                AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.time_end);
                OpenStartScreen();
            },
            1
        );
    }

    private void OnEventStateChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventState state) =>
        CheckEventLost(showMethod: false);

    /// <summary>Closes all windows of the event, because the same screen may also be open below this one.</summary>
    private void OpenStartScreen() => EventsController.OpenStartScreen();
}
