/*
 * Tests the parts of the exchange with the service one at a time, without playing matches. They
 * cover the delay after a failure, the digest of a request, the check of a response, the times of
 * saved games, the time zone and the links. Where several objects work together, they share one
 * SettingsStore or one TimeStampController, and the test passes changes from one to the next
 * through it.
 */
using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Tournaments.Tests;

/// <summary>Content and times of requests to the service, and the checks of its responses.</summary>
public sealed class ServiceRequestTests
{
    /// <summary>
    /// The position in the array is the number of the failure. Code 0 waits 3, 10 and 300 minutes
    /// and then gives up, which is written as -1. With code 429 the wait follows the header: 7200
    /// seconds are 120 minutes, however often it fails. Code 302 gives up at once in spite of the
    /// header.
    /// </summary>
    [Theory]
    [InlineData("0", null, new[] { 3, 10, 300, -1 })]
    [InlineData("500", null, new[] { 300, 300 })]
    [InlineData("429", "7200", new[] { 120, 120, 120, 120, 120 })]
    [InlineData("302", "7200", new[] { -1 })]
    public void After_each_failure_the_next_request_waits_longer_until_there_are_no_more(
        string code,
        string? next,
        int[] minutes
    )
    {
        using var run = TestRun.Start(static _ => { });
        var clock = new TimeStampController();
        clock.UpdateTimeStamp(Optimize.Now);
        // One object serves the whole loop, because it has to remember the earlier failures to
        // choose the next delay.
        var errors = new BackendErrorResponseController(clock);
        foreach (var expected in minutes)
        {
            var asks = false;
            Dictionary<string, string> headers = new() { ["responseCode"] = code };
            if (next is not null)
                headers["X-Kivo-Update-Time"] = $"{Optimize.Now + long.Parse(next, CultureInfo.InvariantCulture)}";
            errors.RegisterFail("no: such \"host\"", headers, () => asks = true);
            Assert.Equal(expected > 0, asks);
            // Seconds are turned into minutes here. A delay may reach twice the expected value, so
            // 10 accepts 10 to 20. After the last failure there is no delay to check.
            if (asks)
                Assert.InRange(clock.GetNextRequestDelay / 60, expected, expected * 2);
        }
        Assert.Equal(
            (int.Parse(code, CultureInfo.InvariantCulture), "no such host"),
            (errors.LastErrorCode, errors.LastErrorMessage)
        );
    }

    [Fact]
    // Printf 'cup-1{"games":[]}playerchess-eveningsdevice' | sha256sum.
    public void The_digest_is_the_SHA256_of_all_parts() =>
        Assert.Equal(
            "a712fd219466bedd0e003504b915db39eb732204d12b8ffb70c937a9f0a941db",
            RequestHeadersBuilder.CreateHash("cup-1", """{"games":[]}""", "player", "chess-evenings", "device")
        );

    /// <summary>
    /// The first flag is for a player with nothing saved, the second for one who has saved
    /// tournament "a". Another tournament, such as "b", is then accepted only with a result for "a"
    /// or with a result whose status is "not.found". A list of scores needs the player's own entry,
    /// marked by "p", and a time of -1 in it is refused. So is a tournament that ends at 8 but
    /// starts at 9.
    /// </summary>
    [Theory]
    [InlineData("""{"username":"P","application":{},"tournament":T}""", true, false)]
    [InlineData("""{"username":"P","application":{},"tournament":{"uuid":"a"}}""", false, true)]
    [InlineData("""{"tournament":{"uuid":"b"}}""", false, false)]
    [InlineData("""{"tournament_result":{"uuid":"a"},"tournament":{"uuid":"b"}}""", false, true)]
    [InlineData("""{"tournament_result":{"uuid":"c"},"tournament":{"uuid":"b"}}""", false, false)]
    [InlineData("""{"tournament_result":{"uuid":"c","status":"not.found"},"tournament":{"uuid":"b"}}""", false, true)]
    [InlineData("""{"tournament":{"uuid":"a","scores":[{"u":"Somebody else"}]}}""", false, false)]
    [InlineData("""{"tournament":{"uuid":"a","scores":[{"u":"Me","p":true,"ts":-1}]}}""", false, false)]
    [InlineData("""{"tournament":{"uuid":"a","scores":[{"u":"Me","p":true}]}}""", false, true)]
    [InlineData(
        """{"tournament":{"uuid":"a","info":{"name":"n","start_time":9,"end_time":8,"trophies":[]}}}""",
        false,
        false
    )]
    [InlineData("{}", false, true)]
    [InlineData("<html>", false, false)]
    public void Only_responses_that_match_the_saved_tournament_are_accepted(string answer, bool asFirst, bool asNext)
    {
        using var run = TestRun.Start(static _ => { });
        run.ExpectError("The response cannot be read");
        const string Whole =
            """{"uuid":"z","info":{"name":"n","start_time":1,"end_time":2,"trophies":[{"award":"1","type":"max_score","medal":"gold","max_place":1}]}}""";
        var (data, json) = (new TournamentsManagerData(new SettingsStore()), new GeneralJsonProvider());
        var builder = new SingleResponseBuilder(json, data);
        // T stands for a complete tournament and is filled in for this check alone. The check
        // after Save gets the bare T, which is not valid JSON, so the first row expects false
        // there.
        Assert.Equal(
            asFirst,
            builder.BuildResponseData(answer.Replace("T}", Whole + "}", StringComparison.Ordinal)) is not null
        );
        data.Save(new BackendSingleResponse { Tournament = new() { Uuid = "a" } });
        Assert.Equal(asNext, builder.BuildResponseData(answer) is not null);
        // The error is announced for each row at the start, so the rows with other answers write
        // it themselves.
        if (answer != "<html>")
            World.Current.Log.Error("The response cannot be read");
    }

