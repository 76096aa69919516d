/*
 * Shows the two tooltips of the game and checks their size, their place and how they go away. The
 * tests for size and place open the reminder directly with ShowAnimated, wait half a second for it
 * to appear and close it with the back key before the next one. The last test lets the game itself
 * show the reminder and plays on while it is open.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>
/// Tests the two tooltips of the game screen: about a king in check, and about the button for the board aids.
/// </summary>
public sealed class GameScreenTooltipTests
{
    /// <summary>
    /// The bishop on c5 gives check to the white king on g1. The pawn on a2 cannot help, so
    /// touching it calls up the tooltip about the king.
    /// </summary>
    private const string Check = "r4rk1/pp1b1ppp/2p2n2/2b5/4P3/8/PPP4P/RNB2RK1 w - - 0 1";

    private static HintsReminderTooltip Reminder =>
        MatchPlayer
            .Service<GameScreenTooltipsManager>()
            .Node.Find("HintsReminderTooltip")!
            .Get<HintsReminderTooltip>()!;

    [Fact]
    public void The_reminder_fits_beside_its_button_in_every_language()
    {
        using var run = MatchPlayer.Start();
        new MatchPlayer(run).StartFrom(Check);
        foreach (var language in new[] { "en", "de", "es", "fr", "pt", "ru" })
        {
            run.ChangeSystemSettings(language);
            Reminder.ShowAnimated();
            run.Seconds(0.5);
            var body = run.Find<Box>("HintsReminderTooltip/Arrow/Body");
            // Takes the middle of the upper edge of the body into pixels. It must stay below the
            // upper edge of the screen, where a long translation would push it out.
            var top = run.World.Camera.ToPixels(new(Vector2.Transform(new(0, body.Rect.Top), body.ToWorld), 0)).Y;
            Assert.True(
                top < run.World.Screen.Pixels.Y,
                $"The edge of the screen cuts off '{run.Find<Label>("HintsReminderTooltip/Arrow/Body/Text").Text}'"
            );
            run.Back();
            run.Seconds(0.5);
        }
    }

    [Fact]
    public void The_reminder_has_two_lines_on_a_large_screen_in_every_language()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        new MatchPlayer(run).StartFrom(Check);
        foreach (var language in new[] { "en", "de", "es", "fr", "pt", "ru", "ar" })
        {
            run.ChangeSystemSettings(language);
            // The rotation follows each pass, so every language is seen before and after a turn,
            // and the next one starts after an even number of turns.
            for (var turns = 0; turns < 2; turns++, run.Rotate())
            {
                Reminder.ShowAnimated();
                run.Seconds(0.5);
                var text = run.Find<Label>("HintsReminderTooltip/Arrow/Body/Text");
                Assert.Equal(2, text.Lines.Count);
                run.Back();
                run.Seconds(0.5);
            }
        }
    }

    [Fact]
    public void Tooltips_stay_on_their_targets_after_a_tablet_was_rotated()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        var player = new MatchPlayer(run);
        player.StartFrom(Check);
        player.Touch(ChessSquare.A2);
        run.Seconds(0.5);
        // The board keeps its place in the world when the tablet turns, so this target holds for
        // all passes. 0.157 reaches just past the edge of the square, which lies 0.125 above its
        // centre.
        var target = BoardPlaces.Centre(ChessSquare.G1) + new Vector3(0, 0.157f, 0);
        for (var turns = 0; turns < 3; turns++, run.Rotate(), run.Seconds(0.5))
            AssertAt(target, "CheckKingTooltip/Arrow");
        run.Back();
        run.Seconds(0.5);

        Reminder.ShowAnimated();
        run.Seconds(0.5);
        for (var turns = 0; turns < 3; turns++, run.Rotate(), run.Seconds(0.5))
            AssertAt(run.Find<Node>("SetUp/ReminderEnd").WorldPosition, "HintsReminderTooltip/Arrow");

        void AssertAt(Vector3 place, string arrow) =>
            Assert.Equal(0, (run.Find<Node>(arrow).WorldPosition - place).Length(), 3);
    }

    /// <summary>Tests a reminder at the start of a game, and another one after the opponent has given check.</summary>
    [Fact]
    public void The_next_move_closes_a_reminder_of_the_board_aids()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        // The services exist once the menu is there. The count of finished matches is set before
        // the game starts, so that the game begins with it.
        MatchPlayer.Service<GameProfileManager>().TotalFinishedLevels = 1;
        var player = new MatchPlayer(run);
        player.StartFrom(
            "k7/p6q/P2p3r/7b/8/8/8/1R2K2R w - - 0 1",
            moves:
            [
                .. new[] { "h1h5", "d6d5", "h5h6", "d5d4", "h6h7", "d4d3" }.Select(move => new SerializedMove(
                    new(ChessSquare.Parse(move.AsSpan(0, 2)), ChessSquare.Parse(move.AsSpan(2))),
                    ChessPieceType.Queen
                )),
            ]
        );
        run.Until(() => run.Shown<HintsReminderTooltip>());
        player.Touch(ChessSquare.H7);
        // The touch reaches the board although the reminder is open; the move to g7 then closes
        // it.
        Assert.Equal(ChessSquare.H7, player.Board.SelectedPiece);
        player.Touch(ChessSquare.G7);
        run.Until(() => !run.Shown<HintsReminderTooltip>());
        player.Confirm();
        // The forced reply has given check, and a second reminder appears. The king can still be
        // selected beneath it.
        run.Until(() => player.MayMove && player.Game.KingIsChecked && run.Shown<HintsReminderTooltip>());
        player.Touch(ChessSquare.E1);
        Assert.Equal(ChessSquare.E1, player.Board.SelectedPiece);
    }
}
