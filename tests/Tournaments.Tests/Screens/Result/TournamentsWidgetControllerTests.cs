/*
 * Plays matches to their end and checks the tournament's panel below the result: its retry button,
 * the place it shows, its text and when it appears. Three tests begin with
 * StartDailyChallengeOffline, so that the win is not confirmed at once, and start the service
 * later to choose the moment at which the response arrives. The others deal with a tournament that
 * ends behind the result, and with the layout on a tablet. GetShownPlace reads the place from the
 * visible row, which is then compared with the rank that the tournament itself reports.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.Tournaments.Tests;

/// <summary>The tournament's panel below a result.</summary>
public sealed class TournamentsWidgetControllerTests
{
    /// <summary>
    /// With true the player taps the retry button once the service is back; with false nothing is
    /// tapped and the game has to ask again by itself after some minutes.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_panel_below_a_result_offers_to_retry_a_failed_request(bool asks)
    {
        using var player = new CupPlayer();
        var run = player.Run;
        StartDailyChallengeOffline(player);
        // Both values are taken before the win, so the later checks show a real change: more
        // points, and a smaller number for the place, because a smaller rank is better.
        var (points, place) = (CupPlayer.Tournament!.TotalScore, CupPlayer.Tournament.GetPlayerRank(0));
        player.WinDailyChallenge();
        run.Until(() => run.CanTap("Offline/Retry"));
        // This first retry has to fail, because the service is still stopped. The button
        // disappears during the request and comes back after the failure.
        run.Tap("Offline/Retry");
        run.Seconds(1);
        Assert.False(run.CanTap("Offline/Retry"));
        run.Until(() => run.CanTap("Offline/Retry"));
        player.StartService();
        if (asks)
            run.Tap("Offline/Retry");
        else
            player.SkipMinutes();
        run.Until(() => CupPlayer.Tournament.TotalScore > points);
        // The points arrive before the row has finished moving, so the button, the picture and the
        // shown place are checked a little later.
        run.Seconds(3);
        Assert.False(run.CanTap("Offline/Retry"));
        run.ComparePicture("asked-again");
        Assert.True(CupPlayer.Tournament.GetPlayerRank(0) < place);
        Assert.Equal(CupPlayer.Tournament.GetPlayerRank(0), GetShownPlace(run));
    }

    /// <summary>
    /// The leaderboard is opened before the player's row moves, and the response arrives after it is closed.
    /// </summary>
    [Fact]
    public void A_result_shows_the_players_place_after_the_leaderboard_was_open()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        StartDailyChallengeOffline(player);
        MatchPlayer.ComeToBoard(run).Move();
        run.Until(() => run.CanTap("SeeAll"));
        run.Tap("SeeAll");
        run.Seconds(2);
        run.Back();
        run.Seconds(2);
        Assert.True(run.Shown<TournamentsWidgetController>());
        // The service starts only now, when the leaderboard is closed again, so the new rank
        // cannot have been shown there.
        player.StartService();
        player.SkipMinutes();
        run.Until(() => !CupPlayer.Tournament!.WaitingForUpdate);
        run.Seconds(3);
        Assert.Equal(CupPlayer.Tournament!.GetPlayerRank(0), GetShownPlace(run));
    }

    /// <summary>
    /// The result behind the leaderboard must not play this animation, because it would not be visible there.
    /// </summary>
    [Fact]
    public void The_leaderboard_animates_a_new_place_that_arrives_while_it_opens()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        StartDailyChallengeOffline(player);
        player.WinDailyChallenge();
        run.Until(() => run.CanTap("Offline/Retry"));
        // No time runs between the start of the service and the tap, so the response comes while
        // the leaderboard opens. The retry button before it shows that the first request has
        // already failed.
        player.StartService();
        run.Tap("SeeAll");
        run.Until(run.Shown<TournamentsLeaderboardsModalScreenController>);
        // The search stays below the leaderboard's own node. A search through the whole world
        // would also accept an animation in the panel behind it.
        run.Until(() =>
            run
                .World.First<TournamentsLeaderboardsModalScreenController>()!
                .Node.AllBelow<LeaderboardView>()
                .Any(static table => table.Animating)
        );
    }

    [Fact]
    public void The_text_below_a_result_stays_when_the_tournament_ends()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        run.Tap("Sheet/Daily");
        player.WinDailyChallenge();
        run.World.Clock.Local = CupPlayer.AfterEnd;
        // The player has finished one of three trial games, hence the expected "2 more games". The
        // wait makes sure that the next tournament is already the current one when the text is
        // read. Non-breaking spaces are replaced before the comparison.
        run.Until(() => CupPlayer.Tournament is { Id: "cup-117" });
        Assert.StartsWith(
            "2 more games",
            run.Find<Label>("Trial/Text").Text.Replace('\u00a0', ' '),
            StringComparison.Ordinal
        );
    }

    /// <summary>On a phone the tournament's panel appears only after the board was shown for a while.</summary>
    [Fact]
    public void If_the_tournament_ends_before_its_panel_appears_the_result_keeps_the_board()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        var match = new MatchPlayer(run);
        match.StartFrom(DailyPlayer.MateInOne, won: 2, difficulty: DifficultyType.Expert);
        match.Move();
        run.Until(run.Shown<WinScreenView>);
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.Until(() => CupPlayer.Tournament is { Id: "cup-117" });
        // The panel gets five seconds in which it could still appear; a check directly after the
        // end would pass too early.
        run.Seconds(5);
        Assert.False(run.Shown<TournamentsWidgetController>());
    }

    [Fact]
    public void A_result_on_a_tablet_does_not_move_when_the_leaderboard_appears()
    {
        using var player = new CupPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        // Three rounds complete the trial, so the result below includes the leaderboard.
        for (var i = 0; i < 3; i++)
            player.FinishRound(150);
        run.Back();
        run.Seconds(1);
        var match = new MatchPlayer(run);
        match.StartFrom(DailyPlayer.MateInOne, won: 2, difficulty: DifficultyType.Expert);
        run.Until(() => match.MayMove);
        match.Move();
        run.Until(run.Shown<WinScreenView>);
        run.Seconds(2);
        // The positions are taken before the button can be tapped and compared exactly, without a
        // tolerance, so even a small shift of the button or the board fails.
        var before = Places();
        run.Until(() => run.CanTap("Next"));
        Assert.Equal(before, Places());

        (System.Numerics.Vector3, System.Numerics.Vector3) Places() =>
            (run.Find<Box>("Content/Next").WorldPosition, run.Find<Box>("Content/Preview").WorldPosition);
    }

    /// <summary>
    /// Single throws if there is no visible row of the player or more than one. The panel and an
    /// open leaderboard must therefore not both show that row when this is called.
    /// </summary>
    private static int GetShownPlace(TestRun run) =>
        run
            .World.All<LeaderboardPlayerEntryView>()
            .Single(static row => row.Node.ActiveInTree && row.Entry.Player.IsPlayer)
            .Entry.Place;

    /// <summary>
    /// Starts the daily challenge without a service. The player has joined the leaderboard and has seen the current
    /// rank.
    /// </summary>
    private static void StartDailyChallengeOffline(CupPlayer player)
    {
        // The order matters: the player joins while the service still runs, the current rank is
        // then marked as seen, and the service stops before the challenge starts. A rank that
        // changes later is therefore new to the player.
        player.JoinLeaderboard();
        CupPlayer.Tournament!.MarkLeaderboardsVisited();
        CupPlayer.Tournament.OnLeaderboardVisited(0);
        player.StopService();
        player.Run.Tap("Sheet/Daily");
    }
}
