using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// Brings a tournament's screens into the game: the file comes when the tournament is known, and is opened when it begins. Every call is
/// answered. What cannot be used is thrown away, and fetched again by the next call.
/// </summary>
public sealed class TournamentsResourceLoader(TournamentsController controller)
{
    private readonly TournamentsResourceManager _files = new(controller);
    private readonly List<Action<bool>> _callbacks = [];
    private (string Id, byte[] Content)? _downloadedFile;
    private (string Id, Bundle Bundle)? _openBundle;

    /// <summary>What is being fetched; empty for nothing.</summary>
    private string _currentDownload = "";

    /// <summary>Raised when everything is let go, so that what arrives later is not taken.</summary>
    private int _clearCount;

    public TournamentsBundleData? CurrentBundleData { get; private set; }

    /// <summary>One download at a time: while it runs, further calls are answered by it.</summary>
    public void DownloadTournamentResources(BackendSingleResponse response, Action<string> success, Action? failure = null)
    {
        if (_currentDownload.Length > 0) return;
        var (name, tournament, round) = (GetResourceName(response), response.GetActualTournamentResponse?.Info?.Name ?? "", _clearCount);
        _currentDownload = name;
        _files.DownloadResource(name, tournament, content =>
        {
            if (round != _clearCount) return;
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
        }, () =>
        {
            if (round != _clearCount) return;
            _currentDownload = "";
            failure?.Invoke();
        });
    }

    /// <summary>Opens what was downloaded, or fetches it first if it was of no use the last time.</summary>
    /// <param name="done">Whether the screens are there now.</param>
    public void LoadBundleData(BackendSingleResponse response, Action<bool> done)
    {
        _callbacks.Add(done);
        if (_callbacks.Count > 1) return;
        var tournament = response.GetActualTournamentResponse?.Info?.Name ?? "";
        if (_downloadedFile is not null) Open(tournament);
        else DownloadTournamentResources(response, _ => Open(tournament), () => RunCallbacks(false));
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
        if ((_openBundle?.Id ?? _downloadedFile?.Id) is { } id) CleanUpAfterDownload(id);
        _openBundle?.Bundle.Close(keepLoaded: false);
        _openBundle = null;
    }

    private string GetResourceName(BackendSingleResponse response) =>
        response.GetActualTournamentResponse?.Info?.Kams is { Length: > 0 } id ? id : controller.AppInfoProvider.DefaultBundleDataName;

    private void Open(string tournament)
    {
        var ((id, content), round) = (_downloadedFile!.Value, _clearCount);
        Bundle? bundle = null;
        Try(() =>
        {
            bundle = World.Current.Assets.Open(content);
            // Large pictures would hold up the menu.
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
            if (data is not { IsValid: true }) throw new AssetException("something is missing in the tournament's bundle");
            opened.LoadAll();       // what fails now can still be fetched again
            (_openBundle, _downloadedFile) = ((id, opened), null);
            SetCurrentBundleData(data);
            RunCallbacks(true);
        }

        void Try(Action step)
        {
            try { step(); }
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
        if (data is not null) controller.LocalizationController.AddProvider(data.Localization!);
    }

    private void RunCallbacks(bool isLoaded)
    {
        Action<bool>[] waiting = [.. _callbacks];
        _callbacks.Clear();
        foreach (var done in waiting) done(isLoaded);
    }
}
