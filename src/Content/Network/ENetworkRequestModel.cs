using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>What a caller wants of <see cref="ENetwork"/>.</summary>
public sealed class ENetworkRequestModel
{
    public const int DefaultRetryAttempts = 5;

    /// <param name="downloadHandler">Takes the answer's body. It stays the caller's and serves every try.</param>
    /// <inheritdoc cref="ENetworkRequestModel(string, Func{IReceiver}, int, IReadOnlyDictionary{string, string}?, byte[], float,
    /// Action{ENetworkRequestSucceedResult}?, Action{ENetworkRequestFailedResult}?, bool, bool, float, int)"/>
    public ENetworkRequestModel(string url, IReceiver downloadHandler, int priority = 0, IReadOnlyDictionary<string, string>? headers = null, byte[]? data = null,
        float timeOutSeconds = 0, Action<ENetworkRequestSucceedResult>? onSuccess = null, Action<ENetworkRequestFailedResult>? onFailed = null, bool internetCheck = true)
        : this(url, () => downloadHandler, priority, headers, data, timeOutSeconds, onSuccess, onFailed, internetCheck, disposeDownloadHandlerAfterSuccess: false) =>
        DownloadHandler = downloadHandler;

    /// <param name="downloadHandlerProvider">Makes a fresh receiver for every try.</param>
    /// <param name="priority">Among those who wait, higher ones go first.</param>
    /// <param name="data">The body of a POST.</param>
    /// <param name="timeOutSeconds">For all tries together; 0 sets no limit.</param>
    /// <param name="internetCheck">Without a network the request is refused inside the call.</param>
    /// <param name="disposeDownloadHandlerAfterSuccess">Then its data can only be read inside <paramref name="onSuccess"/>.</param>
    /// <param name="maxSilenceSeconds">A try during which no byte has come for so long has failed; 0 leaves that to the engine, which waits for a minute.</param>
    /// <param name="retryAttempts">So often is it tried again. 0 is for who has somebody else to ask.</param>
    public ENetworkRequestModel(string url, Func<IReceiver> downloadHandlerProvider, int priority = 0, IReadOnlyDictionary<string, string>? headers = null, byte[]? data = null,
        float timeOutSeconds = 0, Action<ENetworkRequestSucceedResult>? onSuccess = null, Action<ENetworkRequestFailedResult>? onFailed = null, bool internetCheck = true,
        bool disposeDownloadHandlerAfterSuccess = true, float maxSilenceSeconds = 0, int retryAttempts = DefaultRetryAttempts)
    {
        (Url, DownloadHandlerProvider, Priority, Headers, Data, TimeOutSeconds) = (url, downloadHandlerProvider, priority, headers, data, timeOutSeconds);
        (OnSuccess, OnFailed, InternetCheck, DisposeDownloadHandlerAfterSuccess) = (onSuccess, onFailed, internetCheck, disposeDownloadHandlerAfterSuccess);
        (MaxSilenceSeconds, RetryAttempts) = (maxSilenceSeconds, retryAttempts);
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
