using Newtonsoft.Json;

namespace KivoChess.Tournaments;

/// <summary>Why the service is asked. The names are sent.</summary>
public enum RequestReason
{
    /// <summary>The table is looked after in the background. Sent without a name.</summary>
    empty = 0,
    /// <summary>The player wants to see the table.</summary>
    click = 1,
    game = 2,
    /// <summary>The first start since an older version of the game.</summary>
    upgrade = 3,
    relogin = 4,
    session = 5,
}

/// <summary>What the headers of one request are made of.</summary>
/// <param name="AuthToken">Who plays.</param>
/// <param name="LastState">What the service said last, and wants to hear again.</param>
/// <param name="TournamentId">Of a tournament that an older version took part in.</param>
/// <param name="LastErrorCode">The status of the last request if it failed, else -1.</param>
public sealed record HeadersInfo(string AuthToken, string? LastState, RequestReason Reason, string? TournamentId = null, int LastErrorCode = -1, string? LastErrorMessage = null);

/// <summary>A finished game as the service is told of it.</summary>
public sealed class TournamentsGameRequest
{
    /// <summary>Seconds since 1970, by the service's clock.</summary>
    [JsonProperty("time")] public long Time;
    [JsonProperty("score")] public int Score;

    [JsonIgnore] public bool IsValid => Time > 0 && Score >= 0;
}
