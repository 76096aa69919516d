using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.DailyChallenge;

public sealed class ResourceManagerData
{
    public DailyChallengeContent[]? Content = [];
    public string? CdnHash;
    public string? ContentHash;
    public string[]? Cdn;
}

/// <summary>
/// Keeps the months up to date: requests the list of mirrors, the list of months, and each pack that is missing or old.
/// This happens at every start, every day, and when something is missing. Failed downloads are retried.
/// </summary>
public sealed partial class DailyChallengeResourceManager
{
    private const string DataKey = "DailyChallengeResourceManager.Data";
    private const string CupsMigrationKey = "DailyChallengeResourceManager.FromKpkToAssetBundlesCupsMigration";

    /// <summary>Day of the month from which the next month is downloaded too.</summary>
    private const int NextMonthDownloadDay = 20;

    private readonly DailyChallengeSettings _settings;
    private readonly DailyChallengeDataController _dataController;
    private readonly DailyChallengeCacheManager _cacheManager;
    private readonly DailyChallengeBackendApi _backendApi;
    private readonly DailyChallengeKpkResourceManager _packs;
    private readonly IDataProvider _dataProvider;
    private readonly Component _routineHost;
    private readonly PackDownloader _downloader;
    private readonly HashSet<string> _eventsWithError = [];

    private Routine? _download;

    /// <summary>
    /// Number of failures in this run. It never decreases, so that the delays between retries never get shorter.
    /// </summary>
    private int _attempts;

    // For the current download: whether the list of months is loaded, and whether a month was requested after that.
    private bool _isMonthListLoaded;
    private bool _isRequestedAgain;

    public DailyChallengeResourceManager(
        DailyChallengeSettings settings,
        DailyChallengeDataController dataController,
        DailyChallengeCacheManager cacheManager,
        IDataProvider dataProvider,
        Component routineHost,
        DailyChallengeBackendApi backendApi,
        DailyChallengeKpkResourceManager packs
    )
    {
        _settings = settings;
        _dataController = dataController;
        _cacheManager = cacheManager;
        _dataProvider = dataProvider;
        _routineHost = routineHost;
        _backendApi = backendApi;
        _packs = packs;
        _downloader = new(routineHost, cacheManager.Cache, backendApi.RequestResource);
        Data = dataProvider.GetValue(DataKey, new ResourceManagerData());
        Data.Content =
        [
            .. (Data.Content ?? []).Where(month =>
                month is { DcPath: not null } && DailyChallengeUtils.FromDateStringBackend(month.Date, out _)
            ),
        ];
        if (dataProvider.GetValue(CupsMigrationKey, false))
            return;
        // The list of months is requested again, because lists from earlier releases do not contain the cups.
        Data.ContentHash = "";
        SaveData();
        dataProvider.SetValue(CupsMigrationKey, true);
    }

    /// <summary>Raised when the list of months is up to date.</summary>
    public event Action? OnContentUpdated;

    /// <summary>Raised with a month whose pack was downloaded.</summary>
    public event Action<string>? OnKpkDownloaded;

    /// <summary>Raised with a month and its progress from 0 to 1.</summary>
    public event Action<string, float>? OnKpkDownloadProgressChanged;
    public event Action<DailyChallengeKivoPopupData, IFallbackData>? OnDownloadError;

    public ResourceManagerData Data { get; }
    public DailyChallengeKivoPopupData? LastErrorPopupData { get; private set; }

    public void Initialize(IKivoAppController appController, DailyChallengeController controller)
    {
        appController.SessionStateChanged += state =>
        {
            if (state != KivoSessionState.started)
                return;
            _eventsWithError.Clear();
            DownloadInNextFrame();
        };
        controller.OnDateChanged += DownloadInNextFrame;
        DownloadInNextFrame();
    }

    /// <summary>
    /// Downloads everything that is missing. A call during a download starts another one afterwards if necessary.
    /// </summary>
    public void DownloadContent()
    {
        _dataController.FirstMonthDataFixed = true;
        _isRequestedAgain = IsDownloading && _isMonthListLoaded;
        if (IsDownloading)
            return;
        _downloader.CancelRetry();
        RequestServerTime();
        _download = _routineHost.Start(Download());
    }

    /// <summary>Downloads the pack of a month again, even if it has not changed.</summary>
    public void ForceUpdateContentForMonth(DateTime month)
    {
        if (
            IsDownloading
            || _settings.UseLocalKpk
            || _downloader.IsRetryPending
            || !ApplicationUtils.IsInternetConnection
        )
            return;
        if (
            GetContentByDate(month) is not { } content
            || Data.Cdn is not { Length: > 0 }
            || _cacheManager.Data.PacksToUpdates.ContainsKey(content.Date)
        )
            return;
        _download = _routineHost.Start(DownloadPack(content, forceUpdate: true, static _ => { }));
    }

    public DailyChallengeContent? GetContentByDate(DateTime date) =>
        GetContentByDate(DailyChallengeUtils.ToDateStringBackend(date));

    public DailyChallengeContent? GetContentByDate(string monthKey) =>
        Array.Find(Data.Content!, month => month.Date == monthKey);

    public bool ContentExists(string monthKey) => GetContentByDate(monthKey) is not null;

    public string? GetResourceString(DateTime date, string assetName) =>
        GetContentByDate(date) is { } month ? _packs.GetResourceString(month.Date, assetName) : null;

    public byte[]? GetResourceBytes(DateTime date, string assetName) =>
        GetContentByDate(date) is { } month ? _packs.GetResourceBytes(month.Date, assetName) : null;

    /// <summary>
    /// Returns the popup for an error that the network did not cause. The device may have a wrong date.
    /// </summary>
    public DailyChallengeKivoPopupData DefineErrorPopupData()
    {
        var today = DailyChallengeTimeManager.Today;
        return _serverTime is { } server && (server.Month != today.Month || server.Year != today.Year)
            ? DailyChallengeKivoPopupDataProvider.GetTimeErrorPopupData()
            : DailyChallengeKivoPopupDataProvider.GetSmthWrongPopupData();
    }

    private bool IsDownloading => _download is { Running: true };

    private void DownloadInNextFrame() => _routineHost.DelayFrames(DownloadContent, 1);

    private void ReportErrorAndRetry(IFallbackData error)
    {
        _downloader.RetryLater(_attempts++, DownloadContent);
        OnFallback(error);
    }

    private void OnFallback(IFallbackData error)
    {
        var cause = (error as PackageFallbackData)?.InternalFallBackData ?? error;
        LastErrorPopupData =
            cause is not NetworkFallbackData ? DefineErrorPopupData()
            : ApplicationUtils.IsInternetConnection ? DailyChallengeKivoPopupDataProvider.GetSmthWrongPopupData()
            : DailyChallengeKivoPopupDataProvider.GetNoInternetPopupData();
        OnDownloadError?.Invoke(LastErrorPopupData, error);
    }

    private void SaveData() => _dataProvider.SetValue(DataKey, Data);
}
