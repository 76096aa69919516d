/*
 * Defines the records that Newtonsoft.Json reads from a client's request and writes into the
 * reply. The POST handler in TournamentsEndpoints passes a TournamentRequest to
 * TournamentPlayers.SaveRequest, then puts one or two TournamentState values, filled by
 * TournamentTable, into a TournamentResponse. TournamentRow.Create turns a list of games into the
 * scores and times that decide the places.
 */
using Newtonsoft.Json;

namespace KivoChess.Service;

// The JSON of the tournament's requests and responses, with the names that the game uses.

internal sealed record TournamentRequest(
    [property: JsonProperty("username")] string? UserName,
    [property: JsonProperty("timezone")] int? TimeZone,
    [property: JsonProperty("games")] TournamentRequest.Game?[]? Games
)
{
    /// <summary>
    /// A field missing from the JSON becomes 0: SaveRequest skips a game with time 0, but accepts a
    /// score of 0.
    /// </summary>
    public sealed record Game([property: JsonProperty("time")] long Time, [property: JsonProperty("score")] int Score);
}

internal sealed record TournamentResponse(
    [property: JsonProperty("username")] string UserName,
    [property: JsonProperty("tournament")] TournamentState Tournament,
    [property: JsonProperty("tournament_result")] TournamentState? Result
)
{
    [JsonProperty("application")]
    public object Application { get; } = new { has_max_score = true };
}

/// <summary>
/// LeaderboardRows is null while the player has trial games left, and Medals is also null until the
/// tournament is over.
/// </summary>
internal sealed record TournamentState(
    [property: JsonProperty("uuid")] string Id,
    [property: JsonProperty("status")] string Status,
    [property: JsonProperty("games_left")] int GamesLeft,
    [property: JsonProperty("timezone")] int TimeZone,
    [property: JsonProperty("score_group")] int ScoreGroup,
    [property: JsonProperty("info")] TournamentInfo? Info,
    [property: JsonProperty("scores")] IReadOnlyList<TournamentRow>? LeaderboardRows,
    [property: JsonProperty("achievements")] IReadOnlyList<TournamentMedal>? Medals
)
{
    /// <summary>
    /// Returns the state for a tournament that is unknown or too old. Clients remove such a tournament without a
    /// message to the player.
    /// </summary>
    public static TournamentState NotFound(string id) => new(id, "not.found", 0, 0, 0, null, null, null);
}

internal sealed record TournamentInfo(
    [property: JsonProperty("name")] string Name,
    [property: JsonProperty("kams")] string Content,
    [property: JsonProperty("start_time")] long Start,
    [property: JsonProperty("end_time")] long End,
    [property: JsonProperty("trophies")] IReadOnlyList<TournamentTrophy> Trophies
)
{
    [JsonProperty("is_silent")]
    public bool IsSilent => false;
}

/// <summary>
/// GetWonMedals takes the first entry of a leaderboard whose LastPlace reaches the player's place,
/// so place 5 misses bronze (3) and wins copper (10).
/// </summary>
internal sealed record TournamentTrophy(
    [property: JsonProperty("award")] string Award,
    [property: JsonProperty("type")] string Leaderboard,
    [property: JsonProperty("medal")] string Medal,
    [property: JsonProperty("max_place")] int LastPlace
);

/// <summary>
/// A row of the leaderboard, with the total score, the score of the best game, and the time when each was reached.
/// </summary>
internal sealed record TournamentRow(
    [property: JsonProperty("u")] string Name,
    [property: JsonProperty("p")] bool IsPlayer,
    [property: JsonProperty("ms")] int Best,
    [property: JsonProperty("mt")] long BestSince,
    [property: JsonProperty("ts")] int Total,
    [property: JsonProperty("tt")] long TotalSince
)
{
    /// <summary>
    /// The games must come in order of time. Games of 100, 150 and 150 points at times 10, 20 and
    /// 30 give a best of 150 since 20, and a total of 400 since 30.
    /// </summary>
    public static TournamentRow Create(string name, IEnumerable<CountedGame> games, long until, bool isPlayer = false)
    {
        var (best, bestSince, total, totalSince) = (0, 0L, 0, 0L);
        foreach (var game in games)
        {
            // A game at exactly the limit still counts. One without points must not move the time
            // of the total, because a later time loses ties in GetPlace.
            if (game.Time > until || game.Points == 0)
                continue;
            total = total + game.Points;
            totalSince = game.Time;
            // An equal score later does not replace the best, so the earlier time stays.
            if (game.Points > best)
            {
                best = game.Points;
                bestSince = game.Time;
            }
        }
        return new(name, isPlayer, best, bestSince, total, totalSince);
    }
}

internal sealed record TournamentMedal(
    [property: JsonProperty("trophy")] string Trophy,
    [property: JsonProperty("award")] string Award,
    [property: JsonProperty("type")] string Leaderboard,
    [property: JsonProperty("medal")] string Medal,
    [property: JsonProperty("claimed_at")] long WonAt
)
{
    [JsonProperty("is_silent")]
    public bool IsSilent => false;
}
