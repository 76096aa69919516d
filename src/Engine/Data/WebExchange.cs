using System.Buffers;
using System.Diagnostics;
using System.Net;

namespace KivoChess.Engine;

/// <summary>Sends a web request and receives the response on worker threads.</summary>
internal sealed class WebExchange(World world, Action<WebRequestState> reportState) : IDisposable
{
    private const int ChunkSize = 64 * 1024;

    /// <summary>
    /// Maximum length of a response: ten times more than any that the game needs. Without a limit, endless responses
    /// could fill memory or disk, and twenty requests may run at once.
    /// </summary>
    private const long MaxResponseBytes = 16 * 1024 * 1024;

    /// <summary>A response of unknown length counts as half received after this many bytes.</summary>
    private const float TypicalLength = 1024 * 1024;
    private const string TimedOut = "Request timeout";
    private const string Aborted = "Request aborted";
    private const string TooLong = "The response is longer than the game accepts";

    private static readonly HttpClient Client = new(
        new SocketsHttpHandler
        {
            AutomaticDecompression = DecompressionMethods.None,
            UseCookies = false,
            Proxy = new RemoteOnlyProxy(),
            // Opens new connections from time to time, because a server's address may change and is only looked up for
            // a new connection.
            PooledConnectionLifetime = TimeSpan.FromMinutes(10),
        }
    )
    {
        Timeout = System.Threading.Timeout.InfiniteTimeSpan,
    };

    private static readonly SearchValues<char> NameCharacters = SearchValues.Create(
        "!#$%&'*+-.^_`|~0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz"
    );

    private readonly CancellationTokenSource _cancellation = new();
    private readonly long _startTime = Stopwatch.GetTimestamp();
    private WebRequestState _state = WebRequestState.None;
    private volatile float _sendProgress;
    private int _isReportPosted;
    private volatile bool _aborted;

    public required TimeSpan IdleTimeout { get; init; }
    public required TimeSpan Timeout { get; init; }

    /// <summary>
    /// Returns whether a header can be sent. The connection sets the body's length and encoding itself.
    /// </summary>
    public static bool CanSendHeader(string name, string value) =>
        !string.IsNullOrEmpty(name)
        && !name.AsSpan().ContainsAnyExcept(NameCharacters)
        && !value.AsSpan().ContainsAnyExceptInRange(' ', '~')
        && !name.Equals("Content-Length", StringComparison.OrdinalIgnoreCase)
        && !name.Equals("Transfer-Encoding", StringComparison.OrdinalIgnoreCase);

    public void Abort()
    {
        if (_aborted)
            return;
        _aborted = true;
        _cancellation.Cancel();
    }

    public void Dispose()
    {
        Abort();
        _cancellation.Dispose();
    }

    /// <summary>
    /// Sends the request. Never throws, because each exception becomes the <see cref="WebRequestState.Failure"/>.
    /// </summary>
    public async Task Run(
        string method,
        string url,
        IReadOnlyDictionary<string, string> headers,
        byte[]? body,
        IReceiver receiver
    )
    {
        string? failure = null;
        try
        {
            using var place = receiver.StartAttempt();
            await Task.CompletedTask.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
            await Exchange(method, url, headers, body, place);
            if (_state.Status is >= 200 and < 300)
                receiver.CompleteAttempt(place);
        }
        catch (Exception problem)
        {
            failure =
                _aborted ? Aborted
                : _cancellation.IsCancellationRequested ? TimedOut
                : problem.Message;
            if (problem.Message == TooLong)
                // Discards the beginning of the response, which is large and not needed.
                receiver.StartAttempt().Dispose();
        }
        UpdateState(_state with { Done = true, Failure = failure, Progress = failure is null ? 1 : _state.Progress });
    }

