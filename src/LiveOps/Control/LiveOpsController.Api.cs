using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// This part has the methods for the game and the event's screens. Without a current event, they return neutral values.
/// </summary>
public sealed partial class LiveOpsController
{
    public LiveOpsEventConfig? CurrentEventConfig => CurrentEvent?.Config;
    public LiveOpsBundleData? CurrentEventBundleData => CurrentEvent?.BundleData;

    /// <summary>Id of the current event, or -1.</summary>
    public int CurrentEventId => CurrentEvent?.Id ?? -1;
    public string CurrentEventAnalyticsId => CurrentEvent?.AnalyticsId ?? "";
    public int CurrentSegment => CurrentEvent?.SegmentId ?? 0;
    public bool IsUniversalEvent => CurrentEvent?.IsUniversal ?? false;
    public LiveOpsConfig Config => ConfigController.Config;

    /// <summary>Opens the current event's screen. Returns false if one of its packs is not loaded.</summary>
    public bool OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement)
    {
        if (CurrentEvent is not { IsEventInitialized: true, PackagesValidation.IsPackagesValidAll: true })
            return false;
        var settings = new EventScreenSettings
        {
            Placement = LiveOpsUtils.GetAnalytics(placement),
            OpenPlacement = placement,
        };
        return WindowsManager.Open<LiveOpsEventScreenBase, EventScreenSettings>(settings) is not null;
    }

    public bool OpenLiveOpsScreenFromGame() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.GameScreen);

    public bool OpenLiveOpsScreenFromWinScreen() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.WinScreen);

    public bool OpenLiveOpsFromBanner() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);

    public bool OpenLiveOpsScreenFromLoseScreen() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.LoseScreen);

    /// <summary>Returns to the game's menu.</summary>
    public void OpenStartScreen() => UiAdapter.OpenStartScreen(HideAllLiveOpsUi);

    public void HideAllLiveOpsUi()
    {
        if (WindowsManager.IsInitialized)
            WindowsManager.CloseAll();
    }

    /// <summary>Opens the current event if it is running and the link is meant for it.</summary>
    public bool OpenLiveOpsScreenFromDeeplink(string? deeplink)
    {
        if (LiveOpsDeeplink.Parse(deeplink) is not { IsLiveOpsLink: true } link)
            return false;
        var isOpen =
            CurrentEvent is { State: LiveOpsEventState.Started } current
            && IsMeantFor(current, link)
            && OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Deeplink);
        LiveOpsAnalytics.LiveopsDeeplink(deeplink!, isOpen);
        return isOpen;
    }

    /// <summary>Returns whether a link names this event or its type. A link without either opens any event.</summary>
    private static bool IsMeantFor(LiveOpsEvent current, LiveOpsDeeplink link)
    {
        if (!link.IsEventTypeParameter(out var type))
            return !link.IsEventIdParameter(out var id) || id == current.Id;
        if (current.IsStartEvent)
            return false;
        return type == LiveOpsDeeplinkType.any || type == LiveOpsDeeplinkType.universal == current.IsUniversal;
    }

    public LiveOpsLevel? GetLevel(string? levelId) => GetAllLevels()?.Find(level => level.LevelId == levelId);

    public LiveOpsLevel? GetLevel(int levelNum) => GetAllLevels()?.Find(level => level.LevelNum == levelNum);

    // These methods return -1 if no levels are loaded.
    public int GetLevelNumber(string? levelId) => GetLevel(levelId)?.LevelNum ?? -1;

    public int GetLevelsCount(LiveOpsLevelState state) => GetAllLevels()?.Count(level => level.State == state) ?? -1;

    public int GetTotalLevelsCount() => GetAllLevels()?.Count ?? -1;

    public int GetCountOfLevelsToPlay() =>
        CurrentEvent is { State: LiveOpsEventState.Started } current ? current.Implementation.IncompleteLevels : -1;

    public List<LiveOpsLevel>? GetAllLevels() => CurrentEvent?.GetAllLevels();

    public List<LiveOpsLevel>? GetLevels(LiveOpsLevelState state) =>
        GetAllLevels()?.FindAll(level => level.State == state);

    public List<LiveOpsLevel>? GetStageLevels(string? levelId) => CurrentEvent?.GetStageLevels(levelId);

    /// <summary>Returns a level's text from the level pack. Null without a pack, empty without the level.</summary>
    public string? GetLevelString(string? levelId) =>
        LevelPackId is { } pack && !string.IsNullOrEmpty(levelId)
            ? ResourceManager.LoadKpkString(levelId, pack, LiveOpsResourceType.LevelsPack)
            : null;

    /// <summary>Returns a level's data from the level pack, or null.</summary>
    public byte[]? GetLevelBytes(string? levelId) =>
        LevelPackId is { } pack && !string.IsNullOrEmpty(levelId)
            ? ResourceManager.LoadKpkBytes(levelId, pack, LiveOpsResourceType.LevelsPack)
            : null;

    public T? GetFromLevelsPack<T>()
        where T : class => LevelPackId is { } pack ? ResourceManager.LoadFromLevelPack<T>(pack) : null;

    /// <summary>
    /// Returns a reader for the current level pack, which the caller has to dispose. Returns null if no level pack is
    /// loaded.
    /// </summary>
    public KPKPackageParser? GetCurrentLevelPackParser() =>
        LevelPackId is { } pack ? ResourceManager.GetLevelPackParser(pack) : null;

    public Picture? GetSprite(string path, int packId, LiveOpsResourceType resourceType, KpkTextureType textureType) =>
        ResourceManager.LoadKpkSprite(path, packId, resourceType, textureType);

    public Picture? GetSpriteFromLevelsPack(string path) =>
        LevelPackId is { } pack ? GetSprite(path, pack, LiveOpsResourceType.LevelsPack, KpkTextureType.Standard) : null;

    public string? GetPackFileByEventId(int eventId, LiveOpsResourceType resourceType)
    {
        var config = Config.Find(eventId);
        var pack = resourceType switch
        {
            LiveOpsResourceType.LevelsPack => config?.LevelPack,
            LiveOpsResourceType.ResourcePack => config?.ResourcePack,
            LiveOpsResourceType.Localization => config?.Localization,
            _ => throw new ArgumentOutOfRangeException(nameof(resourceType), resourceType, null),
        };
        return pack is null ? null : GetPackByPackId(pack.Id, resourceType);
    }

    public string GetPackByPackId(int packId, LiveOpsResourceType resourceType) =>
        ResourceManager.GetResourceFile(packId, resourceType);

    /// <summary>Returns the picture of a stage's award, or null if the event has none. The first stage is 1.</summary>
    public Picture? GetCustomAward(int quality) =>
        CurrentEventBundleData?.GetCustomAwards().FirstOrDefault(award => award.Quality == quality).Sprite
            is { IsSet: true } sprite
            ? sprite.Value
            : null;

    public bool TryGetEventGradientColor(out Color top, out Color bottom)
    {
        bottom = Color.Clear;
        if (
            ThemeManager.GetColorStatic(DefinedColor.lo_in_gradient_top, out top)
            && ThemeManager.GetColorStatic(DefinedColor.lo_in_gradient_bottom, out bottom)
        )
            return true;
        top = Color.Clear;
        bottom = Color.Clear;
        return false;
    }

    public bool TryGetWinScreenShadowColor(out Color color) =>
        ThemeManager.GetColorStatic(DefinedColor.lo_in_winscreen_board_shadow, out color);

    public LiveOpsEventProgress? GetProgress(int eventId) =>
        Data.ProgressCollection.GetProgress<LiveOpsEventProgress>(eventId);

    public void SetEventProgress(int eventId, LiveOpsEventProgress progress) =>
        Data.ProgressCollection.SetProgress(eventId, progress);

    public bool GetCustomValue(int eventId, string key, out string? value)
    {
        value = null;
        return (CurrentEventId == eventId ? CurrentEvent!.Progress : GetProgress(eventId))?.GetCustomValue(
                key,
                out value
            ) == true;
    }

    /// <summary>
    /// Saves a value for an event, even if the event has no progress yet. Returns whether the value has changed.
    /// </summary>
    public bool SetCustomValue(int eventId, string key, string? value)
    {
        if (CurrentEventId == eventId)
            return CurrentEvent!.SetCustomValue(key, value);
        var progress = GetProgress(eventId) ?? LiveOpsEventProgress.GetStartProgress(eventId);
        if (!progress.SetCustomValue(key, value))
            return false;
        SetEventProgress(eventId, progress);
        return true;
    }

    /// <summary>Returns the rewards for which the game has a picture.</summary>
    public List<LiveOpsRewardItem_v3> GetRewardsToShow(IEnumerable<LiveOpsRewardItem_v3>? rewards) =>
        [.. (rewards ?? []).Where(reward => AppStateSender.CanShowReward(reward.Type))];

    public bool ValidateLevelPack(ref string? error) => AppStateSender.ValidateLevelPack(ref error);

    public int GetContentSegment() => AppStateSender.GetContentSegment();

    /// <exception cref="LiveOpsException">No configuration is loaded yet.</exception>
    public LiveOpsEventState GetStartEventState() =>
        _initialization == ProcessState.Complete
            ? CommonProgress.StartEventState
            : throw new LiveOpsException(LiveOpsException.NotInitialized);

    /// <exception cref="LiveOpsException">The live events are not initialized.</exception>
    public List<int> GetFinishedEvents() =>
        (CommonProgress ?? throw new LiveOpsException(LiveOpsException.NotInitialized)).GetFinishedEventsIds();

    public List<LiveOpsFinishedEvent> GetFinishedEvents(LiveOpsEventState state) =>
        (CommonProgress ?? throw new LiveOpsException(LiveOpsException.NotInitialized)).GetFinishedEvents(state);

    /// <summary>
    /// Returns the current event's id, or -1 if the player has not seen it or its finish popup can no longer be shown.
    /// </summary>
    public int GetCurrentEventIdForBackend()
    {
        var id = CommonProgress.CurrentEventId;
        if (
            id == -1
            || GetProgress(id) is not { } progress
            || !progress.IsCustomValue(LiveOpsEventProgress.BannerShown)
        )
            return -1;
        return
            progress.FinishTimeLong != 0
            && IsUiTimeFinished(LiveOpsTimeManager.FromLiveopsLong(progress.FinishTimeLong))
            ? -1
            : id;
    }

    /// <summary>Returns whether it is too late to show an event's finish popup.</summary>
    public bool IsUiTimeFinished(DateTime finishTime) => GetUiFinishTime(finishTime) < LiveOpsTimeManager.Now;

    public DateTime GetUiFinishTime(DateTime finishTime) => finishTime.AddSeconds(LiveOpsConstants.ShowFinishUiTime);

    public DateTime GetUiFinishTime(LiveOpsEventProgress progress, int duration) =>
        GetUiFinishTime(
            progress.FinishTimeLong != 0
                ? LiveOpsTimeManager.FromLiveopsLong(progress.FinishTimeLong)
                : LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong).AddSeconds(duration)
        );

    private int? LevelPackId => CurrentEventConfig?.LevelPack?.Id;
}
