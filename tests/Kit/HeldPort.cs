using System.Net;
using System.Net.Sockets;

namespace KivoChess.Kit;

/// <summary>
/// Reserves the port of a stopped service, so that clients are refused. Otherwise the system could give the port to
/// another test's service. Only used on Linux, because on a Mac clients would wait instead, and on Windows the port may
/// still be in use for a moment.
/// </summary>
public sealed class HeldPort : IDisposable
{
    private readonly Socket _door = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);

    public HeldPort(int port)
    {
        if (OperatingSystem.IsLinux())
            _door.Bind(new IPEndPoint(IPAddress.Loopback, port)); // bound but not listening
    }

    public void Dispose() => _door.Dispose();
}
