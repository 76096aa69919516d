/*
 * Turns GET, HEAD, POST, PUT and DELETE calls into engine web calls and reports their outcome
 * through a callback. The public overloads fill in defaults and lead to Request, which checks the
 * headers, compresses the body if asked and starts SendAndWait as a routine on the host. That
 * routine looks at the call once per frame until it is done or has been silent for too long, then
 * hands over a response. The ids in _active link a returned handle to its routine, so that Abort
 * can stop it before it calls back.
 */
using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Sends requests through the engine.</summary>
/// <param name="host">Requests end when this component is destroyed.</param>
public sealed class EngineWebRequestProvider(Component host, bool useGzipCompression = false) : IWebRequestProvider
{
    /// <summary>Error text of the engine if the whole request took too long.</summary>
    private const string RequestTimeoutError = "Request timeout";

    /// <summary>
    /// Has an entry from just before a request starts until it ends or is aborted, so a missing id
    /// means that nothing is left to stop. The value is null until the host has returned the
    /// routine.
    /// </summary>
    private readonly Dictionary<long, Routine?> _active = [];
    private long _lastId;

    /// <summary>
    /// The names matter as well as the numbers: Request converts them to upper case and sends them
    /// as the HTTP method, so Get becomes "GET".
    /// </summary>
    public enum RequestType
    {
        Get = 0,
        Post = 1,
        Put = 2,
        Delete = 3,
        Head = 4,
    }

    /// <summary>
    /// Both optional limits are in seconds without new data. Leaving them out turns them off, and
    /// then only timeOut restricts the request.
    /// </summary>
    public WebRequest? Get(
        string url,
        int timeOut,
        Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null,
        float? downloadedBytesChangedTimeoutSeconds = null
    ) =>
        Request(
            RequestType.Get,
            url,
            timeOut,
            null,
            null,
            useGzipCompression,
            callback,
            firstByteDownloadedTimeOutSeconds,
            downloadedBytesChangedTimeoutSeconds
        );

    public WebRequest? Head(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null,
        float? downloadedBytesChangedTimeoutSeconds = null,
        bool abortOnIncorrectHeader = true
    ) =>
        Request(
            RequestType.Head,
            url,
            timeOut,
            headers,
            null,
            useGzipCompression,
            callback,
            firstByteDownloadedTimeOutSeconds,
            downloadedBytesChangedTimeoutSeconds,
            abortOnIncorrectHeader
        );

    public WebRequest? Head(
        string url,
        int timeOut,
        Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null,
        float? downloadedBytesChangedTimeoutSeconds = null
    ) =>
        Request(
            RequestType.Head,
            url,
            timeOut,
            null,
            null,
            useGzipCompression,
            callback,
            firstByteDownloadedTimeOutSeconds,
            downloadedBytesChangedTimeoutSeconds
        );

    public WebRequest? Get(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null,
        float? downloadedBytesChangedTimeoutSeconds = null,
        bool abortOnIncorrectHeader = true
    ) =>
        Request(
            RequestType.Get,
            url,
            timeOut,
            headers,
            null,
            useGzipCompression,
            callback,
            firstByteDownloadedTimeOutSeconds,
            downloadedBytesChangedTimeoutSeconds,
            abortOnIncorrectHeader
        );

    /// <summary>
    /// Takes no limits for silence, so a stalled request ends only through timeOut, an abort or an
    /// error of the engine.
    /// </summary>
    public WebRequest? Delete(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    ) =>
        Request(
            RequestType.Delete,
            url,
            timeOut,
            headers,
            null,
            useGzipCompression,
            callback,
            abortOnIncorrectHeader: abortOnIncorrectHeader
        );

    public WebRequest? Delete(string url, int timeOut, Action<WebRequestResponse> callback) =>
        Request(RequestType.Delete, url, timeOut, null, null, useGzipCompression, callback);

    public WebRequest? Post(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        byte[]? data,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    ) => Post(url, timeOut, headers, data, useGzipCompression, callback, abortOnIncorrectHeader);

    /// <summary>
    /// The compression parameter hides the provider's own setting, so a caller can decide for a
    /// single request. Missing data becomes an empty body instead of null.
    /// </summary>
    public WebRequest? Post(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        byte[]? data,
        bool useGzipCompression,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    ) =>
        Request(
            RequestType.Post,
            url,
            timeOut,
            headers,
            data ?? [],
            useGzipCompression,
            callback,
            abortOnIncorrectHeader: abortOnIncorrectHeader
        );

    public WebRequest? Put(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        byte[]? data,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    ) => Put(url, timeOut, headers, data, useGzipCompression, callback, abortOnIncorrectHeader);

    public WebRequest? Put(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        byte[]? data,
        bool useGzipCompression,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    ) =>
        Request(
            RequestType.Put,
            url,
            timeOut,
            headers,
            data ?? [],
            useGzipCompression,
            callback,
            abortOnIncorrectHeader: abortOnIncorrectHeader
        );

    /// <summary>
    /// Does nothing for an id that is unknown or already finished. Otherwise the routine stops
    /// where it waits and the callback is not called.
    /// </summary>
    public void Abort(long requestId)
    {
        if (_active.Remove(requestId, out var routine))
            routine?.Stop();
    }

    public void AbortAll()
    {
        // Loops over a copy of the ids, because Abort removes entries from the dictionary
        // meanwhile.
        foreach (var id in _active.Keys.ToArray())
            Abort(id);
    }

