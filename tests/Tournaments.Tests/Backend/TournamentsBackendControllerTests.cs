/*
 * Plays rounds through a CupPlayer whose service can be stopped and started, then checks the score
 * or the number of requests. For a broken response, the service is stopped and a NastyServer
 * answers on its port. That server must be disposed before the service starts again, because both
 * need the same port.
 */
using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

/// <summary>Requests to the service when the network or the service fails.</summary>
public sealed class TournamentsBackendControllerTests
{
    [Fact]
    public void An_offline_game_after_the_end_does_not_count_for_the_old_tournament()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        player.JoinLeaderboard();
        var points = CupPlayer.Tournament!.LocalTotalScore;
        // Without the service, the app can learn only from its own clock that the tournament is
        // over.
        player.StopService();
        player.Run.World.Clock.Local = CupPlayer.AfterEnd; // as if the device had slept meanwhile
        player.FinishRound(200);
        Assert.Equal(points, CupPlayer.Tournament.LocalTotalScore);
        Assert.True(
            player.Run.Find<Label>("Finished/Over") is { Node.ActiveInTree: true, Text: "The tournament is over" }
        );
        player.Run.ComparePicture("over");
    }

    [Fact]
    public void Games_played_without_a_network_count_when_it_is_available_again()
    {
        using var player = new CupPlayer(online: false);
        player.FinishRound(100);
        player.FinishRound(100);
        // The restart drops what was in memory, so the two games must come from the device.
        player.Restart();
        // A new player has three trial games, as the next test shows, and the two offline games
        // leave one.
        player.Run.Until(() => CupPlayer.Tournament is { CalibrationGamesLeft: 1 });
    }

    [Fact]
    public void A_tournament_that_could_not_be_loaded_at_first_is_requested_again()
    {
        using var player = new CupPlayer(online: false);
        player.StartService();
        // The app is not restarted here. It has to ask again by itself after some time.
        player.SkipMinutes();
        player.Run.Until(() => CupPlayer.Tournament is { CalibrationGamesLeft: 3 });
    }

    /// <summary>Networks with a login page return this page for every request, with the status of a success.</summary>
    [Fact]
    public void A_login_page_of_a_network_does_not_count_as_a_response()
    {
        using var player = new CupPlayer();
        player.JoinLeaderboard();
        var points = CupPlayer.Tournament!.TotalScore;
        player.StopService();
        using (
            new NastyServer(new Uri(ServiceList.Host).Port)
            {
                Otherwise = new(Body: "<html>Who are you?</html>"u8.ToArray(), Headers: "Content-Type: text/html\r\n"),
            }
        )
            player.FinishRound(100);
        player.StartService();
        player.SkipMinutes();
        // If the page were taken for a confirmation, the 100 points would be lost. If the game
        // were sent and counted twice, there would be 200.
        player.Run.Until(() => CupPlayer.Tournament.TotalScore == points + 100);
    }

    [Fact]
    public void After_an_invalid_response_the_next_request_comes_at_the_time_the_service_has_set()
    {
        using var player = new CupPlayer();
        player.JoinLeaderboard();
        // The error must be announced before it is logged.
        player.Run.ExpectError("The response cannot be read");
        player.StopService();
        // The body breaks off in the middle of the JSON, but the headers are valid and set the
        // next update 60 seconds ahead.
        using (
            var server = new NastyServer(new Uri(ServiceList.Host).Port)
            {
                Otherwise = new(
                    Body: """{"tournament":"""u8.ToArray(),
                    Headers: $"Content-Type: application/json\r\nX-Kivo-Time: {Optimize.Now}\r\nX-Kivo-Update-Time: {Optimize.Now + 60}\r\n"
                ),
            }
        )
        {
            player.FinishRound(100);
            Assert.Equal(1, Asked(server));
            // After 50 seconds the announced time has not come yet. After 70 seconds it has
            // passed, and exactly one more request is expected.
            player.Run.Seconds(50);
            Assert.Equal(1, Asked(server));
            player.Run.Seconds(20);
            Assert.Equal(2, Asked(server));
        }
        player.StartService();
        player.Run.Seconds(60);
        Assert.False(CupPlayer.Tournament!.WaitingForUpdate);

        // Counts only requests with a path that ends in "/2.0", because the space closes the path
        // in the request line. Other requests to this port are ignored.
        static int Asked(NastyServer server) =>
            server.Asked.Count(static request => request.Contains("/2.0 ", StringComparison.Ordinal));
    }
}
