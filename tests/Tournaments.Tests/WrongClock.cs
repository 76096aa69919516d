/*
 * Takes a tournament through dates that are wrong for a while and checks its total, its table and
 * its medals once the date is right. A test moves the world's clock, usually restarts the player's
 * game so that it starts on that date, and plays on. One test leaves the clock alone and moves the
 * service's time stamp. Now, Medals and Table read what the running game holds, so values for a
 * later comparison are taken before the clock changes.
 */
using System.Globalization;
using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

/// <summary>The clock is wrong for a while, and right again.</summary>
public sealed class WrongClock
{
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    [InlineData(31)]
    [InlineData(-31)]
    [InlineData(365)]
    [InlineData(-365)]
    public void The_tournament_goes_on_with_all_its_points(int days)
    {
        using var player = new CupPlayer();
        var run = player.Run;
        var now = run.World.Clock.Local;
        // These three games are the trial and add nothing to the total that is checked at the end.
        for (var i = 0; i < 3; i++) player.Play(150);
        run.Back();
        run.Seconds(1);
        player.Play(200);
        player.Play(200);
        run.World.Clock.Local = now.AddDays(days);
        player.Restart();
        // Played under the shifted date. Whether it counts depends on whether that date lies
        // within the week of cup-116.
        player.Play(200);
        run.World.Clock.Local = now.AddHours(1);
        player.Restart();
        player.Play(200);
        Assert.Equal("cup-116", CupPlayer.Tournament?.Id);
        // What was played tomorrow counts from tomorrow on.
        run.World.Clock.Local = now.AddDays(2);
        player.Play(0);
        // Two games before the shift, one during it and one after it make 4 × 200 = 800. If the
        // date was 31 or 365 days off, the one in the middle is missing and 600 remain.
        Assert.Equal(Math.Abs(days) == 1 ? 800 : 600, CupPlayer.Tournament!.TotalScore);
    }

    /// <summary>Each of these is the date at one start, at every moment at which that could do harm; then the clock is right again.</summary>
    [Theory]
    [InlineData("1971-05-03")]
    [InlineData("2013-08-14")]
    [InlineData("2023-12-29")]
    [InlineData("a week ago")]
    [InlineData("2026-04-20")]
    [InlineData("2028-03-18")]
    [InlineData("2038-01-20")]
    [InlineData("2013-08-14", "2038-01-20", "a week ago", "2026-04-20")]
    public void Nothing_is_lost_and_nothing_given_twice(params string[] wrong)
    {
        // Wrong reads this already for the player's first start, so it needs its value before the
        // constructor is called.
        DateTime now = new(2026, 3, 16, 12, 0, 0);
        using var player = new CupPlayer(now: Wrong(wrong[0]).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture));
        var run = player.Run;
        List<string> told = [];

        BeRight();      // before the first tournament
        Assert.Equal(("cup-116", TournamentState.Active, 3), Now);
        player.Play(150);
        player.Play(150);
        GoWrong();      // in the trial
        // The trial began with three games and two have been played. The wrong starts in between
        // must not change the one that is left.
        Assert.Equal(("cup-116", TournamentState.Active, 1), Now);
        player.Play(150);
        for (var i = 0; i < 20; i++) player.Play(250);
        var table = Table();
        GoWrong();      // in the middle of the week
        Assert.Equal(("cup-116", TournamentState.Active, 0), Now);
        Assert.Equal(table, Table());
        // The last trial game adds nothing, and the twenty after it give 20 × 250 = 5000.
        Assert.Equal(5000, CupPlayer.Tournament!.TotalScore);

        GoWrong(new(2026, 3, 22, 21, 0, 0));      // between two tournaments, and nobody has told him how the first one ended
        // The result must have been told exactly once over the wrong starts and the right one
        // together, however many wrong dates the case has.
        Assert.Equal(["cup-116"], told);
        now = new(2026, 3, 24, 12, 0, 0);
        BeRight();
        for (var i = 0; i < 20; i++) player.Play(250);
        GoWrong(new(2026, 3, 30, 13, 0, 0));      // in the next one
        // Starts a second time at the same right time. A result that was told before must not be
        // told again.
        BeRight();
        Assert.Equal(["cup-116", "cup-117"], told);
        Assert.Equal(("cup-118", TournamentState.Active, 0), Now);
        // The exact list is compared, so a medal that is given twice fails the test as a lost one
        // does.
        Assert.Equal([2001161, 2001165, 2001172], Medals);

        void GoWrong(DateTime? at = null)
        {
            // StartAt changes the clock, so the time to return to is stored before the first wrong
            // start.
            now = at ?? run.World.Clock.Local;
            foreach (var date in wrong) StartAt(Wrong(date));
            BeRight();
        }

        void BeRight() => StartAt(now);

        void StartAt(DateTime time)
        {
            run.World.Clock.Local = time;
            player.Restart();
            run.Seconds(8);
            // The id is read while the popup is open, when the tournament is still the one whose
            // result is shown.
            if (run.Shown<TournamentsFinishedWithAwards>() || run.Shown<TournamentsFinishedWithAward>()) told.Add(CupPlayer.Tournament!.Id);
        }

