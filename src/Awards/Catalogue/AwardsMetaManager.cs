using KivoChess.Content;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>
/// Manages the catalogue of all awards with their pictures and texts. The saved catalogue is available from the start.
/// A newer one is requested in each session, when the language changes, and when an award is missing.
/// </summary>
public sealed class AwardsMetaManager
{
    private readonly AwardsBackendController _awardsBackendController;
    private readonly AwardsDataManager _dataManager;
    private readonly Dictionary<uint, AwardsCatalogResponseAwardModel> _cachedAwards = [];
    private string _catalogEtag = "";

    public AwardsMetaManager(AwardsBackendController awardsBackendController, AwardsDataManager dataManager)
    {
        _awardsBackendController = awardsBackendController;
        _dataManager = dataManager;
        LoadAwardsCatalog();
    }

    /// <summary>Raised after an update. True if the catalogue is the newest one.</summary>
    public event Action<bool>? OnUpdated;

    public IReadOnlyDictionary<uint, AwardsCatalogResponseAwardModel> CachedAwards => _cachedAwards;
    public AwardsCatalogResponseModel? AwardsCatalog { get; private set; }
    public bool IsUpdating { get; private set; }

    public void Initialize()
    {
        _awardsBackendController.OnNeedUpdateCatalog += UpdateAwardsCatalog;
        UpdateAwardsCatalog();
    }

    /// <summary>Requests the newest catalogue. Fails at once if an update is already running.</summary>
    public void UpdateAwardsCatalog()
    {
        if (IsUpdating)
        {
            NotifyUpdated(false);
            return;
        }
        IsUpdating = true;
        _awardsBackendController.GetAwardMetas(
            _catalogEtag,
            result => End(result.ResponseCode == Constants.NotModified || TryApplyResponse(result)),
            _ => End(false)
        );

        void End(bool success)
        {
            IsUpdating = false;
            NotifyUpdated(success);
        }
    }

    /// <summary>Replaces the catalogue. If several entries have the same id, only the first one counts.</summary>
    public void ApplyAwardsCatalog(AwardsCatalogResponseModel catalog)
    {
        AwardsCatalog = catalog;
        _cachedAwards.Clear();
        foreach (var entry in catalog.Content)
            if (entry is { Meta.AwardId: > 0 and var id })
                _cachedAwards.TryAdd(id, entry);
    }

    /// <summary>Returns the mirrors that offer the pictures.</summary>
    public string[] ProvideCdns() => AwardsCatalog?.Cdn ?? [];

    public AwardsCatalogResponseAwardModel? ProvideResponseAwardModel(uint awardId) =>
        _cachedAwards.GetValueOrDefault(awardId);

    public AwardsCatalogAwardMetaModel? ProvideMeta(uint awardId) => ProvideResponseAwardModel(awardId)?.Meta;

    public void ProvideMeta(
        uint awardId,
        Action<AwardsCatalogResponseAwardModel[]>? success,
        Action? internetRequired,
        CancellationToken cancellation = default
    ) => ProvideMetas([awardId], success, internetRequired, cancellation);

    /// <summary>
    /// Returns the entries for these ids, in the same order. If one is missing, updates the catalogue first. Entries
    /// that are still missing then are left out.
    /// </summary>
    public void ProvideMetas(
        uint[] ids,
        Action<AwardsCatalogResponseAwardModel[]>? success,
        Action? internetRequired,
        CancellationToken cancellation = default
    )
    {
        if (Array.TrueForAll(ids, _cachedAwards.ContainsKey))
        {
            if (!cancellation.IsCancellationRequested)
                success?.Invoke(Known());
            return;
        }
        OnUpdated += Answer;
        UpdateAwardsCatalog();

        void Answer(bool updated)
        {
            OnUpdated -= Answer;
            if (cancellation.IsCancellationRequested)
                return;
            if (updated)
                success?.Invoke(Known());
            else
                internetRequired?.Invoke();
        }

        AwardsCatalogResponseAwardModel[] Known() =>
            [.. ids.Select(ProvideResponseAwardModel).OfType<AwardsCatalogResponseAwardModel>()];
    }

    private void LoadAwardsCatalog()
    {
        if (_dataManager.GetSavedCatalogFile() is not { } saved)
            return;
        ApplyAwardsCatalog(saved);
        _catalogEtag = _dataManager.GetSavedCatalogEtag();
    }

    /// <summary>Saves a valid catalogue as the service has sent it.</summary>
    private bool TryApplyResponse(ENetworkRequestSucceedResult result)
    {
        var bytes = result.DownloadHandler.Data;
        if (!AwardsSystemSerializer.TryDeserialize(bytes, out AwardsCatalogResponseModel? catalog))
            return false;
        ApplyAwardsCatalog(catalog);
        _catalogEtag = result.ResponseHeaders.GetValueOrDefault(Constants.EtagHeader) ?? "";
        _dataManager.SetSavedCatalogFile(bytes, _catalogEtag);
        return true;
    }

    private void NotifyUpdated(bool success) => World.Current.Log.Notify(OnUpdated, listener => listener(success));
}
