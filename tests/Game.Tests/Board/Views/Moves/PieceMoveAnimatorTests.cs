/*
 * Measures how long a piece takes to move, and watches tile colours and drawing order on the way.
 * TimeMove starts the animator directly, without playing the move in the game, and returns the
 * time that the inherited Time reports; its eachStep callback holds the checks made during the
 * movement. The piece is left on its end square, so a second move in the same test begins with a
 * new Start.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class PieceMoveAnimatorTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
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
        // Time is counted in hundredths, so 0.4375 becomes 0.44. The exact time is 0.35 for one or
        // four tiles and 0.35 * 5 / 4 for five; six tiles and the longer diagonal share 0.35 times
        // the root of 2. A main move takes 0.05 more.
        Assert.Equal(Math.Ceiling(100 * exact) / 100, TimeMove(way, isMain: false), 3);
        Start("4k3/8/8/8/8/8/8/RB2K3 w - - 0 1");
        Assert.Equal(Math.Ceiling(100 * (exact + 0.05)) / 100, TimeMove(way), 3);
    }

    [Fact]
    public void The_two_tiles_of_the_last_move_are_coloured_one_after_another()
    {
        Start("4k3/8/8/8/8/8/8/RB2K3 w - - 0 1");
        // Selects the rook, so that its tile begins in the selected colour and has a shadow to
        // lose.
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
    public void Without_the_aid_for_the_last_move_no_tile_stays_coloured()
    {
        Start("4k3/8/8/8/8/8/8/RB2K3 w - - 0 1");
        Aids.HintVisualState &= ~HintVisualState.LastMove;
        var own = View.Tiles.Select(tile => tile.Color).ToArray();
        Tap(ChessSquare.A1);
        View.Marks.HideHints();
        // The move is still a main one, yet without this aid the extra 0.05 seconds are gone.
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
            // Records only changes of the order, so a value held for many steps appears once.
            if (orders.LastOrDefault() != rook.SortingOrder)
                orders.Add(rook.SortingOrder);
        });
        Assert.Equal([16, 17, 15, 11], orders);
        orders.Clear();
        Start("4k3/8/8/8/8/8/8/R3K3 w - - 0 1");
        rook = Board.Pieces[ChessSquare.A1];
        TimeMove("a1d1", eachStep: _ => Assert.Equal(16, rook.SortingOrder));
    }
}
