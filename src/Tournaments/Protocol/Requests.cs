using Newtonsoft.Json;

namespace KivoChess.Tournaments;

/// <summary>Reason for a request. The names are sent.</summary>
public enum RequestReason
{
    /// <summary>Update in the background. Sent without a name.</summary>
    empty = 0,

    /// <summary>The player wants to see the leaderboard.</summary>
    click = 1,
    game = 2,

    /// <summary>First start after an update from an older version of the game.</summary>
    upgrade = 3,
    relogin = 4,
    session = 5,
}

/// <summary>Values for the headers of one request.</summary>
/// <param name="AuthToken">Identifies the player.</param>
/// <param name="LastState">Text from the last response, which is sent back.</param>
/// <param name="TournamentId">Id of a tournament from an older version of the game.</param>
/// <param name="LastErrorCode">Status code of the last request if it failed, otherwise -1.</param>
public sealed record HeadersInfo(
    string AuthToken,
    string? LastState,
    RequestReason Reason,
    string? TournamentId = null,
    int LastErrorCode = -1,
    string? LastErrorMessage = null
);

/// <summary>A finished game, as it is sent to the service.</summary>
public sealed class TournamentsGameRequest
{
    /// <summary>Seconds since 1970, by the service's clock.</summary>
    [JsonProperty("time")]
    public long Time;

    [JsonProperty("score")]
    public int Score;

    [JsonIgnore]
    public bool IsValid => Time > 0 && Score >= 0;
}
