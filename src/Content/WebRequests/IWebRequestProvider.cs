namespace KivoChess.Content;

/// <summary>
/// Sends requests immediately and without retries. Each one calls back once on the main thread: in a later frame, or
/// immediately if it is refused. A refused request returns null. There is no callback after an abort.
/// </summary>
/// <remarks>
/// <c>timeOut</c> limits the whole request, in seconds, and 0 means no limit. For downloads, there is also a limit for
/// the time until the first byte, and one for the time without new bytes after it.
/// </remarks>
public interface IWebRequestProvider
{
    WebRequest? Get(
        string url,
        int timeOut,
        Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null,
        float? downloadedBytesChangedTimeoutSeconds = null
    );

    WebRequest? Head(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null,
        float? downloadedBytesChangedTimeoutSeconds = null,
        bool abortOnIncorrectHeader = true
    );

    WebRequest? Head(
        string url,
        int timeOut,
        Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null,
        float? downloadedBytesChangedTimeoutSeconds = null
    );

    WebRequest? Get(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null,
        float? downloadedBytesChangedTimeoutSeconds = null,
        bool abortOnIncorrectHeader = true
    );

    WebRequest? Delete(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    );
    WebRequest? Delete(string url, int timeOut, Action<WebRequestResponse> callback);

    WebRequest? Post(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        byte[]? data,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    );

    WebRequest? Post(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        byte[]? data,
        bool useGzipCompression,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    );

    WebRequest? Put(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        byte[]? data,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    );

    WebRequest? Put(
        string url,
        int timeOut,
        IReadOnlyDictionary<string, string>? headers,
        byte[]? data,
        bool useGzipCompression,
        Action<WebRequestResponse> callback,
        bool abortOnIncorrectHeader = true
    );

    void Abort(long requestId);
    void AbortAll();
}
