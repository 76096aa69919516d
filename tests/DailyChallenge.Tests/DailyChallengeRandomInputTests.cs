/*
 * Lets RestlessGuest carry out 600 random actions, including going offline and moving on to the
 * next day, and compares the won days after each one. The seed selects the sequence of actions,
 * and the story in the failure message tells what led to a loss.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>Random taps, restarts and interruptions in the calendar. Won days must stay.</summary>
public sealed class DailyChallengeRandomInputTests
{
    [Theory]
    [InlineData("phone-short", "en", 1)]
    [InlineData("tablet", "ar", 12)]
    public void Random_actions_never_block_the_calendar_or_lose_a_won_day(string device, string language, int seed)
    {
        using var player = new DailyPlayer(
            DeviceProfile.Named(device),
            "2026-02-26 18:00",
            language,
            played: CreateProgress()
        );
        var run = player.Run;
        var restless = new RestlessGuest(run, seed, "Settings", "SetUp", "NewGame")
        {
            StopService = player.StopService,
            StartService = player.StartService,
            SleepUntilTomorrow = () => run.World.Clock.Local = run.World.Clock.Local.AddDays(1),
            Draggable = () => run.World.First<PageStrip>(),
        };
        HashSet<DateTime> won = [];
        for (var i = 0; i < 600; i++)
        {
            restless.Act();
            var now = GetWonDays();
            Assert.True(won.IsSubsetOf(now), $"Lost {string.Join(", ", won.Except(now))} after {restless.Story}");
            // Each new set contains the one before, so a day won once stays required until the
            // end.
            won = now;
        }
        restless.RestartService();
        run.SetOnline(true);
        restless.Settle();
        // January brings 31 days, so at least three more must have been won. Otherwise the run
        // would prove little.
        Assert.True(won.Count > 33, $"Only {won.Count} days");
    }

    /// <summary>
    /// Days are numbered from 1 and the key gives the first of the month, hence day - 1.
    /// </summary>
    private static HashSet<DateTime> GetWonDays() =>
        [
            .. from month in DailyPlayer.Days.Data.Months!.Values
            from day in Enumerable.Range(1, month.Count)
            where Constants.IsDone(month[day])
            select month.GetDateFromKey().AddDays(day - 1),
        ];

    /// <summary>
    /// A finished January gives the test days to lose from the very first action.
    /// </summary>
    private static DailyChallengeCommonData CreateProgress()
    {
        var january = new DailyChallengeMonthData("1_2026", 31) { IsCompletedMonth = true };
        for (var day = 1; day <= january.Count; day++)
            january[day] = 1;
        return new()
        {
            FirstMonthRaw = DailyChallengeCommonData.ToRaw(new(2026, 1, 1)),
            Months = new() { ["1_2026"] = january },
        };
    }
}
