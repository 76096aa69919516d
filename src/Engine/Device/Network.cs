using System.Net.NetworkInformation;

namespace KivoChess.Engine;

/// <summary>Kind of network that the device has. A computer's network counts as local.</summary>
public enum Reachability
{
    None,
    Carrier,
    Local,
}

/// <summary>Reports whether servers can be reached.</summary>
/// <param name="known">See <see cref="FixedReachability"/>.</param>
public sealed class Network(Reachability? known)
{
    private const int CheckMilliseconds = 1000;
    private bool _isServiceLocal;
    private long _checkedAt = long.MinValue / 2;

    /// <summary>Value that replaces the real state. Used by tests.</summary>
    public Reachability? FixedReachability { get; set; } = known;

    /// <summary>
    /// Address of the game's service, or null until it is known. A service on this machine can always be reached,
    /// whatever the system reports.
    /// </summary>
    public Uri? Service
    {
        get;
        set
        {
            field = value;
            _isServiceLocal = value is { IsAbsoluteUri: true, IsLoopback: true };
        }
    }

    public Reachability Reachability
    {
        get
        {
            if (FixedReachability is { } fixedAnswer)
                return fixedAnswer;
            if (_isServiceLocal)
                return Reachability.Local;
            if (Environment.TickCount64 - _checkedAt < CheckMilliseconds)
                return field;
            _checkedAt = Environment.TickCount64;
            return field = NetworkInterface.GetIsNetworkAvailable() ? Reachability.Local : Reachability.None;
        }
    }
}
