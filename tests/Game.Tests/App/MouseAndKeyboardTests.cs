/*
 * Sends keys, clicks, drags and pointer movements to the app and checks the window on top, the
 * selected piece and the moves. A move has two steps: it is first made on the board and then
 * confirmed, and until then Escape, a right click or Undo takes it back. The tests let time pass
 * between inputs, because both the windows and the recognition of double clicks depend on it. The
 * local functions join an input with its wait or its check.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Plays the game in a window with a mouse and a keyboard.</summary>
public sealed class MouseAndKeyboardTests
{
    /// <summary>
    /// Seconds to wait before the next click, so that it is not taken for the second half of a
    /// double click.
    /// </summary>
    private const double DoubleClick = 0.5;

    [Fact]
    public void One_Escape_closes_one_window_or_ends_one_selection()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        var player = new MatchPlayer(run);
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        // Nothing is open above the menu, so Escape must leave it where it is.
        Escape("Menu", nameof(MainMenuWindowController));
        run.Tap("Safe/Settings");
        run.Tap("Help/About");
        run.Seconds(1);
        // The windows are stacked: the first Escape closes About and shows the settings again, the
        // second closes the settings.
        Escape("Menu", nameof(SettingsScreenVc));
        Escape("Menu", nameof(MainMenuWindowController));

        player.StartFromMenu();
        run.Until(() => player.MayMove);
        player.Touch(ChessSquare.E2);
        run.Tap("NavBar/Settings");
        run.Seconds(1);
        // The settings were opened with e2 selected. One Escape may only close the window and must
        // keep the selection; the next one ends the selection.
        Escape("Game", nameof(GameScreenVc), picked: ChessSquare.E2);
        Escape("Game", nameof(GameScreenVc));
        player.Move(new(ChessSquare.E2, ChessSquare.E4));
        run.Until(() => MatchPlayer.IsToConfirm);
        // Here one Escape takes back the unconfirmed move and its selection together, as no
        // selected piece is expected.
        Escape("Game", nameof(GameScreenVc));
        Assert.Empty(player.Game.MoveHistory);
        player.Move(new(ChessSquare.E2, ChessSquare.E4));
        player.Confirm();
        run.Until(() => player.Board.IsAiMoving);
        Escape("Game", nameof(GameScreenVc)); // while the opponent is thinking
        run.Until(() => player.MayMove);
        // The player's move and the reply are both there, so Escape did not interrupt the
        // opponent.
        Assert.Equal(2, player.Moves.Count);
        run.BackTwice();
        run.Until(() => run.Scene == "Menu");
        run.Tap("Sheet/NewGame");
        run.Seconds(0.5);
        Assert.True(run.Shown<ConfirmationPopup>());
        Escape("Menu", nameof(MainMenuWindowController));

        // Presses Escape once and compares the scene and the top window. The selected piece is
        // compared only in the scene Game, where null means that none may be selected.
        void Escape(string scene, string window, ChessSquare? picked = null)
        {
            run.Back();
            run.Seconds(0.6);
            Assert.Equal(
                (scene, window),
                (run.Scene, ProjectContext.Service<WindowsManager>().GetTop()!.GetType().Name)
            );
            if (scene == "Game")
                Assert.Equal(picked, player.Board.SelectedPiece);
        }
    }

    [Fact]
    public void A_second_Enter_does_not_reach_the_screen_behind_a_closing_message()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        run.Until(() => run.Scene == "Menu");
        SmallMessage.Open(run);
        run.Seconds(1);
        run.Press(Key.Enter);
        // After a tenth of a second the message is still closing. A second Enter that got through
        // would press something in the menu, and another window would be on top at the end.
        run.Seconds(0.1);
        run.Press(Key.Enter);
        run.Seconds(2);
        Assert.IsType<MainMenuWindowController>(ProjectContext.Service<WindowsManager>().GetTop());
    }

    [Theory]
    [InlineData("tablet")]
    [InlineData("phone")]
    public void A_piece_can_be_dragged_and_a_double_click_is_one_click(string device)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device));
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        run.Until(() => player.MayMove);

        // If both clicks counted, the second would end the selection, just as the single touch
        // below does.
        run.TapTwice(BoardPlaces.Centre(ChessSquare.E2));
        Assert.Equal(ChessSquare.E2, player.Board.SelectedPiece);
        run.Seconds(DoubleClick);
        player.Touch(ChessSquare.E2);
        Assert.Null(player.Board.SelectedPiece);
        run.Seconds(DoubleClick);

        // A pawn cannot go from e2 to e5, so no move is made, but the dragged piece stays
        // selected.
        Drag(ChessSquare.E2, ChessSquare.E5);
        Assert.Equal((ChessSquare.E2, 0), (player.Board.SelectedPiece, player.Game.MoveHistory.Count));
        Drag(ChessSquare.B1, ChessSquare.C3); // drags a piece that is not the selected one
        run.Until(() => MatchPlayer.IsToConfirm);
        // A right click cancels: here an unconfirmed move, further down a selection. The square h8
        // has no part in either, so the place of the click does not matter.
        run.RightClick(BoardPlaces.Centre(ChessSquare.H8));
        run.Until(() => player.MayMove);
        Assert.Empty(player.Game.MoveHistory);

        player.Touch(ChessSquare.E2);
        run.RightClick(BoardPlaces.Centre(ChessSquare.H8));
        Assert.Null(player.Board.SelectedPiece);
        run.Seconds(DoubleClick);

        player.Touch(ChessSquare.E2);
        run.TapTwice(BoardPlaces.Centre(ChessSquare.E4)); // the second click must not confirm the move
        run.Seconds(1);
        Assert.True(MatchPlayer.IsToConfirm);
        // A single later click on the target square does confirm. The count of 2 includes the
        // reply.
        player.Touch(ChessSquare.E4);
        run.Until(() => player.Moves.Count == 2 && player.MayMove);

        // Undo removes the player's move together with the reply, so the count goes from 2 to 0.
        run.Press(Key.Undo);
        run.Until(() => player.Moves.Count == 0 && player.MayMove);
        Drag(ChessSquare.D2, ChessSquare.D4);
        run.Until(() => MatchPlayer.IsToConfirm);
        // The same key before the confirmation takes back only the waiting move, to which there is
        // no reply yet.
        run.Press(Key.Undo);
        run.Until(() => player.Game.MoveHistory.Count == 0 && player.MayMove);
        run.Seconds(DoubleClick);
        Drag(ChessSquare.D2, ChessSquare.D4);
        run.Until(() => MatchPlayer.IsToConfirm);
        run.Press(Key.Enter);
        run.Until(() => player.Moves.Count == 2);

        void Drag(ChessSquare from, ChessSquare to) => run.Drag(BoardPlaces.Centre(from), BoardPlaces.Centre(to));
    }

    [Fact]
    public void The_pointer_is_a_hand_only_over_things_that_can_be_clicked_now()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        run.Until(() => player.MayMove);
        Expect("e2, NavBar/Back, NavBar/Settings");
        player.Touch(ChessSquare.E2);
        Assert.False(run.World.Input.IsOverClickable); // a lifted finger is not over any control
        // With e2 selected, e4 becomes a possible target. The opponent's pawn on e7 is missing
        // from each of these lists.
        Expect("e2, e4, NavBar/Back, NavBar/Settings");
        player.Touch(ChessSquare.E4);
        run.Until(() => MatchPlayer.IsToConfirm);
        run.Seconds(0.5);
        // While the move waits, its target e4 can be clicked to confirm it, but e2 no longer
        // reacts.
        Expect("e4, NavBar/Back, NavBar/Settings");
        player.Confirm();
        run.Until(() => player.Board.IsAiMoving);
        Expect("");
        run.Until(() => player.MayMove);
        // The pawn now stands on e4 and e2 is empty. The undo button joins the list because there
        // is a move to take back.
        Expect("e4, NavBar/Back, NavBar/Settings, TakeBack/Undo");

        // Moves the pointer over three squares and three buttons without clicking. The names found
        // are joined in the order of the two arrays, squares first, so the expected text has to
        // use that order too.
        void Expect(string clickable)
        {
            string[] squares = ["e2", "e4", "e7"];
            string[] buttons = ["NavBar/Back", "NavBar/Settings", "TakeBack/Undo"];
            List<string> found = [];
            foreach (var square in squares)
                Look(square, BoardPlaces.Centre(ChessSquare.Parse(square)));
            foreach (var button in buttons)
                Look(button, button);
            Assert.Equal(clickable, string.Join(", ", found));

            void Look(string name, TestRun.Target target)
            {
                run.Hover(target);
                if (run.World.Input.IsOverClickable)
                    found.Add(name);
            }
        }
    }

    /// <summary>Only a button may answer a question, not a click beside it.</summary>
    [Fact]
    public void A_click_beside_a_sheet_closes_it_but_not_a_question()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        run.Until(() => run.Scene == "Menu");
        run.Tap("Safe/Settings");
        run.Seconds(1);
        // The title lies on the sheet itself, so this click is not beside it and must leave the
        // settings open.
        run.Tap(run.Find<Node>("Settings/Frame/Sheet/Safe/Title").WorldPosition);
        run.Seconds(1);
        Assert.True(run.Shown<SettingsScreenVc>());
        run.Tap("Help/About");
        run.Seconds(1);
        ClickBeside();
        // One click closes both windows, whereas one Escape closes only the upper one.
        Assert.Equal((false, false), (run.Shown<AboutWindowView>(), run.Shown<SettingsScreenVc>()));
        SmallMessage.Open(run);
        ClickBeside();
        // The message has to survive the click; only Enter, which presses its button, closes it.
        Assert.True(run.Shown<KivoPopupView>());
        run.Press(Key.Enter);
        run.Seconds(1);
        Assert.False(run.Shown<KivoPopupView>());

        void ClickBeside()
        {
            // Tap expects a place in the world, so the pixel is converted first. It lies near a
            // corner of the window, outside every sheet and message opened here.
            run.Tap(run.World.Camera.FromPixels(new Vector2(30, 30)));
            run.Seconds(1);
        }
    }
}
