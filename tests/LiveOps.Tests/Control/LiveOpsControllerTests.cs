/*
 * Checks the life of live events: how they appear, are played level by level, end by victory or by
 * date, and are cleaned up or reset. Tests with an EventPlayer run the whole game, starting on
 * 2026-03-19 unless they pass another date, and jump in time with ComeBackOn. Tests with an
 * EventWorld decide the server's responses and the player's progress themselves. Taps and date
 * changes take effect over later frames, so the tests wait with Until or Seconds before they
 * assert. Calls have to follow the screens: banner, event screen, board, win screen and back.
 */
using KivoChess.Awards;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Game;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// Events in the real game, from their appearance to their end. A minimal screen replaces the event's own one.
/// </summary>
public sealed class LiveOpsControllerTests
{
    [Fact]
    public void An_event_appears_can_be_played_and_ends_with_the_finish_popup()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        run.Seconds(1);
        // Subscribes before the first level is won, so that a report made during any of the nine
        // levels is collected.
        List<AwardEvent> told = [];
        ProjectContext.Service<AwardsAdapterEvents>().OnEventAwardChanged += told.Add;
        player.OpenEvent();
        for (var level = 1; level <= 9; level++)
        {
            player.WinLevel();
            player.ComeBackToEvent();
            Assert.Equal(level, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete));
        }
        Assert.Equal(1, EventPlayer.Event!.Progress.EventStage);
        Assert.Contains(AwardsManager.Instance!.DataManager.Data.EventModels, award => award.AwardId == 1_000_541);
        // Single throws unless exactly one report arrived, so this also proves that nine wins do
        // not announce the award twice.
        Assert.Equal((54, "1000541"), (told.Single().EventId, told[0].id));

        run.Tap("Bare/Back");
        run.Until(() => run.Shown<MainMenuWindowView>());
        run.Seconds(1);
        player.ComeBackOn("2026-03-29 08:00");
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
        run.Seconds(1);
        run.ComparePicture("time-over");
        run.Tap("EventFinished/Card/Button");
        run.Until(() => EventPlayer.Event is null);
        run.Seconds(1);
        Assert.False(run.Shown<LiveOpsBannerVcDefault>());
        Assert.False(run.Shown<EventFinishedPopUpVc>());
        Assert.True(run.CanTap("Sheet/NewGame"));

        player.ComeBackOn("2026-04-01 08:00");
        run.Until(() => run.Shown<LiveOpsBannerVcDefault>());
        Assert.Equal((55, LiveOpsEventType.map), (EventPlayer.Event!.Id, EventPlayer.Event.EventType));
    }

    /// <summary>The window always has the focus, so only the date shows that new events may be available.</summary>
    [Fact]
    public void A_game_that_stays_open_for_weeks_loads_new_events_and_awards()
    {
        using var player = new EventPlayer();
        player.ComeBackOn("2026-05-02 08:00");
        player.WaitForEvent();
        Assert.Equal(57, EventPlayer.Event!.Id);
        // The key agrees with the new date: May 2026 gives 2026 * 100 + 5 = 202605.
        player.Run.Until(() => AwardsManager.Instance!.AwardsMetaManager.CachedAwards.ContainsKey(202605));
    }

    [Fact]
    public void The_last_level_ends_the_event_with_a_popup_for_winners()
    {
        using var player = new EventPlayer(EventPlayer.DuringMapEvent);
        var run = player.WaitForEvent().Run;
        // Levels 1 to 35 are completed directly on the event, so WinLevel below plays level 36.
        // The clock stays within the event, so the state Won comes from the levels and not from
        // the date.
        for (var level = 1; level <= 35; level++)
            EventPlayer.Event!.SetLevelComplete($"{level}");
        player.OpenEvent();
        player.WinLevel();
        player.ComeBackToEvent();
        Assert.Equal(LiveOpsEventState.Won, EventPlayer.Event!.State);
        run.Tap("Bare/Back");
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
        run.Seconds(1);
        run.ComparePicture("castle-reached");
        run.Back();
        run.Until(() => EventPlayer.Event is null);
    }

    [Theory]
    [InlineData(GameMode.Default)]
    [InlineData(GameMode.Tutorial)]
    public void The_event_appears_after_the_first_won_match(GameMode mode)
    {
        // With zero wins the constructor stores no count of won matches, so the banner has to stay
        // hidden until the match below is won.
        using var player = new EventPlayer(won: 0);
        var run = player.Run;
        Assert.False(run.Shown<LiveOpsBannerVcDefault>());
        var match = new MatchPlayer(run);
        match.StartFrom(TestPacks.MateInOne, won: 2, mode: mode);
        player.Mate();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        run.Tap("Main");
        run.Until(() => run.Shown<LiveOpsBannerVcDefault>());
    }

    [Fact]
    public void An_interrupted_level_continues_even_if_its_event_ends_meanwhile()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        // Shortly before midnight the event still accepts a first move. The later jump of twenty
        // minutes then ends it while the level is on the board.
        player.ComeBackOn("2026-03-28 23:50");
        player.OpenEvent();
        player.BeginLevel();
        player.LeaveLevel();
        Assert.Equal(LiveOpsLevelState.Played, EventPlayer.Controller.GetLevel(1)!.State);

        run.Tap("Bare/Play");
        var match = player.ComeToBoard();
        // BeginLevel left two moves, the rook's from a1 to b1 and the computer's reply. The
        // winning move therefore starts from b1, and Mate, which moves from a1, cannot be used
        // here.
        Assert.Equal(2, match.Moves.Count);
        player.ComeBackOn("2026-03-29 00:10");
        Assert.Equal(LiveOpsEventState.Started, EventPlayer.Event!.State);
        match.Move(new ChessMove(ChessSquare.Parse("b1"), ChessSquare.Parse("b8")));
        match.Confirm();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        // ComeBackToEvent would wait for the event's screen, but here the finish popup is expected
        // after the tap.
        run.Tap("Next");
        // The level counts, but the event is over.
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
        Assert.Equal(
            (LiveOpsEventState.Lost, 1),
            (EventPlayer.Event!.State, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete))
        );
    }

    [Fact]
    public void A_lost_level_starts_from_the_beginning()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        player.OpenEvent();
        run.Tap("Bare/Play");
        player.GiveRookAway();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        Assert.Equal(
            (LiveOpsEventState.Started, 0),
            (EventPlayer.Event!.State, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete))
        );
        Assert.Equal(0, EventPlayer.Controller.GetLevel(1)!.Progress);
        run.Tap("Next");
        // A continued game would still contain the moves that gave the rook away, so an empty list
        // shows that a new game has started.
        Assert.Empty(player.ComeToBoard().Moves);
        player.ComeBackOn("2026-03-29 00:10"); // the event is over, so the level can be played only once more
        player.GiveRookAway();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        run.Tap("Next");
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
    }

    /// <summary>
    /// In the first case the event of 21 March is played, and the older game is gone once the next
    /// event has come. In the second case the player only opens a board on 21 March without moving.
    /// That does not count as played, so both older games must survive until the event of 4 April
    /// has been played.
    /// </summary>
    [Theory]
    [InlineData("2026-03-21 12:00", "2026-04-08 12:00")]
    [InlineData("2026-04-04 12:00", "2026-04-22 12:00", "2026-03-21 12:00")]
    public void Saved_games_of_an_event_are_deleted_after_the_next_played_event(
        string comesBack,
        string next,
        string? looksIn = null
    )
    {
        using var player = new EventPlayer(EventPlayer.DuringMapEvent);
        var run = player.WaitForEvent().Run;
        player.OpenEvent();
        player.BeginLevel();
        player.LeaveLevel();
        run.Back();
        List<int> before = [EventPlayer.Event!.Id];
        if (looksIn is not null)
        {
            ComeToNext(looksIn);
            player.OpenEvent();
            run.Tap("Bare/Play");
            player.ComeToBoard();
            player.LeaveLevel();
            run.Back();
            before.Add(EventPlayer.Event!.Id);
        }
        ComeToNext(comesBack);
        Assert.True(before.TrueForAll(IsSaved));
        player.OpenEvent();
        player.BeginLevel();
        player.LeaveLevel();
        run.Back();
        player.ComeBackOn(next);
        run.Until(() => !before.Exists(IsSaved));

        void ComeToNext(string day)
        {
            player.ComeBackOn(day);
            // The previous event may still be current and fully loaded after the date changes, and
            // the wait would then end too early. The last id in the list must therefore be that of
            // the event being left.
            run.Until(() => EventPlayer.Event is { CanShowFullUi: true } current && current.Id != before[^1]);
            run.Seconds(1);
        }

        // Looking at level 1 is enough, because no level is won in this test and the first one
        // stays the next to play.
        static bool IsSaved(int id) =>
            MatchPlayer.Service<GameSaveProvider>().LoadGame(LiveOpsGameData.SaveSlotOf(id, 1)) is not null;
    }

    [Fact]
    public void After_the_data_is_removed_the_event_starts_from_the_beginning()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        // Creates progress and a finished event, without which the zero percent and the empty list
        // below would prove nothing.
        world.Game.Win("a");
        world.Controller.SetEventFinished(7, new(), isStartEvent: false);
        EventWorld.Settings.DeleteAll();
        world.Controller.ResetAfterDataRemoval();
        world.Run.Seconds(1);
        Assert.True(world.Event.CanShowFullUi);
        Assert.Equal(0, world.Event.CompletePercent);
        Assert.Empty(world.Controller.GetFinishedEvents());
        // One download belongs to the session and the other to the reset, which has to fetch the
        // levels again.
        Assert.Equal(2, world.Server.Count("/1/levels"));
    }

    [Fact]
    public void Removing_the_data_cancels_retries_of_earlier_downloads()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday);
        // Both mirrors have to fail, otherwise the second could deliver the levels and no retry
        // would be needed.
        world.Server.Pages["/1/levels"] = world.Server.Pages["/2/levels"] = _ => 500;
        world.StartSession();
        world.Run.Seconds(10);
        EventWorld.Settings.DeleteAll();
        world.Controller.ResetAfterDataRemoval();
        world.Run.Seconds(1);
        // Counted one second after the removal, so requests sent at once by the reset are
        // included. After 25 more seconds, about 36 have passed since the first failure but only
        // 26 since the removal. Ten more make 36 since the removal, and one new retry is due.
        var before = Asked();
        world.Run.Seconds(25); // 30 seconds have passed since the first failure, but not since the data was removed
        Assert.Equal(before, Asked());
        world.Run.Seconds(10);
        Assert.Equal(before + 1, Asked());

        int Asked() => world.Server.Count("/1/levels") + world.Server.Count("/2/levels");
    }
}
