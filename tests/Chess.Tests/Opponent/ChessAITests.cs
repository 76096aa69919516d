/*
 * Pins the moves and ratings of the computer opponent to recorded values for each level. ChessAI
 * rates the moves of a given game, while ChessGameAI is itself a game and picks its answer through
 * AITurnToMove. The remaining tests cover forced situations and check that thinking leaves the
 * game as it was. Answer builds a new game for each question, so no result depends on an earlier
 * one.
 */
using static KivoChess.Chess.Tests.ChessGameTests;

namespace KivoChess.Chess.Tests;

public class ChessAITests
{
    // Moves chosen at levels 4 to 10, confirmed by a second program. They may only change if the order in which moves
    // are tried, the chess rules or the weights of the raters have changed.
    [Theory]
    [InlineData("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", "D2D4 D2D4 E2E4 E2E4 E2E4 E2E4 E2E4")]
    [InlineData(
        "r1bqkb1r/ppp2ppp/2n5/4p3/2p1N3/3P1N2/PPP2PPP/R1BQK2R w KQkq - 0 7",
        "D3C4 D3C4 A2A4 A2A4 A2A4 A2A4 A2A4"
    )]
    [InlineData("8/4p1b1/bk6/3q4/3n1Q1B/1r6/2N2PPP/R3K1R1 w Q - 0 26", "A1A6 A1A6 C2D4 C2D4 C2D4 C2D4 C2E3")]
    [InlineData(
        "r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1",
        "E2A6 E2A6 E2A6 E2A6 E2A6 C3B5 C3B5"
    )]
    public void The_same_position_and_level_always_give_the_same_move(string fen, string choices) =>
        Assert.Equal(choices, string.Join(' ', Enumerable.Range(4, 7).Select(level => Answer(level, fen))));

    // Sum for all moves of three positions. Together they involve every rater except the one for castling.
    [Theory]
    [InlineData(0, 852206.1868767858)]
    [InlineData(4, 5310.208009278774)]
    [InlineData(5, 5310.208009278774)]
    [InlineData(7, -206413.786707598)]
    [InlineData(8, -195687.7776837074)]
    [InlineData(9, -388795.5553082943)]
    [InlineData(10, -881417.4370036693)]
    public void The_sum_of_all_ratings_has_the_expected_value_at_each_level(int level, double expected)
    {
        string[] positions =
        [
            "8/4P3/1k6/8/8/3K4/7R/8 w - - 0 1",
            "8/4p1b1/bk6/3q4/3n1Q1B/1r6/2N2PPP/R3K1R1 w Q - 0 26",
            "6k1/5ppp/8/8/8/8/8/K3R3 w - - 0 1",
        ];
        // One instance rates all three positions. Adding up the ratings reveals a change in any
        // single one, though not which move it belongs to.
        var ai = new ChessAI(new(level));

        // Compared to six decimals, which leaves room for rounding in a long sum of floating-point
        // numbers.
        Assert.Equal(
            expected,
            positions.Sum(fen => ai.RateBoardAfterEachMove(new(ChessPosition.FromFEN(fen))).Sum(rated => rated.Rating)),
            precision: 6
        );
    }

    /// <summary>
    /// The king on G8 is shut in by its own pawns on F7, G7 and H7, so the rook mates on E8.
    /// </summary>
    [Theory]
    [InlineData(8)]
    [InlineData(9)]
    [InlineData(10)]
    public void A_strong_opponent_checkmates_when_it_can(int level) =>
        Assert.Equal(Move("E1E8"), Answer(level, "6k1/5ppp/8/8/8/8/8/K3R3 w - - 0 1"));

    /// <summary>
    /// The queen on C7 takes A7, B7 and B8 from the king, and the pawn on C3 blocks C4. The en
    /// passant capture is all that is left.
    /// </summary>
    [Fact]
    public void The_opponent_captures_en_passant_if_it_has_no_other_move() =>
        Assert.Equal(Move("C4D3"), Answer(9, "k7/2Q5/8/8/2pP4/2P5/8/K7 b - d3 0 1"));

    [Fact]
    public void Choosing_a_move_does_not_change_the_game_and_a_finished_game_has_no_move()
    {
        var game = new ChessGameAI(new(9));
        game.ExecuteLegalMove(Move("E2E4"), ChessPieceType.Queen);
        game.ExecuteLegalMove(Move("E7E5"), ChessPieceType.Queen);
        // Leaves E7E5 waiting to be played again. A search that lost its way in the game's own
        // history would show in the FEN or in this waiting move.
        game.UndoMove();
        var before = game.ChessPosition.FEN;

        Assert.NotNull(game.AITurnToMove());
        Assert.Equal(before, game.ChessPosition.FEN);
        Assert.Equal(Move("E7E5"), game.ReturnAndRemoveLastUndoneMove()!.Value.Move);

        // Black still has moves on the board, so the null comes from the finished state alone.
        game.SetGameFinished(new(ChessGameFinishType.Surrender, ChessColor.White));
        Assert.Null(game.AITurnToMove());
    }

    /// <summary>
    /// Null means that the opponent has no move to offer.
    /// </summary>
    private static ChessMove? Answer(int level, string fen) =>
        new ChessGameAI(new(level), ChessPosition.FromFEN(fen)).AITurnToMove();
}
