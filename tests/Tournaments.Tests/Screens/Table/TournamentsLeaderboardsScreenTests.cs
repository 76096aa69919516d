/*
 * Checks the leaderboard's screen under awkward conditions: no network, a service without a
 * leaderboard, double taps and a change of language while it is open. Each test starts its own
 * game with a CupPlayer, reaches the screen through the menu's tournament button and then checks
 * what is shown, what was saved or how many requests were sent.
 */
using KivoChess.Content;
using KivoChess.Ui;

namespace KivoChess.Tournaments.Tests;

public sealed class TournamentsLeaderboardsScreenTests
{
    [Fact]
    public void Without_a_network_the_leaderboard_says_so_and_points_are_saved()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        player.JoinLeaderboard();
        // The local score is compared because it must grow at once, without an answer of the
        // service.
        var points = CupPlayer.Tournament!.LocalTotalScore;
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        player.StopService();
        run.SetOnline(false);
        player.FinishRound(200);
        Assert.Equal(points + 200, CupPlayer.Tournament.LocalTotalScore);
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.ComparePicture("no-network");
        run.Back();
        run.Seconds(2);
        Assert.False(run.Shown<TournamentsLeaderboardsScreenController>());
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1.5);
        // The tournament is read again after the restart, so the 200 points can only come from
        // what the game has saved.
        Assert.Equal(points + 200, CupPlayer.Tournament!.LocalTotalScore);
    }

    [Fact]
    public void One_tap_sends_one_request_if_there_is_no_leaderboard_yet()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        player.FinishRound(150);
        player.StopService();
        // The answer says that no trial games are left but contains no leaderboard, so the game
        // has nothing to open.
        using var server = new NastyServer(new Uri(ServiceList.Host).Port)
        {
            Otherwise = new(
                Body: """{"tournament":{"uuid":"cup-116","games_left":0}}"""u8.ToArray(),
                Headers: $"Content-Type: application/json\r\nX-Kivo-Time: {Optimize.Now}\r\nX-Kivo-State: cup-116\r\n"
            ),
        };
        player.FinishRound(150);
        run.Back();
        run.Seconds(1);
        // The rounds have sent requests of their own. They are removed, so that the count below
        // belongs to the tap alone.
        server.Asked.Clear();
        run.Tap("Sheet/Tournament");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        Assert.Equal(1, server.Count("/tournaments/2.0"));
    }

    [Fact]
    public void Double_taps_open_and_close_the_leaderboard_once()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        player.JoinLeaderboard();
        run.TapTwice("Sheet/Tournament");
        run.Seconds(1);
        Assert.True(run.Shown<TournamentsTutorialPopUpVc>());
        run.BackTwice();
        run.Seconds(1);
        // The double step back may close just the tutorial or the leaderboard as well. Both are
        // accepted, and the test goes on with an open leaderboard.
        if (!run.Shown<TournamentsLeaderboardsScreenController>())
            run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.ChangeSystemSettings(language: "de", dark: true);
        run.Seconds(1);
        // Arabic is written from right to left, so the open screen has to turn its layout around,
        // not just replace its texts.
        run.ChangeSystemSettings(language: "ar");
        run.Seconds(1);
        run.ComparePicture("suddenly-arabic");
        run.BackTwice();
        run.Seconds(1);
        run.Until(() => run.CanTap("Sheet/Tournament"));
        run.TapTwice("Sheet/Tournament");
        run.Seconds(1);
        Assert.True(run.Shown<TournamentsLeaderboardsScreenController>());
    }
}
