/*
 * Moves a running game past the end of its tournament and checks where the result appears and what
 * is still open afterwards. A CupPlayer starts the game shortly before the end and joins the
 * leaderboard, and the test then sets the world's clock forward, which is what ends the
 * tournament. The game reacts only while time runs, so each jump is followed by Until, Seconds or
 * a helper that waits. CupPlayer.Tournament is read again after the jump, because by then it can
 * be the next tournament, cup-117.
 */
using KivoChess.Content;
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.Tournaments.Tests;

/// <summary>The popups that show the result of a tournament after its end.</summary>
public sealed class FinishPopUpsTests
{
    [Fact]
    public void The_leaderboard_above_a_result_closes_with_the_finish_popup()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        player.JoinLeaderboard();
        run.Tap("Sheet/Daily");
        player.WinDailyChallenge();
        run.Seconds(5);
        // The leaderboard is opened and closed once while the tournament still runs, to show that
        // the panel below the result survives this. The second tap leaves it open, so that the end
        // comes while it lies above the result.
        run.Tap("SeeAll");
        run.Seconds(2);
        run.Back();
        run.Seconds(2);
        Assert.True(run.Shown<TournamentsWidgetController>());
        run.Tap("SeeAll");
        run.Seconds(2);
        run.World.Clock.Local = CupPlayer.AfterEnd;
        player.WaitForFinishPopUp();
        run.Seconds(1);
        run.ComparePicture("ended-over-result");
        // A single step back has to close both the popup and the leaderboard below it. With the
        // leaderboard still open, ReturnToMenu could not reach the button of the result.
        run.Back();
        run.Seconds(2);
        Assert.False(run.Shown<TournamentsLeaderboardsModalScreenController>());
        Assert.Equal("cup-117", CupPlayer.Tournament?.Id);
        ReturnToMenu(run);
    }

    [Fact]
    public void The_open_leaderboard_shows_the_final_place_and_closes_with_the_finish_popup()
    {
        using var player = new CupPlayer(now: "2026-03-22 08:00");
        var run = player.Run;
        player.JoinLeaderboard();
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back(); // closes the tutorial
        run.Seconds(1);
        run.World.Clock.Local = CupPlayer.AfterEnd;
        // The pattern also covers null, so the wait simply goes on while there is no tournament.
        run.Until(() => CupPlayer.Tournament is { IsFinished: true });
        // Responses of the service also correct the tournament's clock, here while the tournament ends.
        for (var i = 0; i < 8; i++)
        {
            // Eight corrections, a quarter of a second apart, cover two seconds, so they fall into
            // the time in which the game prepares the result.
            CupPlayer.Controller.TimeStampController.UpdateTimeStamp(Optimize.Now);
            run.Seconds(0.25);
        }
        player.WaitForFinishPopUp();
        // The other players have won points since the leaderboard was opened.
        Assert.Equal(
            CupPlayer.Tournament!.GetPlayerRank(0),
            run.World.All<LeaderboardPlayerEntryView>()
                .First(static row => row.Node.ActiveInTree && row.Entry.Player.IsPlayer)
                .Entry.Place
        );
        // The comparison above is made while the popup is open, because the step back below closes
        // the leaderboard and its rows with it.
        run.Seconds(1);
        run.Back();
        run.Seconds(2);
        Assert.False(run.Shown<TournamentsLeaderboardsScreenController>());
        Assert.Equal("cup-117", CupPlayer.Tournament?.Id);
    }

    [Fact]
    public void If_the_leaderboard_is_closed_as_the_tournament_ends_the_menu_shows_the_result()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        player.JoinLeaderboard();
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back(); // closes the tutorial
        run.Seconds(1);
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.Until(() => CupPlayer.Tournament is { IsFinished: true });
        // The leaderboard is left after the tournament has finished but without waiting for a
        // popup above it. The result must not get lost with the screen: it has to come up by
        // itself, with no further tap.
        run.Back();
        run.Until(run.Shown<TournamentsNextTimePopUpVc>);
        Assert.False(run.Shown<TournamentsLeaderboardsScreenController>());
    }

    [Fact]
    public void The_result_of_a_tournament_opens_when_the_service_is_available_again()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        player.JoinLeaderboard();
        // The service stops before the clock moves, so the game cannot fetch the result and the
        // tap ends in a plain message. After that message is closed and the service runs again,
        // the same tap has to lead to the result.
        player.StopService();
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.Seconds(2);
        run.Tap("Sheet/Tournament");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        run.ComparePicture("end-unknown");
        run.Tap("Card/Button1");
        run.Seconds(1);
        player.StartService();
        run.Tap("Sheet/Tournament");
        player.WaitForFinishPopUp();
        run.Seconds(1);
        run.Back();
        run.Seconds(2);
        Assert.Equal("cup-117", CupPlayer.Tournament?.Id);
        // The next tournament alone would not prove that the popup is gone. A button of the menu
        // that can be tapped does.
        Assert.True(run.CanTap("Sheet/NewGame"));
    }

    [Fact]
    public void One_tap_sends_one_request_if_the_service_has_no_result_yet()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        player.JoinLeaderboard();
        player.StopService();
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.Seconds(2);
        // StopService has to come first, because this server takes over the port of the service.
        // Its answer names the old tournament and holds no result, while the time in the header
        // follows the game's clock, which is already past the end.
        using var server = new NastyServer(new Uri(ServiceList.Host).Port)
        {
            Otherwise = new(
                Body: """{"tournament":{"uuid":"cup-116"}}"""u8.ToArray(),
                Headers: $"Content-Type: application/json\r\nX-Kivo-Time: {Optimize.Now}\r\n"
            ),
        };
        run.Tap("Sheet/Tournament");
        run.Until(() => run.Shown<KivoPopupView>());
        // The extra second gives a repeated request time to arrive. Without it the count could be
        // 1 just because the second request was still on its way.
        run.Seconds(1);
        Assert.Equal(1, server.Count("/tournaments/2.0"));
    }

    /// <summary>
    /// On a new day, the game first shows the saved tournament, because the service has not responded yet.
    /// </summary>
    [Fact]
    public void After_the_computer_has_slept_the_first_tap_opens_the_result_of_the_tournament()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:40");
        var run = player.Run;
        player.JoinLeaderboard();
        // No time runs between the jump to the next morning and the tap, so the tap meets a game
        // that has not yet dealt with the new day.
        run.World.Clock.Local = new(2026, 3, 23, 8, 0, 0);
        run.Tap("Sheet/Tournament");
        run.Until(run.Shown<TournamentsNextTimePopUpVc>);
    }

    /// <summary>
    /// The first tournament gives no medal, and its end is not shown any more. The medal of the second one is shown
    /// without its picture.
    /// </summary>
    [Fact]
    public void If_two_tournaments_end_during_one_game_the_menu_shows_the_medal_of_the_second()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:30");
        var run = player.Run;
        player.JoinLeaderboard();
        run.Tap("Sheet/Daily");
        // The first end has to fall into a running game, so the clock may move only after the
        // scene has changed.
        run.Until(() => run.Scene == "Game");
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.Until(() => CupPlayer.Tournament is { IsFinished: true });
        // This time lies in the second tournament. Twenty rounds of 250 points make 5,000 points
        // there, which earn the medal, and a week after the first end the second one is over too.
        run.World.Clock.Local = new(2026, 3, 24, 12, 0, 0);
        for (var i = 0; i < 20; i++)
            player.FinishRound(250);
        run.World.Clock.Local = CupPlayer.AfterEnd.AddDays(7);
        player.FinishRound(0);
        player.WinDailyChallenge();
        ReturnToMenu(run);
        run.Until(run.Shown<TournamentsFinishedWithAward>);
        run.Seconds(1);
        run.ComparePicture("medal-of-a-later-week");
        // The medal belongs to cup-117, which is still the current tournament while its popup is
        // open, although the clock is already past its end.
        Assert.Equal("cup-117", CupPlayer.Tournament?.Id);
    }

    /// <summary>
    /// Goes from the result of the daily challenge to the menu, through the calendar and its tutorial.
    /// </summary>
    private static void ReturnToMenu(TestRun run)
    {
        // The result of the daily challenge must be on the screen with nothing above it. The first
        // step back closes the tutorial and the second one the calendar; the second between them
        // lets the tutorial disappear, so that the next step reaches the calendar.
        run.Tap("Safe/Continue");
        run.Until(run.Shown<DailyChallengeTutorialWindow>);
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        run.Back();
        run.Until(run.Shown<MainMenuWindowView>);
    }
}
