using KivoChess.Core;

namespace KivoChess.Native;

/// <summary>
/// Requests the number of unread replies, but not too often: only for some days after the player has opened the help
/// desk, with a pause after each request, and not again once there is an unread reply.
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
    private DateTime _lastZendeskOpened;
    private DateTime _lastRequest;
    private DateTime _requestedAt; // default if no request is pending
    private int _daysFromLastZendeskOpen = DefaultDaysFromLastZendeskOpen;
    private int _requestInterval = DefaultRequestIntervalSeconds;
    private bool _isRequestBlocked;

    public int MessagesCount { get; set; }

    /// <summary>When the player last opened the help desk, or a time in the year 1 if he never did.</summary>
    public DateTime LastZendeskOpened
    {
        get
        {
            if (_lastZendeskOpened != default)
                return _lastZendeskOpened;
            if (!WrapperSaveHelper.TryToRead(LastOpenedKey, out _lastZendeskOpened))
                _lastZendeskOpened = ETime.UtcNow.AddSeconds(-_requestInterval - 1);
            else if (_lastZendeskOpened == default)
                _lastZendeskOpened = _lastZendeskOpened.AddSeconds(1);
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
        // After this time a request counts as failed, otherwise a missing response would block all later ones.
        if (_isRequestBlocked || TimeSince(_requestedAt).TotalSeconds < MaxResponseSeconds)
            return;
        if (TimeSince(_lastRequest).TotalSeconds <= _requestInterval)
            return;
        if (TimeSince(LastZendeskOpened).TotalDays >= _daysFromLastZendeskOpen)
            return;
        _requestedAt = _lastRequest = ETime.UtcNow;
        implementation.RequestUnreadMessagesCount();
    }

    /// <summary>Called with the number of unread replies, or with -1 if the request has failed.</summary>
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

    /// <summary>
    /// Returns the time that has passed. A time in the future comes from a wrong clock, and counts as past.
    /// </summary>
    private static TimeSpan TimeSince(DateTime time) => (ETime.UtcNow - time).Duration();

    private void OnConfigUpdated()
    {
        if (_configController!.TryGetValue(IntervalKey, out int interval))
            _requestInterval = interval;
        if (_configController.TryGetValue(DaysKey, out int days))
            _daysFromLastZendeskOpen = days;
    }
}
