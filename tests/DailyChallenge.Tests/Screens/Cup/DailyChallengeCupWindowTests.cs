/*
 * Tests the cup that a player gets for a full month, from the last win to the return to the
 * calendar. The tests fill a month through DailyPlayer.Days or saved data, then win its last day
 * or just open the calendar, which starts the celebration and shows the cup window. They interrupt
 * this path with a restart, taps, swipes or a change of date, and check that each month still gets
 * its own cup once.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

public sealed class DailyChallengeCupWindowTests
{
    [Fact]
    public void A_cup_that_was_not_shown_before_the_game_ended_is_shown_later()
    {
        using var player = new DailyPlayer(now: "2026-02-28 12:00");
        var run = player.Run;
        // Fills the 1st to the 27th, so that the win on the 28th completes February.
        for (var day = 1; day < 28; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        run.Tap("Sheet/Daily");
        player.Win();
        run.Tap("Safe/Continue");
        run.Seconds(0.5);
        // Half a second is enough to leave the result but not to reach the cup, so the game ends
        // between the two.
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        Assert.Equal(1, DailyPlayer.Days.GetCompletedCupsCount());
    }

    [Theory]
    [InlineData("Tabs/Main")]
    [InlineData("Controls/Play")]
    public void Clicks_and_swipes_before_the_cup_appears_have_no_effect(string button)
    {
        using var player = new DailyPlayer(now: "2026-11-30 12:00", played: new() { IsTutorialShown = true });
        var run = player.Run;
        for (var day = 1; day < 30; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 11, day), 1);
        run.Tap("Sheet/Daily");
        player.Win();
        run.Tap("Safe/Continue");
        // The star is visible during the celebration, before the cup window opens, which is when
        // input has to be ignored.
        run.Until(() => run.Find<Box>("Calendar/Star").ActiveInTree);
        run.Seconds(1);
        var target = run.Find<Box>(button);
        // A position is tapped at once. For a button, the run would wait until it can be clicked.
        run.Tap(new Vector3(Vector2.Transform(target.Rect.Center, target.ToWorld), 0));
        run.Drag(default(Vector3), new Vector2(150, 0));
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        run.Seconds(2);
        run.Tap("Safe/Collect");
        var calendar = run.World.First<DailyChallengeCalendarWindow>()!;
        run.Until(() => calendar.IsSubscribed);
        // A swipe that took effect would have turned the page, and the tab or the button would
        // have left the calendar, so November is still the month shown.
        Assert.Equal(new(2026, 11, 1), calendar.GetCurrentMonth()!.Data.Month);
    }

    [Fact]
    public void A_full_month_gets_its_own_cup_if_the_day_changes_during_its_animation()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var (run, january) = (player.Run, new DateTime(2026, 1, 1));
        // January is full but has no cup yet, so opening the calendar in March starts its
        // animation.
        for (var day = 0; day < 31; day++)
            DailyPlayer.Days.UpdateProgressForDay(january.AddDays(day), 1);
        run.Tap("Tabs/Daily");
        run.Until(static () => PlaybackController.GetPlayingSounds("dc_CalendarMonthAnimation") > 0);
        // The date changes after the animation has started and before the cup is given. The award
        // must still go to January and not to the month that the calendar returns to.
        run.World.Clock.Local = DailyPlayer.Today.AddDays(1);
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        Assert.Equal(
            (true, false),
            (
                DailyPlayer.Days.GetProgressForMonth(january).IsAwardReceived,
                DailyPlayer.Days.GetProgressForMonth(DailyPlayer.Today).IsAwardReceived
            )
        );
    }

    [Fact]
    public void Two_full_months_show_their_cups_one_after_the_other()
    {
        // Both months are saved as complete without a received cup, so a single visit to the
        // calendar has two cups to show.
        using var player = new DailyPlayer(
            played: new()
            {
                IsTutorialShown = true,
                FirstMonthRaw = DailyChallengeCommonData.ToRaw(new(2025, 12, 1)),
                Months = new() { ["1_2026"] = Full("1_2026", 31), ["2_2026"] = Full("2_2026", 28) },
            }
        );
        var run = player.Run;
        run.Tap("Tabs/Daily");
        // In the first round, Back comes during the celebration of the second month and must
        // change nothing. In the second round no cup is left, so the same Back leaves the
        // calendar, and the loop ends before the check that it is still shown.
        foreach (var cups in (int[])[1, 2])
        {
            run.Until(() => run.Shown<DailyChallengeCupWindow>());
            run.Seconds(2);
            Assert.Equal(cups, DailyPlayer.Days.GetCompletedCupsCount());
            run.Tap("Safe/Collect");
            run.Seconds(0.5);
            run.Back(); // during the second celebration, which continues
            if (cups == 2)
                break;
            Assert.True(run.Shown<DailyChallengeCalendarWindow>());
        }
        run.Seconds(1);
        Assert.True(run.Shown<MainMenuWindowView>());

        static DailyChallengeMonthData Full(string key, int days)
        {
            var month = new DailyChallengeMonthData(key, days) { IsCompletedMonth = true };
            // Days are counted from 1, and a progress of 1 means finished.
            for (var day = 1; day <= days; day++)
                month[day] = 1;
            return month;
        }
    }
}
