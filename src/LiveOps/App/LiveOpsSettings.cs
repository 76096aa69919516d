using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Settings of the live events that a template can change. The addresses come from the game's list of services.
/// </summary>
public sealed class LiveOpsSettings
{
    public const string Tag = "[liveops]";

    /// <summary>Time limit in seconds for the configuration and the list of mirrors.</summary>
    [Authored]
    public int RequestTimeoutConfigs = 20;

    /// <summary>Time limit in seconds for a pack.</summary>
    [Authored]
    public int RequestTimeoutContent = 180;

    /// <summary>Id of the game at the service.</summary>
    [Authored]
    private int _appIdAndroid = 1;

    [Authored]
    private bool _syncLevelsInProgress;

    [Authored]
    private bool _useCustomSoundAsset;

    [Authored]
    private SoundEngineSettingsScriptable? _soundEngineSettings;

    [Authored]
    private float _postcardWinDelay;

    public static bool IsLog => ELog.IsLog(Tag);

    public static string AppVersion => typeof(LiveOpsSettings).Assembly.GetName().Version?.ToString(3) ?? "";

    /// <summary>
    /// Whether the progress of unfinished levels is included when the player's data is synchronized with another
    /// device.
    /// </summary>
    public bool SyncLevelsInProgress => _syncLevelsInProgress;
    public int AppId
    {
        get => _appIdAndroid;
        set => _appIdAndroid = value;
    }

    /// <summary>Address of the configuration. Empty if there is no service.</summary>
    public string ConfigUrl { get; set; } = "";

    /// <summary>Address of the list of mirrors for the packs.</summary>
    public string CdnUrl { get; set; } = "";

    public bool UseCustomSoundAsset => _useCustomSoundAsset;
    public ISoundEngineSettings? SoundAsset => _soundEngineSettings;

    /// <summary>
    /// Delay in seconds before the event's screen shows a level as won. Used by events whose levels are on postcards.
    /// </summary>
    public float PostcardWinDelay => _postcardWinDelay;
}

public sealed class LiveOpsException : Exception
{
    public const string NotInitialized = "Module is not initialized completely";

    public LiveOpsException() { }

    public LiveOpsException(string message)
        : base(message) { }

    public LiveOpsException(string message, Exception inner)
        : base(message, inner) { }
}
