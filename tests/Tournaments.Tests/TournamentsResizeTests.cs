/*
 * Resizes the window on the tournament's screens and checks that their buttons, the player's row
 * and the particles stay where they belong. One run goes from the sheet through the card, the page
 * and the popup after the trial to a leaderboard whose row is moving. The order matters, because
 * the rounds played on the way decide which screen appears and where the row stands.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.Tournaments.Tests;

/// <summary>The tournament's screens fill the window while it is resized, even while the player's row moves.</summary>
public sealed class TournamentsResizeTests
{
    [Fact]
    public void The_players_row_reaches_its_place_while_the_window_is_resized()
    {
        using var player = new CupPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        run.Resize(1920, 1080);
        run.Tap("Sheet/Tournament");
        run.PullUntil(() => run.CanTap("Card/Button"));
        run.Seconds(0.5);
        run.PullThroughAllSizes("Card/Button");
        run.Back();
        run.Seconds(1);
        run.PullThroughAllSizes("Page/Back", "Page/Help", "Page/Play");
        run.Back();
        run.Seconds(1);
        // Three rounds use up the trial, and their low scores do not count towards the place in
        // the leaderboard.
        for (var i = 0; i < 3; i++)
            player.FinishRound(1);
        run.PullThroughAllSizes("Card/Button"); // the popup for joining the leaderboard
        run.Back();
        run.Seconds(1);
        for (var i = 0; i < 3; i++)
            player.FinishRound(300); // leads near the top, where a row cannot be in the middle of the list
        run.Tap("Sheet/Tournament");
        run.Seconds(2);
        run.PullThroughAllSizes("Page/Back", "Page/Help", "Page/Play");
        SeePlayer();

        var table = run.World.All<LeaderboardView>().First(static table => table.Node.ActiveInTree);
        ((TournamentsAppStateSender)CupPlayer.Controller.Data.AppStateSender).LevelCompleted(310);
        // Waits for the start of the movement first. Otherwise the next condition could already be
        // true before the row has moved at all.
        run.Until(() => table.Animating);
        run.PullUntil(() => !table.Animating);
        var stars = run.World.All<Particles>().Single(static particles => particles.Playing);
        foreach (var size in (Vector2[])[new(820, 1100), new(1366, 768)])
        {
            run.Resize(size.X, size.Y);
            run.Frames(3);
            // The effect must still be running after the resize, or the comparison of positions
            // would say nothing about a live effect.
            Assert.True(stars.Playing);
            var row = GetPlayersRow().Box;
            // Both points are in world coordinates. The particles have to follow the row to its
            // new centre within 0.01.
            Assert.Equal(0, Vector2.Distance(stars.Node.ToWorld.Translation, Center(row)), 0.01f);
        }
        run.Until(() => !stars.Playing);
        run.PullThroughAllSizes("Page/Back", "Page/Help", "Page/Play");
        SeePlayer();

        static Vector2 Center(Box row) => Vector2.Transform(row.Rect.Center, row.ToWorld);

        // Looked up anew at each call, as the row may be another object after a resize. Single
        // also fails if the player is shown twice or not at all.
        LeaderboardPlayerEntryView GetPlayersRow() =>
            run
                .World.All<LeaderboardPlayerEntryView>()
                .Single(static row => row.Node.ActiveInTree && row.Entry.Player.IsPlayer);

        void SeePlayer()
        {
            var row = GetPlayersRow();
            var list = run.World.All<RowList>().Single(list => list.ActiveRows.Any(shown => shown.Row == row)).Box;
            Assert.Equal(CupPlayer.Tournament!.GetPlayerRank(0), row.Entry.Place);
            // The row's centre goes from world coordinates into the list's own, where Rect is
            // measured. A row that is cut at the edge passes as long as its centre is inside.
            Assert.True(list.Rect.Contains(list.ToLocal(new(Center(row.Box), 0))));
        }
    }
}
