/*
 * Counts sprites and compares tile colours to learn which marks the board shows after touches,
 * changed settings and threats. A test sets up its position with the inherited Start; Marked then
 * lists the recoloured tiles, and Count finds the symbols of one kind by the end of their
 * picture's name. Two tests stand apart: one checks the angle of arrows without a board, the other
 * measures what a frame allocates.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Tests the symbols of the board aids, and touches on the board.</summary>
public sealed class BoardMarksTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    private ColorsConfig Colors => World.Assets.Load<ConfigsHolder>("data/configs").ColorsConfig;

    private KivoChessTile Tile(ChessSquare square) => View.Tiles[(int)square];

    /// <summary>
    /// Lists the tiles whose colour is neither of the two plain ones. The order is that of
    /// View.Tiles, rank by rank, and not that of the touches, as in "d5 e5 c7 f7".
    /// </summary>
    private string Marked =>
        string.Join(
            ' ',
            View.Tiles.Where(tile => tile.Color != Colors.WhiteTileColor && tile.Color != Colors.BlackTileColor)
                .Select(tile => tile.Node.Name)
        );

    /// <summary>Returns how many symbols of this kind are visible.</summary>
    private int Count(string mark) =>
        World
            .All<Sprite>()
            .Count(sprite => sprite.Picture?.Name.EndsWith("/" + mark, StringComparison.Ordinal) == true);

    [Fact]
    public void A_piece_can_be_moved_by_touch()
    {
        Start("4k3/8/8/8/8/8/4P3/4K3 w - - 0 1");
        Touch(ChessSquare.E2);
        // The two circles stand for the pawn's possible squares, e3 and e4.
        Assert.Equal(("e2", 2), (Marked, Count("circle")));
        Touch(ChessSquare.E4);
        Assert.Equal(0, Count("circle"));
        Run.Seconds(0.5);
        Assert.Equal(ChessPiece.Parse('P'), Game.Board[ChessSquare.E4]);
        Assert.Equal("e2 e4", Marked);
        CheckAgreement();
    }

    [Fact]
    public void The_tutorial_accepts_only_touches_on_the_expected_square()
    {
        Start("4k3/8/8/8/8/8/4P3/4K3 w - - 0 1");
        Tutorial.TutorialCompleted = false;
        Touch(ChessSquare.E2);
        Assert.Equal("", Marked);
    }

    [Fact]
    public void Marks_appear_and_disappear_at_once_with_their_setting()
    {
        Start("r3k2r/ppp2ppp/8/2bpP3/4n3/8/PPP2PPP/R3K2R w KQkq d6 0 1");
        var (before, pictures) = (Marked, World.All<Sprite>().Count());
        Tap(ChessSquare.E5);
        // Twelve flags give 4096 combinations. Steps of 5 try 820 of them, from 0 up to 4095,
        // where all twelve are set.
        for (var aids = 0; aids < 4096; aids += 5)
            Aids.HintVisualState = (HintVisualState)aids;
        Aids.HintVisualState = (HintVisualState)4095;
        Assert.Equal("d5 e5 c7 f7", Marked);
        Aids.HintVisualState = HintVisualData.Default;
        Tap(ChessSquare.E5);
        // Sprites are counted as well, since a symbol left over from one of the combinations would
        // not show in the tile colours.
        Assert.Equal((before, pictures), (Marked, World.All<Sprite>().Count()));
    }

    [Fact]
    public void Warnings_disappear_with_the_threat()
    {
        Aids.HintVisualState |= HintVisualState.CurrentThreatDirections;
        Start("4k3/8/8/b6r/8/8/8/4K2R w - - 0 1"); // the bishop gives check, and the rook attacks the other rook
        Assert.Equal((2, 2), (Count("bubble"), Count("arrow")));
        View.Marks.Threats.TryHideWarningsOnAIMove([
            new(ChessSquare.A5, ChessSquare.E1),
            new(ChessSquare.H3, ChessSquare.H1),
        ]);
        // Both threats remain, because the rook has only come nearer.
        Assert.Equal((2, 2), (Count("bubble"), Count("arrow")));
        // The square is that of the threatened rook, not of its attacker; the warning for the king
        // stays.
        View.Marks.HideWarning(ChessSquare.H1);
        Assert.Equal((1, 1), (Count("bubble"), Count("arrow")));
        View.Marks.HideAll();
        Assert.Equal((0, 0), (Count("bubble"), Count("arrow")));
        Aids.HintVisualState = HintVisualState.None;
        View.Marks.ShowWarnings();
        Assert.Equal(0, Count("bubble"));
    }

    [Theory]
    [InlineData("e4", "e8", 0, 1)]
    [InlineData("e4", "h4", 1, 0)]
    [InlineData("e4", "a4", -1, 0)]
    [InlineData("e4", "f6", 0.4472f, 0.8944f)]
    [InlineData("e4", "c3", -0.8944f, -0.4472f)]
    public void Arrows_point_to_the_other_square(string from, string to, float x, float y)
    {
        var node = new Node("Arrow") { Turn = MarkPlace.Angle(ChessSquare.Parse(from), ChessSquare.Parse(to)) };
        // An arrow without a turn points along UnitY. From e4 to f6 is one file and two ranks, and
        // divided by the root of 5 this gives 0.4472 and 0.8944.
        var tip = Vector2.Transform(Vector2.UnitY, node.ToWorld);
        Assert.True(Vector2.Distance(new(x, y), tip) < 0.001f, $"{tip}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_board_allocates_nothing_at_rest_or_while_a_piece_is_dragged(bool isDragged)
    {
        Start("4k3/8/8/8/8/8/4P3/4K3 w - - 0 1");
        if (isDragged)
            Run.Press(Tile(ChessSquare.E2));
        else
            Tap(ChessSquare.E2);
        var at = World.Camera.ToPixels(BoardPlaces.Centre(ChessSquare.E3));
        // Ten frames pass first, so that allocations made only once stay out of the measured
        // hundred.
        RunFrames(10);
        Assert.Equal(0, Allocations.Of(() => RunFrames(100)));
        // Confirms that the pawn was still held; otherwise only a resting board would have been
        // measured.
        Assert.Equal(isDragged, Board.Pieces[ChessSquare.E2].IsDragged);

        void RunFrames(int count)
        {
            for (; count > 0; count--)
            {
                at.Y++;
                if (isDragged)
                    World.Input.Move(at);
                World.Frame();
            }
        }
    }
}
