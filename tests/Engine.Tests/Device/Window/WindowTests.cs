using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace KivoChess.Engine.Tests.Device;

public unsafe class WindowTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_window_of_another_shape_shows_the_screen_in_its_middle_and_the_background_around_it(bool gpu)
    {
        var screen = new Screen(DeviceProfile.PhoneShort, new());
        using var window = Open(screen, gpu);
        Assert.Equal(new(375, 667), window.SizeInPixels);
        Resize(window, 600, 667);
        Assert.Equal((new(375, 667), new(750, 1334)), (window.SizeInPixels, screen.Pixels));

        var canvas = window.Begin(Color.Parse("#102030"));
        canvas.DrawPaint(new() { Color = SKColors.Orange });
        window.Gpu?.Flush();
        using var picture = canvas.Surface!.Snapshot();
        using var pixels = SKBitmap.FromImage(picture);
        window.Present();
        var row = Enumerable.Range(0, 600).Select(x => pixels.GetPixel(x, 300)).ToList();
        Assert.Equal((112, 375), (row.IndexOf(SKColors.Orange), row.Count(color => color == SKColors.Orange)));
        Assert.Equal(600 - 375, row.Count(color => color == new SKColor(0x10, 0x20, 0x30)));
    }

    [Theory]
    [InlineData(1, "through OpenGL")]
    [InlineData(3, "into memory")]
    public void After_a_reset_of_the_graphics_card_a_window_shows_pictures_again(int resets, string drawing)
    {
        using var window = Open(new(DeviceProfile.PhoneShort, new()));
        if (window.Gpu is null)
            throw new TestSkip($"this system draws {window.DrawingMethod}");
        var lost = 0;
        window.RedrawNeeded += () => lost++;
        Present(SKColors.Orange);
        Assert.Equal(0, lost);

        for (var i = 0; i < resets; i++)
        {
            using var windows = SDL_GetWindows();
            // Simulates a reset of the graphics card, because drawing is lost without a context too.
            SDL_GL_MakeCurrent(windows![0], null);
            Present(SKColors.Orange);
        }
        Assert.Equal(resets, lost);
        Assert.StartsWith(drawing, window.DrawingMethod);
        Assert.Equal(SKColors.Green, Present(SKColors.Green));
        Assert.Equal(resets, lost);

        SKColor Present(SKColor color)
        {
            var canvas = window.Begin(Color.White);
            canvas.DrawPaint(new() { Color = color });
            window.Gpu?.Flush();
            using var picture = canvas.Surface!.Snapshot();
            using var pixels = SKBitmap.FromImage(picture);
            window.Present();
            return pixels?.GetPixel(100, 300) ?? SKColors.Empty;
        }
    }

    [Theory]
    [InlineData("llvmpipe (LLVM 15.0.6, 256 bits)", true)]
    [InlineData("virgl (LLVMPIPE (LLVM 15.0.6, 256 bits))", true)]
    [InlineData("D3D12 (Microsoft Basic Render Driver)", true)]
    [InlineData("Apple Software Renderer", true)]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", false)]
    [InlineData("AMD Radeon RX 6700 XT (radeonsi, navi22, LLVM 15.0.7, DRM 3.49, 6.1.0-9-amd64)", false)]
    [InlineData("SVGA3D; build: RELEASE;  LLVM;", false)]
    public void An_emulated_graphics_card_is_recognised_by_its_name(string name, bool isEmulated) =>
        Assert.Equal(isEmulated, GpuSurface.IsEmulated(name));

    [Theory]
    [InlineData("20 40 300 650 0", "20 40 300 650 0")]
    [InlineData("-300 40 300 650 1", "-300 40 300 650 1")]
    [InlineData("20 40 300 650 3", "20 40 300 650 3")]
    [InlineData("20 40 0 650 0", null)]
    [InlineData("20 40", null)]
    [InlineData("a b c d e", null)]
    [InlineData(null, null)]
    public void A_saved_window_place_is_read_as_it_was_written(string? text, string? place) =>
        Assert.Equal(place, WindowPlace.Parse(text)?.ToString());

    [Theory]
    [InlineData("500 300 400 800 0", "500 220 400 800 0")] // would extend below the monitor
    [InlineData("-50 0 400 800 1", "11 24 400 800 1")]
    [InlineData("1700 30 400 800 0", "1510 30 400 800 0")]
    [InlineData("100 100 1000 2000 0", "100 24 498 996 0")]
    [InlineData("600 100 400 800 0", "600 100 400 800 0")]
    public void A_window_moves_to_the_nearest_position_where_it_is_completely_visible(string place, string inside) =>
        Assert.Equal(inside, WindowPlace.Parse(place)!.Value.Inside(new(11, 24, 1910, 1020)).ToString());

    /// <summary>
    /// Tests with a monitor of 1024 × 768 units. Many systems report a title bar's height only for a visible window, so
    /// it is estimated.
    /// </summary>
    [Theory]
    // Its distance from the upper edge shows that it already had a title bar.
    [InlineData("20 30 900 700 0", "20 30 900 700 0")]
    [InlineData("20 61 560 707 0", "20 61 560 707 0")] // a tall window is restored, although a new one is wide
    [InlineData("0 0 900 700 0", "0 61 900 700 0")]
    [InlineData("0 0 1900 1400 0", "0 61 959 707 0")] // saved on a larger monitor
    [InlineData("1000 30 900 700 0", null)] // saved on a monitor that is no longer connected
    public void A_restored_window_leaves_space_for_its_title_bar(string left, string? found)
    {
        using var window = new Window(
            new(DeviceProfile.Tablet, new()),
            new("test", Offscreen: true, FollowsMonitor: true)
        );
        var first = window.Place.ToString();
        window.Place = WindowPlace.Parse(left)!.Value;
        Assert.Equal(found ?? first, window.Place.ToString());
    }

    [Fact]
    public void Input_arrives_in_screen_pixels_and_presses_outside_the_screen_are_ignored()
    {
        using var window = Open(new(DeviceProfile.PhoneShort, new()));
        Resize(window, 600, 667);
        var heard = new Notes();
        Button(112.5f + 100, 667 - 50, down: true);
        Motion(0, 0);
        Button(0, 0, down: false);
        Motion(0, 0);
        Button(10, 300, down: true);
        Button(300, 300, down: false);
        Button(300, 300, down: true, SDLButton.SDL_BUTTON_X1);
        Push(
            new()
            {
                key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_ESCAPE },
            }
        );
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

    [Theory]
    [InlineData(SDL_Keycode.SDLK_LEFT, SDL_Keymod.SDL_KMOD_NONE, "key Left")]
    [InlineData(SDL_Keycode.SDLK_HOME, SDL_Keymod.SDL_KMOD_RSHIFT, "key Home with Shift")]
    [InlineData(SDL_Keycode.SDLK_BACKSPACE, SDL_Keymod.SDL_KMOD_LALT, "key Backspace with Control")]
    [InlineData(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_LGUI, "key Paste")]
    [InlineData(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_LSHIFT, "")]
    public void Keys_arrive_with_their_meaning_on_this_machine(SDL_Keycode key, SDL_Keymod held, string told)
    {
        using var window = Open(new(DeviceProfile.PhoneShort, new()));
        var heard = new Notes();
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
        var heard = new Notes();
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

    [Theory]
    [InlineData(100, 100, 400, 280)]
    [InlineData(1, 700, 280, 700)] // the window is wide before, and can be this narrow only after it has become tall
    [InlineData(700, 1, 700, 280)]
    public void A_tablets_window_stays_large_enough_to_read_and_can_still_change_its_shape(
        int width,
        int height,
        int leastWidth,
        int leastHeight
    )
    {
        var screen = new Screen(DeviceProfile.Tablet, new());
        screen.Rotate(Orientation.Landscape);
        using var window = Open(screen);
        Resize(window, 600, height);
        Resize(window, width, height);
        Assert.Equal(new(leastWidth, leastHeight), window.SizeInPixels);
    }

    /// <summary>Tests with a monitor of 1024 × 768 units.</summary>
    [Theory]
    [InlineData(true, 942, 658)]
    [InlineData(false, 495, 707)]
    public void A_new_window_fills_most_of_the_monitor_in_its_shape(bool followsMonitor, int width, int height)
    {
        var screen = new Screen(DeviceProfile.Tablet, new());
        using var window = new Window(screen, new("test", Offscreen: true, FollowsMonitor: followsMonitor));
        Assert.Equal((width, height), (window.Place.Width, window.Place.Height));
        Assert.Equal(followsMonitor ? Orientation.Landscape : Orientation.Portrait, screen.Orientation);
    }

    [Fact]
    public void A_tablets_window_and_its_screen_always_rotate_together()
    {
        var screen = new Screen(DeviceProfile.Tablet, new());
        using var window = Open(screen);
        Resize(window, 900, 500);
        Assert.Equal(Orientation.Landscape, screen.Orientation);
        Assert.Equal(500, window.SizeInPixels.Y);

        screen.Rotate(Orientation.Portrait);
        window.Poll(new Notes());
        Assert.Equal((Orientation.Portrait, new(834, 1194)), (screen.Orientation, window.SizeInPixels));
    }

    [Fact]
    public void While_the_player_resizes_a_window_it_requests_pictures_in_its_new_size()
    {
        using var window = Open(new(DeviceProfile.Tablet, new()));
        List<Vector2> wanted = [];
        window.DrawRequested += () => wanted.Add(window.SizeInPixels);
        using var windows = SDL_GetWindows();
        SDL_SetWindowSize(windows![0], 417, 597);
        Push(
            new()
            {
                window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, data1 = 1 },
            }
        );
        Assert.Equal([new(417, 597)], wanted);
    }

    [Fact]
    public void The_desk_profiles_screen_has_the_size_of_the_window_but_at_least_its_minimum()
    {
        var screen = new Screen(DeviceProfile.Desk, new());
        using var window = Open(screen);
        var told = 0;
        screen.Resized += () => told++;

        Resize(window, 1500, 700);
        Assert.Equal((new Vector2(1500, 700), 1, 1), (screen.Pixels, screen.Scale, told));
        Assert.Equal(screen.Pixels, window.SizeInPixels);

        screen.Resize(new(480, 700), 1);
        Assert.Equal((0.5f, 2), (screen.Scale, told));
    }

    [Theory]
    [InlineData("https://example.org/a b?c=$(d)", true)]
    [InlineData("mailto:someone@example.org", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("steam://run/1", false)]
    [InlineData("/bin/sh", false)]
    public void Only_web_pages_and_mails_are_opened_outside_the_game(string address, bool opens)
    {
        using var window = Open(new(DeviceProfile.Phone, new()));
        Assert.Equal(opens, window.OpenPage(new(address, UriKind.RelativeOrAbsolute)));
    }

    [Fact]
    public void Without_a_display_the_player_gets_a_message_of_one_line()
    {
        SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "none", SDL_HintPriority.SDL_HINT_OVERRIDE);
        var problem = Assert.Throws<NoDisplayException>(() => new Window(new(DeviceProfile.Phone, new()), new("test")));
        Assert.StartsWith("The game needs a display", problem.Message);
        Assert.DoesNotContain('\n', problem.Message);
    }

    private static Window Open(Screen screen, bool gpu = true)
    {
        var window = new Window(screen, new("test", Offscreen: true, Zoom: 0.5f, Gpu: gpu));
        window.Poll(new Notes());
        return window;
    }

    internal static void Resize(Window window, int width, int height)
    {
        using var windows = SDL_GetWindows();
        SDL_SetWindowAspectRatio(windows![0], 0, 0); // allows any shape, as the system does when it maximises a window
        SDL_SetWindowSize(windows[0], width, height);
        window.Poll(new Notes());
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

    private static void Push(SDL_Event happened) => SDL_PushEvent(&happened);

    private sealed class Notes : List<string>, IInputSink
    {
        public void Move(Vector2 at) => Add($"move {at.X:0} {at.Y:0}");

        public void Press(Vector2 at, PointerButton button) => Add($"press {at.X:0} {at.Y:0} {button}");

        public void Release(Vector2 at, PointerButton button) => Add($"release {at.X:0} {at.Y:0} {button}");

        public void Wheel(Vector2 at, Vector2 steps) => Add($"wheel {steps.Y:0}");

        public void Back() => Add("back");

        public void Press(Key key, Modifiers held) => Add($"key {key}{(held == 0 ? "" : $" with {held}")}");

        public void Type(string text) => Add($"type {text}");

        public void Leave() => Add("leave");
    }
}
