/*
 * Plays the part of the game against a running service: the nested Client signs each request,
 * sends finished games and remembers the state from the answer for its next request. That state is
 * the tournament the client knows, and it decides whether an answer also carries a result. The
 * tests move the clock of ServiceRun to get from one week to the next. The first games of a player
 * are a trial that adds no points, so tests which need a table send at least that many first.
 */
using System.Globalization;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using KivoChess.Tournaments;
using Newtonsoft.Json.Linq;

namespace KivoChess.Service.Tests;

/// <summary>Checks the weekly tournament with requests such as the game sends.</summary>
public sealed class TournamentsEndpointsTests
{
    /// <summary>
    /// Number of games before a player joins the table. Until then scores is null, and Player and
    /// Total cannot be used.
    /// </summary>
    private const int Trial = 3;

    [Fact]
    public async Task A_game_counts_once_in_its_own_week_and_not_after_the_client_has_the_result()
    {
        using var run = new ServiceRun("2026-03-16 08:00");
        var client = new Client(run);
        var first = await client.Ask();
        Assert.Equal(
            ("cup-116", Trial, JTokenType.Null),
            (
                (string?)first["tournament"]!["uuid"],
                (int)first["tournament"]!["games_left"]!,
                first["tournament"]!["scores"]!.Type
            )
        );

        run.Utc = run.Utc.AddDays(1);
        var monday = Seconds(run.Utc.AddDays(-1));
        // These three are the trial. Their 200 and 160 points must not appear in the totals below.
        await client.Ask((monday, 200), (monday + 1, 160), (monday + 2, 0));
        // Only the first two count. The others are a repeat with the same time, a game three hours
        // ahead of the clock, a score that is too high and a game from the day before the week
        // began.
        var table = await client.Ask(
            (monday + 3, 170),
            (monday + 4, 90),
            (monday + 3, 170),
            (Seconds(run.Utc.AddHours(3)), 100),
            (monday + 5, 9999),
            (monday - 100_000, 100)
        );
        // 170 + 90 = 260, and the best single game is 170, not the 200 from the trial.
        Assert.Equal(
            (260, 170, 3),
            (
                Total(table["tournament"]!),
                (int)Player(table["tournament"]!)["ms"]!,
                (int)table["tournament"]!["score_group"]!
            )
        );
        Assert.Equal(100, table["tournament"]!["scores"]!.Count());

        // The first response with the result is lost, and the player finishes another round before the client requests
        // the result again.
        run.Utc = new(2026, 3, 22, 21, 0, 0, DateTimeKind.Utc);
        // Going back to this state makes the service treat the result as not yet received.
        var state = client.State;
        await client.Ask();
        client.State = state;
        // The week ended at 20:00, but its result is still open for this client, so the late game
        // counts: 260 + 150 = 410.
        var result = await client.Ask((monday + 6, 150));
        Assert.Equal(
            ("cup-116", "cup-117", 410),
            (
                (string?)result["tournament_result"]!["uuid"],
                (string?)result["tournament"]!["uuid"],
                Total(result["tournament_result"]!)
            )
        );
        // The state is now cup-117, which confirms the result. The game is too late for the old
        // week and too early for the new one, so it counts in neither.
        var next = await client.Ask((monday + 7, 150));
        Assert.Equal((JTokenType.Null, 0), (next["tournament_result"]!.Type, Total(next["tournament"]!)));
        client.State = "cup-116";
        // Asking again with the old state gives the same total, so the rejected game was not added
        // afterwards.
        Assert.Equal(410, Total((await client.Ask())["tournament_result"]!));
    }

