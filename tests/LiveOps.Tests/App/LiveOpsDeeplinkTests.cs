/*
 * Checks what happens to a link that names the running event, depending on when it arrives: in the
 * menu, during a match, at the start of the game or before the event is loaded. Links come in
 * through the app, through the constructor of EventPlayer or directly through DeepLinkHelper. The
 * tests then let time pass and look at which screen is shown, because an accepted link may open
 * its screen much later.
 */
using KivoChess.Game;

namespace KivoChess.LiveOps.Tests;

public sealed class LiveOpsDeeplinkTests
{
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
        // One second is enough in the menu, so the screen must be open there, while during a match
        // it must still be closed.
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
        // The link arrives after NewGame was tapped but before the choice is confirmed. It has to
        // outlast the confirmation, the choice of a level and the whole match, and opens the event
        // only after Leave.
        player.App.Open("zuridozodududadoveza://liveops");
        run.Tap("ConfirmNewGame/Frame/Card/Confirm");
        run.Tap("Levels/Easy");
        run.Tap("Sheet/Play");
        match.Leave();
        run.Until(() => run.Shown<LiveOpsEventScreenBase>());
    }

    /// <summary>
    /// The running event has number 54, so 53 is refused. The accepted link also shows that upper
    /// and lower case make no difference in "LiveOps" and "EventId".
    /// </summary>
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
        // The count is 3 although only one of the four links was accepted, so it also guards which
        // links are reported.
        Assert.Equal(3, player.GetAnalyticsEvents("\"liveops_deeplink\"").Length);
    }

    /// <summary>
    /// A link given to the constructor is there before the first screen. Once it has opened the
    /// event it must be used up, or each new session below would open the event again.
    /// </summary>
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
        // The button can be tapped only while the menu is in front, so this shows that the event
        // stayed closed.
        Assert.True(run.CanTap("Sheet/NewGame"));
        // After two seconds the session continues, after 60 seconds a new one starts.
        foreach (var seconds in (double[])[2, 60])
        {
            run.RunInBackground(seconds);
            run.Seconds(1);
            Assert.True(run.CanTap("Sheet/NewGame"));
        }
    }

    /// <summary>
    /// The answer true means that the link was accepted, not that the screen is open: the screen
    /// follows once the next event is there.
    /// </summary>
    [Fact]
    public void A_link_waits_until_the_event_is_loaded()
    {
        using var player = new EventPlayer(EventPlayer.DuringMapEvent);
        player.FinishMapEvent();
        Assert.True(DeepLinkHelper.ProcessDeepLink("zuridozodududadoveza://liveops"));
        player.Run.Until(() => player.Run.Shown<LiveOpsEventScreenBase>());
    }

    /// <summary>
    /// With a loaded event the same link is refused at once. While the event is still missing it is
    /// accepted and kept, and handlers such as the one added here are asked later.
    /// </summary>
    [Fact]
    public void A_waiting_link_that_names_no_event_is_passed_to_the_next_feature()
    {
        using var player = new EventPlayer(EventPlayer.DuringMapEvent);
        player.FinishMapEvent();
        var isAsked = false;
        DeepLinkHelper.Add(_ => isAsked = true);
        Assert.True(DeepLinkHelper.ProcessDeepLink("zuridozodududadoveza://universal?eventtype=universal"));
        player.Run.Until(() => isAsked);
    }
}
