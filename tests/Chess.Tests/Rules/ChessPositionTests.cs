/*
 * Compares the number of move sequences found by Perft with published counts. Perft plays and
 * undoes moves on a single position, so a faulty undo spoils the count as well.
 */
namespace KivoChess.Chess.Tests;

public class ChessPositionTests
{
    /// <summary>
    /// The count grows quickly with depth: four half-moves from the start already give 197,281.
    /// </summary>
    [Theory]
    [InlineData("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", 4, 197_281)]
    [InlineData("r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1", 3, 97_862)]
    [InlineData("8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - - 0 1", 5, 674_624)]
    [InlineData("r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq - 0 1", 4, 422_333)]
    [InlineData("rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ - 1 8", 3, 62_379)]
    [InlineData("r4rk1/1pp1qppp/p1np1n2/2b1p1B1/2B1P1b1/P1NP1N2/1PP1QPPP/R4RK1 w - - 0 10", 3, 89_890)]
    public void The_number_of_reachable_positions_matches_published_counts(string fen, int depth, long expected) =>
        Assert.Equal(expected, Perft.Count(ChessPosition.FromFEN(fen), depth));
}
