using KivoChess.Content;

namespace KivoChess.Tournaments;

/// <summary>Sends requests to one of the service's two endpoints, and reports the times in its responses.</summary>
public sealed class BackendControllerBase
{
    /// <summary>
    /// Headers to report when a web page arrives instead of the service's response, for example the login page of a
    /// hotel's network. This counts as no response.
    /// </summary>
    private static readonly Dictionary<string, string> _noResponseHeaders = new() { ["responseCode"] = "0" };

    private readonly string _endpoint;
    private readonly AppInfoProvider _appInfoProvider;
    private readonly TournamentsInitializationData _initData;
    private readonly TournamentsServerLink _serverLink;

    public BackendControllerBase(
        string endpoint,
        AppInfoProvider appInfoProvider,
        TournamentsInitializationData initData
    )
    {
        if (string.IsNullOrEmpty(endpoint))
            throw new ArgumentException("[tournaments] [Backend] Invalid endpoint: " + endpoint, nameof(endpoint));
        _endpoint = endpoint;
        _appInfoProvider = appInfoProvider;
        _initData = initData;
        _serverLink = ServerSettings.GetLinkObject<TournamentsServerLink>(TournamentsServerLink.Module)
            ?? throw new InvalidOperationException("The tournament service has no address");
    }

    /// <summary>Raised after each response, with the service's time in seconds since 1970.</summary>
    public event Action<long>? OnTimeStampReceived;

    /// <summary>Raised with the time at which the service expects the next request.</summary>
    public event Action<long>? OnNextUpdateTimeStampReceived;

    /// <summary>Requests only the service's time.</summary>
    public long RequestGet(HeadersInfo info) =>
        _initData
            .RequestsProvider.Get(
                Url,
                _serverLink.GetTimeout(),
                new RequestHeadersBuilder(info, _appInfoProvider).BuildHeaders(),
                response => ReadAndReportTime(response.Headers)
            )
            ?.Id
        ?? 0;

    /// <param name="body">Content of the request. Null or empty if the request has none.</param>
    /// <param name="callback">
    /// Gets whether the request was successful, the text of the response, and its headers.
    /// </param>
    /// <returns>Id of the request, or 0 if it was refused and the callback has already run.</returns>
    public long Request(
        HeadersInfo info,
        IReadOnlyDictionary<string, object>? body,
        Action<bool, string?, IReadOnlyDictionary<string, string>?> callback
    )
    {
        var json = body is null or { Count: 0 } ? "" : _initData.JsonProvider.ToJson(body).Trim();
        var headers = new RequestHeadersBuilder(info, _appInfoProvider);
        headers.AddContentType(json);
        var bytes = json.Length > 0 ? _initData.Serializer.Serialize(json) : null;
        return _initData
            .RequestsProvider.Post(Url, _serverLink.GetTimeout(), headers.BuildHeaders(), bytes, response =>
            {
                if (response is { Success: true, IsHtmlPage: true })
                {
                    callback(false, null, _noResponseHeaders);
                    return;
                }
                ReportNextUpdate(response.Headers, ReadAndReportTime(response.Headers));
                callback(response.Success, DeserializeResponseBytes(response.Bytes), response.Headers);
            })
            ?.Id
            ?? 0;
    }

    public void Abort(long requestId) => _initData.RequestsProvider.Abort(requestId);

    private string Url => _serverLink.GetLink() + _endpoint;

    private string? DeserializeResponseBytes(byte[]? bytes) =>
        bytes is null or { Length: 0 } ? null : _initData.Serializer.Deserialize<string?>(bytes, null);

    /// <returns>The service's time, or the device's if the response has none.</returns>
    private long ReadAndReportTime(IReadOnlyDictionary<string, string>? headers)
    {
        if (
            !RequestHeadersBuilder.RetrieveLongHeader(headers, "X-Kivo-Time", out var time)
            && !RequestHeadersBuilder.RetrieveLongHeader(headers, "X-Kivo-Timestamp", out time)
        )
            return Optimize.Now;
        OnTimeStampReceived?.Invoke(time);
        return time;
    }

    private void ReportNextUpdate(IReadOnlyDictionary<string, string>? headers, long now)
    {
        if (!RequestHeadersBuilder.RetrieveLongHeader(headers, "X-Kivo-Update-Time", out var next))
            next = now + Math.Max(0, _appInfoProvider.NextUpdateDefaultValueInHours) * 3600L;
        OnNextUpdateTimeStampReceived?.Invoke(next);
    }
}
