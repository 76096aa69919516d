/*
 * Tests when a press turns into a drag, which nodes hear about it and how it ends. Each test nests
 * cards, adds listeners or scroll areas, and plays a press, some moves and a release. Listeners
 * write to one shared list, so the expected text also fixes the order of events between nodes.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Input;

public sealed class InputDispatcherDragTests : InputTest
{
    [Theory]
    [InlineData(7, "cell pressed, cell released, cell clicked")]
    [InlineData(9, "cell pressed, cell released, list drag begins, list drag, list drag ends")]
    public void A_drag_starts_after_eight_units_and_prevents_the_click(float way, string told)
    {
        // The cell has no drag handler, so the drag goes to the list around it. At 9 units the
        // pointer is still on the cell, which reaches 50 units to each side, so it is the drag
        // that prevents the click.
        var list = Card("list", Page, 300, 300);
        var cell = Card("cell", list);
        Listening<Drags>(list);
        Listening<Presses>(cell);
        Listening<Clicks>(cell);
        Press(At(cell));
        Move(At(cell, way));
        Release(At(cell, way));
        Assert.Equal(told, Told());
    }

    [Fact]
    public void Without_a_drag_handler_a_tap_counts_if_it_ends_on_the_same_button()
    {
        var button = Card("button", Page);
        Listening<Clicks>(button);
        Listening<Clicks>(Card("other", Page, x: 150));
        // The pointer travels 80 units but stays on the button, from -40 to 40. The second
        // release, at 150, hits the middle of the other card, and neither card is clicked.
        Press(At(button, -40));
        Release(At(button, 40));
        Assert.Equal("button clicked", Told());
        Press(At(button));
        Release(At(button, 150));
        Assert.Equal("", Told());
    }

    [Fact]
    public void A_drag_that_is_passed_on_reaches_the_next_handler_completely()
    {
        var pager = Card("pager", Page, 300, 300);
        var list = Card("list", pager, 200, 200);
        // The pager also tries to pass the drag on, but no node above it handles drags. PassOn
        // then returns false, and the pager begins the drag itself. On the list, the handler that
        // passed the drag on hears nothing more, while the second one continues.
        Listening<Drags>(pager).PassesOn = true;
        Listening<Drags>(list).PassesOn = true;
        Listening<Drags>(list);
        Press(At(list));
        Move(At(list, 20));
        Move(At(list, 25));
        Release(At(list, 25));
        Assert.Equal(
            "list passes on, list drag begins, pager drag begins, list drag, pager drag, list drag, pager drag, list drag ends, pager drag ends",
            Told()
        );
    }

    [Theory]
    [InlineData(-100, 99, true)]
    [InlineData(5, 100, false)]
    [InlineData(100, 100, false)]
    public void A_vertical_drag_scrolls_a_list_and_a_horizontal_one_turns_the_page_around_it(
        float right,
        float up,
        bool turns
    )
    {
        var pager = Card("pager", Page, 200, 300);
        var pages = new Box("pages", pager) { ExtraSize = new(600, 300) };
        var view = Card("view", pages, 200, 300);
        var rows = new Box("rows", view) { ExtraSize = new(200, 900) };
        var cell = Card("cell", rows);
        Listening<Clicks>(cell);
        var sideways = pager.Add<ScrollArea>();
        sideways.Content = pages;
        sideways.Horizontal = true;
        var upright = view.Add<ScrollArea>();
        upright.Content = rows;
        upright.Vertical = true;
        Frame();
        var (page, row) = (pages.Offset.X, rows.Offset.Y);
        // Whole pixels keep the sums exact, so that right and up stay equal in the row with 100
        // and 100. That tie goes to the vertical list.
        var from = Vector2.Round(At(cell));
        Press(from);
        Move(from + new Vector2(right, up));
        Move(from + new Vector2(right, up) * 2);
        Assert.Equal(turns, pages.Offset.X != page);
        Assert.Equal(!turns, rows.Offset.Y != row);
        Release(from);
        Assert.Equal("", Told());
    }

    [Theory]
    [InlineData("destroyed", "list drag")]
    [InlineData("switched off", "list drag, list drag ends")]
    [InlineData("taken away", "list drag, list drag ends")]
    public void The_end_of_a_drag_is_reported_to_all_handlers_that_still_exist(string how, string told)
    {
        var list = Card("list", Page, 300, 300);
        Listening<Drags>(list);
        Press(At(list));
        Move(At(list, 20));
        // Discards the beginning of the drag, so that the expected text starts with the move to
        // 30.
        Told();
        Move(At(list, 30));
        if (how == "destroyed")
            list.Destroy();
        if (how == "switched off")
            list.Active = false;
        if (how == "taken away")
            World.Input.Leave();
        // These positions refer to the page because the list may be destroyed by now. The two
        // events must not add a second end of the drag.
        Move(At(Page, 40));
        Release(At(Page, 40));
        Assert.Equal(told, Told());
    }
}
