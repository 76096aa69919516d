/*
 * Reads positions from FEN and EPD text and checks the three possible outcomes. Playable text is
 * written back unchanged, and unplayable text raises a FormatException that gives the reason. A
 * well-formed en passant target that does not fit the pieces is dropped without an error.
 */
namespace KivoChess.Chess.Tests;

public class PositionTextTests
{
    // The challenges that come with the game, the position of the tutorial, and castling letters in an unusual order.
    [Theory]
    [InlineData("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1")]
    [InlineData("8/4p1b1/bk6/3q4/3n1Q1B/1r6/2N2PPP/R3K1R1 w Q - 0 26")]
    [InlineData("r1bqkb1r/ppp2ppp/2n5/4p3/2p1N3/3P1N2/PPP2PPP/R1BQK2R w KQkq - 0 7")]
    [InlineData("rnb1kbnr/ppp2p2/8/P2q2pp/3p1P2/8/1PP1P1PP/R1BQKBNR w KQkq - 0 7")]
    [InlineData("3k2n1/8/3P4/4pb2/8/2p2r2/P1R2P1P/4KR2 w - - 0 27")]
    [InlineData("r3k1nB/8/8/8/5P1p/p2b3P/5P2/3K3R w q - 0 27")]
    [InlineData("rnb1kb1r/p1ppqppp/8/3n4/1p3P2/5K2/PPP3PP/RN1Q1BNR w kq - 0 10")]
    [InlineData("1n1kr3/1pp5/5n2/1N1p4/8/1B4Pb/P2P3P/2RK4 w - - 0 24")]
    [InlineData("rnb1kbnr/1ppp1pp1/8/7p/4q1P1/P1P2N2/P3B2P/RNBQK2R w KQkq - 0 13")]
    [InlineData("1n5B/3k4/8/6Np/7P/1p2K2R/8/1q6 w - - 0 27")]
    [InlineData("1R6/8/p5r1/5R2/k1PPn3/8/1P4r1/2K5 w - - 0 1")]
    [InlineData("r3k2r/8/8/3pP3/8/8/8/R3K2R w kqKQ d6 0 3")]
    public void A_position_that_is_read_from_text_is_written_as_the_same_text(string fen)
    {
        var position = ChessPosition.FromFEN(fen);

        Assert.Equal(fen, position.FEN);
        // EPD is the FEN without its two counters, so it must survive its own round trip and match
        // the beginning of the FEN. This includes castling letters in the order given, such as
        // kqKQ.
        Assert.Equal(position.EPD, ChessPosition.FromEPD(position.EPD).EPD);
        Assert.StartsWith(position.EPD, fen, StringComparison.Ordinal);
    }

    /// <summary>
    /// Most rows differ from a playable position in one point. A double space makes an extra field,
    /// and 4P4 adds up to nine squares. The row ending in "e 0 0" has two errors and shows which is
    /// reported first: the move number, before the en passant square. In the last row the rook on
    /// E1 attacks the black king although White is to move.
    /// </summary>
    [Theory]
    [InlineData("4k3/8/8/8/8/8/8/4K3 w - - 0", "Invalid fen")]
    [InlineData("4k3/8/8/8/8/8/8/4K3  w - - 0 1", "Invalid fen")]
    [InlineData("4k3/8/8/8/8/8/8/4K3 white - - 0 1", "Invalid fen")]
    [InlineData("4k3/8/8/8/8/8/4K3 w - - 0 1", "Invalid board part")]
    [InlineData("4k3/8/8/4P4/8/8/8/4K3 w - - 0 1", "Board part of FEN string error")]
    [InlineData("4k3/8/8/x7/8/8/8/4K3 w - - 0 1", "Character does not exist")]
    [InlineData("4k3/8/8/8/8/8/8/4K3 W - - 0 1", "Invalid ChessColor")]
    [InlineData("4k3/8/8/8/8/8/8/4K3 w KX - 0 1", "Invalid string for ChessCastling")]
    [InlineData("4k3/8/8/8/8/8/8/4K3 w - e 0 1", "Invalid enpassant part")]
    [InlineData("4k3/8/8/8/8/8/8/4K3 w - e9 0 1", "invalid chess square")]
    [InlineData("4k3/8/8/8/8/8/8/4K3 w - - -1 1", "Invalid half moves")]
    [InlineData("4k3/8/8/8/8/8/8/4K3 w - - 101 60", "fifty-move rule")]
    [InlineData("4k3/8/8/8/8/8/8/4K3 w - e 0 0", "Invalid full moves on fen for ChessPosition initialization 0")]
    [InlineData("8/8/8/8/8/8/8/4K3 w - - 0 1", "Black needs one king")]
    [InlineData("4k3/8/8/8/8/8/8/3KK3 w - - 0 1", "White needs one king")]
    [InlineData("4k3/8/8/8/8/8/8/K3R3 w - - 0 1", "Black is in check, but it is not its turn")]
    public void A_position_that_cannot_be_played_is_refused_with_the_reason(string fen, string reason)
    {
        // Assert.Throws accepts exactly this type, so an exception derived from it would fail the
        // test too.
        var error = Assert.Throws<FormatException>(() => ChessPosition.FromFEN(fen));

        Assert.Contains(reason, error.Message, StringComparison.Ordinal);
    }

    /// <summary>
    /// With White to move, D6 is a valid target only if it is empty and a black pawn stands on D5.
    /// The rows have no pawn there, a target behind White's own pawn, and a knight on D6.
    /// </summary>
    [Theory]
    [InlineData("4k3/8/8/4P3/8/8/8/4K3 w - d6 0 1")]
    [InlineData("4k3/8/8/8/3pP3/8/8/4K3 w - e3 0 1")]
    [InlineData("4k3/8/3n4/3pP3/8/8/8/4K3 w - d6 0 1")]
    public void An_en_passant_target_that_no_pawn_has_just_passed_is_ignored(string fen) =>
        Assert.Null(ChessPosition.FromFEN(fen).EnPassantTarget);
}
