/*
 * Checks what a window makes of the system's mouse, key and focus events. Each test opens an
 * offscreen window, queues events with Push and then calls Poll, which turns the queue into calls
 * on the sink that it is given. Open and Resize already poll once with notes of their own, so a
 * list that is first passed to a later Poll holds only the input that the test has pushed.
 */
using SDL;
using static KivoChess.Engine.Tests.Device.OffscreenWindow;

namespace KivoChess.Engine.Tests.Device;

public class WindowEventsTests
{
    [Fact]
    public void Input_arrives_in_screen_pixels_and_presses_outside_the_screen_are_ignored()
    {
        using var window = Open(new(DeviceProfile.PhoneShort, new()));
        // At zoom 0.5, the screen of 750 × 1334 pixels takes 375 × 667 in the window. A width of
        // 600 leaves 112.5 on each side, and the screen starts at the whole pixel 112.
        Resize(window, 600, 667);
        var heard = new InputNotes();
        // The window counts y downwards, the screen upwards. This press arrives at x = (212.5 -
        // 112) × 2 = 201 and y = (667 - 617) × 2 = 100.
        Button(112.5f + 100, 667 - 50, down: true);
        // While a button is held, the pointer is followed beyond the screen's edge, here to x = (0
        // - 112) × 2 = -224. After the release out there, the sink is told that the pointer has
        // left.
        Motion(0, 0);
        Button(0, 0, down: false);
        Motion(0, 0);
        // This press hits the empty strip on the left. Neither it nor its release is told,
        // although the release is over the screen.
        Button(10, 300, down: true);
        Button(300, 300, down: false);
        Button(300, 300, down: true, SDLButton.SDL_BUTTON_X1);
        Push(
            new()
            {
                key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_ESCAPE },
            }
        );
        // The side button, Escape and this repeat could each mean "back", but only two are
        // expected, because a held key must not go back again.
        Push(
            new()
            {
                key = new()
                {
                    type = SDL_EventType.SDL_EVENT_KEY_DOWN,
                    key = SDL_Keycode.SDLK_ESCAPE,
                    repeat = true,
                },
            }
        );
        Button(300, 300, down: true);
        // Losing the focus ends the press with "leave", so the release after it is not told.
        Push(new() { window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        Button(300, 300, down: false);
        window.Poll(heard);
        Assert.Equal(
            [
                "press 201 100 Left",
                "move -224 1334",
                "release -224 1334 Left",
                "leave",
                "back",
                "back",
                "press 376 734 Left",
                "leave",
            ],
            heard
        );
    }

    /// <summary>
    /// Each case is a repeat, as from a held key, and editing keys still arrive then, unlike a
    /// repeated Escape. Alt with Backspace is told as Control, and Paste is told without the
    /// modifier that made it.
    /// </summary>
    [Theory]
    [InlineData(SDL_Keycode.SDLK_LEFT, SDL_Keymod.SDL_KMOD_NONE, "key Left")]
    [InlineData(SDL_Keycode.SDLK_HOME, SDL_Keymod.SDL_KMOD_RSHIFT, "key Home with Shift")]
    [InlineData(SDL_Keycode.SDLK_BACKSPACE, SDL_Keymod.SDL_KMOD_LALT, "key Backspace with Control")]
    [InlineData(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_LGUI, "key Paste")]
    [InlineData(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_LSHIFT, "")]
    public void Keys_arrive_with_their_meaning_on_this_machine(SDL_Keycode key, SDL_Keymod held, string told)
    {
        using var window = Open(new(DeviceProfile.PhoneShort, new()));
        var heard = new InputNotes();
        Push(
            new()
            {
                key = new()
                {
                    type = SDL_EventType.SDL_EVENT_KEY_DOWN,
                    key = key,
                    mod = held,
                    repeat = true,
                },
            }
        );
        window.Poll(heard);
        Assert.Equal(told, string.Join(", ", heard));
    }

    [Theory]
    [InlineData(SDL_Keycode.SDLK_F11, SDL_Keymod.SDL_KMOD_NONE, "full screen")]
    [InlineData(SDL_Keycode.SDLK_RETURN, SDL_Keymod.SDL_KMOD_LALT, "full screen")]
    [InlineData(SDL_Keycode.SDLK_RETURN, SDL_Keymod.SDL_KMOD_NONE, "key Enter")]
    [InlineData(SDL_Keycode.SDLK_Z, SDL_Keymod.SDL_KMOD_LCTRL, "key Undo with Control")]
    [InlineData(SDL_Keycode.SDLK_Z, SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_LSHIFT, "")]
    // AltGr, which types a letter in Polish.
    [InlineData(SDL_Keycode.SDLK_Z, SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT, "")]
    [InlineData(SDL_Keycode.SDLK_Q, SDL_Keymod.SDL_KMOD_RCTRL, "closed")]
    // AltGr, which types an "@" in German.
    [InlineData(SDL_Keycode.SDLK_Q, SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT, "")]
    public void Only_keys_that_are_not_for_the_window_itself_reach_the_game(
        SDL_Keycode key,
        SDL_Keymod held,
        string effect
    )
    {
        if (OperatingSystem.IsMacOS())
            throw new TestSkip("the system's menu bar handles these keys");
        using var window = Open(new(DeviceProfile.Tablet, new()));
        var heard = new InputNotes();
        // Closing and full screen are noted in the same list as the input, so one comparison also
        // shows that a key which the window uses itself does not reach the sink as well.
        window.CloseRequested += () => heard.Add("closed");
        Push(
            new()
            {
                key = new()
                {
                    type = SDL_EventType.SDL_EVENT_KEY_DOWN,
                    key = key,
                    mod = held,
                },
            }
        );
        window.Poll(heard);
        if (window.IsFullScreen)
            heard.Add("full screen");
        Assert.Equal(effect, string.Join(", ", heard));

        // A held F11 must not switch to and fro: the window stays full screen if the first key
        // made it so, and otherwise it stays as it is.
        Push(
            new()
            {
                key = new()
                {
                    type = SDL_EventType.SDL_EVENT_KEY_DOWN,
                    key = SDL_Keycode.SDLK_F11,
                    repeat = true,
                },
            }
        );
        window.Poll(heard);
        Assert.Equal(effect == "full screen", window.IsFullScreen);
    }

    private static void Motion(float x, float y) =>
        Push(
            new()
            {
                motion = new()
                {
                    type = SDL_EventType.SDL_EVENT_MOUSE_MOTION,
                    x = x,
                    y = y,
                },
            }
        );

    /// <summary>
    /// The members of an SDL event share their memory, so the type that is set here is the type of
    /// the whole event.
    /// </summary>
    private static void Button(float x, float y, bool down, SDLButton button = SDLButton.SDL_BUTTON_LEFT) =>
        Push(
            new()
            {
                button = new()
                {
                    type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
                    button = (byte)button,
                    down = down,
                    x = x,
                    y = y,
                },
            }
        );
}
