/*
 * Drives the awards screen from the menu with taps, swipes, wheel steps and connection changes,
 * and checks the open tab, the unseen count, the loaded cups and the logged analytics. Each test
 * builds its own PlayerWithService, has it claim awards and then acts through its run. The waits
 * after taps and swipes matter, because the checks read the state that the run has reached by
 * then.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.Awards.Tests;

/// <summary>Taps and swipes on the awards screen.</summary>
public sealed class AwardsScreenTests
{
    [Fact]
    public void The_menu_shows_the_number_of_new_awards()
    {
        using var player = new PlayerWithService();
        var run = player.Run;
        player.ClaimAwards();
        run.Frames(2);
        Assert.Equal("1", run.Find<Label>("Safe/Awards/Face/Count/Disc/Text").Text);

        run.Tap("Safe/Awards");
        run.Seconds(1);
        Assert.Equal(1, PlayerWithService.Awards.GetTotalUnwatched()); // the new award is on the other tab
        // The drag to the left brings up page 1, whose award then counts as seen without a tap on
        // it: the total drops from 1 to 0.
        Swipe(run, -200);
        Assert.Equal(0, PlayerWithService.Awards.GetTotalUnwatched());
        Assert.Contains(run.World.All<EventCellView>(), static cell => cell.On);
        run.Back();
        run.Seconds(1);
        Assert.False(run.Find<Node>("Safe/Awards/Face/Count").Active);
        run.Tap("Safe/Awards");
        run.Seconds(1);
        Assert.Equal(1, run.Find<PageStrip>("Viewer/Pages").Current); // the tab that was open last
        Swipe(run, 200);
        Assert.Equal(0, run.Find<PageStrip>("Viewer/Pages").Current);
        // The whole list is compared, so the second swipe, made after reopening, must not log an
        // action.
        Assert.Equal(["g_awards_open", "g_awards_action", "g_awards_open"], GetAnalyticsEvents(run));
    }

    [Fact]
    public void In_a_window_the_awards_open_at_the_newest_one_that_the_player_has_not_seen()
    {
        using var player = new PlayerWithService(DeviceProfile.Tablet);
        var run = player.Run;
        player.ClaimAwards();
        Assert.Equal(AwardsTabType.Events, OpenAndCloseAwards());
        Assert.Equal(AwardsTabType.Events, OpenAndCloseAwards()); // everything is seen, so this is the tab that was open last

        // Two awards are unseen from here on. The event is dated one day back, so the challenge
        // set below counts as the newer one and its tab opens first; the next opening goes to
        // Events, although Challenges was open last, because the event is still unseen.
        PlayerWithService.Awards.ClaimAwards(
            [new(2_001_151, AwardType.Event, isSyncRequired: false, run.World.Clock.Local.AddDays(-1))],
            saveAwardsData: true
        );
        PlayerWithService.Awards.SetChallengeAwardValues(new(202509, 30, 30));
        Assert.Equal(AwardsTabType.Challenges, OpenAndCloseAwards());
        Assert.Equal(AwardsTabType.Events, OpenAndCloseAwards());

        AwardsTabType OpenAndCloseAwards()
        {
            run.Tap("Safe/Awards");
            run.Seconds(1);
            // Current is only a page index, so GetAllTabs turns it into a tab type; it is read
            // while the screen is still open.
            var tab = PlayerWithService.Awards.GetAllTabs()[run.Find<PageStrip>("Viewer/Pages").Current];
            run.Tap("Safe/Done");
            run.Seconds(1);
            return tab;
        }
    }

    [Fact]
    public void The_wheel_scrolls_the_awards_and_never_changes_the_tab()
    {
        using var player = new PlayerWithService(DeviceProfile.Tablet);
        var run = player.Run;
        player.ClaimAwards();
        run.Tap("Safe/Awards");
        run.Seconds(1);
        var tab = run.Find<PageStrip>("Viewer/Pages").Current;
        // Neither a single step nor a hard spin may move the strip, in either direction.
        foreach (var steps in (int[])[-1, -20, 1, 20])
        {
            run.Wheel("Viewer/Pages", steps);
            run.Seconds(0.5);
            Assert.Equal(tab, run.Find<PageStrip>("Viewer/Pages").Current);
        }
    }

    [Fact]
    public void A_tap_on_a_cup_opens_its_month()
    {
        using var player = new PlayerWithService();
        List<DateTime> opened = [];
        // The delegate must be in place before a cup is tapped. An award id holds year and month,
        // so a tap on 202603 has to pass 1 March 2026.
        ProjectContext.GetInstance<AwardsAdapterChallenges>()!.Calendar = month =>
        {
            opened.Add(month);
            return true;
        };
        player.ClaimAwards();
        player.Run.Tap("Safe/Awards");
        player.Run.Seconds(1);
        // GetLoadedCups returns a finished array, so the taps cannot disturb the search; its order
        // is also the order in which the months are recorded.
        foreach (var cup in GetLoadedCups(player.Run).Where(static cell => cell.Award.AwardId is 202603 or 202602))
            player.Run.Tap(cup);
        Assert.Equal([new(2026, 3, 1), new(2026, 2, 1)], opened);
        Assert.Equal(2, GetAnalyticsEvents(player.Run).Count(name => name == "g_awards_action"));
    }

    [Fact]
    public void Without_a_service_one_message_appears_and_the_awards_load_later()
    {
        using var player = new PlayerWithService(online: false);
        var run = player.Run;
        player.ClaimAwards();
        run.Tap("Safe/Awards");
        run.Seconds(1);
        Assert.True(run.Shown<RetryRowView>());
        player.StartService();
        run.Tap("Message/Button");
        run.Until(() => GetLoadedCups(run).Length > 5);
        run.Tap("Safe/Done");
        run.Seconds(1);

        player.StopService();
        // With the service stopped and this folder gone, the restarted game has no pictures to
        // show. Directory.Delete throws if the folder does not exist, so the successful load above
        // has to come first.
        Directory.Delete(Path.Combine(ApplicationUtils.OpsResources, "com.kivolane.kcds"), recursive: true);
        player.KillAndRestart();
        run = player.Run;
        run.Tap("Safe/Awards");
        run.Seconds(1);
        Assert.Empty(GetLoadedCups(run));
        Assert.Equal(1, GetAnalyticsEvents(run).Count(name => name == "awards_toast_show"));
        var failures = 0;
        // Counting starts after the first failed load has shown its toast, so the two failures are
        // later attempts that nobody asked for with a tap, and they must not add a second toast.
        PlayerWithService.Awards.AwardLoadFail += (_, _) => failures++;
        run.Seconds(11);
        Assert.Equal(2, failures);
        player.StartService();
        run.Until(() => GetLoadedCups(run).Length > 5);
        Assert.Equal(1, GetAnalyticsEvents(run).Count(name => name == "awards_toast_show"));
    }

    [Fact]
    public void Awards_load_as_soon_as_there_is_a_connection_and_visible_ones_count_as_seen()
    {
        using var player = new PlayerWithService(online: false);
        var run = player.Run;
        player.ClaimAwards();
        run.SetOnline(false);
        run.Tap("Safe/Awards");
        run.Seconds(1);
        Swipe(run, -200);
        Assert.True(run.Shown<RetryRowView>());

        player.StartService();
        // The service is started before the connection is reported, so the load that the
        // connection sets off finds it running.
        run.SetOnline(true);
        run.Until(() => !run.Shown<RetryRowView>());
        run.Tap("Safe/Done");
        run.Seconds(1);
        Assert.False(run.Find<Node>("Safe/Awards/Face/Count").Active);
    }

    /// <summary>Returns the cups whose pictures are loaded.</summary>
    private static ChallengeCellView[] GetLoadedCups(TestRun run) =>
        [
            .. run
                .World.All<ChallengeCellView>()
                .Where(static cell => cell.On && cell.Node.Find("Content") is { Active: true }),
        ];

    private static void Swipe(TestRun run, float by)
    {
        run.Drag("Viewer/Pages", new System.Numerics.Vector2(by, 0));
        run.Seconds(1);
    }

    /// <summary>Returns the names of the analytics events about awards since the start.</summary>
    private static string[] GetAnalyticsEvents(TestRun run) =>
        [
            .. run.Lines("analytics")
                .Select(static line =>
                    line.Split('"')
                        .FirstOrDefault(static word =>
                            word.StartsWith("g_awards", StringComparison.Ordinal) || word == "awards_toast_show"
                        )
                )
                .OfType<string>(),
        ];
}
