/*
 * Checks how a window tracks the pointer when the system reports too little: after a resize under
 * a resting pointer, and after a press whose release is missing. The order of events and polls
 * matters, because a window may draw conclusions from a poll that brings no event.
 */
using SDL;
using static KivoChess.Engine.Tests.Device.OffscreenWindow;
using static SDL.SDL3;

namespace KivoChess.Engine.Tests.Device;

public unsafe class WindowMouseTests
{
    [Fact]
    public void A_resting_pointer_is_reported_again_after_the_window_was_resized()
    {
        using var window = Open(new(DeviceProfile.Tablet, new()));
        window.Begin(Color.White); // shows the window
        using var windows = SDL_GetWindows();
        int left;
        int top;
        SDL_GetWindowPosition(windows![0], &left, &top);
        SDL_WarpMouseInWindow(windows[0], left + 100, top + 300); // without a display, this is (100, 300)
        // Takes the motion of the warp itself out of the queue, so the notes below hold only what
        // the resize causes.
        window.Poll(new InputNotes());
        SDL_SetWindowSize(windows[0], 900, 600);
        var heard = new InputNotes();
        // The second poll must not repeat the move. One window pixel is now 2.78 screen pixels, so
        // x = 100 × 2.78 = 278 and y = (600 - 300) × 2.78 = 834.
        window.Poll(heard);
        window.Poll(heard);
        Assert.Equal(["move 278 834"], heard);
    }

    /// <summary>
    /// If the release was not reported, the library considers the button pressed. It then reports only the end of the
    /// next click.
    /// </summary>
    [Theory]
    [InlineData(true, "")]
    [InlineData(false, "press 100 1134 Left, release 100 1134 Left")]
    public void After_the_window_has_disappeared_under_a_pressed_button_the_next_click_counts(
        bool isReleaseReported,
        string effect
    )
    {
        if (!OperatingSystem.IsLinux())
            throw new TestSkip("other systems report the release");
        using var window = Open(new(DeviceProfile.PhoneShort, new()));
        var heard = new InputNotes();
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN);
        Push(new() { window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        window.Poll(heard);
        Assert.Equal(["press 100 1134 Left", "leave"], heard);
        heard.Clear();
        // A release in the very next poll belongs to the old press and is dropped. After a poll
        // without one, it can only be the end of a new click, so a press is told with it.
        if (!isReleaseReported)
            window.Poll(heard);
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP);
        window.Poll(heard);
        Assert.Equal(effect, string.Join(", ", heard));
    }

    private static void Button(SDL_EventType type) =>
        Push(
            new()
            {
                button = new()
                {
                    type = type,
                    button = (byte)SDLButton.SDL_BUTTON_LEFT,
                    down = type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN,
                    x = 50,
                    y = 100,
                },
            }
        );
}
