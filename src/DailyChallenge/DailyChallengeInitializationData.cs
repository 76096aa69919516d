using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>All that the daily challenge needs from the app.</summary>
/// <param name="EnabledAutorotation">The device may turn the screen.</param>
/// <param name="LevelPreviewProvider">Null for days without pictures.</param>
/// <param name="PlayButtonContentSettings">Null, as in this game, for plain buttons.</param>
public sealed record DailyChallengeInitializationData(
    DailyChallengeSettings Settings, ISoundEngineSettings SoundSettings, WindowsManager WindowsManager, TabBarController NavigationBarTemplate,
    IDataProvider DataProvider, IDailyChallengeAppStateSender AppStateSender, LocalizationControllerBase LocalizationController, IDailyChallengeNotificationAdapter NotificationAdapter,
    IJsonProvider JsonProvider, IKivoAppController KivoAppController, IKivoAbController KivoAbController, AwardsManager AwardsManager,
    bool EnabledAutorotation, IDailyChallengeLevelPreviewProvider? LevelPreviewProvider, DailyChallengePlayButtonContentSettings? PlayButtonContentSettings = null);
