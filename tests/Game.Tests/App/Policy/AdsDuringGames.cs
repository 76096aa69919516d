/*
 * Checks the rule that decides whether an ad may interrupt a match, and that play continues after
 * the attempt. Start writes a configuration into the device's folder, begins the app on it,
 * declines the consent question and waits for the menu. The tests then set up finished rounds and
 * the time of the last ad through the app's services, and question the placements directly.
 */
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;

namespace KivoChess.Game.Tests.Policy;

/// <summary>When an interstitial may come between two moves, and what happens around it.</summary>
public sealed class AdsDuringGames
{
    /// <summary>
    /// With an empty configuration one finished round and 240 seconds are enough, but 239 seconds
    /// are not, nor is any wait tried here without a finished round.
    /// </summary>
    [Theory]
    [InlineData("{}", 1, 239, false)]
    [InlineData("{}", 1, 240, true)]
    [InlineData("{}", 0, 1000, false)]
    [InlineData("""{ "gsinter_enable": 0 }""", 1, 1000, false)]
    [InlineData("""{ "gsinter_enable": 2, "gsinter_delay": -5, "gsinter_min_solved": -1 }""", 1, 239, false)]     // nonsense: the game's own values hold
    [InlineData("""{ "gsinter_delay": 10, "gsinter_min_solved": 0 }""", 0, 10, true)]
    public void One_is_due_after_enough_rounds_and_time(string configuration, int finishedRounds, int seconds, bool isDue)
    {
        using var run = Start(configuration, ads: true);
        var (profile, timing) = (MatchPlayer.Service<GameProfileManager>(), MatchPlayer.Service<GsInterDataProvider>());
        while (profile.TotalFinishedRounds < finishedRounds) profile.OnGameSuccess();
        // The time stamp is set before the clock moves, so exactly the given seconds lie between
        // them.
        timing.SetGsInterTimestamp();
        run.World.Clock.Local = run.World.Clock.Local.AddSeconds(seconds);
        Assert.Equal(isDue, new InterstitialPlacementGameProgress().ShouldShowInterstitial);
    }

    [Fact]
    public void The_game_goes_on_once_whether_an_ad_comes_or_not()
    {
        using (Start("{}", ads: false))
        {
            var goneOn = 0;
            var timing = MatchPlayer.Service<GsInterDataProvider>();
            var ad = new InterstitialPlacementGameProgress();
            ad.ShowInterstitial(() => goneOn++);
            // Without an ad the callback still runs at once, the time stamp stays 0 and input is
            // not left locked.
            Assert.Equal((1, 0L, false), (goneOn, timing.GsInterTimestamp, MatchPlayer.Service<InputLocker>().IsLocked));       // the next move tries again
            ad.ShowInterstitial(() => goneOn++);
            Assert.Equal((2, true), (goneOn, timing.GsInterTimestamp > 0));
        }
        using var run = Start("{}", ads: true);
        List<string> told = [];
        // The placement is used only once an ad is ready, or there would be nothing to close
        // below.
        run.Until(() => MatchPlayer.Service<KivoChessAdsManager>().IsInterstitialReady(AdsPlacements.GameStartInterstitial));
        new InterstitialPlacementStartGame().ShowInterstitial(() => told.Add("on"), state => told.Add($"{state}"));
        Assert.True(MatchPlayer.Service<InputLocker>().IsLocked);
        run.Until(() => run.World.Root.Find("Kept/Advert/Safe/Close") is { Active: true });
        run.Tap("Advert/Safe/Close");
        run.Until(() => told.Contains("on"));
        // A further second would let a second callback arrive, which the count of "on" below must
        // rule out.
        run.Seconds(1);
        Assert.False(MatchPlayer.Service<InputLocker>().IsLocked);
        Assert.Equal(("showing", 1), (told[0], told.Count(line => line == "on")));
    }

    /// <summary>The app in its menu, with this configuration on the device.</summary>
    private static TestRun Start(string configuration, bool ads)
    {
        var run = TestRun.Start(world =>
        {
            // The file has to be there before the app begins, so that it starts with this
            // configuration.
            Directory.CreateDirectory(Path.Combine(world.Files.Data, "device"));
            File.WriteAllText(Path.Combine(world.Files.Data, "device", "config.json"), configuration);
            new ChessApp { Ads = ads }.Begin(world);
        });
        run.Tap("Consent/Safe/Page/Answers/No");
        run.Until(() => run.Scene == "Menu");
        return run;
    }
}
