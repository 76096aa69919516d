/*
 * Plays the board scene through a Table, which taps controls, makes moves written as two squares,
 * such as e2e4, and returns the position as text. The computer replies some time after the
 * player's move. Tests therefore wait until Board/Thinking is gone before they rely on the
 * position, unless they are about what happens during that time. They start from the menu, or from
 * a given FEN with Table.With.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo.Tests;

public class ChessGameGUITests
{
    /// <summary>
    /// Rows run from the eighth rank down to the first, with capitals for white and a dot for each
    /// empty square.
    /// </summary>
    private const string Start = "rnbqkbnr/pppppppp/......../......../......../......../PPPPPPPP/RNBQKBNR";

    /// <summary>
    /// Pressed in turn, three in each of the computer's turns. As seven is no multiple of three,
    /// the group changes: 0 1 2, then 3 4 5, then 6 0 1.
    /// </summary>
    private static readonly string[] _buttons =
    [
        "Game/Play/First/Undo",
        "Game/Play/First/Redo",
        "Game/Play/Move",
        "Game/Play/Second/PGN",
        "Game/Play/Third/Restart",
        "Game/Play/Third/Quit",
        "Game/Claim/Draw",
    ];

    [Fact]
    public void Buttons_that_are_pressed_while_the_computer_thinks_do_not_disturb_the_game()
    {
        using var table = new Table("Board");
        table.Tap("Menu/Start");
        // A second ChessGameAI chooses the moves of the simulated player, so that the game runs to
        // a real end.
        var player = new ChessGameAI(new(10));
        var presses = 0;
        for (var move = 0; move < 60 && !table.IsVisible("Board/Finished"); move++)
        {
            player = Copy(table, player);
            var mine = player.AITurnToMove()!.Value;
            table.Move($"{mine}".ToLowerInvariant());
            if (table.IsVisible("Board/Promotion"))
                table.Tap("Promotion/Row/Queen");
            if (table.IsVisible("Board/Finished"))
                break;
            // The presses below test something only if the computer is thinking at this moment.
            Assert.True(table.IsVisible("Board/Thinking"));
            var before = table.Pieces;
            for (var i = 0; i < 3; i++)
                table.Tap(_buttons[presses++ % _buttons.Length]);
            Assert.Equal(before, table.Pieces);
            table.Run.Until(() => !table.IsVisible("Board/Thinking"));
            // The computer must still make its move after the presses, so none of them has stopped
            // it.
            Assert.NotEqual(before, table.Pieces);
        }
        // Three presses a turn make this at least 11 turns of the computer, enough for each button
        // to have been pressed more than once.
        Assert.True(presses > 30);
        Assert.Contains(
            table.Text("Board/Finished/Text"),
            (string[])
                [
                    "Won by white",
                    "Won by black",
                    "Draw by ThreeFoldsRepetition",
                    "Draw by Stalemate",
                    "Draw by InsufficientMaterial",
                    "Draw by FiftyMoveRule",
                ]
        );
    }

    /// <summary>
    /// Returns a game with the position on the screen. Castling and en passant are left out, because the simulated
    /// player does not use them.
    /// </summary>
    private static ChessGameAI Copy(Table table, ChessGameAI before)
    {
        // An empty row becomes 8 and any other dot a 1, so "....P..." turns into "1111P111".
        var rows = table.Pieces.Split('/').Select(static row => row.Replace("........", "8").Replace(".", "1"));
        // White is to move, since the copy is made in the player's turn. The move counter starts
        // at 0 and earlier positions are not carried over, so draws by repetition or by fifty
        // moves are found by the scene alone.
        return new(before.Level, ChessPosition.FromFEN($"{string.Join('/', rows)} w - - 0 1"));
    }

    [Theory]
    [InlineData("6k1/5ppp/8/8/8/8/5PPP/R5K1 w - - 0 1", "a1a8", 1)]
    [InlineData("r5k1/5ppp/8/8/8/8/5PPP/6K1 b - - 0 1", "a8a1", 0)]
    public void After_a_checkmate_the_position_bar_shows_only_the_winners_colour(string fen, string move, float white)
    {
        using var table = Table.With(fen);
        // The bar must not stand at its end before the move, or the check after the mate would
        // prove nothing.
        Assert.NotEqual(white, White());
        table.Move(move);
        Assert.Equal(white, White());
        // Undoing the mate has to take the bar away from its end again.
        table.Tap("First/Undo");
        Assert.NotEqual(white, White());

        float White() => table.Run.Find<Image>("Position/Bar/White").Fill;
    }

    [Fact]
    public void A_press_marks_the_legal_moves_and_an_illegal_drop_puts_the_piece_back()
    {
        using var table = new Table("Board");
        table.Tap("Menu/Start");
        // The piece is pressed but not released, because the marks are there only while it is
        // held.
        table.Run.Press(table.Board.WorldPositionOf(ChessSquare.E2, ofPiece: true));
        Assert.Equal("e3 e4", table.TintedSquares(TileTints.Legal));
        table.Run.Release();
        Assert.Equal("", table.TintedSquares(TileTints.Legal));
        // E5 is empty at the start, so there is nothing to pick up and the square is marked as
        // refused.
        table.Run.Press(table.Board.WorldPositionOf(ChessSquare.E5));
        Assert.Equal("e5", table.TintedSquares(TileTints.Refused));
        table.Run.Release();

        // None of these is legal: a pawn three squares ahead, a piece put back on its own square,
        // a black pawn, and a rook through its own pawn.
        table.Move("e2e5 e2e2 e7e5 a1a3");
        Assert.Equal(Start, table.Pieces);
        // A drop outside the board must also put the piece back.
        table.Run.Drag(table.Board.WorldPositionOf(ChessSquare.E2, ofPiece: true), "Header/Title");
        Assert.Equal(Start, table.Pieces);
    }

    [Fact]
    public void A_piece_can_be_dragged_between_two_frames()
    {
        using var table = new Table("Board");
        table.Tap("Menu/Start");
        var (hand, camera) = (table.Run.World.Input, table.Run.World.Camera);
        // Press and release both reach the input before the next frame runs, so one frame has to
        // handle the whole drag, each end at its own place.
        hand.Press(camera.ToPixels(table.Board.WorldPositionOf(ChessSquare.E2, ofPiece: true)), PointerButton.Left);
        hand.Release(camera.ToPixels(table.Board.WorldPositionOf(ChessSquare.E4)), PointerButton.Left);
        table.Run.Frames(1);
        Assert.Contains("/....P.../", table.Pieces);
    }

    [Fact]
    public void Moves_can_be_undone_and_played_again_until_a_different_one_is_made()
    {
        using var table = new Table("Board");
        table.Tap("Menu/Start");
        foreach (var move in (string[])["e2e4", "g1f3", "b1c3"])
        {
            table.Move(move);
            table.Run.Until(() => !table.IsVisible("Board/Thinking"));
        }
        var end = table.Pieces;
        // Three moves and three replies are six steps, and each key press takes back one of them.
        for (var i = 0; i < 6; i++)
            table.Run.Press(Key.Left);
        Assert.Equal(Start, table.Pieces);
        Assert.False(table.IsEnabled("First/Undo"));

        // Each redo plays the player's move and the computer's reply.
        for (var i = 0; i < 3; i++)
            table.Tap("First/Redo");
        Assert.Equal(end, table.Pieces);
        Assert.False(table.IsEnabled("First/Redo"));

        for (var i = 0; i < 6; i++)
            table.Tap("First/Undo");
        // The game was first opened with e2e4. Another move makes the undone ones unreachable, so
        // there is nothing left to redo.
        table.Move("d2d4");
        Assert.False(table.IsEnabled("First/Redo"));
    }

    [Fact]
    public void Without_the_computer_the_player_moves_both_sides()
    {
        using var table = new Table("Board");
        table.Tap("Menu/Start");
        table.Tap("Computer/Switch");
        table.Run.Seconds(0.3);
        Assert.False(table.IsEnabled("Play/Move"));
        // Castling is entered as the king's move e1g1; the rook on f1 in the expected position
        // shows that it has moved along.
        table.Move("e2e4 e7e5 g1f3 b8c6 f1b5 a7a6 e1g1");
        Assert.Equal("r.bqkbnr/.ppp.ppp/p.n...../.B..p.../....P.../.....N../PPPP.PPP/RNBQ.RK.", table.Pieces);
        Assert.Equal("Current Turn = Black", table.Text("Status/Turn/Text"));
        Assert.False(table.IsVisible("Board/Thinking"));
        table.Tap("Second/PGN");
        Assert.Equal(
            "1.e4 e5 2.Nf3 Nc6 3.Bb5 a6 4.O-O ",
            table.Run.Find<ScrollArea>("Card/View").Content!.Children[10].Get<Label>()!.Text
        );
        // The first Back closes only the card with the PGN.
        table.Run.Back();
        Assert.False(table.IsVisible("Chess/PGN"));
        table.Run.Back();
        table.Run.Frames(2);
        // The back key must not close the board, because the unsaved game would be lost.
        Assert.NotEqual("MainMenu", table.Run.Scene);
        // Once the game is saved, the same key may leave the board.
        table.Tap("Second/Save");
        table.Run.Back();
        table.Run.Frames(2);
        Assert.Equal("MainMenu", table.Run.Scene);
    }

    [Fact]
    public void A_move_during_the_computers_turn_waits_until_it_has_moved()
    {
        using var table = Table.With("7k/8/8/8/8/8/P6P/K7 w - - 0 1");
        // The first move is played at once; the second falls into the computer's turn and is
        // queued.
        table.Move("a2a3 h2h4");
        // E4 is empty, so this is no move and must not push the queued one out.
        table.Move("e4e5");
        Assert.Equal("h2 h4", table.TintedSquares(TileTints.Queued));
        Assert.EndsWith("P......./.......P/K.......", table.Pieces);
        table.Run.Until(() => table.Pieces.Contains("/.......P/P......./......../K......."));
        table.Run.Until(() => !table.IsVisible("Board/Thinking"));

        // A move that waits for the computer's turn to end is ignored if it has become illegal.
        table.Move("a3a4 a4b5");
        // The pawn has nothing to capture on b5, yet the move is queued: whether it is legal is
        // decided only when its turn comes.
        Assert.Equal("a4 b5", table.TintedSquares(TileTints.Queued));
        table.Run.Until(() => !table.IsVisible("Board/Thinking"));
        // Both pawns stand on the fourth rank, so the queued capture was dropped.
        Assert.Contains("P......P", table.Pieces);

        // A move that waits for the computer's turn is cancelled by a redo.
        table.Tap("First/Undo");
        // One undo took back only the computer's reply. It is the computer's turn again, and this
        // move has to wait.
        table.Move("a4a5");
        Assert.Equal("a4 a5", table.TintedSquares(TileTints.Queued));
        table.Tap("First/Redo");
        Assert.Equal("", table.TintedSquares(TileTints.Queued));
        table.Move("h4h5");
        table.Run.Until(() => !table.IsVisible("Board/Thinking"));
        // One pawn is on h5 and the other still on a4, so the cancelled a4a5 was not played later.
        Assert.Contains("P/P", table.Pieces);
    }

    [Fact]
    public void The_computer_can_capture_a_piece_that_the_player_holds()
    {
        // After a2a3 the black king can only take the knight on g8, as g7 is covered by the white
        // king and h7 by the pawn. The reply is therefore certain.
        using var table = Table.With("6Nk/8/5KP1/8/8/8/P7/8 w - - 0 1");
        table.Move("a2a3");
        table.Run.Press(table.Board.WorldPositionOf(ChessSquare.G8, ofPiece: true));
        Assert.Equal(new ChessPiece(ChessPieceType.Knight, ChessColor.White), table.Board.HeldPiece);
        table.Run.Until(() => !table.IsVisible("Board/Thinking"));
        Assert.Null(table.Board.HeldPiece);
        // Letting go after the capture must not put the knight back on the board.
        table.Run.Release();
        Assert.StartsWith("......k.", table.Pieces);
    }

    [Fact]
    public void A_pawn_on_the_last_row_becomes_what_the_player_chooses()
    {
        using var table = Table.With("1r5k/P7/8/8/8/8/8/K7 w - - 0 1");
        table.Tap("Computer/Switch");
        table.Move("a7b8");
        Assert.True(table.IsVisible("Board/Promotion"));
        // While the choice of a piece is open, other moves are ignored, so the king stays on a1.
        table.Move("a1a2");
        Assert.EndsWith("K.......", table.Pieces);
        table.Tap("Row/Knight");
        Assert.StartsWith(".N.....k/......../", table.Pieces);

        table.Tap("First/Undo");
        Assert.StartsWith(".r.....k/P......./", table.Pieces);
        // Redo asks for the piece again and does not repeat the knight, so a rook can be chosen
        // this time.
        table.Tap("First/Redo");
        table.Tap("Row/Rook");
        Assert.StartsWith(".R.....k/......../", table.Pieces);

        // Another button cancels the choice of a piece.
        table.Tap("First/Undo");
        table.Move("a7a8");
        table.Tap("Third/Restart");
        Assert.False(table.IsVisible("Board/Promotion"));
        Assert.StartsWith(".r.....k/P......./", table.Pieces);
    }

    [Fact]
    public void Draws_can_be_claimed_in_the_players_own_turn()
    {
        using var table = Table.With("k7/8/8/8/8/8/8/K6R w - - 0 1");
        table.Tap("Computer/Switch");
        table.Move("h1h2");
        table.Tap("Claim/Draw");
        // White has just moved. The player still counts as white, even though he moves both sides
        // without the computer.
        Assert.Equal("Wait for your turn", table.Text("Draw/Face/Text"));
        // The starting position returns after b8a8 for the second time and after the last move for
        // the third, now with white to move.
        table.Move("a8b8 h2h1 b8a8 h1h2 a8b8 h2h1 b8a8");
        Assert.Equal("Threefold Repetition / Fifty Moves Rule", table.Text("Draw/Face/Text"));
        table.Tap("Claim/Draw");
        Assert.Equal("Draw by ThreeFoldsRepetition", table.Text("Board/Finished/Text"));
        table.Dispose();

        // The FEN counts 99 half-moves without a capture or pawn move. The next one makes 100,
        // fifty for each side, so the claim made before it ends the game as soon as it is played.
        using var long_ = Table.With("k7/8/8/8/8/8/8/K6R w - - 99 80");
        long_.Tap("Claim/Draw");
        Assert.Equal("Fifty Move Rule Next Move", long_.Text("Draw/Face/Text"));
        long_.Move("h1h2");
        Assert.Equal("Draw by FiftyMoveRule", long_.Text("Board/Finished/Text"));
        Assert.Equal("Threefold Repetition / Fifty Moves Rule", long_.Text("Draw/Face/Text"));
    }

    [Fact]
    public void A_saved_game_is_continued_in_a_later_run()
    {
        using var table = new Table("Board");
        Assert.False(table.IsVisible("Menu/Continue"));
        table.Tap("Menu/Start");
        table.Move("e2e4");
        table.Run.Until(() => !table.IsVisible("Board/Thinking"));
        table.Tap("Second/Save");
        Assert.False(table.IsEnabled("Second/Save"));
        var saved = table.Pieces;
        // Made after saving, so it must be missing when the game is continued.
        table.Move("d2d4");

        table.Restart("Board");
        table.Tap("Menu/Continue");
        Assert.Equal(saved, table.Pieces);
        // One undo for the reply and one for e2e4: the save has to hold the moves and not just the
        // last position.
        table.Tap("First/Undo");
        table.Tap("First/Undo");
        Assert.Equal(Start, table.Pieces);

        // A game that was saved during the computer's turn continues with that turn.
        table.Move("d2d4");
        table.Tap("Second/Save");
        table.Restart("Board");
        table.Tap("Menu/Continue");
        Assert.True(table.IsVisible("Board/Thinking"));
    }

    /// <summary>
    /// The cases are a text that is no PGN, a board without kings, and a readable position with a
    /// move that the king cannot make.
    /// </summary>
    [Theory]
    [InlineData("nonsense")]
    [InlineData("[Level \"4\"]\n[FEN \"8/8/8/8/8/8/8/8 w - - 0 1\"]\n\n")]
    [InlineData("[Level \"4\"]\n[FEN \"7k/8/8/8/8/8/8/K7 w - - 0 1\"]\n\n1.Ka5 ")]
    public void A_damaged_save_is_renamed_and_a_new_game_can_start(string text)
    {
        using var table = new Table(
            "Board",
            world => world.Files.Write("demo/board.pgn", System.Text.Encoding.UTF8.GetBytes(text)),
            "board.pgn cannot be read"
        );
        Assert.False(table.IsVisible("Menu/Continue"));
        Assert.True(table.IsVisible("Board/Finished"));
        // The damaged text is kept under another name, so a new save does not overwrite it.
        Assert.True(table.Run.World.Files.Exists("demo/board.pgn.damaged1"));
        table.Tap("Menu/Start");
        Assert.Equal(Start, table.Pieces);
    }

    [Fact]
    public void A_position_that_cannot_be_read_leaves_the_scene_in_its_menu()
    {
        using var table = new Table("Board");
        var scene = table.Run.Find<ChessGameGUI>("Chess");
        Fields.Set(scene, "startWithFen", true);
        Fields.Set(scene, "fenString", "a nice position");
        // The error is announced before the tap that causes it.
        table.Run.ExpectError("Invalid fen provided");
        table.Tap("Menu/Start");
        Assert.True(table.IsVisible("Controls/Menu"));
        Fields.Set(scene, "fenString", "7k/8/8/8/8/8/8/K7 b - - 0 1");
        table.Tap("Menu/Start");
        // Black is to move in this position, so the player gets black. The start works although
        // the one before it failed.
        Assert.Equal("Player Color = Black", table.Text("Status/Player/Text"));
    }
}
