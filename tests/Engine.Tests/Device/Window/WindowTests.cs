/*
 * Checks the size, shape and picture of a window against those of its screen, and what it does
 * with links and a missing display. Changes go both ways: Resize alters the system's window and
 * polls, so that the screen follows, while a change of the screen reaches the window at its next
 * Poll. Resize takes the first window in SDL's list, so each test keeps just one open.
 */
using System.Numerics;
using SDL;
using SkiaSharp;
using static KivoChess.Engine.Tests.Device.OffscreenWindow;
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
        // SizeInPixels is the part that shows the screen, not the whole window, so it stays 375
        // wide in a window of 600.
        Assert.Equal((new(375, 667), new(750, 1334)), (window.SizeInPixels, screen.Pixels));

        var canvas = window.Begin(Color.Parse("#102030"));
        // The paint has no bounds, yet only the screen's part may turn orange, because the canvas
        // from Begin is already limited to it.
        canvas.DrawPaint(new() { Color = SKColors.Orange });
        window.Gpu?.Flush();
        using var picture = canvas.Surface!.Snapshot();
        using var pixels = SKBitmap.FromImage(picture);
        window.Present();
        var row = Enumerable.Range(0, 600).Select(x => pixels.GetPixel(x, 300)).ToList();
        // The row consists of 112 pixels of background, 375 of the screen and 113 of background.
        Assert.Equal((112, 375), (row.IndexOf(SKColors.Orange), row.Count(color => color == SKColors.Orange)));
        Assert.Equal(600 - 375, row.Count(color => color == new SKColor(0x10, 0x20, 0x30)));
    }

    /// <summary>
    /// Each side has its own minimum, 240 for the width and 300 for the height, so 1 × 700 becomes
    /// 240 × 700 and keeps its height.
    /// </summary>
    [Theory]
    [InlineData(100, 100, 240, 300)]
    [InlineData(1, 700, 240, 700)]
    [InlineData(700, 310, 700, 310)] // from tall and narrow to wide and low in one step, like a shortcut of the desktop
    public void A_tablets_window_stays_large_enough_to_read_and_can_change_its_shape_in_one_step(
        int width,
        int height,
        int expectedWidth,
        int expectedHeight
    )
    {
        using var window = Open(new(DeviceProfile.Tablet, new()));
        Resize(window, 290, 600);
        Resize(window, width, height);
        Assert.Equal(new(expectedWidth, expectedHeight), window.SizeInPixels);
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
        // Rotating changes the screen at once, but the window takes its new shape only when it is
        // polled.
        window.Poll(new InputNotes());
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
        // SDL sets data1 to 1 if the window is exposed during a resize. There is no Poll after
        // this, because the request must come while the event is being pushed: the system can
        // block the normal loop until the player lets go.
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
        Assert.Equal(Orientation.Landscape, screen.Orientation);
        Assert.Equal(screen.Pixels, window.SizeInPixels);

        // This size is below the minimum, so the scale falls to 0.5 although 1 is passed, and the
        // listener is told a second time.
        screen.Resize(new(480, 700), 1);
        Assert.Equal((0.5f, 2, Orientation.Portrait), (screen.Scale, told, screen.Orientation));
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
        // RelativeOrAbsolute lets a bare path get through the constructor on each system, so that
        // OpenPage is what refuses it.
        Assert.Equal(opens, window.OpenPage(new(address, UriKind.RelativeOrAbsolute)));
    }

    [Fact]
    public void Without_a_display_the_player_gets_a_message_of_one_line()
    {
        // No driver has this name, so SDL cannot start its video part. The override priority makes
        // the hint win over an environment variable.
        SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "none", SDL_HintPriority.SDL_HINT_OVERRIDE);
        var problem = Assert.Throws<NoDisplayException>(() => new Window(new(DeviceProfile.Phone, new()), new("test")));
        Assert.StartsWith("The game needs a display", problem.Message);
        Assert.DoesNotContain('\n', problem.Message);
    }
}
