/*
 * Follows the score that ChessGameScoring updates as moves are made and undone. White's gains
 * raise PositionScore and Black's lower it, and swapping the turn negates it.
 */
using static KivoChess.Chess.Tests.ChessGameTests;

namespace KivoChess.Chess.Tests;

public class ChessGameScoringTests
{
    [Theory]
    [InlineData("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", "E2E4", 42)]
    [InlineData("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR b KQkq - 0 1", "E7E5", -46)]
    [InlineData("4k3/8/8/8/8/8/8/4K2R w K - 0 1", "E1G1", 48)]
    [InlineData("k7/8/8/8/8/8/8/K3R3 w - - 0 1", "E1G1", -29)] // a rook that moves like a castling king does not castle
    [InlineData("4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 1", "E5D6", 136)]
    [InlineData("7k/4P3/8/8/8/8/8/K7 w - - 0 1", "E7E8", 796)] // counts as a queen, although it becomes a knight
    public void The_score_changes_by_what_a_move_gains_in_material_and_position(string fen, string move, int expected)
    {
        var game = new ChessGameScoring(ChessPosition.FromFEN(fen));

        game.ExecuteUncheckedMove(Move(move), ChessPieceType.Knight);
        Assert.Equal(expected, game.PositionScore);

        game.SwapPlayerTurn();
        Assert.Equal(-expected, game.PositionScore);

        // Swapped back before the undo, so that the score has its earlier sign when the gain is
        // taken off and ends at 0.
        game.SwapPlayerTurn();
        game.UndoMove();
        Assert.Equal(0, game.PositionScore);
    }

    [Fact]
    public void The_score_is_negated_when_Black_is_to_move()
    {
        var game = new ChessGameScoring();

        game.ExecuteLegalMove(Move("E2E4"), ChessPieceType.Queen);
        Assert.Equal((42, -42), (game.PositionScore, game.WhitePerspectiveScore));

        // Black's reply is worth -46, as in the table above, and 42 - 46 gives -4. With White to
        // move both scores agree; after E2E4 they had opposite signs.
        game.ExecuteLegalMove(Move("E7E5"), ChessPieceType.Queen);
        Assert.Equal((-4, -4), (game.PositionScore, game.WhitePerspectiveScore));
    }
}
