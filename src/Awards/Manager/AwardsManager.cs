using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>
/// The player's awards. Features add what he wins and report his monthly cups; the awards screen and the menu read. Awards count from the
/// moment they are won, whether or not the service can be asked: it is told later, once.
/// </summary>
public sealed partial class AwardsManager
{
    private sealed class SharedState
    {
        public AwardsManager? Manager;
    }

    public AwardsManager() => World.Current.Shared<SharedState>().Manager = this;

    /// <summary>The one manager of the game; null in a game without awards.</summary>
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

    /// <summary>What is on the device is up to date with this release, and the service is being asked for the rest.</summary>
    public bool DataActualized { get; private set; }

    public event Action? OnInitialized, OnDataActualized;

    /// <summary>A request for the catalogue has ended; true when what is here is the newest.</summary>
    public event Action<bool>? OnCatalogUpdated;

    /// <summary>The player wants to see his cups and there are none: whoever has any should report them.</summary>
    public event Action? OnShowChallengesAwardsRetry;

    /// <summary>The player has other awards than before.</summary>
    public event Action? AwardsCountChanged;

    /// <summary>There are more, or fewer, that he has not seen.</summary>
    public event Action? UnwatchedCountChanged;

    /// <summary>A picture for the awards screen cannot be had.</summary>
    public event Action<AwardType, uint>? AwardLoadFail;

    public void Init(AwardsManagerSetup setup, AwardsManagerSettings settings)
    {
        (Settings, Sounds, AdapterChallenges, Localization) = (settings, setup.AwardsAdapterSounds, setup.AdapterChallenges, setup.LocalizationController);
        DataManager = new(setup.DataProvider);
        DataManager.Initialize();
        AwardsBackend = new(setup, DataManager);
        AwardsMetaManager = new(AwardsBackend, DataManager);
        AwardsMetaManager.OnUpdated += success => Notify(OnCatalogUpdated, listener => listener(success));
        _pictures = new(AwardsMetaManager, new(setup.KivoAppController, setup.Network, FileDataType.OpsContent, Constants.PackageShortName));
        AwardsMetaManager.Initialize();
        UserAwardsManager = new(AwardsBackend);
        Migrator = new(DataManager, AwardsBackend, this);
        _appController = setup.KivoAppController;

        if (Migrator.ActualizeFor160(settings)) DataManager.SaveLegacy();
        Migrator.OnMigrationCompleted += HandleMigrationCompleted;
        Migrator.ActualizeFor200();
        if (Migrator.MigrationCompleted && !DataActualized) DataActualizedConfirmed(anyAwardMigrated: false);

        IsInitialized = true;
        Notify(OnInitialized);
    }

    /// <summary>Forgets the player.</summary>
    public void Clear()
    {
        DataManager.Clear();
        OnAwardsCountChanged();
        Notify(UnwatchedCountChanged);
    }

    public void UpdateAwardsCatalog()
    {
        if (AwardsMetaManager.AwardsCatalog is null) AwardsMetaManager.UpdateAwardsCatalog();
    }

    public bool IsCatalogDownloaded() => AwardsMetaManager.CachedAwards.Count > 0;

    public void ShowChallengesAwardsRetry() => Notify(OnShowChallengesAwardsRetry);

    /// <summary>By the catalogue's name for where an award comes from.</summary>
    public static AwardType GetAwardType(string type) => type == nameof(AwardBackendType.dc) ? AwardType.Challenge : AwardType.Event;

    private static void Notify(Action? listeners) => Notify(listeners, listener => listener());
    private static void Notify<T>(T? listeners, Action<T> call) where T : Delegate => World.Current.Log.Notify(listeners, call);
}
