using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Settings of the daily challenge that a template can change.</summary>
public sealed class DailyChallengeSettings
{
    [Authored]
    private int _appIdAndroid = 1;

    [Authored]
    private bool _useStaticData;

    [Authored]
    private int _monthBeforeInstallDate = 3;

    [Authored]
    private int _installDateYear = 2021;

    [Authored]
    private int _installDateMonth = 1;

    [Authored]
    private int _requestTimeoutConfigs = 20;

    [Authored]
    private int _requestServerTimeTimeout = 5;

    [Authored]
    private int _requestTimeoutContent = 60;

    [Authored]
    private bool _useLocalKpk;

    [Authored]
    private bool _useCustomImagesForDays;

    /// <summary>Id of the game at the service.</summary>
    public int AppId
    {
        get => _appIdAndroid;
        set => _appIdAndroid = value;
    }

    /// <summary>
    /// Whether the calendar begins with a fixed month, and not with one that depends on the first start.
    /// </summary>
    public bool UseStaticData => _useStaticData;

    // The fixed first month. Calendars that depend on the first start do not begin before this month either.
    public int InstallDateYear => _installDateYear;
    public int InstallDateMonth => _installDateMonth;

    /// <summary>Number of months before the first start with which the calendar begins.</summary>
    public int MonthBeforeInstallDate => _monthBeforeInstallDate;

    // Time limits in seconds, or 0 for none. Requests on a dead connection always fail.
    public int RequestTimeoutConfigs => _requestTimeoutConfigs;
    public int RequestServerTimeTimeout => _requestServerTimeTimeout;
    public int RequestTimeoutContent => _requestTimeoutContent;

    /// <summary>Address of the service. It is set at each start, because it can change.</summary>
    public string Url { get; set; } = "";

    /// <summary>Whether the months are part of the game, so that nothing is downloaded.</summary>
    public bool UseLocalKpk
    {
        get => _useLocalKpk;
        set => _useLocalKpk = value;
    }

    /// <summary>Whether days show a small picture instead of a star.</summary>
    public bool UseCustomImagesForDays
    {
        get => _useCustomImagesForDays;
        set => _useCustomImagesForDays = value;
    }

    [Authored]
    public Asset<SlidedPages> TutorialPages { get; private set; }
}

/// <summary>Assets for the daily challenge. Without them, the game has no daily challenge.</summary>
public sealed class DailyChallengeFeatureConfig
{
    [Authored]
    public Asset<DailyChallengeSettings> DcSettings { get; private set; }

    [Authored]
    public Asset<SoundEngineSettingsScriptable> DcSoundSettings { get; private set; }

    [Authored]
    public Asset<WindowsManager> DcWindowsManagerTemplate { get; private set; }

    [Authored]
    public Asset<TabBarController> DcTabBarTemplate { get; private set; }

    [Authored]
    public Asset<UiSceneSettingsLazy> DcWindows { get; private set; }
}
