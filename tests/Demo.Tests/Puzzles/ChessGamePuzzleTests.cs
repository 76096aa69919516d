/*
 * Checks that a mate found sooner than the stored line allows still solves the puzzle: it does not
 * match the line, yet counts as the same finish and leaves no next move.
 */
using KivoChess.Chess;

namespace KivoChess.Demo.Tests;

public class ChessGamePuzzleTests
{
    [Fact]
    public void An_earlier_checkmate_also_solves_the_puzzle()
    {
        // The line prepares with Rd2 and mates on d8 a move later, but Rd8 mates at once.
        var line = new XMLPuzzlePositionContainer(
            "",
            [
                "6k1/5ppp/8/8/8/8/8/K2RR3 w - - 0 1",
                "6k1/5ppp/8/8/8/8/3R4/K3R3 b - -",
                "6k1/5pp1/7p/8/8/8/3R4/K3R3 w - -",
                "3R2k1/5pp1/7p/8/8/8/8/K3R3 b - -",
            ]
        );
        var game = new ChessGamePuzzle(new(1), line);
        Assert.Equal(ChessMove.Parse("D1D2"), game.NextMove?.Move);
        game.ExecuteLegalMoveWithFinishedCheck(ChessMove.Parse("D1D8"), ChessPieceType.Queen);
        Assert.False(
            game.ValidatePuzzleMove(ChessMove.Parse("D1D8"), ChessPieceType.Queen, shouldIgnorePromotionCheck: true)
        );
        Assert.True(game.IsCommonGameFinishedResult(new(ChessGameFinishType.Checkmate, ChessColor.White)));
        Assert.Null(game.SetAndGetNextMove());
    }
}
