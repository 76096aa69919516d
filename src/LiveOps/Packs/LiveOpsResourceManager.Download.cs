using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.LiveOps;

/// <summary>
/// This part downloads packs one at a time, those of the most important event first. After a failure it tries the next
/// mirror: at once if the mirror could not be reached, and after a delay if it has sent a wrong file. An event that
/// fails too often has to wait for the next session.
/// </summary>
public sealed partial class LiveOpsResourceManager
{
    private const string SaveKey = "LiveOpsResourceManager.Data";

    private readonly LiveOpsSubControllerBackendApi _backendApi;
    private readonly IDataProvider _dataProvider;
    private readonly IKivoUtils _utils;
    private readonly LiveOpsSettings _settings;
    private readonly Component _routineHost;
    private readonly LiveOpsDownloadHandlers _handlers;
    private readonly string _prePath = Path.Combine(ApplicationUtils.OpsResources, LiveOpsConstants.SaveDirectory);
    private readonly ResourceManagerData _data;
    private readonly List<EventToDownload> _eventsToLoad = [];
    private readonly PackDownloader _downloader;
    private bool _isCdnUpdated;
    private bool _isLoading;

    /// <param name="routineHost">Delays between two tries end when this component is destroyed.</param>
    /// <param name="isLevelPlayable">
    /// Returns whether the game can play a level, given its text from the level pack. Called on any thread.
    /// </param>
    public LiveOpsResourceManager(
        IDataProvider dataProvider,
        IJsonProvider jsonProvider,
        LiveOpsSubControllerBackendApi backendApi,
        LiveOpsSettings settings,
        IKivoUtils utils,
        Component routineHost,
        LiveOpsDownloadHandlers handlers,
        Func<string, bool>? isLevelPlayable = null
    )
    {
        _dataProvider = dataProvider;
        _jsonProvider = jsonProvider;
        _backendApi = backendApi;
        _settings = settings;
        _utils = utils;
        _routineHost = routineHost;
        _handlers = handlers;
        _data = dataProvider.GetValue(SaveKey, new ResourceManagerData());
        _cacheManager = new(_prePath, dataProvider, new(jsonProvider, isLevelPlayable));
        _rmAssetBundle = new(_cacheManager);
        _rmKpk = new(_cacheManager);
        _downloader = new(routineHost, _cacheManager.Cache, backendApi.RequestResource);
    }

    /// <summary>The event whose packs are being downloaded.</summary>
    public EventToDownload? CurrentEvent { get; private set; }

    /// <summary>Whether the last pack did not fit on the disk.</summary>
    public bool IsNoDiskSpace { get; private set; }

    /// <summary>Address of the current mirror, or null if there is none.</summary>
    public string? CdnUrl => _data.Cdn?.ElementAtOrDefault(_data.CdnIndex);

    /// <summary>Empties the queue for another configuration. The list of mirrors will be requested again.</summary>
    public void ClearDownloadQueue()
    {
        _eventsToLoad.Clear();
        _isCdnUpdated = false;
    }

    /// <summary>
    /// Downloads what these events need, for the first event before all others. Saved packs are reported at once, even
    /// if a newer version is available.
    /// </summary>
    public void DownloadDependencies(IReadOnlyList<LiveOpsEventConfig> configs)
    {
        RemoveUnwantedUpdates(configs);
        for (var i = 0; i < configs.Count; i++)
        {
            var one = GetEventToDownload(configs[i]);
            foreach (
                var type in one.UpToDatePackages.Concat(
                    one.Packages.Where(package => package.IsUpdate).Select(package => package.ResourceType)
                )
            )
                _handlers.PackageDownloaded(one, type);
            if (one.State != DownloadState.Progress)
            {
                one.Start();
                _handlers.Complete(one);
                if (one.State == DownloadState.Complete)
                    continue;
            }
            _eventsToLoad.RemoveAll(queued => queued.Id == one.Id);
            _eventsToLoad.Insert(i == 0 ? 0 : _eventsToLoad.Count, one);
        }
        StartDownload(afterError: false);
    }

