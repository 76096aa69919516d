/*
 * Checks the layout as a whole, with stacks, fitted boxes, text and a scroll area nested in each
 * other. Most tests lay out a tree, change one thing in it and compare the new places. Some call
 * LayOutNow to get the result at once, others run a frame and so check that the change alone leads
 * to a new layout. One test runs many frames only to measure what they allocate.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Layout;

public sealed class LayoutRunnerTests : LayoutTest
{
    [Fact]
    public void The_layout_allocates_nothing()
    {
        var view = new Box("view") { ExtraSize = new(300, 600) };
        var rows = new Box("rows", view) { Anchors = new(new(0, 1), new(1, 1)), Pivot = new(0.5f, 1) };
        rows.Add<Stack>().SpreadWidth = true;
        rows.Add<Fit>().Height = true;
        for (var i = 0; i < 50; i++)
        {
            var row = new Box($"{i}", rows);
            row.Add<Stack>().Axis = Axis.Right;
            _ = new Box("icon", row) { ExtraSize = new(30, 30) };
            new Box("text", row).Add<SizeHint>().PreferredHeight = 20;
        }
        var area = view.Add<ScrollArea>();
        area.Content = rows;
        area.Vertical = true;
        var hint = rows.GetBelow<SizeHint>()!;

        // The first run is not measured. It takes the allocations that happen only once, such as
        // those of code that runs for the first time.
        Frames();
        Assert.Equal(0, Allocations.Of(Frames));

        void Frames()
        {
            for (var i = 0; i < 50; i++)
            {
                // Changing the height in every second frame and the scroll position in every fifth
                // mixes frames with one change, both or none, so each of these must do without
                // allocations.
                if (i % 2 == 0)
                    hint.PreferredHeight = 20 + i;
                if (i % 5 == 0)
                    area.Position = new(0, i / 50f);
                World.Frame();
            }
        }
    }

    [Fact]
    public void A_card_grows_with_the_text_that_wraps_deep_inside_it()
    {
        var card = Column("card", Page);
        card.Add<Fit>().Height = true;
        card.SetSize(Axis.Horizontal, 100);
        card.Get<Stack>()!.Padding = new(10, 5, 10, 5);
        var row = new Box("row", card);
        row.Add<Stack>().Axis = Axis.Right;
        var icon = new Box("icon", row) { ExtraSize = new(30, 30) };
        var text = Text(row, 5);
        var button = new Box("button", card) { ExtraSize = new(40, 25) };

        card.LayOutNow();
        // The padding leaves 80 for the row, and the icon leaves 50 of it for the text. Five
        // letters of 10 fit in one line of 20, so the icon sets the row's height: 5 + 30 + 25 + 5
        // = 65.
        Assert.Equal(new Vector2(100, 65), card.Size);
        Assert.Equal(
            ("10 5 80 30", "0 0 30 30", "30 0 50 20", "30 35 40 25"),
            (row.Place(), icon.Place(), text.Place(), button.Place())
        );

        SetLetters(text, 13); // 13 letters need three lines, because the text is 50 wide
        card.LayOutNow();
        // Three lines of 20 make the row 60 high, so the card needs 5 + 60 + 25 + 5 = 95 and the
        // button moves down by 30.
        Assert.Equal(new Vector2(100, 95), card.Size);
        Assert.Equal(("10 5 80 60", "30 0 50 60", "30 65 40 25"), (row.Place(), text.Place(), button.Place()));

        SetLetters(text, 2); // the row shrinks to the height of the icon again
        World.Frame();
        Assert.Equal(new Vector2(100, 65), card.Size);
        Assert.Equal("30 0 20 20", text.Place());
    }

    [Fact]
    public void A_group_in_a_plain_box_follows_the_group_around_it()
    {
        var outer = Column("outer", Page);
        outer.FillParent();
        outer.Get<Stack>()!.SpreadWidth = true;
        // The frame has no group of its own, so a new page width must pass through it to reach the
        // inner column. The insets take 20 on each side: 300 - 40 = 260, and later 500 - 40 = 460.
        var frame = new Box("frame", outer) { ExtraSize = new(0, 100) };
        var inner = Column("inner", frame);
        inner.FillParent();
        inner.Insets = new(20, 0, 20, 0);
        inner.Get<Stack>()!.SpreadWidth = true;
        var line = new Box("line", inner) { ExtraSize = new(0, 1) };

        World.Frame();
        Assert.Equal("0 0 260 1", line.Place());
        Page.SetSize(Axis.Horizontal, 500);
        World.Frame();
        Assert.Equal("0 0 460 1", line.Place());
    }

    [Fact]
    public void Inactive_children_are_left_out_of_the_layout()
    {
        var column = Column("column", Page);
        column.Add<Fit>().Height = true;
        var boxes = Enumerable
            .Range(1, 4)
            .Select(i => new Box($"{i}", column) { ExtraSize = new(10, i * 10) })
            .ToArray();
        boxes[1].Active = false;
        column.LayOutNow();
        // Without the second box the heights are 10 + 30 + 40 = 80, and no gap remains in its
        // place.
        Assert.Equal((80, "45 0 10 10 | 45 10 10 30 | 45 40 10 40"), (column.Size.Y, column.Places()));

        boxes[1].Active = true;
        boxes[0].Destroy();
        // The order of the children decides the order in the column, so the box of 40 now comes
        // first: 40 + 20 + 30 = 90.
        boxes[3].Index = 0;
        column.LayOutNow();
        Assert.Equal((90, "45 0 10 40 | 45 40 10 20 | 45 60 10 30"), (column.Size.Y, column.Places()));
    }

    [Fact]
    public void An_inactive_window_can_be_measured()
    {
        Page.Active = false;
        var popup = Column("popup", Page);
        var fit = popup.Add<Fit>();
        fit.Width = true;
        fit.Height = true;
        Text(popup, 7);
        // The popup itself is active and only its page is not. Seven letters of 10 in one line
        // still give 70 x 20.
        popup.LayOutNow();
        Assert.Equal(new Vector2(70, 20), popup.Size);
    }

    [Fact]
    public void A_disabled_group_does_not_move_its_children()
    {
        var column = Column("column", Page);
        var child = new Box("child", column) { ExtraSize = new(10, 10) };
        column.LayOutNow();
        column.Get<Stack>()!.Enabled = false;
        // The layout would put the child at the top centre, so an offset that survives shows that
        // the disabled stack wrote nothing. Enabling it must be enough for the next frame to move
        // the child back.
        child.Offset = new(7, 7);
        column.LayOutNow();
        Assert.Equal(new Vector2(7, 7), child.Offset);
        column.Get<Stack>()!.Enabled = true;
        World.Frame();
        Assert.Equal("45 0 10 10", child.Place());
    }
}
