/*
 * Checks that points, medals and opponents survive starts with a wrong clock. The tests set the
 * world's clock, restart the game so that it starts on that date, play rounds and later set the
 * clock right. CurrentState, Medals and GetLeaderboard read the running game at the moment of the
 * call, so a test that compares before and after has to take its copy before it moves the clock.
 */
using System.Globalization;
using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

/// <summary>The clock is wrong for some time and then right again.</summary>
public sealed class TournamentsWrongClockTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    [InlineData(31)]
    [InlineData(-31)]
    [InlineData(365)]
    [InlineData(-365)]
    public void A_tournament_continues_with_all_points_when_the_clock_is_right_again(int days)
    {
        using var player = new CupPlayer();
        var run = player.Run;
        // Kept as a fixed point, because the clock itself is overwritten below and the later dates
        // are all counted from here.
        var now = run.World.Clock.Local;
        player.JoinLeaderboard();
        player.FinishRound(200);
        run.World.Clock.Local = now.AddDays(days);
        player.Restart();
        // This is the doubtful game. Its date is one day off, which is still in the same
        // tournament, or at least 31 days off, which is not.
        player.FinishRound(200);
        run.World.Clock.Local = now.AddHours(1);
        player.Restart();
        player.FinishRound(200);
        Assert.Equal("cup-116", CupPlayer.Tournament?.Id);
        // A game that was played with tomorrow's date counts from tomorrow on.
        run.World.Clock.Local = now.AddDays(2);
        // A round without points moves the game on to the new date and leaves the sum as it is.
        player.FinishRound(0);
        // Four games of 200 make 800, three of them played above and the first 200 coming from
        // JoinLeaderboard. With a shift of 31 or 365 days the doubtful game is left out, which
        // gives 600.
        Assert.Equal(Math.Abs(days) == 1 ? 800 : 600, CupPlayer.Tournament!.TotalScore);
    }

    /// <summary>
    /// The game starts with each of these dates at several moments of a tournament, and then with the right date.
    /// </summary>
    [Theory]
    [InlineData("1971-05-03")]
    [InlineData("2013-08-14")]
    [InlineData("2023-12-29")]
    [InlineData("a week ago")]
    [InlineData("2026-04-20")]
    [InlineData("2028-03-18")]
    [InlineData("2038-01-20")]
    [InlineData("2013-08-14", "2038-01-20", "a week ago", "2026-04-20")]
    public void Starts_with_a_wrong_clock_lose_no_points_and_repeat_no_medal(params string[] wrong)
    {
        // Has to be set before the player is created, because Wrong counts "a week ago" from it:
        // the first start is then on 9 March at 12:00.
        DateTime now = new(2026, 3, 16, 12, 0, 0);
        using var player = new CupPlayer(
            now: Wrong(wrong[0]).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture)
        );
        var run = player.Run;
        List<string> told = [];

        StartWithRightDate(); // before the first tournament
        Assert.Equal(("cup-116", TournamentState.Active, 3), CurrentState);
        player.FinishRound(150);
        player.FinishRound(150);
        StartWithWrongDates(); // during the trial
        // Two of the three trial games are played, so one is left. A start with a wrong date must
        // neither use up a trial game nor give one back.
        Assert.Equal(("cup-116", TournamentState.Active, 1), CurrentState);
        player.FinishRound(150);
        for (var i = 0; i < 20; i++)
            player.FinishRound(250);
        var table = GetLeaderboard();
        StartWithWrongDates(); // in the middle of the week
        Assert.Equal(("cup-116", TournamentState.Active, 0), CurrentState);
        Assert.Equal(table, GetLeaderboard());
        // Twenty games of 250. The three trial games of 150 are not part of it.
        Assert.Equal(5000, CupPlayer.Tournament!.TotalScore);

        // Between two tournaments, before the result of the first one was shown.
        StartWithWrongDates(new(2026, 3, 22, 21, 0, 0));
        Assert.Equal(["cup-116"], told);
        // StartWithRightDate reads this variable and not the clock, so the jump to the next
        // tournament is made here.
        now = new(2026, 3, 24, 12, 0, 0);
        StartWithRightDate();
        for (var i = 0; i < 20; i++)
            player.FinishRound(250);
        StartWithWrongDates(new(2026, 3, 30, 13, 0, 0)); // during the next tournament
        StartWithRightDate();
        // The list is compared as a whole, so a result that is shown a second time at any of the
        // starts fails the test as well as a missing one.
        Assert.Equal(["cup-116", "cup-117"], told);
        Assert.Equal(("cup-118", TournamentState.Active, 0), CurrentState);
        Assert.Equal([2001161, 2001165, 2001172], Medals);

        void StartWithWrongDates(DateTime? at = null)
        {
            // The right time is saved before the loop, since each Start overwrites the clock.
            // Without an argument it is the time the clock shows now.
            now = at ?? run.World.Clock.Local;
            foreach (var date in wrong)
                Start(Wrong(date));
            StartWithRightDate();
        }

        void StartWithRightDate() => Start(now);

        void Start(DateTime time)
        {
            run.World.Clock.Local = time;
            player.Restart();
            // Gives the popup time to appear. If it came later than this, the result would be
            // missing from the list.
            run.Seconds(8);
            // One medal and several medals have different popups, and either counts as having told
            // the player the result.
            if (run.Shown<TournamentsFinishedWithAwards>() || run.Shown<TournamentsFinishedWithAward>())
                told.Add(CupPlayer.Tournament!.Id);
        }

        // Fixed dates mean noon of that day. "a week ago" moves along with now: for 22 March 21:00
        // it is 15 March 21:00.
        DateTime Wrong(string date) =>
            date == "a week ago" ? now.AddDays(-7) : DateTime.Parse(date, CultureInfo.InvariantCulture).AddHours(12);
    }

    [Theory]
    [InlineData("2013-08-14 12:00")]
    [InlineData("2038-01-20 12:00")]
    public void A_game_that_was_played_offline_with_a_wrong_clock_counts(string wrong)
    {
        using var player = new CupPlayer();
        var clock = player.Run.World.Clock;
        for (var i = 0; i < 4; i++)
            player.FinishRound(150);
        // The service must be gone before the round, so that the game has to wait with its wrong
        // date until the next start.
        player.StopService();
        var now = clock.Local;
        clock.Local = DateTime.Parse(wrong, CultureInfo.InvariantCulture);
        CupPlayer.Controller.TimeStampController.ResetTimeStamp(); // as after a start without a response of the service
        player.FinishRound(200);
        clock.Local = now.AddMinutes(5);
        player.Restart();
        // Three of the four games are the trial, so 150 counts. The waiting game adds 200, which
        // makes 350.
        player.Run.Until(() => CupPlayer.Tournament is { TotalScore: 350 });
    }

    [Fact]
    public void A_game_with_a_wrong_date_does_not_change_the_opponents_of_the_current_tournament()
    {
        using var player = new CupPlayer();
        var clock = player.Run.World.Clock;
        for (var i = 0; i < 4; i++)
            player.FinishRound(100);
        // The time and the table are taken together, before the clock goes back two weeks.
        var (now, table) = (clock.Local, GetLeaderboard());
        clock.Local = now.AddDays(-14);
        player.Restart();
        player.FinishRound(250);
        player.Run.World.Clock.Local = now;
        player.Restart();
        player.Run.Until(player.Run.Shown<TournamentsFinishedWithAward>); // won with the game that was played at the wrong date
        Assert.StartsWith(
            "For your best game.",
            player.Run.Find<Label>("Award/Card/Content/Page/Text").Text,
            StringComparison.Ordinal
        );
        player.Run.Seconds(1);
        player.Run.Back();
        // GetLeaderboard takes the first leaderboard and would throw on an empty list, so the test
        // waits until there is one and the popup has gone.
        player.Run.Until(() =>
            CupPlayer.Tournament is { Id: "cup-116", Leaderboards.Count: > 0 }
            && !player.Run.Shown<TournamentsFinishedWithAward>()
        );
        Assert.Equal(table, GetLeaderboard());
    }

    /// <summary>A clock that was set ahead has ended the tournament too early.</summary>
    [Fact]
    public void After_an_end_by_a_wrong_clock_the_better_medal_replaces_the_first()
    {
        using var player = new CupPlayer(now: "2026-03-16 12:00");
        var run = player.Run;
        // Three trial games and ten that count, 10 × 150 = 1500, which is the total expected after
        // the clock is right again.
        for (var i = 0; i < 13; i++)
            player.FinishRound(150);
        var now = run.World.Clock.Local;
        run.World.Clock.Local = now.AddDays(30);
        player.Restart();
        run.Until(run.Shown<TournamentsFinishedWithAward>);
        Assert.Equal([2001164], Medals);
        run.World.Clock.Local = now;
        player.Restart();
        Assert.Equal(1500, CupPlayer.Tournament!.TotalScore);
        for (var i = 0; i < 20; i++)
            player.FinishRound(150);
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.Until(run.Shown<TournamentsFinishedWithAward>);
        // The total is now 1500 + 20 × 150 = 4500. A list with one entry shows that the medal of
        // the early end, 2001164, is no longer there.
        Assert.Equal([2001161], Medals);
    }

    /// <summary>
    /// Without a tournament this gives three nulls, so a comparison fails with readable values and
    /// does not throw.
    /// </summary>
    private static (string?, TournamentState?, int?) CurrentState =>
        (CupPlayer.Tournament?.Id, CupPlayer.Tournament?.State, CupPlayer.Tournament?.CalibrationGamesLeft);

    /// <summary>Numbers of the medals that the awards screen shows.</summary>
    private static IEnumerable<int> Medals =>
        ProjectContext.Service<AwardsManager>().GetEventsAwards().Select(static award => (int)award.AwardId).Order();

    /// <summary>
    /// Copies names and scores into a new array, so the copy stays the same when the leaderboard
    /// changes. Tuples compare by value, and the order of the rows counts too.
    /// </summary>
    private static (string, int)[] GetLeaderboard() =>
        [.. CupPlayer.Tournament!.Leaderboards[0].Data.Select(static row => (row.Name, row.Score))];
}
