/*
 * Takes the event's screen from the menu to the result of a level while something interferes: the
 * clock passes the event's end, the game restarts, taps come twice, the service stops or the data
 * is removed. The tests start with Begin or StartWithFirstStageWon and then drive the game through
 * the player's TestRun. EventPlayer.Event and EventPlayer.Controller are static and are read anew
 * after a restart or a change of date. Until waits for a state and Seconds then lets animations
 * run, so the pauses belong to the order of the steps.
 */
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Native;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// The event ends, the game is killed or a button is tapped twice at the worst moment. Afterwards the player must be
/// able to continue.
/// </summary>
public sealed class LiveOpsEventScreenTests
{
    /// <summary>
    /// Times for ComeBackOn. The first two lie after the end of the map event and of the postcard
    /// event, and the third is late enough for the next event, 55, to be open.
    /// </summary>
    private const string AfterRoad = "2026-03-15 12:00";
    private const string AfterCoast = "2026-03-29 08:00";
    private const string DaysAfterCoast = "2026-04-02 08:00";

    /// <summary>
    /// The clock jumps while the reward is open, so its button is tapped when the event is already
    /// over. That tap has to lead to the finish popup and not back to the event.
    /// </summary>
    [Theory]
    [InlineData(EventPlayer.DuringMapEvent)]
    [InlineData(EventPlayer.DuringPostcardEvent)]
    public void If_the_event_ends_while_a_reward_is_shown_the_finish_popup_follows(string now)
    {
        using var player = StartWithFirstStageWon(now);
        var run = player.Run;
        player.OpenEvent();
        run.Until(() => run.Shown<EventRewardPopUpVc>());
        // The popup is given time to appear before the clock changes, so the end falls into its
        // display and not into its opening.
        run.Seconds(0.6);
        player.ComeBackOn(now == EventPlayer.DuringMapEvent ? AfterRoad : AfterCoast);
        run.Tap("EventReward/Card/Button");
        CloseFinishPopup(run);
    }

    /// <summary>
    /// Begin leaves the tutorial undone, which is why opening the event shows it here. Its four
    /// pages must still be readable after the end, and the finish popup comes only when the player
    /// leaves the screen.
    /// </summary>
    [Theory]
    [InlineData(EventPlayer.DuringMapEvent)]
    [InlineData(EventPlayer.DuringPostcardEvent)]
    public void If_the_event_ends_while_its_tutorial_is_shown_the_finish_popup_follows(string now)
    {
        using var player = Begin(now);
        var run = player.Run;
        player.OpenEvent();
        run.Until(() => run.Shown<LiveOpsEventTutorialPopUpVc>());
        run.Seconds(0.6);
        player.ComeBackOn(now == EventPlayer.DuringMapEvent ? AfterRoad : AfterCoast);
        for (var page = 0; page < 4; page++)
        {
            run.Tap("EventTutorial/Card/Button");
            run.Seconds(0.5);
        }
        run.Until(() => run.CanTap("Safe/Back")); // the player can still look at the event's screen
        run.Tap("Safe/Back");
        CloseFinishPopup(run);
    }

    /// <summary>
    /// Without a level the change of event happens in the menu. With inLevel the player is on the
    /// board when the days pass, and must first be able to win that level and leave its result.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_returns_days_later_finds_the_next_event(bool inLevel)
    {
        using var player = Begin(EventPlayer.DuringPostcardEvent);
        var run = player.Run;
        // With the tutorial done and one level won, no popup stands between the menu and the Play
        // button.
        EventPlayer.Controller.CommonProgress.CompleteTutorial(EventPlayer.Event!.EventType);
        EventPlayer.Event.SetLevelProgress("1", 1);
        player.OpenEvent();
        if (inLevel)
        {
            run.Tap("Safe/Play");
            player.ComeToBoard();
        }
        player.ComeBackOn(DaysAfterCoast);
        if (inLevel)
        {
            player.Mate();
            run.Until(() => run.Shown<WinScreenView>());
            run.Seconds(3);
            run.Tap("Next");
        }
        run.Until(() => run.Shown<MainMenuWindowView>());
        // The menu can be visible before the new event is ready, so its id and CanShowFullUi are
        // awaited as well.
        run.Until(() => EventPlayer.Event is { Id: 55, CanShowFullUi: true });
        run.Seconds(1);
        player.OpenEvent();
    }

