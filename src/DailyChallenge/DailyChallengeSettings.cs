using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>What a designer may change about the daily challenge.</summary>
public sealed class DailyChallengeSettings
{
    [Authored] private int _appIdAndroid = 1;
    [Authored] private bool _useStaticData;
    [Authored] private int _monthBeforeInstallDate = 3;
    [Authored] private int _installDateYear = 2021, _installDateMonth = 1;
    [Authored] private int _requestTimeoutConfigs = 20, _requestServerTimeTimeout = 5, _requestTimeoutContent = 60;
    [Authored] private bool _useLocalKpk, _useCustomImagesForDays;

    /// <summary>By this number the service knows the game.</summary>
    public int AppId { get => _appIdAndroid; set => _appIdAndroid = value; }

    /// <summary>The calendar begins with a fixed month, not with one that hangs on the first start.</summary>
    public bool UseStaticData => _useStaticData;

    /// <summary>That month. No player's calendar begins earlier, fixed or not.</summary>
    public int InstallDateYear => _installDateYear;
    public int InstallDateMonth => _installDateMonth;

    /// <summary>So many months before the first start the calendar begins.</summary>
    public int MonthBeforeInstallDate => _monthBeforeInstallDate;

    // In seconds; 0 sets no limit, though a dead connection always ends.
    public int RequestTimeoutConfigs => _requestTimeoutConfigs;
    public int RequestServerTimeTimeout => _requestServerTimeTimeout;
    public int RequestTimeoutContent => _requestTimeoutContent;

    /// <summary>The service's address. It is said at the start, because it may be another one each time.</summary>
    public string Url { get; set; } = "";

    /// <summary>The months come with the game, and nothing is downloaded.</summary>
    public bool UseLocalKpk { get => _useLocalKpk; set => _useLocalKpk = value; }

    /// <summary>Days show a small picture in place of a star.</summary>
    public bool UseCustomImagesForDays { get => _useCustomImagesForDays; set => _useCustomImagesForDays = value; }

    [Authored] public Asset<SlidedPages> TutorialPages { get; private set; }
}

/// <summary>All that the app has for the daily challenge. Without it there is none.</summary>
public sealed class DailyChallengeFeatureConfig
{
    [Authored] public Asset<DailyChallengeSettings> DcSettings { get; private set; }
    [Authored] public Asset<SoundEngineSettingsScriptable> DcSoundSettings { get; private set; }
    [Authored] public Asset<WindowsManager> DcWindowsManagerTemplate { get; private set; }
    [Authored] public Asset<TabBarController> DcTabBarTemplate { get; private set; }
    [Authored] public Asset<UiSceneSettingsLazy> DcWindows { get; private set; }
}
