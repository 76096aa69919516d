using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Services of the app that the daily challenge needs.</summary>
/// <param name="EnabledAutorotation">Whether the screen may rotate with the device.</param>
/// <param name="LevelPreviewProvider">Null if the days have no pictures.</param>
/// <param name="PlayButtonContentSettings">Null for plain buttons, as in this game.</param>
public sealed record DailyChallengeInitializationData(
    DailyChallengeSettings Settings,
    ISoundEngineSettings SoundSettings,
    WindowsManager WindowsManager,
    TabBarController NavigationBarTemplate,
    IDataProvider DataProvider,
    IDailyChallengeAppStateSender AppStateSender,
    LocalizationControllerBase LocalizationController,
    IDailyChallengeNotificationAdapter NotificationAdapter,
    IJsonProvider JsonProvider,
    IKivoAppController KivoAppController,
    IKivoAbController KivoAbController,
    AwardsManager AwardsManager,
    bool EnabledAutorotation,
    IDailyChallengeLevelPreviewProvider? LevelPreviewProvider,
    DailyChallengePlayButtonContentSettings? PlayButtonContentSettings = null
);
