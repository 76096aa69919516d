/*
 * Tests that the Enter key and the pointer's hand follow the same rules as a real click on a
 * button. The tests change a button or its surroundings, run frames so that the change takes
 * effect, and read the recorded clicks or the state of the input.
 */
namespace KivoChess.Engine.Tests.Input;

public sealed class PointersKeysTests : InputTest
{
    [Theory]
    [InlineData("nothing", "main clicked")]
    [InlineData("disabled", "")]
    [InlineData("covered", "")]
    [InlineData("inactive", "")]
    [InlineData("not the main button", "")]
    [InlineData("twice at once", "main clicked")]
    [InlineData("twice", "main clicked, main clicked")]
    public void Enter_clicks_the_main_button_only_if_a_finger_could(string what, string told)
    {
        // Lies beside the main button, from 70 to 170, and is not marked as main, so Enter must
        // not click it in any row.
        Card("other", Page, x: 120).Add<Button>().Clicked += Note("other clicked");
        var box = Card("main", Page);
        var button = box.Add<Button>();
        button.Clicked += Note("main clicked");
        button.IsMain = what != "not the main button";
        button.Interactable = what != "disabled";
        box.Active = what != "inactive";
        if (what == "covered")
            Card("cover", Page, 300, 300);
        Frame();
        World.Input.Press(Key.Enter);
        Frame();
        Frame(what == "twice" ? 0.6 : 0.1);
        // Both rows press Enter again. The frame before decides the result: 0.6 seconds give a
        // second click, 0.1 do not.
        if (what.StartsWith("twice", StringComparison.Ordinal))
            World.Input.Press(Key.Enter);
        Frame();
        Assert.Equal(told, Told());
    }

    /// <summary>The pointer rests while the components below it change.</summary>
    [Fact]
    public void The_mouse_pointer_is_a_hand_only_where_a_click_has_an_effect()
    {
        var box = Card("button", Page);
        var (button, group) = (box.Add<Button>(), Page.Add<Group>());
        Move(At(box));
        // A button without listeners shows no hand, since a click would do nothing.
        Assert.False(World.Input.IsOverClickable);
        button.Clicked += Note("clicked");
        Expect(true);
        button.IgnoresClicks = true;
        Expect(false);
        button.IgnoresClicks = false;
        Expect(true);
        group.TakesTouches = false;
        Expect(false);
        group.TakesTouches = true;
        Expect(true);
        Move(At(box, 200));
        Expect(false);
        Tap(At(box));
        // The tap has put the pointer back over the button, so leaving is what must remove the
        // hand and the highlight.
        World.Input.Leave();
        Expect(false);

        void Expect(bool isHand)
        {
            Frames(2);
            Assert.Equal(isHand, World.Input.IsOverClickable);
            Assert.Equal(isHand, button.State == ButtonState.Highlighted);
        }
    }

    [Fact]
    public void A_resting_mouse_pointer_allocates_nothing()
    {
        var box = Card("button", Page);
        box.Add<Button>().Clicked += Note("clicked");
        Move(At(box));
        // Lets the effects of the move fade away, so that the measured frame is one in which
        // nothing changes.
        Frames(30);
        Assert.Equal(0, Allocations.Of(() => World.Frame()));
    }
}
