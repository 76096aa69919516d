/*
 * Plays, undoes and refuses moves on ChessGame and compares the outcome as text: FEN or EPD for a
 * position, joined lists for moves. Most tests build a game from a FEN that holds just the pieces
 * needed, act on it and check what changed or stayed. Squares and moves are written in upper case
 * and go through the Move helper at the end, which other test classes import as well. The log test
 * sets the static ChessLog hooks, which tests running in parallel also write to.
 */
using System.Collections.Concurrent;

namespace KivoChess.Chess.Tests;

public class ChessGameTests
{
    [Fact]
    public void Undoing_every_move_restores_each_position_and_the_order_of_its_moves()
    {
        // This game only supplies the moves. They are replayed in a second game so that its state
        // can be recorded before each one.
        var played = ChessGame.FromAlgebraicNotation(NotationTests.MorphyAtTheOpera);
        var game = new ChessGame();
        var states = new Stack<string>();
        foreach (var move in played.MoveHistory)
        {
            // Recorded before the move, so the top of the stack is the state that the next undo
            // has to give back.
            states.Push(State());
            game.ExecuteUncheckedMove(move.Move, move.PromotionType);
        }

        while (states.TryPop(out var before))
        {
            Assert.NotNull(game.UndoMove());
            Assert.Equal(before, State());
        }
        // Back at the start, a further undo returns null instead of throwing, and the EPD
        // histories of both colours must have shrunk along with the moves.
        Assert.Null(game.UndoMove());
        Assert.Empty(game.WhiteEPDHistory);
        Assert.Empty(game.BlackEPDHistory);

        // Joining keeps the order of the moves, so an undo that restores the same moves in another
        // order fails too. The opponent's choice depends on that order.
        string State() => $"{game.ChessPosition.FEN}: {string.Join(' ', game.AllAvailableMoves())}";
    }

    /// <summary>
    /// The expected FEN pins the counters and rights as well. Castling raises the half-move count
    /// from 3 to 4, while a capture or pawn move resets it to 0. H1H8 costs White the K right
    /// because the rook leaves, and Black the k right because its rook is taken, which leaves Qq.
    /// The move number after one move is 1 even where the starting FEN says 9.
    /// </summary>
    [Theory]
    [InlineData(
        "r3k2r/8/8/8/8/8/8/R3K2R w KQkq - 3 9",
        "E1G1",
        ChessMoveType.Castle,
        "r3k2r/8/8/8/8/8/8/R4RK1 b kq - 4 1"
    )]
    [InlineData(
        "r3k2r/8/8/8/8/8/8/R3K2R b KQkq - 0 9",
        "E8C8",
        ChessMoveType.Castle,
        "2kr3r/8/8/8/8/8/8/R3K2R w KQ - 1 1"
    )]
    [InlineData(
        "r3k2r/8/8/8/8/8/8/R3K2R w KQkq - 3 9",
        "H1H8",
        ChessMoveType.Normal,
        "r3k2R/8/8/8/8/8/8/R3K3 b Qq - 0 1"
    )]
    [InlineData(
        "4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 1",
        "E5D6",
        ChessMoveType.EnPassant,
        "4k3/8/3P4/8/8/8/8/4K3 b - - 0 1"
    )]
    [InlineData("3nk3/4P3/8/8/8/8/8/4K3 w - - 0 1", "E7D8", ChessMoveType.Promotion, "3Nk3/8/8/8/8/8/8/4K3 b - - 0 1")]
    [InlineData("4k3/3p4/8/8/8/8/8/4K3 b - - 7 1", "D7D5", ChessMoveType.Normal, "4k3/8/8/3p4/8/8/8/4K3 w - d6 0 1")]
    public void A_move_can_be_made_undone_and_made_again(string fen, string move, ChessMoveType type, string after)
    {
        var game = new ChessGame(ChessPosition.FromFEN(fen));

        // The knight matters only for the promotion row, where E7D8 leaves N on D8. The other rows
        // ignore it.
        Assert.Equal(type, game.ExecuteLegalMoveWithFinishedCheck(Move(move), ChessPieceType.Knight));
        Assert.Equal(after, game.ChessPosition.FEN);

        Assert.Equal(Move(move), game.UndoMove());
        // EPD leaves out both counters, so this compares the board, the turn, the castling rights
        // and the en passant target.
        Assert.Equal(ChessPosition.FromFEN(fen).EPD, game.ChessPosition.EPD);

        // The undone move is kept together with its promotion type, so playing it again yields the
        // knight without asking for it anew.
        var undone = game.ReturnAndRemoveLastUndoneMove()!.Value;
        Assert.Equal(type, game.ExecuteLegalMove(undone.Move, undone.PromotionType));
        Assert.Equal(after, game.ChessPosition.FEN);
    }

