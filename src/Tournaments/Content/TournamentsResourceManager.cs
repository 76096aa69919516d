/*
 * Wraps the app's resources provider with a stored list of downloaded ids, so that files can later
 * be invalidated one by one. The constructor loads this list and purges it if the app version has
 * changed. Later downloads and unloads update the list and store it through Save.
 */
using KivoChess.Core;

namespace KivoChess.Tournaments;

/// <summary>
/// Downloads the files of tournaments, and keeps a list of them. A new version of the game deletes the files that an
/// older one has downloaded.
/// </summary>
public sealed class TournamentsResourceManager
{
    private const string CachedResourcesKey = "TournamentsCachedResources";
    private const string VersionKey = "TournamentsAppVersion";

    public sealed class CachedResources
    {
        public List<string> Resources = [];
    }

    private readonly TournamentsController _controller;
    private readonly CachedResources _cached;

    public TournamentsResourceManager(TournamentsController controller)
    {
        _controller = controller;
        _cached = Store.GetValue(CachedResourcesKey, new CachedResources());
        // Uses both fields above, so it has to come after them. The controller's Data and
        // AppInfoProvider must be set by then too.
        InvalidateResourcesFromOldVersion();
    }

    private IDataProvider Store => _controller.Data.DataProvider;

    public void DownloadResource(string resourceId, string tournamentName, Action<byte[]> success, Action failure)
    {
        if (resourceId.Length == 0)
        {
            failure();
            return;
        }
        _controller.Data.ResourcesProvider.GetResourceAsBytesArray(
            resourceId,
            bytes =>
            {
                // An id is listed once even if downloaded again, so a single Remove takes it out.
                // The list is stored before the callback, which may itself unload the file, as the
                // loader does for empty content.
                if (!_cached.Resources.Contains(resourceId))
                    _cached.Resources.Add(resourceId);
                Save();
                success(bytes);
            },
            () =>
            {
                TournamentsAnalytics.DownLoadError(tournamentName, "");
                failure();
            }
        );
    }

    /// <summary>Deletes a file that is no longer needed or cannot be used.</summary>
    public void UnloadKamsResource(string resourceId)
    {
        if (resourceId.Length == 0)
            return;
        _controller.Data.ResourcesProvider.InvalidateResource(resourceId);
        if (_cached.Resources.Remove(resourceId))
            Save();
    }

    private void InvalidateResourcesFromOldVersion()
    {
        var version = _controller.AppInfoProvider.AppVersion;
        if (Store.GetValue(VersionKey, "") == version)
            return;
        foreach (var resource in _cached.Resources)
            _controller.Data.ResourcesProvider.InvalidateResource(resource);
        _cached.Resources.Clear();
        Save();
        // Stored after the loop, so if an exception stops the purge, the next start tries again.
        Store.SetValue(VersionKey, version);
    }

    private void Save() => Store.SetValue(CachedResourcesKey, _cached);
}
