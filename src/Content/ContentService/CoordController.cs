using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>
/// Provides the mirrors for downloads (CDNs): at first those of the last run, then those that the service returns.
/// Repeats the request until there is a response.
/// </summary>
public sealed class CoordController
{
    private const string _CoordApi = "coord";

    private readonly IWebRequestProvider _webRequestProvider;
    private readonly KAMSServerLink _serverLink;
    private readonly CacheController _cacheController;
    private readonly IJsonProvider _jsonProvider;
    private readonly InternetStateProvider _internetStateProvider;
    private readonly Component _routineHost;
    private readonly IRequestsHeadersProvider _headers;
    private readonly ContentProblemReporter _problemReporter;
    private Routine? _cooldown;
    private int _cooldownIndex;

    public CoordController(
        IWebRequestProvider webRequestProvider,
        KAMSServerLink serverLink,
        CacheController cacheController,
        IJsonProvider jsonProvider,
        InternetStateProvider internetStateProvider,
        Component routineHost,
        IRequestsHeadersProvider requestsHeadersProvider,
        ContentProblemReporter problemReporter
    )
    {
        _webRequestProvider = webRequestProvider;
        _serverLink = serverLink;
        _cacheController = cacheController;
        _jsonProvider = jsonProvider;
        _internetStateProvider = internetStateProvider;
        _routineHost = routineHost;
        _headers = requestsHeadersProvider;
        _problemReporter = problemReporter;
        ReadCachedCDNs();
        RequestCoordUntilGot();
    }

    /// <summary>Raised when the service has returned at least one mirror.</summary>
    public event Action? OnCDNsUpdated;

    public IReadOnlyList<string> CDNs { get; private set; } = [];
    public bool HasCDNs => CDNs.Count > 0;

    /// <summary>
    /// Whether a request for the mirrors is running. Until it ends, the known mirrors may be outdated, because they can
    /// come from the last run.
    /// </summary>
    public bool IsRequesting { get; private set; }

    public void RequestCoordUntilGot()
    {
        if (IsRequesting)
            return;
        _cooldown?.Stop();
        _cooldown = null;
        RequestCoord(got =>
        {
            if (!got)
                _cooldown = _routineHost.Start(RetryLater());
        });
    }

    /// <summary>
    /// Requests the mirrors immediately, because a download needs them. Retries start with the shortest delay again.
    /// </summary>
    public void ResetRequestCoordCooldown()
    {
        _cooldownIndex = 0;
        RequestCoordUntilGot();
    }

    public void RefreshCDNs()
    {
        CDNs = [];
        ResetRequestCoordCooldown();
    }

    public void RequestCoord(Action<bool>? callback = null)
    {
        if (!_internetStateProvider.HasInternet())
        {
            callback?.Invoke(false);
            return;
        }
        IsRequesting = true;
        _webRequestProvider.Get(
            _serverLink.GetLink() + _CoordApi,
            _serverLink.GetTimeout(),
            ConnectionHeaders(_headers),
            response =>
            {
                IsRequesting = false;
                var got = response is { Success: true, Bytes.Length: > 0 } && ReadResponse(response.GetText());
                if (got)
                    World.Current.Log.Notify(OnCDNsUpdated, static listener => listener());
                callback?.Invoke(got);
            },
            _serverLink.GetRequestStartedTimeOutSeconds(),
            _serverLink.GetRequestDoesntProgressTimeOutSeconds()
        );
    }

    /// <summary>Returns the headers that every request to the service has.</summary>
    internal static Dictionary<string, string> ConnectionHeaders(IRequestsHeadersProvider headers) =>
        new()
        {
            ["keep-alive"] = "timeout=600, max=1000",
            ["connection"] = "keep-alive",
            ["user-agent"] = $"{headers.EAID}/{headers.AppVersion}",
        };

    private IEnumerator<Wait> RetryLater()
    {
        var delays = _serverLink.GetRequestDelays()!;
        yield return Wait.Seconds(delays[Math.Min(_cooldownIndex++, delays.Count - 1)]);
        _cooldown = null; // cleared first, otherwise the next call would stop this routine
        RequestCoordUntilGot();
    }

    private bool ReadResponse(string response)
    {
        try
        {
            var content = _jsonProvider.FromJson<CoordResponseModel>(response)?.Content
                ?? throw new InvalidDataException("The response has no content");
            CDNs = content.Cdn ?? [];
            _cacheController.CacheCoord(_jsonProvider.ToJson(content));
            return HasCDNs;
        }
        catch (Exception problem)
        {
            _problemReporter.Send(GameHandledException.parse_error, _serverLink.GetLink() + _CoordApi, problem.Message);
            return false;
        }
    }

    private void ReadCachedCDNs()
    {
        if (!_cacheController.GetCoordsContent(out var content))
            return;
        try
        {
            CDNs = _jsonProvider.FromJson<CoordContentResponseModel>(content)?.Cdn ?? [];
        }
        catch (Exception problem)
        {
            _problemReporter.Send(GameHandledException.parse_error, _CoordApi, problem.Message);
            _cacheController.ClearCoordsContent();
        }
    }
}
