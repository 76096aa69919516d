using System.Numerics;

namespace KivoChess.Engine.Tests.Layout;

public sealed class GridTests : IDisposable
{
    private readonly World _world = new(new());
    private readonly Box _page = new("page") { ExtraSize = new(300, 600) };

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_card_grows_with_the_text_that_wraps_deep_inside_it()
    {
        var card = Column("card", _page);
        card.Add<Fit>().Height = true;
        card.SetSize(Axis.Horizontal, 100);
        card.Get<Stack>()!.Padding = new(10, 5, 10, 5);
        var row = new Box("row", card);
        row.Add<Stack>().Axis = Axis.Right;
        var icon = new Box("icon", row) { ExtraSize = new(30, 30) };
        var text = Text(row, 5);
        var button = new Box("button", card) { ExtraSize = new(40, 25) };

        card.LayOutNow();
        Assert.Equal(new Vector2(100, 65), card.Size);
        Assert.Equal(
            ("10 5 80 30", "0 0 30 30", "30 0 50 20", "30 35 40 25"),
            (row.Place(), icon.Place(), text.Place(), button.Place())
        );

        SetLetters(text, 13); // 13 letters need three lines, because the text is 50 wide
        card.LayOutNow();
        Assert.Equal(new Vector2(100, 95), card.Size);
        Assert.Equal(("10 5 80 60", "30 0 50 60", "30 65 40 25"), (row.Place(), text.Place(), button.Place()));

        SetLetters(text, 2); // the row shrinks to the height of the icon again
        _world.Frame();
        Assert.Equal(new Vector2(100, 65), card.Size);
        Assert.Equal("30 0 20 20", text.Place());
    }

    [Fact]
    public void A_group_in_a_plain_box_follows_the_group_around_it()
    {
        var outer = Column("outer", _page);
        outer.FillParent();
        outer.Get<Stack>()!.SpreadWidth = true;
        var frame = new Box("frame", outer) { ExtraSize = new(0, 100) };
        var inner = Column("inner", frame);
        inner.FillParent();
        inner.Insets = new(20, 0, 20, 0);
        inner.Get<Stack>()!.SpreadWidth = true;
        var line = new Box("line", inner) { ExtraSize = new(0, 1) };

        _world.Frame();
        Assert.Equal("0 0 260 1", line.Place());
        _page.SetSize(Axis.Horizontal, 500);
        _world.Frame();
        Assert.Equal("0 0 460 1", line.Place());
    }

    [Fact]
    public void Inactive_children_are_left_out_of_the_layout()
    {
        var column = Column("column", _page);
        column.Add<Fit>().Height = true;
        var boxes = Enumerable
            .Range(1, 4)
            .Select(i => new Box($"{i}", column) { ExtraSize = new(10, i * 10) })
            .ToArray();
        boxes[1].Active = false;
        column.LayOutNow();
        Assert.Equal((80, "45 0 10 10 | 45 10 10 30 | 45 40 10 40"), (column.Size.Y, column.Places()));

        boxes[1].Active = true;
        boxes[0].Destroy();
        boxes[3].Index = 0;
        column.LayOutNow();
        Assert.Equal((90, "45 0 10 40 | 45 40 10 20 | 45 60 10 30"), (column.Size.Y, column.Places()));
    }

    [Theory]
    [InlineData(false, 120)]
    [InlineData(true, 50)]
    public void Fitting_takes_the_preferred_or_the_smallest_width(bool narrow, float width)
    {
        var popup = new Box("popup", _page);
        var hint = popup.Add<SizeHint>();
        hint.MinWidth = 50;
        hint.PreferredWidth = 120;
        hint.PreferredHeight = 30;
        var fit = popup.Add<Fit>();
        fit.Width = true;
        fit.UsesMinWidth = narrow;
        popup.LayOutNow();
        Assert.Equal(new Vector2(width, 0), popup.Size);
    }

    [Fact]
    public void The_size_request_with_the_highest_rank_wins_then_the_largest()
    {
        var box = new Box("box", _page);
        SetLetters(box, 8);
        var first = box.Add<SizeHint>();
        var second = box.Add<SizeHint>();
        first.PreferredWidth = 30;
        second.PreferredWidth = 40;
        Assert.Equal(new(0, 40, 0), SizeRequest.Of(box, Axis.Horizontal));
        Assert.Equal(new(0, 160, 0), SizeRequest.Of(box, Axis.Vertical));
        first.Rank = 2;
        Assert.Equal(30, SizeRequest.Of(box, Axis.Horizontal).Preferred);
        first.Rank = second.Rank = -1;
        Assert.Equal(80, SizeRequest.Of(box, Axis.Horizontal).Preferred);
    }

