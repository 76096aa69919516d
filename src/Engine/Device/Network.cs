using System.Net.NetworkInformation;

namespace KivoChess.Engine;

/// <summary>Which kind of network the device has; a computer's counts as local.</summary>
public enum Reachability { None, Carrier, Local }

/// <summary>Says whether it makes sense to ask a server.</summary>
/// <param name="known">See <see cref="FixedReachability"/>.</param>
public sealed class Network(Reachability? known)
{
    private const int CheckMilliseconds = 1000;
    private bool _isServiceLocal;
    private long _checkedAt = long.MinValue / 2;

    /// <summary>Wins over all else: a test says what the player has.</summary>
    public Reachability? FixedReachability { get; set; } = known;

    /// <summary>
    /// Where the game's service is, as soon as that is known. One on this machine can always be reached, whatever the system says.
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
            if (FixedReachability is { } fixedAnswer) return fixedAnswer;
            if (_isServiceLocal) return Reachability.Local;
            if (Environment.TickCount64 - _checkedAt < CheckMilliseconds) return field;
            _checkedAt = Environment.TickCount64;
            return field = NetworkInterface.GetIsNetworkAvailable() ? Reachability.Local : Reachability.None;
        }
    }
}
