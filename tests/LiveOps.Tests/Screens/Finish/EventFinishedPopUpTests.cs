/*
 * Lets an event end by moving the clock and restarting or coming back to the game, then checks
 * whether and when the finish popup appears. Each test creates a situation in which the popup
 * could be lost, come too early or block the menu: a pack without it, a dark screen, a match,
 * pictures that are still loading, an old pack or an event that is not loaded yet. Some open a
 * second banner from code, because the menu has to open at an exact moment.
 */
using System.Text.RegularExpressions;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// The popup in the menu that tells the player that an event is over. It must appear once, at the right moment.
/// </summary>
public sealed class EventFinishedPopUpTests
{
    /// <summary>
    /// The postcard event is over at this time. The text is also parsed with the invariant culture,
    /// so it must keep this format.
    /// </summary>
    private const string AfterPostcardEvent = "2026-03-29 08:00";

    [Fact]
    public void A_pack_without_a_finish_popup_does_not_block_the_menu()
    {
        using var player = new EventPlayer(
            packs: TestPacks.CreateWithMinimalScreens(
                coast: TestPacks.CreateMinimalPackWithout("event-coast", "data/finish.xml")
            )
        );
        var run = player.Run;
        run.Until(() => run.Shown<LiveOpsBannerVcDefault>());
        run.Seconds(1);
        player.ComeBackOn(AfterPostcardEvent);
        run.Seconds(2);
        // Without its popup the event ends silently, and the menu stays usable.
        Assert.False(run.Shown<EventFinishedPopUpVc>());
        Assert.True(run.CanTap("Sheet/NewGame"));
        // An event whose popup could not be shown must not stay the current one for ever, so the
        // next event has to arrive.
        player.ComeBackOn("2026-04-01 08:00");
        run.Until(() => EventPlayer.Event is { Id: 55 });
    }

    [Fact]
    public void The_finish_popup_blocks_the_menu_and_the_next_event_follows()
    {
        using var player = new EventPlayer(EventPlayer.DuringMapEvent);
        var run = player.WaitForEvent().Run;
        EventPlayer.Event!.SetLevelComplete("1");
        // An unfinished match gives the menu its Continue button, which the test uses to see
        // whether the menu can be tapped.
        MatchPlayer
            .Service<IDataProvider>()
            .SetValue(
                DataKeys.MatchSave,
                new MatchSave
                {
                    WinsToEnd = 3,
                    PlayerWins = 1,
                    BotAvatarId = 36,
                }
            );
        // The clock is set before the restart, so the new session starts with the event already
        // over.
        run.World.Clock.Local = DateTime.Parse(
            EventPlayer.AfterMapEvent,
            System.Globalization.CultureInfo.InvariantCulture
        );
        run.Restart();
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
        // Looks at every frame, because a button that is free for a single frame could already be
        // tapped.
        for (var frame = 0; frame < 60; frame++)
        {
            Assert.False(run.CanTap("Sheet/Continue"));
            run.Frames(1);
        }
        run.Tap("EventFinished/Card/Button");
        // The next event may only take over after the popup has been closed. Then its banner and
        // the menu must both be back.
        run.Until(() => EventPlayer.Event is { Id: 54 });
        run.Until(() => run.Shown<LiveOpsBannerVcDefault>());
        run.Until(() => run.CanTap("Sheet/Continue"));
    }

