using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

public enum ProcessState { None = 0, Progress = 1, Complete = 2 }

/// <summary>
/// The root of the live events. It outlives all scenes, hears from the game what the player does, and has at most one current event, which it
/// brings to life, feeds with results, and takes leave of.
/// </summary>
public sealed partial class LiveOpsController : Component
{
    [Authored] private LiveOpsSettings _settings = new();

    private LiveOpsInitializationData? _initializationData;
    private LiveOpsThemeProvider _themeProvider = null!;
    private LiveOpsDeeplink? _deeplink;
    private ProcessState _initialization;
    private TimerBehaviour.TimerData? _timer, _timerUiFinish;
    private bool _oldAssetsRemoved;

    /// <summary>There is another current event, or none.</summary>
    public event Action? EventChanged;
    public event LiveOpsEventStateChanged? EventStateChanged;

    /// <summary>More of the current event can be shown than before, or a pack of it turned out to be of no use.</summary>
    public event LiveOpsEventDelegate? EventInitializationStateChanged;
    public event LiveOpsEventApplyReward? ApplyReward;

    /// <summary>The player has taken leave of an event, or never saw it.</summary>
    public event Action<int, LiveOpsEventState>? EventFinished;

    /// <summary>Something was written down about the current event.</summary>
    public event Action? ProgressChanged;

    /// <summary>The levels of an event have another version.</summary>
    public event Action<LiveOpsStageBasedProgress, LiveOpsSequence>? SequenceUpdated;

    public bool IsEnabled { get; private set; }
    public LiveOpsSettings Settings => _settings;
    public LiveOpsEvent? CurrentEvent { get; private set; }
    public ILiveOpsUiAdapter UiAdapter => Data.UiAdapter;
    public ILiveOpsAppStateSender AppStateSender => Data.AppStateSender;
    public WindowsManager WindowsManager => Data.WindowsManager;

    public LiveOpsSubControllerCommonProgress CommonProgress { get; private set; } = null!;
    public LiveOpsSubControllerSounds Sounds { get; private set; } = null!;
    public LiveOpsSubControllerBackendApi BackendApi { get; private set; } = null!;
    public LiveOpsSubControllerConfig ConfigController { get; private set; } = null!;
    public LiveOpsSubControllerEventsPrepare EventsPrepare { get; private set; } = null!;
    public LiveOpsSubControllerNotifier Notifier { get; private set; } = null!;
    public LiveOpsResourceManager ResourceManager { get; private set; } = null!;

    private LiveOpsInitializationData Data => _initializationData ?? throw new LiveOpsException(LiveOpsException.NotInitialized);

    /// <param name="deeplink">With which the game was started. If it names an event, that one is preferred.</param>
    public void Initialize(LiveOpsInitializationData initializationData, string? deeplink)
    {
        if (_initialization == ProcessState.None && LiveOpsDeeplink.Parse(deeplink) is { IsLiveOpsLink: true } link) _deeplink = link;
        Initialize(initializationData);
    }

    /// <summary>Once; more calls do nothing.</summary>
    public void Initialize(LiveOpsInitializationData data)
    {
        Node.KeepAcrossScenes();
        IsEnabled = true;
        if (_initialization != ProcessState.None) return;
        (_initialization, _initializationData) = (ProcessState.Progress, data);
        if (data.AppId > 0) _settings.AppId = data.AppId;

        LiveOpsAnalytics.Initialize(data.DataProvider, () => CurrentEventId);
        LiveOpsLocalization.Initialize();
        CreateParts(data);
        LiveOpsContext.Bind(data.DataProvider);
        LiveOpsContext.Bind(data.UiAdapter);
        LiveOpsContext.Bind(data.AppStateSender);
        LiveOpsContext.Bind<IWindowsManager>(data.WindowsManager);
        LiveOpsContext.Bind(this);

        if (data.UpdateSavedConfig) ConfigController.ClearSavedConfig();
        if (CommonProgress.CurrentEventId == -1 && _deeplink?.IsEventIdParameter(out var wanted) == true && !CommonProgress.IsEventFinished(wanted)) CommonProgress.CurrentEventId = wanted;

        data.AppStateSender.LiveOpsLevelStarted += OnLevelStarted;
        data.AppStateSender.LiveOpsLevelProgressChanged += OnLevelProgressChanged;
        data.AppStateSender.LiveOpsLevelComplete += OnLevelComplete;
        data.AppStateSender.LiveOpsLevelFailed += OnLevelFailed;
        data.AppStateSender.SessionChanged += OnSessionChanged;
        data.UiAdapter.HideLiveOpsUi += OnHideLiveOpsUi;

        ResourceManager.RemoveUnusablePacks(() =>
        {
            ResourceManager.RemoveUnwantedUpdates(Config.Content ?? []);      // what was taken back may have been on its way still
            ResourceManager.ApplyUpdates();
            RequestConfig();
        });
    }