    [Fact]
    public void Games_played_with_a_wrong_clock_get_the_right_time()
    {
        using var run = TestRun.Start(static _ => { });
        var (store, clock) = (new SettingsStore(), new TimeStampController());
        var games = new SavedGamesProvider(store, clock, new(store), static () => 0);
        // The correction of saved times depends on this subscription: UpdateTimeStamp raises the
        // event, and the provider then adjusts the games that it has stored.
        clock.OnTimestamp += games.TryApplyServerTimestamp;
        games.SavePassedLevel(1, "me");
        games.SavePassedLevel(2, "me");
        games.SavePassedLevel(-1, "me");
        // As long as the service has given no time, the games are kept but not offered for
        // sending.
        Assert.Empty(games.GetGameResultsToSendPerUser());

        // Clock of the device one hour slow. It was corrected after these games.
        var now = Optimize.Now;
        clock.UpdateTimeStamp(now + 3600);
        games.SavePassedLevel(3, "me");
        // A new provider reads the same store, which shows that the corrected times were saved and
        // not just held in memory.
        games = new(store, clock, new(store), static () => 0);
        var waiting = games.GetGameResultsToSendPerUser()["me"];
        // The score of -1 is left out. The others were saved at the same moment, but their times
        // are one second apart: 3600, 3601 and 3602 after the uncorrected time.
        Assert.Equal(
            [(1, now + 3600), (2, now + 3601), (3, now + 3602)],
            waiting.Select(game => (game.Result!.GameInfo!.Score, game.Result.GameInfo.Time))
        );

        // Pending games are not offered again. A failure returns the three games to the waiting
        // ones, and the success of the first then leaves 3 - 1 = 2.
        games.AppToPending(waiting);
        Assert.Empty(games.GetGameResultsToSendPerUser());
        games.RemoveFromPending(success: false, waiting);
        games.RemoveFromPending(success: true, [waiting[0]]);
        Assert.Equal(2, games.GetGameResultsToSendPerUser()["me"].Count);
    }

    /// <summary>Uses a real clock instead of the test's clock.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(-5)]
    public void The_offset_of_the_time_zone_is_exact(int hours)
    {
        using var world = new World(new() { Window = new("test", Offscreen: true) });
        // A zone made from an offset alone has no daylight saving time, so the result depends
        // neither on the date nor on the computer.
        world.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(hours), "here", "here");
        Assert.Equal(hours, Optimize.GetTimeZoneOffset.TotalHours);
    }

    /// <summary>
    /// Names are put in lower case, a missing value becomes an empty one, and a part without a name
    /// is dropped. A link with an unlisted name, another scheme or no scheme gives null.
    /// </summary>
    [Theory]
    [InlineData("KivoChess://TOURNAMENTS?Id=5&a&=b&c=", "kivochess://tournaments?id=5&a=&c=")]
    [InlineData("kivochess://universal", "kivochess://universal")]
    [InlineData("kivochess://awards", null)]
    [InlineData("https://tournaments", null)]
    [InlineData("tournaments", null)]
    public void Only_links_to_tournaments_are_read(string text, string? link) =>
        Assert.Equal(link, BaseDeepLink.ParseDeepLink(text, ["tournaments", "universal"])?.ToString());
}
