/*
 * Tests which node a pointer event reaches and what can suppress or interrupt it. Most tests stack
 * cards at the same position, where a card created later lies in front of its earlier sibling, and
 * then change one thing before or during a tap. Events first find the frontmost card that takes
 * touches and then go up through its ancestors to a handler, never to a card behind it. Listeners
 * record what they receive in a shared list, which Told returns and empties.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Input;

public sealed class InputDispatcherTests : InputTest
{
    /// <summary>The first click may close the upper of two cards. The second click then hits the lower one.</summary>
    [Theory]
    [InlineData(true, 0.1, 0, "upper clicked")]
    [InlineData(true, 0.3, 0, "upper clicked")]
    [InlineData(true, 0.6, 0, "upper clicked, lower clicked")]
    [InlineData(true, 0.1, 20, "upper clicked, lower clicked")]
    [InlineData(false, 0.1, 0, "upper clicked, upper clicked")]
    public void The_second_half_of_a_double_click_never_presses_a_button_that_has_just_appeared(
        bool closes,
        double pause,
        float away,
        string told
    )
    {
        Listening<Clicks>(Card("lower", Page));
        var upper = Card("upper", Page);
        Listening<Clicks>(upper);
        // The first tap always reaches the upper card. If that card then closes, a second tap at
        // the same place is dropped after 0.1 or 0.3 seconds but counts after 0.6. A tap 20 units
        // away still hits the lower card and counts at once, because it is too far away for a
        // double click. If the card stays open, both taps count.
        Tap(At(upper));
        if (closes)
            upper.Active = false;
        Frame(pause);
        Tap(At(Page, x: away));
        Assert.Equal(told, Told());
    }

    /// <summary>
    /// For example, a player undoes a move, moves another piece, and confirms it with a button in the same position.
    /// </summary>
    [Fact]
    public void Two_clicks_with_a_press_elsewhere_in_between_are_no_double_click()
    {
        var (lower, upper) = (Card("lower", Page), Card("upper", Page));
        Listening<Clicks>(lower);
        Listening<Clicks>(upper);
        Tap(At(upper));
        upper.Active = false;
        Frame(0.1);
        // This point is outside both cards, which end at 50, so the tap clicks nothing. It still
        // separates the other two taps, although the pauses are short.
        Tap(At(Page, x: 60));
        Frame(0.1);
        Tap(At(lower));
        Assert.Equal("upper clicked, lower clicked", Told());
    }

    /// <summary>Tests everything that can keep a touch from the upper of two cards.</summary>
    [Theory]
    [InlineData("nothing", "upper clicked")]
    [InlineData("transparent", "upper clicked")]
    [InlineData("takes no touches", "lower clicked")]
    [InlineData("gate closed", "lower clicked")]
    [InlineData("gate closed above", "lower clicked")]
    [InlineData("group takes no touches", "lower clicked")]
    [InlineData("group faded out", "lower clicked")]
    [InlineData("group stands alone", "upper clicked")]
    [InlineData("group disabled", "upper clicked")]
    [InlineData("inactive", "lower clicked")]
    [InlineData("clipped away", "lower clicked")]
    [InlineData("canvas below", "lower clicked")]
    [InlineData("mirrored away", "lower clicked")]
    [InlineData("disabled listener", "")]
    public void A_touch_reaches_the_frontmost_card_that_can_take_it(string what, string told)
    {
        Listening<Clicks>(Card("lower", Page));
        var window = Sheet("window");
        // The upper card reaches from -30 to 70 and the lower one from -50 to 50, so the tap at 10
        // lies on both. The window is a second sheet in front of the page.
        var frame = new Box("frame", window) { ExtraSize = new(150, 150) };
        var upper = Card("upper", frame, x: 20);
        var clicks = Listening<Clicks>(upper);
        if (what == "transparent")
            upper.Get<Image>()!.Color = Color.Clear;
        if (what == "takes no touches")
            upper.Get<Image>()!.TakesTouches = false;
        if (what == "gate closed")
            frame.Add<TouchGate>().Enabled = false;
        if (what == "gate closed above")
        {
            // The open gate further down must not undo the closed one above it.
            window.Add<TouchGate>().Enabled = false;
            frame.Add<TouchGate>();
        }
        if (what == "group takes no touches")
            frame.Add<Group>().TakesTouches = false;
        if (what == "group faded out")
            frame.Add<Group>().Opacity = 0;
        if (what == "group stands alone")
        {
            // Standing alone frees the inner group from the setting of the group above it, so the
            // upper card can be touched.
            window.Add<Group>().TakesTouches = false;
            frame.Add<Group>().Alone = true;
        }
        if (what == "group disabled")
            frame.Add<Group>().Interactable = false;
        if (what == "inactive")
            frame.Active = false;
        if (what == "clipped away")
        {
            // The frame now covers -225 to -75, while the card is moved back to the middle of the
            // page. The tap hits the card's own area but lies outside the clip.
            frame.Add<Clip>();
            frame.Offset = new(-150, 0);
            upper.Offset = new(150, 0);
        }
        if (what == "canvas below")
            window.Get<Canvas>()!.Order = new(-1);
        if (what == "mirrored away")
        {
            frame.Scale = new(-1, 1);
            upper.Offset = new(90, 0);
        }
        // The image still takes the touch, so the click does not fall through to the lower card.
        if (what == "disabled listener")
            clicks.Enabled = false;
        Tap(At(Page, x: 10));
        Assert.Equal(told, Told());
    }

    [Fact]
    public void Sprites_in_the_world_can_be_touched_like_boxes()
    {
        var piece = new Node("piece") { Position = new(1, 2, 0) };
        var sprite = piece.Add<Sprite>();
        sprite.Size = new(0.5f);
        sprite.TakesTouches = true;
        Listening<Presses>(piece);
        // The point is 0.2 units from the node in both directions, within half the sprite's size
        // of 0.25. The release at a corner of the screen still goes to the piece, because it
        // received the press.
        Press(World.Camera.ToPixels(new(1.2f, 2.2f, 0)));
        Release(Vector2.Zero);
        Assert.Equal("piece pressed, piece released", Told());
    }

    [Fact]
    public void Events_go_to_all_handlers_on_the_nearest_node_that_has_one()
    {
        var row = Card("row", Page);
        var icon = Card("icon", row, 20, 20);
        // Each kind of event looks for its own nearest handler, starting at the icon. Presses stop
        // there and reach both listeners but not the row, the click goes on to the row, and the
        // wheel gets as far as the page.
        Listening<Clicks>(row);
        Listening<Wheels>(Page);
        Listening<Presses>(icon);
        Listening<Presses>(icon);
        Listening<Presses>(row);
        Tap(At(icon));
        Assert.Equal("icon pressed, icon pressed, icon released, icon released, row clicked", Told());
        World.Input.Wheel(At(icon), new(0, -2));
        Frame();
        Assert.Equal("page wheel -2", Told());
    }

    [Theory]
    [InlineData("destroyed", "")]
    [InlineData("switched off", "cell released")]
    [InlineData("taken away", "cell released")]
    [InlineData("covered", "cell released")]
    [InlineData("pressed again", "cell released, cell pressed, cell released, cell clicked")]
    [InlineData("right button", "cell released, cell clicked")]
    public void A_press_clicks_only_if_nothing_interrupts_it(string how, string told)
    {
        var cell = Card("cell", Page);
        Listening<Presses>(cell);
        Listening<Clicks>(cell);
        Press(At(cell));
        Told();
        if (how == "destroyed")
            cell.Destroy();
        if (how == "switched off")
            cell.Active = false;
        if (how == "taken away")
            World.Input.Leave();
        if (how == "covered")
            Card("cover", Page);
        // These calls run no frame of their own, so their events are handled together with the
        // release below. A second left press first ends the running one and starts another, which
        // can click. The right button leaves the left press alone.
        if (how == "pressed again")
            World.Input.Press(At(Page), PointerButton.Left);
        if (how == "right button")
        {
            World.Input.Press(At(Page), PointerButton.Right);
            World.Input.Release(At(Page), PointerButton.Right);
        }
        Release(At(Page));
        Assert.Equal(told, Told());
        // A release without a press must have no effect.
        Release(At(Page));
        Assert.Equal("", Told());
    }

    [Fact]
    public void A_resting_pointer_hovers_over_components_that_appear_under_it()
    {
        Listening<Hovers>(Card("card", Page));
        Move(At(Page));
        Assert.Equal("card entered", Told());
        // The pointer does not move from here on, so the frames alone must find the change. The
        // old card is left before the new one is entered, and a destroyed card reports nothing.
        var cover = Card("cover", Page);
        Listening<Hovers>(cover);
        Frame();
        Assert.Equal("card left, cover entered", Told());
        cover.Destroy();
        Frame();
        Assert.Equal("card entered", Told());
        World.Input.Leave();
        Frame();
        Assert.Equal("card left", Told());
    }

    [Fact]
    public void An_exception_in_one_handler_does_not_affect_the_others()
    {
        var card = Card("card", Page);
        // Added before the recording listener on the same node, so that its exception comes first
        // and could keep the click from the other one.
        card.Add<Broken>();
        Listening<Clicks>(card);
        Tap(At(card));
        Assert.Equal("card clicked", Told());
        Assert.Single(Errors);
    }

    private sealed class Broken : Component, IClick
    {
        public void OnClick(Pointer pointer) => throw new InvalidOperationException("broken");
    }
}
