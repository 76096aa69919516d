/*
 * Sends saved games to the service under their player's token, and settles them in
 * SavedGamesProvider when the answer comes.
 */
namespace KivoChess.Tournaments;

/// <summary>Reports the games of a player who has logged out. Requests no tournament for him.</summary>
public class SimpleRequestManager(
    string token,
    SavedGamesProvider gamesProvider,
    BackendControllerBase backendController
)
{
    public string Token => token;
    protected BackendControllerBase Backend => backendController;
    protected SavedGamesProvider Games => gamesProvider;

    public void SendGamesRequestToServer(List<TournamentsSavedGameResult> results)
    {
        // Marked before the request, so that GetGameResultsToSendPerUser leaves these games out
        // while it runs. A failure lifts the mark and keeps them for another try.
        gamesProvider.AppToPending(results);
        backendController.Request(
            new(token, LastState: null, RequestReason.game),
            new Dictionary<string, object> { ["games"] = GetGameInfos(results) },
            (success, _, _) => gamesProvider.RemoveFromPending(success, results)
        );
    }

    /// <summary>
    /// Needs results whose game is set, as IsValid requires.
    /// </summary>
    protected static TournamentsGameRequest[] GetGameInfos(IEnumerable<TournamentsSavedGameResult> results) =>
        [.. results.Select(static result => result.Result!.GameInfo!)];
}
