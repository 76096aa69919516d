using System.Net;
using System.Net.Sockets;

namespace KivoChess.Service;

/// <summary>
/// Runs the game's web services on this machine. The address accepts requests as soon as the object exists, but they
/// are answered only after <see cref="Start"/>, so that the game can show its first screen before the service takes any
/// time.
/// </summary>
public sealed class WebService : IDisposable
{
    private readonly WebServiceOptions _options;
    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly Lock _lock = new();
    private Task<WebHost>? _host;
    private bool _isDisposed;

    /// <exception cref="SocketException">The port is already in use.</exception>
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

    /// <summary>Starts to answer requests, on another thread. Further calls have no effect.</summary>
    /// <returns>A task that ends when requests can be answered.</returns>
    public Task Start()
    {
        lock (_lock)
        {
            ObjectDisposedException.ThrowIf(_isDisposed, this);
            return _host ??= Task.Run(StartHost);
        }
    }

    /// <summary>Finishes the current requests, but waits no longer than a second, and then closes the port.</summary>
    public void Dispose()
    {
        lock (_lock)
        {
            if (_isDisposed)
                return;
            _isDisposed = true;
        }
        try
        {
            _host?.GetAwaiter().GetResult().Dispose();
        }
        catch (Exception problem) when (!_host!.IsFaulted)
        {
            _options.OnError(problem);
        }
        catch { } // already reported when the start failed
        _socket.Dispose();
    }

    private async Task<WebHost> StartHost()
    {
        try
        {
            return await WebHost.Start(_socket, _options);
        }
        catch (Exception problem)
        {
            _socket.Dispose(); // closes the port, so that waiting requests fail at once
            _options.OnError(problem);
            throw;
        }
    }
}
