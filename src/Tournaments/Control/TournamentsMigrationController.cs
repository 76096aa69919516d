/*
 * Copies old saved data to the store keys of this module. The single method works in stages: first
 * the games, then the login with the tutorial flag, then the tournament with its progress. A
 * missing login or tournament ends the copying at that stage, while what was stored before it
 * stays.
 */
using KivoChess.Core;

namespace KivoChess.Tournaments;

/// <summary>Data that the app's own tournaments saved before this module existed.</summary>
public sealed record TournamentsMigrationData(
    bool IsTutorialPopUpShown,
    IReadOnlyList<TournamentsSavedGameResult?>? SavedGames,
    string? SavedUserToken,
    string? SavedTournament,
    TournamentsEventProgress? SavedTournamentProgress
);

internal static class TournamentsMigrationController
{
    /// <summary>
    /// Copies the unsent games, the player's login and his tournament to this module. The old data stays.
    /// </summary>
    public static void MigrateToTournamentsModule(
        TournamentsMigrationData data,
        IDataProvider store,
        ITournamentsProgressCollection progress
    )
    {
        // A missing list counts as empty, and OfType drops null entries before IsValid is read.
        List<TournamentsSavedGameResult> games =
        [
            .. (data.SavedGames ?? []).OfType<TournamentsSavedGameResult>().Where(static game => game.IsValid),
        ];
        if (games.Count > 0)
        {
            store.SetValue(SavedGamesProvider.StoreKey, games);
            // The mark is written only together with copied games.
            store.SetValue(TournamentsApiMigration.MigratedKey, true);
        }
        // Without a login, the tutorial flag is not copied either.
        if (string.IsNullOrEmpty(data.SavedUserToken))
            return;
        store.SetValue(TournamentsManagerData.UserTokenKey, data.SavedUserToken);
        store.SetValue(TournamentsUiController.TutorialShownKey, data.IsTutorialPopUpShown);
        if (string.IsNullOrEmpty(data.SavedTournament))
            return;
        store.SetValue(TournamentsApiMigration.TournamentKey, new TournamentInfo { id = data.SavedTournament });
        if (data.SavedTournamentProgress is { } saved)
            progress.SetProgress(data.SavedTournament, saved);
    }
}
