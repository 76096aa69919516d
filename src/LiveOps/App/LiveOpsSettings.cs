using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>What can be set about events without a compiler. The addresses come with the game's list of services.</summary>
public sealed class LiveOpsSettings
{
    public const string Tag = "[liveops]";

    /// <summary>For the configuration and the list of mirrors, in seconds.</summary>
    [Authored] public int RequestTimeoutConfigs = 20;

    /// <summary>For a pack, in seconds.</summary>
    [Authored] public int RequestTimeoutContent = 180;

    /// <summary>The game's number at the service.</summary>
    [Authored] private int _appIdAndroid = 1;
    [Authored] private bool _syncLevelsInProgress;
    [Authored] private bool _useCustomSoundAsset;
    [Authored] private SoundEngineSettingsScriptable? _soundEngineSettings;
    [Authored] private float _postcardWinDelay;

    public static bool IsLog => ELog.IsLog(Tag);

    public static string AppVersion => typeof(LiveOpsSettings).Assembly.GetName().Version?.ToString(3) ?? "";

    /// <summary>Whether levels that were only begun travel with the player's data.</summary>
    public bool SyncLevelsInProgress => _syncLevelsInProgress;
    public int AppId { get => _appIdAndroid; set => _appIdAndroid = value; }

    /// <summary>Where the configuration is asked for. Empty without a service.</summary>
    public string ConfigUrl { get; set; } = "";

    /// <summary>Where the mirrors of the packs are asked for.</summary>
    public string CdnUrl { get; set; } = "";

    public bool UseCustomSoundAsset => _useCustomSoundAsset;
    public ISoundEngineSettings? SoundAsset => _soundEngineSettings;

    /// <summary>How long a postcard waits before it shows a win, in seconds.</summary>
    public float PostcardWinDelay => _postcardWinDelay;
}

public sealed class LiveOpsException : Exception
{
    public const string NotInitialized = "Module is not initialized completely";

    public LiveOpsException() { }
    public LiveOpsException(string message) : base(message) { }
    public LiveOpsException(string message, Exception inner) : base(message, inner) { }
}
