/*
 * Runs the popup that ends an event, from its texts to the final removal. Open must come first: it
 * stores the settings, the event's ids and the text keys that ShowLogic and BuildLayout then use.
 * The button and Escape share one handler, and HideLogic covers a close by another path. These
 * paths meet in Finish and ReportClosed, whose flags let each act once per showing.
 */
using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.LiveOps.EventFinishedPopUpSettings;
using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>Settings for the finish popup of an event.</summary>
public sealed class EventFinishedPopUpSettings
{
    public enum EventFinishStatus
    {
        All = 0,
        Partially = 1,
        Nothing = 2,
    }

    public required EventFinishStatus FinishStatus { get; init; }
    public required LiveOpsEventType EventType { get; init; }

    /// <summary>Called once when the popup closes for any reason.</summary>
    public Action? Callback { get; init; }
}

/// <summary>The finish popup of an event. When it closes, the event is finally removed.</summary>
public sealed class EventFinishedPopUpVc : AbstractWindowViewController, IOpen<EventFinishedPopUpSettings>
{
    [Authored]
    private Button _activeButton = null!;

    [Authored]
    private LocalizedRichTextField _titleText = null!;

    [Authored]
    private LocalizedRichTextField _messageText = null!;

    [Authored]
    private LocalizedRichTextField _buttonText = null!;

    [Authored]
    private LiveOpsFinishPopupDynamicConfigurator _dynamicConfigurator = null!;

    /// <summary>Shows that the time is over.</summary>
    [Authored]
    private Asset<Node> _timerTemplate;

    [Authored]
    private Box _templatesParent = null!;

    private LiveOpsController _controller = null!;
    private EventFinishedPopUpSettings _settings = null!;
    private PopupType _windowType;
    /// <summary>
    /// The ids are -1 until Open copies them from the controller, so that finishing and reporting
    /// keep naming the same event even if the current one changes meanwhile.
    /// </summary>
    private int _eventId = -1;
    private int _segmentId = -1;
    private string _eventName = "";
    private string _screenId = "";
    private bool _isFinished;
    private bool _isCloseReported;
    private Node? _timerInstance;
    private LiveOpsFinishLayoutBase? _finishLayoutInstance;

    public override string ScreenId => _screenId;

    protected override void OnInit() =>
        _controller = LiveOpsContext.GetInstance<LiveOpsController>()
            ?? throw new LiveOpsException(LiveOpsException.NotInitialized);

    public void Open(EventFinishedPopUpSettings value)
    {
        _settings = value;
        _eventId = _controller.CurrentEventId;
        _eventName = _controller.CurrentEventAnalyticsId;
        _segmentId = _controller.CurrentSegment;
        // Only All counts as a win. Partially and Nothing share the time-over type here and the
        // same three texts below, but BuildLayout still passes the exact status when it picks the
        // template.
        var isWon = value.FinishStatus == EventFinishStatus.All;
        _windowType = isWon ? PopupType.g_event_win : PopupType.g_event_time_over;
        LiveopsPopupOpen(_eventName, _eventId, _windowType, OpenPlacement.g_startscreen, _segmentId);
        // For example, Partially gives "partially_finished_event_popup".
        _screenId = $"{value.FinishStatus}_finished_event_popup".ToLowerInvariant();
        var (title, message, button) = value.FinishStatus switch
        {
            EventFinishStatus.All => (
                LiveOpsLKeys.liveops_completed_title,
                LiveOpsLKeys.liveops_completed_text,
                LiveOpsLKeys.liveops_completed_button_ok
            ),
            EventFinishStatus.Partially or EventFinishStatus.Nothing => (
                LiveOpsLKeys.liveops_end_nexttime_title,
                LiveOpsLKeys.liveops_end_nexttime_text2,
                LiveOpsLKeys.liveops_end_nexttime_button
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(value), value.FinishStatus, null),
        };
        _titleText.KeyProperty = title.ToString();
        _messageText.KeyProperty = message.ToString();
        _buttonText.KeyProperty = button.ToString();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        // Clears both guards, so that a window that is shown again can finish its event and call
        // its callback again.
        _isFinished = _isCloseReported = false;
        // The base gets null instead of onComplete, because the callback may run only after the
        // layout has been built and shown, at the end of this method.
        base.ShowLogic(null);
        // The layout below needs the size of these texts in the fonts of the current language.
        _titleText.StartNow();
        _messageText.StartNow();
        BuildLayout();
        _finishLayoutInstance!.Show(_controller);
        onComplete?.Invoke();
    }

