using Newtonsoft.Json;

namespace KivoChess.Tournaments;

// Responses of the service, which are also saved. Any value can be missing; SingleResponseBuilder checks which ones are
// required.

/// <summary>All data about the player's tournaments.</summary>
public sealed class BackendSingleResponse
{
    [JsonProperty("username")]
    public string? UserName;

    [JsonProperty("application")]
    public ApplicationResponse? Application;

    /// <summary>The player's current or next tournament.</summary>
    [JsonProperty("tournament")]
    public TournamentResponse? Tournament;

    /// <summary>Result of the last tournament, until the player has seen it.</summary>
    [JsonProperty("tournament_result")]
    public TournamentResponse? TournamentResult;

    /// <summary>Whether the service has sent the response in this run. Otherwise it is the saved one.</summary>
    public bool IsUpdatedFromServer;

    [JsonIgnore]
    public bool IsFinished => TournamentResult is not null;

    /// <summary>Whether the service no longer knows the tournament that has ended.</summary>
    [JsonIgnore]
    public bool IsForceKill => TournamentResult?.Status == "not.found";

    [JsonIgnore]
    public TournamentResponse? GetActualTournamentResponse => TournamentResult ?? Tournament;

    [JsonIgnore]
    public string? GetLastTournamentUuid => Tournament?.Uuid;

    public void ClearFinish() => TournamentResult = null;
}

public sealed class ApplicationResponse
{
    /// <summary>Whether tournaments have a second leaderboard, for the best games.</summary>
    [JsonProperty("has_max_score")]
    public bool HasMaxScore;
}

public sealed class TournamentResponse
{
    private const int MaxTimeZone = 12;

    [JsonProperty("uuid")]
    public string? Uuid;

    [JsonProperty("status")]
    public string? Status;

    /// <summary>Number of games that the player still has to play before he joins the leaderboard.</summary>
    [JsonProperty("games_left")]
    public int GamesLeft;

    [JsonProperty("timezone")]
    public int TimeZone;

    [JsonProperty("score_group")]
    public int ScoreGroup;

    [JsonProperty("info")]
    public TournamentInfoResponse? Info;

    [JsonProperty("scores")]
    public TournamentLeaderboardResponse?[]? LeaderboardRows;

    [JsonProperty("achievements")]
    public AchievementResponse?[]? Achievements;

    /// <summary>
    /// Whether the response is complete and contains no impossible values. If there is a leaderboard, the player has to
    /// be in it.
    /// </summary>
    [JsonIgnore]
    public bool IsValid =>
        !string.IsNullOrEmpty(Uuid)
        && Math.Abs((long)TimeZone) <= MaxTimeZone
        && Info is null or { IsValid: true }
        && (LeaderboardRows is null || IsValidLeaderboard(LeaderboardRows));

    private static bool IsValidLeaderboard(TournamentLeaderboardResponse?[] rows) =>
        Array.TrueForAll(rows, static row => row is { IsValid: true })
        && Array.Exists(rows, static row => row!.IsPlayer);
}

public sealed class TournamentInfoResponse
{
    [JsonProperty("name")]
    public string? Name;

    /// <summary>Id of the tournament's screens at the content service, or empty for the default ones.</summary>
    [JsonProperty("kams")]
    public string? ScreensResourceId;

    /// <summary>Whether the tournament runs without banner and popups.</summary>
    [JsonProperty("is_silent")]
    public bool IsSilent;

    [JsonProperty("start_time")]
    public long StartTime;

    [JsonProperty("end_time")]
    public long EndTime;

    [JsonProperty("trophies")]
    public TournamentTrophyResponse?[]? Trophies;

    [JsonIgnore]
    public bool IsValid =>
        !string.IsNullOrEmpty(Name)
        && StartTime > 0
        && EndTime > StartTime
        && Trophies is not null
        && Array.TrueForAll(Trophies, static trophy => trophy is { IsValid: true });
}

/// <summary>A medal that can be won.</summary>
public sealed class TournamentTrophyResponse
{
    [JsonProperty("award")]
    public string? Award;

    [JsonProperty("type")]
    public string? Type;

    [JsonProperty("medal")]
    public string? Medal;

    /// <summary>Last rank that wins the medal, starting at 1.</summary>
    [JsonProperty("max_place")]
    public int MaxPlace;

    [JsonIgnore]
    public LeaderboardType Leaderboard => ServiceNameParser.ParseLeaderboard(Type);

    [JsonIgnore]
    public TrophyType Trophy => ServiceNameParser.ParseTrophy(Medal);

    [JsonIgnore]
    public bool IsValid =>
        MaxPlace > 0
        && Leaderboard != LeaderboardType.None
        && Trophy != TrophyType.None
        && !string.IsNullOrWhiteSpace(Award);
}

/// <summary>A player's row: all points and the best game, each with the time at which they were reached.</summary>
public sealed class TournamentLeaderboardResponse
{
    [JsonProperty("u")]
    public string? Name;

    [JsonProperty("p")]
    public bool IsPlayer;

    [JsonProperty("ms")]
    public int MaxScore;

    [JsonProperty("mt")]
    public long MaxScoreTime;

    [JsonProperty("ts")]
    public int TotalScore;

    [JsonProperty("tt")]
    public long TotalScoreTime;

    [JsonIgnore]
    public bool IsValid =>
        !string.IsNullOrEmpty(Name) && MaxScore >= 0 && MaxScoreTime >= 0 && TotalScore >= 0 && TotalScoreTime >= 0;
}

/// <summary>A medal that was won.</summary>
public sealed class AchievementResponse
{
    [JsonProperty("trophy")]
    public string? Trophy;

    [JsonProperty("award")]
    public string? Award;

    [JsonProperty("type")]
    public string? Type;

    [JsonProperty("medal")]
    public string? Medal;

    [JsonProperty("is_silent")]
    public bool IsSilent;

    [JsonProperty("claimed_at")]
    public long ClaimedAt;
}