    [Fact]
    public async Task The_game_reads_every_field_of_a_response()
    {
        using var run = new ServiceRun("2026-03-16 08:00");
        var client = new Client(run);
        var monday = Seconds(run.Utc);
        // The games must not lie in the future, so the clock moves past them before they are sent.
        run.Utc = run.Utc.AddHours(2);
        await client.Ask([.. Enumerable.Range(0, Trial + 30).Select(i => (monday + i, 200))]);
        run.Utc = run.Utc.AddDays(7);
        var response = await client.Ask();
        Assert.NotEmpty(response["tournament_result"]!["achievements"]!);

        var read = response.ToObject<BackendSingleResponse>();
        // This property is not part of the response. It gets a known value here and is added to
        // the expected fields below.
        read!.IsUpdatedFromServer = true;
        // Compares all values with their paths in both directions: a field that the class does not
        // read is missing on one side, and one that the service does not send is missing on the
        // other.
        Assert.Equal(
            Fields(response).Append($"{nameof(read.IsUpdatedFromServer)}: True").Order(StringComparer.Ordinal),
            Fields(JObject.FromObject(read)).Order(StringComparer.Ordinal)
        );

        static IEnumerable<string> Fields(JObject json) =>
            json.Descendants().OfType<JValue>().Select(field => $"{field.Path}: {field}");
    }

    [Fact]
    public async Task The_first_ten_win_medals_and_a_tournament_older_than_a_year_is_not_found()
    {
        using var run = new ServiceRun("2026-03-16 08:00");
        var client = new Client(run);
        var monday = Seconds(run.Utc);
        run.Utc = run.Utc.AddHours(2);
        // After the trial, 30 games of 200 points remain, 6000 in total, which is enough for the
        // first place.
        await client.Ask([.. Enumerable.Range(0, Trial + 30).Select(i => (monday + i, 200))]);
        run.Utc = run.Utc.AddDays(7);
        var result = (await client.Ask())["tournament_result"]!;
        var medals = result["achievements"]!;
        // The award id is 2,000,000 plus ten times the week plus the award, here award 1 of week
        // 116.
        Assert.Equal("2001161", (string?)medals.Single(medal => (string?)medal["type"] == "total_score")["award"]);
        Assert.Equal("gold", (string?)medals[0]!["medal"]);

        // Week 2 was in January 2024, more than two years before this clock.
        client.State = "cup-2";
        Assert.Equal("not.found", (string?)(await client.Ask())["tournament_result"]!["status"]);
    }

    [Theory]
    [InlineData("cup--365")] // from a service with an earlier start date
    [InlineData("cup-117")] // from a day on which the clock was wrong
    [InlineData("cup-99999999999")]
    [InlineData("league 7")]
    public async Task A_client_with_an_unknown_tournament_gets_the_current_one(string state)
    {
        using var run = new ServiceRun("2026-03-18 08:00");
        var client = new Client(run);
        var now = Seconds(run.Utc);
        // Three trial games and one that counts, so the total of 200 shows that the unknown state
        // does not harm the saved games.
        await client.Ask((now - 4, 100), (now - 3, 100), (now - 2, 100), (now - 1, 200));
        client.State = state;
        var answer = await client.Ask();
        Assert.Equal(
            (state, "not.found", "cup-116", 200),
            (
                (string?)answer["tournament_result"]!["uuid"],
                (string?)answer["tournament_result"]!["status"],
                (string?)answer["tournament"]!["uuid"],
                Total(answer["tournament"]!)
            )
        );
        // The answer replaced the unknown state, so the client is told only once that its
        // tournament was not found.
        Assert.Equal(JTokenType.Null, (await client.Ask())["tournament_result"]!.Type);
    }

    [Fact]
    public async Task The_rivals_collect_points_during_the_week()
    {
        using var run = new ServiceRun("2026-03-16 00:30");
        var client = new Client(run);
        // The trial must be complete to get a table. The games lie one minute back, which is still
        // within the week that began at 00:00.
        await client.Ask([.. Enumerable.Range(0, Trial).Select(i => (Seconds(run.Utc) - 60 + i, 150))]);
        // The order matters: the first value is read at 00:30 on Monday, before At moves the clock
        // to one minute before the end.
        var (early, late) = (await Points(), await At(new(2026, 3, 22, 19, 59, 0, DateTimeKind.Utc)));
        Assert.True(late.Sum() > early.Sum() + 10_000);
        // The limits hold for the best, the tenth and the fiftieth rival, as the points are sorted
        // from high to low.
        Assert.InRange(late[0], 2500, 3700);
        Assert.InRange(late[9], 1100, 1800);
        Assert.InRange(late[49], 350, 700);
        run.Restart();
        // The clock has not moved, so the points must be the same even though the service lost
        // everything it had in memory.
        Assert.Equal(late, await Points());

        Task<int[]> At(DateTime utc)
        {
            run.Utc = utc;
            return Points();
        }

        async Task<int[]> Points() =>
            [
                .. (await client.Ask())["tournament"]!["scores"]!
                    .Where(row => !(bool)row["p"]!)
                    .Select(row => (int)row["ts"]!)
                    .OrderDescending(),
            ];
    }

