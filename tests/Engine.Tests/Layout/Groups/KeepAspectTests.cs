/*
 * Checks the size and place that a fixed ratio gives to a box inside its parent, and that groups
 * inside such a box are laid out with the resulting width and not with that of the parent.
 */
namespace KivoChess.Engine.Tests.Layout;

public sealed class KeepAspectTests : LayoutTest
{
    [Theory]
    [InlineData(200, 100, 2, false, "0 0 200 100")]
    [InlineData(200, 100, 1, false, "50 0 100 100")]
    [InlineData(200, 100, 4, false, "0 25 200 50")]
    [InlineData(200, 100, 1, true, "0 -50 200 200")]
    [InlineData(200, 100, 4, true, "-100 0 400 100")]
    public void A_box_with_a_fixed_ratio_fits_into_its_parent_or_covers_it(
        float width,
        float height,
        float ratio,
        bool cover,
        string place
    )
    {
        var picture = new Box("picture", Page);
        var keep = picture.Add<KeepAspect>();
        keep.Ratio = ratio;
        keep.Cover = cover;
        // This frame fits the picture to the page's first size, so the next one must refit it
        // after the page has changed. For a ratio of 1 in 200 x 100, fitting gives 100 x 100 and
        // covering gives 200 x 200, both centred.
        World.Frame();
        Page.ExtraSize = new(width, height);
        World.Frame();
        Assert.Equal(place, picture.Place());
    }

    [Fact]
    public void Content_of_a_box_with_a_fixed_ratio_is_laid_out_for_its_final_width()
    {
        var column = Column("column", Page);
        Text(column, 40);
        var square = new Box("square", column);
        square.Add<SizeHint>().MinWidth = 60;
        square.Get<SizeHint>()!.MinHeight = 20;
        var badge = new Box("badge", square);
        badge.Add<KeepAspect>();
        var inside = Column("inside", badge);
        inside.FillParent();
        inside.Get<Stack>()!.SpreadWidth = true;
        var line = new Box("line", inside) { ExtraSize = new(0, 1) };
        // The badge is a square in a box of 60 x 20, so it becomes 20 x 20 and starts at (60 - 20)
        // / 2 = 20. The line must be 20 wide; 60 would mean that it was laid out before the ratio
        // was applied.
        column.LayOutNow();
        Assert.Equal(("20 0 20 20", "0 0 20 1"), (badge.Place(), line.Place()));
    }
}
