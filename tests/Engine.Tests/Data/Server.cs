/*
 * Answers HTTP requests on the local machine with text that a test has composed byte by byte, so
 * that broken, slow and endless responses can be tried. The constructor starts Serve, which
 * accepts connections in the background and gives each one its own Talk loop. Talk reads a whole
 * request, stores it in Asked and sends the parts of Answer, so a test must set Answer before it
 * sends its request.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace KivoChess.Engine.Tests.Data;

/// <summary>A local web server that sends exactly the given bytes and remembers the last request.</summary>
internal sealed class Server : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, which Url then reads from the listener.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly List<TcpClient> _clients = [];

    public Server()
    {
        _listener.Start();
        _ = Serve();
    }

    public string Url => $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/";

    /// <summary>
    /// Response to each request. If it has several parts, each call of <see cref="More"/> sends the next part.
    /// </summary>
    public string[] Answer { get; set; } = [];

    /// <summary>Whether to close the connection after the response.</summary>
    public bool HangsUp { get; set; }
    public string Asked { get; private set; } = "";

    private readonly SemaphoreSlim _more = new(0);

    public void More() => _more.Release();

    public void Dispose()
    {
        _listener.Dispose();
        _clients.ForEach(client => client.Dispose());
        _more.Dispose();
    }

    private async Task Serve()
    {
        while (true)
        {
            var client = await _listener.AcceptTcpClientAsync();
            _clients.Add(client);
            _ = Talk(client.GetStream());
        }
    }

    private async Task Talk(NetworkStream stream)
    {
        // An empty request means that the client has closed the connection. Otherwise the loop
        // waits for the next request on the same connection.
        while (await ReadRequest(stream) is { Length: > 0 } request)
        {
            Asked = request;
            for (var part = 0; part < Answer.Length; part++)
            {
                // The first part goes out at once and each later one uses up one release. Releases
                // are counted, so a test may call More in advance.
                if (part > 0)
                    await _more.WaitAsync();
                // Latin1 turns each character up to 255 into the byte of the same value, so an
                // answer can also contain binary data.
                await stream.WriteAsync(Encoding.Latin1.GetBytes(Answer[part]));
            }
            if (HangsUp)
                stream.Close();
        }
    }

    private static async Task<string> ReadRequest(NetworkStream stream)
    {
        var request = new StringBuilder();
        var buffer = new byte[4096];
        while (!IsWhole(request.ToString()))
        {
            var count = await stream.ReadAsync(buffer);
            if (count == 0)
                return "";
            request.Append(Encoding.Latin1.GetString(buffer, 0, count));
        }
        return request.ToString();
    }

    private static bool IsWhole(string request)
    {
        var end = request.IndexOf("\r\n\r\n", StringComparison.Ordinal);
        if (end < 0)
            return false;
        var length = request.Split("Content-Length: ") is [_, var rest]
            ? int.Parse(rest.Split('\r')[0], System.Globalization.CultureInfo.InvariantCulture)
            : 0;
        // The 4 is the length of the blank line that ends the headers. With "Content-Length: 3"
        // and only "ab" received, one character is missing and reading goes on.
        return request.Length >= end + 4 + length;
    }
}
