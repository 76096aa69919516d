namespace KivoChess.Engine;

/// <summary>
/// One HTTP request, made to be looked at once a frame: everything it tells changes only at the start of a frame.
/// Statuses below 300 are successes, and 304. Redirections are followed; one that leads nowhere is a failure. Nothing is inflated.
/// </summary>
/// <param name="into">Where the body of the answer goes; by default into memory.</param>
public sealed class WebCall(string method, string url, byte[]? body = null, IReceiver? into = null) : IDisposable
{
    private readonly Dictionary<string, string> _headers = new(StringComparer.OrdinalIgnoreCase);
    private readonly IReceiver _receiver = into ?? new MemoryReceiver();
    private WebExchange? _exchange;
    private WebRequestState _state = WebRequestState.None;
    private bool _aborted;

    private const int NotModified = 304;

    public string Url => url;

    /// <summary>The longest the whole request may take; 0 sets no limit.</summary>
    public int TimeoutSeconds { get; set; }
    /// <summary>The longest pause without a single byte. It always holds, so that a dead connection cannot block a queue for ever.</summary>
    public TimeSpan IdleTimeout { get; set; } = TimeSpan.FromSeconds(60);
    /// <summary>False for receivers that the caller wants to read after the request is gone.</summary>
    public bool DisposesReceiver { get; set; } = true;

    public bool Done => _state.Done;
    /// <summary>0 without any answer.</summary>
    public int Status => _state.Status;
    /// <summary>No whole answer came: no connection, a time-out, an abort.</summary>
    public bool NetworkFailed => _state.Failure is not null;
    /// <summary>The server answered, but not with what was asked for.</summary>
    public bool HttpFailed => Done && !NetworkFailed && Status >= 300 && Status != NotModified;
    public string? Error => _state.Failure ?? (HttpFailed ? $"HTTP/1.1 {Status} {_state.Reason}" : null);

    /// <summary>From 0 to 1. Grows with every byte, also when the server does not say how many there will be.</summary>
    public float Progress => _state.Progress;
    public float SendProgress => _state.Sent;
    public long Received => _state.Received;

    /// <summary>Found by name in any case.</summary>
    public IReadOnlyDictionary<string, string> ResponseHeaders => _state.Headers;
    public string? GetResponseHeader(string header) => _state.Headers.GetValueOrDefault(header);
    public byte[] Data => _receiver.Data;

    /// <summary>What was set, or "".</summary>
    public string GetRequestHeader(string name) => _headers.GetValueOrDefault(name, "");

    /// <summary>Goes out as given. Throws for what cannot be sent.</summary>
    public void SetRequestHeader(string name, string value)
    {
        if (!WebExchange.CanSend(name, value)) throw new ArgumentException($"The header '{name}: {value}' cannot be sent");
        _headers[name] = value;
    }

    public void Send()
    {
        if (_exchange is not null) throw new InvalidOperationException($"The request to {url} was sent already");
        _exchange = new(World.Current, UpdateState) { IdleTimeout = IdleTimeout, Timeout = TimeSpan.FromSeconds(TimeoutSeconds) };
        if (_aborted) _exchange.Abort();
        World.Current.Awaited(_exchange.Run(method, url, _headers, body, _receiver));
    }

    /// <summary>Ends the request, also one that is still to be sent. It is done, as failed, in a later frame.</summary>
    public void Abort()
    {
        _aborted = true;
        _exchange?.Abort();
    }

    /// <summary>The log says what a server does wrong, once for each problem, whoever asked and however often.</summary>
    public void LogServerProblem(string problem)
    {
        var (server, page) = Uri.TryCreate(url, UriKind.Absolute, out var address) ? (address.Authority, address.GetLeftPart(UriPartial.Path)) : (url, url);
        World.Current.Log.WarnOnce($"{server} {problem}", $"{page}: {problem}");
    }

    private void UpdateState(WebRequestState state)
    {
        _state = state;
        if (Done && !_aborted && Error is { } problem) LogServerProblem(problem);
    }

    public void Dispose()
    {
        _aborted = true;
        _exchange?.Dispose();
        if (DisposesReceiver) _receiver.Dispose();
    }
}
