/*
 * Checks how competing size requests on one box are settled: rank decides first, and among equal
 * ranks the larger preferred size wins.
 */
namespace KivoChess.Engine.Tests.Layout;

public sealed class SizeRequestTests : LayoutTest
{
    [Fact]
    public void The_size_request_with_the_highest_rank_wins_then_the_largest()
    {
        var box = new Box("box", Page);
        SetLetters(box, 8);
        var first = box.Add<SizeHint>();
        var second = box.Add<SizeHint>();
        first.PreferredWidth = 30;
        second.PreferredWidth = 40;
        Assert.Equal(new(0, 40, 0), SizeRequest.Of(box, Axis.Horizontal));
        // Neither hint sets a height, so the letters decide: a box without width fits one letter
        // per line, 8 * 20 = 160.
        Assert.Equal(new(0, 160, 0), SizeRequest.Of(box, Axis.Vertical));
        first.Rank = 2;
        Assert.Equal(30, SizeRequest.Of(box, Axis.Horizontal).Preferred);
        first.Rank = second.Rank = -1;
        Assert.Equal(80, SizeRequest.Of(box, Axis.Horizontal).Preferred);
    }
}
