/*
 * Covers leaving or pressing Escape at awkward moments: over a popup, during a winning move, with
 * a piece selected and before a move is confirmed. MatchPlayer sets up the position and makes the
 * moves, and the tests then check the scene, the score or the recorded moves. Where a match is
 * left, some tests continue it from the menu to see what was saved.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

public sealed class BackKeyTests
{
    [Fact]
    public void Escape_in_the_menu_closes_popups_but_not_the_menu()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        SmallMessage.Open(run);
        run.Back();
        run.Seconds(0.5);
        Assert.False(run.Shown<KivoPopupView>());
        for (var i = 0; i < 3; i++)
        {
            run.Back();
            run.Seconds(0.5);
        }
        Assert.True(run.Shown<MainMenuWindowView>());
        // Escape in the menu only puts the game into the background, as on a phone.
        Assert.NotNull(ProjectContext.Service<WindowsManager>().OnEscape);
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
    }

    [Fact]
    public void Escape_during_the_winning_move_does_not_undo_the_win()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFrom(DailyPlayer.MateInOne, toWin: 1);
        player.Touch(ChessSquare.A1);
        player.Touch(ChessSquare.A8);
        // Presses the key again and again, so that some presses fall within the move and not just
        // before it.
        for (var i = 0; i < 30; i++)
            run.Back();
        run.Until(() => player.IsOver);
        // Exactly one win for the player and none for the bot: the win is neither lost nor turned
        // into a defeat.
        Assert.Equal(
            (1, 0),
            (
                MatchPlayer.Service<GameProfileManager>().TotalSuccessLevels,
                MatchPlayer.Service<GameManager>().Match!.GameScore.BotWins
            )
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_back_key_of_a_phone_leaves_the_game_during_a_selection_or_an_unconfirmed_move(bool isMoved)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Phone);
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        run.Until(() => player.MayMove);
        player.Touch(ChessSquare.E2);
        if (isMoved)
            player.Touch(ChessSquare.E4);
        // Waits for the state under test, because going back earlier would only test an ordinary
        // position.
        run.Until(() => isMoved ? MatchPlayer.IsToConfirm : player.Board.SelectedPiece is not null);
        run.Back();
        run.Until(() => run.Scene == "Menu");
    }

    /// <summary>The player leaves with the button, because Escape would only cancel the move.</summary>
    [Fact]
    public void The_player_can_leave_before_confirming_a_move_to_a_draw()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFrom("7k/8/8/6Q1/8/8/8/K7 w - - 0 1");
        // With the queen on g6, the king on h8 is not in check but has no square left, so this
        // move would be stalemate.
        player.Move(new(ChessSquare.G5, ChessSquare.G6));
        run.Until(() => MatchPlayer.IsToConfirm);
        run.Tap("NavBar/Back");
        player.StartFromMenu("Sheet/Continue");
        run.Until(() => player.MayMove);
        // An unconfirmed move must not be saved, so the continued match has no moves.
        Assert.Empty(player.Moves);
    }

    /// <summary>
    /// The move's animation ends in the last frame before the scene changes. The move does not count then, and the
    /// player can make it again.
    /// </summary>
    [Fact]
    public void A_winning_move_can_be_repeated_if_the_scene_changes_during_it()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFrom(DailyPlayer.MateInOne, toWin: 1);
        player.Touch(ChessSquare.A1);
        player.Touch(ChessSquare.A8);
        run.Seconds(0.3);
        // Makes the next frame last 0.3 seconds, long enough to finish the animation in the very
        // frame before the scene changes.
        run.World.Clock.SetFixedStep(0.3);
        SceneHelper.LoadScene(ProjectScenes.Menu);
        run.Until(() => run.CanTap("Sheet/Continue"));
        player.StartFromMenu("Sheet/Continue");
        player.Move();
        run.Until(() => player.IsOver);
    }
}
