/*
 * Holds the computer opponent to recorded answers: its chosen moves at levels 4 to 10, the rating
 * of one endgame move, and forced cases such as a mate in one. The choices go through Answer,
 * which sets up a new ChessGameAI from a FEN each time. The rating is taken from ChessAI directly,
 * which works on a plain ChessGame.
 */
using static KivoChess.Chess.Tests.GameTests;

namespace KivoChess.Chess.Tests;

public class OpponentTests
{
    // Choices at levels 4 to 10, confirmed by a second, slower program. A change of move order, rules or weights shows here.
    [Theory]
    [InlineData("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", "D2D4 D2D4 E2E4 E2E4 E2E4 E2E4 E2E4")]
    [InlineData("r1bqkb1r/ppp2ppp/2n5/4p3/2p1N3/3P1N2/PPP2PPP/R1BQK2R w KQkq - 0 7", "D3C4 D3C4 A2A4 A2A4 A2A4 A2A4 A2A4")]
    [InlineData("8/4p1b1/bk6/3q4/3n1Q1B/1r6/2N2PPP/R3K1R1 w Q - 0 26", "A1A6 A1A6 C2D4 C2D4 C2D4 C2D4 C2E3")]
    [InlineData("r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1", "E2A6 E2A6 E2A6 E2A6 E2A6 C3B5 C3B5")]
    public void The_same_position_and_level_always_give_the_same_move(string fen, string choices) =>
        Assert.Equal(choices, string.Join(' ', Enumerable.Range(4, 7).Select(level => Answer(level, fen))));

    // One move of an endgame in which every rater has something to say.
    [Theory]
    [InlineData(0, -67.02346673011778)]
    [InlineData(4, 97.66661493778228)]
    [InlineData(5, 97.66661493778228)]
    [InlineData(7, 138.8391353547573)]
    [InlineData(8, 127.42258576309679)]
    [InlineData(9, 156.01165577173234)]
    [InlineData(10, 228.94295681416992)]
    public void The_ratings_of_a_move_add_up_by_level(int level, double expected)
    {
        var game = new ChessGame(ChessPosition.FromFEN("8/4P3/1k6/8/8/3K4/7R/8 w - - 0 1"));

        // Takes the first rated move, so the test also relies on the order in which moves are
        // generated.
        var (move, rating) = new ChessAI(new(level)).RateBoardAfterEachMove(game)[0];

        // Checked before the rating: if the order changes, the test fails here and not with a
        // puzzling number.
        Assert.Equal(Move("H2H1"), move);
        // A single rating is compared to nine decimals, so even a small change of a weight is
        // noticed.
        Assert.Equal(expected, rating, precision: 9);
    }

    /// <summary>
    /// Black's pawns block every flight square of their king, which makes the rook's move to E8
    /// mate at once.
    /// </summary>
    [Theory]
    [InlineData(8)]
    [InlineData(9)]
    [InlineData(10)]
    public void A_strong_opponent_mates_when_it_can(int level) =>
        Assert.Equal(Move("E1E8"), Answer(level, "6k1/5ppp/8/8/8/8/8/K3R3 w - - 0 1"));

    /// <summary>
    /// Black's king has no safe square beside the queen and its pawn cannot advance, so a search
    /// that overlooked en passant would find no move.
    /// </summary>
    [Fact]
    public void With_nothing_but_an_en_passant_capture_left_the_opponent_plays_it() =>
        Assert.Equal(Move("C4D3"), Answer(9, "k7/2Q5/8/8/2pP4/2P5/8/K7 b - d3 0 1"));

    [Fact]
    public void Thinking_leaves_the_game_alone_and_a_finished_game_has_no_answer()
    {
        var game = new ChessGameAI(new(9));
        game.ExecuteLegalMove(Move("E2E4"), ChessPieceType.Queen);
        game.ExecuteLegalMove(Move("E7E5"), ChessPieceType.Queen);
        // After the undo it is Black's turn again, and E7E5 is kept as the move that can be
        // replayed. Thinking must neither consume nor replace it.
        game.UndoMove();
        var before = game.ChessPosition.FEN;

        Assert.NotNull(game.AITurnToMove());
        Assert.Equal(before, game.ChessPosition.FEN);
        Assert.Equal(Move("E7E5"), game.ReturnAndRemoveLastUndoneMove()!.Value.Move);

        // The surrender ends the game while legal moves remain, and the opponent must then return
        // null.
        game.SetGameFinished(new(ChessGameFinishType.Surrender, ChessColor.White));
        Assert.Null(game.AITurnToMove());
    }

    /// <summary>
    /// A new game for each call keeps the levels independent of each other.
    /// </summary>
    private static ChessMove? Answer(int level, string fen) => new ChessGameAI(new(level), ChessPosition.FromFEN(fen)).AITurnToMove();
}
