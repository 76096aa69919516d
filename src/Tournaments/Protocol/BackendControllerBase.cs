using KivoChess.Content;

namespace KivoChess.Tournaments;

/// <summary>Talks to one of the service's two endpoints, and tells what its answers say about the time.</summary>
public sealed class BackendControllerBase
{
    /// <summary>As after a request that never arrived.</summary>
    private static readonly Dictionary<string, string> _noResponseHeaders = new() { ["responseCode"] = "0" };

    private readonly string _endpoint;
    private readonly AppInfoProvider _appInfoProvider;
    private readonly TournamentsInitializationData _initData;
    private readonly TournamentsServerLink _serverLink;

    public BackendControllerBase(string endpoint, AppInfoProvider appInfoProvider, TournamentsInitializationData initData)
    {
        if (string.IsNullOrEmpty(endpoint)) throw new ArgumentException("[tournaments] [Backend] Invalid endpoint: " + endpoint, nameof(endpoint));
        (_endpoint, _appInfoProvider, _initData) = (endpoint, appInfoProvider, initData);
        _serverLink = ServerSettings.GetLinkObject<TournamentsServerLink>(TournamentsServerLink.Module) ?? throw new InvalidOperationException("The tournaments have no service");
    }

    /// <summary>The service's clock, in seconds since 1970. Comes with every answer.</summary>
    public event Action<long>? OnTimeStampReceived;

    /// <summary>When the service wants to be asked again.</summary>
    public event Action<long>? OnNextUpdateTimeStampReceived;

    /// <summary>Asks for the time alone.</summary>
    public long RequestGet(HeadersInfo info) =>
        _initData.RequestsProvider.Get(Url, _serverLink.GetTimeout(), new RequestHeadersBuilder(info, _appInfoProvider).BuildHeaders(), response => ReportTime(response.Headers))?.Id ?? 0;

    /// <param name="body">Null or empty for a request without one.</param>
    /// <param name="callback">Whether it went well, the answer's text, and its headers.</param>
    /// <returns>0 for a request that was refused; its callback has been called by then.</returns>
    public long Request(HeadersInfo info, IReadOnlyDictionary<string, object>? body, Action<bool, string?, IReadOnlyDictionary<string, string>?> callback)
    {
        var json = body is null or { Count: 0 } ? "" : _initData.JsonProvider.ToJson(body).Trim();
        var headers = new RequestHeadersBuilder(info, _appInfoProvider);
        headers.AddContentType(json);
        var bytes = json.Length > 0 ? _initData.Serializer.Serialize(json) : null;
        return _initData.RequestsProvider.Post(Url, _serverLink.GetTimeout(), headers.BuildHeaders(), bytes, response =>
        {
            if (response is { Success: true, IsHtmlPage: true })
            {
                callback(false, null, _noResponseHeaders);
                return;
            }
            ReportNextUpdate(response.Headers, ReportTime(response.Headers));
            callback(response.Success, DeserializeResponseBytes(response.Bytes), response.Headers);
        })?.Id ?? 0;
    }

    public void Abort(long requestId) => _initData.RequestsProvider.Abort(requestId);

    private string Url => _serverLink.GetLink() + _endpoint;

    private string? DeserializeResponseBytes(byte[]? bytes) => bytes is null or { Length: 0 } ? null : _initData.Serializer.Deserialize<string?>(bytes, null);

    /// <returns>What the service's clock shows; the device's if it does not say.</returns>
    private long ReportTime(IReadOnlyDictionary<string, string>? headers)
    {
        if (!RequestHeadersBuilder.RetrieveLongHeader(headers, "X-Kivo-Time", out var time) && !RequestHeadersBuilder.RetrieveLongHeader(headers, "X-Kivo-Timestamp", out time)) return Optimize.Now;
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
