using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Gives all parts of the tournaments access to each other and to the app.</summary>
public abstract class TournamentsSubControllerBase(TournamentsController controller, TournamentsInitializationData data)
{
    protected TournamentsController Controller => controller;
    protected TournamentsInitializationData Data => data;
}

/// <summary>
/// Entry point of the weekly tournaments, in which a hundred players collect points with all their games. The app
/// creates it once, and initializes it when its services are available. All screens use it to find the other parts.
/// </summary>
public sealed class TournamentsController
{
    private sealed class SharedState
    {
        public TournamentsController? Controller;
    }

    private TournamentsDeepLinkController _deepLinkController = null!;

    public TournamentsController() => World.Current.Shared<SharedState>().Controller = this;

    /// <summary>The only controller, or null if the game has no tournaments.</summary>
    public static TournamentsController? Instance => World.Current.Shared<SharedState>().Controller;

    /// <summary>Raised when the player has received a medal.</summary>
    public event Action<AwardEvent>? ApplyReward;
    public event Action? UserChanged;

    /// <summary>Raised when the tournament has changed, or was replaced or removed.</summary>
    public event Action? TournamentUpdated;
    public event Action<string>? OnBecameTournamentParticipant;

    /// <summary>Raised with the tournament's id and the player's rank, starting at 0.</summary>
    public event Action<string, int>? OnTournamentFinished;

    public bool IsEnabled { get; private set; }

    public TournamentsInitializationData Data { get; private set; } = null!;
    public TournamentsSettings Settings { get; private set; } = null!;
    public AppInfoProvider AppInfoProvider { get; private set; } = null!;
    public TimeStampController TimeStampController { get; } = new();
    public TournamentsStatsEventsController StatsEventsController { get; } = new();
    public TournamentsUiController UiController { get; private set; } = null!;
    public TournamentsAwardsController AwardsController { get; private set; } = null!;
    public TournamentsLocalizationController LocalizationController { get; private set; } = null!;
    public TournamentsBackendController BackendController { get; private set; } = null!;
    public TournamentsEventController EventController { get; private set; } = null!;

    public TournamentEvent? CurrentTournament => IsEnabled ? EventController.CurrentTournament : null;

    /// <summary>Sets whether the menu shows the tournament.</summary>
    public void IsBannerActive(bool isActive) => EventController.IsBannerActive = isActive;

    /// <summary>Starts the tournaments. Further calls have no effect.</summary>
    public void Initialize(TournamentsInitializationData data, TournamentsSettings settings)
    {
        if (IsEnabled)
            return;
        IsEnabled = true;
        Data = data;
        Settings = settings;
        AppInfoProvider = new(
            settings,
            data,
            ServerSettings.GetLinkObject<TournamentsServerLink>(TournamentsServerLink.Module)!
        );
        UiController = new(this, data);
        AwardsController = new(this, data);
        _deepLinkController = new(this, data);
        LocalizationController = new(this, data);
        BackendController = new(this, data);
        EventController = new(this, data);

        StatsEventsController.Initialize(
            id => OnBecameTournamentParticipant?.Invoke(id),
            (id, rank) => OnTournamentFinished?.Invoke(id, rank)
        );
        AwardsController.Initialize(award => ApplyReward?.Invoke(award));
        EventController.Initialize(
            () => World.Current.Log.Notify(TournamentUpdated, static listener => listener()),
            () => UserChanged?.Invoke()
        );
        BackendController.Initialize();
    }

    /// <returns>Whether the link was for the tournaments and has opened a screen.</returns>
    public bool OpenTournamentsScreenFromDeeplink(string link) =>
        IsEnabled && _deepLinkController.OpenTournamentsScreenFromDeeplink(link);

    /// <returns>Whether a pending popup was opened.</returns>
    public bool TryShowPendingPopUp() => IsEnabled && UiController.TryShowPendingPopUp();

    /// <summary>
    /// Imports the data of another version of the game. Has to be called before <see cref="Initialize"/>.
    /// </summary>
    public static void MigrateToTournamentsModule(
        TournamentsMigrationData migrationData,
        TournamentsInitializationData data
    ) =>
        TournamentsMigrationController.MigrateToTournamentsModule(
            migrationData,
            data.DataProvider,
            data.ProgressCollection
        );
}
