/*
 * Tests how a button turns pointer input and game settings into a visible state, a tint and
 * clicks. The constructor puts a recording button on a card of the page, and its listener writes
 * to the same list of calls that the tests read with Told. The tests send input through the
 * helpers of the base class, which run a frame after each event, and then compare the recorded
 * states or calls in order.
 */
namespace KivoChess.Engine.Tests.Input;

public sealed class ButtonTests : InputTest
{
    private readonly Box _box;
    private readonly StateButton _button;

    public ButtonTests()
    {
        _box = Card("button", Page);
        _button = _box.Add<StateButton>();
        _button.Clicked += Note("clicked");
    }

    [Fact]
    public void A_buttons_state_depends_on_the_pointer_and_the_game()
    {
        // The release happens over the button, so it ends in Highlighted and counts as a click.
        // Moving 200 units away during the press shows Normal, and coming back shows Pressed again
        // without a new press.
        Move(At(_box));
        Press(At(_box));
        Move(At(_box, 200));
        Move(At(_box));
        Release(At(_box));
        _button.Selected = true;
        Frame();
        _button.Interactable = false;
        Frame();
        Assert.Equal(
            "Normal at once, Highlighted, Pressed, Normal, Pressed, Highlighted, Selected, Disabled",
            string.Join(", ", _button.Shown)
        );
        Assert.Equal("clicked", Told());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_disabled_button_does_nothing_but_still_stops_touches(bool byGroup)
    {
        // The page is an ancestor of the button, so it would report a click that was passed
        // upwards. The empty result proves that the disabled button keeps the touch to itself.
        Listening<Clicks>(Page);
        if (byGroup)
            Page.Add<Group>().Interactable = false;
        else
            _button.Interactable = false;
        Tap(At(_box));
        Assert.Equal("", Told());
        Assert.Equal(ButtonState.Disabled, _button.State);
    }

    [Fact]
    public void Tints_fade_in_real_time_and_show_at_once_when_the_button_appears()
    {
        var image = _box.Get<Image>()!;
        _button.SetTint(ButtonState.Disabled, new(0, 0, 0));
        _button.FadeSeconds = 0.2f;
        // With the game clock stopped, the tint can only change if the fade counts real time.
        World.Clock.Speed = 0;
        _button.Interactable = false;
        Frames(2);
        Assert.InRange(image.Tint.R, 0.1f, 0.9f);
        Frames(2);
        Assert.Equal(Color.Black, image.Tint);

        _button.SetTint(ButtonState.Disabled, new(1, 0, 0));
        Assert.Equal(new(1, 0, 0), image.Tint);
        // The state changes while the box is inactive. White is expected without any frame in
        // between, although a fade would take 0.2 seconds.
        _box.Active = false;
        _button.Interactable = true;
        _box.Active = true;
        Assert.Equal(Color.White, image.Tint);
    }

    [Fact]
    public void Listeners_can_be_added_and_removed_and_fail_during_a_click()
    {
        _button.RemoveClickListeners();
        var last = Note("last");
        // A click must survive changes to its own listeners: "late" waits for a later click,
        // "last" is dropped before its turn, and the exception is recorded while "second" still
        // runs.
        _button.Clicked += () =>
        {
            Calls.Add("first");
            _button.Clicked += Note("late");
            _button.Clicked -= last;
            throw new InvalidOperationException("broken");
        };
        _button.Clicked += Note("second");
        _button.Clicked += last;
        Tap(At(_box));
        Assert.Equal("first, second", Told());
        Assert.Single(Errors);

        _button.RemoveClickListeners();
        _button.Clicked += () =>
        {
            Calls.Add("closes");
            _button.RemoveClickListeners();
        };
        _button.Clicked += Note("never");
        Tap(At(_box));
        Tap(At(_box));
        Assert.Equal("closes", Told());
    }

    [Fact]
    public void A_button_that_is_hidden_while_pressed_is_released_when_it_appears_again()
    {
        Press(At(_box));
        _box.Active = false;
        Frame();
        _box.Active = true;
        Frame();
        Assert.NotEqual(ButtonState.Pressed, _button.State);
        Release(At(_box));
        Assert.Equal("Normal at once, Pressed, Normal at once, Highlighted", string.Join(", ", _button.Shown));
    }

    /// <summary>After a click that counts, the button ignores further clicks for some time.</summary>
    [Theory]
    [InlineData(0, 0.1, 4)]
    [InlineData(0.25, 0.1, 2)]
    [InlineData(0.25, 0.2, 4)]
    [InlineData(0.5, 0.2, 2)]
    public void A_button_can_treat_a_double_click_as_one_click(float seconds, double pause, int heard)
    {
        var button = Card("button", Page).Add<Button>();
        button.DoubleClickSeconds = seconds;
        button.Clicked += Note("clicked");
        // Ignored clicks do not extend the waiting time. With 0.5 and 0.2, the second click comes
        // too early but the third counts, because time runs from the first. Otherwise one click
        // would be heard instead of two.
        for (var i = 0; i < 4; i++)
        {
            Tap(At(Page));
            Frame(pause);
        }
        Assert.Equal(heard, Calls.Count);
    }

    private sealed class StateButton : Button
    {
        public readonly List<string> Shown = [];

        protected override void ShowState(ButtonState state, bool instant)
        {
            Shown.Add(instant ? $"{state} at once" : $"{state}");
            base.ShowState(state, instant);
        }
    }
}
