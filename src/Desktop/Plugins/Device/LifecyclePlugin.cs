using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// The game is in the background while its window cannot be seen or an advertisement covers it. A session ends when the
/// player stays away; who comes back soon goes on with the old one. A window that is never put away has a new one each day.
/// </summary>
internal sealed class LifecyclePlugin : NativePlugin
{
    private const int MaxAwaySeconds = 30;

    private readonly LocalDevice _device;
    private int _session;
    private DateTime _sessionDay;      // on which it began
    private double? _hiddenSince;
    private bool _isInBackground, _isSessionOver;

    public LifecyclePlugin(LocalDevice device)
    {
        _device = device;
        if (device["running"] is not null) device.SetTime("crashed", device.World.Clock.Utc);
        device["running"] = "yes";
        device.Events.Ended += () => device["running"] = null;
    }

    /// <summary>Set while something covers the game.</summary>
    public bool IsCovered { get; set; }

    /// <summary>The player has put the game into the background, or has left a day behind in it.</summary>
    public event Action? Left;

    public void LifecycleInit()
    {
        if (_session > 0) return;
        StartSession();
        _device.Events.Frame += CheckState;
    }

    public int GetCurrentSessionId() => _session;

    /// <summary>The player has come through a link, though he may not have been away.</summary>
    internal void OnLinkFollowed() => SendSessionState("merged");

    private void CheckState()
    {
        var isVisible = _device.World.Visible;
        var now = _device.World.Clock.RealNow;
        if (!isVisible && _hiddenSince is null)
        {
            _hiddenSince = now;
            Left?.Invoke();
            SendSessionState("may_stop");
        }
        else if (!isVisible && !_isSessionOver && now - _hiddenSince > MaxAwaySeconds)
        {
            _isSessionOver = true;
            SendSessionState("stopped");
        }
        else if (isVisible && _hiddenSince is not null)
        {
            _hiddenSince = null;
            if (_isSessionOver) StartSession();
            else SendSessionState("merged");
        }
        else if (isVisible && _sessionDay != _device.World.Clock.Local.Date)
        {
            Left?.Invoke();
            StartSession();
        }
        if (_isInBackground == (!isVisible || IsCovered)) return;
        _isInBackground = !_isInBackground;
        Send("ELApplicationStateChanged", _isInBackground ? """{"state":"background"}""" : """{"state":"foreground"}""");
    }

    private void StartSession()
    {
        (_isSessionOver, _sessionDay) = (false, _device.World.Clock.Local.Date);
        _session = 1 + (int.TryParse(_device["session"], CultureInfo.InvariantCulture, out var last) ? last : 0);
        _device["session"] = _session.ToString(CultureInfo.InvariantCulture);
        SendSessionState("started");
    }

    private void SendSessionState(string state) =>
        Send("ELSessionStateChanged", string.Create(CultureInfo.InvariantCulture, $$"""{"state":"{{state}}","id":{{_session}}}"""));
}
