using System.Net;
using System.Net.Sockets;

namespace KivoChess.Kit;

/// <summary>
/// The address of a service that is away: whoever calls is refused. Left free, the system might give it to another test, whose service would answer then.
/// Only on Linux: a Mac would let callers wait without an answer, and on Windows a port may be in use for a moment after its service has gone.
/// </summary>
public sealed class HeldPort : IDisposable
{
    private readonly Socket _door = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);

    public HeldPort(int port)
    {
        if (OperatingSystem.IsLinux()) _door.Bind(new IPEndPoint(IPAddress.Loopback, port));     // and nobody listens
    }

    public void Dispose() => _door.Dispose();
}
