namespace KivoChess.Engine;

/// <summary>
/// An HTTP request. Its state changes only at the start of a frame. A status below 300 and the status 304 are
/// successes. Redirections are followed, and one without a target is a failure. Compressed responses are not
/// decompressed.
/// </summary>
/// <param name="into">Receives the body of the response. By default it stays in memory.</param>
public sealed class WebCall(string method, string url, byte[]? body = null, IReceiver? into = null) : IDisposable
{
    private readonly Dictionary<string, string> _headers = new(StringComparer.OrdinalIgnoreCase);
    private readonly IReceiver _receiver = into ?? new MemoryReceiver();
    private WebExchange? _exchange;
    private WebRequestState _state = WebRequestState.None;
    private bool _aborted;

    private const int NotModified = 304;

    public string Url => url;

    /// <summary>Time limit for the whole request. 0 means no limit.</summary>
    public int TimeoutSeconds { get; set; }

    /// <summary>
    /// Maximum time without new data. There is always a limit, otherwise a dead connection could block a queue for
    /// ever.
    /// </summary>
    public TimeSpan IdleTimeout { get; set; } = TimeSpan.FromSeconds(60);

    /// <summary>
    /// Whether <see cref="Dispose"/> also disposes the receiver. Set this to false to read the receiver afterwards.
    /// </summary>
    public bool DisposesReceiver { get; set; } = true;

    public bool Done => _state.Done;

    /// <summary>HTTP status, or 0 without a response.</summary>
    public int Status => _state.Status;

    /// <summary>
    /// Whether no complete response arrived, for example without a connection, after a time-out or an abort.
    /// </summary>
    public bool NetworkFailed => _state.Failure is not null;

    /// <summary>Whether a complete response has arrived, but with an error status.</summary>
    public bool HttpFailed => Done && !NetworkFailed && Status >= 300 && Status != NotModified;
    public string? Error => _state.Failure ?? (HttpFailed ? $"HTTP/1.1 {Status} {_state.Reason}" : null);

    /// <summary>
    /// Received part of the response, from 0 to 1. If the server does not send the length, the value is an estimate.
    /// </summary>
    public float Progress => _state.Progress;
    public float SendProgress => _state.SendProgress;
    public long Received => _state.Received;

    /// <summary>Headers of the response. Names are found in upper or lower case.</summary>
    public IReadOnlyDictionary<string, string> ResponseHeaders => _state.Headers;

    public string? GetResponseHeader(string header) => _state.Headers.GetValueOrDefault(header);

    public byte[] Data => _receiver.Data;

    /// <summary>Returns a header of the request, or "" if it has not been set.</summary>
    public string GetRequestHeader(string name) => _headers.GetValueOrDefault(name, "");

    /// <summary>Sets a header, which is sent unchanged. Throws if it contains characters that cannot be sent.</summary>
    public void SetRequestHeader(string name, string value)
    {
        if (!WebExchange.CanSendHeader(name, value))
            throw new ArgumentException($"The header '{name}: {value}' cannot be sent");
        _headers[name] = value;
    }

    public void Send()
    {
        if (_exchange is not null)
            throw new InvalidOperationException($"The request to {url} was sent already");
        _exchange = new(World.Current, UpdateState)
        {
            IdleTimeout = IdleTimeout,
            Timeout = TimeSpan.FromSeconds(TimeoutSeconds),
        };
        if (_aborted)
            _exchange.Abort();
        World.Current.RegisterTask(_exchange.Run(method, url, _headers, body, _receiver));
    }

    /// <summary>Aborts the request, also before it is sent. It counts as failed from a later frame on.</summary>
    public void Abort()
    {
        _aborted = true;
        _exchange?.Abort();
    }

    /// <summary>Logs what is wrong with a server's response, only once for each server and problem.</summary>
    public void LogServerProblem(string problem)
    {
        var (server, page) = Uri.TryCreate(url, UriKind.Absolute, out var address)
            ? (address.Authority, address.GetLeftPart(UriPartial.Path))
            : (url, url);
        World.Current.Log.WarnOnce($"{server} {problem}", $"{page}: {problem}");
    }

    private void UpdateState(WebRequestState state)
    {
        _state = state;
        if (Done && !_aborted && Error is { } problem)
            LogServerProblem(problem);
    }

    public void Dispose()
    {
        _aborted = true;
        _exchange?.Dispose();
        if (DisposesReceiver)
            _receiver.Dispose();
    }
}
