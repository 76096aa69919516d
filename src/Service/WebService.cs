using System.Net;
using System.Net.Sockets;

namespace KivoChess.Service;

/// <summary>
/// The web services of the game on this machine. The address is known and takes requests as soon as the object exists; they wait
/// for their answers until <see cref="Start"/>, so that a game can show its first screen before any of this costs it time.
/// </summary>
public sealed class WebService : IDisposable
{
    private readonly WebServiceOptions _options;
    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly Lock _lock = new();
    private Task<WebHost>? _host;
    private bool _isDisposed;

    /// <exception cref="SocketException">Somebody else has the port.</exception>
    public WebService(WebServiceOptions options)
    {
        _options = options;
        try
        {
            _socket.Bind(new IPEndPoint(IPAddress.Loopback, options.Port));
            _socket.Listen();
        }
        catch
        {
            _socket.Dispose();
            throw;
        }
        Address = new($"http://{_socket.LocalEndPoint}/");
    }

    public Uri Address { get; }

    /// <summary>Begins to answer, on another thread. More than one call does no more than the first.</summary>
    /// <returns>Ends when the first answer can be given.</returns>
    public Task Start()
    {
        lock (_lock)
        {
            ObjectDisposedException.ThrowIf(_isDisposed, this);
            return _host ??= Task.Run(StartHost);
        }
    }

    /// <summary>Answers what it is just working on, for a moment at most, and then no longer takes requests.</summary>
    public void Dispose()
    {
        lock (_lock)
        {
            if (_isDisposed) return;
            _isDisposed = true;
        }
        try { _host?.GetAwaiter().GetResult().Dispose(); }
        catch (Exception problem) when (!_host!.IsFaulted) { _options.OnError(problem); }
        catch { }       // told when it failed to start
        _socket.Dispose();
    }

    private async Task<WebHost> StartHost()
    {
        try { return await WebHost.Start(_socket, _options); }
        catch (Exception problem)
        {
            _socket.Dispose();        // whoever waits at it hears at once that nobody will come
            _options.OnError(problem);
            throw;
        }
    }
}
