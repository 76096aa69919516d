using KivoChess.Core;

namespace KivoChess.Native;

/// <summary>
/// Asks for the number of unread answers, and does so rarely: for some days after the player opened the help desk, one
/// request at a time with a pause between them, and not again once there is something to read.
/// </summary>
public sealed class ZendeskRequestMessagesController(IKivoZendeskImplementation implementation, Action<int> callback)
{
    private const int DefaultDaysFromLastZendeskOpen = 10;
    private const int DefaultRequestIntervalSeconds = 60;
    private const int MaxResponseSeconds = 120;
    private const string IntervalKey = "zendesk_requests_interval_sec";
    private const string DaysKey = "zendesk_days_after_ticket";
    private const string LastOpenedKey = "LastZendeskOpened";

    private IConfigController? _configController;
    private DateTime _lastZendeskOpened, _lastRequest;
    private DateTime _requestedAt;                      // zero unless an answer is due
    private int _daysFromLastZendeskOpen = DefaultDaysFromLastZendeskOpen, _requestInterval = DefaultRequestIntervalSeconds;
    private bool _isRequestBlocked;

    public int MessagesCount { get; set; }

    /// <summary>Read from the disk once a run. For someone who never opened the help desk it lies at the beginning of time.</summary>
    public DateTime LastZendeskOpened
    {
        get
        {
            if (_lastZendeskOpened != default) return _lastZendeskOpened;
            if (!WrapperSaveHelper.TryToRead(LastOpenedKey, out _lastZendeskOpened))
                _lastZendeskOpened = ETime.UtcNow.AddSeconds(-_requestInterval - 1);
            else if (_lastZendeskOpened == default) _lastZendeskOpened = _lastZendeskOpened.AddSeconds(1);
            return _lastZendeskOpened;
        }
        set
        {
            _lastZendeskOpened = value;
            _isRequestBlocked = false;
            WrapperSaveHelper.Save(LastOpenedKey, value);
        }
    }

    public void SetConfigController(IConfigController configController)
    {
        _configController = configController;
        configController.ConfigUpdated += OnConfigUpdated;
        OnConfigUpdated();
    }

    public void RequestUnreadMessagesCount()
    {
        // An answer that never comes must not end all further questions.
        if (_isRequestBlocked || TimeSince(_requestedAt).TotalSeconds < MaxResponseSeconds) return;
        if (TimeSince(_lastRequest).TotalSeconds <= _requestInterval) return;
        if (TimeSince(LastZendeskOpened).TotalDays >= _daysFromLastZendeskOpen) return;
        _requestedAt = _lastRequest = ETime.UtcNow;
        implementation.RequestUnreadMessagesCount();
    }

    /// <summary>-1 stands for an answer that could not be had: the last count stays.</summary>
    public void RequestCallback(int count)
    {
        _requestedAt = default;
        if (count != -1)
        {
            MessagesCount = count;
            _isRequestBlocked |= count > 0;
        }
        callback(MessagesCount);
    }

    public void ZendeskClosed()
    {
        _lastRequest = default;
        RequestUnreadMessagesCount();
    }

    /// <summary>A moment that is still to come was noted by a wrong clock.</summary>
    private static TimeSpan TimeSince(DateTime time) => (ETime.UtcNow - time).Duration();

    private void OnConfigUpdated()
    {
        if (_configController!.TryGetValue(IntervalKey, out int interval)) _requestInterval = interval;
        if (_configController.TryGetValue(DaysKey, out int days)) _daysFromLastZendeskOpen = days;
    }
}
