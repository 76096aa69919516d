/*
 * Taps at moments when the screen is still busy, and checks that each tap affects only what it was
 * meant for. Short waits place the taps inside an animation or a message, so they must stay
 * shorter than what they interrupt. Helper conditions such as IsToConfirm tell whether a move
 * still waits for its answer.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>
/// Taps before animations and messages have ended. The taps must have the effect that the player expects.
/// </summary>
public sealed class GameScreenEarlyTapTests
{
    /// <summary>
    /// The rook on h1 takes the bishop, the rook and the queen in turn, while the black pawn walks
    /// from d6 to d3. After the rook then goes to g7, the black king has no square, so the only
    /// move left is the pawn to d2, which gives check.
    /// </summary>
    private static readonly SerializedMove[] _checkFollows =
    [
        Saved("h1h5"),
        Saved("d6d5"),
        Saved("h5h6"),
        Saved("d5d4"),
        Saved("h6h7"),
        Saved("d4d3"),
    ];

    [Fact]
    public void A_tap_on_a_piece_closes_the_message_about_a_check_and_selects_the_piece()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFrom("k7/p6q/P2p3r/7b/8/8/8/1R2K2R w - - 0 1", moves: [.. _checkFollows]);
        player.Move(new(ChessSquare.H7, ChessSquare.G7));
        player.Confirm();
        run.Until(run.Shown<EmojiAnimator>);
        run.Seconds(0.7);
        Assert.True(player.Game.KingIsChecked);

        // One tap has to do both: close the message and select the king.
        player.Touch(player.Game.Board.SquareForKing(ChessColor.White)!.Value);
        Assert.False(run.Shown<EmojiAnimator>());
        Assert.Equal(player.Game.Board.SquareForKing(ChessColor.White), player.Board.SelectedPiece);
    }

    [Fact]
    public void The_undo_button_looks_disabled_while_the_computer_thinks()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        for (var turn = 0; turn < 2; turn++)
        {
            player.Move();
            run.Until(() => player.Board.IsAiMoving);
            run.Seconds(0.5);
            // Half a second lets the change of opacity finish before it is read.
            Assert.InRange(Opacity(), 0, 0.5f);
            run.Until(() => player.MayMove);
            run.Seconds(0.5);
            Assert.Equal(1, Opacity());
        }

        float Opacity() => run.Find<Group>("Undo").Opacity;
    }

    [Theory]
    [InlineData("Confirm", true)]
    [InlineData("Cancel", false)]
    public void A_move_can_be_confirmed_or_cancelled_during_its_animation(string answer, bool stands)
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Touch(ChessSquare.E2);
        player.Touch(ChessSquare.E4);
        // The answer is tapped at once, while the piece may still be moving, and has to be
        // remembered until the move ends.
        run.Tap($"Answers/{answer}");
        Assert.False(MatchPlayer.IsToConfirm);
        run.Until(() => player.Board.IsAiMoving || player.MayMove);
        Assert.Equal(stands, player.Game.Board[ChessSquare.E4] is not null);
        // A confirmed move passes the turn to the computer; a cancelled one leaves e4 empty and
        // the turn with the player.
        Assert.Equal(stands, player.Board.IsAiMoving);

        run.Until(() => player.MayMove);
        player.Move(new(ChessSquare.D2, ChessSquare.D4));
        run.Seconds(1);
        Assert.True(MatchPlayer.IsToConfirm); // the early tap on "Confirm" applied only to the previous move
    }

    [Theory]
    [InlineData(0.22)]
    [InlineData(0.45)]
    public void Cancelling_a_move_with_a_double_tap_does_not_undo_another_one(double later)
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move(new(ChessSquare.E2, ChessSquare.E4));
        player.Confirm();
        run.Until(() => player.MayMove);
        player.Move(new(ChessSquare.D2, ChessSquare.D4));
        run.Until(() => MatchPlayer.IsToConfirm);
        // A position that both buttons cover.
        var finger = (run.Find<Box>("Answers/Cancel").WorldPosition + run.Find<Box>("Undo").WorldPosition) / 2;
        run.Tap(finger);
        run.Seconds(later);
        // The first tap cancels d2 to d4, after which the undo button can lie under the finger. If
        // the second tap reached it, the first turn would vanish too; both of its moves must
        // remain.
        run.Tap(finger);
        run.Seconds(0.5);
        Assert.Equal(2, player.Moves.Count);
    }

    /// <summary>
    /// The rook gives check along the row of the king. The king has to leave that row, so the rook
    /// finds a new square on the h column each time.
    /// </summary>
    [Fact]
    public void The_third_check_in_a_row_is_not_announced()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFrom("k7/8/8/8/8/8/8/K6R w - - 0 1");
        var rook = ChessSquare.H1;
        for (var checks = 1; checks <= 3; checks++)
        {
            run.Until(() => player.MayMove);
            var king = player.Game.Board.SquareForKing(ChessColor.Black)!.Value;
            // Arguments are evaluated from left to right, so the old square is read before the
            // variable takes the new one.
            player.Move(new(rook, rook = ChessSquare.At(ChessColumn.H, king.Row)));
            run.Seconds(1.4);
            // The first two checks show a message and need no answer. The third shows none, and
            // the move waits for confirmation instead.
            Assert.Equal((checks < 3, checks == 3), (run.Shown<EmojiAnimator>(), MatchPlayer.IsToConfirm));
            player.Confirm();
        }
    }

    /// <summary>
    /// The first two characters are the start and the rest is the target: "h1h5" goes from H1 to
    /// H5.
    /// </summary>
    private static SerializedMove Saved(string move) =>
        new(new(ChessSquare.Parse(move.AsSpan(0, 2)), ChessSquare.Parse(move.AsSpan(2))), ChessPieceType.Queen);
}
