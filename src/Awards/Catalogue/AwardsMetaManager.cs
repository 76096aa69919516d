using KivoChess.Content;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>
/// The catalogue: every award there is, with its pictures and texts. The last one is there from the start; a newer one is asked for in
/// each session, when the language changes, and when somebody misses an award.
/// </summary>
public sealed class AwardsMetaManager
{
    private readonly AwardsBackendController _awardsBackendController;
    private readonly AwardsDataManager _dataManager;
    private readonly Dictionary<uint, AwardsCatalogResponseAwardModel> _cachedAwards = [];
    private string _catalogEtag = "";

    public AwardsMetaManager(AwardsBackendController awardsBackendController, AwardsDataManager dataManager)
    {
        (_awardsBackendController, _dataManager) = (awardsBackendController, dataManager);
        LoadAwardsCatalog();
    }

    /// <summary>An update has ended: true when the catalogue is the newest there is.</summary>
    public event Action<bool>? OnUpdated;

    public IReadOnlyDictionary<uint, AwardsCatalogResponseAwardModel> CachedAwards => _cachedAwards;
    public AwardsCatalogResponseModel? AwardsCatalog { get; private set; }
    public bool IsUpdating { get; private set; }

    public void Initialize()
    {
        _awardsBackendController.OnNeedUpdateCatalog += UpdateAwardsCatalog;
        UpdateAwardsCatalog();
    }

    /// <summary>While an update runs, another one fails at once.</summary>
    public void UpdateAwardsCatalog()
    {
        if (IsUpdating)
        {
            NotifyUpdated(false);
            return;
        }
        IsUpdating = true;
        _awardsBackendController.GetAwardMetas(_catalogEtag, result => End(result.ResponseCode == Constants.NotModified || TryApplyResponse(result)), _ => End(false));

        void End(bool success)
        {
            IsUpdating = false;
            NotifyUpdated(success);
        }
    }

    /// <summary>Of two entries with one id the first counts; an entry without an id is no award.</summary>
    public void ApplyAwardsCatalog(AwardsCatalogResponseModel catalog)
    {
        AwardsCatalog = catalog;
        _cachedAwards.Clear();
        foreach (var entry in catalog.Content)
            if (entry is { Meta.AwardId: > 0 and var id }) _cachedAwards.TryAdd(id, entry);
    }

    /// <summary>The mirrors that have the pictures.</summary>
    public string[] ProvideCdns() => AwardsCatalog?.Cdn ?? [];

    public AwardsCatalogResponseAwardModel? ProvideResponseAwardModel(uint awardId) => _cachedAwards.GetValueOrDefault(awardId);

    public AwardsCatalogAwardMetaModel? ProvideMeta(uint awardId) => ProvideResponseAwardModel(awardId)?.Meta;

    public void ProvideMeta(uint awardId, Action<AwardsCatalogResponseAwardModel[]>? success, Action? internetRequired, CancellationToken cancellation = default) =>
        ProvideMetas([awardId], success, internetRequired, cancellation);

    /// <summary>
    /// Entries in the order of the ids: inside the call when all are known, else after one update. What even that does not know is left out.
    /// </summary>
    public void ProvideMetas(uint[] ids, Action<AwardsCatalogResponseAwardModel[]>? success, Action? internetRequired, CancellationToken cancellation = default)
    {
        if (Array.TrueForAll(ids, _cachedAwards.ContainsKey))
        {
            if (!cancellation.IsCancellationRequested) success?.Invoke(Known());
            return;
        }
        OnUpdated += Answer;
        UpdateAwardsCatalog();

        void Answer(bool updated)
        {
            OnUpdated -= Answer;
            if (cancellation.IsCancellationRequested) return;
            if (updated) success?.Invoke(Known());
            else internetRequired?.Invoke();
        }

        AwardsCatalogResponseAwardModel[] Known() => [.. ids.Select(ProvideResponseAwardModel).OfType<AwardsCatalogResponseAwardModel>()];
    }

    private void LoadAwardsCatalog()
    {
        if (_dataManager.GetSavedCatalogFile() is not { } saved) return;
        ApplyAwardsCatalog(saved);
        _catalogEtag = _dataManager.GetSavedCatalogEtag();
    }

    /// <summary>Kept as the service sent it, once it has proved to be a catalogue.</summary>
    private bool TryApplyResponse(ENetworkRequestSucceedResult result)
    {
        var bytes = result.DownloadHandler.Data;
        if (!AwardsSystemSerializer.TryDeserialize(bytes, out AwardsCatalogResponseModel? catalog)) return false;
        ApplyAwardsCatalog(catalog);
        _catalogEtag = result.ResponseHeaders.GetValueOrDefault(Constants.EtagHeader) ?? "";
        _dataManager.SetSavedCatalogFile(bytes, _catalogEtag);
        return true;
    }

    private void NotifyUpdated(bool success) => World.Current.Log.Notify(OnUpdated, listener => listener(success));
}
