using System.Net;
using System.Net.Sockets;

namespace KivoChess.Kit;

/// <summary>
/// The address of a service that is away: whoever calls is refused. Left free, the system might give it to another test, whose service would answer then.
/// </summary>
public sealed class HeldPort : IDisposable
{
    private readonly Socket _door = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);

    public HeldPort(int port) => _door.Bind(new IPEndPoint(IPAddress.Loopback, port));     // and nobody listens

    public void Dispose() => _door.Dispose();
}
