/*
 * Plays drags and clicks in a running game and checks where the piece is, which moves are in the
 * history and what is selected. Start comes first in each test, because it creates _run and
 * _player and waits until the player may move. Middle and Near turn the names of squares into
 * places to press and drop, and TilesFrom measures how far a piece is from its square. A dropped
 * move waits for confirmation, so tests wait for IsToConfirm before they confirm, cancel or drag
 * again.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Drags pieces in the real game, with a mouse or on a phone.</summary>
public sealed class PieceDragTests : IDisposable
{
    /// <summary>The pawn on e4 can capture another one.</summary>
    private const string Position = "4k3/8/8/3p4/4P3/8/P6P/4K2R w K - 0 1";

    /// <summary>Maximum distance, in tiles, between a piece and its place. Pawns stand a little lower.</summary>
    private const float Tolerance = 0.05f;

    /// <summary>
    /// Both stay null until Start has run, so Dispose checks for null.
    /// </summary>
    private TestRun _run = null!;
    private MatchPlayer _player = null!;

    private KivoChessTile TileOf(string square) => _run.World.First<BoardView>()!.Tiles[(int)ChessSquare.Parse(square)];

    /// <summary>
    /// A move is listed as soon as it is made, even before it is confirmed. Moves are separated by
    /// a space, so a check for "E4D5 " also demands a reply after it.
    /// </summary>
    private string Moves => string.Join(' ', _player.Game.MoveHistory.Select(done => done.Move));

    public void Dispose() => _run?.Dispose();

    [Theory]
    [InlineData("tablet")]
    [InlineData("phone")]
    public void A_dragged_piece_follows_the_pointer_and_stays_where_it_is_dropped(string device)
    {
        Start(device);
        var pawn = Piece("e4");
        _run.Press(Near("e4"));
        _run.MoveTo(Middle("c3"));
        Assert.InRange(TilesFrom("c3", pawn), 0, Tolerance);
        Assert.All(_run.World.First<BoardView>()!.Node.AllBelow<Visual>().Where(other => other != pawn), other =>
            Assert.True((other.Order?.Order ?? 0) < pawn.Order!.Value.Order, $"{other} covers the piece")
        );

        _run.MoveTo(Near("d5"));
        Assert.True(TileOf("d5").IsHighlighted);
        _run.Release();
        // The drop at Near is about 0.42 tiles from the middle. From there the distance may not
        // grow in any frame, since each pass makes the last value the new limit, until the pawn is
        // within the tolerance.
        for (var distance = 0.5f; distance > Tolerance; _run.Frames(1))
        {
            Assert.InRange(TilesFrom("d5", pawn), 0, distance);
            distance = TilesFrom("d5", pawn);
        }
        _run.Until(() => MatchPlayer.IsToConfirm);
        _player.Confirm();
        _run.Until(() => _player.MayMove);
        Assert.StartsWith("E4D5 ", Moves, StringComparison.Ordinal);
    }

    [Fact]
    public void A_drag_that_is_interrupted_makes_no_move()
    {
        Start("tablet");
        // A move and its reply stand in the history first, so the undo key below would change
        // Moves if it took effect during a drag.
        _player.Move(ChessMove.Parse("a2a3"));
        _player.Confirm();
        _run.Until(() => _player.MayMove);
        var moves = Moves;

        Interrupt(_run.Back);
        Interrupt(() => _run.RightClick(Middle("h4")));
        Interrupt(() => _run.Press(Key.Undo));
        Interrupt(_run.World.Input.Leave); // the window has lost the focus
        Interrupt(() => _run.Resize(1000, 900));
        Interrupt(() => _run.Resize(800, 1100));
        Interrupt(() => MatchPlayer.Service<GameController>().OpenSettings());
        // The settings opened by the last interruption must be closed before h2 can be pressed
        // again.
        _run.Tap("Safe/Done");
        Interrupt(() => _run.MoveTo("NavBar/Settings"), "NavBar/Settings");
        Interrupt(() => _run.MoveTo(new Vector3(9, 9, 0)), new Vector3(9, 9, 0)); // outside the window

        void Interrupt(Action action, TestRun.Target? dropAt = null)
        {
            var pawn = Piece("h2");
            _run.Press(Middle("h2"));
            _run.MoveTo(Middle("h4"));
            Assert.InRange(TilesFrom("h4", pawn), 0, Tolerance);
            action();
            // By default the drop is on h3, a legal square for this pawn, so a drag that had
            // survived the interruption would change Moves.
            _run.MoveTo(dropAt ?? Middle("h3"));
            _run.Release();
            _run.Seconds(0.5);
            Assert.Equal((moves, pawn), (Moves, Piece("h2")));
            Assert.InRange(TilesFrom("h2", pawn), 0, Tolerance);
        }
    }

    [Fact]
    public void A_piece_that_is_dropped_on_a_wrong_square_returns_and_stays_selected()
    {
        Start("tablet");
        // h5 is out of reach, h2 is the pawn's own square and h1 holds the player's rook. Passing
        // over h4 must not count, although a drop there would be legal.
        foreach (var square in (string[])["h5", "h2", "h1"])
        {
            _run.Press(Middle("h2"));
            _run.MoveTo(Middle("h4"));
            _run.MoveTo(Middle(square));
            _run.Release();
            _run.Seconds(0.5);
            Assert.Equal(("", ChessSquare.H2), (Moves, _player.Board.SelectedPiece));
            Assert.InRange(TilesFrom("h2", Piece("h2")), 0, Tolerance);
        }
    }

    [Fact]
    public void Castling_en_passant_and_promotion_can_be_dragged()
    {
        Start("tablet", "1n2k3/P7/8/3pP3/8/8/8/4K2R w K d6 0 1");
        Expect("e1", "g1", "1n2k3/P7/8/3pP3/8/8/8/5RK1");
        Expect("e5", "d5", "1n2k3/P7/3P4/8/8/8/8/4K2R"); // onto the captured pawn, as many players do
        _run.Drag(Middle("a7"), Middle("b8"));
        _run.Tap("Pieces/Queen");
        _run.Until(() => MatchPlayer.IsToConfirm);
        Assert.StartsWith("1Q2k3/8/8/3pP3/8/8/8/4K2R ", _player.Game.ChessPosition.FEN, StringComparison.Ordinal);

        // Compares only the placement part of the FEN, which ends at the first space. Cancel then
        // takes the move back, so that the next drag starts from the same position.
        void Expect(string from, string to, string pieces)
        {
            _run.Drag(Middle(from), Middle(to));
            _run.Until(() => MatchPlayer.IsToConfirm);
            Assert.StartsWith(pieces + " ", _player.Game.ChessPosition.FEN, StringComparison.Ordinal);
            foreach (var (square, piece) in _player.Board.Pieces)
                Assert.InRange(TilesFrom(square.Name, piece), 0, Tolerance);
            _run.Tap("Answers/Cancel");
            _run.Until(() => _player.MayMove);
        }
    }

    [Fact]
    public void The_player_learns_why_a_dragged_piece_cannot_leave_the_king()
    {
        Start("tablet", "4k3/7p/8/b7/8/2N5/7P/4K3 w - - 0 1");
        // The knight on c3 stands between the bishop on a5 and the king on e1, so this jump would
        // expose the king.
        _run.Drag(Middle("c3"), Middle("b5"));
        _run.Seconds(0.5);
        Assert.True(_run.Shown<CheckKingTooltip>());
        Assert.InRange(TilesFrom("c3", Piece("c3")), 0, Tolerance);
    }

    /// <summary>A hand is not quite still during a click.</summary>
    [Fact]
    public void A_short_movement_within_the_square_is_a_click()
    {
        Start("tablet");
        Shake("h2", selects: true);
        Shake("h2", selects: false);
        Shake("h2", selects: true);
        Shake("a2", selects: false); // a click on another piece only ends the selection
        _player.Move(ChessMove.Parse("e4d5"));
        _run.Until(() => MatchPlayer.IsToConfirm);
        // The pawn on d5 is not confirmed yet, so this click confirms the move instead of
        // selecting the piece, and the opponent replies.
        Shake("d5", selects: false);
        _run.Until(() => _player.MayMove);
        Assert.StartsWith("E4D5 ", Moves, StringComparison.Ordinal);

        void Shake(string square, bool selects)
        {
            _run.Seconds(0.6); // otherwise it would be a double click
            _run.Drag(Middle(square), Near(square));
            Assert.Equal(selects ? ChessSquare.Parse(square) : null, _player.Board.SelectedPiece);
        }
    }

    [Fact]
    public void An_unconfirmed_piece_can_be_dragged_to_another_square()
    {
        Start("tablet");
        _run.Drag(Middle("h2"), Middle("h4"));
        _run.Until(() => MatchPlayer.IsToConfirm);
        _run.Drag(Middle("h4"), Middle("h3"));
        _run.Until(() => MatchPlayer.IsToConfirm);
        // There is one entry, because the second drag replaces h2h4 instead of adding a move.
        Assert.Equal("H2H3", Moves);
        _run.Drag(Middle("h3"), Middle("h2"));
        _run.Seconds(0.5);
        Assert.Equal(("", true), (Moves, _player.MayMove));
    }

    [Fact]
    public void A_piece_that_is_pressed_during_the_opponents_turn_follows_as_soon_as_it_can_move()
    {
        Start("tablet");
        _player.Move(ChessMove.Parse("a2a3"));
        _player.Confirm();
        _run.Until(() => _player.Board.IsAiMoving);
        var pawn = Piece("h2");
        _run.Press(Middle("h2"));
        _run.MoveTo(Middle("h4"));
        // The pawn waits on h2 while the opponent moves, though the pointer is already at h4.
        Assert.InRange(TilesFrom("h2", pawn), 0, Tolerance);
        _run.Until(() => _player.MayMove);
        _run.Seconds(0.2);
        Assert.InRange(TilesFrom("h4", pawn), 0, Tolerance);
        _run.Release();
        Assert.EndsWith(" H2H4", Moves, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("tablet")]
    [InlineData("phone")]
    public void A_click_that_slips_over_the_edge_of_its_square_is_no_drag(string device)
    {
        Start(device);
        Slip("h2", 6);
        Assert.Equal(("", ChessSquare.H2), (Moves, _player.Board.SelectedPiece));
        _player.Touch(ChessSquare.H4);
        _run.Until(() => MatchPlayer.IsToConfirm);
        _run.Seconds(0.6); // otherwise the next click would belong to a double click
        // Counts as a click on the unconfirmed pawn and so confirms its move.
        Slip("h4", -6);
        _run.Until(() => !MatchPlayer.IsToConfirm);
        Assert.StartsWith("H2H4", Moves, StringComparison.Ordinal);

        void Slip(string square, float units)
        {
            // Starts 0.48 tiles from the middle, on the side of the movement, so 0.02 tiles are
            // enough to cross the edge. Positive units slip from h2 up to h3, negative ones from
            // h4 down to h3.
            var nearEdge = new Vector3(0, 0.48f * MathF.Sign(units), 0) * BoardPlaces.TileSize;
            _run.Drag(Middle(square) + nearEdge, new Vector2(0, units), 0.05);
        }
    }

    private void Start(string device, string position = Position)
    {
        _run = MatchPlayer.Start(DeviceProfile.Named(device));
        _player = new(_run);
        _player.StartFrom(position);
        _run.Until(() => _player.MayMove);
    }

    private KivoChessPiece Piece(string square) => _player.Board.Pieces[ChessSquare.Parse(square)];

    private static Vector3 Middle(string square) => BoardPlaces.Centre(ChessSquare.Parse(square));

    /// <summary>Returns a position near a corner of the square.</summary>
    private static Vector3 Near(string square) => Middle(square) + new Vector3(0.3f, -0.3f, 0) * BoardPlaces.TileSize;

    /// <summary>Returns the distance between a visible piece and its place on a square.</summary>
    private static float TilesFrom(string square, KivoChessPiece piece)
    {
        // Takes a pawn's place as the reference for every kind of piece; Tolerance absorbs the
        // small difference.
        var place = BoardPlaces.ForPiece(ChessSquare.Parse(square), ChessPieceType.Pawn);
        return Vector2.Distance(piece.VisiblePosition, new(place.X, place.Y)) / BoardPlaces.TileSize;
    }
}
