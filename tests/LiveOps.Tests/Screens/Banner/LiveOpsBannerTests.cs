/*
 * Checks the banner's look in several languages and on two kinds of device, and what a tap on it
 * does while the event's pack is late, unusable or still loading. EventPlayer starts a game with
 * the given packs and acts as the player. WaitForLatePack prepares the cases in which the tap
 * comes before the pack, and TapBannerAtOnce the one in which it comes before the pictures.
 */
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.LiveOps.Tests;

/// <summary>The event's banner on the menu.</summary>
public sealed class LiveOpsBannerTests
{
    [Theory]
    [InlineData("light", "en", false)]
    [InlineData("dark", "de", true)]
    [InlineData("arabic", "ar", false)]
    [InlineData("tablet", "ru", false)]
    public void The_banner_looks_right(string name, string language, bool dark)
    {
        // The name of the case selects more than the picture: "dark" also switches to the postcard
        // event and "tablet" to another device.
        using var player = new EventPlayer(
            name == "dark" ? EventPlayer.DuringPostcardEvent : EventPlayer.DuringMapEvent,
            language: language,
            dark: dark,
            profile: name == "tablet" ? DeviceProfile.Tablet : null
        );
        player.WaitForEvent().Run.Seconds(1);
        player.Run.ComparePicture($"menu-{name}");
    }

    [Fact]
    public void After_a_tap_during_the_download_the_event_opens_when_it_is_loaded()
    {
        using var player = WaitForLatePack(TestPacks.CreateWithMinimalScreens());
        var run = player.Run;
        // There is no second tap. The one in WaitForLatePack must be remembered until the pack has
        // arrived.
        run.Until(() => run.Shown<LiveOpsEventScreenBase>());
        run.Seconds(1);
        Assert.False(run.Shown<LoadingScreen>());
        run.Tap("Bare/Back");
        run.Until(() => run.Shown<MainMenuWindowView>());
    }

    [Fact]
    public void A_tap_on_an_event_that_cannot_be_shown_opens_a_message()
    {
        // The zip file itself can be opened but contains no event. The banner still appears, so
        // the player can tap it.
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
        // Closing the message must give the menu back, not just hide the card.
        Assert.True(run.CanTap("Sheet/NewGame"));
    }

    [Fact]
    public void Waiting_for_an_event_that_cannot_be_shown_ends_with_a_message()
    {
        // Unlike in the test above, the tap comes first. The loading screen is already open when
        // the pack arrives and turns out to have no event, so the game has to close it and show
        // the message instead of waiting on.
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

    [Fact]
    public void A_tap_on_the_banner_restarts_the_download_after_all_retries_have_failed()
    {
        // Three bytes are not a zip file, so each download of this pack fails.
        using var player = new EventPlayer(packs: TestPacks.CreateWithMinimalScreens(coast: [1, 2, 3]));
        var run = player.Run;
        // With steps of one second, 600 frames are ten minutes of game time, which is enough for
        // all retries to run out. The normal step has to be back before the tap, so that the
        // following second is played in normal frames.
        run.World.Clock.SetFixedStep(1);
        run.Frames(600);
        run.World.Clock.SetFixedStep(TestRun.FrameSeconds);
        Assert.Equal(5, Failures());
        run.Tap("Event/Content/EventBanner");
        run.Seconds(1);
        Assert.True(run.Shown<LoadingScreen>());
        // The tap causes exactly one more attempt: 5 + 1 = 6.
        Assert.Equal(6, Failures());

        int Failures() => player.GetAnalyticsEvents("liveops_download_error").Length;
    }

    [Fact]
    public void A_tap_on_the_banner_waits_until_the_event_is_loaded()
    {
        using var player = new EventPlayer(EventPlayer.DuringMapEvent);
        player.FinishMapEvent();
        TapBannerAtOnce();
        player.Run.Until(() => player.Run.Shown<LiveOpsEventScreenBase>());
    }

    /// <summary>
    /// Starts a game in which the player taps the banner before the event's pack is available. Then the pack becomes
    /// available.
    /// </summary>
    private static EventPlayer WaitForLatePack(string packs)
    {
        // Hides the pack by moving it within the same folder tree, so it can be moved back later.
        // This has to happen before the game starts, or the first download would succeed.
        var (late, away) = (Path.Combine(packs, "packs/event-coast.zip"), Path.Combine(packs, "away"));
        File.Move(late, away);
        var player = new EventPlayer(packs: packs) { ExpectsServiceErrors = true };
        var run = player.Run;
        run.Until(() => run.Shown<LiveOpsBannerVcDefault>());
        run.Seconds(1);
        run.Tap("Event/Content/EventBanner");
        run.Until(() => run.Shown<LoadingScreen>());
        // The pack only returns once the loading screen is open. Earlier, the tap could already
        // find a loaded event, and nothing would have to wait.
        File.Move(away, late);
        run.Seconds(15); // the tap has just caused a failed download, and the next try comes after half a minute
        return player;
    }

    /// <summary>
    /// Taps the banner from code, because the pictures are loaded after a few frames and a simulated finger would be
    /// too late.
    /// </summary>
    private static void TapBannerAtOnce()
    {
        // No frame runs between these calls, so the click comes before the pictures can be loaded.
        var banner = new Box("Early").Add<LiveOpsBanner>();
        banner.Initialize();
        banner.Subscribe();
        banner.Show();
        ((IClick)banner.Node.GetBelow<Button>()!).OnClick(null!);
        // The banner is hidden straight after the click. The caller still expects the event to
        // open, so the wait must not end with the banner.
        banner.Hide();
    }
}
