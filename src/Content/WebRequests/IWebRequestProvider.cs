namespace KivoChess.Content;

/// <summary>
/// Sends each request at once and reports it once, on the main thread: no queue, no second try. Who is refused hears of it inside the call
/// and gets no handle; everybody else hears in a later frame. Nothing is heard after an abort.
/// </summary>
/// <remarks>
/// The time-out holds for the whole request, in seconds; 0 sets none. The two others watch over a running download: how long the first byte
/// may take, and how long none may follow.
/// </remarks>
public interface IWebRequestProvider
{
    WebRequest? Get(string url, int timeOut, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null);

    WebRequest? Head(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null, bool abortOnIncorrectHeader = true);

    WebRequest? Head(string url, int timeOut, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null);

    WebRequest? Get(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null, bool abortOnIncorrectHeader = true);

    WebRequest? Delete(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback, bool abortOnIncorrectHeader = true);
    WebRequest? Delete(string url, int timeOut, Action<WebRequestResponse> callback);

    WebRequest? Post(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data, Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true);

    WebRequest? Post(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data, bool useGzipCompression, Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true);

    WebRequest? Put(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data, Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true);

    WebRequest? Put(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data, bool useGzipCompression, Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true);

    void Abort(long requestId);
    void AbortAll();
}