    /// <summary>The player's data was removed, and the store is empty. What is remembered here must not bring any of it back.</summary>
    public void ResetAfterDataRemoval()
    {
        if (_initialization == ProcessState.None) return;
        EventsPrepare.Clear();
        if (CurrentEvent is { } old) UnloadEvent(old);
        CurrentEvent = null;
        ResourceManager.RemoveAllPackages();
        ResourceManager.Dispose();
        ConfigController.Dispose();
        ThemeManager.UnregisterThemeProvider(_themeProvider);
        LiveOpsContext.Unbind<LiveOpsResourceManager>();
        CreateParts(Data);
        World.Log.Notify(EventChanged, static listener => listener());
        RequestConfig();
    }

    protected override void OnDestroyed() => ResourceManager?.Dispose();

    /// <summary>Each finds what came before it.</summary>
    private void CreateParts(LiveOpsInitializationData data)
    {
        Sounds = new(_settings);
        BackendApi = new(() => _settings.AppId, _settings.RequestTimeoutConfigs, _settings.RequestTimeoutContent, data.WebRequestProvider, data.JsonProvider);
        ResourceManager = new(data.DataProvider, data.JsonProvider, BackendApi, _settings, data.KivoUtils, this, new(OnDownloadEventDepsFailed, OnPackageDownloaded, OnDownloadEventDepsSuccess), data.IsLevelPlayable);
        ConfigController = new(data.DataProvider, data.AbProvider, BackendApi, _settings, OnConfigLoaded);
        CommonProgress = new(data.DataProvider, LiveOpsSettings.AppVersion, data.AppStateSender.InstallDate, UpgradeModule);
        var shared = new LiveOpsEventInitializationData(data.ProgressCollection, ResourceManager, data.JsonProvider, this, OnEventStateChanged,
            OnEventProgressChanged, OnApplyEventRewards, OnCanShowBanner, OnCanShowFullUi);
        EventsPrepare = new(this, SetNewCurrentEvent, shared, CommonProgress, ResourceManager);
        Notifier = new(this);
        _themeProvider = new(this);
        ThemeManager.RegisterThemeProvider(_themeProvider);
        LiveOpsContext.Bind(ResourceManager);
    }

    private void RequestConfig()
    {
        ConfigController.RequestCachedConfig();
        ConfigController.RequestConfig(GetCurrentEventIdForBackend(), AppStateSender.GetBannerType(), LiveOpsSettings.AppVersion);
    }

    private void UpgradeModule(string previousVersion)
    {
        ConfigController.ClearSavedConfig();
        if (ApplicationUtils.CompareVersions(previousVersion, "3.0.0") == 1) ResourceManager.MoveCacheFolder();
    }

    private void OnConfigLoaded(LiveOpsConfig config, bool isFromCache, bool isChanged)
    {
        if (_initialization != ProcessState.Complete)
        {
            _initialization = ProcessState.Complete;
            World.Log.Notify(Data.InitializedCallback, static callback => callback());
        }
        if (isChanged)
        {
            if (!_oldAssetsRemoved && !isFromCache)
            {
                _oldAssetsRemoved = true;
                ResourceManager.RemoveUnusedPackages(CurrentEvent?.Config, config, CommonProgress.GetFinishedEventsIds());
            }
            LiveOpsAnalytics.ConfigUpdated(config, isFromCache);
        }
        EventsPrepare.WorkWithConfig(config, isChanged);
    }

    private void OnSessionChanged()
    {
        if (_initialization == ProcessState.Complete) ConfigController.OnSessionChanged();
    }
}
