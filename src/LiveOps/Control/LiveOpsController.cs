using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

public enum ProcessState
{
    None = 0,
    Progress = 1,
    Complete = 2,
}

/// <summary>
/// Entry point of the live events. Exists across all scenes, receives the game's reports about the player, and manages
/// the current event, of which there is at most one.
/// </summary>
public sealed partial class LiveOpsController : Component
{
    [Authored]
    private LiveOpsSettings _settings = new();

    private LiveOpsInitializationData? _initializationData;
    private LiveOpsThemeProvider _themeProvider = null!;
    private LiveOpsDeeplink? _deeplink;
    private ProcessState _initialization;
    private TimerBehaviour.TimerData? _timer;
    private TimerBehaviour.TimerData? _timerUiFinish;
    private bool _oldAssetsRemoved;

    /// <summary>Raised when the current event was replaced or removed.</summary>
    public event Action? EventChanged;
    public event LiveOpsEventStateChanged? EventStateChanged;

    /// <summary>Raised when more of the current event can be shown, or when one of its packs cannot be used.</summary>
    public event LiveOpsEventDelegate? EventInitializationStateChanged;
    public event LiveOpsEventApplyReward? ApplyReward;

    /// <summary>Raised when an event is over for the player, even if he never saw it.</summary>
    public event Action<int, LiveOpsEventState>? EventFinished;

    /// <summary>Raised when the saved progress of the current event has changed.</summary>
    public event Action? ProgressChanged;

    /// <summary>Raised when an event gets a new version of its levels.</summary>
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

    private LiveOpsInitializationData Data =>
        _initializationData ?? throw new LiveOpsException(LiveOpsException.NotInitialized);

    /// <param name="deeplink">
    /// Link with which the game was started. If it names an event, that event is preferred.
    /// </param>
    public void Initialize(LiveOpsInitializationData initializationData, string? deeplink)
    {
        if (_initialization == ProcessState.None && LiveOpsDeeplink.Parse(deeplink) is { IsLiveOpsLink: true } link)
            _deeplink = link;
        Initialize(initializationData);
    }

    /// <summary>Starts the live events. Further calls have no effect.</summary>
    public void Initialize(LiveOpsInitializationData data)
    {
        Node.KeepAcrossScenes();
        IsEnabled = true;
        if (_initialization != ProcessState.None)
            return;
        _initialization = ProcessState.Progress;
        _initializationData = data;
        if (data.AppId > 0)
            _settings.AppId = data.AppId;

        LiveOpsAnalytics.Initialize(data.DataProvider, () => CurrentEventId);
        LiveOpsLocalization.Initialize();
        CreateParts(data);
        LiveOpsContext.Bind(data.DataProvider);
        LiveOpsContext.Bind(data.UiAdapter);
        LiveOpsContext.Bind(data.AppStateSender);
        LiveOpsContext.Bind<IWindowsManager>(data.WindowsManager);
        LiveOpsContext.Bind(this);

        if (data.UpdateSavedConfig)
            ConfigController.ClearSavedConfig();
        if (
            CommonProgress.CurrentEventId == -1
            && _deeplink?.IsEventIdParameter(out var wanted) == true
            && !CommonProgress.IsEventFinished(wanted)
        )
            CommonProgress.CurrentEventId = wanted;

        data.AppStateSender.LiveOpsLevelStarted += OnLevelStarted;
        data.AppStateSender.LiveOpsLevelProgressChanged += OnLevelProgressChanged;
        data.AppStateSender.LiveOpsLevelComplete += OnLevelComplete;
        data.AppStateSender.LiveOpsLevelFailed += OnLevelFailed;
        data.AppStateSender.SessionChanged += OnSessionChanged;
        data.UiAdapter.HideLiveOpsUi += OnHideLiveOpsUi;

        ResourceManager.RemoveUnusablePacks(() =>
        {
            // Deletes updates that the service no longer offers. Their download may have ended only after that.
            ResourceManager.RemoveUnwantedUpdates(Config.Content ?? []);
            ResourceManager.ApplyUpdates();
            RequestConfig();
        });
    }

    /// <summary>Resets everything after the player's data was deleted, so that no old values are saved again.</summary>
    public void ResetAfterDataRemoval()
    {
        if (_initialization == ProcessState.None)
            return;
        EventsPrepare.Clear();
        if (CurrentEvent is { } old)
            UnloadEvent(old);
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

    /// <summary>Creates the parts of the controller. Later parts use earlier ones.</summary>
    private void CreateParts(LiveOpsInitializationData data)
    {
        Sounds = new(_settings);
        BackendApi = new(
            () => _settings.AppId,
            _settings.RequestTimeoutConfigs,
            _settings.RequestTimeoutContent,
            data.WebRequestProvider,
            data.JsonProvider
        );
        ResourceManager = new(
            data.DataProvider,
            data.JsonProvider,
            BackendApi,
            _settings,
            data.KivoUtils,
            this,
            new(OnDownloadEventDepsFailed, OnPackageDownloaded, OnDownloadEventDepsSuccess),
            data.IsLevelPlayable
        );
        ConfigController = new(data.DataProvider, data.AbProvider, BackendApi, _settings, OnConfigLoaded);
        CommonProgress = new(
            data.DataProvider,
            LiveOpsSettings.AppVersion,
            data.AppStateSender.InstallDate,
            UpgradeModule
        );
        var shared = new LiveOpsEventInitializationData(
            data.ProgressCollection,
            ResourceManager,
            data.JsonProvider,
            this,
            OnEventStateChanged,
            OnEventProgressChanged,
            OnApplyEventRewards,
            OnCanShowBanner,
            OnCanShowFullUi
        );
        EventsPrepare = new(this, SetNewCurrentEvent, shared, CommonProgress, ResourceManager);
        Notifier = new(this);
        _themeProvider = new(this);
        ThemeManager.RegisterThemeProvider(_themeProvider);
        LiveOpsContext.Bind(ResourceManager);
    }

    private void RequestConfig()
    {
        ConfigController.RequestCachedConfig();
        ConfigController.RequestConfig(
            GetCurrentEventIdForBackend(),
            AppStateSender.GetBannerType(),
            LiveOpsSettings.AppVersion
        );
    }

    private void UpgradeModule(string previousVersion)
    {
        ConfigController.ClearSavedConfig();
        if (ApplicationUtils.CompareVersions(previousVersion, "3.0.0") == 1)
            ResourceManager.MoveCacheFolder();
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
                ResourceManager.RemoveUnusedPackages(
                    CurrentEvent?.Config,
                    config,
                    CommonProgress.GetFinishedEventsIds()
                );
            }
            LiveOpsAnalytics.ConfigUpdated(config, isFromCache);
        }
        EventsPrepare.WorkWithConfig(config, isChanged);
    }

    private void OnSessionChanged()
    {
        if (_initialization == ProcessState.Complete)
            ConfigController.OnSessionChanged();
    }
}
