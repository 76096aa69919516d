/*
 * Carries data in an older format over to the current one. SavedGamesProvider calls
 * GetGamesToMigrate in its constructor before it reads StoreKey itself, because both formats use
 * that key. The tournament takes longer: TournamentsBackendController reads its id at the start,
 * sends it with a request if no response is saved, and calls FinishMigration after a response or a
 * logout.
 */
using System.Globalization;
using KivoChess.Core;

namespace KivoChess.Tournaments;

// Formats in which an older version of the game saved finished games and the tournament.

public sealed class SavedGames
{
    public List<GameResult?>? Results;
}

public sealed class GameResult
{
    public long ResultId;
    public string? Token;
    public GameInfo? Result;

    /// <summary>
    /// Returns null for a game without a positive id, a token, or a usable score and time, so that
    /// the caller can drop it.
    /// </summary>
    internal TournamentsSavedGameResult? Convert()
    {
        if (ResultId <= 0 || string.IsNullOrEmpty(Token) || Result?.RequestInfo is not { } info)
            return null;
        var score = ReadNumber(info.GetValueOrDefault("score"));
        var time = ReadNumber(info.GetValueOrDefault("time"));
        // A missing or unreadable number is -1 and fails here. A score of "0" passes, a time of
        // "0" does not, and the upper limit keeps the cast to int from overflowing.
        if (score is < 0 or > int.MaxValue || time <= 0)
            return null;
        return new()
        {
            ResultId = ResultId,
            Token = Token,
            Result = new()
            {
                GameInfo = new() { Time = time, Score = (int)score },
                hasServerTimeStamp = Result.hasServerTimeStamp,
            },
        };

        // Returns -1 for a text that is not a number.
        static long ReadNumber(string? text) =>
            long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : -1;
    }
}

public sealed class GameInfo
{
    public Dictionary<string, string?>? RequestInfo;
    public bool hasServerTimeStamp;
}

public sealed class TournamentInfo
{
    public string? id;
}

/// <summary>Imports data from an older version of the game, once: unsent games, and the player's tournament.</summary>
public sealed class TournamentsApiMigration(IDataProvider dataProvider)
{
    public const string TournamentKey = "TournamentsTournament";
    public const string MigratedKey = "TournamentGamesMigratedKey";

    public bool AreGamesMigrated
    {
        get => dataProvider.GetValue(MigratedKey, false);
        set => dataProvider.SetValue(MigratedKey, value);
    }

    /// <summary>Returns the unsent games, or null if there are none or they were already imported.</summary>
    public List<TournamentsSavedGameResult>? GetGamesToMigrate()
    {
        // The current format is saved under the same key, and this keeps a later start from taking
        // it for old data.
        if (AreGamesMigrated)
            return null;
        List<TournamentsSavedGameResult> games = [];
        if (dataProvider.HasKey<SavedGames>(SavedGamesProvider.StoreKey))
        {
            try
            {
                // OfType drops the nulls, which are empty entries and games that Convert refused.
                games.AddRange(
                    (dataProvider.GetValue<SavedGames?>(SavedGamesProvider.StoreKey, null)?.Results ?? [])
                        .Select(static game => game?.Convert())
                        .OfType<TournamentsSavedGameResult>()
                );
            }
            catch (Exception)
            {
                TournamentsAnalytics.OnError("tournaments_migration", "invalid_value");
            }
            dataProvider.Delete<SavedGames>(SavedGamesProvider.StoreKey);
        }
        // Set even if there was nothing to import or reading failed, so that the import is not
        // tried again.
        AreGamesMigrated = true;
        return games.Count > 0 ? games : null;
    }

    /// <summary>
    /// Reads the id without deleting it, so a restart before FinishMigration finds it again.
    /// </summary>
    public string? GetTournamentIdToMigrate() =>
        dataProvider.GetValue<TournamentInfo?>(TournamentKey, null)?.id is { Length: > 0 } id ? id : null;

    public void FinishMigration() => dataProvider.Delete<TournamentInfo>(TournamentKey);
}
