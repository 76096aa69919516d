using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Services and settings that the game passes to the events at the start.</summary>
public sealed class LiveOpsInitializationData
{
    /// <exception cref="ArgumentNullException">A service is missing.</exception>
    public LiveOpsInitializationData(
        IKivoAbProvider abProvider,
        ILiveOpsAppStateSender appStateSender,
        IDataProvider dataProvider,
        IJsonProvider jsonProvider,
        ILocalizationListener localizationListener,
        ILiveOpsProgressCollection progressCollection,
        ILiveOpsUiAdapter uiAdapter,
        WindowsManager windowsManager,
        IWebRequestProvider webRequestProvider,
        IKivoUtils kivoUtils,
        Action? initializedCallback = null,
        bool updateSavedConfig = false
    )
    {
        ArgumentNullException.ThrowIfNull(abProvider, "kivoAbProvider");
        ArgumentNullException.ThrowIfNull(appStateSender);
        ArgumentNullException.ThrowIfNull(dataProvider);
        ArgumentNullException.ThrowIfNull(kivoUtils);
        ArgumentNullException.ThrowIfNull(jsonProvider);
        ArgumentNullException.ThrowIfNull(localizationListener);
        ArgumentNullException.ThrowIfNull(progressCollection);
        ArgumentNullException.ThrowIfNull(uiAdapter);
        ArgumentNullException.ThrowIfNull(webRequestProvider);
        ArgumentNullException.ThrowIfNull(windowsManager);
        AbProvider = abProvider;
        AppStateSender = appStateSender;
        DataProvider = dataProvider;
        JsonProvider = jsonProvider;
        LocalizationListener = localizationListener;
        ProgressCollection = progressCollection;
        UiAdapter = uiAdapter;
        WindowsManager = windowsManager;
        WebRequestProvider = webRequestProvider;
        KivoUtils = kivoUtils;
        InitializedCallback = initializedCallback;
        UpdateSavedConfig = updateSavedConfig;
    }

    public IKivoAbProvider AbProvider { get; }
    public ILiveOpsAppStateSender AppStateSender { get; }
    public IDataProvider DataProvider { get; }
    public IKivoUtils KivoUtils { get; }
    public IJsonProvider JsonProvider { get; }
    public IWebRequestProvider WebRequestProvider { get; }
    public ILocalizationListener LocalizationListener { get; }
    public ILiveOpsProgressCollection ProgressCollection { get; }
    public ILiveOpsUiAdapter UiAdapter { get; }

    /// <summary>Windows manager that is used only for the windows of events.</summary>
    public WindowsManager WindowsManager { get; }

    /// <summary>Called once, when the first configuration is loaded. This can be the saved one.</summary>
    public Action? InitializedCallback { get; }

    /// <summary>Whether to delete the saved configuration at the start.</summary>
    public bool UpdateSavedConfig { get; }

    /// <summary>
    /// Returns whether the game can play a level, given its text from the level pack. Called on any thread. Null
    /// accepts all levels.
    /// </summary>
    public Func<string, bool>? IsLevelPlayable { get; init; }

    /// <summary>Id of the game at the service. If it is 0, the id in the settings is used.</summary>
    public int AppId { get; init; }
}
