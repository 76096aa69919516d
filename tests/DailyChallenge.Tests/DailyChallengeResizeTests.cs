/*
 * Resizes the window through a list of very different sizes while the menu, the calendar and the
 * cup are on screen. The first test checks after each size that buttons can be tapped and lie
 * fully inside the window. The others check that a message leaves the month readable and that the
 * flight of a star and a cup still ends. Both functions named Pull go through _sizes, but only the
 * one in the last test remembers its place between calls.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>The player resizes the window on the screens around a match, even during animations.</summary>
public sealed class DailyChallengeResizeTests
{
    /// <summary>Sizes whose shape and orientation change at every step.</summary>
    private static readonly Vector2[] _sizes =
    [
        new(1920, 1050),
        new(1366, 740),
        new(1000, 1000),
        new(2560, 1050),
        new(900, 1400),
        new(560, 800),
        new(679, 716), // half the screen of a laptop
        new(480, 600),
        new(3840, 2130),
        new(1024, 740),
        new(800, 600),
    ];

    [Theory]
    [InlineData("en", false)]
    [InlineData("ar", true)]
    public void Every_button_of_the_menu_and_the_calendar_can_be_tapped_in_every_window_size(string language, bool dark)
    {
        using var player = new DailyPlayer(
            DeviceProfile.Tablet,
            "2026-12-22 12:00",
            language,
            dark,
            played: new() { IsTutorialShown = true }
        );
        var run = player.Run;
        Pull("Safe/Settings", "Sheet/Daily", "Sheet/NewGame", "Tabs/Main", "Tabs/Daily");
        run.Resize(2560, 1050);
        run.ComparePicture($"wide-menu-{language}");
        run.Tap("Sheet/NewGame");
        Pull("Levels/Easy", "Panel/Cancel");
        run.Tap("Levels/Easy");
        Pull("Safe/Close", "Sheet/Play");
        run.Resize(1000, 1000);
        run.ComparePicture($"square-rounds-{language}");
        run.Tap("Safe/Close");
        run.Tap("Panel/Cancel");
        run.Seconds(0.5);
        run.Tap("Tabs/Daily");
        Pull("Controls/Previous", "Controls/Play", "Tabs/Main", "Tabs/Daily");
        run.Tap("Controls/Previous");
        Pull("Controls/Next", "Controls/Play");
        run.Resize(1280, 990);
        run.ComparePicture($"calendar-{language}");

        // Resizes the window and checks the buttons. The first size comes during the screen's animation.
        void Pull(params string[] buttons)
        {
            // Three frames let the tapped screen appear but not finish its animation, so the first
            // resize hits it midway.
            run.Frames(3);
            foreach (var size in _sizes)
            {
                run.Resize(size.X, size.Y);
                // Waits only once: the animation is over after that, and the layout must follow
                // the later sizes without any delay.
                if (size == _sizes[0])
                    run.Seconds(0.6);
                var window = new Rect(0, 0, run.World.Screen.Pixels.X, run.World.Screen.Pixels.Y);
                // Compares the shape and not the pixels, so that the screen may use another
                // resolution than the requested size.
                Assert.Equal(size.X / size.Y, window.Width / window.Height, 0.01f);
                foreach (var button in buttons)
                {
                    Assert.True(run.CanTap(button), $"{button} at {size}");
                    var place = Place(run.Find<Box>(button));
                    Assert.True(
                        place.Left >= 0 && place.Bottom >= 0 && place.Right <= window.Right && place.Top <= window.Top,
                        $"{button} is cut off at {size}: {place}"
                    );
                }
                // The tab bar is checked only on screens where its buttons are among those to be
                // tapped.
                if (!buttons.Contains("Tabs/Main"))
                    continue;
                var tabs = run
                    .World.All<TabBarButton>()
                    .Where(tab => tab.On)
                    .Select(tab => Place(tab.Box).Center.X)
                    .ToArray();
                // The visible tabs must be centred as a group, within 2 pixels, whichever of them
                // is selected.
                Assert.Equal(window.Center.X, tabs.Average(), 2f);
            }
        }

        // Converts a box to pixels of the window. Two opposite corners are enough, and Min and Max
        // sort them, so the result does not depend on which corner comes first.
        Rect Place(Box box)
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            box.Corners(corners);
            var (screen, one, other) = (
                run.World.Screen.Pixels,
                run.World.Camera.ToViewFraction(corners[0]),
                run.World.Camera.ToViewFraction(corners[2])
            );
            var (low, high) = (Vector2.Min(one, other) * screen, Vector2.Max(one, other) * screen);
            return Rect.Between(low.X, low.Y, high.X, high.Y);
        }
    }

    [Fact]
    public void The_message_about_a_late_cup_does_not_cover_the_name_of_the_month()
    {
        // Being offline is what brings up the message in the calendar.
        using var player = new DailyPlayer(
            DeviceProfile.Tablet,
            online: false,
            played: new() { IsTutorialShown = true }
        );
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Until(run.Shown<ToastController>);
        run.Seconds(0.5);
        foreach (var size in (Vector2[])[new(820, 1100), new(560, 1000), new(1366, 768)])
        {
            run.Resize(size.X, size.Y);
            run.Frames(3);
            var (message, starsOfMonth) = (run.Find<Box>("Messages/Toast"), run.Find<Box>("Info/Count"));
            // y grows upwards, so the upper edge of the message must stay below the lower edge of
            // the star count. Both are converted to world coordinates, because the rectangles are
            // relative to their own boxes.
            Assert.True(Height(message, message.Rect.Top) < Height(starsOfMonth, starsOfMonth.Rect.Bottom));
        }

        static float Height(Box box, float y) => Vector2.Transform(new Vector2(0, y), box.ToWorld).Y;
    }

    [Fact]
    public void A_star_and_a_cup_finish_their_movement_while_the_window_is_resized()
    {
        using var player = new DailyPlayer(
            DeviceProfile.Tablet,
            "2026-11-30 12:00",
            played: new() { IsTutorialShown = true }
        );
        var run = player.Run;
        // 29 days are won beforehand, so today's win starts both the star and the cup.
        for (var day = 1; day < 30; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 11, day), 1);
        run.Resize(1366, 740);
        run.Tap("Sheet/Daily");
        player.Win();
        run.Tap("Safe/Continue");
        run.Until(() => run.Find<Box>("Calendar/Star").ActiveInTree);
        var next = 0;
        // The condition itself resizes the window at each check, so the star is disturbed during
        // its whole flight until the cup window appears.
        run.Until(() =>
        {
            Pull();
            return run.Shown<DailyChallengeCupWindow>();
        });
        // Twelve more sizes, one more than the list has, disturb the cup in the same way.
        for (var i = 0; i < 12; i++)
            Pull();
        run.Seconds(2);
        run.Resize(2560, 1050);
        run.ComparePicture("wide-cup");
        run.Resize(900, 1400);
        // The window must change its orientation at once. Otherwise the screen would keep the small layout until the
        // player collects the cup.
        Assert.Equal(Orientation.Portrait, run.World.Screen.Orientation);
        run.ComparePicture("tall-cup");
        run.Resize(2560, 1050);
        run.Tap("Safe/Collect");
        run.Resize(900, 1400);
        run.Seconds(1);
        run.ComparePicture("tall-full-month");
        run.Tap("Tabs/Main");
        // Proves that the menu can still be used after the interrupted animations.
        run.Until(() => run.CanTap("Sheet/NewGame"));

        void Pull()
        {
            // The index wraps around: after the 11 sizes, next = 11 gives the first one again.
            var size = _sizes[next++ % _sizes.Length];
            run.Resize(size.X, size.Y);
            run.Frames(4);
        }
    }
}