    private WebRequest? Request(
        RequestType type,
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        byte[]? data,
        bool useGzipCompression,
        Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null,
        float? downloadedBytesChangedTimeoutSeconds = null,
        bool abortOnIncorrectHeader = true
    )
    {
        // The validator can replace the headers through the ref argument, so the code below must
        // read them only after this call.
        if (!HeaderValidatorInternal.ValidateHeadersWithAnalytics(headers, url, abortOnIncorrectHeader, ref headers))
        {
            // Calls back before the caller receives null. A null result therefore means that the
            // failure has already been reported.
            callback(CreateFailure("Incorrect Headers"));
            return null;
        }
        if (useGzipCompression)
            data = GZipHelper.Compress(data);
        var request = new WebCall(type.ToString().ToUpperInvariant(), url, data) { TimeoutSeconds = timeOut };
        foreach (var (key, value) in headers ?? new Dictionary<string, string>())
            request.SetRequestHeader(key, value);
        // Looks at the data after compression, so that the gzip encoding is declared only if there
        // is a body.
        if (useGzipCompression && data is not null)
        {
            request.SetRequestHeader("Content-Encoding", "gzip");
            request.SetRequestHeader("Accept-Encoding", "gzip, deflate");
        }

        // Ids strictly increase even if the clock stands still or is set back. Two requests at
        // tick 500 get 500 and 501, so neither replaces the other in _active.
        var handle = new WebRequest(_lastId = Math.Max(ETime.Now.Ticks, _lastId + 1), request);
        // Must happen before the start, because the routine may already finish inside Start and
        // has to find its entry to remove.
        _active[handle.Id] = null;
        var routine = host.Start(
            SendAndWait(
                handle,
                callback,
                firstByteDownloadedTimeOutSeconds ?? 0,
                downloadedBytesChangedTimeoutSeconds ?? 0
            )
        );
        // If the entry has gone, the request ended during Start. Storing the routine anyway would
        // leave an entry that nothing removes when the request ends.
        if (_active.ContainsKey(handle.Id))
            _active[handle.Id] = routine;
        return handle;
    }

    /// <summary>
    /// Both ways out remove the entry before calling back, so a callback that aborts all requests
    /// does not stop the routine it runs in. The call is disposed only after the callback returns.
    /// </summary>
    private IEnumerator<Wait> SendAndWait(
        WebRequest handle,
        Action<WebRequestResponse> callback,
        float firstByteLimit,
        float progressLimit
    )
    {
        using var request = handle.Call;
        request.Send();
        var received = 0L;
        // Counts the seconds since data last arrived, not since the start. The frame time is added
        // after each wait, so with a limit of 3 and frames of 0.5 seconds a silent request fails
        // after six waits.
        for (var quiet = 0f; !request.Done; quiet += host.World.Clock.Delta)
        {
            if (request.Received > received)
            {
                received = request.Received;
                quiet = 0;
            }
            // The first limit applies until a byte arrives, the second one afterwards. With limits
            // of 5 and 2, a first byte after 4 seconds resets the count, and 2 more silent seconds
            // end the request. Without a first limit, the second one applies from the beginning.
            var waitsForFirst = received == 0 && firstByteLimit > 0;
            var limit = waitsForFirst ? firstByteLimit : progressLimit;
            // A limit of 0 never ends the request.
            if (limit > 0 && quiet >= limit)
            {
                _active.Remove(handle.Id);
                var problem = $"{(waitsForFirst ? "Server" : "Client")} connection timeout";
                request.LogServerProblem(problem);
                // Silence before the first byte counts as a server timeout if that limit is set,
                // and other silence as a client timeout. Callers such as PackDownloader react to
                // the difference.
                callback(
                    CreateFailure(problem) with
                    {
                        WebRequest = handle,
                        ClientTimedOut = !waitsForFirst,
                        ServerTimedOut = waitsForFirst,
                    }
                );
                yield break;
            }
            yield return Wait.NextFrame;
        }
        _active.Remove(handle.Id);
        callback(CreateResponse(handle, request));
    }

    private static WebRequestResponse CreateResponse(WebRequest handle, WebCall request)
    {
        var failed = request.NetworkFailed || request.HttpFailed;
        var headers = request.ResponseHeaders;
        // Adds the status to a copy, so the headers of the call stay unchanged. The copy ignores
        // case, so a header that differs from "responseCode" only in case is replaced.
        if (failed)
            headers = new Dictionary<string, string>(headers, StringComparer.OrdinalIgnoreCase)
            {
                ["responseCode"] = request.Status.ToString(CultureInfo.InvariantCulture),
            };
        // A failed request still delivers its body and status. The engine's overall time limit is
        // recognised only by its error text, so the constant has to match that text exactly.
        return new(
            !failed,
            headers,
            GZipHelper.Unpack(request.Data, request.GetResponseHeader("Content-Encoding")),
            handle,
            ClientTimedOut: request.Error == RequestTimeoutError,
            ServerTimedOut: false,
            request.Status,
            request.Error
        );
    }

    /// <summary>
    /// The status -1 shows that no HTTP response is behind this failure. PackResponse treats codes
    /// up to 0 as connection failures, so a positive number here would change how it judges them.
    /// </summary>
    private static WebRequestResponse CreateFailure(string error) =>
        new(false, null, null, null, false, false, -1, error);
}
