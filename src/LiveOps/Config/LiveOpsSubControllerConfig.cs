/*
 * Keeps one configuration saved under a fixed key and replaces it when a request brings a
 * different one. A request goes out through RequestConfig and comes back in OnComplete or OnError.
 * OnComplete merges, compares and saves before it calls the listener; OnError only schedules the
 * next try, so a failed request reports no configuration. The retry counter, the loading flag and
 * the pending routine tie these methods to OnSessionChanged.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.LiveOps;

/// <summary>
/// isFromCache is also true after a request that completed without a configuration, because the
/// saved one is then passed on.
/// </summary>
public delegate void LiveOpsSubControllerConfigOnLoaded(LiveOpsConfig config, bool isFromCache, bool isChanged);

/// <summary>
/// Saves the last valid configuration and requests newer ones: at the start, in each new session, and after a delay
/// when a request fails. Each change is reported exactly once, if necessary in the next run.
/// </summary>
public sealed class LiveOpsSubControllerConfig : IDisposable
{
    /// <summary>The last configuration, which is saved as JSON.</summary>
    public sealed class LiveOpsSubControllerConfigData
    {
        /// <summary>
        /// Stored together with the configuration it arrived with and sent in each request; null
        /// until then and after ClearSavedConfig.
        /// </summary>
        public string? ConfigHash;

        [AllowNull]
        public LiveOpsConfig Config
        {
            // A null value, whether never set or assigned, turns into an empty configuration on
            // the next read, so callers need no null check.
            get => field ??= new();
            set;
        }

        /// <summary>Whether the configuration still has to be reported as changed.</summary>
        public bool IsConfigChanged = true;
    }

    private const string SaveKey = "LiveOpsSubControllerConfig_Data";
    /// <summary>
    /// Indexed by the number of failures in a row minus one; the length also limits the number of
    /// retries.
    /// </summary>
    private static readonly int[] _triesDelays = [30, 60, 120, 300];

    private readonly IDataProvider _dataProvider;
    private readonly IKivoAbProvider _abProvider;
    private readonly LiveOpsSubControllerBackendApi _backendApi;
    private readonly LiveOpsSettings _settings;
    private readonly LiveOpsSubControllerConfigOnLoaded _onLoaded;
    private readonly LiveOpsSubControllerConfigData _data;

    private int _loaderConfigLoadTries;
    private Routine? _retry;
    /// <summary>
    /// True from the start of a request until its callback; keeps a new session from sending a
    /// second one meanwhile.
    /// </summary>
    private bool _loaderIsConfigOnLoadingBackend;

    // Values of the last request. Automatic requests send them again.
    private int _currentEventId = -1;
    private string? _currentBannerType;
    private string _appVersion = "";

    public LiveOpsSubControllerConfig(
        IDataProvider dataProvider,
        IKivoAbProvider abProvider,
        LiveOpsSubControllerBackendApi backendApi,
        LiveOpsSettings settings,
        LiveOpsSubControllerConfigOnLoaded onConfigLoaded
    )
    {
        _dataProvider = dataProvider;
        _abProvider = abProvider;
        _backendApi = backendApi;
        _settings = settings;
        _onLoaded = onConfigLoaded;
        // The fallback data has IsConfigChanged set, so without a saved value the first report
        // counts as a change, even with an empty configuration.
        _data = dataProvider.GetValue(SaveKey, new LiveOpsSubControllerConfigData());
    }

    public LiveOpsConfig Config => _data.Config;

    /// <summary>Reports the saved configuration without a request.</summary>
    public void RequestCachedConfig() => NotifyLoaded(isFromCache: true);

    /// <param name="currentEventId">
    /// Id of an event that the player has already seen, so that the service keeps offering it. -1 if there is none.
    /// </param>
    public void RequestConfig(int currentEventId, string? bannerType, string appVersion)
    {
        _currentEventId = currentEventId;
        _currentBannerType = bannerType;
        _appVersion = appVersion;
        RequestConfig();
    }

    public void RequestConfig()
    {
        // Without an address nothing is sent, so neither callback runs and the listener is not
        // called.
        if (_settings.ConfigUrl.Length == 0)
            return;
        // Set before the call below, so that a callback running within that call would still leave
        // it false.
        _loaderIsConfigOnLoadingBackend = true;
        _retry = null;
        // UrlBuilder skips null values, so -1 leaves "cached" out. With id 12 and neither a group
        // nor a banner type, "?cached=12" is appended.
        var url = new UrlBuilder(_settings.ConfigUrl)
            .AddParameter(
                "cached",
                _currentEventId == -1 ? null : _currentEventId.ToString(CultureInfo.InvariantCulture)
            )
            .AddParameter("ab", _abProvider.GetGroup(LiveOpsConstants.AbTest))
            .AddParameter("banner_type", _currentBannerType);
        _backendApi.RequestConfig(url.Url, _data.ConfigHash, _appVersion, OnError, OnComplete);
    }

    public void OnSessionChanged()
    {
        // Reset even while a request is running, so that its failure counts as the first again and
        // waits only 30.
        _loaderConfigLoadTries = 0;
        if (_loaderIsConfigOnLoadingBackend)
            return;
        _retry?.Stop();
        RequestConfig();
    }

    /// <summary>
    /// Does not call the listener. The set flag makes the next NotifyLoaded report a change, and
    /// the next request carries no hash.
    /// </summary>
    public void ClearSavedConfig()
    {
        _data.Config = new();
        _data.ConfigHash = null;
        _data.IsConfigChanged = true;
        Save();
    }

    /// <summary>Cancels a pending retry.</summary>
    public void Dispose() => _retry?.Stop();

    private void Save() => _dataProvider.SetValue(SaveKey, _data);

    private void OnComplete(LiveOpsConfig? config, string? hash)
    {
        _retry?.Stop();
        _retry = null;
        _loaderIsConfigOnLoadingBackend = false;
        _loaderConfigLoadTries = 0;
        if (config is not null)
            config = new() { Content = config.Content?.Select(KeepKnownIfDamaged).ToArray() };
        // Compares after damaged events were swapped for their saved versions, so the listener
        // sees a change only if something differs beyond them.
        if (config is null || LiveOpsConfig.Equals(_data.Config, config))
        {
            NotifyLoaded(isFromCache: config is null);
            return;
        }
        _data.Config = config;
        _data.ConfigHash = hash;
        _data.IsConfigChanged = false;
        Save();
        _onLoaded(config, isFromCache: false, isChanged: true);
    }

    /// <summary>
    /// Returns the new description of an event, or the saved one if the new one is damaged, because the player may be
    /// playing the event.
    /// </summary>
    private LiveOpsEventConfig KeepKnownIfDamaged(LiveOpsEventConfig one)
    {
        // Without a valid saved version there is nothing better to fall back on, so even a damaged
        // event passes.
        if (_data.Config.Find(one.Id) is not { } known || !known.IsValid(out _))
            return one;
        // Validity is tested first because later cases use Conditions and CustomAwards without a
        // null check. Fewer conditions count as a fault only if the event is also marked damaged:
        // then 2 against a saved 3 gives "conditions", otherwise the 2 are accepted.
        var fault =
            !one.IsValid(out var field) ? field
            : one.Packs.Any(static pack => pack.Pack is { UpdatedAt: null }) ? "updated_at"
            : one.IsDamaged && one.BannerPack is null && known.BannerPack is not null ? "banner_pack"
            : one.IsDamaged && one.Conditions!.Count < known.Conditions!.Count ? "conditions"
            : one.CustomAwards!.IsDamaged && one.CustomAwards.Awards?.Length < known.CustomAwards!.Awards?.Length
                ? "awards"
            : null;
        if (fault is null)
            return one;
        LiveOpsAnalytics.LiveopsValidationError(
            one.AnalyticsId,
            one.Id,
            LiveOpsAnalytics.FailReason.config_error,
            fault
        );
        return known;
    }

    private void OnError(IFallbackData error)
    {
        _loaderIsConfigOnLoadingBackend = false;
        // Only the first failure of a series is sent to analytics.
        if (++_loaderConfigLoadTries == 1)
            ReportError(error);
        // Failures 1 to 4 wait 30, 60, 120 and 300. The fifth schedules nothing, and requests
        // resume with a new session or an explicit call.
        _retry =
            _loaderConfigLoadTries > _triesDelays.Length
                ? null
                : RoutineManager.Instance?.InvokeAction(
                    RequestConfig,
                    _triesDelays[_loaderConfigLoadTries - 1],
                    isRealTime: true
                );
    }

    private static void ReportError(IFallbackData error)
    {
        // Errors of other kinds, or without an exception, give a null message and are not
        // reported.
        var (message, seconds) = error switch
        {
            ServerFallbackData server => (
                string.Create(CultureInfo.InvariantCulture, $"{server.ServerCode} {server.Message}"),
                server.Time1s
            ),
            ExceptionFallbackData { Exception: { } problem } => (problem.Message, 0),
            _ => (null, 0),
        };
        if (message is not null)
            LiveOpsAnalytics.LiveopsDownloadError(null, -1, LiveOpsAnalytics.FailReason.config_error, seconds, message);
    }

    private void NotifyLoaded(bool isFromCache)
    {
        // Read before the flag is cleared, since the listener needs the old value. The cleared
        // flag is saved first, so later calls report no change.
        var isChanged = _data.IsConfigChanged;
        if (isChanged)
        {
            _data.IsConfigChanged = false;
            Save();
        }
        _onLoaded(_data.Config, isFromCache, isChanged);
    }
}
