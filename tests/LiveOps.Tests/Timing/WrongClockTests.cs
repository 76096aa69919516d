/*
 * Changes the clock or the time zone around an event and checks that progress is kept, that an
 * event ends only once and that the right event comes back. Tests with EventPlayer go through the
 * screens from menu to board, while those with EventWorld offer an event themselves and ask the
 * controller directly. The wrong time reaches the game by a restart, by ComeBackOn or by the clock
 * alone, and each test depends on which of these it uses.
 */
using KivoChess.Chess;
using KivoChess.Game;

namespace KivoChess.LiveOps.Tests;

/// <summary>The clock is wrong, for example after an empty battery, or the time zone changes.</summary>
public sealed class WrongClockTests
{
    [Theory]
    [InlineData("2026-03-18 12:00")]
    [InlineData("2026-03-20 12:00")]
    [InlineData("2026-02-19 12:00")]
    [InlineData("2026-04-19 12:00")]
    [InlineData("2027-03-19 12:00")]
    [InlineData("2025-03-19 12:00")]
    public void An_event_continues_when_the_clock_is_right_again(string wrong)
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        player.OpenEvent();
        for (var level = 1; level <= 2; level++)
        {
            player.WinLevel();
            player.ComeBackToEvent();
        }
        run.Tap("Bare/Back");
        run.Until(() => run.Shown<MainMenuWindowView>());
        run.Seconds(1);

