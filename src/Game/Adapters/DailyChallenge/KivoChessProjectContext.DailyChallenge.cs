using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>A position for each day, and a cup for each month that is full.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored] private Asset<DailyChallengeFeatureConfig> _dailyChallenge;

    partial void SetUpDailyChallenge()
    {
        if (!_userProfile.IsDc || GetInstance<AwardsManager>() is not { } awards) return;
        var config = _dailyChallenge.Value;
        var settings = config.DcSettings.Value;
        settings.Url = Service<ServiceList>().AddressOf("DailyChallenge");

        var windows = config.DcWindowsManagerTemplate.Value.Copy();
        windows.Node.KeepAcrossScenes();
        windows.Initialize(_localizationListener, [config.DcWindows.Value]);
        _windows.Follow(windows);

        var host = new Node("DailyChallengeController");
        host.KeepAcrossScenes();
        var controller = host.Add<DailyChallengeController>();
        var app = new DailyChallengeAppStateSender(_appController, _zendesk, _gameModes, _userProfile, controller);
        var notifications = new DailyChallengeNotificationAdapter(_settings, _appController);
        controller.Initialize(new(settings, config.DcSoundSettings.Value, windows, config.DcTabBarTemplate.Value, _settings, app, LocalizationControllerBase.Instance!,
            notifications, new GeneralJsonProvider(), _appController, Service<IKivoAbController>(), awards, ScreenUtils.IsTablet, new DailyChallengeLevelPreviewProvider()));
        notifications.Initialize();
        Bind(controller);
        _appController.RemoveUserData += done =>
        {
            controller.ForgetPlayer();
            done();
        };

        _gameModes.RegisterGameModeProvider(GameMode.DailyChallenge, new DailyChallengeGameModeProvider(controller, app));
        Service<MenuScreens>().Add(nameof(TabBarButtonType.DailyChallenge), new DailyChallengeMenuScreen(controller));
        Service<AwardsAdapterChallenges>().Calendar = month =>
        {
            if (!controller.HasMonth(month)) return false;
            controller.OpenCalendar(ShowCalendarPlacement.awards, month);
            return true;
        };
    }
}
