using System.Net.NetworkInformation;

namespace KivoChess.Engine;

/// <summary>Which kind of network the device has; a computer's counts as local.</summary>
public enum Reachability { None, Carrier, Local }

/// <summary>Says whether it makes sense to ask a server.</summary>
/// <param name="known">
/// Takes the place of asking the system, which says "none" where only this machine itself can be reached, even if that is enough.
/// </param>
public sealed class Network(Reachability? known)
{
    private const int MillisecondsBetweenLooks = 1000;
    private long _lookedAt = long.MinValue / 2;

    public Reachability Reachability
    {
        get
        {
            if (known is { } fixedAnswer) return fixedAnswer;
            if (Environment.TickCount64 - _lookedAt < MillisecondsBetweenLooks) return field;
            _lookedAt = Environment.TickCount64;
            return field = NetworkInterface.GetIsNetworkAvailable() ? Reachability.Local : Reachability.None;
        }
    }
}
