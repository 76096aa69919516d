using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace KivoChess.Service;

/// <summary>
/// The weekly tournament. Clients send back which one they hold; when that has ended they get its result and the next. So a lost answer
/// is repeated, and a result that has arrived never is. What cannot be theirs, by this clock or at all, they are told to drop. If they have
/// points in it, it comes back as soon as the clock says that it is over, and ends in the usual way.
/// </summary>
internal static class TournamentsEndpoints
{
    private const string State = "X-Kivo-State", NamesFile = "data/names.json", SettingsFile = "data/services.json";
    private const int LongestToken = 128;

    /// <summary>The table moves all the time, but nobody has to look more often than this.</summary>
    private static readonly TimeSpan _pace = TimeSpan.FromMinutes(15), _afterChange = TimeSpan.FromSeconds(5);

    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        var players = new TournamentPlayers(parts.Store);
        var names = new Lazy<string[]>(() => JsonConvert.DeserializeObject<string[]>(File.ReadAllText(Path.Combine(parts.Assets, NamesFile)))!);
        var secret = new Lazy<string>(() => (string)JObject.Parse(File.ReadAllText(Path.Combine(parts.Assets, SettingsFile)))["Tournaments"]!["secret"]!);

        paths.MapGet("timestamp", context =>
        {
            Stamp(context, parts.Utc);
            return context.AnswerJson(new { });
        });
        paths.MapPost("2.0", async context =>
        {
            var now = parts.Utc;
            Stamp(context, now);
            var request = await Read(context, secret.Value);
            var (token, state) = (context.Header("X-Kivo-Euid"), context.Header(State));
            var (present, held) = (TournamentWeek.At(now), TournamentTable.WeekOf(state));

            var player = players.Note(token, held?.Number ?? 0, request, present, TournamentTable.Seconds(now));
            var end = state.Length == 0 || (held == present && !player.IsNew) ? null : EndOfHeld();
            var next = end is null ? present : players.Missed(token).Where(IsOver).Append(present).First();
            context.Response.Headers[State] = TournamentTable.IdOf(next);
            context.Response.Headers["X-Kivo-Update-Time"] = Text(NextLook(next, now));
            await context.AnswerJson(new TournamentAnswer(player.Name, Look(next), end));

            TournamentState EndOfHeld()
            {
                if (held is not { } old || player.IsNew) return TournamentState.Forgotten(state);
                if (IsOver(old))
                {
                    players.Tell(token, old);
                    return Look(old);
                }
                players.Miss(token, old);
                return TournamentState.Forgotten(state);
            }

            bool IsOver(TournamentWeek week) => week.Number < present.Number && AwardIds.HasMedals(week, now);

            TournamentState Look(TournamentWeek week)
            {
                var (table, isOver) = (new TournamentTable(week, names.Value), now >= week.End);
                var group = TournamentTable.GroupOf(players.BestBefore(token, week));
                var rows = player.GamesLeft > 0 ? null : table.Rows(group, player.Name, players.Games(token, week), isOver ? week.End : now);
                return new(table.Id, isOver ? "finished" : "active", player.GamesLeft, player.TimeZone, group, table.Info, rows, isOver && rows is not null ? table.Medals(rows) : null);
            }
        });
    }

    private static async Task<TournamentRequest> Read(HttpContext context, string secret)
    {
        var body = await context.Request.ReadBody();
        var token = context.Header("X-Kivo-Euid");
        if (token.Length is 0 or > LongestToken) throw new Refusal(StatusCodes.Status400BadRequest, "Who is playing?");
        byte[] signed = [.. Encoding.UTF8.GetBytes(context.Header(State)), .. body, .. Encoding.UTF8.GetBytes(token + secret + context.Header("X-Kivo-Eaid"))];
        if (context.Header("X-Kivo-Hash") != Convert.ToHexStringLower(SHA256.HashData(signed))) throw new Refusal(StatusCodes.Status403Forbidden, "The digest is wrong");
        return body.Length == 0 ? new(null, null, null) : Json.Read<TournamentRequest>(body);
    }

    private static void Stamp(HttpContext context, DateTime now) => context.Response.Headers["X-Kivo-Time"] = Text(now);

    private static DateTime NextLook(TournamentWeek week, DateTime now)
    {
        var (usual, change) = (now + _pace, (now < week.Start ? week.Start : now < week.End ? week.End : now) + _afterChange);
        return usual < change ? usual : change;
    }

    private static string Text(DateTime utc) => TournamentTable.Seconds(utc).ToString(CultureInfo.InvariantCulture);
}
