/*
 * Plays through visits to the awards screen after a win: what the menu counts, where a cup leads,
 * and what happens while the service or the connection is away. Turn does the swipes, Filled
 * collects the loaded cups, and Events reads the award events from the analytics lines. The run
 * belongs to the player and has to be fetched again after a restart.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.Awards.Tests;

/// <summary>What the player finds on the awards screen and what it does.</summary>
public sealed class UsingTheScreen
{
    [Fact]
    public void The_menu_leads_there_and_counts_what_is_new()
    {
        using var player = new PlayerWithService();
        var run = player.Run;
        player.Win();
        run.Frames(2);
        Assert.Equal("1", run.Find<Label>("Safe/Awards/Face/Count/Disc/Text").Text);

        run.Tap("Safe/Awards");
        run.Seconds(1);
        Assert.Equal(1, PlayerWithService.Awards.GetTotalUnwatched());      // of the other tab
        // The new award is on page 1. Turning there is enough to mark it as seen, and this also
        // clears the count in the menu.
        Turn(run, -200);
        Assert.Equal(0, PlayerWithService.Awards.GetTotalUnwatched());
        Assert.Contains(run.World.All<EventCellView>(), static cell => cell.On);
        run.Back();
        run.Seconds(1);
        Assert.False(run.Find<Node>("Safe/Awards/Face/Count").Active);
        run.Tap("Safe/Awards");
        run.Seconds(1);
        Assert.Equal(1, run.Find<PageStrip>("Viewer/Pages").Current);       // where he was
        Turn(run, 200);
        Assert.Equal(0, run.Find<PageStrip>("Viewer/Pages").Current);
        Assert.Equal(["g_awards_open", "g_awards_action", "g_awards_open"], Events(run));
    }

    [Fact]
    public void A_cup_leads_to_its_month()
    {
        using var player = new PlayerWithService();
        List<DateTime> opened = [];
        // Replaces what a tapped cup calls, so it has to be set before the tap. The id 202602 must
        // arrive as 1 February 2026.
        ProjectContext.GetInstance<AwardsAdapterChallenges>()!.Calendar = month =>
        {
            opened.Add(month);
            return true;
        };
        player.Win();
        player.Run.Tap("Safe/Awards");
        player.Run.Seconds(1);
        foreach (var cup in Filled(player.Run).Where(static cell => cell.Award.AwardId is 202603 or 202602)) player.Run.Tap(cup);
        Assert.Equal([new(2026, 3, 1), new(2026, 2, 1)], opened);
        Assert.Equal(2, Events(player.Run).Count(name => name == "g_awards_action"));
    }

    [Fact]
    public void Without_a_service_the_player_is_told_once_and_everything_comes_when_it_is_back()
    {
        using var player = new PlayerWithService(online: false);
        var run = player.Run;
        player.Win();
        run.Tap("Safe/Awards");
        run.Seconds(1);
        Assert.True(run.Shown<RetryRowView>());
        player.StartService();
        run.Tap("Message/Button");
        run.Until(() => Filled(run).Length > 5);
        run.Tap("Safe/Done");
        run.Seconds(1);

        player.StopService();
        // Removes the stored pictures between stop and restart; otherwise cups could fill from
        // disk and the check for no filled cups would fail.
        Directory.Delete(Path.Combine(ApplicationUtils.OpsResources, "com.kivolane.kcds"), recursive: true);
        player.KillAndRestart();
        run = player.Run;
        run.Tap("Safe/Awards");
        run.Seconds(1);
        Assert.Empty(Filled(run));
        Assert.Equal(1, Events(run).Count(name => name == "awards_toast_show"));
        var failures = 0;
        PlayerWithService.Awards.AwardLoadFail += (_, _) => failures++;
        // Eleven seconds leave room for exactly two more failed attempts. The failure that caused
        // the toast came before the handler was attached and is not counted.
        run.Seconds(11);
        Assert.Equal(2, failures);
        player.StartService();
        run.Until(() => Filled(run).Length > 5);
        Assert.Equal(1, Events(run).Count(name => name == "awards_toast_show"));
    }

    [Fact]
    public void Awards_that_come_with_the_connection_are_there_by_themselves_and_those_in_view_are_seen()
    {
        using var player = new PlayerWithService(online: false);
        var run = player.Run;
        player.Win();
        // Service and connection are switched separately: the service has been down from the
        // start, and this takes the connection away too.
        run.Connect(false);
        run.Tap("Safe/Awards");
        run.Seconds(1);
        Turn(run, -200);
        Assert.True(run.Shown<RetryRowView>());

        player.StartService();
        run.Connect(true);
        // The retry row has to disappear without a tap on its button. The awards then in view
        // count as seen, so the menu shows no count afterwards.
        run.Until(() => !run.Shown<RetryRowView>());
        run.Tap("Safe/Done");
        run.Seconds(1);
        Assert.False(run.Find<Node>("Safe/Awards/Face/Count").Active);
    }

    /// <summary>The cups whose pictures have come.</summary>
    private static ChallengeCellView[] Filled(TestRun run) => [.. run.World.All<ChallengeCellView>().Where(static cell => cell.On && cell.Node.Find("Content") is { Active: true })];

    /// <summary>
    /// A negative distance leads to the next page, a positive one back. The wait lets the strip
    /// settle, so callers can check the page at once.
    /// </summary>
    private static void Turn(TestRun run, float by)
    {
        run.Drag("Viewer/Pages", new System.Numerics.Vector2(by, 0));
        run.Seconds(1);
    }

    /// <summary>The names of the awards' own events, of this start.</summary>
    private static string[] Events(TestRun run) =>
        [.. run.Lines("analytics").Select(static line => line.Split('"').FirstOrDefault(static word => word.StartsWith("g_awards", StringComparison.Ordinal) || word == "awards_toast_show"))
            .OfType<string>()];
}
