/*
 * Tests which days of the calendar react to the pointer, by hovering over cells and reading the
 * state of their buttons.
 */
using KivoChess.Engine;

namespace KivoChess.DailyChallenge.Tests;

public sealed class DailyChallengeCalendarDayTests
{
    /// <summary>
    /// The highlight under the pointer is light, so the white digits of the selected day would be unreadable.
    /// </summary>
    [Fact]
    public void Only_days_that_can_be_selected_are_highlighted_under_the_pointer()
    {
        using var player = new DailyPlayer(
            DeviceProfile.Tablet,
            "2026-03-19 12:00",
            played: new() { IsTutorialShown = true }
        );
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap(Day(10));
        run.Seconds(1);
        // Today is the 19th. The 9th and 11th can be selected, the 10th is already selected, and
        // the 25th is still to come. The neighbors of the 10th show that only the selected cell is
        // left out.
        Assert.Equal(
            [(9, true), (10, false), (11, true), (25, false)],
            new[] { 9, 10, 11, 25 }.Select(day => (day, ChangesUnderPointer(day)))
        );

        DailyChallengeCalendarDay Day(int day) =>
            run
                .World.All<DailyChallengeCalendarDay>()
                .Single(cell => cell.On && cell.Data?.Date == new DateTime(2026, 3, day));

        bool ChangesUnderPointer(int day)
        {
            run.Hover(Day(day));
            // The state of the button is read only after frames in which it can react to the
            // pointer.
            run.Frames(2);
            return Day(day).Node.Get<Button>()!.State == ButtonState.Highlighted;
        }
    }
}
