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
    ValidatedLocalizationDelegate Localization, ValidatedLevelsDelegate Levels, Action Refused);

/// <summary>
/// Follows the four packs of an event from the download until the event has what is in them. A pack that lacks something is reported, and the
/// event waits for a better one.
/// </summary>
public sealed class LiveOpsEventPackagesValidationManager(
    LiveOpsEventConfig config, LiveOpsResourceManager resourceManager, Func<string?>? bannerType, LiveOpsPackHandlers handlers)
{
    /// <summary>What every event needs: it is played on the one, and ends with the other.</summary>
    private static readonly Type[] _windows = [typeof(LiveOpsEventScreenBase), typeof(EventFinishedPopUpVc)];

    private readonly HashSet<LiveOpsResourceType> _downloaded = Given(config), _valid = Given(config);
    private bool _isValidationAllowed;

    public bool IsPackageDownloadedBanner => _downloaded.Contains(Banner);
    public bool IsPackageDownloadedResources => _downloaded.Contains(ResourcePack);
    public bool IsPackageDownloadedLocalization => _downloaded.Contains(Localization);
    public bool IsPackageDownloadedLevels => _downloaded.Contains(LevelsPack);
    public bool IsPackagesDownloadedAll => _downloaded.Count == 4;

    public bool IsPackageValidBanner => _valid.Contains(Banner);
    public bool IsPackageValidResources => _valid.Contains(ResourcePack);
    public bool IsPackageValidLocalization => _valid.Contains(Localization);
    public bool IsPackageValidLevels => _valid.Contains(LevelsPack);
    public bool IsPackagesValidAll => _valid.Count == 4;

    /// <summary>What the event needs lies on the disk, and in a moment it is known whether it is good.</summary>
    public bool IsOpening { get; private set; }

    /// <summary>A pack is there and of no use. Only another version can help.</summary>
    public bool IsRefused => !IsOpening && !_downloaded.IsSubsetOf(_valid);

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
        var isNew = _downloaded.Add(type);
        if (PackOf(type) is null) _valid.Add(type);     // the banner comes with the resources now
        else if (_isValidationAllowed && (isNew || TakeNewer(type))) Validate(type);
    }

    /// <summary>Packs that the event does not use yet, so that newer ones can take their places. Null without any.</summary>
    public List<PackId>? GetAllowedToUpdatePacks() => IsPackagesValidAll ? null
        : [.. config.GetPackIds().Where(pack => !_downloaded.Contains(pack.Type) || !_valid.Contains(pack.Type))];

    /// <summary>A newer version waits for the next start, unless the one in its place is of no use: an older game may have kept that.</summary>
    private bool TakeNewer(LiveOpsResourceType type) =>
        !_valid.Contains(type) && !(type == ResourcePack && IsOpening) && resourceManager.ApplyUpdates([new(type, PackOf(type)!.Id)]);

    private static LiveOpsResourceType[] Order => [Banner, ResourcePack, Localization, LevelsPack];

    private void ValidateDownloaded()
    {
        IsOpening = IsPackageDownloadedResources;       // already now: as soon as the banner is there, the menu wants to know
        foreach (var type in Order)
            if (_downloaded.Contains(type) && PackOf(type) is not null) Validate(type);
    }

    private void Validate(LiveOpsResourceType type)
    {
        switch (type)
        {
            case Banner: ValidateBanner(); break;
            // Its pictures are decoded on another thread first: a whole landscape would hold up the game.
            case ResourcePack:
                IsOpening = true;
                resourceManager.Prepare(config.ResourcePack!.Id, type, ValidateResources);
                break;
            case Localization: ValidateLocalization(); break;
            case LevelsPack: ValidateLevels(); break;
        }
    }

    private void ValidateBanner()
    {
        var id = config.BannerPack!.Id;
        var (data, view) = resourceManager.LoadBannerDataAndView(id, Banner);
        if (data is null || view is null || resourceManager.LoadResource<LocalizationTextFiles>(id, Banner) is not { } texts || !resourceManager.IsUsable(id, Banner))
        {
            Refuse(Banner, "wrong_banner" + (bannerType?.Invoke() is { Length: > 0 } kind ? $"_type_{kind}" : ""));
            return;
        }
        _valid.Add(Banner);
        handlers.Banner(data, view, texts);
    }

    private void ValidateResources()
    {
        IsOpening = false;
        var id = config.ResourcePack!.Id;
        var (data, view) = IsInternalBanner ? resourceManager.LoadBannerDataAndView(id, ResourcePack) : default;
        if (!resourceManager.IsUsable(id, ResourcePack) || resourceManager.LoadResource<LiveOpsBundleData>(id, ResourcePack) is not { } bundle || !HasWindows(bundle) || !HasFarewell(id)
            || (IsInternalBanner && (data is null || view is null)))
        {
            Refuse(ResourcePack, "wrong_resources");
            return;
        }
        _valid.Add(ResourcePack);
        handlers.Resources(bundle, data, view);
    }

    /// <summary>Found out now: when the player taps the banner, the menu has gone already.</summary>
    private static bool HasWindows(LiveOpsBundleData bundle)
    {
        try { return Array.TrueForAll(_windows, window => bundle.UiScreenSettings?.GetViewController(window, ScreenUtils.IsTablet) is not null); }
        catch (AssetException problem)
        {
            World.Current.Log.Error($"{LiveOpsSettings.Tag} {problem.Message}");
            return false;
        }
    }

    /// <summary>Without one, the event could not end.</summary>
    private bool HasFarewell(int id) => resourceManager.LoadResource<LiveOpsFinishPopupItemsScriptable>(id, ResourcePack) is { EventIcon.Template.IsSet: true } farewell
        && (farewell.Medals.Template.IsSet || config.SeasonalType != LiveOpsEventType.postcard);

    private void ValidateLocalization()
    {
        if (resourceManager.LoadResource<LocalizationTextFiles>(config.Localization!.Id, Localization) is not { } texts)
        {
            Refuse(Localization, "wrong_localization");
            return;
        }
        _valid.Add(Localization);
        handlers.Localization(texts);
    }

    private void ValidateLevels()
    {
        var (ok, sequence, error) = handlers.ValidateLevels();
        if (!ok || sequence is null)
        {
            Refuse(LevelsPack, string.IsNullOrEmpty(error) ? "wrong_levels_sequence_null" : error);
            return;
        }
        _valid.Add(LevelsPack);
        handlers.Levels(sequence);
    }

    private void Refuse(LiveOpsResourceType type, string problem)
    {
        if (TakeNewer(type))
        {
            Validate(type);
            return;
        }
        LiveOpsAnalytics.LiveopsValidationError(config.AnalyticsId, config.Id, LiveOpsAnalytics.FailReason.content, problem);
        handlers.Refused();
    }

    private LiveOpsConfigResource? PackOf(LiveOpsResourceType type) => type switch
    {
        Banner => config.BannerPack,
        ResourcePack => config.ResourcePack,
        Localization => config.Localization,
        _ => config.LevelPack,
    };

    private static HashSet<LiveOpsResourceType> Given(LiveOpsEventConfig config) => config.BannerPack is null ? [Banner] : [];
}