    [Fact]
    public void The_finish_popup_waits_until_the_player_is_back_in_the_menu()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        run.Seconds(1);
        // The screen also darkens like this before an ad, after which a match starts.
        MatchPlayer.Service<SceneFade>().Show();
        // The event ends while the screen is dark. The popup has to hold back now and during the
        // match, and may only come after the player has left the match.
        player.ComeBackOn(AfterPostcardEvent);
        run.Seconds(1);
        Assert.False(run.Shown<EventFinishedPopUpVc>());
        new MatchPlayer(run).StartFrom(TestPacks.MateInOne);
        run.Seconds(1);
        Assert.False(run.Shown<EventFinishedPopUpVc>());
        new MatchPlayer(run).Leave();
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
    }

    /// <summary>Loading pictures takes at least one frame. In this frame, the menu opens and closes.</summary>
    [Fact]
    public void The_finish_popup_appears_if_the_menu_opens_while_pictures_are_being_loaded()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        run.Seconds(1);
        run.World.Clock.Local = DateTime.Parse(AfterPostcardEvent, System.Globalization.CultureInfo.InvariantCulture);
        run.Restart();
        // This is the moment to hit: the pictures have been requested but are not there yet.
        run.Until(() => EventPlayer.IsLoadingPictures);
        var early = new Box("Early").Add<LiveOpsBanner>();
        early.Initialize();
        early.Show();
        early.Hide();
        // Proves that the menu opened and closed within the loading. If the pictures were ready by
        // now, the test would not cover its case.
        Assert.True(EventPlayer.IsLoadingPictures);
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
    }

    /// <summary>
    /// The old pack contains a template that this version cannot read. The service offers a newer pack.
    /// </summary>
    [Fact]
    public void The_finish_popup_appears_with_a_pack_of_an_older_version()
    {
        const string Versions = "Kivolane.ResourceManagers.CacheManager";
        using var player = new EventPlayer(EventPlayer.DuringMapEvent);
        var run = player.WaitForEvent().Run;
        run.Seconds(1);
        EventPlayer.Event!.SetLevelComplete("1");
        var pack = EventPlayer.Controller.GetPackByPackId(
            EventPlayer.Event.Config.ResourcePack!.Id,
            LiveOpsResourceType.ResourcePack
        );
        // Changes the year of the saved version, for example "2026-03-01" to "2019-03-01", so that
        // it differs from the version on offer. The braces in "${1}2019" are needed because
        // "$12019" would be read as a group number.
        run.World.TextStore.Set(
            Versions,
            Regex.Replace(run.World.TextStore.Get(Versions)!, "(ResourcePack/\\d+\":\")\\d+", "${1}2019")
        );
        run.World.Clock.Local = DateTime.Parse(
            EventPlayer.AfterMapEvent,
            System.Globalization.CultureInfo.InvariantCulture
        );
        // The template that cannot be read is reported as an error. It has to be announced before
        // the restart, as the game meets it while it starts.
        run.ExpectError(OlderPack.Former);
        run.Restart(() => OlderPack.Make(pack, "finish-sign"));
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
        // The popup must belong to the event that has ended, so the next one may not have replaced
        // it yet.
        Assert.Equal(53, EventPlayer.Event?.Id);
    }

    /// <summary>On a slow machine the menu can open before the event's first pack is loaded.</summary>
    [Theory]
    [InlineData(0, LiveOpsEventState.Missed)]
    [InlineData(1, LiveOpsEventState.Lost)]
    public void The_finish_popup_appears_if_the_menu_opens_before_the_event_is_loaded(
        int levels,
        LiveOpsEventState state
    )
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        run.Seconds(1);
        // With 0 levels the loop does nothing and the event counts as missed. One finished level
        // means that the player took part and lost.
        for (var level = 1; level <= levels; level++)
            EventPlayer.Event!.SetLevelComplete($"{level}");
        run.World.Clock.Local = DateTime.Parse(AfterPostcardEvent, System.Globalization.CultureInfo.InvariantCulture);
        run.Restart();
        // Stops as soon as the controller exists, so that the banner below is shown while there is
        // still no event.
        run.Until(() => LiveOpsContext.GetInstance<LiveOpsController>() is not null);
        var early = new Box("Early").Add<LiveOpsBanner>();
        early.Initialize();
        early.Show();
        run.Until(() => EventPlayer.Event is not null);
        // The early banner stays open until the event is there. Closing it must not use up the
        // popup, which the real menu still has to show.
        early.Hide();
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
        Assert.Equal(state, EventPlayer.Event!.State);
    }
}
