using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// Brings a tournament's screens into the game: the file comes when the tournament is known, and is opened when it begins. Every call is
/// answered. What cannot be used is thrown away, and fetched again by the next call.
/// </summary>
public sealed class TournamentsResourceLoader(TournamentsController controller)
{
    private readonly TournamentsResourceManager _files = new(controller);
    private readonly List<Action<bool>> _waiting = [];
    private (string Id, byte[] Content)? _raw;
    private (string Id, Bundle Bundle)? _open;

    /// <summary>What is being fetched; empty for nothing.</summary>
    private string _downloading = "";

    /// <summary>Raised when everything is let go, so that what arrives later is not taken.</summary>
    private int _round;

    public TournamentsBundleData? CurrentBundleData { get; private set; }

    /// <summary>One download at a time: while it runs, further calls are answered by it.</summary>
    public void DownloadTournamentResources(BackendSingleResponse response, Action<string> success, Action? failure = null)
    {
        if (_downloading.Length > 0) return;
        var (name, tournament, round) = (GetResourceName(response), response.GetActualTournamentResponse?.Info?.Name ?? "", _round);
        _downloading = name;
        _files.DownloadResource(name, tournament, content =>
        {
            if (round != _round) return;
            _downloading = "";
            if (content.Length == 0)
            {
                TournamentsAnalytics.ContentError(tournament);
                _files.UnloadKamsResource(name);
                failure?.Invoke();
                return;
            }
            _raw = (name, content);
            success(name);
        }, () =>
        {
            if (round != _round) return;
            _downloading = "";
            failure?.Invoke();
        });
    }

    /// <summary>Opens what was downloaded, or fetches it first if it was of no use the last time.</summary>
    /// <param name="done">Whether the screens are there now.</param>
    public void LoadBundleData(BackendSingleResponse response, Action<bool> done)
    {
        _waiting.Add(done);
        if (_waiting.Count > 1) return;
        var tournament = response.GetActualTournamentResponse?.Info?.Name ?? "";
        if (_raw is not null) Open(tournament);
        else DownloadTournamentResources(response, _ => Open(tournament), () => Answer(false));
    }

    public void CleanUpAfterDownload(string id)
    {
        _files.UnloadKamsResource(id);
        _raw = null;
    }

    public void ClearAllData()
    {
        _round++;
        _downloading = "";
        _waiting.Clear();
        SetCurrentBundleData(null);
        if ((_open?.Id ?? _raw?.Id) is { } id) CleanUpAfterDownload(id);
        _open?.Bundle.Close(keepLoaded: false);
        _open = null;
    }

    private string GetResourceName(BackendSingleResponse response) =>
        response.GetActualTournamentResponse?.Info?.Kams is { Length: > 0 } id ? id : controller.AppInfoProvider.DefaultBundleDataName;

    private void Open(string tournament)
    {
        var ((id, content), round) = (_raw!.Value, _round);
        Bundle? bundle = null;
        Try(() =>
        {
            bundle = World.Current.Assets.Open(content);
            // Large pictures would hold up the menu.
            bundle.PreparePictures(() => Try(() => Take(bundle)));
        });

        void Take(Bundle opened)
        {
            if (round != _round)
            {
                opened.Close(keepLoaded: false);
                return;
            }
            var data = opened.First<TournamentsBundleData>();
            if (data is not { IsValid: true }) throw new AssetException("something is missing in the tournament's bundle");
            opened.LoadAll();       // what fails now can still be fetched again
            (_open, _raw) = ((id, opened), null);
            SetCurrentBundleData(data);
            Answer(true);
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
                Answer(false);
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

    private void Answer(bool isLoaded)
    {
        Action<bool>[] waiting = [.. _waiting];
        _waiting.Clear();
        foreach (var done in waiting) done(isLoaded);
    }
}
