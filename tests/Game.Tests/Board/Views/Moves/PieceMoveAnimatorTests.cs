using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Tests the board's animations with a clock in steps of a hundredth of a second.</summary>
public sealed class PieceMoveAnimatorTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    private const double Step = 0.01;

    /// <summary>Returns the seconds until the animation calls back. Checks that it calls back only once.</summary>
    private double Time(Action<Action> animation, Action<double>? eachStep = null)
    {
        World.Clock.SetFixedStep(Step);
        var ended = 0;
        double seconds = -Step;
        double end = 0; // an animation that is started between two frames begins with the next frame
        animation(() => ended++);
        while (seconds < 1)
        {
            Run.Frames(1);
            seconds += Step;
            if (ended > 0 && end == 0)
                end = seconds;
            eachStep?.Invoke(seconds);
        }
        Assert.Equal(1, ended);
        return Math.Round(end, 2);
    }

    private double TimeMove(string way, bool isMain = true, Action<double>? eachStep = null)
    {
        var move = new ChessMove(ChessSquare.Parse(way.AsSpan(0, 2)), ChessSquare.Parse(way.AsSpan(2)));
        var piece = Board.Pieces[move.Start];
        var end = BoardPlaces.ForPiece(move.End, Game.Board[move.Start]!.Value.Type);
        var time = Time(then => View.PieceMoveAnimator.Animate(move, piece, end, isMain, then), eachStep);
        Assert.True(Vector3.Distance(end, piece.Node.WorldPosition) < 1e-5f);
        return time;
    }

    [Theory]
    [InlineData("a1a2", 0.35)]
    [InlineData("a1a5", 0.35)]
    [InlineData("a1a6", 0.4375)]
    [InlineData("a1a7", 0.49497)]
    [InlineData("b1h7", 0.49497)]
    public void The_duration_of_a_move_depends_on_its_distance(string way, double exact)
    {
        Start("4k3/8/8/8/8/8/8/RB2K3 w - - 0 1");
        Assert.Equal(Math.Ceiling(100 * exact) / 100, TimeMove(way, isMain: false), 3);
        Start("4k3/8/8/8/8/8/8/RB2K3 w - - 0 1");
        Assert.Equal(Math.Ceiling(100 * (exact + 0.05)) / 100, TimeMove(way), 3);
    }

    [Fact]
    public void The_two_tiles_of_the_last_move_are_coloured_one_after_another()
    {
        Start("4k3/8/8/8/8/8/8/RB2K3 w - - 0 1");
        Tap(ChessSquare.A1);
        var colors = World.Assets.Load<ConfigsHolder>("data/configs").ColorsConfig;
        var (start, end) = (View.Tiles[(int)ChessSquare.A1], View.Tiles[(int)ChessSquare.A4]);
        TimeMove("a1a4", eachStep: seconds =>
        {
            if (seconds < 0.045)
                Assert.NotEqual(colors.PlayerMovedTileEndColor, end.Color);
            if (seconds > 0.055)
                Assert.Equal(colors.PlayerMovedTileEndColor, end.Color);
            if (seconds < 0.045)
                Assert.Equal(colors.PlayerSelectedTileColor, start.Color);
            if (seconds is > 0.07 and < 0.24)
                Assert.NotEqual(colors.PlayerMovedTileStartColor, start.Color);
            if (seconds > 0.255)
                Assert.Equal(colors.PlayerMovedTileStartColor, start.Color);
            Assert.Equal(seconds < 0.245, View.SelectedTileShadow.Square is not null);
        });
    }

    [Fact]
    public void Without_the_aid_the_old_square_loses_its_colour()
    {
        Start("4k3/8/8/8/8/8/8/RB2K3 w - - 0 1");
        Aids.HintVisualState &= ~HintVisualState.LastMove;
        var own = View.Tiles.Select(tile => tile.Color).ToArray();
        Tap(ChessSquare.A1);
        View.Marks.HideHints();
        Assert.Equal(0.35, TimeMove("a1a4", eachStep: _ => Assert.Equal(own, View.Tiles.Select(tile => tile.Color))));
    }

    [Fact]
    public void A_moving_piece_covers_the_rows_that_it_passes_but_not_those_in_front()
    {
        Start("4k3/8/8/8/8/8/8/R3K3 w - - 0 1");
        var rook = Board.Pieces[ChessSquare.A1];
        var orders = new List<int>();
        TimeMove("a1a4", eachStep: _ =>
        {
            if (orders.LastOrDefault() != rook.SortingOrder)
                orders.Add(rook.SortingOrder);
        });
        Assert.Equal([16, 17, 15, 11], orders);
        orders.Clear();
        Start("4k3/8/8/8/8/8/8/R3K3 w - - 0 1");
        rook = Board.Pieces[ChessSquare.A1];
        TimeMove("a1d1", eachStep: _ => Assert.Equal(16, rook.SortingOrder));
    }

    [Fact]
    public void A_promoted_pawn_shrinks_while_the_new_piece_grows()
    {
        Start("4k3/P7/8/8/8/8/8/4K3 w - - 0 1");
        var pawn = Board.Pieces[ChessSquare.A7];
        var place = BoardPlaces.ForPiece(ChessSquare.A8, ChessPieceType.Queen);
        var queen = View.PieceMaker.Make(ChessPiece.Parse('Q'), place);
        var time = Time(
            then => View.PawnPromotionAnimator.Animate(pawn, queen, place, then),
            seconds =>
            {
                Assert.Equal(seconds < 0.145, pawn.Node.Active);
                if (seconds < 0.105)
                    Assert.Equal(0, queen.Node.Scale.X);
                if (seconds is > 0.12 and < 0.4)
                    Assert.InRange(queen.Color.A, 0.0001f, 0.9999f);
            }
        );
        Assert.Equal(0.41, time);
        Assert.Equal((1, 1, 1, 1), (queen.Node.Scale.X, queen.Color.A, pawn.Node.Scale.X, pawn.Color.A));
    }

    [Fact]
    public void The_bubble_of_a_thinking_opponent_fades_in_a_fifth_of_a_second_and_repeats()
    {
        World.Clock.SetFixedStep(Step);
        var bubble = View.Thinking.Node.GetBelow<HintThinking>()!;
        View.Thinking.ShowThinking(ChessSquare.E8);
        Run.Frames(10);
        Assert.InRange(bubble.Node.Scale.X, 0.61f, 0.99f);
        Run.Frames(20);
        Assert.Equal(1, bubble.Node.Scale.X);
        var dot = bubble.Node.Find("One")!;
        var sizes = new List<float>();
        for (var i = 0; i < 330; i++)
        {
            Run.Frames(1);
            sizes.Add(dot.Scale.X);
        }
        Assert.Equal(1.2f, sizes.Max(), 3);
        Assert.Equal(sizes[..165], sizes[165..], (a, b) => MathF.Abs(a - b) < 0.001f); // one cycle takes 1.65 seconds

        View.Thinking.HideThinking();
        Assert.Equal(1, dot.Scale.X);
        Run.Frames(21);
        Assert.False(bubble.Node.Active);
    }
}
