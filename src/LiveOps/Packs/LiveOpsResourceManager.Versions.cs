using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Which versions lie on the disk, and which are wanted.</summary>
public sealed partial class LiveOpsResourceManager
{
    private Routine? _unusablePacksRemoval;

    /// <summary>Throws away what was damaged on the disk since the last run. Nothing of any pack is to be read before that.</summary>
    /// <param name="onReady">Not called any more after <see cref="Dispose"/>.</param>
    public void RemoveUnusablePacks(Action onReady)
    {
        _unusablePacksRemoval = _host.Start(RemoveAndNotify());

        IEnumerator<Wait> RemoveAndNotify()
        {
            yield return Wait.For(_host.Start(_cacheManager.RemoveUnusablePacks()));
            onReady();
        }
    }

    /// <summary>Puts newer versions in place. To be called before anything of these packs is read.</summary>
    /// <param name="packs">Null for all.</param>
    /// <returns>Whether there were any.</returns>
    public bool ApplyUpdates(List<PackId>? packs = null)
    {
        var applied = _cacheManager.ApplyUpdates(packs?.ConvertAll(GetResourceName));
        foreach (var name in applied) _rmAssetBundle.UnloadBundle(name, keepLoaded: true);
        return applied.Count > 0;
    }

    public void RemoveUnusedPackages(LiveOpsEventConfig? currentEvent, LiveOpsConfig config, IReadOnlyCollection<int> finishedEvents)
    {
        var used = (config.Content ?? []).Where(one => !finishedEvents.Contains(one.Id)).Append(currentEvent).OfType<LiveOpsEventConfig>();
        _cacheManager.RemoveUnusedCache([.. used.SelectMany(one => one.GetPackIds()).Select(GetResourceName).Distinct()]);
    }

    public void RemoveAllPackages() => _cacheManager.RemoveUnusedCache([]);

    /// <summary>Before version 3.0.0, packs lay elsewhere.</summary>
    public void MoveCacheFolder()
    {
        var old = Path.Combine(ApplicationUtils.PersistentDirectory, "LiveOps");
        var step = $"on check old directory. path: '{old}'";
        try
        {
            if (!Directory.Exists(old)) return;
            step = $"on check/create ops directory: '{ApplicationUtils.OpsResources}'";
            Directory.CreateDirectory(ApplicationUtils.OpsResources);
            step = $"on move. from: '{old}', to: '{_prePath}'";
            Directory.Move(old, _prePath);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            LiveOpsAnalytics.LiveOpsHandledExceptionMoveCached($"{step}: {problem.Message}");
        }
    }

    private EventToDownload GetEventToDownload(LiveOpsEventConfig config)
    {
        List<PackageData> packages = [];
        List<LiveOpsResourceType> upToDate = [];
        foreach (var (type, pack) in GetDownloadOrder(config))
            if (pack is not null && IsDownloadNeeded(new(type, pack.Id), pack))
                packages.Add(new() { ResourceType = type, RequiredResource = pack, IsUpdate = GetResourceVersion(new(type, pack.Id)) is not null });
            else upToDate.Add(type);
        return new() { Id = config.Id, AnalyticsId = config.AnalyticsId, Packages = packages, UpToDatePackages = upToDate, TotalPackagesCount = packages.Count };
    }

    /// <summary>
    /// Another version is wanted, not only a later one: dates come from clocks, and one that was ahead has left versions of the future. One that nobody
    /// can read is none: the pack is left as it is, and the others are fetched all the same.
    /// </summary>
    private bool IsDownloadNeeded(PackId id, LiveOpsConfigResource pack)
    {
        if (string.IsNullOrEmpty(pack.UpdatedAt) || _cacheManager.IsUpdateSaved(GetResourceName(id), pack.UpdatedAt)) return false;
        try { return LiveOpsUtils.TimeVersionCompare(GetResourceVersion(id), pack.UpdatedAt, LiveOpsConstants.DateTimeServerFormat) != 0; }
        catch (ArgumentException problem)
        {
            World.Current.Log.Error($"{LiveOpsSettings.Tag} {id}: {problem.Message}");
            return false;
        }
    }

    /// <summary>Levels come last: banner and screens can be seen without them.</summary>
    private static (LiveOpsResourceType Type, LiveOpsConfigResource? Pack)[] GetDownloadOrder(LiveOpsEventConfig config) =>
    [
        (LiveOpsResourceType.Banner, config.BannerPack), (LiveOpsResourceType.ResourcePack, config.ResourcePack),
        (LiveOpsResourceType.Localization, config.Localization), (LiveOpsResourceType.LevelsPack, config.LevelPack),
    ];
}
