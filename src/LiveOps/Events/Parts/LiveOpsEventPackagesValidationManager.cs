using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.LiveOps.LiveOpsResourceType;

namespace KivoChess.LiveOps;

public delegate (bool Ok, LiveOpsSequence? Sequence, string? Error) ValidateLevelsDelegate();
public delegate void ValidatedBannerDelegate(
    LiveOpsBannerData bannerData,
    LiveOpsBannerVcBase bannerView,
    LocalizationTextFiles localization
);
public delegate void ValidatedResourcesDelegate(
    LiveOpsBundleData bundleData,
    LiveOpsBannerData? bannerData,
    LiveOpsBannerVcBase? bannerView
);
public delegate void ValidatedLocalizationDelegate(LocalizationTextFiles localization);
public delegate void ValidatedLevelsDelegate(LiveOpsSequence sequence);

/// <summary>Callbacks of an event for the contents of its packs.</summary>
public sealed record LiveOpsPackHandlers(
    ValidateLevelsDelegate ValidateLevels,
    ValidatedBannerDelegate Banner,
    ValidatedResourcesDelegate Resources,
    ValidatedLocalizationDelegate Localization,
    ValidatedLevelsDelegate Levels,
    Action PackRejected
);

/// <summary>
/// Checks the four packs of an event after their download, and passes their contents on. An invalid pack is reported,
/// and the event waits for another version.
/// </summary>
public sealed class LiveOpsEventPackagesValidationManager(
    LiveOpsEventConfig config,
    LiveOpsResourceManager resourceManager,
    Func<string?>? bannerType,
    LiveOpsPackHandlers handlers
)
{
    /// <summary>Windows that every event needs: its main screen and its finish popup.</summary>
    private static readonly Type[] _windows = [typeof(LiveOpsEventScreenBase), typeof(EventFinishedPopUpVc)];

    private readonly HashSet<LiveOpsResourceType> _downloadedTypes = GetTypesWithoutPack(config);
    private readonly HashSet<LiveOpsResourceType> _validTypes = GetTypesWithoutPack(config);
    private bool _isValidationAllowed;

    public bool IsPackageDownloadedBanner => _downloadedTypes.Contains(Banner);
    public bool IsPackageDownloadedResources => _downloadedTypes.Contains(ResourcePack);
    public bool IsPackageDownloadedLocalization => _downloadedTypes.Contains(Localization);
    public bool IsPackageDownloadedLevels => _downloadedTypes.Contains(LevelsPack);
    public bool IsPackagesDownloadedAll => _downloadedTypes.Count == 4;

    public bool IsPackageValidBanner => _validTypes.Contains(Banner);
    public bool IsPackageValidResources => _validTypes.Contains(ResourcePack);
    public bool IsPackageValidLocalization => _validTypes.Contains(Localization);
    public bool IsPackageValidLevels => _validTypes.Contains(LevelsPack);
    public bool IsPackagesValidAll => _validTypes.Count == 4;

    /// <summary>Whether the downloaded resource pack is being opened and checked, which takes a moment.</summary>
    public bool IsValidatingResources { get; private set; }

    /// <summary>Whether a downloaded pack cannot be used. Only another version of it can help.</summary>
    public bool HasInvalidPack => !IsValidatingResources && !_downloadedTypes.IsSubsetOf(_validTypes);

    /// <summary>Whether the banner is part of the resource pack.</summary>
    private bool IsInternalBanner => config.BannerPack is null;

    public bool CanShowBanner() =>
        IsInternalBanner ? IsPackageValidResources && IsPackageValidLocalization : IsPackageValidBanner;

    /// <summary>Allows packs to be opened, because the event is now the current one.</summary>
    public void AllowValidation()
    {
        _isValidationAllowed = true;
        ValidateDownloaded();
    }

    /// <summary>Called when a pack is downloaded. An older version may still be in use.</summary>
    public void SetPackageDownloaded(LiveOpsResourceType type)
    {
        if (!Enum.IsDefined(type))
            throw new ArgumentOutOfRangeException(nameof(type), type, null);
        var isNew = _downloadedTypes.Add(type);
        if (GetPack(type) is null)
            _validTypes.Add(type); // the banner is now part of the resource pack
        else if (_isValidationAllowed && (isNew || TryApplyUpdate(type)))
            ValidatePack(type);
    }

    /// <summary>
    /// Returns the packs that the event does not use yet, so that newer versions can replace them. Null if all are in
    /// use.
    /// </summary>
    public List<PackId>? GetAllowedToUpdatePacks() =>
        IsPackagesValidAll
            ? null
            :
            [
                .. config
                    .GetPackIds()
                    .Where(pack => !_downloadedTypes.Contains(pack.Type) || !_validTypes.Contains(pack.Type)),
            ];

    /// <summary>
    /// Replaces a pack that cannot be used, perhaps from an older release of the game, with its saved update. Other
    /// updates wait for the next start.
    /// </summary>
    private bool TryApplyUpdate(LiveOpsResourceType type) =>
        !_validTypes.Contains(type)
        && !(type == ResourcePack && IsValidatingResources)
        && resourceManager.ApplyUpdates([new(type, GetPack(type)!.Id)]);

    private static LiveOpsResourceType[] ValidationOrder => [Banner, ResourcePack, Localization, LevelsPack];

    private void ValidateDownloaded()
    {
        // Set before any pack is checked, because the menu reads this value as soon as the banner is loaded.
        IsValidatingResources = IsPackageDownloadedResources;
        foreach (var type in ValidationOrder)
            if (_downloadedTypes.Contains(type) && GetPack(type) is not null)
                ValidatePack(type);
    }

    private void ValidatePack(LiveOpsResourceType type)
    {
        switch (type)
        {
            case Banner:
                ValidateBanner();
                break;
            // The pictures are decoded on another thread first, because a large picture of a map would block the game.
            case ResourcePack:
                IsValidatingResources = true;
                resourceManager.PreparePictures(config.ResourcePack!.Id, type, ValidateResources);
                break;
            case Localization:
                ValidateLocalization();
                break;
            case LevelsPack:
                ValidateLevels();
                break;
        }
    }

    private void ValidateBanner()
    {
        var id = config.BannerPack!.Id;
        var (data, view) = resourceManager.LoadBannerDataAndView(id, Banner);
        if (
            data is null
            || view is null
            || resourceManager.LoadResource<LocalizationTextFiles>(id, Banner) is not { } texts
            || !resourceManager.CanLoadAllAssets(id, Banner)
        )
        {
            RejectPack(Banner, "wrong_banner" + (bannerType?.Invoke() is { Length: > 0 } kind ? $"_type_{kind}" : ""));
            return;
        }
        _validTypes.Add(Banner);
        handlers.Banner(data, view, texts);
    }

    private void ValidateResources()
    {
        IsValidatingResources = false;
        var id = config.ResourcePack!.Id;
        var (data, view) = IsInternalBanner ? resourceManager.LoadBannerDataAndView(id, ResourcePack) : default;
        var isBannerMissing = IsInternalBanner && (data is null || view is null);
        if (LoadCompleteResources(id) is not { } bundle || isBannerMissing)
        {
            RejectPack(ResourcePack, "wrong_resources");
            return;
        }
        _validTypes.Add(ResourcePack);
        handlers.Resources(bundle, data, view);
    }

    /// <summary>
    /// Returns the contents of the resource pack, or null if anything is missing that every event needs.
    /// </summary>
    private LiveOpsBundleData? LoadCompleteResources(int id) =>
        resourceManager.CanLoadAllAssets(id, ResourcePack)
        && resourceManager.LoadResource<LiveOpsBundleData>(id, ResourcePack) is { } bundle
        && HasRequiredWindows(bundle)
        && HasFinishPopup(id)
            ? bundle
            : null;

    /// <summary>
    /// Returns whether the pack has all required windows. Checked early, because the menu is already closed when the
    /// event opens.
    /// </summary>
    private static bool HasRequiredWindows(LiveOpsBundleData bundle)
    {
        try
        {
            return Array.TrueForAll(_windows, window =>
                bundle.UiScreenSettings?.GetViewController(window, ScreenUtils.IsTablet) is not null
            );
        }
        catch (AssetException problem)
        {
            World.Current.Log.Error($"{LiveOpsSettings.Tag} {problem.Message}");
            return false;
        }
    }

    /// <summary>Returns whether the pack has a finish popup, without which the event could not end.</summary>
    private bool HasFinishPopup(int id) =>
        resourceManager.LoadResource<LiveOpsFinishPopupItemsScriptable>(id, ResourcePack)
            is { EventIcon.Template.IsSet: true } farewell
        && (farewell.Medals.Template.IsSet || config.EventType != LiveOpsEventType.postcard);

    private void ValidateLocalization()
    {
        if (resourceManager.LoadResource<LocalizationTextFiles>(config.Localization!.Id, Localization) is not { } texts)
        {
            RejectPack(Localization, "wrong_localization");
            return;
        }
        _validTypes.Add(Localization);
        handlers.Localization(texts);
    }

    private void ValidateLevels()
    {
        var (ok, sequence, error) = handlers.ValidateLevels();
        if (!ok || sequence is null)
        {
            RejectPack(LevelsPack, string.IsNullOrEmpty(error) ? "wrong_levels_sequence_null" : error);
            return;
        }
        _validTypes.Add(LevelsPack);
        handlers.Levels(sequence);
    }

    private void RejectPack(LiveOpsResourceType type, string problem)
    {
        if (TryApplyUpdate(type))
        {
            ValidatePack(type);
            return;
        }
        LiveOpsAnalytics.LiveopsValidationError(
            config.AnalyticsId,
            config.Id,
            LiveOpsAnalytics.FailReason.content,
            problem
        );
        handlers.PackRejected();
    }

    private LiveOpsConfigResource? GetPack(LiveOpsResourceType type) =>
        type switch
        {
            Banner => config.BannerPack,
            ResourcePack => config.ResourcePack,
            Localization => config.Localization,
            _ => config.LevelPack,
        };

    private static HashSet<LiveOpsResourceType> GetTypesWithoutPack(LiveOpsEventConfig config) =>
        config.BannerPack is null ? [Banner] : [];
}
