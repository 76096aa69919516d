/*
 * Compares screens of the daily challenge with stored pictures on several devices, in several
 * languages and in light and dark colours. Each test first fills in progress directly through
 * DailyPlayer.Days, then reaches the screens by taps. Waits between a tap and a picture matter:
 * they either let an animation end or catch it at a chosen moment, so changing one changes the
 * picture.
 */
using KivoChess.Engine;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>Pictures of the daily challenge.</summary>
public sealed class DailyChallengePictureTests
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("tablet", "de", false)]
    public void Menu_tutorial_and_calendar_look_right(string device, string language, bool dark)
    {
        using var player = new DailyPlayer(DeviceProfile.Named(device), "2026-12-22 12:00", language, dark);
        var run = player.Run;
        // The gaps are intended: December then shows won days, missed days and, with the 18th, a
        // day that is only partly done.
        foreach (var day in (int[])[1, 2, 3, 4, 6, 7, 8, 9, 11, 12, 15, 16, 19, 20, 21])
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 12, day), 1);
        DailyPlayer.Days.UpdateProgressForDay(new(2026, 12, 18), 0.4f);
        // November is won completely and its award state is set, for the picture of a full month
        // further down.
        for (var day = 1; day <= 30; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 11, day), 1);
        DailyPlayer.Days.UpdateAwardStateForMonth(new(2026, 11, 1), true);
        run.ComparePicture($"menu-{device}-{language}");
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.ComparePicture($"tutorial-{device}-{language}");
        // The tutorial lies over the calendar at the first visit, and going back uncovers it.
        run.Back();
        run.Seconds(1);
        run.ComparePicture($"calendar-{device}-{language}");
        // Two turns bring the tablet back to its first orientation, so the next picture does not
        // depend on them.
        for (var turns = 0; device == "tablet" && turns < 2; turns++)
        {
            run.Rotate();
            // Checked before any time passes, since the cup must not vanish even briefly after a
            // turn.
            Assert.True(run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.CupImage.Image.Enabled);
            run.Seconds(1);
        }
        run.Tap("Controls/Previous");
        run.Seconds(1);
        run.ComparePicture($"full-month-{device}-{language}");
        if (device != "tablet")
            return;
        run.Rotate();
        run.Seconds(1);
        run.ComparePicture($"wide-{device}-{language}");
    }

    [Fact]
    public void Won_days_can_show_pictures_instead_of_stars()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        // Set before the calendar is opened, so that its days are built with pictures.
        DailyChallengeContext.Service<DailyChallengeSettings>().UseCustomImagesForDays = true;
        foreach (var day in (int[])[1, 2, 3, 5, 8])
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 3, day), 1);
        run.Tap("Sheet/Daily");
        player.Win();
        run.Tap("Safe/Continue");
        // Short enough to catch the picture on its way to the day. The 2 seconds below let it
        // arrive.
        run.Seconds(0.6);
        run.ComparePicture("picture-in-flight");
        run.Seconds(2);
        run.ComparePicture("picture-days");
    }

    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone-short", "pt", false)] // Portuguese has the longest words
    [InlineData("tablet", "ar", true)]
    public void The_result_of_the_last_day_of_a_month_looks_right(string device, string language, bool dark)
    {
        using var player = new DailyPlayer(DeviceProfile.Named(device), "2026-11-30 12:00", language, dark);
        var run = player.Run;
        // Leaves out the 30th, so that winning today's level completes the month and brings up the
        // cup.
        for (var day = 1; day < 30; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 11, day), 1);
        run.Tap("Sheet/Daily");
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        run.ComparePicture($"day-{device}-{language}");
        player.Win();
        run.ComparePicture($"won-{device}-{language}");
        run.Tap("Safe/Continue");
        // Watches the change of scenes, which the pictures before and after it would miss.
        run.SeeNoEmptyScreen("to the calendar");
        run.Seconds(0.2);
        run.ComparePicture($"flight-{device}-{language}");
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        run.Seconds(2.5);
        run.ComparePicture($"cup-{device}-{language}");
        run.Tap("Safe/Collect");
        run.Seconds(1);
        run.ComparePicture($"cup-in-calendar-{device}-{language}");
    }
}
