using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>
/// Manages the player's awards. Other features add awards and report the progress towards monthly cups. An award counts
/// as soon as it is won, even without a connection to the service, which gets it later.
/// </summary>
public sealed partial class AwardsManager
{
    private sealed class SharedState
    {
        public AwardsManager? Manager;
    }

    public AwardsManager() => World.Current.Shared<SharedState>().Manager = this;

    /// <summary>The only manager, or null if the game has no awards.</summary>
    public static AwardsManager? Instance => World.Current.Shared<SharedState>().Manager;

    public AwardsManagerSettings Settings { get; private set; } = null!;
    public IAwardsAdapterSounds Sounds { get; private set; } = null!;
    public IAwardsAdapterChallenges AdapterChallenges { get; private set; } = null!;
    public LocalizationControllerBase Localization { get; private set; } = null!;

    public AwardsDataManager DataManager { get; private set; } = null!;
    public AwardsMetaManager AwardsMetaManager { get; private set; } = null!;
    public AwardsBackendController AwardsBackend { get; private set; } = null!;
    public UserAwardsManager UserAwardsManager { get; private set; } = null!;
    public AwardsMigrator Migrator { get; private set; } = null!;

    public bool IsInitialized { get; private set; }

    /// <summary>
    /// Whether the awards from older releases are migrated. Only then are the player's awards requested from the
    /// service.
    /// </summary>
    public bool DataActualized { get; private set; }

    public event Action? OnInitialized;
    public event Action? OnDataActualized;

    /// <summary>Raised after a request for the catalogue. True if the catalogue is the newest one.</summary>
    public event Action<bool>? OnCatalogUpdated;

    /// <summary>
    /// Raised when the player wants to see his cups and has none. Listeners should report any cups they know.
    /// </summary>
    public event Action? OnShowChallengesAwardsRetry;

    /// <summary>Raised when the player's awards have changed.</summary>
    public event Action? AwardsCountChanged;

    /// <summary>Raised when the number of awards that the player has not seen has changed.</summary>
    public event Action? UnwatchedCountChanged;

    /// <summary>Raised when a picture for the awards screen cannot be loaded.</summary>
    public event Action<AwardType, uint>? AwardLoadFail;

    public void Init(AwardsManagerSetup setup, AwardsManagerSettings settings)
    {
        Settings = settings;
        Sounds = setup.AwardsAdapterSounds;
        AdapterChallenges = setup.AdapterChallenges;
        Localization = setup.LocalizationController;
        DataManager = new(setup.DataProvider);
        DataManager.Initialize();
        AwardsBackend = new(setup, DataManager);
        AwardsMetaManager = new(AwardsBackend, DataManager);
        AwardsMetaManager.OnUpdated += success => Notify(OnCatalogUpdated, listener => listener(success));
        _pictures = new(
            AwardsMetaManager,
            new(setup.KivoAppController, setup.Network, FileDataType.OpsContent, Constants.PackageShortName)
        );
        AwardsMetaManager.Initialize();
        UserAwardsManager = new(AwardsBackend);
        Migrator = new(DataManager, AwardsBackend, this);
        _appController = setup.KivoAppController;

        if (Migrator.ActualizeFor160(settings))
            DataManager.SaveLegacy();
        Migrator.OnMigrationCompleted += HandleMigrationCompleted;
        Migrator.ActualizeFor200();
        if (Migrator.MigrationCompleted && !DataActualized)
            DataActualizedConfirmed(anyAwardMigrated: false);

        IsInitialized = true;
        Notify(OnInitialized);
    }

    /// <summary>Deletes all data of the player.</summary>
    public void Clear()
    {
        DataManager.Clear();
        OnAwardsCountChanged();
        Notify(UnwatchedCountChanged);
    }

    public void UpdateAwardsCatalog()
    {
        if (AwardsMetaManager.AwardsCatalog is null)
            AwardsMetaManager.UpdateAwardsCatalog();
    }

    public bool IsCatalogDownloaded() => AwardsMetaManager.CachedAwards.Count > 0;

    public void ShowChallengesAwardsRetry() => Notify(OnShowChallengesAwardsRetry);

    /// <summary>
    /// Returns whether an award is a monthly cup or the prize of an event, given its origin in the catalogue.
    /// </summary>
    public static AwardType GetAwardType(string type) =>
        type == nameof(AwardBackendType.dc) ? AwardType.Challenge : AwardType.Event;

    private static void Notify(Action? listeners) => Notify(listeners, listener => listener());

    private static void Notify<T>(T? listeners, Action<T> call)
        where T : Delegate => World.Current.Log.Notify(listeners, call);
}
