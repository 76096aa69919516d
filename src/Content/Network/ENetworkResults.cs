using KivoChess.Engine;

namespace KivoChess.Content;

public enum ENetworkRequestType { Get = 0, Post = 1 }

public enum ENetworkRequestFailedReason
{
    Undefined = 0,
    /// <summary>The caller's receiver was gone before the answer came.</summary>
    DownloadHandlerDisposed = 1,
    TimeOut = 2,
    NoInternet = 3,
    /// <summary>The server does not want this request, however often it is sent.</summary>
    ResponseCode = 4,
    MaxRetryAttemptsAchieved = 5,
}

/// <param name="DownloadHandler">With the body in its data.</param>
public sealed record ENetworkRequestSucceedResult(
    string Url, IReadOnlyDictionary<string, string> ResponseHeaders, long ResponseCode, int RetriesDone, float LastAttemptSeconds, IReceiver DownloadHandler);

/// <param name="ResponseCode">Only with the reason of that name; else -1.</param>
public sealed record ENetworkRequestFailedResult(ENetworkRequestFailedReason Reason, long ResponseCode = -1, string Url = "not_set");
