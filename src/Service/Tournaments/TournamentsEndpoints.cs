/*
 * Answers a GET with the service's time, and a POST with the state of the player's tournament. The
 * POST checks the token and digest in ReadRequest before anything is stored, then saves the games,
 * and only then computes results, so that games sent with the request count in them. GetResult may
 * change the list of missed results, which is read right after it to choose the next tournament.
 * All requests share one TournamentPlayers and two files that are loaded on first use.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace KivoChess.Service;

/// <summary>
/// Endpoints of the weekly tournament. A client sends the id of the tournament that it has. If that tournament is over,
/// the response contains its result and the next tournament. The client gets the result again until it sends the id of
/// the next tournament.
/// </summary>
internal static class TournamentsEndpoints
{
    private const string StateHeader = "X-Kivo-State";
    private const string NamesFile = "data/names.json";
    private const string SettingsFile = "data/services.json";
    private const int MaxTokenLength = 128;

    /// <summary>Usual time that clients wait before the next request.</summary>
    private static readonly TimeSpan _updateInterval = TimeSpan.FromMinutes(15);

    /// <summary>Time that clients wait after a tournament has started or ended.</summary>
    private static readonly TimeSpan _delayAfterChange = TimeSpan.FromSeconds(5);

    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        var players = new TournamentPlayers(parts.Store);
        // Both files are read once, on first use, and kept. A later change to them has no effect
        // until Map runs again.
        var names = new Lazy<string[]>(() =>
            JsonConvert.DeserializeObject<string[]>(File.ReadAllText(Path.Combine(parts.AssetsFolder, NamesFile)))!
        );
        var secret = new Lazy<string>(() =>
            (string)
                JObject.Parse(File.ReadAllText(Path.Combine(parts.AssetsFolder, SettingsFile)))["Tournaments"]![
                    "secret"
                ]!
        );

        paths.MapGet("timestamp", context =>
        {
            AddTimeHeader(context, parts.UtcNow);
            return context.RespondJson(new { });
        });
        paths.MapPost("2.0", async context =>
        {
            // One time serves the whole request, so that the header, the current week and the end
            // of a tournament agree.
            var now = parts.UtcNow;
            AddTimeHeader(context, now);
            var request = await ReadRequest(context, secret.Value);
            var (token, state) = (context.GetHeader("X-Kivo-Euid"), context.GetHeader(StateHeader));
            var (current, heldWeek) = (TournamentWeek.At(now), TournamentTable.ParseId(state));

            var player = players.SaveRequest(
                token,
                heldWeek?.Number ?? 0,
                request,
                current,
                TournamentTable.ToUnixSeconds(now)
            );
            // With week 12 current, a known player who sends "cup-12" or no id gets no result.
            // "cup-11" gives its final state if its medals can still be won, and "cup-13" gives
            // "not.found".
            var result = state.Length == 0 || (heldWeek == current && !player.IsNew) ? null : GetResult();
            // Must run after GetResult. The oldest missed tournament that is over goes before the
            // current one, so its result follows when the client sends its id. If 13 was missed
            // and 14 is current, a client with "cup-12" gets the result of 12 and is handed 13.
            var shownWeek = result is null
                ? current
                : players.GetMissedResults(token).Where(IsOver).Append(current).First();
            context.Response.Headers[StateHeader] = TournamentTable.GetId(shownWeek);
            context.Response.Headers["X-Kivo-Update-Time"] = ToSecondsText(GetNextUpdate(shownWeek, now));
            await context.RespondJson(new TournamentResponse(player.Name, GetState(shownWeek), result));

            TournamentState GetResult()
            {
                if (heldWeek is not { } old || player.IsNew)
                    return TournamentState.NotFound(state);
                if (IsOver(old))
                {
                    // A repeated request still gets the result, because the id that the client
                    // sent decides about it, not this list.
                    players.RemoveMissedResult(token, old);
                    return GetState(old);
                }
                // The client has a tournament that is not over, but not the current one either. Usually its clock was
                // set ahead. The client drops the tournament, and gets it again with its result later.
                players.AddMissedResult(token, old);
                // A past tournament whose medals can no longer be won ends here too, and IsOver
                // keeps it from being shown later.
                return TournamentState.NotFound(state);
            }

            bool IsOver(TournamentWeek week) => week.Number < current.Number && AwardIds.CanWinMedals(week, now);

            TournamentState GetState(TournamentWeek week)
            {
                var (table, isOver) = (new TournamentTable(week, names.Value), now >= week.End);
                // A previous best of 180 reaches 100 and 150 but not 200, which gives group 2.
                var group = TournamentTable.GetGroup(players.GetPreviousBest(token, week));
                // The time limit keeps games after now, or after the end of a finished tournament,
                // out of all rows.
                var rows =
                    player.GamesLeft > 0
                        ? null
                        : table.GetRows(group, player.Name, players.GetGames(token, week), isOver ? week.End : now);
                return new(
                    table.Id,
                    isOver ? "finished" : "active",
                    player.GamesLeft,
                    player.TimeZone,
                    group,
                    table.Info,
                    rows,
                    isOver && rows is not null ? table.GetWonMedals(rows) : null
                );
            }
        });
    }

    private static async Task<TournamentRequest> ReadRequest(HttpContext context, string secret)
    {
        var body = await context.Request.ReadBody();
        var token = context.GetHeader("X-Kivo-Euid");
        if (token.Length is 0 or > MaxTokenLength)
            throw new RequestException(
                StatusCodes.Status400BadRequest,
                "The header X-Kivo-Euid is missing or too long"
            );
        // The client must hash the same bytes in the same order. The body is already decompressed
        // here, so the digest covers its content and not the gzip data.
        byte[] signed =
        [
            .. Encoding.UTF8.GetBytes(context.GetHeader(StateHeader)),
            .. body,
            .. Encoding.UTF8.GetBytes(token + secret + context.GetHeader("X-Kivo-Eaid")),
        ];
        if (context.GetHeader("X-Kivo-Hash") != Convert.ToHexStringLower(SHA256.HashData(signed)))
            throw new RequestException(
                StatusCodes.Status403Forbidden,
                "The digest in X-Kivo-Hash does not match the request"
            );
        // An empty body is a valid request: it adds no games, and SaveRequest keeps the saved name
        // and time zone.
        return body.Length == 0 ? new(null, null, null) : Json.Read<TournamentRequest>(body);
    }

    private static void AddTimeHeader(HttpContext context, DateTime now) =>
        context.Response.Headers["X-Kivo-Time"] = ToSecondsText(now);

    /// <summary>
    /// Returns the earlier of the usual time and the next start or end plus the delay. If the
    /// tournament ends in 4 minutes, that is in 4 minutes and 5 seconds; if it is already over, in
    /// 5 seconds.
    /// </summary>
    private static DateTime GetNextUpdate(TournamentWeek week, DateTime now)
    {
        var (usual, change) = (
            now + _updateInterval,
            (
                now < week.Start ? week.Start
                : now < week.End ? week.End
                : now
            ) + _delayAfterChange
        );
        return usual < change ? usual : change;
    }

    private static string ToSecondsText(DateTime utc) =>
        TournamentTable.ToUnixSeconds(utc).ToString(CultureInfo.InvariantCulture);
}