    /// <summary>
    /// The squares are compared in the order in which they are returned. In the row with the rook
    /// on D8, D1 and D2 are covered: the king loses both, and also C1, because castling would cross
    /// D1. With the rook on B8 only B1 is covered, which the king never touches, so C1 stays.
    /// </summary>
    [Theory]
    [InlineData("4k3/8/8/8/8/8/8/4K3 w K - 0 1", ChessSquare.E1, "D1 F1 D2 E2 F2")] // there is no rook for castling
    [InlineData("4k3/8/8/8/8/8/8/R3K3 w Q - 0 1", ChessSquare.E1, "C1 D1 F1 D2 E2 F2")]
    // Only a square that the rook crosses is attacked.
    [InlineData("1r2k3/8/8/8/8/8/8/R3K3 w Q - 0 1", ChessSquare.E1, "C1 D1 F1 D2 E2 F2")]
    [InlineData("3rk3/8/8/8/8/8/8/R3K3 w Q - 0 1", ChessSquare.E1, "F1 E2 F2")]
    [InlineData("4k3/8/8/8/4r3/8/4N3/4K3 w - - 0 1", ChessSquare.E2, "")] // the knight is pinned
    [InlineData("4k3/8/8/8/4r3/3n4/R7/4K3 w - - 0 1", ChessSquare.A2, "")] // in double check only the king can move
    // An en passant capture would remove both pawns from the row.
    [InlineData("7k/8/8/K2pP2r/8/8/8/8 w - d6 0 1", ChessSquare.E5, "E6")]
    public void A_piece_can_only_move_where_its_king_stays_safe(string fen, ChessSquare from, string expected) =>
        Assert.Equal(expected, string.Join(' ', new ChessGame(ChessPosition.FromFEN(fen)).MovableForPiece(from)));

    [Fact]
    public void In_double_check_all_attackers_are_reported()
    {
        // The rook on E4 and the knight on D3 both attack E1. A2 is asked about too, but neither
        // reaches it.
        var game = new ChessGame(ChessPosition.FromFEN("4k3/8/8/8/4r3/3n4/R7/4K3 w - - 0 1"));
        // The colour passed is that of the side under attack: White goes in, Black's moves come
        // out.
        Assert.Equal(
            "D3E1 E4E1",
            string.Join(
                ' ',
                game.OpponentAttacksOnTiles([ChessSquare.E1, ChessSquare.A2], ChessColor.White)
                    .Select(attack => $"{attack.Start.Name}{attack.End.Name}".ToUpperInvariant())
            )
        );
    }

    [Fact]
    public void An_illegal_move_changes_nothing_and_the_game_knows_whether_only_the_king_forbids_it()
    {
        var game = new ChessGame(ChessPosition.FromFEN("4k3/8/8/8/4r3/8/4N3/4K3 w - - 0 1"));
        var before = game.ChessPosition.FEN;

        // The knight is pinned on the E file, so the move is refused with null rather than an
        // exception.
        Assert.Null(game.ExecuteLegalMoveWithFinishedCheck(Move("E2G3"), ChessPieceType.Queen));
        // A knight can go from E2 to G3 and only the pin forbids it, which gives true. E2E3 is no
        // knight move at all, which gives false.
        Assert.True(game.IsMoveLegalForCheckTooltip(Move("E2G3")));
        Assert.False(game.IsMoveLegalForCheckTooltip(Move("E2E3")));
        Assert.Equal(before, game.ChessPosition.FEN);
    }