    /// <summary>
    /// Progress must survive a restart at three points. A reward that was not yet seen is shown
    /// again, one that was closed is not, and a win counts although its result screen was never
    /// left.
    /// </summary>
    [Theory]
    [InlineData(EventPlayer.DuringMapEvent)]
    [InlineData(EventPlayer.DuringPostcardEvent)]
    public void After_the_game_was_killed_the_event_continues_and_repeats_no_reward(string now)
    {
        using var player = StartWithFirstStageWon(now);
        var run = player.Run;
        // The game is killed before the reward is seen, then during the animation after it, and then on the result of
        // the next level.
        Restart(player);
        player.OpenEvent();
        run.Until(() => run.Shown<EventRewardPopUpVc>());
        run.Seconds(0.6);
        run.Tap("EventReward/Card/Button");
        // This is shorter than the animation that follows the reward, so the restart comes before
        // the screen has settled.
        run.Seconds(0.7);
        Restart(player);
        player.OpenEvent();
        // Waiting for input first gives a repeated reward the chance to appear; checked earlier,
        // its absence would prove nothing.
        WaitForInput(run);
        run.Seconds(0.5);
        Assert.False(run.Shown<EventRewardPopUpVc>());
        Assert.Equal("10", run.World.First<LiveOpsEventScreenBase>()!.CurrentLevel!.LevelId);
        run.ComparePicture($"killed-{(now == EventPlayer.DuringMapEvent ? "road" : "coast")}");
        PlayNext(run);
        player.Mate();
        run.Until(() => run.Shown<WinScreenView>());
        Restart(player);
        // Nine levels of the first stage and level 10, which was won just before the restart.
        Assert.Equal(10, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete));
    }

    /// <summary>
    /// Sends two taps wherever a player would send one, on the way from the menu through reward,
    /// tutorial and level and back. Each pair must have the effect of a single tap.
    /// </summary>
    [Theory]
    [InlineData(EventPlayer.DuringMapEvent)]
    [InlineData(EventPlayer.DuringPostcardEvent)]
    public void Double_taps_skip_no_page_and_start_one_level(string now)
    {
        using var player = StartWithFirstStageWon(now);
        var run = player.Run;
        run.TapTwice("Event/Content/EventBanner");
        run.Until(() => run.Shown<EventRewardPopUpVc>());
        run.Seconds(0.6);
        run.TapTwice("EventReward/Card/Button");
        WaitForInput(run);
        run.Seconds(0.5);
        run.TapTwice("Safe/Info");
        run.Until(() => run.Shown<LiveOpsEventTutorialPopUpVc>());
        run.Seconds(0.6);
        // Four double taps for four pages: if both taps counted, the tutorial would be over after
        // two of them.
        for (var page = 0; page < 4; page++)
            run.TapTwice("EventTutorial/Card/Button"); // a double tap does not skip a page
        WaitForInput(run);
        run.Seconds(0.5);
        run.TapTwice("Safe/Back");
        run.Until(() => run.Shown<MainMenuWindowView>());
        run.Seconds(1);
        // The second tap on Back must not have opened the event again from the menu.
        Assert.False(run.Shown<LiveOpsEventScreenBase>());
        player.OpenEvent();
        WaitForInput(run);
        PlayNext(run, twice: true);
        player.Mate();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        run.TapTwice("Next");
        run.Until(() => run.Shown<LiveOpsEventScreenBase>());
        WaitForInput(run);
        run.Seconds(0.5);
        // Level 10 was won once, so 11 is next. A level counted twice would give 12.
        Assert.Equal("11", run.World.First<LiveOpsEventScreenBase>()!.CurrentLevel!.LevelId);
    }

    /// <summary>
    /// Deletes the data through the privacy page, with the service running or stopped. Either way
    /// the menu must offer a new game and the game must start again afterwards.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Removing_the_data_leads_back_to_the_menu_with_or_without_a_network(bool offline)
    {
        using var player = StartWithFirstStageWon(EventPlayer.DuringMapEvent);
        var run = player.Run;
        if (offline)
            player.StopService();
        MatchPlayer.Service<IKivoAppController>().ShowPrivacyPreferences();
        run.Seconds(1);
        run.Tap("Safe/Page/List/Pages/Delete");
        run.Tap("Safe/Page/List/Pages/Sure");
        run.Seconds(1);
        run.Tap("Safe/Page/Header/Back");
        run.Seconds(1);
        run.ComparePicture($"removed-{(offline ? "offline" : "online")}");
        Assert.True(run.CanTap("Sheet/NewGame"));
        // The service is back before the restart, so both cases restart under the same conditions.
        if (offline)
            player.StartService();
        // Only the menu is awaited here, not an event.
        Restart(player, wait: false);
    }

    /// <summary>
    /// The changes come while the reward is open, so both this popup and the screen behind it have
    /// to take on the new language and theme without being opened again.
    /// </summary>
    [Theory]
    [InlineData(EventPlayer.DuringMapEvent)]
    [InlineData(EventPlayer.DuringPostcardEvent)]
    public void Network_language_and_theme_can_change_while_the_event_is_open(string now)
    {
        using var player = StartWithFirstStageWon(now);
        var run = player.Run;
        player.OpenEvent();
        run.Until(() => run.Shown<EventRewardPopUpVc>());
        player.StopService();
        run.SetOnline(false);
        run.ChangeSystemSettings(language: "ar", dark: true);
        run.Seconds(1);
        run.ComparePicture($"changed-{(now == EventPlayer.DuringMapEvent ? "road" : "coast")}-reward");
        // In Arabic a Latin letter betrays a text that was not translated. "Next" would fail,
        // while "10" passes because digits are not letters.
        Assert.DoesNotContain(GetVisibleTexts(), word => word.Any(char.IsAsciiLetter));
        run.Tap("EventReward/Card/Button");
        WaitForInput(run);
        run.Seconds(0.5);
        run.ComparePicture($"changed-{(now == EventPlayer.DuringMapEvent ? "road" : "coast")}");
        Assert.DoesNotContain(GetVisibleTexts(), word => word.Any(char.IsAsciiLetter));
        PlayNext(run);
        player.Mate();
        run.Until(() => run.Shown<WinScreenView>());
    }

    /// <summary>
    /// The match is left by a link, not by the player. It must still be there to continue after a
    /// level of the event has been won, and that win must be counted for the event.
    /// </summary>
    [Fact]
    public void A_link_opens_the_event_in_the_middle_of_a_match()
    {
        using var player = StartWithFirstStageWon(EventPlayer.DuringMapEvent);
        var run = player.Run;
        var match = new MatchPlayer(run);
        match.StartFromMenu();
        match.Move();
        // Waits until it is the player's turn again, so the link arrives between moves.
        run.Until(() => match.MayMove);
        Assert.True(DeepLinkHelper.ProcessDeepLink("zuridozodududadoveza://liveops"));
        run.Until(() => run.Shown<EventRewardPopUpVc>());
        run.Seconds(0.6);
        run.Tap("EventReward/Card/Button");
        WaitForInput(run);
        run.Seconds(0.5);
        run.ComparePicture("link-in-match");
        PlayNext(run);
        run.Seconds(1);
        player.Mate();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        run.Tap("Next");
        WaitForInput(run);
        run.Tap("Safe/Back");
        run.Until(() => run.Shown<MainMenuWindowView>());
        run.Seconds(1);
        run.ComparePicture("after-link-in-match");
        Assert.True(run.CanTap("Sheet/Continue"));
        Assert.Equal(10, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete));
    }

    /// <summary>
    /// The event ends by the running clock and not by a jump past its end. The cases are: waiting
    /// in the menu, winning one more level on the open screen, and losing it; wins is true unless
    /// it is given.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    [InlineData(true, false)]
    public void When_the_visible_countdown_ends_the_finish_popup_follows(bool inEvent, bool wins = true)
    {
        using var player = StartWithFirstStageWon(EventPlayer.DuringMapEvent);
        var run = player.Run;
        // After this call the test goes straight to the next level, with no reward popup to close.
        EventPlayer.Event!.VisitReward();
        // Four seconds remain. For an end at 12:00:00 the clock is set to 11:59:56, and the five
        // seconds spent on the screen below carry it past the end.
        player.ComeBackOn($"{EventPlayer.Event.FinishDate.AddSeconds(-4):yyyy-MM-dd HH:mm:ss}");
        if (inEvent)
        {
            player.OpenEvent();
            run.Seconds(5);
            run.ComparePicture("time-ran-out");
            Assert.True(run.Shown<LiveOpsEventScreenBase>());
            // One more level can be played, although the event is over.
            PlayNext(run);
            if (wins)
                player.Mate();
            else
                player.GiveRookAway();
            run.Until(() => run.Shown<WinScreenView>());
            run.Seconds(3);
            run.Tap("Next");
        }
        CloseFinishPopup(run);
    }

    private static EventPlayer Begin(string now) => new EventPlayer(now, TestPacks.WithMateInOneLevels).WaitForEvent();

    /// <summary>
    /// Starts a game in which the nine levels of the first stage are won, but their medal has not been shown.
    /// </summary>
    private static EventPlayer StartWithFirstStageWon(string now)
    {
        var player = Begin(now);
        // An undone tutorial would come up first and hide what the tests look for.
        EventPlayer.Controller.CommonProgress.CompleteTutorial(EventPlayer.Event!.EventType);
        // Level ids are texts that count from "1", so "10" is the next level to play.
        for (var level = 1; level <= 9; level++)
            EventPlayer.Event.SetLevelProgress($"{level}", 1);
        return player;
    }

    /// <summary>
    /// Restarts the game and returns when the menu is visible. With wait it also waits for the
    /// event, which a test needs before it opens the event.
    /// </summary>
    private static void Restart(EventPlayer player, bool wait = true)
    {
        player.Run.Restart();
        player.Run.Until(() => player.Run.Scene == "Menu" && player.Run.Shown<MainMenuWindowView>());
        if (wait)
            player.WaitForEvent();
        player.Run.Seconds(1);
    }

    /// <summary>
    /// Starts the next level in either kind of event. On a map this is the one level whose button
    /// is interactable; SingleOrDefault throws if there are several. Without such a level, as with
    /// postcards, it is the Play button.
    /// </summary>
    private static void PlayNext(TestRun run, bool twice = false)
    {
        var road = run.World.All<MapLevel>().SingleOrDefault(level => level.Node.Get<Button>()!.Interactable);
        TestRun.Target next = road is null ? "Safe/Play" : road.RT;
        if (twice)
            run.TapTwice(next);
        else
            run.Tap(next);
    }

    /// <summary>Returns the visible texts of the event's windows.</summary>
    private static IEnumerable<string> GetVisibleTexts() =>
        EventPlayer
            .Controller.WindowsManager.Node.AllBelow<Label>()
            .Where(label => label.Node.ActiveInTree)
            .Select(label => label.Text);

    /// <summary>
    /// A screen that does not exist yet fails the pattern too, so this may be called before the
    /// event has opened.
    /// </summary>
    private static void WaitForInput(TestRun run) =>
        run.Until(() => run.World.First<LiveOpsEventScreenBase>() is { IsSubscribed: true });

    /// <summary>
    /// Closes the finish popup with a double tap, then checks that the event is gone, its screen is
    /// closed and the menu can be used. Waiting for Event to become null comes first, as the menu
    /// is checked without an event.
    /// </summary>
    private static void CloseFinishPopup(TestRun run)
    {
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
        run.Seconds(1);
        run.TapTwice("EventFinished/Card/Button");
        run.Until(() => EventPlayer.Event is null);
        run.Seconds(1);
        Assert.False(run.Shown<LiveOpsEventScreenBase>());
        Assert.True(run.CanTap("Sheet/NewGame"));
    }
}
