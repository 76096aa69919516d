/*
 * Checks when the player's row moves in a leaderboard, when it has to stay still, and how few rows
 * a long table needs. Most tests change the rank through a finished round or a response of the
 * service and then look for a LeaderboardView whose Animating is set, or for a scroll offset that
 * has not changed. One test fills a table by hand, without the service, to control all thousand
 * entries. OpenLeaderboard returns with the tutorial still above the table, so its callers first
 * go back.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.Tournaments.Tests;

/// <summary>The animation that moves the player's row to a better rank.</summary>
public sealed class LeaderboardViewTests
{
    [Fact]
    public void A_won_match_moves_the_players_row_to_its_new_place()
    {
        using var player = OpenLeaderboard("2026-03-17 12:00");
        var run = player.Run;
        // The first step back closes the tutorial, the second one the leaderboard. The match has
        // to start from the menu.
        run.Back();
        run.Seconds(2);
        run.Back();
        run.Seconds(1);
        var before = CupPlayer.Tournament!.GetPlayerRank(0);

        var match = new MatchPlayer(run);
        match.StartFrom(DailyPlayer.MateInOne, won: 2, difficulty: DifficultyType.Expert);
        run.Until(() => match.MayMove);
        match.Move();
        run.Until(run.Shown<WinScreenView>);
        run.Until(run.Shown<TournamentsWidgetController>);
        // The six pictures are taken 0.45 seconds apart, from 0 to 2.25 seconds after the panel
        // appears, and so show stages of the movement.
        for (var i = 1; i <= 6; i++)
        {
            run.ComparePicture($"climb-{i}");
            run.Seconds(0.45);
        }
        // The rank counts as seen once the panel has shown it, so equal values mark the end of the
        // movement. Before that, the seen rank is still the old one.
        run.Until(() =>
            run.World.First<TournamentsWidgetController>() is not null
            && CupPlayer.Tournament!.Data.Progress.SeenPlayerRanks[0] == CupPlayer.Tournament.GetPlayerRank(0)
        );
        Assert.True(CupPlayer.Tournament!.GetPlayerRank(0) < before);
        run.Seconds(1);
        run.ComparePicture("climb-end");

        var bar = run
            .World.All<LeaderboardPlayerEntryView>()
            .Single(static row => row.Entry.Player.IsPlayer)
            .Node.Find("Bar")!
            .Get<Visual>()!;
        // The colour is read before the switch to dark, from the same Visual that is read again
        // afterwards. The row must therefore change while it is shown, not just when it is created
        // again.
        var byDay = bar.Color;
        run.ChangeSystemSettings(dark: true);
        Assert.NotEqual(byDay, bar.Color);

        run.Tap("SeeAll");
        run.Seconds(2);
        run.Back();
        run.Seconds(2);
        Assert.True(run.Shown<TournamentsWidgetController>());
    }

    [Fact]
    public void The_leaderboard_does_not_scroll_while_the_player_reads_it()
    {
        using var player = OpenLeaderboard("2026-03-18 08:00");
        var run = player.Run;
        run.Back(); // closes the tutorial
        run.Seconds(3);
        var list = run
            .World.All<LeaderboardView>()
            .First(static table => table.Node.ActiveInTree)
            .Node.AllBelow<RowList>()
            .First()
            .Area;
        run.Drag(list.Box, new System.Numerics.Vector2(0, 400), seconds: 1);
        // The list may still glide after the drag, so the offset is read only when it has come to
        // rest.
        run.Seconds(3);
        var (reads, place) = (list.ScrollOffset, CupPlayer.Tournament!.GetPlayerRank(0));

        // Three events must leave the offset alone: a return from the background, a round without
        // points, and a rank that changes because others have won points.
        run.RunInBackground(5);
        run.Seconds(3);
        Assert.Equal(reads, list.ScrollOffset);
        player.FinishRound(0);
        Assert.Equal(reads, list.ScrollOffset);
        run.World.Clock.Local = run.World.Clock.Local.AddHours(12); // the other players have won points meanwhile
        // Without this wait the last comparison could pass before the new ranks have arrived.
        run.Until(() => CupPlayer.Tournament.GetPlayerRank(0) != place);
        run.Seconds(5);
        Assert.Equal(reads, list.ScrollOffset);

        // The opposite case: with the player's row in the middle of the list, a gain of 300 points
        // has to start the animation. This shows that the list did not stay still merely because
        // nothing can move it.
        list.Node.Get<RowList>()!.ScrollTo(CupPlayer.Tournament.GetPlayerRank(0), 0.5f);
        player.FinishRound(300);
        run.Until(() => run.World.All<LeaderboardView>().Any(static table => table.Animating));
    }

    /// <summary>
    /// The screen cannot rotate while the row moves. Behind another window the animation would never end.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_players_row_does_not_move_while_another_window_covers_it(bool comesBack)
    {
        using var player = new CupPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        // Three rounds complete the trial and the fourth is the first that counts, so the player
        // has 150 points on the leaderboard.
        for (var i = 0; i < 4; i++)
            player.FinishRound(150);
        run.Back();
        run.Seconds(1);
        CupPlayer.Tournament!.MarkLeaderboardsVisited();
        CupPlayer.Tournament.OnLeaderboardVisited(0);
        // The old rank is marked as seen and the service is stopped before the match, so the win
        // cannot move the row until the test lets a response through.
        player.StopService();
        var match = new MatchPlayer(run);
        match.StartFrom(DailyPlayer.MateInOne, won: 2, difficulty: DifficultyType.Expert);
        run.Until(() => match.MayMove);
        match.Move();
        run.Until(() => run.CanTap("Content/Next"));
        run.Tap("Content/Next");
        run.Seconds(1);
        player.StartService();
        // The request is sent from here because the window that covers the result is already open.
        // The response then arrives while the row is hidden.
        CupPlayer.Controller.BackendController.TrySendRequestToServer(RequestReason.click);
        run.Until(() => !CupPlayer.Tournament.WaitingForUpdate);
        run.Frames(1);
        // If the player comes back, the postponed movement has to start. Otherwise a new game
        // replaces the result, and the lock on rotation must not remain.
        if (comesBack)
        {
            run.Back();
            run.Until(() => run.World.All<LeaderboardView>().Any(static table => table.Animating));
            return;
        }
        run.Tap("Levels/Easy");
        run.Tap("Sheet/Play");
        run.Until(() => !run.Shown<WinScreenView>());
        Assert.True(run.World.Screen.RotationAllowed);
    }

    [Fact]
    public void Only_the_visible_rows_of_a_thousand_players_are_created()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        var table = run.World.Assets.Load<LeaderboardView>("widgets/tournaments/board").Copy(GetWindows(run));
        table.Box.FillParent();
        // Places count from zero: entry i has place i and 100,000 - i points. The player is entry
        // 4, with 99,996 points.
        LeaderboardData board = LeaderboardData.Create(
            LeaderboardType.total_score,
            Enumerable
                .Range(0, 1000)
                .Select(i => new TournamentLeaderboardResponse
                {
                    Name = $"Player {i}",
                    TotalScore = 100_000 - i,
                    TotalScoreTime = 1,
                    IsPlayer = i == 4,
                })
        );
        table.Prepare(new(10, -1, 4, -1), board, null);
        // The count covers active rows, 10 to 20 of the thousand entries.
        Assert.InRange(table.Node.AllBelow<LeaderboardPlayerEntryView>().Count(row => row.Node.ActiveInTree), 10, 20);
        table.Play();
        run.Seconds(0.5 + 1.02);
        Assert.Equal(4, Player().Entry.Place);
        run.Seconds(2);
        var rows = table
            .Node.AllBelow<LeaderboardPlayerEntryView>()
            .Where(row => row.Node.ActiveInTree)
            .OrderBy(row => row.Entry.Place)
            .ToArray();
        Assert.InRange(rows.Length, 10, 30);
        // Place and score must come from the same entry. A row that was used again but kept an old
        // value would break the equation: place 7, for example, requires 99,993 points.
        Assert.Equal(rows.Select(row => 100_000 - row.Entry.Place), rows.Select(row => row.Entry.Score));
        table.ScrollToPlayer(999, pauseAtPlayer: false);
        run.Seconds(1.5);
        // Inactive rows are counted here too. After a jump to the last place the table may hold at
        // most 40 rows, which is possible only if rows are used again instead of being added for
        // each entry passed.
        Assert.InRange(table.Node.AllBelow<LeaderboardPlayerEntryView>().Count(), 10, 40);

        LeaderboardPlayerEntryView Player() =>
            table
                .Node.AllBelow<LeaderboardPlayerEntryView>()
                .Single(row => row.Node.ActiveInTree && row.Entry.Player.IsPlayer);
    }

    [Fact]
    public void The_players_row_moves_only_after_the_tutorial_is_closed()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        for (var i = 0; i < 3; i++)
            player.FinishRound(150);
        run.Back();
        run.Seconds(1);
        run.Tap("Sheet/Tournament");
        run.Until(run.Shown<TournamentsTutorialPopUpVc>);
        // If the row moved behind the tutorial, it would do so in these three seconds, and the
        // wait at the end would find no animation.
        run.Seconds(3);
        run.Back();
        run.Until(() => run.World.All<LeaderboardView>().Any(static table => table.Animating));
    }

    private static Node GetWindows(TestRun run) => run.World.First<WindowsManager>()!.Node;

    /// <summary>Starts a game in which the player has joined and opens the leaderboard for the first time.</summary>
    private static CupPlayer OpenLeaderboard(string now)
    {
        // The caller owns the returned player and has to dispose it. A tutorial covers the
        // leaderboard at this point, because it was opened for the first time.
        var player = new CupPlayer(now: now);
        player.JoinLeaderboard();
        player.Run.Tap("Sheet/Tournament");
        player.Run.Seconds(1);
        return player;
    }
}
