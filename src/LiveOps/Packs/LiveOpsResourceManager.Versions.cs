using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>This part manages the versions of the saved packs.</summary>
public sealed partial class LiveOpsResourceManager
{
    private Routine? _unusablePacksRemoval;

    /// <summary>Deletes packs that have been damaged on the disk. Has to end before any pack is read.</summary>
    /// <param name="onReady">Not called after <see cref="Dispose"/>.</param>
    public void RemoveUnusablePacks(Action onReady)
    {
        _unusablePacksRemoval = _routineHost.Start(RemoveAndNotify());

        IEnumerator<Wait> RemoveAndNotify()
        {
            yield return Wait.For(_routineHost.Start(_cacheManager.RemoveUnusablePacks()));
            onReady();
        }
    }

    /// <summary>
    /// Replaces packs with their saved updates. Has to be called before anything is read from these packs.
    /// </summary>
    /// <param name="packs">Packs to update, or null for all.</param>
    /// <returns>Whether any pack was replaced.</returns>
    public bool ApplyUpdates(List<PackId>? packs = null)
    {
        var applied = _cacheManager.ApplyUpdates(packs?.ConvertAll(GetResourceName));
        foreach (var name in applied)
            _rmAssetBundle.UnloadBundle(name, keepLoaded: true);
        return applied.Count > 0;
    }

    public void RemoveUnusedPackages(
        LiveOpsEventConfig? currentEvent,
        LiveOpsConfig config,
        IReadOnlyCollection<int> finishedEvents
    )
    {
        var used = (config.Content ?? [])
            .Where(one => !finishedEvents.Contains(one.Id))
            .Append(currentEvent)
            .OfType<LiveOpsEventConfig>();
        _cacheManager.RemoveUnusedCache([
            .. used.SelectMany(one => one.GetPackIds()).Select(GetResourceName).Distinct(),
        ]);
    }

    public void RemoveAllPackages() => _cacheManager.RemoveUnusedCache([]);

    /// <summary>Moves the packs from the folder that was used before version 3.0.0.</summary>
    public void MoveCacheFolder()
    {
        var old = Path.Combine(ApplicationUtils.PersistentDirectory, "LiveOps");
        var step = $"on check old directory. path: '{old}'";
        try
        {
            if (!Directory.Exists(old))
                return;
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
                packages.Add(
                    new()
                    {
                        ResourceType = type,
                        RequiredResource = pack,
                        IsUpdate = GetResourceVersion(new(type, pack.Id)) is not null,
                    }
                );
            else
                upToDate.Add(type);
        return new()
        {
            Id = config.Id,
            AnalyticsId = config.AnalyticsId,
            Packages = packages,
            UpToDatePackages = upToDate,
            TotalPackagesCount = packages.Count,
        };
    }

    /// <summary>
    /// Returns whether the service has another version of a pack. Versions are dates. The service's date can also be
    /// earlier, because a wrong clock may have given the saved pack a date in the future. A pack whose version cannot
    /// be read is skipped.
    /// </summary>
    private bool IsDownloadNeeded(PackId id, LiveOpsConfigResource pack)
    {
        if (string.IsNullOrEmpty(pack.UpdatedAt) || _cacheManager.IsUpdateSaved(GetResourceName(id), pack.UpdatedAt))
            return false;
        try
        {
            return LiveOpsUtils.TimeVersionCompare(
                    GetResourceVersion(id),
                    pack.UpdatedAt,
                    LiveOpsConstants.DateTimeServerFormat
                ) != 0;
        }
        catch (ArgumentException problem)
        {
            World.Current.Log.Error(
                $"{LiveOpsSettings.Tag} The pack {id} is not downloaded, because its version cannot be read: "
                    + $"{problem.Message}"
            );
            return false;
        }
    }

    /// <summary>
    /// Returns the packs in the order of their download. Levels come last, because banner and screens can be shown
    /// without them.
    /// </summary>
    private static (LiveOpsResourceType Type, LiveOpsConfigResource? Pack)[] GetDownloadOrder(
        LiveOpsEventConfig config
    ) =>
        [
            (LiveOpsResourceType.Banner, config.BannerPack),
            (LiveOpsResourceType.ResourcePack, config.ResourcePack),
            (LiveOpsResourceType.Localization, config.Localization),
            (LiveOpsResourceType.LevelsPack, config.LevelPack),
        ];
}
