using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// Loads the screens of a tournament. Their file is downloaded when the tournament is known, and opened when it starts.
/// If the file cannot be used, it is deleted, and the next call downloads it again.
/// </summary>
public sealed class TournamentsResourceLoader(TournamentsController controller)
{
    private readonly TournamentsResourceManager _files = new(controller);
    private readonly List<Action<bool>> _callbacks = [];
    private (string Id, byte[] Content)? _downloadedFile;
    private (string Id, Bundle Bundle)? _openBundle;

    /// <summary>Name of the current download, or empty.</summary>
    private string _currentDownload = "";

    /// <summary>
    /// Number of calls of <see cref="ClearAllData"/>. Downloads that started before the last call are ignored.
    /// </summary>
    private int _clearCount;

    public TournamentsBundleData? CurrentBundleData { get; private set; }

    /// <summary>Downloads the file of a tournament. Does nothing during another download.</summary>
    public void DownloadTournamentResources(
        BackendSingleResponse response,
        Action<string> success,
        Action? failure = null
    )
    {
        if (_currentDownload.Length > 0)
            return;
        var (name, tournament, round) = (
            GetResourceName(response),
            response.GetActualTournamentResponse?.Info?.Name ?? "",
            _clearCount
        );
        _currentDownload = name;
        _files.DownloadResource(
            name,
            tournament,
            content =>
            {
                if (round != _clearCount)
                    return;
                _currentDownload = "";
                if (content.Length == 0)
                {
                    TournamentsAnalytics.ContentError(tournament);
                    _files.UnloadKamsResource(name);
                    failure?.Invoke();
                    return;
                }
                _downloadedFile = (name, content);
                success(name);
            },
            () =>
            {
                if (round != _clearCount)
                    return;
                _currentDownload = "";
                failure?.Invoke();
            }
        );
    }

    /// <summary>Opens the downloaded file, or downloads it again if it could not be used the last time.</summary>
    /// <param name="done">Gets whether the screens are loaded.</param>
    public void LoadBundleData(BackendSingleResponse response, Action<bool> done)
    {
        _callbacks.Add(done);
        if (_callbacks.Count > 1)
            return;
        var tournament = response.GetActualTournamentResponse?.Info?.Name ?? "";
        if (_downloadedFile is not null)
            Open(tournament);
        else
            DownloadTournamentResources(response, _ => Open(tournament), () => RunCallbacks(false));
    }

    public void CleanUpAfterDownload(string id)
    {
        _files.UnloadKamsResource(id);
        _downloadedFile = null;
    }

    public void ClearAllData()
    {
        _clearCount++;
        _currentDownload = "";
        _callbacks.Clear();
        SetCurrentBundleData(null);
        if ((_openBundle?.Id ?? _downloadedFile?.Id) is { } id)
            CleanUpAfterDownload(id);
        _openBundle?.Bundle.Close(keepLoaded: false);
        _openBundle = null;
    }

    private string GetResourceName(BackendSingleResponse response) =>
        response.GetActualTournamentResponse?.Info?.ScreensResourceId is { Length: > 0 } id
            ? id
            : controller.AppInfoProvider.DefaultBundleDataName;

    private void Open(string tournament)
    {
        var ((id, content), round) = (_downloadedFile!.Value, _clearCount);
        Bundle? bundle = null;
        Try(() =>
        {
            bundle = World.Current.Assets.Open(content);
            // Decodes large pictures first, because the menu would otherwise stop for a moment.
            bundle.PreparePictures(() => Try(() => Take(bundle)));
        });

        void Take(Bundle opened)
        {
            if (round != _clearCount)
            {
                opened.Close(keepLoaded: false);
                return;
            }
            var data = opened.First<TournamentsBundleData>();
            if (data is not { IsValid: true })
                throw new AssetException("the tournament's bundle is incomplete");
            opened.LoadAll(); // fails here if an asset is damaged, so that the file can be downloaded again
            _openBundle = (id, opened);
            _downloadedFile = null;
            SetCurrentBundleData(data);
            RunCallbacks(true);
        }

        void Try(Action step)
        {
            try
            {
                step();
            }
            catch (AssetException problem)
            {
                World.Current.Log.Error($"[tournaments] {id}: {problem.Message}");
                TournamentsAnalytics.ContentError(tournament);
                bundle?.Close(keepLoaded: false);
                CleanUpAfterDownload(id);
                RunCallbacks(false);
            }
        }
    }

    private void SetCurrentBundleData(TournamentsBundleData? data)
    {
        if (CurrentBundleData is { } old)
        {
            controller.LocalizationController.TryRemoveProvider();
            controller.Data.UiAdapter.GetWindowsManager()?.RemoveSceneSettings(old.UiScreenSettings!);
        }
        CurrentBundleData = data;
        if (data is not null)
            controller.LocalizationController.AddProvider(data.Localization!);
    }

    private void RunCallbacks(bool isLoaded)
    {
        Action<bool>[] waiting = [.. _callbacks];
        _callbacks.Clear();
        foreach (var done in waiting)
            done(isLoaded);
    }
}
