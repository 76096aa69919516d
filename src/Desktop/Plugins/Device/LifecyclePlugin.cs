using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Reports whether the game is in the background, which means that its window is not visible or an ad covers it. Also
/// counts sessions. A new one starts when the player returns after a longer time, and on each new day.
/// </summary>
internal sealed class LifecyclePlugin : NativePlugin
{
    private const int MaxAwaySeconds = 30;

    private readonly LocalDevice _device;
    private int _session;
    private DateTime _sessionDay; // local date when the session started
    private double? _hiddenSince;
    private bool _isInBackground;
    private bool _isSessionOver;

    public LifecyclePlugin(LocalDevice device)
    {
        _device = device;
        if (device["running"] is not null)
            device.SetTime("crashed", device.World.Clock.Utc);
        device["running"] = "yes";
        device.Events.Ended += () => device["running"] = null;
    }

    /// <summary>Whether an ad covers the game.</summary>
    public bool IsCoveredByAd { get; set; }

    /// <summary>
    /// Raised when the game goes to the background, and when a new day starts while the game is visible.
    /// </summary>
    public event Action? Left;

    public void LifecycleInit()
    {
        if (_session > 0)
            return;
        StartSession();
        _device.Events.Frame += CheckState;
    }

    public int GetCurrentSessionId() => _session;

    /// <summary>
    /// Reports that the player has returned, because he has followed a link. The game may not have been in the
    /// background.
    /// </summary>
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
            if (_isSessionOver)
                StartSession();
            else
                SendSessionState("merged");
        }
        else if (isVisible && _sessionDay != _device.World.Clock.Local.Date)
        {
            Left?.Invoke();
            StartSession();
        }
        if (_isInBackground == (!isVisible || IsCoveredByAd))
            return;
        _isInBackground = !_isInBackground;
        Send(
            "ELApplicationStateChanged",
            _isInBackground ? """{"state":"background"}""" : """{"state":"foreground"}"""
        );
    }

    private void StartSession()
    {
        _isSessionOver = false;
        _sessionDay = _device.World.Clock.Local.Date;
        _session = 1 + (int.TryParse(_device["session"], CultureInfo.InvariantCulture, out var last) ? last : 0);
        _device["session"] = _session.ToString(CultureInfo.InvariantCulture);
        SendSessionState("started");
    }

    private void SendSessionState(string state) =>
        Send(
            "ELSessionStateChanged",
            string.Create(CultureInfo.InvariantCulture, $$"""{"state":"{{state}}","id":{{_session}}}""")
        );
}
