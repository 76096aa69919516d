/*
 * Runs the whole app with simulated ads and counts the states that the callbacks of AdsManager
 * receive. The kind of failure is set through the settings file, which the running game reads
 * again. Since the test also plays the user, it has to press the close button of an ad itself.
 */
using KivoChess.Desktop;

namespace KivoChess.Native.Tests.Desktop;

/// <summary>
/// Shows ads that fail in different ways. The game pauses until the callback gets a final state, so this must happen
/// exactly once.
/// </summary>
public class AdsPluginTests
{
    /// <summary>
    /// Each fault is paired with false for an interstitial and true for a rewarded ad. The names
    /// come from the enum, so a new fault is tested without a change here.
    /// </summary>
    public static IEnumerable<object[]> Faults =>
        Enum.GetNames<SimulatedAdFault>().SelectMany(fault => new object[][] { [fault, false], [fault, true] });

    [Theory]
    [MemberData(nameof(Faults))]
    public void The_game_continues_after_every_kind_of_failed_ad(string fault, bool isRewarded)
    {
        using var app = new AppRun(ads: true);
        app.Started();
        var ads = AppRun.Get<AdsManager>();
        ads.IsInterstitialEnable = ads.IsRewardedEnable = true;
        SetFault(fault);
        if (fault == nameof(SimulatedAdFault.Garbled))
            app.Run.ExpectError("JsonReaderException");

        Assert.Equal(1, Play());
        SetFault("None");
        app.Run.Seconds(20); // a late ad is closed by then
        Close();
        app.Run.Seconds(1);
        Assert.Equal(1, Play());
        // Closing an ad can bring the app back to the foreground, which is then the last entry of
        // the journal. In that case the entry before it must be the closed ad.
        Assert.EndsWith("closed", app.Journal[^1] is "foreground" ? app.Journal[^2] : app.Journal[^1]);
        Assert.False(ads.IsInterstitialShown || ads.IsRewardedShown);

        // Shows one ad and returns how many final states came. It gives up after 20 seconds with
        // 0, and a result of 2 would mean that the game was told twice to continue.
        int Play()
        {
            var ends = 0;
            if (isRewarded)
                ads.ShowRewardedVideo("test", Hear);
            else
                ads.ShowInterstitial("test", Hear);
            for (var seconds = 0; seconds < 20 && ends == 0; seconds++)
            {
                app.Run.Seconds(1);
                Close();
            }
            return ends;

            void Hear(AdState state) => ends += state is AdState.closed or AdState.noads ? 1 : 0;
        }

        void Close()
        {
            // The pattern also covers a button that does not exist, as null does not match it.
            // Faults without a visible ad thus need no case of their own.
            if (app.Run.World.Root.Find("Kept/Advert/Safe/Close") is { Active: true })
                app.Tap("Advert/Safe/Close");
        }

        void SetFault(string name)
        {
            app.Edit("settings", $$"""{ "ad_fault": "{{name}}" }""");
            // The game needs about a second to notice the changed file, so an ad shown earlier
            // could still have the old fault.
            app.Run.Seconds(1.2);
        }
    }

    [Fact]
    public void With_ads_switched_off_none_is_shown_and_a_reward_needs_only_a_short_pause()
    {
        using var app = new AppRun();
        app.Started();
        app.Told();
        var ads = AppRun.Get<AdsManager>();
        ads.IsBannerEnable = ads.IsInterstitialEnable = ads.IsRewardedEnable = ads.IsCrossPromoEnable = true;
        Assert.Equal(
            (false, false, 0),
            (ads.IsInterstitialReady("test"), ads.ShowInterstitial("test"), ads.GetBannerHeight())
        );
        Assert.True(ads.IsRewardedReady("test"));

        List<AdState> states = [];
        ads.ShowRewardedVideo("test", states.Add);
        // Requested while the reward is still running. It must be refused with noads, and the
        // journal below has no entry for an interstitial.
        ads.ShowInterstitial("test", state => Assert.Equal(AdState.noads, state));
        app.Run.Seconds(6);
        Assert.Equal([AdState.showing, AdState.shown, AdState.completed, AdState.closed], states);
        Assert.Equal(
            "rewarded showing, no focus, rewarded shown, background, focus, rewarded completed, rewarded closed, foreground",
            app.Told()
        );

        // Going back after one second ends the pause early: the states go from shown to closed
        // without completed, so no reward is due.
        states.Clear();
        ads.ShowRewardedVideo("test", states.Add);
        app.Run.Seconds(1);
        app.Run.Back();
        app.Run.Seconds(1);
        Assert.Equal([AdState.showing, AdState.shown, AdState.closed], states);
    }
}
