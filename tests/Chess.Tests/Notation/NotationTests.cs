/*
 * Checks the translation between moves and text in both directions, for whole games, single moves
 * and pairs of positions. Games are read and written again, and must give the same text. A single
 * move is played, written, undone and then read back in the position it came from. The last two
 * tests work out a move by comparing the current position with the FEN or EPD that should follow
 * it.
 */
using static KivoChess.Chess.Tests.ChessGameTests;

namespace KivoChess.Chess.Tests;

public class NotationTests
{
    /// <summary>
    /// The game texts are compared character by character with what the writer produces, so their
    /// spacing counts: none after a move number, two spaces before the result.
    /// </summary>
    private const string ImmortalDraw =
        "1.e4 e5 2.Nc3 Bc5 3.Na4 Bxf2+ 4.Kxf2 Qh4+ 5.Ke3 Qf4+ 6.Kd3 d5 7.Kc3 Qxe4 8.Kb3 Na6 9.a3 Qxa4+ 10.Kxa4 Nc5+ "
        + "11.Kb4 a5+ 12.Kxc5 Ne7 13.Bb5+ Kd8 14.Bc6 b6+ 15.Kb5 Nxc6 16.Kxc6 Bb7+ 17.Kb5 Ba6+ 18.Kc6 Bb7+  1/2-1/2";

    /// <summary>
    /// Contains captures, checks and queenside castling before the mate, all of which
    /// ChessGameTests also undoes one by one.
    /// </summary>
    internal const string MorphyAtTheOpera =
        "1.e4 e5 2.Nf3 d6 3.d4 Bg4 4.dxe5 Bxf3 5.Qxf3 dxe5 6.Bc4 Nf6 7.Qb3 Qe7 8.Nc3 c6 9.Bg5 b5 10.Nxb5 cxb5 11.Bxb5+ Nbd7 "
        + "12.O-O-O Rd8 13.Rxd7 Rxd7 14.Rd1 Qe6 15.Bxd7+ Nxd7 16.Qb8+ Nxb8 17.Rd8#  1-0";

    /// <summary>
    /// The result alone does not settle how a game finished. 1-0 after a mating move is Checkmate,
    /// 1-0 without one is Surrender, and 1/2-1/2 is MutualAgreement.
    /// </summary>
    [Theory]
    [InlineData(MorphyAtTheOpera, ChessGameFinishType.Checkmate)]
    [InlineData( // Byrne and Fischer, 1956
        "1.Nf3 Nf6 2.c4 g6 3.Nc3 Bg7 4.d4 O-O 5.Bf4 d5 6.Qb3 dxc4 7.Qxc4 c6 8.e4 Nbd7 9.Rd1 Nb6 10.Qc5 Bg4 11.Bg5 Na4 12.Qa3 Nxc3 "
            + "13.bxc3 Nxe4 14.Bxe7 Qb6 15.Bc4 Nxc3 16.Bc5 Rfe8+ 17.Kf1 Be6 18.Bxb6 Bxc4+ 19.Kg1 Ne2+ 20.Kf1 Nxd4+ 21.Kg1 Ne2+ 22.Kf1 Nc3+ "
            + "23.Kg1 axb6 24.Qb4 Ra4 25.Qxb6 Nxd1 26.h3 Rxa2 27.Kh2 Nxf2 28.Re1 Rxe1 29.Qd8+ Bf8 30.Nxe1 Bd5 31.Nf3 Ne4 32.Qb8 b5 33.h4 h5 "
            + "34.Ne5 Kg7 35.Kg1 Bc5+ 36.Kf1 Ng3+ 37.Ke1 Bb4+ 38.Kd1 Bb3+ 39.Kc1 Ne2+ 40.Kb1 Nc3+ 41.Kc1 Rc2#  0-1",
        ChessGameFinishType.Checkmate
    )]
    [InlineData( // Deep Blue and Kasparov, 1997
        "1.e4 c6 2.d4 d5 3.Nc3 dxe4 4.Nxe4 Nd7 5.Ng5 Ngf6 6.Bd3 e6 7.N1f3 h6 8.Nxe6 Qe7 9.O-O fxe6 10.Bg6+ Kd8 11.Bf4 b5 12.a4 Bb7 "
            + "13.Re1 Nd5 14.Bg3 Kc8 15.axb5 cxb5 16.Qd3 Bc6 17.Bf5 exf5 18.Rxe7 Bxe7 19.c4  1-0",
        ChessGameFinishType.Surrender
    )]
    [InlineData(ImmortalDraw, ChessGameFinishType.MutualAgreement)]
    public void A_game_that_is_read_from_text_is_written_as_the_same_text(string text, ChessGameFinishType result)
    {
        var game = ChessGame.FromAlgebraicNotation(text);

        Assert.Equal(text, game.GetFullGameAlgebraicNotation());
        Assert.Equal(result, game.ChessGameFinish!.FinishType);
    }

