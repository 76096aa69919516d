using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>What the game hands over when it sets the events up.</summary>
public sealed class LiveOpsInitializationData
{
    /// <exception cref="ArgumentNullException">A service is missing.</exception>
    public LiveOpsInitializationData(IKivoAbProvider abProvider, ILiveOpsAppStateSender appStateSender, IDataProvider dataProvider, IJsonProvider jsonProvider,
        ILocalizationListener localizationListener, ILiveOpsProgressCollection progressCollection, ILiveOpsUiAdapter uiAdapter, WindowsManager windowsManager,
        IWebRequestProvider webRequestProvider, IKivoUtils kivoUtils, Action? initializedCallback = null, bool updateSavedConfig = false)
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
        (AbProvider, AppStateSender, DataProvider, JsonProvider, LocalizationListener) = (abProvider, appStateSender, dataProvider, jsonProvider, localizationListener);
        (ProgressCollection, UiAdapter, WindowsManager, WebRequestProvider, KivoUtils) = (progressCollection, uiAdapter, windowsManager, webRequestProvider, kivoUtils);
        (InitializedCallback, UpdateSavedConfig) = (initializedCallback, updateSavedConfig);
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

    /// <summary>For the windows of events alone.</summary>
    public WindowsManager WindowsManager { get; }

    /// <summary>Once, when the first configuration is there, be it the stored one.</summary>
    public Action? InitializedCallback { get; }

    /// <summary>Forgets the stored configuration first.</summary>
    public bool UpdateSavedConfig { get; }

    /// <summary>Whether the game can play what a levels' pack says of a level. Called on any thread; null lets every pack in.</summary>
    public Func<string, bool>? IsLevelPlayable { get; init; }

    /// <summary>Above 0, it takes the place of the one in the settings.</summary>
    public int AppId { get; init; }
}
