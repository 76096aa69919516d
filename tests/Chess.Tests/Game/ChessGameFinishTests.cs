/*
 * Checks how a ChessGame ends by a rule or by surrender, which draws can be claimed, and what
 * UndoMove clears. ExecuteLegalMoveWithFinishedCheck plays a move and fills ChessGameFinish when a
 * rule applies, while SearchForPossibleChessFinishByOption looks for a draw that the given player
 * could claim. A finished game refuses further legal moves, so the surrender test goes on with the
 * unchecked method.
 */
using static KivoChess.Chess.Tests.ChessGameTests;

namespace KivoChess.Chess.Tests;

public class ChessGameFinishTests
{
    /// <summary>
    /// A null result means that the game goes on. A1A2 takes the move clock from 99 to 100, which
    /// is a draw, but from 98 only to 99. After A1B2 has captured the rook, one bishop is too
    /// little to win, while two bishops on different colours are enough to play on.
    /// </summary>
    [Theory]
    [InlineData("rnbqkbnr/pppp1ppp/8/4p3/6P1/5P2/PPPPP2P/RNBQKBNR b KQkq - 0 2", "D8H4", "Won by black")]
    // Checkmate takes precedence over the fifty-move rule.
    [InlineData("6k1/5ppp/8/8/8/8/8/K3R3 w - - 99 1", "E1E8", "Won by white")]
    [InlineData("7k/8/8/6Q1/8/8/8/K7 w - - 0 1", "G5G6", "Draw by Stalemate")]
    [InlineData("7k/8/8/8/8/8/1r6/K7 w - - 0 1", "A1B2", "Draw by InsufficientMaterial")]
    [InlineData("7k/8/8/8/8/8/1rB5/K7 w - - 0 1", "A1B2", "Draw by InsufficientMaterial")]
    [InlineData("6nk/8/8/8/8/8/1rB5/K7 w - - 0 1", "A1B2", "Draw by InsufficientMaterial")]
    [InlineData("7k/8/8/8/8/8/1rBB4/K7 w - - 0 1", "A1B2", null)]
    [InlineData("7k/8/8/8/8/8/1rR5/K7 w - - 0 1", "A1B2", null)]
    [InlineData("7k/8/8/8/8/8/1P6/K7 w - - 99 1", "A1A2", "Draw by FiftyMoveRule")]
    [InlineData("7k/8/8/8/8/8/1P6/K7 w - - 98 1", "A1A2", null)]
    public void If_several_rules_end_the_game_the_strongest_determines_the_result(
        string fen,
        string move,
        string? result
    )
    {
        var game = new ChessGame(ChessPosition.FromFEN(fen));

        game.ExecuteLegalMoveWithFinishedCheck(Move(move), ChessPieceType.Queen);
        Assert.Equal(result, game.ChessGameFinish?.Description);

        game.UndoMove();
        Assert.False(game.HasGameFinished);
    }

    [Fact]
    public void A_third_repetition_can_be_claimed_one_move_earlier_and_then_ends_the_game()
    {
        var game = new ChessGame();
        string[] dance = ["G1F3", "G8F6", "F3G1", "F6G8"];
        // Eight moves are two rounds of the dance, so the position after G1F3 has occurred twice;
        // playing G1F3 once more makes it three.
        for (var i = 0; i < 8; i++)
            game.ExecuteLegalMoveWithFinishedCheck(Move(dance[i % 4]), ChessPieceType.Queen);

        // The start position is not counted until a move leads back to it.
        Assert.False(game.HasGameFinished);
        Assert.Null(game.ChessGameFinishOption);
        var claim = game.SearchForPossibleChessFinishByOption(ChessColor.White);
        Assert.Equal(Move("G1F3"), claim!.DrawMove);
        Assert.Equal([ChessColor.White], claim.FinishOption.TriggerablePlayer);

        game.ExecuteLegalMoveWithFinishedCheck(Move("G1F3"), ChessPieceType.Queen);
        Assert.Equal(ChessGameFinishType.ThreeFoldsRepetition, game.ChessGameFinish!.FinishType);
        Assert.Equal(ChessGameFinishOptionType.ThreeFoldsRepetition, game.ChessGameFinishOption!.FinishOptionType);
        // G8F6 would be legal on this board; it is refused just because the game has ended.
        Assert.Empty(game.AllAvailableMoves());
        Assert.Null(game.ExecuteLegalMoveWithFinishedCheck(Move("G8F6"), ChessPieceType.Queen));

        game.UndoMove();
        Assert.Null(game.ChessGameFinishOption);
    }

    [Fact]
    public void A_surrender_remains_the_result_if_more_moves_are_made()
    {
        var game = new ChessGame(ChessPosition.FromFEN("6k1/5ppp/8/8/8/8/8/K3R3 w - - 0 1"));
        game.SetGameFinished(new(ChessGameFinishType.Surrender, ChessColor.Black));

        // The surrender made Black the winner. White's move gives mate, but must not replace that
        // result.
        game.ExecuteUncheckedMoveWithFinishedCheck(Move("E1E8"), ChessPieceType.Queen);

        Assert.Equal(ChessGameFinishType.Surrender, game.ChessGameFinish!.FinishType);
    }

    [Fact]
    public void The_fifty_move_rule_can_be_claimed_one_move_earlier()
    {
        var game = new ChessGame(ChessPosition.FromFEN("7k/8/8/8/8/8/1P6/K7 w - - 99 60"));

        var claim = game.SearchForPossibleChessFinishByOption(ChessColor.White);

        Assert.Equal(ChessGameFinishOptionType.FiftyMoveRule, claim!.FinishOption.FinishOptionType);
        // Unlike a claim by repetition, this one names no move: the clock stands at 99, and a king
        // move would complete it.
        Assert.Null(claim.DrawMove);
    }

    /// <summary>
    /// The constructor has to throw ArgumentException itself, since Assert.Throws does not accept
    /// derived types.
    /// </summary>
    [Theory]
    [InlineData(ChessGameFinishType.Checkmate, null)]
    [InlineData(ChessGameFinishType.Timeout, null)]
    [InlineData(ChessGameFinishType.Stalemate, ChessColor.White)]
    public void A_win_without_a_winner_and_a_draw_with_one_are_refused(ChessGameFinishType type, ChessColor? winner) =>
        Assert.Throws<ArgumentException>(() => new ChessGameFinish(type, winner));
}
