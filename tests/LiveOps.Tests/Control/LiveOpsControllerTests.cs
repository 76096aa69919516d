using KivoChess.Awards;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// Events in the real game, from their appearance to their end. A minimal screen replaces the event's own one.
/// </summary>
public sealed class LiveOpsControllerTests
{
    [Fact]
    public void An_event_appears_is_played_and_ends_with_a_popup()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        run.Seconds(1);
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
        player.Run.Until(() => AwardsManager.Instance!.AwardsMetaManager.CachedAwards.ContainsKey(202605));
    }

    [Fact]
    public void The_last_level_ends_the_event_with_a_popup_for_winners()
    {
        using var player = new EventPlayer(EventPlayer.DuringMapEvent);
        var run = player.WaitForEvent().Run;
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
        player.ComeBackOn("2026-03-28 23:50");
        player.OpenEvent();
        player.BeginLevel();
        player.LeaveLevel();
        Assert.Equal(LiveOpsLevelState.Played, EventPlayer.Controller.GetLevel(1)!.State);

        run.Tap("Bare/Play");
        var match = player.ComeToBoard();
        Assert.Equal(2, match.Moves.Count);
        player.ComeBackOn("2026-03-29 00:10");
        Assert.Equal(LiveOpsEventState.Started, EventPlayer.Event!.State);
        match.Move(new ChessMove(ChessSquare.Parse("b1"), ChessSquare.Parse("b8")));
        match.Confirm();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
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
        Assert.Empty(player.ComeToBoard().Moves);
        player.ComeBackOn("2026-03-29 00:10"); // the event is over, so the level can be played only once more
        player.GiveRookAway();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        run.Tap("Next");
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
    }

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
            run.Until(() => EventPlayer.Event is { CanShowFullUi: true } current && current.Id != before[^1]);
            run.Seconds(1);
        }

        static bool IsSaved(int id) =>
            MatchPlayer.Service<GameSaveProvider>().LoadGame(LiveOpsGameData.SaveSlotOf(id, 1)) is not null;
    }

    /// <summary>
    /// The link is tapped outside of the game, for example in an email. During a match it waits until the player
    /// returns to the menu.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_link_opens_the_event_in_the_menu_or_after_the_match(bool isPlaying)
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        var match = new MatchPlayer(run);
        if (isPlaying)
            match.StartFromMenu();
        player.App.Open("another-game://liveops");
        player.App.Open("zuridozodududadoveza://liveops");
        run.Seconds(1);
        Assert.Equal(!isPlaying, run.Shown<LiveOpsEventScreenBase>());
        if (isPlaying)
            match.Leave();
        run.Until(() => run.Shown<LiveOpsEventScreenBase>());

        run.Back();
        run.Seconds(2);
        Assert.True(run.Shown<MainMenuWindowView>()); // the link does not open the event again
    }

    /// <summary>Without waiting, the event would open above the board of the new game.</summary>
    [Fact]
    public void A_link_waits_while_the_player_starts_a_new_game()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        var match = new MatchPlayer(run);
        match.StartFromMenu();
        match.Leave();
        run.Tap("Sheet/NewGame");
        run.Seconds(1);
        player.App.Open("zuridozodududadoveza://liveops");
        run.Tap("ConfirmNewGame/Frame/Card/Confirm");
        run.Tap("Levels/Easy");
        run.Tap("Sheet/Play");
        match.Leave();
        run.Until(() => run.Shown<LiveOpsEventScreenBase>());
    }

    [Fact]
    public void A_link_opens_only_the_event_of_its_number()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        Assert.False(DeepLinkHelper.ProcessDeepLink("zuridozodududadoveza://universal?eventtype=universal"));
        Assert.False(DeepLinkHelper.ProcessDeepLink("zuridozodududadoveza://liveops?eventid=53"));
        Assert.False(DeepLinkHelper.ProcessDeepLink("another-game://liveops?eventid=54"));
        Assert.True(DeepLinkHelper.ProcessDeepLink("zuridozodududadoveza://LiveOps?EventId=54"));
        run.Seconds(0.5);
        Assert.True(run.Shown<LiveOpsEventScreenBase>());
        Assert.False(run.Shown<MainMenuWindowView>());
        Assert.Equal(3, player.GetAnalyticsEvents("\"liveops_deeplink\"").Length);
    }

    [Fact]
    public void A_link_that_started_the_game_opens_the_event_once()
    {
        using var player = new EventPlayer(link: "zuridozodududadoveza://liveops");
        var run = player.Run;
        run.Until(() => run.Shown<LiveOpsEventScreenBase>());
        run.Seconds(1);
        run.Tap("Bare/Back");
        run.Until(() => run.CanTap("Sheet/NewGame"));
        // The new day starts a new session, although the player has not left the game.
        player.ComeBackOn("2026-03-20 12:00");
        Assert.True(run.CanTap("Sheet/NewGame"));
        // After two seconds the session continues, after 60 seconds a new one starts.
        foreach (var seconds in (double[])[2, 60])
        {
            run.RunInBackground(seconds);
            run.Seconds(1);
            Assert.True(run.CanTap("Sheet/NewGame"));
        }
    }

    [Fact]
    public void After_a_tap_during_the_download_the_event_opens_when_it_is_loaded()
    {
        using var player = WaitForLatePack(TestPacks.CreateWithMinimalScreens());
        var run = player.Run;
        run.Until(() => run.Shown<LiveOpsEventScreenBase>());
        run.Seconds(1);
        Assert.False(run.Shown<LoadingScreen>());
        run.Tap("Bare/Back");
        run.Until(() => run.Shown<MainMenuWindowView>());
    }

    [Fact]
    public void A_tap_on_an_event_that_cannot_be_shown_opens_a_message()
    {
        using var player = new EventPlayer(
            packs: TestPacks.CreateWithMinimalScreens(
                coast: EventWorld.Zip(("readme.txt", "There is no event in here"))
            )
        );
        var run = player.Run;
        run.Until(() => run.Shown<LiveOpsBannerVcDefault>());
        run.Seconds(1);
        run.Tap("Event/Content/EventBanner");
        run.Seconds(1);
        run.ComparePicture("something-went-wrong");
        run.Tap("Card/Button1");
        run.Seconds(1);
        Assert.True(run.CanTap("Sheet/NewGame"));
    }

    [Fact]
    public void Waiting_for_an_event_that_cannot_be_shown_ends_with_a_message()
    {
        using var player = WaitForLatePack(
            TestPacks.CreateWithMinimalScreens(coast: EventWorld.Zip(("readme.txt", "There is no event in here")))
        );
        var run = player.Run;
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        run.Tap("Card/Button1");
        run.Seconds(1);
        Assert.False(run.Shown<LoadingScreen>());
        Assert.True(run.CanTap("Sheet/NewGame"));
    }

    /// <summary>The pack was checked when it was downloaded. The damage is only found when the level is read.</summary>
    [Fact]
    public void A_level_that_is_missing_in_the_pack_is_downloaded_again()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        var file = EventPlayer.Controller.GetPackByPackId(
            EventPlayer.Event!.Config.LevelPack!.Id,
            LiveOpsResourceType.LevelsPack
        );
        run.Restart(() =>
        {
            var pack = File.ReadAllBytes(file);
            pack[pack.AsSpan().IndexOf(BitConverter.GetBytes(HashValue.Hash("7")))] ^= 1;
            File.WriteAllBytes(file, pack);
        });
        run.Until(() => run.Scene == "Menu");
        player.WaitForEvent();
        Assert.NotNull(EventPlayer.Controller.GetLevelBytes("7"));
    }

    [Fact]
    public void An_event_that_was_downloaded_can_be_played_without_a_network()
    {
        using var player = new EventPlayer();
        player.WaitForEvent().StopService();
        player.Run.Restart();
        player.Run.Until(() => player.Run.Scene == "Menu");
        player.WaitForEvent().Run.Seconds(1);
        player.OpenEvent();
        player.WinLevel();
    }

    [Theory]
    [InlineData("zeros")]
    [InlineData("a folder")]
    public void Packs_that_were_damaged_on_the_disk_are_downloaded_again(string damage)
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        run.Restart(() =>
        {
            var packs = Directory.GetFiles(
                Path.Combine(run.World.Files.Home, "KivolaneData", "resources", "ops", "com.kivolane.liveops"),
                "*",
                SearchOption.AllDirectories
            );
            Assert.True(packs.Length >= 4);
            foreach (var pack in packs)
            {
                var bytes = File.ReadAllBytes(pack);
                Array.Clear(bytes, bytes.Length / 3, bytes.Length / 3);
                File.Delete(pack);
                if (damage == "a folder")
                    Directory.CreateDirectory(pack);
                else
                    File.WriteAllBytes(pack, bytes);
            }
        });
        run.Until(() => run.Scene == "Menu");
        player.WaitForEvent().Run.Seconds(1);
        player.OpenEvent();
        player.WinLevel();
    }

    [Fact]
    public void A_tap_on_the_banner_restarts_the_download_after_all_retries_have_failed()
    {
        using var player = new EventPlayer(packs: TestPacks.CreateWithMinimalScreens(coast: [1, 2, 3]));
        var run = player.Run;
        run.World.Clock.SetFixedStep(1);
        run.Frames(600);
        run.World.Clock.SetFixedStep(TestRun.FrameSeconds);
        Assert.Equal(5, Failures());
        run.Tap("Event/Content/EventBanner");
        run.Seconds(1);
        Assert.True(run.Shown<LoadingScreen>());
        Assert.Equal(6, Failures());

        int Failures() => player.GetAnalyticsEvents("liveops_download_error").Length;
    }

    [Theory]
    [InlineData("light", "en", false)]
    [InlineData("dark", "de", true)]
    [InlineData("arabic", "ar", false)]
    [InlineData("tablet", "ru", false)]
    public void The_banner_looks_right(string name, string language, bool dark)
    {
        using var player = new EventPlayer(
            name == "dark" ? EventPlayer.DuringPostcardEvent : EventPlayer.DuringMapEvent,
            language: language,
            dark: dark,
            profile: name == "tablet" ? DeviceProfile.Tablet : null
        );
        player.WaitForEvent().Run.Seconds(1);
        player.Run.ComparePicture($"menu-{name}");
    }

    /// <summary>
    /// Starts a game in which the player taps the banner before the event's pack is available. Then the pack becomes
    /// available.
    /// </summary>
    private static EventPlayer WaitForLatePack(string packs)
    {
        var (late, away) = (Path.Combine(packs, "packs/event-coast.zip"), Path.Combine(packs, "away"));
        File.Move(late, away);
        var player = new EventPlayer(packs: packs) { ExpectsServiceErrors = true };
        var run = player.Run;
        run.Until(() => run.Shown<LiveOpsBannerVcDefault>());
        run.Seconds(1);
        run.Tap("Event/Content/EventBanner");
        run.Until(() => run.Shown<LoadingScreen>());
        File.Move(away, late);
        run.Seconds(15); // the tap has just caused a failed download, and the next try comes after half a minute
        return player;
    }
}
