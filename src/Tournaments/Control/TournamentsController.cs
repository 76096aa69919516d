using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>What all parts of the tournaments have in common: each other, and the app.</summary>
public abstract class TournamentsSubControllerBase(TournamentsController controller, TournamentsInitializationData data)
{
    protected TournamentsController Controller => controller;
    protected TournamentsInitializationData Data => data;
}

/// <summary>
/// The way into the weekly tournaments: a table of a hundred, which every game that is played anywhere moves. The app makes it once and
/// starts it when its services are there; screens, banner and result block find everything else through it.
/// </summary>
public sealed class TournamentsController
{
    private sealed class SharedState
    {
        public TournamentsController? Controller;
    }

    private TournamentsDeepLinkController _deepLinkController = null!;

    public TournamentsController() => World.Current.Shared<SharedState>().Controller = this;

    /// <summary>Null where the game has no tournaments.</summary>
    public static TournamentsController? Instance => World.Current.Shared<SharedState>().Controller;

    /// <summary>A medal has become one of the player's awards.</summary>
    public event Action<AwardEvent>? ApplyReward;
    public event Action? UserChanged;

    /// <summary>There is another tournament, none any more, or news of the present one.</summary>
    public event Action? TournamentUpdated;
    public event Action<string>? OnBecameTournamentParticipant;

    /// <summary>With the player's place, from 0 on.</summary>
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

    /// <summary>The menu shows the tournament.</summary>
    public void IsBannerActive(bool isActive) => EventController.IsBannerActive = isActive;

    /// <summary>Once; a second call changes nothing.</summary>
    public void Initialize(TournamentsInitializationData data, TournamentsSettings settings)
    {
        if (IsEnabled) return;
        IsEnabled = true;
        (Data, Settings) = (data, settings);
        AppInfoProvider = new(settings, data, ServerSettings.GetLinkObject<TournamentsServerLink>(TournamentsServerLink.Module)!);
        UiController = new(this, data);
        AwardsController = new(this, data);
        _deepLinkController = new(this, data);
        LocalizationController = new(this, data);
        BackendController = new(this, data);
        EventController = new(this, data);

        StatsEventsController.Initialize(id => OnBecameTournamentParticipant?.Invoke(id), (id, rank) => OnTournamentFinished?.Invoke(id, rank));
        AwardsController.Initialize(award => ApplyReward?.Invoke(award));
        EventController.Initialize(() => World.Current.Log.Notify(TournamentUpdated, static listener => listener()), () => UserChanged?.Invoke());
        BackendController.Initialize();
    }

    /// <returns>Whether the link was for the tournaments and has led somewhere.</returns>
    public bool OpenTournamentsScreenFromDeeplink(string link) => IsEnabled && _deepLinkController.OpenTournamentsScreenFromDeeplink(link);

    /// <returns>Whether a popup has waited, and is open now.</returns>
    public bool TryShowPendingPopUp() => IsEnabled && UiController.TryShowPendingPopUp();

    /// <summary>Takes over what another version of the game has kept. To be called before <see cref="Initialize"/>.</summary>
    public static void MigrateToTournamentsModule(TournamentsMigrationData migrationData, TournamentsInitializationData data) =>
        TournamentsMigrationController.MigrateToTournamentsModule(migrationData, data.DataProvider, data.ProgressCollection);
}