    private async Task Exchange(
        string method,
        string url,
        IReadOnlyDictionary<string, string> headers,
        byte[]? body,
        Stream output
    )
    {
        RestartTimeout();
        using var request = new HttpRequestMessage(new(method), url)
        {
            Version = HttpVersion.Version11,
            VersionPolicy = HttpVersionPolicy.RequestVersionExact,
        };
        if (body is not null)
            request.Content = new Upload(body, OnUploadProgress);
        foreach (var (name, value) in headers)
        {
            if (request.Headers.TryAddWithoutValidation(name, value))
                continue;
            // Headers such as Content-Type can only be sent with a body, so an empty one is added.
            request.Content ??= new Upload([], OnUploadProgress);
            request.Content.Headers.TryAddWithoutValidation(name, value);
        }

        using var response = await Client.SendAsync(
            request,
            HttpCompletionOption.ResponseHeadersRead,
            _cancellation.Token
        );
        _sendProgress = 1;
        UpdateState(
            _state with
            {
                Status = (int)response.StatusCode,
                Reason = response.ReasonPhrase ?? "",
                Headers = FlattenHeaders(response),
            }
        );
        RestartTimeout();

        var length = response.Content.Headers.ContentLength;
        if (length > MaxResponseBytes)
            throw new InvalidDataException(TooLong);
        await using var content = await response.Content.ReadAsStreamAsync(_cancellation.Token);
        var chunk = new byte[ChunkSize];
        for (var received = 0L; await content.ReadAsync(chunk, _cancellation.Token) is > 0 and var count; )
        {
            RestartTimeout();
            if (received + count > MaxResponseBytes)
                throw new InvalidDataException(TooLong);
            await output.WriteAsync(chunk.AsMemory(0, count), _cancellation.Token);
            received += count;
            UpdateState(
                _state with
                {
                    Received = received,
                    Progress = received / (length ?? received + TypicalLength),
                }
            );
        }
    }

    private void OnUploadProgress(float progress)
    {
        RestartTimeout();
        _sendProgress = progress;
        PostStateReport();
    }

    private void RestartTimeout()
    {
        var left = Timeout > TimeSpan.Zero ? Timeout - Stopwatch.GetElapsedTime(_startTime) : TimeSpan.MaxValue;
        if (left <= TimeSpan.Zero)
            _cancellation.Cancel();
        else
            _cancellation.CancelAfter(left < IdleTimeout ? left : IdleTimeout);
    }

    private void UpdateState(WebRequestState state)
    {
        Volatile.Write(ref _state, state);
        PostStateReport();
    }

    /// <summary>
    /// Reports the state to the main thread. Several changes between two frames are reported together.
    /// </summary>
    private void PostStateReport()
    {
        if (Interlocked.Exchange(ref _isReportPosted, 1) == 0)
            world.Post(ReportState);
    }

    private void ReportState()
    {
        Interlocked.Exchange(ref _isReportPosted, 0); // reset first, so that changes from now on post another update
        reportState(Volatile.Read(ref _state) with { SendProgress = _sendProgress });
    }

    private static Dictionary<string, string> FlattenHeaders(HttpResponseMessage response)
    {
        var flat = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
            flat[name] = string.Join(", ", values);
        return flat;
    }

    private sealed class Upload(byte[] body, Action<float> reportProgress) : HttpContent
    {
        protected override async Task SerializeToStreamAsync(
            Stream stream,
            TransportContext? context,
            CancellationToken cancel
        )
        {
            for (var at = 0; at < body.Length; at += ChunkSize)
            {
                var count = Math.Min(ChunkSize, body.Length - at);
                await stream.WriteAsync(body.AsMemory(at, count), cancel);
                reportProgress((at + count) / (float)body.Length);
            }
        }

        protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) =>
            SerializeToStreamAsync(stream, context, default);

        protected override bool TryComputeLength(out long length)
        {
            length = body.Length;
            return true;
        }
    }

    /// <summary>Uses the system's proxy, but never for servers on this machine.</summary>
    private sealed class RemoteOnlyProxy : IWebProxy
    {
        public ICredentials? Credentials { get; set; }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
