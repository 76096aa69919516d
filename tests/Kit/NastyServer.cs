using System.Net;
using System.Net.Sockets;
using System.Text;
using KivoChess.Engine;

namespace KivoChess.Kit;

/// <summary>A local server whose responses are defined by the test, including faulty ones.</summary>
public sealed class NastyServer : IDisposable
{
    /// <summary>
    /// Time before the connection is closed after an incomplete response, so that the client can read it first.
    /// </summary>
    private static readonly TimeSpan ReadingTime = TimeSpan.FromSeconds(2);

    private readonly TcpListener _listener;
    private readonly List<TcpClient> _clients = [];

    /// <param name="Missing">Bytes of the body that are announced but never sent.</param>
    /// <param name="Hangs">Whether the connection stays open without further data.</param>
    public sealed record Answer(
        int Status = 200,
        byte[]? Body = null,
        string Headers = "",
        int Missing = 0,
        bool Hangs = false
    )
    {
        public static implicit operator Answer(string body) => new(Body: Encoding.UTF8.GetBytes(body));

        public static implicit operator Answer(int status) => new(status);
    }

    /// <param name="port">Port of a stopped server that this one replaces, or 0 for a free port.</param>
    public NastyServer(int port = 0)
    {
        _listener = new(IPAddress.Loopback, port);
        _listener.Start();
        _ = Serve();
    }

    public string Url => $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}";

    /// <summary>Responses by path, with or without the query.</summary>
    public Dictionary<string, Func<string, Answer>> Pages { get; } = [];

    /// <summary>Response for all other paths.</summary>
    public Answer Otherwise { get; init; } = 404;
    public List<string> Asked { get; } = [];

    public int Count(string path) =>
        Asked.Count(request => request.Split(' ')[1] == path || request.Split(' ', '?')[1] == path);

    public void Dispose()
    {
        _listener.Dispose();
        lock (_clients)
            _clients.ForEach(client => client.Dispose());
    }

    private async Task Serve()
    {
        while (true)
        {
            var client = await _listener.AcceptTcpClientAsync();
            lock (_clients)
                _clients.Add(client);
            _ = Talk(client.GetStream());
        }
    }

    private async Task Talk(NetworkStream stream)
    {
        var request = await ReadRequest(stream);
        if (request.Length == 0)
            return;
        lock (Asked)
            Asked.Add(request);
        var path = request.Split(' ')[1];
        var answer =
            Pages.TryGetValue(path, out var page) || Pages.TryGetValue(path.Split('?')[0], out page)
                ? page(request)
                : Otherwise;
        var body = answer.Body ?? [];
        var head =
            $"HTTP/1.1 {answer.Status} X\r\nContent-Length: {body.Length}\r\nConnection: close\r\n{answer.Headers}\r\n";
        await stream.WriteAsync(Encoding.ASCII.GetBytes(head));
        await stream.WriteAsync(body.AsMemory(0, body.Length - answer.Missing));
        if (!answer.Hangs)
        {
            stream.Close();
            return;
        }
        if (answer.Missing < body.Length)
            await Task.Delay(ReadingTime);
        TestRun.ReportUnansweredRequest();
    }

    private static async Task<string> ReadRequest(NetworkStream stream)
    {
        var request = "";
        var buffer = new byte[64 * 1024];
        while (true)
        {
            var count = await stream.ReadAsync(buffer);
            if (count == 0)
                return "";
            request += Encoding.Latin1.GetString(buffer, 0, count);
            var end = request.IndexOf("\r\n\r\n", StringComparison.Ordinal);
            var length = request.Split("Content-Length: ") is [_, var rest, ..]
                ? int.Parse(rest.Split('\r')[0], System.Globalization.CultureInfo.InvariantCulture)
                : 0;
            if (end >= 0 && request.Length >= end + 4 + length)
                return request;
        }
    }
}
