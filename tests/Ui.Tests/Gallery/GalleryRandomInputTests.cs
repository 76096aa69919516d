/*
 * Sends random taps, drags, turns and back keys to the gallery, often in the middle of an
 * animation, and checks after each burst that the player can still get out. Every round ends by
 * closing all windows down to the gallery and using its switch. The inputs of the round are
 * collected as text, so a failed check tells what led to it.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Gallery;

public sealed class GalleryRandomInputTests
{
    /// <summary>
    /// Taps, drags, presses Escape and rotates at random moments. Afterwards the top window must have input, and the
    /// player must be able to go back to the first one.
    /// </summary>
    [Theory]
    [InlineData("tablet", "en", 1)]
    [InlineData("tablet", "ar", 2)]
    [InlineData("phone", "ar", 3)]
    public void Quick_random_input_never_blocks_the_player(string device, string language, int seed)
    {
        using var run = GalleryRun.Start(DeviceProfile.Named(device), language);
        // The fixed seed repeats the same choices in each run, so a failure can be reproduced.
        var (random, manager) = (new Random(seed), run.World.First<WindowsManager>()!);
        var seen = new HashSet<string>();
        run.Seconds(0.5);
        for (var round = 0; round < 500; round++)
        {
            List<string> done = [];
            for (var steps = random.Next(2, 10); steps > 0; steps--)
            {
                done.Add(Act(run, random));
                // Waits 0 to 14 frames. Short waits let the next input arrive while a window is
                // still opening or closing.
                run.Frames(random.Next(0, 15));
                seen.Add(manager.GetTop()?.GetType().Name ?? "nothing");
            }
            run.Seconds(1);
            var story = $"round {round}: {string.Join(", ", done)}";
            // Ends at the gallery or when no window is left. The limit of ten inside the check
            // keeps a window that refuses to close from looping forever.
            for (var windows = 0; manager.GetTop() is { } top and not GalleryWindow; windows++)
            {
                Assert.True(
                    top.IsShown && top.IsSubscribed && windows < 10,
                    $"{top.GetType().Name} is shown: {top.IsShown}, has input: {top.IsSubscribed}, {story}"
                );
                if (top is SamplePages)
                    ToLastPage(run);
                else
                    run.Back();
                run.Seconds(1);
            }
            run.Seconds(0.5);
            var gallery = run.World.First<GalleryWindow>()!;
            Assert.True(gallery.IsSubscribed, story);
            // Drops the events of the random input, so the single switch event below can only come
            // from this tap. The new state is not compared, since earlier taps may have left the
            // switch on or off.
            gallery.Events.Clear();
            run.Tap("Column/Sound/Switch");
            Assert.Single(gallery.Events, told => told.StartsWith("switch", StringComparison.Ordinal));
        }
        // Proves that the random input reached every kind of window. It also fails if there was
        // ever no top window, because "nothing" would then be in the set.
        Assert.Equal(["GalleryWindow", "KivoPopupController", "LoadingScreen", "SamplePages"], seen.Order());
    }

    /// <summary>
    /// Taps the button of a popup with pages until it closes, because the back key does not close it.
    /// </summary>
    private static void ToLastPage(TestRun run)
    {
        // The popup has three pages, so three taps are enough from any of them.
        for (var page = 0; page < 3 && run.Shown<SamplePages>(); page++)
        {
            run.Tap("Pages/Card/Button");
            run.Seconds(0.5);
        }
    }

    private static string Act(TestRun run, Random random)
    {
        // Of ten equally likely numbers, 0 goes back, 1 turns, 2 drags, 3 to 5 tap anywhere and 6
        // to 9 tap a button. On a device that cannot rotate, 1 fails its condition and becomes a
        // tap anywhere.
        switch (random.Next(10))
        {
            case 0:
                run.Back();
                return "Escape";
            case 1 when run.World.Screen.Profile.CanRotate:
                run.Rotate();
                return "turn";
            case 2:
                run.Drag(Anywhere(), new Vector2(random.Next(-200, 200), random.Next(-50, 50)), seconds: 0.1);
                return "drag";
            case < 6:
                run.Tap(Anywhere());
                return "tap";
            default: // taps a button, because most other points of the screen do nothing
                Button[] buttons = [.. run.World.All<Button>()];
                if (buttons.Length == 0)
                    return "nothing";
                var button = buttons[random.Next(buttons.Length)];
                // The centre is in the button's own coordinates and has to be converted to the
                // world, where taps are placed.
                run.Tap(new Vector3(Vector2.Transform(button.Box.Rect.Center, button.Node.ToWorld), 0));
                return $"tap {button.Node.Name}";
        }

        Vector3 Anywhere() =>
            run.World.Camera.FromPixels(
                new Vector2(random.NextSingle(), random.NextSingle()) * run.World.Screen.Pixels
            );
    }
}
