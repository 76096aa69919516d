/*
 * Checks where a grid puts its cells and how much room it asks for. The first test places five
 * cells in a box of fixed size under different settings. The other two change the available width
 * or height and check that the number of lines follows, once through a column that asks for the
 * grid's height and once through the page.
 */
namespace KivoChess.Engine.Tests.Layout;

public sealed class GridTests : LayoutTest
{
    [Theory]
    [InlineData("free", "0 0 30 20 | 35 0 30 20 | 70 0 30 20 | 0 22 30 20 | 35 22 30 20")]
    [InlineData("columns", "0 0 30 20 | 35 0 30 20 | 0 22 30 20 | 35 22 30 20 | 0 44 30 20")]
    [InlineData("rows", "0 0 30 20 | 35 0 30 20 | 70 0 30 20 | 0 22 30 20 | 35 22 30 20")]
    [InlineData("columns down", "0 0 30 20 | 0 22 30 20 | 0 44 30 20 | 35 0 30 20 | 35 22 30 20")]
    [InlineData("free down", "0 0 30 20 | 0 22 30 20 | 0 44 30 20 | 0 66 30 20 | 35 0 30 20")]
    [InlineData("free right-bottom", "70 22 30 20 | 35 22 30 20 | 0 22 30 20 | 70 0 30 20 | 35 0 30 20")]
    [InlineData("columns centred", "17.5 12 30 20 | 52.5 12 30 20 | 17.5 34 30 20 | 52.5 34 30 20 | 17.5 56 30 20")]
    public void A_grid_fills_line_by_line(string how, string places)
    {
        // The size makes the line lengths countable: three cells across need 3 * 30 + 2 * 5 = 100
        // and just fit, while four cells down need 4 * 20 + 3 * 2 = 86 of 88, so the fifth begins
        // a new column. Centred in two columns, the block is 65 x 64 and starts at (100 - 65) / 2
        // = 17.5 and (88 - 64) / 2 = 12.
        var box = new Box("grid", Page) { ExtraSize = new(100, 88) };
        var grid = box.Add<Grid>();
        grid.Cell = new(30, 20);
        grid.Gap = new(5, 2);
        if (how.Contains("columns", StringComparison.Ordinal))
            grid.Columns = 2;
        if (how.Contains("rows", StringComparison.Ordinal))
            grid.Rows = 2;
        if (how.Contains("down", StringComparison.Ordinal))
            grid.Axis = Axis.Down;
        if (how.Contains("right-bottom", StringComparison.Ordinal))
            grid.StartCorner = new(1, 0);
        if (how.Contains("centred", StringComparison.Ordinal))
            grid.Align = new(0.5f);
        for (var i = 0; i < 5; i++)
            _ = new Box($"{i}", box);
        box.LayOutNow();
        Assert.Equal(places, box.Places());
    }

    [Fact]
    public void A_grid_without_fixed_lines_gets_the_height_that_it_needs_at_its_width()
    {
        var column = Column("column", Page);
        column.SetSize(Axis.Horizontal, 100);
        column.Get<Stack>()!.SpreadWidth = true;
        var cells = new Box("cells", column);
        var grid = cells.Add<Grid>();
        grid.Cell = new(30, 20);
        for (var i = 0; i < 7; i++)
            _ = new Box($"{i}", cells);
        column.LayOutNow();
        // Seven cells at three per line need three lines of 20. At a width of 60 only two fit in a
        // line, which makes four lines and a height of 80.
        Assert.Equal("0 0 100 60", cells.Place());
        column.SetSize(Axis.Horizontal, 60);
        column.LayOutNow();
        Assert.Equal("0 0 60 80", cells.Place());
    }

    [Fact]
    public void A_grid_filled_downwards_gets_more_columns_when_its_window_becomes_lower()
    {
        var cells = new Box("cells", Page);
        cells.FillParent();
        var grid = cells.Add<Grid>();
        grid.Cell = new(30, 200);
        grid.Axis = Axis.Down;
        for (var i = 0; i < 3; i++)
            _ = new Box($"{i}", cells);
        World.Frame();
        Assert.Equal("0 0 30 200 | 0 200 30 200 | 0 400 30 200", cells.Places());
        Page.SetSize(Axis.Vertical, 400);
        World.Frame();
        Assert.Equal("0 0 30 200 | 0 200 30 200 | 30 0 30 200", cells.Places());
    }
}
