/*
 * Runs the view inside an event's banner, with its button, countdown and callbacks. Initialize
 * comes first, because the current event is read through the controller that it stores. Subscribe
 * and Unsubscribe then connect and release the click and timer callbacks. ShowBanner picks the
 * look from the event's state, and either starts the countdown or hides the timer.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Base class of the view inside an event's banner. Its template is loaded with the event.</summary>
public abstract class LiveOpsBannerVcBase : Component
{
    [Authored]
    protected LiveOpsBannerTimer Timer = null!;

    [Authored]
    protected Group? CanvasGroup;

    private bool _isSubscribed;

    protected LiveOpsController? LiveOpsController { get; private set; }
    /// <summary>
    /// Read from the controller at each access, so it can be another event than the one in EventId.
    /// </summary>
    protected LiveOpsEvent? CurrentEvent => LiveOpsController?.CurrentEvent;
    protected Action? BannerClick { get; private set; }

    /// <summary>Id of the event that the view belongs to.</summary>
    public int EventId { get; private set; } = -1;

    protected abstract void OnInitialize();
    protected abstract void OnSubscribe();
    protected abstract void OnUnsubscribe();

    /// <summary>Shows the event's current state.</summary>
    public abstract void ShowBanner();
    public abstract void HideBanner();

    public void Initialize(LiveOpsController controller, int eventId)
    {
        // A view is bound once: later calls keep the first controller and event id.
        if (LiveOpsController is not null)
            return;
        LiveOpsController = controller;
        EventId = eventId;
        CanvasGroup ??= Node.Get<Group>();
        OnInitialize();
    }

    public void Subscribe(Action onBannerClick, Action onTimerFinished)
    {
        if (_isSubscribed)
            return;
        _isSubscribed = true;
        // Must be set before OnSubscribe, where LiveOpsBannerVcDefault hands it to its button.
        BannerClick = onBannerClick;
        Timer.SetFinishCallback(onTimerFinished);
        OnSubscribe();
    }

    public void Unsubscribe()
    {
        if (!_isSubscribed)
            return;
        _isSubscribed = false;
        BannerClick = null;
        // Does not stop the countdown, only the report of its end.
        Timer.SetFinishCallback(null);
        OnUnsubscribe();
    }

    protected void StartTimer()
    {
        // Stops first, so that no old countdown runs on when there is no current event.
        Timer.StopTimer();
        if (CurrentEvent is { } current)
            Timer.StartTimer(current.FinishDate);
    }
}

/// <summary>A view with a button and the remaining time.</summary>
[PackSafe]
public sealed class LiveOpsBannerVcDefault : LiveOpsBannerVcBase
{
    [Authored]
    private LiveOpsBannerButtonDefault _button = null!;

    protected override void OnInitialize() { }

    protected override void OnSubscribe() => _button.Subscribe(BannerClick!);

    protected override void OnUnsubscribe() => _button.Unsubscribe();

    public override void ShowBanner()
    {
        Node.Active = true;
        if (CurrentEvent?.State == LiveOpsEventState.Started)
        {
            _button.SetStateActive();
            StartTimer();
            return;
        }
        // Lost, missed and a missing event all end in the "lose" look.
        if (CurrentEvent?.State == LiveOpsEventState.Won)
            _button.SetStateStubWin();
        else
            _button.SetStateStubLose();
        Timer.StopTimer();
        Timer.HideTimer();
    }

    /// <summary>
    /// Leaves the node active, because the banner may still be fading out at this point.
    /// </summary>
    public override void HideBanner() => _button.HideBanner();
}

/// <summary>Shows the event's remaining time in a box that is as wide as the text.</summary>
[PackSafe]
public sealed class LiveOpsBannerTimer : Component
{
    [Authored]
    private CountdownText _countdown = null!;

    [Authored]
    private Box _rootRt = null!;

    private Action? _finishTimerCallback;

    /// <param name="callback">Called once, when the time is over.</param>
    public void SetFinishCallback(Action? callback) => _finishTimerCallback = callback;

    public void StartTimer(DateTime finishTime)
    {
        _rootRt.Active = true;
        // The lambda reads the field only when the time is over, so a callback that is replaced or
        // cleared after the start still takes effect.
        _countdown.StartCountdown(finishTime, LiveOpsLocalization.FormatTimer, () => _finishTimerCallback?.Invoke());
    }

    public void StopTimer() => _countdown.Stop();

    public void HideTimer() => _rootRt.Active = false;

    /// <summary>
    /// Listens only while active, because the static event would otherwise keep a reference to this
    /// component.
    /// </summary>
    protected override void OnActivated() => LiveOpsLocalization.LanguageChanged += OnLanguageChanged;

    protected override void OnDeactivated() => LiveOpsLocalization.LanguageChanged -= OnLanguageChanged;

    private void OnLanguageChanged()
    {
        if (_countdown.IsRunning)
            _countdown.UpdateText();
    }
}
