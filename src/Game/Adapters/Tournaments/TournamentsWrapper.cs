/*
 * Owns the controller and the UI adapter and forwards to them. Both exist from construction, so
 * handlers can be added to OnTournamentsClose before Initialize runs. Initialize builds the
 * remaining adapters and passes them to the controller together with the game's services. Until
 * the controller is enabled, the properties report that there is no tournament.
 */
using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Native;
using KivoChess.Tournaments;

namespace KivoChess.Game;

/// <summary>Sets up the tournaments and gives the game access to them.</summary>
public sealed class TournamentsWrapper
{
    private readonly TournamentsController _controller = new();
    private readonly TournamentsUiAdapter _uiAdapter;

    /// <summary>
    /// Created here because a field initializer cannot refer to another instance field, and the
    /// adapter needs the controller.
    /// </summary>
    public TournamentsWrapper() => _uiAdapter = new(_controller);

    /// <summary>Raised when the player has left the screens of the tournaments.</summary>
    public event Action? OnTournamentsClose
    {
        // Handlers go straight to the adapter's event, so the wrapper keeps no list of its own and
        // has nothing to raise.
        add => _uiAdapter.OnTournamentsClose += value;
        remove => _uiAdapter.OnTournamentsClose -= value;
    }

    public bool IsInitialized => _controller.IsEnabled;
    /// <summary>
    /// IsInitialized is tested first, so EventController is not touched while the controller is
    /// disabled.
    /// </summary>
    public bool HasTournament => IsInitialized && _controller.EventController.HasTournament;
    public bool HasActiveAndVisibleTournament =>
        IsInitialized && _controller.EventController.HasActiveAndVisibleTournament;

    /// <summary>
    /// Each call creates another TournamentsAppStateSender, whose constructor subscribes to
    /// finished rounds and account changes, so call this once per wrapper. The GameManager comes
    /// from Service and must be available by then.
    /// </summary>
    public void Initialize(
        IDataProvider settings,
        IKivoAppController appController,
        GameProfileManager profile,
        IWebRequestProvider requests,
        IKivoAbController abController,
        ResourcesProvider contentFiles,
        AwardsManager awards,
        IConfigController config,
        KivoZendesk helpDesk,
        TournamentsSettings tournaments
    ) =>
        _controller.Initialize(
            new(
                new TournamentsAppStateSender(appController, profile, Service<GameManager>()),
                _uiAdapter,
                new TournamentsSoundsAdapter(),
                new TournamentsProgressCollection(settings),
                settings,
                // The leaderboards adapt to a window of any shape, even during an animation, so the orientation needs
                // no lock.
                requests,
                EnabledAutorotation: false,
                abController,
                new GeneralJsonProvider(),
                new BinarySerializer(),
                contentFiles,
                awards,
                appController,
                config,
                helpDesk
            ),
            tournaments
        );

    public bool OpenTournamentsScreenFromDeeplink(string link) => _controller.OpenTournamentsScreenFromDeeplink(link);
}
