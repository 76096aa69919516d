using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>What the game, and the event's own screens, ask and want. Without a current event every question has a neutral answer.</summary>
public sealed partial class LiveOpsController
{
    public LiveOpsEventConfig? CurrentEventConfig => CurrentEvent?.Config;
    public LiveOpsBundleData? CurrentEventBundleData => CurrentEvent?.BundleData;

    /// <summary>-1 without one.</summary>
    public int CurrentEventId => CurrentEvent?.Id ?? -1;
    public string CurrentEventAnalyticsId => CurrentEvent?.AnalyticsId ?? "";
    public int CurrentSegment => CurrentEvent?.SegmentId ?? 0;
    public bool IsUniversalEvent => CurrentEvent?.IsUniversal ?? false;
    public LiveOpsConfig Config => ConfigController.Config;

    /// <summary>False, and nothing opens, as long as something of the event is missing.</summary>
    public bool OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement)
    {
        if (CurrentEvent is not { IsEventInitialized: true, PackagesValidation.IsPackagesValidAll: true }) return false;
        var settings = new EventScreenSettings { Placement = LiveOpsUtils.GetAnalytics(placement), OpenPlacement = placement };
        return WindowsManager.Open<LiveOpsEventScreenBase, EventScreenSettings>(settings) is not null;
    }

    public bool OpenLiveOpsScreenFromGame() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.GameScreen);
    public bool OpenLiveOpsScreenFromWinScreen() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.WinScreen);
    public bool OpenLiveOpsFromBanner() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
    public bool OpenLiveOpsScreenFromLoseScreen() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.LoseScreen);

    /// <summary>Leads back to the game's menu.</summary>
    public void OpenStartScreen() => UiAdapter.OpenStartScreen(HideAllLiveOpsUi);

    public void HideAllLiveOpsUi()
    {
        if (WindowsManager.IsInitialized) WindowsManager.CloseAll();
    }

    /// <summary>Opens the current event, if the link means it and it runs.</summary>
    public bool OpenLiveOpsScreenFromDeeplink(string? deeplink)
    {
        if (LiveOpsDeeplink.Parse(deeplink) is not { IsLiveOpsLink: true } link) return false;
        var isMeant = CurrentEvent is { } current && (
            link.IsEventTypeParameter(out var type) ? !current.IsStartEvent && (type == LiveOpsDeeplinkType.any || type == LiveOpsDeeplinkType.universal == current.IsUniversal)
            : !link.IsEventIdParameter(out var id) || id == current.Id);
        var isOpen = isMeant && CurrentEvent!.State == LiveOpsEventState.Started && OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Deeplink);
        LiveOpsAnalytics.LiveopsDeeplink(deeplink!, isOpen);
        return isOpen;
    }

    public LiveOpsLevel? GetLevel(string? levelId) => GetAllLevels()?.Find(level => level.LevelId == levelId);
    public LiveOpsLevel? GetLevel(int levelNum) => GetAllLevels()?.Find(level => level.LevelNum == levelNum);

    // These numbers are -1 without levels.
    public int GetLevelNumber(string? levelId) => GetLevel(levelId)?.LevelNum ?? -1;
    public int GetLevelsCount(LiveOpsLevelState state) => GetAllLevels()?.Count(level => level.State == state) ?? -1;
    public int GetTotalLevelsCount() => GetAllLevels()?.Count ?? -1;
    public int GetCountOfLevelsToPlay() => CurrentEvent is { State: LiveOpsEventState.Started } current ? current.Implementation.IncompleteLevels : -1;

    public List<LiveOpsLevel>? GetAllLevels() => CurrentEvent?.GetAllLevels();
    public List<LiveOpsLevel>? GetLevels(LiveOpsLevelState state) => GetAllLevels()?.FindAll(level => level.State == state);
    public List<LiveOpsLevel>? GetStageLevels(string? levelId) => CurrentEvent?.GetStageLevels(levelId);

    /// <summary>What the levels' pack says of a level. Null where it has none.</summary>
    public string? GetLevelString(string? levelId) => LevelPackId is { } pack && !string.IsNullOrEmpty(levelId) ? ResourceManager.LoadKpkString(levelId, pack, LiveOpsResourceType.LevelsPack) : null;

    /// <inheritdoc cref="GetLevelString"/>
    public byte[]? GetLevelBytes(string? levelId) => LevelPackId is { } pack && !string.IsNullOrEmpty(levelId) ? ResourceManager.LoadKpkBytes(levelId, pack, LiveOpsResourceType.LevelsPack) : null;

    public T? GetFromLevelsPack<T>() where T : class => LevelPackId is { } pack ? ResourceManager.LoadFromLevelPack<T>(pack) : null;

    /// <summary>To be disposed.</summary>
    public KPKPackageParser? GetCurrentLevelPackParser() => LevelPackId is { } pack ? ResourceManager.GetLevelPackParser(pack) : null;

    public Picture? GetSprite(string path, int packId, LiveOpsResourceType resourceType, KpkTextureType textureType) => ResourceManager.LoadKpkSprite(path, packId, resourceType, textureType);
    public Picture? GetSpriteFromLevelsPack(string path) => LevelPackId is { } pack ? GetSprite(path, pack, LiveOpsResourceType.LevelsPack, KpkTextureType.Standard) : null;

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

    public string GetPackByPackId(int packId, LiveOpsResourceType resourceType) => ResourceManager.GetResourceFile(packId, resourceType);

    /// <summary>The picture of what a stage brings, from 1 on. Null where the event has none.</summary>
    public Picture? GetCustomAward(int quality) =>
        CurrentEventBundleData?.GetCustomAwards().FirstOrDefault(award => award.Quality == quality).Sprite is { IsSet: true } sprite ? sprite.Value : null;

    public bool TryGetEventGradientColor(out Color top, out Color bottom)
    {
        bottom = Color.Clear;
        if (ThemeManager.GetColorStatic(DefinedColor.lo_in_gradient_top, out top) && ThemeManager.GetColorStatic(DefinedColor.lo_in_gradient_bottom, out bottom)) return true;
        (top, bottom) = (Color.Clear, Color.Clear);
        return false;
    }

    public bool TryGetWinScreenShadowColor(out Color color) => ThemeManager.GetColorStatic(DefinedColor.lo_in_winscreen_board_shadow, out color);

    public LiveOpsEventProgress? GetProgress(int eventId) => Data.ProgressCollection.GetProgress<LiveOpsEventProgress>(eventId);
    public void SetEventProgress(int eventId, LiveOpsEventProgress progress) => Data.ProgressCollection.SetProgress(eventId, progress);

    public bool GetCustomValue(int eventId, string key, out string? value)
    {
        value = null;
        return (CurrentEventId == eventId ? CurrentEvent!.Progress : GetProgress(eventId))?.GetCustomValue(key, out value) == true;
    }

    /// <summary>True if that changes anything. An event that nobody has begun gets a record for it.</summary>
    public bool SetCustomValue(int eventId, string key, string? value)
    {
        if (CurrentEventId == eventId) return CurrentEvent!.SetCustomValue(key, value);
        var progress = GetProgress(eventId) ?? LiveOpsEventProgress.GetStartProgress(eventId);
        if (!progress.SetCustomValue(key, value)) return false;
        SetEventProgress(eventId, progress);
        return true;
    }

    /// <summary>Those for which the game has a picture.</summary>
    public List<LiveOpsRewardItem_v3> GetRewardsToShow(IEnumerable<LiveOpsRewardItem_v3>? rewards) => [.. (rewards ?? []).Where(reward => AppStateSender.CanShowReward(reward.Type))];

    public bool ValidateLevelPack(ref string? error) => AppStateSender.ValidateLevelPack(ref error);
    public int GetContentSegment() => AppStateSender.GetContentSegment();

    /// <exception cref="LiveOpsException">There is no configuration yet.</exception>
    public LiveOpsEventState GetStartEventState() => _initialization == ProcessState.Complete ? CommonProgress.StartEventState : throw new LiveOpsException(LiveOpsException.NotInitialized);

    /// <exception cref="LiveOpsException">The events have not been set up.</exception>
    public List<int> GetFinishedEvents() => (CommonProgress ?? throw new LiveOpsException(LiveOpsException.NotInitialized)).GetFinishedEventsIds();

    /// <inheritdoc cref="GetFinishedEvents()"/>
    public List<LiveOpsFinishedEvent> GetFinishedEvents(LiveOpsEventState state) => (CommonProgress ?? throw new LiveOpsException(LiveOpsException.NotInitialized)).GetFinishedEvents(state);

    /// <summary>The event that the player has seen and that is not over for him; -1 without one.</summary>
    public int GetCurrentEventIdForBackend()
    {
        var id = CommonProgress.CurrentEventId;
        if (id == -1 || GetProgress(id) is not { } progress || !progress.IsCustomValue(LiveOpsEventProgress.BannerShown)) return -1;
        return progress.FinishTimeLong != 0 && IsUiTimeFinished(LiveOpsTimeManager.FromLiveopsLong(progress.FinishTimeLong)) ? -1 : id;
    }

    /// <summary>Too late even for a farewell.</summary>
    public bool IsUiTimeFinished(DateTime finishTime) => GetUiFinishTime(finishTime) < LiveOpsTimeManager.Now;

    public DateTime GetUiFinishTime(DateTime finishTime) => finishTime.AddSeconds(LiveOpsConstants.ShowFinishUiTime);

    public DateTime GetUiFinishTime(LiveOpsEventProgress progress, int duration) => GetUiFinishTime(progress.FinishTimeLong != 0
        ? LiveOpsTimeManager.FromLiveopsLong(progress.FinishTimeLong)
        : LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong).AddSeconds(duration));

    private int? LevelPackId => CurrentEventConfig?.LevelPack?.Id;
}