    [Fact]
    public async Task A_request_that_was_changed_during_transfer_is_rejected()
    {
        using var run = new ServiceRun();
        Assert.Equal(HttpStatusCode.OK, await new Client(run).Status("{}", "{}"));
        // The hash belongs to another body than the one sent, so the request is refused.
        Assert.Equal(HttpStatusCode.Forbidden, await new Client(run).Status("""{"games":[]}""", "{}"));
        // The hash is right here, but the body is an array and not an object. That is a bad
        // request and not a forbidden one.
        Assert.Equal(HttpStatusCode.BadRequest, await new Client(run).Status("[1]", "[1]"));
    }

    /// <summary>
    /// Needs a time of kind UTC, as DateTimeOffset would take an unspecified one for local time.
    /// </summary>
    private static long Seconds(DateTime utc) => new DateTimeOffset(utc).ToUnixTimeSeconds();

    /// <summary>
    /// Exactly one row of the table is marked as the player, and Single fails otherwise.
    /// </summary>
    private static JToken Player(JToken tournament) => tournament["scores"]!.Single(row => (bool)row["p"]!);

    private static int Total(JToken tournament) => (int)Player(tournament)["ts"]!;

    private sealed class Client(ServiceRun run)
    {
        /// <summary>
        /// Empty for a new client, which then sends no state at all. Tests set it to repeat a
        /// request or to claim another tournament.
        /// </summary>
        public string State { get; set; } = "";

        public async Task<JObject> Ask(params (long Time, int Score)[] games)
        {
            var body = new JObject
            {
                ["games"] = new JArray(
                    games.Select(game =>
                        JObject.FromObject(new TournamentsGameRequest { Time = game.Time, Score = game.Score })
                    )
                ),
            }.ToString();
            using var answer = await Send(body, body);
            // Taken over from each answer, so the next request confirms this one. Single fails if
            // the header occurs twice.
            State = answer.Headers.GetValues("X-Kivo-State").Single();
            // The service has to report the time of its own clock, in whole seconds.
            Assert.Equal(
                Seconds(run.Utc).ToString(CultureInfo.InvariantCulture),
                answer.Headers.GetValues("X-Kivo-Time").Single()
            );
            return JObject.Parse(await answer.Content.ReadAsStringAsync());
        }

        /// <summary>
        /// Takes the body to send and the body to sign separately, so that a test can make them
        /// differ. Leaves the state as it is.
        /// </summary>
        public async Task<HttpStatusCode> Status(string body, string signed)
        {
            using var answer = await Send(body, signed);
            return answer.StatusCode;
        }

        private async Task<HttpResponseMessage> Send(string body, string signed)
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, "tournaments/2.0")
            {
                Content = new StringContent(body, Encoding.UTF8, "application/json"),
            };
            request.Headers.Add("X-Kivo-Euid", "player");
            request.Headers.Add("X-Kivo-Eaid", "device");
            if (State.Length > 0)
                request.Headers.Add("X-Kivo-State", State);
            // The order is fixed: state, body, then a text that includes the two ids from the
            // headers above. Changing an id there without changing it here makes the hash wrong.
            // An empty state adds nothing, which fits the missing header.
            request.Headers.Add(
                "X-Kivo-Hash",
                Convert.ToHexStringLower(
                    SHA256.HashData(Encoding.UTF8.GetBytes($"{State}{signed}playerchess-eveningsdevice"))
                )
            );
            return await run.Client.SendAsync(request);
        }
    }
}