        player.ComeBackOn(wrong);
        run.Seconds(3);
        // Some wrong dates lie after the end of the event and others do not, so the popup is
        // allowed but not required.
        if (run.Shown<EventFinishedPopUpVc>())
            run.Tap("EventFinished/Card/Button");
        run.Seconds(2);
        // Whatever the wrong date has caused, the menu must be usable again.
        Assert.True(run.CanTap("Sheet/NewGame"));
        run.World.Clock.Local = new(2026, 3, 19, 13, 0, 0);
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Until(() => EventPlayer.Event is { Id: 54, CanShowFullUi: true });
        Assert.Equal(2, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete));
        run.Seconds(1);
        player.OpenEvent();
        player.WinLevel();
        player.ComeBackToEvent();
        // A third win shows that the event still accepts progress and is not merely displayed.
        Assert.Equal(3, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete));
    }

    [Theory]
    [InlineData("1971-05-01 12:00")]
    [InlineData("2026-03-15 23:50")]
    [InlineData("2026-04-19 12:00")]
    [InlineData("2038-01-19 12:00")]
    public void A_level_counts_if_the_clock_changes_while_it_is_played(string wrong)
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        player.OpenEvent();
        player.BeginLevel();
        // The date jumps while the board is open, so the win below is made at a time outside the
        // event.
        player.ComeBackOn(wrong);
        run.Seconds(2);
        var match = player.ComeToBoard();
        // The rook starts on a1 in the test position, and BeginLevel has already made a waiting
        // move to b1. From there b8 is mate, just as a8 would have been.
        match.Move(new ChessMove(ChessSquare.Parse("b1"), ChessSquare.Parse("b8")));
        match.Confirm();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        run.Tap("Next");
        run.Seconds(3);

        run.World.Clock.Local = new(2026, 3, 19, 15, 0, 0);
        run.Restart();
        run.Until(() => run.Scene == "Menu" && EventPlayer.Event is { Id: 54, CanShowFullUi: true });
        // Both are checked together: the event must be running again, and the win under the wrong
        // date must have been counted once.
        Assert.Equal(
            (LiveOpsEventState.Started, 1),
            (EventPlayer.Event!.State, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete))
        );
    }

    /// <summary>
    /// The computer slept while the game had the focus, so only the clock shows that days have passed.
    /// </summary>
    [Fact]
    public void The_next_event_appears_after_the_computer_has_slept()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        // Neither a restart nor ComeBackOn follows, so the running game has to notice the new date
        // by itself.
        run.World.Clock.Local = new(2026, 4, 2, 12, 0, 0);
        run.Until(() => EventPlayer.Event is { Id: 55 });
        run.Until(() => run.CanTap("Event/Content/EventBanner"));
    }

    [Theory]
    [InlineData("at the next start")]
    [InlineData("while he was away")]
    [InlineData("before his eyes")]
    public void An_event_of_a_wrong_date_is_replaced_by_the_right_one(string clockIsSet)
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        player.OpenEvent();
        player.BeginLevel();

        run.World.Clock.Local = new(2036, 3, 19, 12, 0, 0);
        run.Restart();
        // Waiting for a high Id makes sure that an event of 2036 has really taken over before the
        // clock is put right.
        run.Until(() => run.Scene == "Menu" && EventPlayer.Event is { CanShowFullUi: true, Id: > 100 });
        run.Seconds(1);
        // The three cases differ in what tells the game: ComeBackOn, a restart after the change,
        // or nothing but the clock while the menu is open.
        if (clockIsSet == "while he was away")
            player.ComeBackOn("2026-03-19 13:00");
        else
            run.World.Clock.Local = new(2026, 3, 19, 13, 0, 0);
        if (clockIsSet == "at the next start")
        {
            run.Restart();
            run.Until(() => run.Scene == "Menu");
        }
        run.Until(() => EventPlayer.Event is { Id: 54, CanShowFullUi: true });
        run.Seconds(1);
        player.OpenEvent();
        run.Tap("Bare/Play");
        // The two moves made in event 54 before the jump are still on the board, so the other
        // event has not overwritten them.
        Assert.Equal(2, player.ComeToBoard().Moves.Count);
    }

    /// <summary>
    /// The service's response is the same all the time, so only the clock shows that the event has not ended.
    /// </summary>
    [Fact]
    public void An_event_that_ended_too_early_continues_when_the_clock_is_right()
    {
        using var world = new EventWorld().Offer(1, "2026-03-18T07:00:00Z").StartSession();
        world.Game.Win("a");
        world.ComeBackOn("2038-01-19 12:00");
        // Ends the event under the wrong date, but without marking the finish popup as seen.
        world.Controller.SetEventFinished(1);
        Assert.Null(world.Controller.CurrentEvent);
        world.ComeBackOn("2026-03-19 13:00");
        world.StartSession();
        // 33 percent is the one win from before the jump, so the event continues instead of
        // starting anew.
        Assert.Equal((LiveOpsEventState.Started, 33), (world.Event.State, world.Event.CompletePercent));
        Assert.Empty(world.Controller.GetFinishedEvents());
    }

    [Theory]
    [InlineData(-10)]
    [InlineData(13)]
    public void Another_time_zone_does_not_change_when_an_event_ends(int hours)
    {
        using var world = new EventWorld().Offer(1, "2026-03-10T00:00:00Z").StartSession();
        Assert.Equal(new(2026, 3, 24), world.Event.FinishDate);
        ChangeTimeZone(world, hours);
        // The end is a fixed instant and only its local reading moves: 24 March 00:00 becomes 23
        // March 14:00 for -10 and 24 March 13:00 for 13.
        Assert.Equal(new DateTime(2026, 3, 24).AddHours(hours), world.Event.FinishDate);
    }

    [Fact]
    public void A_time_zone_further_west_does_not_repeat_the_finish_popup()
    {
        using var world = new EventWorld().Offer(1, "2026-03-10T00:00:00Z").StartSession();
        // Five minutes after the end in the first zone. Ten hours further west the finish date
        // reads 23 March 14:00, and this different value must not bring the event back.
        world.ComeBackOn("2026-03-24 00:05");
        world.Controller.UpdateState(allowFinish: true);
        world.Controller.SetEventFinished(1, isFinishPopupSeen: true);
        ChangeTimeZone(world, -10);
        world.StartSession();
        Assert.Null(world.Controller.CurrentEvent);
    }

    /// <summary>The last two days of the event are not for new players.</summary>
    [Fact]
    public void An_event_that_ends_early_for_a_new_player_ends_once()
    {
        // The player installed the game on 20 March, so for him the event ends on 22 March, two
        // days before its end for others.
        using var world = new EventWorld("2026-03-21 12:00", installed: new(2026, 3, 20)).Offer(
            1,
            "2026-03-10T00:00:00Z",
            daysHiddenFromNewPlayers: 2
        );
        world.Server.Pages["/1/banner"] = world.Server.Pages["/2/banner"] = _ => 404;
        world.StartSession();
        // Saves an event that is already running and still has the general end, 24 March, as its
        // finish time.
        var progress = LiveOpsEventProgress.GetStartProgress(1);
        progress.State = LiveOpsEventState.Started;
        progress.StartTimeLong = 20260310000000;
        progress.FinishTimeLong = 20260324000000;
        world.SavedProgress.SetProgress(1, progress);
        // Lies between the player's own end and the general one, so the event is over for him
        // only.
        world.Run.World.Clock.Local = new(2026, 3, 23, 12, 0, 0);
        for (var start = 1; start <= 3; start++)
        {
            world.Run.Restart();
            world.Run.Seconds(0.5);
        }
        // Each of the three starts could report the end, but only one report may exist in total.
        Assert.Single(world.AnalyticsEvents, report => report.StartsWith("liveops_finish", StringComparison.Ordinal));
    }

    /// <summary>
    /// A custom zone made this way has no daylight saving, so the offset is the same on every date.
    /// </summary>
    private static void ChangeTimeZone(EventWorld world, int hours) =>
        world.Run.World.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("far", TimeSpan.FromHours(hours), "far", "far");
}