    protected override void HideLogic(Action? onComplete)
    {
        base.HideLogic(onComplete);
        // The picture is null if the popup is hidden before BuildLayout has created one.
        _finishLayoutInstance?.Hide();
        Finish();
        ReportClosed();
    }

    protected override void OnSubscribe()
    {
        _activeButton.Clicked += OnActiveButtonPressed;
        // Escape is a single assigned handler, not an added listener, so this replaces the
        // previous one, and OnUnsubscribe clears it.
        _manager.OnEscape = OnActiveButtonPressed;
    }

    protected override void OnUnsubscribe()
    {
        _activeButton.RemoveClickListeners();
        _manager.OnEscape = null;
    }

    /// <summary>Finishes the event once, however the popup was closed.</summary>
    private void Finish()
    {
        if (_isFinished)
            return;
        _isFinished = true;
        _controller.SetEventFinished(_eventId, isFinishPopupSeen: true);
    }

    private void OnActiveButtonPressed()
    {
        // Escape arrives here too, so it is also reported as ok.
        LiveopsPopupClose(_eventName, _eventId, _windowType, CloseAction.ok, _segmentId);
        _controller.Sounds.PlaySound(SoundPlacement.ButtonClick);
        _manager.Close<EventFinishedPopUpVc>(withOpenPrevious: false);
        // Does nothing if Close has already run HideLogic. Otherwise the callback runs now,
        // without waiting for the hiding.
        ReportClosed();
    }

    private void ReportClosed()
    {
        if (_isCloseReported)
            return;
        // Set before the call, so that a callback that closes the popup again does not run twice.
        _isCloseReported = true;
        _settings.Callback?.Invoke();
    }

    /// <summary>
    /// The order matters: the title's extra height moves all parts below it, the timer's height
    /// moves the message, and the total height sums them up. With the configurator's default
    /// values, a title 58 high adds 58 - 29 = 29, so with a timer the message starts at 76 + 29 +
    /// 200 + 44 = 349.
    /// </summary>
    private void BuildLayout()
    {
        _dynamicConfigurator.ConfigureWidth(_controller.WindowsManager);
        _dynamicConfigurator.ConfigureTitle(_titleText.Node.Get<Label>()!);
        var items = _controller.CurrentEvent?.Resources.GetFinishPopupSettings()
            ?? throw new LiveOpsException($"The pack of event {_eventId} has no settings for the finish popup");
        var (template, offset) = items.GetTemplateAndOffset(_settings.FinishStatus, _settings.EventType);
        // The copies of the previous showing are destroyed first, or they would pile up under the
        // same parent.
        _finishLayoutInstance?.Node.Destroy();
        _finishLayoutInstance = template.Copy(_templatesParent);
        _dynamicConfigurator.ConfigureMainElement(_finishLayoutInstance.Box, offset);
        _timerInstance?.Destroy();
        // A won event has no timer. The null then makes the configurator reserve no height for it.
        _timerInstance =
            _settings.FinishStatus != EventFinishStatus.All && _timerTemplate.IsSet
                ? _timerTemplate.Value.Copy(_templatesParent)
                : null;
        _dynamicConfigurator.ConfigureTimer((Box?)_timerInstance);
        _dynamicConfigurator.ConfigureMessage(_messageText.Node.Get<Label>()!);
        _dynamicConfigurator.ConfigureTotalHeight();
    }
}