    /// <summary>Deletes saved updates of packs that the service no longer offers.</summary>
    public void RemoveUnwantedUpdates(IEnumerable<LiveOpsEventConfig> configs)
    {
        var wanted = configs.SelectMany(one => one.Packs).Where(one => !string.IsNullOrEmpty(one.Pack?.UpdatedAt));
        _cacheManager.RemoveUnwantedUpdates(
            wanted.ToLookup(one => GetResourceName(one.Type, one.Pack!.Id), one => one.Pack!.UpdatedAt)
        );
    }

    public void StartDownloadOnNewSession()
    {
        foreach (var one in _eventsToLoad)
        {
            one.IsFailed = false;
            foreach (var package in one.Packages)
                package.Tries = 0;
        }
        StartDownload(afterError: false);
    }

    /// <param name="afterError">Whether to continue with the event that has failed.</param>
    public void StartDownload(bool afterError)
    {
        if (_isLoading)
            return;
        _downloader.CancelRetry();
        if (!afterError || CurrentEvent is null || !_eventsToLoad.Contains(CurrentEvent))
            CurrentEvent = _eventsToLoad.Find(one => !one.IsFailed);
        if (CurrentEvent is not { } current)
            return;
        current.Start();
        // Skips packs that have already been downloaded for another event or an earlier configuration.
        foreach (
            var package in current
                .Packages.Where(package => !IsDownloadNeeded(package.Id, package.RequiredResource))
                .ToArray()
        )
        {
            current.Packages.Remove(package);
            _handlers.PackageDownloaded(current, package.ResourceType);
        }
        if (current.State == DownloadState.Complete)
        {
            Finish(current);
            StartDownload(afterError: false);
            return;
        }
        _isLoading = true;
        IsNoDiskSpace = false;
        new LiveOpsChain()
            .Add(CheckInternet)
            .Add(CheckCdn)
            .Add(CheckCdnUrl)
            .Add(done => CheckDiskSpace(current, done))
            .Add(done => Download(current, current.Packages[0], done))
            .Start(error =>
            {
                _isLoading = false;
                if (error is null)
                    StartDownload(afterError: false);
                else
                    _handlers.Error(current, error);
            });
    }

    /// <param name="isFixableReason">
    /// Whether the player can solve the problem. The number of tries is then not limited.
    /// </param>
    public void Retry(bool isFixableReason)
    {
        if (
            CurrentEvent is { IsFailed: false, Packages: [var package, ..] } current
            && package.Tries < PackDownloader.RetryDelayCount
            && _eventsToLoad.Contains(current)
        )
        {
            _downloader.RetryLater(package.Tries, () => StartDownload(afterError: true));
            if (!isFixableReason)
                package.Tries++;
            return;
        }
        CurrentEvent?.IsFailed = true;
        StartDownload(afterError: false);
    }

    /// <summary>Saves a pack. Returns false if it cannot be written to the disk.</summary>
    public bool SaveResource(byte[] bytes, PackId pack, string? version, bool toUpdate) =>
        toUpdate
            ? _cacheManager.AddToUpdate(GetResourceName(pack), bytes, version)
            : _cacheManager.SaveToCache(GetResourceName(pack), bytes, version);

    private void Finish(EventToDownload one)
    {
        _eventsToLoad.Remove(one);
        _handlers.Complete(one);
    }

    private void CheckInternet(Action<IFallbackData?> done) =>
        done(_backendApi.IsInternetConnection ? null : new NetworkFallbackData());