    /// <summary>
    /// The origin is written only as far as needed. With a second knight on F3 the letter b is
    /// enough; with one on B3 the column is shared, so the row 1 is used. With knights on B3, F3
    /// and F1 neither is unique and both appear. Two attackers on the king give ++.
    /// </summary>
    [Theory]
    [InlineData("4k3/8/8/8/8/5N2/8/1N2K3 w - - 0 1", "B1D2", "Nbd2")]
    [InlineData("4k3/8/8/8/8/1N6/8/1N2K3 w - - 0 1", "B1D2", "N1d2")]
    [InlineData("4k3/8/8/8/8/1N3N2/8/1N2KN2 w - - 0 1", "B1D2", "Nb1d2")]
    [InlineData("4k3/4r3/8/8/8/8/4N3/2N1K3 w - - 0 1", "C1D3", "Nd3")] // the other knight is pinned
    [InlineData("3n3k/4P3/8/8/8/8/8/4K3 w - - 0 1", "E7D8", "exd8=N")]
    [InlineData("4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 1", "E5D6", "exd6")]
    [InlineData("4k3/8/8/8/4N3/8/8/K3R3 w - - 0 1", "E4F6", "Nf6++")]
    [InlineData("5k2/8/8/8/8/8/8/4K2R w K - 0 1", "E1G1", "O-O")] // gives check, but has no sign for it
    public void A_move_is_written_and_read_back(string fen, string move, string expected)
    {
        var game = new ChessGame(ChessPosition.FromFEN(fen));
        game.ExecuteLegalMove(Move(move), ChessPieceType.Knight);
        // Written after the move, because the check signs come from the attackers that the king
        // then has.
        var text = ChessGame.GetAlgebraicNotation(game.LastMove!.Value, game.AttackersToKing, isCheckmate: false);
        // The text has to be read in the position before the move, where the piece is still on its
        // starting square.
        game.UndoMove();

        Assert.Equal(expected, text);
        Assert.Equal(Move(move), game.GetAlgebraicNotationMove(text, game.PlayerTurn).Move);
    }

    /// <summary>
    /// Qh4, e5 and O-O are well-formed but impossible for White at the start, while the others are
    /// malformed. Both kinds raise the same exception.
    /// </summary>
    [Theory]
    [InlineData("Qh4")]
    [InlineData("Ze4")]
    [InlineData("e5")]
    [InlineData("O-O")]
    [InlineData("OOOO")]
    [InlineData("Nb1b1c3")]
    [InlineData("")]
    public void A_text_that_names_no_legal_move_is_refused(string text) =>
        Assert.Throws<FormatException>(() => new ChessGame().GetAlgebraicNotationMove(text, ChessColor.White));

    /// <summary>
    /// The target may be a full FEN or an EPD without counters. Where nothing is promoted the
    /// expected type is Queen; only in the last row does it come from the board, where a knight
    /// stands on E8.
    /// </summary>
    [Theory]
    [InlineData(
        "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1",
        "rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR b KQkq e3",
        "E2E4",
        ChessPieceType.Queen
    )]
    [InlineData(
        "r3k2r/8/8/8/8/8/8/R3K2R b KQkq - 0 1",
        "2kr3r/8/8/8/8/8/8/R3K2R w KQ - 1 2",
        "E8C8",
        ChessPieceType.Queen
    )]
    [InlineData("4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 1", "4k3/8/3P4/8/8/8/8/4K3 b - -", "E5D6", ChessPieceType.Queen)]
    [InlineData("7k/4P3/8/8/8/8/8/4K3 w - - 0 1", "4N2k/8/8/8/8/8/8/4K3 b - -", "E7E8", ChessPieceType.Knight)]
    public void The_move_between_two_positions_is_found(
        string from,
        string to,
        string move,
        ChessPieceType promotion
    ) => Assert.Equal(new(Move(move), promotion), new ChessGame(ChessPosition.FromFEN(from)).GetMoveFromFENorEPD(to));

    [Theory]
    [InlineData("8/8/8/8/8/8/8/8 b - -", MoveException.IllegalMove)]
    [InlineData("4K2k/8/8/8/8/8/8/4K3 b - -", MoveException.InvalidPromotion)]
    public void No_move_leads_to_an_impossible_position(string to, MoveException kind)
    {
        // No move empties the board, so the first target is an illegal move. The second has a king
        // on E8 where the pawn would arrive, with the other still on E1, so it is reported as a
        // bad promotion.
        var game = new ChessGame(ChessPosition.FromFEN("7k/4P3/8/8/8/8/8/4K3 w - - 0 1"));

        Assert.Equal(kind, Assert.Throws<ChessMoveException>(() => game.GetMoveFromFENorEPD(to)).Kind);
    }
}
