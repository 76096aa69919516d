using System.Globalization;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

public enum ResponseCode
{
    Success = 200,
    NotModified = 304,
    BadRequest = 400,
    WrongResponseData = 1001,
}

/// <summary>Response with the configuration. The content is null if the response is something else.</summary>
internal sealed class ConfigResponse
{
    public LiveOpsEventConfig[]? Content;
}

/// <summary>Response with the list of mirrors.</summary>
public sealed class CdnResponse
{
    public bool Success;
    public CdnResponseUrls? Content;
    public string[]? Errors;
}

public sealed class CdnResponseUrls
{
    public string[]? Api;
}

/// <param name="config">The configuration, or null if it has not changed.</param>
/// <param name="hash">Version of the response, which is sent with the next request.</param>
public delegate void LiveOpsConfigRequestResult(LiveOpsConfig? config, string? hash);

/// <summary>Receives the mirrors, or null if they have not changed.</summary>
public delegate void LiveOpsCdnRequestResult(string[]? urls, string? hash);

/// <summary>Sends all requests of the live events. Failed requests are not retried here.</summary>
public sealed class LiveOpsSubControllerBackendApi(
    Func<int> appIdGet,
    int timeoutConfig,
    int timeoutContent,
    IWebRequestProvider provider,
    IJsonProvider jsonProvider
) : IDisposable
{
    private const string Tag = "etag";
    private readonly List<WebRequest> _requests = [];

    public bool IsInternetConnection => ApplicationUtils.IsInternetConnection;

    public void RequestConfig(
        string url,
        string? configHash,
        string appVersion,
        Action<IFallbackData> onError,
        LiveOpsConfigRequestResult onComplete
    )
    {
        var screen = World.Current.Screen.Pixels;
        var headers = CreateHeaders(configHash);
        headers["x-kivo-eaid"] = appIdGet().ToString(CultureInfo.InvariantCulture);
        headers["x-kivo-version"] = appVersion;
        headers["x-kivo-module-version"] = LiveOpsConstants.Version;
        headers["x-kivo-screen-resolution"] = string.Create(
            CultureInfo.InvariantCulture,
            $"{(int)screen.X}x{(int)screen.Y}"
        );
        SendAndRead(
            url,
            timeoutConfig,
            headers,
            onError,
            () => onComplete(null, configHash),
            response =>
            {
                // An error message, or the login page of a hotel's network, must not count as an empty list of events.
                var content = jsonProvider.FromJson<ConfigResponse>(response.GetText())?.Content
                    ?? throw new InvalidDataException("The response does not contain a configuration");
                return () => onComplete(new() { Content = content }, response.GetHeader(Tag));
            }
        );
    }

    public void RequestCdn(
        string url,
        string? previousHash,
        Action<IFallbackData> onError,
        LiveOpsCdnRequestResult onComplete
    )
    {
        var headers = CreateHeaders(previousHash);
        AddKeepAlive(headers, timeoutConfig);
        var start = LiveOpsTimeManager.Now;
        SendAndRead(
            url,
            timeoutConfig,
            headers,
            onError,
            () => onComplete(null, previousHash),
            response =>
            {
                var cdn = jsonProvider.FromJson<CdnResponse>(response.GetText());
                if (cdn?.Content?.Api is { } urls)
                    return () => onComplete(urls, response.GetHeader(Tag));
                return () =>
                    onError(
                        new ServerFallbackData
                        {
                            Message = cdn?.Errors is { Length: > 0 } errors
                                ? string.Join('\n', errors)
                                : "result is null",
                            ServerCode = (int)ResponseCode.WrongResponseData,
                            Time1s = LiveOpsTimeManager.GetTime1s(start),
                        }
                    );
            }
        );
    }

    /// <summary>Downloads a pack without checking it.</summary>
    /// <inheritdoc cref="PackRequest"/>
    public WebRequest? RequestResource(string url, float noDataTimeout, Action<WebRequestResponse> callback)
    {
        var headers = new Dictionary<string, string>();
        AddKeepAlive(headers, timeoutContent);
        return Send(url, timeoutContent, headers, callback, noDataTimeout);
    }

    /// <summary>Aborts all running requests without calling back.</summary>
    public void Dispose()
    {
        foreach (var request in _requests)
            provider.Abort(request.Id);
        _requests.Clear();
    }

    /// <param name="read">
    /// Reads a successful response and returns the next action. An exception while reading counts as an error of the
    /// service.
    /// </param>
    private void SendAndRead(
        string url,
        int timeout,
        Dictionary<string, string> headers,
        Action<IFallbackData> onError,
        Action notModified,
        Func<WebRequestResponse, Action> read
    )
    {
        var start = LiveOpsTimeManager.Now;
        Send(url, timeout, headers, response =>
        {
            if (response.Code == (int)ResponseCode.NotModified)
                notModified();
            else if (!response.Success)
                onError(
                    new ServerFallbackData
                    {
                        Url = url,
                        Message = response.Error,
                        ServerCode = (int)response.Code,
                        Time1s = LiveOpsTimeManager.GetTime1s(start),
                    }
                );
            else
            {
                Action proceed;
                try
                {
                    proceed = read(response);
                }
                catch (Exception problem)
                {
                    proceed = () => onError(new ExceptionFallbackData(problem));
                }
                proceed();
            }
        });
    }

    private WebRequest? Send(
        string url,
        int timeout,
        Dictionary<string, string> headers,
        Action<WebRequestResponse> callback,
        float? noDataTimeout = null
    )
    {
        WebRequest? request = null;
        var isAnswered = false;
        request = provider.Get(
            url,
            timeout,
            headers,
            response =>
            {
                isAnswered = true;
                if (request is not null)
                    _requests.Remove(request);
                callback(response);
            },
            downloadedBytesChangedTimeoutSeconds: noDataTimeout
        );
        if (request is not null && !isAnswered)
            _requests.Add(request);
        return request;
    }

    /// <summary>Returns headers that tell the service if no version is saved yet.</summary>
    private static Dictionary<string, string> CreateHeaders(string? hash) =>
        string.IsNullOrEmpty(hash) ? new() { [Tag] = "new" } : [];

    private static void AddKeepAlive(Dictionary<string, string> headers, int seconds) =>
        headers["keep-alive"] = string.Create(CultureInfo.InvariantCulture, $"timeout={seconds}, max=1000");
}
