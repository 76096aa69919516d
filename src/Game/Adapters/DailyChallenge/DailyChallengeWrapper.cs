using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Sets up the daily challenge and gives the game access to it. The controller is null if the player does not have it.
/// </summary>
public sealed class DailyChallengeWrapper
{
    public bool IsFeatureEnabled => DailyChallengeController is not null;
    public DailyChallengeController? DailyChallengeController { get; private set; }
    public DailyChallengeAppStateSender? DailyChallengeAppStateSender { get; private set; }

    public void InitDailyChallenge(
        DailyChallengeFeatureConfig config,
        IDataProvider data,
        IKivoAppController appController,
        KivoZendesk helpDesk,
        GameModeController gameModes,
        UserProfileManager userProfile,
        ILocalizationListener language,
        WindowsManagersResolver resolver,
        AwardsManager awards
    )
    {
        if (IsFeatureEnabled)
            return;
        var settings = config.DcSettings.Value;
        settings.Url = Service<ServiceList>().AddressOf("DailyChallenge");

        var windows = config.DcWindowsManagerTemplate.Value.Copy();
        windows.Node.KeepAcrossScenes();
        windows.Initialize(language, [config.DcWindows.Value]);
        resolver.Register(windows);

        var controller = CreateDailyChallengeController();
        var app = new DailyChallengeAppStateSender(appController, helpDesk, gameModes, userProfile, controller);
        var notifications = new DailyChallengeNotificationAdapter(data, appController);
        DailyChallengeController = controller;
        DailyChallengeAppStateSender = app;
        controller.Initialize(
            new(
                settings,
                config.DcSoundSettings.Value,
                windows,
                config.DcTabBarTemplate.Value,
                data,
                app,
                LocalizationControllerBase.Instance!,
                notifications,
                new GeneralJsonProvider(),
                appController,
                Service<IKivoAbController>(),
                awards,
                // The calendar adapts to a window of any shape, even during an animation, so the orientation needs no
                // lock.
                EnabledAutorotation: false,
                new DailyChallengeLevelPreviewProvider()
            )
        );
        notifications.Initialize();
        appController.RemoveUserData += done =>
        {
            controller.ResetAfterDataRemoval();
            // Cancels the old reminders.
            notifications.Initialize();
            done();
        };
        gameModes.RegisterGameModeProvider(
            GameMode.DailyChallenge,
            new DailyChallengeGameModeProvider(controller, app)
        );
    }

    /// <summary>
    /// Lets the awards open the calendar on the month of a won cup, and reports the progress of each month to them.
    /// </summary>
    public void SetupAwardsAdapter(AwardsAdapterChallenges awards)
    {
        DailyChallengeAppStateSender!.AwardsAdapterChallenges = awards;
        awards.Calendar = month =>
        {
            if (!DailyChallengeController!.IsInitialized)
                return false;
            // If there is no such month, the newest one is shown.
            DailyChallengeController.OpenCalendar(ShowCalendarPlacement.awards, month);
            return true;
        };
    }

    private static DailyChallengeController CreateDailyChallengeController()
    {
        var host = new Node("DailyChallengeController");
        host.KeepAcrossScenes();
        return host.Add<DailyChallengeController>();
    }
}