    private void CheckCdn(Action<IFallbackData?> done)
    {
        if (_isCdnUpdated)
            done(null);
        else
            _backendApi.RequestCdn(_settings.CdnUrl, _data.Cdn is null ? null : _data.CdnHash, done, (urls, hash) =>
            {
                if (urls is not null)
                {
                    var current = CdnUrl;
                    _data.Cdn = urls;
                    _data.CdnHash = hash;
                    // Finds the current mirror in the new list. Players with the first mirror get the new first mirror,
                    // so that the service can move players by changing the first entry.
                    if (_data.CdnIndex != 0)
                        _data.CdnIndex = Math.Max(Array.IndexOf(urls, current), 0);
                    Save();
                }
                _isCdnUpdated = true;
                done(null);
            });
    }

    private void CheckCdnUrl(Action<IFallbackData?> done) =>
        done(string.IsNullOrEmpty(CdnUrl) ? new ExceptionFallbackData(new CdnException()) : null);

    private void CheckDiskSpace(EventToDownload current, Action<IFallbackData?> done)
    {
        var (size, free) = (current.Packages[0].Size, _utils.GetAvailableDiskMemoryBytes());
        done(size < free ? null : CreateDiskSpaceError(size, free));
    }

    private StorageFallbackData CreateDiskSpaceError(long size, long free)
    {
        IsNoDiskSpace = true;
        return new() { RequiredStorageSpace = size, AvailableSpace = free };
    }

    /// <param name="failedMirrors">Number of mirrors that have already failed to respond.</param>
    private void Download(
        EventToDownload current,
        PackageData package,
        Action<IFallbackData?> done,
        int failedMirrors = 0
    )
    {
        if (failedMirrors == 0)
            package.StartDownloadTime = LiveOpsTimeManager.Now;
        _downloader.Download(
            CdnUrl!,
            package.RequiredResource.Url ?? "",
            GetResourceName(package.Id),
            result =>
            {
                var seconds = LiveOpsTimeManager.GetTime1s(package.StartDownloadTime);
                if (result.Pack is { } pack)
                {
                    if (!SaveResource(pack, package.Id, package.RequiredResource.UpdatedAt, package.IsUpdate))
                        done(CreateDiskSpaceError(package.Size, _utils.GetAvailableDiskMemoryBytes()));
                    else
                    {
                        OnDownloaded(current, package, result.Url, seconds);
                        done(null);
                    }
                    return;
                }
                if (_backendApi.IsInternetConnection && _data.Cdn is { Length: > 0 } mirrors)
                {
                    _data.CdnIndex = (_data.CdnIndex + 1) % mirrors.Length;
                    Save();
                    if (result.IsConnectionFailure && failedMirrors + 1 < mirrors.Length)
                    {
                        Download(current, package, done, failedMirrors + 1);
                        return;
                    }
                }
                done(
                    new PackageFallbackData
                    {
                        Id = $"{package.Id}",
                        Time1s = seconds,
                        InternalFallBackData = result.ToFailure(seconds),
                    }
                );
            },
            package.Size
        );
    }

    private void OnDownloaded(EventToDownload current, PackageData package, string url, int seconds)
    {
        LiveOpsAnalytics.LiveopsPackageDownloadSuccess(
            current.AnalyticsId,
            current.Id,
            seconds,
            _utils.GetAvailableDiskMemoryBytes(),
            url,
            package.ResourceType,
            package.IsUpdate
        );
        current.Packages.Remove(package);
        _handlers.PackageDownloaded(current, package.ResourceType);
        if (current.State == DownloadState.Complete)
            Finish(current);
    }

    private void Save() => _dataProvider.SetValue(SaveKey, _data);
}

/// <summary>Callbacks for the results of downloads.</summary>
/// <param name="Error">
/// Called after a failure. The next download starts only after <see cref="LiveOpsResourceManager.Retry"/>.
/// </param>
public sealed record LiveOpsDownloadHandlers(
    Action<EventToDownload, IFallbackData> Error,
    Action<EventToDownload, LiveOpsResourceType> PackageDownloaded,
    Action<EventToDownload> Complete
);