    [Theory]
    [InlineData(200, 100, 2, false, "0 0 200 100")]
    [InlineData(200, 100, 1, false, "50 0 100 100")]
    [InlineData(200, 100, 4, false, "0 25 200 50")]
    [InlineData(200, 100, 1, true, "0 -50 200 200")]
    [InlineData(200, 100, 4, true, "-100 0 400 100")]
    public void A_fixed_ratio_fits_into_the_parent_or_covers_it(
        float width,
        float height,
        float ratio,
        bool cover,
        string place
    )
    {
        var picture = new Box("picture", _page);
        var keep = picture.Add<KeepAspect>();
        keep.Ratio = ratio;
        keep.Cover = cover;
        _world.Frame();
        _page.ExtraSize = new(width, height);
        _world.Frame();
        Assert.Equal(place, picture.Place());
    }

    [Fact]
    public void Content_of_a_box_with_a_fixed_ratio_is_laid_out_for_its_final_width()
    {
        var column = Column("column", _page);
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
        column.LayOutNow();
        Assert.Equal(("20 0 20 20", "0 0 20 1"), (badge.Place(), line.Place()));
    }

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
        var box = new Box("grid", _page) { ExtraSize = new(100, 88) };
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
        var column = Column("column", _page);
        column.SetSize(Axis.Horizontal, 100);
        column.Get<Stack>()!.SpreadWidth = true;
        var cells = new Box("cells", column);
        var grid = cells.Add<Grid>();
        grid.Cell = new(30, 20);
        for (var i = 0; i < 7; i++)
            _ = new Box($"{i}", cells);
        column.LayOutNow();
        Assert.Equal("0 0 100 60", cells.Place());
        column.SetSize(Axis.Horizontal, 60);
        column.LayOutNow();
        Assert.Equal("0 0 60 80", cells.Place());
    }

    [Fact]
    public void A_grid_filled_downwards_gets_more_columns_when_its_window_becomes_lower()
    {
        var cells = new Box("cells", _page);
        cells.FillParent();
        var grid = cells.Add<Grid>();
        grid.Cell = new(30, 200);
        grid.Axis = Axis.Down;
        for (var i = 0; i < 3; i++)
            _ = new Box($"{i}", cells);
        _world.Frame();
        Assert.Equal("0 0 30 200 | 0 200 30 200 | 0 400 30 200", cells.Places());
        _page.SetSize(Axis.Vertical, 400);
        _world.Frame();
        Assert.Equal("0 0 30 200 | 0 200 30 200 | 30 0 30 200", cells.Places());
    }

    [Fact]
    public void An_inactive_window_can_be_measured()
    {
        _page.Active = false;
        var popup = Column("popup", _page);
        var fit = popup.Add<Fit>();
        fit.Width = true;
        fit.Height = true;
        Text(popup, 7);
        popup.LayOutNow();
        Assert.Equal(new Vector2(70, 20), popup.Size);
    }

    [Fact]
    public void A_disabled_group_does_not_move_its_children()
    {
        var column = Column("column", _page);
        var child = new Box("child", column) { ExtraSize = new(10, 10) };
        column.LayOutNow();
        column.Get<Stack>()!.Enabled = false;
        child.Offset = new(7, 7);
        column.LayOutNow();
        Assert.Equal(new Vector2(7, 7), child.Offset);
        column.Get<Stack>()!.Enabled = true;
        _world.Frame();
        Assert.Equal("45 0 10 10", child.Place());
    }

    private static Box Column(string name, Box parent)
    {
        var box = new Box(name, parent) { ExtraSize = new(100, 100) };
        box.Add<Stack>().Align = new(0.5f, 1);
        return box;
    }

    private static Box Text(Box parent, int letters)
    {
        var text = new Box("text", parent);
        SetLetters(text, letters);
        return text;
    }

    private static void SetLetters(Box box, int count)
    {
        (box.Get<Letters>() ?? box.Add<Letters>()).Count = count;
        box.World.Layout.Changed(box);
    }
}
