using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Tournaments;

namespace KivoChess.Game;

/// <summary>Informs the tournaments about the player's account and the points for each round.</summary>
public sealed class TournamentsAppStateSender : ITournamentsAppStateSender
{
    /// <summary>
    /// Number of finished rounds before the player gets a tournament. New players would find a leaderboard of strangers
    /// discouraging.
    /// </summary>
    private const int RoundsBeforeTournaments = 6;

    private readonly IKivoAppController _appController;
    private readonly GameProfileManager _profile;
    private readonly ContinueGameCommand _continueGame = new();
    private bool _isSignedOut;

    public TournamentsAppStateSender(IKivoAppController appController, GameProfileManager profile, GameManager games)
    {
        _appController = appController;
        _profile = profile;
        games.RoundFinished += OnRoundFinished;
        appController.EuidUpdated += _ => OnAuthenticated?.Invoke();
        appController.RemoveUserData += OnRemoveUserData;
    }

    public event Action? OnAuthenticated;
    public event Action<int>? OnLevelCompleted;

    public AuthUserInfo AuthUserInfo => new(_isSignedOut ? "" : _appController.Euid);
    public int ScoreGroup => -1;
    public bool HasPlayedEnough => _profile.TotalFinishedRounds >= RoundsBeforeTournaments;

    public void LevelCompleted(int score) => OnLevelCompleted?.Invoke(score);

    /// <summary>Continues the saved match, or starts a new game if there is none.</summary>
    public void PlayLevelRequested(Box from)
    {
        if (Service<MatchSaveProvider>().LoadMatch() is { } match)
            _continueGame.Continue(match);
        else
            Service<StartNewModeGameCommand>().StartNewGame(isMenu: true);
    }

    private void OnRoundFinished(RoundOutcome round)
    {
        if (!HasPlayedEnough)
            World.Current.Log.Explain(
                "Why is there no tournament?",
                $"The player has finished {_profile.TotalFinishedRounds} of the {RoundsBeforeTournaments} rounds "
                    + "before it."
            );
        else if (!round.IsTutorial)
            LevelCompleted(TournamentPoints.ForRound(round));
    }

    /// <summary>Signs the player out when his data is deleted, and then signs him in as a new player.</summary>
    private void OnRemoveUserData(Action done)
    {
        _isSignedOut = true;
        OnAuthenticated?.Invoke();
        _isSignedOut = false;
        TournamentsController.Instance?.BackendController.DiscardGames();
        done();
        World.Current.Post(() => OnAuthenticated?.Invoke());
    }
}
