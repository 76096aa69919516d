using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.LiveOps;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Sets up the live events and gives the game access to them. <see cref="LiveOpsController"/> is null if the player
/// does not have them.
/// </summary>
public sealed class LiveOpsWrapper
{
    private const string ServiceName = "LiveOps";

    /// <summary>Link to an event whose packs are still being checked. It is opened after that.</summary>
    private string? _postponedLink;

    public bool IsFeatureEnabled => LiveOpsController is not null;
    public LiveOpsController? LiveOpsController { get; private set; }

    public void Initialize(
        LiveOpsFeatureConfig config,
        LiveOpsAppStateSender app,
        LiveOpsUiAdapter ui,
        IDataProvider settings,
        ILocalizationListener language,
        WindowsManagersResolver resolver,
        IKivoUtils utils,
        GameModeController gameModes
    )
    {
        if (IsFeatureEnabled)
            return;
        var windows = config.WindowsManagerTemplate.Value.Copy();
        windows.Node.KeepAcrossScenes();
        windows.Initialize(language);
        resolver.Register(windows);

        var controller = config.ControllerTemplate.Value.Copy();
        SetAddresses(controller.Settings, Service<ServiceList>());
        var progress = new LiveOpsProgressCollection(settings);
        app.LiveOpsController = controller;
        ui.LiveOpsController = controller;
        LiveOpsController = controller;
        var reminders = new LiveOpsNotificationAdapter(controller, app, settings);
        gameModes.RegisterGameModeProvider(GameMode.LiveOps, new LiveOpsGameModeProvider(controller, app));
        Service<IKivoAppController>().RemoveUserData += done =>
        {
            progress.ClearKeys();
            controller.ResetAfterDataRemoval();
            done();
        };
        controller.EventFinished += (id, _) => DeleteSavesOfOlderEvents(id, progress);
        controller.ApplyReward += OnRewardReceived;
        controller.EventInitializationStateChanged += OpenPostponedLink;
        controller.EventInitializationStateChanged += ui.OnEventChanged;
        controller.Initialize(
            new(
                Service<IKivoAbController>(),
                app,
                settings,
                new GeneralJsonProvider(),
                language,
                progress,
                ui,
                windows,
                new EngineWebRequestProvider(resolver),
                utils,
                reminders.Plan
            )
            {
                IsLevelPlayable = static text => DownloadedLevel.Read(text) is not null,
            },
            DeepLinkHelper.GetDeepLink()
        );
    }

    /// <summary>
    /// Returns false if the link does not lead to an event, or if there is no such event. While packs are being
    /// checked, the link is postponed.
    /// </summary>
    public bool OpenLiveOpsScreenFromDeeplink(string url)
    {
        if (
            LiveOpsController?.CurrentEvent is { PackagesValidation.IsValidatingResources: true }
            && LiveOpsDeeplink.Parse(url) is { IsLiveOpsLink: true }
        )
        {
            _postponedLink = url;
            return true;
        }
        if (LiveOpsController?.OpenLiveOpsScreenFromDeeplink(url) != true)
            return false;
        LiveOpsController.UiAdapter.CloseStartScreen();
        KivoLaneAnalytics.Create("liveops_deeplink_opened").AddParam("link", url).Send();
        return true;
    }

    /// <summary>Opens the postponed link, unless the player has left the menu in the meantime.</summary>
    private void OpenPostponedLink(LiveOpsEvent current)
    {
        if (current.PackagesValidation.IsValidatingResources || _postponedLink is not { } link)
            return;
        _postponedLink = null;
        if (!SceneHelper.IsSceneLoading && Service<WindowsManager>().GetTop() is MainMenuWindowController)
            DeepLinkHelper.ProcessDeepLink(link);
    }

    private static void OnRewardReceived(int eventId, List<LiveOpsRewardItem_v3> rewards)
    {
        if (ProjectContext.GetInstance<AwardsAdapterEvents>() is not { } awards)
            return;
        foreach (var reward in rewards)
            if (reward.Type != LiveOpsRewardType.Hint)
                awards.Handle(eventId, reward);
    }

    private static void SetAddresses(LiveOpsSettings settings, ServiceList services)
    {
        var address = services.AddressOf(ServiceName);
        if (address.Length == 0)
            return;
        settings.ConfigUrl = $"{address}v1/event";
        settings.CdnUrl = $"{address}coord";
        if (services.Value<int>(ServiceName, "timeOut") is > 0 and var seconds)
            settings.RequestTimeoutConfigs = seconds;
    }

    /// <summary>
    /// Deletes saved levels of earlier events once the player has made progress in this one. Until then they are kept,
    /// because an event that ended only through a wrong device clock can continue.
    /// </summary>
    private void DeleteSavesOfOlderEvents(int eventId, LiveOpsProgressCollection progress)
    {
        if (!IsPlayed(eventId))
            return;
        var others = LiveOpsController!.GetFinishedEvents().FindAll(id => id != eventId);
        var last = Math.Max(others.FindLastIndex(IsPlayed), 0);
        // Also events in which the player has won nothing, because a game is saved as soon as he opens a level.
        foreach (var id in others[last..])
        foreach (var level in LevelsOf(id, progress))
            Service<GameManager>().DeleteLevelSave(LiveOpsGameData.SaveSlotOf(id, level.LevelNum));

        bool IsPlayed(int id) => LevelsOf(id, progress).Exists(static level => level.Progress > 0);
    }

    private static List<LiveOpsLevel> LevelsOf(int eventId, LiveOpsProgressCollection progress) =>
        progress.GetProgress<MapProgress>(eventId)?.Levels
        ?? progress.GetProgress<LiveOpsPostcardLevelsProgress>(eventId)?.Levels
        ?? [];
}
