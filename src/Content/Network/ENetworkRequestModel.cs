using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Describes a request for <see cref="ENetwork"/>.</summary>
public sealed class ENetworkRequestModel
{
    public const int DefaultRetryAttempts = 5;

    /// <param name="downloadHandler">Receives the content of the response. It is used for every try, and the caller has to dispose of it.</param>
    /// <inheritdoc cref="ENetworkRequestModel(string, Func{IReceiver}, int, IReadOnlyDictionary{string, string}?, byte[], float,
    /// Action{ENetworkRequestSucceedResult}?, Action{ENetworkRequestFailedResult}?, bool, bool, float, int)"/>
    public ENetworkRequestModel(
        string url,
        IReceiver downloadHandler,
        int priority = 0,
        IReadOnlyDictionary<string, string>? headers = null,
        byte[]? data = null,
        float timeOutSeconds = 0,
        Action<ENetworkRequestSucceedResult>? onSuccess = null,
        Action<ENetworkRequestFailedResult>? onFailed = null,
        bool internetCheck = true
    )
        : this(
            url,
            () => downloadHandler,
            priority,
            headers,
            data,
            timeOutSeconds,
            onSuccess,
            onFailed,
            internetCheck,
            disposeDownloadHandlerAfterSuccess: false
        ) => DownloadHandler = downloadHandler;

    /// <param name="downloadHandlerProvider">Creates a new receiver for every try.</param>
    /// <param name="priority">Waiting requests with a higher priority are sent first.</param>
    /// <param name="data">Content of a POST request.</param>
    /// <param name="timeOutSeconds">Time limit for all tries together. 0 means no limit.</param>
    /// <param name="internetCheck">Whether to refuse the request immediately if there is no network.</param>
    /// <param name="disposeDownloadHandlerAfterSuccess">
    /// Whether the received data can be read only in <paramref name="onSuccess"/>.
    /// </param>
    /// <param name="maxSilenceSeconds">
    /// Time without new data after which a try fails. 0 means the limit of the engine, which is a minute.
    /// </param>
    /// <param name="retryAttempts">Number of retries. Use 0 if the caller can try another server.</param>
    public ENetworkRequestModel(
        string url,
        Func<IReceiver> downloadHandlerProvider,
        int priority = 0,
        IReadOnlyDictionary<string, string>? headers = null,
        byte[]? data = null,
        float timeOutSeconds = 0,
        Action<ENetworkRequestSucceedResult>? onSuccess = null,
        Action<ENetworkRequestFailedResult>? onFailed = null,
        bool internetCheck = true,
        bool disposeDownloadHandlerAfterSuccess = true,
        float maxSilenceSeconds = 0,
        int retryAttempts = DefaultRetryAttempts
    )
    {
        Url = url;
        DownloadHandlerProvider = downloadHandlerProvider;
        Priority = priority;
        Headers = headers;
        Data = data;
        TimeOutSeconds = timeOutSeconds;
        OnSuccess = onSuccess;
        OnFailed = onFailed;
        InternetCheck = internetCheck;
        DisposeDownloadHandlerAfterSuccess = disposeDownloadHandlerAfterSuccess;
        MaxSilenceSeconds = maxSilenceSeconds;
        RetryAttempts = retryAttempts;
    }

    public string Url { get; }
    public IReceiver? DownloadHandler { get; }
    public Func<IReceiver> DownloadHandlerProvider { get; }
    public int Priority { get; }
    public IReadOnlyDictionary<string, string>? Headers { get; }
    public byte[]? Data { get; }
    public float TimeOutSeconds { get; }
    public Action<ENetworkRequestSucceedResult>? OnSuccess { get; }
    public Action<ENetworkRequestFailedResult>? OnFailed { get; }
    public bool InternetCheck { get; }
    public bool DisposeDownloadHandlerAfterSuccess { get; }
    public float MaxSilenceSeconds { get; }
    public int RetryAttempts { get; }
}
