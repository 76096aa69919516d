/*
 * Tests the Enter key, the back key and the pointer's hand, which depend on what lies under the
 * pointer or covers the game. Input is handed to the world and takes effect in a frame, so the
 * tests alternate between the two and choose frame lengths where the time between presses matters.
 * Clicks and focus changes end up in one list of calls, which shows their order.
 */
namespace KivoChess.Engine.Tests.Input;

public sealed class InputDispatcherKeysTests : InputTest
{
    [Theory]
    [InlineData("nothing", "main clicked")]
    [InlineData("disabled", "")]
    [InlineData("covered", "")]
    [InlineData("inactive", "")]
    [InlineData("not the main button", "")]
    [InlineData("twice at once", "main clicked")]
    [InlineData("twice", "main clicked, main clicked")]
    public void Enter_clicks_the_main_button_only_if_the_pointer_could_click_it(string what, string told)
    {
        Card("other", Page, x: 120).Add<Button>().Clicked += Note("other clicked");
        var box = Card("main", Page);
        var button = box.Add<Button>();
        button.Clicked += Note("main clicked");
        button.IsMain = what != "not the main button";
        button.Interactable = what != "disabled";
        box.Active = what != "inactive";
        // The cover is created last and therefore lies in front. It has no listener, but it takes
        // touches, which is enough to block Enter too.
        if (what == "covered")
            Card("cover", Page, 300, 300);
        Frame();
        World.Input.Press(Key.Enter);
        Frame();
        // The length of this frame separates the two rows with a second press: after 0.6 seconds
        // it clicks again, after 0.1 it is ignored.
        Frame(what == "twice" ? 0.6 : 0.1);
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
        World.Input.Leave();
        Expect(false);

        // Runs frames without any input, so a change must be noticed under a resting pointer. The
        // hand and the highlight have to agree.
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
        // Gives the highlight and anything that is created once time to finish before a single
        // frame is measured.
        Frames(30);
        Assert.Equal(0, Allocations.Of(() => World.Frame()));
    }

    [Fact]
    public void A_press_of_the_back_key_lasts_one_frame_and_a_quick_second_one_is_ignored()
    {
        World.Input.Back();
        Frame();
        Assert.True(World.Input.BackPressed);
        Frame();
        Assert.False(World.Input.BackPressed);
        // The same key has three outcomes, depending on the time since the last press: too soon
        // and it is ignored, a little later it counts as pressed again, and after a further 0.5
        // seconds it is an ordinary press.
        World.Input.Back();
        Frame(0.15);
        Assert.False(World.Input.BackPressed);
        World.Input.Back();
        Frame();
        Assert.True(World.Input.BackPressed);
        Assert.True(World.Input.BackPressedAgain);
        Frame(0.5);
        World.Input.Back();
        Frame();
        Assert.False(World.Input.BackPressedAgain);
    }

    [Fact]
    public void While_a_system_page_covers_the_game_it_gets_the_back_key_and_the_game_has_no_focus()
    {
        var focus = new Node("focus").Add<Focus>();
        focus.Calls = Calls;
        World.SystemPageBackAction = Note("first page");
        // Replaces the first action without reporting the loss of focus again, so "False" appears
        // once and only the second page hears the back key.
        World.SystemPageBackAction = Note("second page");
        World.Input.Back();
        Frame();
        Assert.False(World.Input.BackPressed);
        World.SystemPageBackAction = null;
        // Keeps the next press from being ignored as a quick second one.
        Frame(0.5);
        World.Input.Back();
        Frame();
        Assert.True(World.Input.BackPressed);
        Assert.Equal("False, second page, True", Told());
    }

    private sealed class Focus : Component, IAppHook
    {
        public List<string> Calls = null!;

        public void OnFocus(bool focused) => Calls.Add($"{focused}");

        public void OnQuit() { }
    }
}
