using System.Net.NetworkInformation;

namespace KivoChess.Engine;

/// <summary>Which kind of network the device has; a computer's counts as local.</summary>
public enum Reachability { None, Carrier, Local }

/// <summary>Says whether it makes sense to ask a server.</summary>
/// <param name="known">See <see cref="Known"/>.</param>
public sealed class Network(Reachability? known)
{
    private const int MillisecondsBetweenLooks = 1000;
    private bool _isServiceHere;
    private long _lookedAt = long.MinValue / 2;

    /// <summary>Wins over all else: a test says what the player has.</summary>
    public Reachability? Known { get; set; } = known;

    /// <summary>
    /// Where the game's service is, as soon as that is known. One on this machine can always be reached, whatever the system says.
    /// </summary>
    public Uri? Service
    {
        get;
        set
        {
            field = value;
            _isServiceHere = value is { IsAbsoluteUri: true, IsLoopback: true };
        }
    }

    public Reachability Reachability
    {
        get
        {
            if (Known is { } fixedAnswer) return fixedAnswer;
            if (_isServiceHere) return Reachability.Local;
            if (Environment.TickCount64 - _lookedAt < MillisecondsBetweenLooks) return field;
            _lookedAt = Environment.TickCount64;
            return field = NetworkInterface.GetIsNetworkAvailable() ? Reachability.Local : Reachability.None;
        }
    }
}
