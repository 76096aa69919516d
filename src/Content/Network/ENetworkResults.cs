using KivoChess.Engine;

namespace KivoChess.Content;

public enum ENetworkRequestType
{
    Get = 0,
    Post = 1,
}

public enum ENetworkRequestFailedReason
{
    Undefined = 0,

    /// <summary>The caller disposed of the receiver before the response came.</summary>
    DownloadHandlerDisposed = 1,
    TimeOut = 2,
    NoInternet = 3,

    /// <summary>The server refuses this request, so retries are useless.</summary>
    ResponseCode = 4,
    MaxRetryAttemptsAchieved = 5,
}

/// <param name="DownloadHandler">Contains the content of the response.</param>
public sealed record ENetworkRequestSucceedResult(
    string Url,
    IReadOnlyDictionary<string, string> ResponseHeaders,
    long ResponseCode,
    int RetriesDone,
    float LastAttemptSeconds,
    IReceiver DownloadHandler
);

/// <param name="ResponseCode">Status code if <paramref name="Reason"/> is <c>ResponseCode</c>, otherwise -1.</param>
public sealed record ENetworkRequestFailedResult(
    ENetworkRequestFailedReason Reason,
    long ResponseCode = -1,
    string Url = "not_set"
);