    [Fact]
    public void Only_a_hint_can_leave_an_unpromoted_pawn_on_the_last_row()
    {
        var game = new ChessGame(ChessPosition.FromFEN("8/4P2k/8/8/8/8/8/4K3 w - - 0 1"));

        // Even the unchecked method tests the promotion type, and it must do so before recording
        // anything: MoveCount stays 0 and the pawn is still on E7 for the next call.
        var error = Assert.Throws<ChessMoveException>(() =>
            game.ExecuteUncheckedMove(Move("E7E8"), ChessPieceType.King)
        );
        Assert.Equal("Attempting to make an invalid promotion for piece King(w)", error.Message);
        Assert.Equal(0, game.MoveCount);

        // The hint method accepts a pawn as the promotion type. The result is then Normal, not
        // Promotion, and the pawn stands on E8.
        Assert.Equal(ChessMoveType.Normal, game.ExecuteUncheckedMoveForHint(Move("E7E8"), ChessPieceType.Pawn));
        Assert.True(game.Board[ChessSquare.E8]!.Value.IsPawn);
    }

    // After a swap of turns, the en passant target belongs to a pawn of the side to move.
    [Fact]
    public void A_side_that_moves_twice_cannot_capture_its_own_pawn_en_passant()
    {
        var game = new ChessGame();
        game.ExecuteUncheckedMove(Move("E2E4"), ChessPieceType.Queen);
        game.SwapPlayerTurn();

        // White has 30 ordinary moves here. The pawns on D2 and F2 both stand diagonally behind
        // the target E3, so taking it for a capture would add two more.
        Assert.Equal(30, game.AllAvailableMoves().Length);
        // Listing moves may try them on the board, so all 32 pieces must still be there
        // afterwards.
        Assert.Equal(32, game.Board.OccupiedSquares.Count);
    }

    [Fact]
    public void Attacks_are_computed_as_if_the_selected_piece_had_left_its_square()
    {
        var game = new ChessGame(ChessPosition.FromFEN("r3k3/8/8/8/R7/8/1n6/4K3 w - - 0 1"));

        // The rook on A4 stands between A8 and A2. Only when it is treated as gone does the black
        // rook reach A2.
        Assert.Equal([Move("A8A2")], game.OpponentMovesOnTiles([ChessSquare.A2], selectedSquare: ChessSquare.A4));
        // Without a selected piece the rook on A4 is an ordinary target, for the knight and the
        // rook alike. E1 adds nothing, as no black piece reaches it.
        Assert.Equal(
            [Move("B2A4"), Move("A8A4")],
            game.OpponentAttacksOnTiles([ChessSquare.A4, ChessSquare.E1], ChessColor.White)
        );

        // Castling cannot capture anything.
        game = new ChessGame(ChessPosition.FromFEN("4k2r/8/8/8/8/8/8/4K1R1 w k - 0 1"));
        // Black still has the k right, and with the rook lifted from G1 nothing guards F8 or G8.
        // The king's castling move to G8 must be left out all the same, so only the rook's move
        // counts.
        Assert.Equal([Move("H8G8")], game.OpponentMovesOnTiles([ChessSquare.G8], selectedSquare: ChessSquare.G1));
    }

