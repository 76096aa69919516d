using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.LiveOps.LiveOpsResourceType;

namespace KivoChess.LiveOps;

public delegate (bool Ok, LiveOpsSequence? Sequence, string? Error) ValidateLevelsDelegate();
public delegate void ValidatedBannerDelegate(LiveOpsBannerData bannerData, LiveOpsBannerVcBase bannerView, LocalizationTextFiles localization);
public delegate void ValidatedResourcesDelegate(LiveOpsBundleData bundleData, LiveOpsBannerData? bannerData, LiveOpsBannerVcBase? bannerView);
public delegate void ValidatedLocalizationDelegate(LocalizationTextFiles localization);
public delegate void ValidatedLevelsDelegate(LiveOpsSequence sequence);

/// <summary>What an event does with the contents of its packs.</summary>
public sealed record LiveOpsPackHandlers(ValidateLevelsDelegate ValidateLevels, ValidatedBannerDelegate Banner, ValidatedResourcesDelegate Resources,
    ValidatedLocalizationDelegate Localization, ValidatedLevelsDelegate Levels, Action PackRejected);

/// <summary>
/// Follows the four packs of an event from the download until the event has what is in them. A pack that lacks something is reported, and the
/// event waits for a better one.
/// </summary>
public sealed class LiveOpsEventPackagesValidationManager(
    LiveOpsEventConfig config, LiveOpsResourceManager resourceManager, Func<string?>? bannerType, LiveOpsPackHandlers handlers)
{
    /// <summary>What every event needs: it is played on the one, and ends with the other.</summary>
    private static readonly Type[] _windows = [typeof(LiveOpsEventScreenBase), typeof(EventFinishedPopUpVc)];

    private readonly HashSet<LiveOpsResourceType> _downloadedTypes = GetTypesWithoutPack(config), _validTypes = GetTypesWithoutPack(config);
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

    /// <summary>What the event needs lies on the disk, and in a moment it is known whether it is good.</summary>
    public bool IsValidatingResources { get; private set; }

    /// <summary>A pack is there and of no use. Only another version can help.</summary>
    public bool HasInvalidPack => !IsValidatingResources && !_downloadedTypes.IsSubsetOf(_validTypes);

    /// <summary>The banner comes with the resources.</summary>
    private bool IsInternalBanner => config.BannerPack is null;

    public bool CanShowBanner() => IsInternalBanner ? IsPackageValidResources && IsPackageValidLocalization : IsPackageValidBanner;

    /// <summary>The event is the current one: its packs may be opened.</summary>
    public void AllowValidation()
    {
        _isValidationAllowed = true;
        ValidateDownloaded();
    }

    /// <summary>A pack lies on the disk, perhaps beside an older version.</summary>
    public void SetPackageDownloaded(LiveOpsResourceType type)
    {
        if (!Enum.IsDefined(type)) throw new ArgumentOutOfRangeException(nameof(type), type, null);
        var isNew = _downloadedTypes.Add(type);
        if (GetPack(type) is null) _validTypes.Add(type);     // the banner comes with the resources now
        else if (_isValidationAllowed && (isNew || TryApplyUpdate(type))) ValidatePack(type);
    }

    /// <summary>Packs that the event does not use yet, so that newer ones can take their places. Null without any.</summary>
    public List<PackId>? GetAllowedToUpdatePacks() => IsPackagesValidAll ? null
        : [.. config.GetPackIds().Where(pack => !_downloadedTypes.Contains(pack.Type) || !_validTypes.Contains(pack.Type))];

    /// <summary>A newer version waits for the next start, unless the one in its place is of no use: an older game may have kept that.</summary>
    private bool TryApplyUpdate(LiveOpsResourceType type) =>
        !_validTypes.Contains(type) && !(type == ResourcePack && IsValidatingResources) && resourceManager.ApplyUpdates([new(type, GetPack(type)!.Id)]);

    private static LiveOpsResourceType[] ValidationOrder => [Banner, ResourcePack, Localization, LevelsPack];

    private void ValidateDownloaded()
    {
        IsValidatingResources = IsPackageDownloadedResources;       // already now: as soon as the banner is there, the menu wants to know
        foreach (var type in ValidationOrder)
            if (_downloadedTypes.Contains(type) && GetPack(type) is not null) ValidatePack(type);
    }

    private void ValidatePack(LiveOpsResourceType type)
    {
        switch (type)
        {
            case Banner: ValidateBanner(); break;
            // Its pictures are decoded on another thread first: a whole landscape would hold up the game.
            case ResourcePack:
                IsValidatingResources = true;
                resourceManager.PreparePictures(config.ResourcePack!.Id, type, ValidateResources);
                break;
            case Localization: ValidateLocalization(); break;
            case LevelsPack: ValidateLevels(); break;
        }
    }

    private void ValidateBanner()
    {
        var id = config.BannerPack!.Id;
        var (data, view) = resourceManager.LoadBannerDataAndView(id, Banner);
        if (data is null || view is null || resourceManager.LoadResource<LocalizationTextFiles>(id, Banner) is not { } texts || !resourceManager.CanLoadAllAssets(id, Banner))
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
        if (!resourceManager.CanLoadAllAssets(id, ResourcePack) || resourceManager.LoadResource<LiveOpsBundleData>(id, ResourcePack) is not { } bundle || !HasRequiredWindows(bundle) || !HasFinishPopup(id)
            || (IsInternalBanner && (data is null || view is null)))
        {
            RejectPack(ResourcePack, "wrong_resources");
            return;
        }
        _validTypes.Add(ResourcePack);
        handlers.Resources(bundle, data, view);
    }

    /// <summary>Found out now: when the player taps the banner, the menu has gone already.</summary>
    private static bool HasRequiredWindows(LiveOpsBundleData bundle)
    {
        try { return Array.TrueForAll(_windows, window => bundle.UiScreenSettings?.GetViewController(window, ScreenUtils.IsTablet) is not null); }
        catch (AssetException problem)
        {
            World.Current.Log.Error($"{LiveOpsSettings.Tag} {problem.Message}");
            return false;
        }
    }

    /// <summary>Without one, the event could not end.</summary>
    private bool HasFinishPopup(int id) => resourceManager.LoadResource<LiveOpsFinishPopupItemsScriptable>(id, ResourcePack) is { EventIcon.Template.IsSet: true } farewell
        && (farewell.Medals.Template.IsSet || config.SeasonalType != LiveOpsEventType.postcard);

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
        LiveOpsAnalytics.LiveopsValidationError(config.AnalyticsId, config.Id, LiveOpsAnalytics.FailReason.content, problem);
        handlers.PackRejected();
    }

    private LiveOpsConfigResource? GetPack(LiveOpsResourceType type) => type switch
    {
        Banner => config.BannerPack,
        ResourcePack => config.ResourcePack,
        Localization => config.Localization,
        _ => config.LevelPack,
    };

    private static HashSet<LiveOpsResourceType> GetTypesWithoutPack(LiveOpsEventConfig config) => config.BannerPack is null ? [Banner] : [];
}