        // A date without a time is parsed as midnight, and twelve hours more make it noon. The
        // relative date follows now, so it differs from one call of GoWrong to the next.
        DateTime Wrong(string date) => date == "a week ago" ? now.AddDays(-7) : DateTime.Parse(date, CultureInfo.InvariantCulture).AddHours(12);
    }

    [Theory]
    [InlineData("2013-08-14 12:00")]
    [InlineData("2038-01-20 12:00")]
    public void A_game_that_waits_for_the_service_counts_though_the_clock_was_wrong_when_it_was_played(string wrong)
    {
        using var player = new CupPlayer();
        var clock = player.Run.World.Clock;
        for (var i = 0; i < 4; i++) player.Play(150);
        player.StopService();
        var now = clock.Local;
        clock.Local = DateTime.Parse(wrong, CultureInfo.InvariantCulture);
        // Comes after the wrong date is set and before the game is played, so that no earlier time
        // of the service is left to date the game by.
        CupPlayer.Controller.TimeStampController.ResetTimeStamp();      // as after a start without an answer
        player.Play(200);
        clock.Local = now.AddMinutes(5);
        player.Restart();
        // Of four games of 150 one counts after the trial. With the 200 from the wrong date the
        // total is 350.
        player.Run.Until(() => CupPlayer.Tournament is { TotalScore: 350 });
    }

    [Fact]
    public void The_banner_counts_by_the_services_clock()
    {
        using var player = new CupPlayer();
        var time = player.Run.Find<Label>("TournamentBanner/Time/Text");
        var before = time.Text;
        // 86,400 seconds are one day. The world's clock stays as it is and no frame is run, so the
        // new text can come from the time stamp alone.
        CupPlayer.Controller.TimeStampController.UpdateTimeStamp(Optimize.Now + 86_400);
        Assert.NotEqual(before, time.Text);
    }

    [Fact]
    public void A_game_on_a_day_of_an_earlier_tournament_brings_no_stronger_rivals_into_this_one()
    {
        using var player = new CupPlayer();
        var clock = player.Run.World.Clock;
        for (var i = 0; i < 4; i++) player.Play(100);
        // Taken before the clock moves, as both are needed to return and compare.
        var (now, table) = (clock.Local, Table());
        clock.Local = now.AddDays(-14);
        player.Restart();
        player.Play(250);
        player.Run.World.Clock.Local = now;
        player.Restart();
        player.Run.Until(player.Run.Shown<TournamentsFinishedWithAward>);       // the game was the best of that day
        Assert.StartsWith("For your best game.", player.Run.Find<Label>("Award/Card/Content/Page/Text").Text, StringComparison.Ordinal);
        player.Run.Seconds(1);
        player.Run.Back();
        // Table needs a first leaderboard, so an empty list has to be waited out as well as the
        // closing popup.
        player.Run.Until(() => CupPlayer.Tournament is { Id: "cup-116", Leaderboards.Count: > 0 } && !player.Run.Shown<TournamentsFinishedWithAward>());
        Assert.Equal(table, Table());
    }

    /// <summary>A clock that was ahead has ended it too early.</summary>
    [Fact]
    public void Who_plays_on_after_a_false_end_keeps_the_better_medal()
    {
        using var player = new CupPlayer(now: "2026-03-16 12:00");
        var run = player.Run;
        for (var i = 0; i < 13; i++) player.Play(150);
        var now = run.World.Clock.Local;
        run.World.Clock.Local = now.AddDays(30);
        player.Restart();
        run.Until(run.Shown<TournamentsFinishedWithAward>);
        Assert.Equal([2001164], Medals);
        run.World.Clock.Local = now;
        player.Restart();
        // Ten of the thirteen games count, 10 × 150 = 1500. The false end must leave these points
        // in place, since the next games add to them.
        Assert.Equal(1500, CupPlayer.Tournament!.TotalScore);
        for (var i = 0; i < 20; i++) player.Play(150);
        run.World.Clock.Local = new(2026, 3, 22, 20, 0, 10);
        // There is no restart after this last change of the clock: the end has to be noticed while
        // the game is running.
        run.Until(run.Shown<TournamentsFinishedWithAward>);
        Assert.Equal([2001161], Medals);
    }

    private static (string?, TournamentState?, int?) Now => (CupPlayer.Tournament?.Id, CupPlayer.Tournament?.State, CupPlayer.Tournament?.CalibrationGamesLeft);

    /// <summary>As the awards screen shows them.</summary>
    private static IEnumerable<int> Medals => ProjectContext.Service<AwardsManager>().GetEventsAwards().Select(static award => (int)award.AwardId).Order();

    /// <summary>
    /// A copy in a new array, independent of later changes to the leaderboard. It throws if there
    /// is no leaderboard yet.
    /// </summary>
    private static (string, int)[] Table() => [.. CupPlayer.Tournament!.Leaderboards[0].Data.Select(static row => (row.Name, row.Score))];
}