    [Fact]
    public void A_hint_can_look_two_moves_ahead_without_changing_the_position()
    {
        var game = new ChessGame(ChessPosition.FromFEN("7k/4P3/8/8/8/8/8/4K3 w - - 0 1"));
        var before = game.ChessPosition.FEN;

        game.ExecuteUncheckedMoveForHint(Move("E1E2"), ChessPieceType.Pawn);
        // Gives the turn back to White, so that the king's next moves can be asked for from E2.
        // All eight neighbouring squares are free.
        game.SwapPlayerTurn();
        Assert.Equal(8, game.MovableForPieceNextMove(ChessSquare.E2).Length);
        // The undo and the second swap cancel the move and the first swap. The FEN must then match
        // in full, counters included.
        game.UndoMove();
        game.SwapPlayerTurn();

        Assert.Equal(before, game.ChessPosition.FEN);
    }

    [Fact]
    public void A_king_threatens_only_pieces_that_it_could_capture()
    {
        // Neither the knight on E4 nor the bishop on C3 covers D5, so the king can take the pawn
        // here just as in the other position. In the last position the pawn on C4 covers D5, and
        // the king no longer counts as an attacker.
        var guarded = new ChessGame(ChessPosition.FromFEN("8/8/4k3/3P4/4N3/2B5/8/4K3 b - - 0 1"));
        var free = new ChessGame(ChessPosition.FromFEN("8/8/4k3/3P4/8/8/8/4K3 b - - 0 1"));

        Assert.Single(free.OpponentAttacksOnTiles([ChessSquare.D5], ChessColor.White));
        Assert.Single(guarded.OpponentAttacksOnTiles([ChessSquare.D5], ChessColor.White));
        Assert.Empty(
            new ChessGame(ChessPosition.FromFEN("8/8/4k3/3P4/2P5/8/8/4K3 b - - 0 1")).OpponentAttacksOnTiles(
                [ChessSquare.D5],
                ChessColor.White
            )
        );
    }

    [Fact]
    public void Refused_and_legal_moves_are_logged_with_the_board()
    {
        var lines = new ConcurrentQueue<string>(); // because other tests play at the same time
        // Both levels go into one queue, and the assertions only look for a line in it, so lines
        // from other games do no harm.
        ChessLog.Info = lines.Enqueue;
        ChessLog.Warning = lines.Enqueue;
        try
        {
            var game = new ChessGame(ChessPosition.FromFEN("4k3/8/8/8/8/8/8/R3K3 w Q - 7 1"));
            Assert.Null(game.ExecuteLegalMove(Move("A1B2"), ChessPieceType.Queen));
            Assert.Equal(
                ChessMoveType.Castle,
                game.ExecuteLegalMoveWithFinishedCheck(Move("E1C1"), ChessPieceType.Queen)
            );
        }
        finally
        {
            // Cleared even if an assertion fails, so that games in other tests stop writing to
            // this queue.
            ChessLog.Info = null;
            ChessLog.Warning = null;
        }

        // Rows 2 to 7 are empty and row 8 holds only the black king in both boards, so Board needs
        // just the text of row 1. The spaces after each piece are part of the comparison.
        var empty = string.Concat(Enumerable.Repeat(".    ", 8));
        var between = string.Concat("765432".Select(row => $"{row} | {empty}\n"));
        string Board(string first) =>
            $"  +--------------------+\n8 | .    .    .    .    k   .    .    .    \n{between}1 | {first}\n  +--------------------+\n     a  b   c   d   e   f   g   h  ";
        // A refused move is logged with the position in which it was tried, a legal one with the
        // position it leads to. After castling the king is on C1, the rook on D1 and the half-move
        // count has gone from 7 to 8.
        Assert.Contains(
            $"Attempting to make an illegal move A1B2\n4k3/8/8/8/8/8/8/R3K3 w Q - 7 1\n{Board("R  .    .    .    K  .    .    .    ")}",
            lines
        );
        Assert.Contains(
            $"O-O-O\n4k3/8/8/8/8/8/8/2KR4 b - - 8 1\n{Board(".    .    K  R  .    .    .    .    ")}",
            lines
        );
    }

    internal static ChessMove Move(string text) => ChessMove.Parse(text);
}
