/*
 * Covers the two placements of interstitial ads, between moves and at the start of a game. The
 * tests set up the conditions through the profile, the ad timestamp and the world's clock, then
 * either ask a placement directly or play moves through the menu and the board. They check that
 * the continuation runs, that input does not stay locked, and what is reported to analytics.
 */
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Checks when an ad may appear between two moves, and how the game continues.</summary>
public sealed class InterstitialPlacementsTests
{
    /// <summary>
    /// The default limits are one finished round and 240 seconds, so 239 seconds is too early and
    /// 1000 seconds without a finished round is not enough. The last case lowers both limits, so 10
    /// seconds and no round suffice.
    /// </summary>
    [Theory]
    [InlineData("{}", 1, 239, false)]
    [InlineData("{}", 1, 240, true)]
    [InlineData("{}", 1, -86400, true)] // the clock was set back
    [InlineData("{}", 0, 1000, false)]
    [InlineData("""{ "gsinter_enable": 0 }""", 1, 1000, false)]
    [InlineData("""{ "gsinter_enable": 2, "gsinter_delay": -5, "gsinter_min_solved": -1 }""", 1, 239, false)] // impossible values are replaced by the defaults
    [InlineData("""{ "gsinter_delay": 10, "gsinter_min_solved": 0 }""", 0, 10, true)]
    public void An_ad_is_due_after_enough_rounds_and_time(
        string configuration,
        int finishedRounds,
        int seconds,
        bool isDue
    )
    {
        using var run = Start(configuration, ads: true);
        var (profile, timing) = (MatchPlayer.Service<GameProfileManager>(), MatchPlayer.Service<GsInterDataProvider>());
        while (profile.TotalFinishedRounds < finishedRounds)
            profile.OnGameSuccess();
        // The timestamp is taken before the clock moves, so the time since the last ad is exactly
        // the given number of seconds.
        timing.SetGsInterTimestamp();
        run.World.Clock.Local = run.World.Clock.Local.AddSeconds(seconds);
        Assert.Equal(isDue, new InterstitialPlacementGameProgress().ShouldShowInterstitial);
    }

    [Theory]
    [InlineData("NotReady")]
    [InlineData("Refused")]
    public void After_a_failure_only_the_next_move_tries_again(string fault)
    {
        using var run = MatchPlayer.Start(new() { Ads = true }, "settings", $$"""{ "ad_fault": "{{fault}}" }""");
        MatchPlayer.Service<GameProfileManager>().OnGameSuccess();
        var (ad, goneOn) = (new InterstitialPlacementGameProgress(), 0);
        // The first failed try leaves the ad due, so the next move tries again; the second failure
        // ends that. Both tries must still run the continuation and leave input unlocked, which is
        // why it has run twice at the end.
        foreach (var isStillDue in new[] { true, false })
        {
            ad.ShowInterstitial(() => goneOn++);
            Assert.Equal((isStillDue, false), (ad.ShouldShowInterstitial, MatchPlayer.Service<InputLocker>().IsLocked));
        }
        Assert.Equal(2, goneOn);
    }

    [Fact]
    public void The_game_continues_once_when_the_player_closes_the_ad()
    {
        using var run = Start("{}", ads: true);
        List<string> told = [];
        // The ad must be ready before it is shown, so that this test takes the path on which an ad
        // really opens and locks the input.
        run.Until(() =>
            MatchPlayer.Service<KivoChessAdsManager>().IsInterstitialReady(AdsPlacements.GameStartInterstitial)
        );
        new InterstitialPlacementStartGame().ShowInterstitial(() => told.Add("on"), state => told.Add($"{state}"));
        Assert.True(MatchPlayer.Service<InputLocker>().IsLocked);
        run.Until(() => run.World.Root.Find("Kept/Advert/Safe/Close") is { Active: true });
        run.Tap("Advert/Safe/Close");
        run.Until(() => told.Contains("on"));
        // The extra second gives a wrongly repeated continuation time to show up in the count
        // below.
        run.Seconds(1);
        Assert.False(MatchPlayer.Service<InputLocker>().IsLocked);
        Assert.Equal(("showing", 1), (told[0], told.Count(line => line == "on")));
    }

    [Fact]
    public void An_ad_that_is_not_ready_is_neither_announced_nor_reported()
    {
        using var run = TestRun.Start<ChessApp>();
        MatchPlayer.SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/Yes");
        run.Until(() => run.Scene == "Menu");
        var player = new MatchPlayer(run);
        MatchPlayer.Service<GameProfileManager>().OnGameSuccess();
        player.StartFromMenu();
        // Together with the finished round above, this makes an ad due by rounds and by time, so
        // the move does reach the point where an ad would be tried.
        MatchPlayer.Service<GsInterDataProvider>().GsInterTimestamp = 0;
        player.Move();
        run.Until(() =>
        {
            // The check sits inside the polled condition, so it also catches an announcement that
            // appears briefly and is gone by the time the bot has replied.
            Assert.False(run.Shown<EmojiAnimator>());
            return player.MayMove && player.Game.MoveCount == 2;
        });
        Assert.DoesNotContain(run.Lines("analytics"), static line =>
            line.Contains("g_game_message", StringComparison.Ordinal)
        );
    }

    [Fact]
    public void A_game_that_continues_after_an_ad_is_reported_once()
    {
        using var run = TestRun.Start(static world => new ChessApp { Ads = true }.Begin(world));
        MatchPlayer.SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/Yes");
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move();
        run.Until(() => player.MayMove);
        player.Leave();
        player.StartFromMenu("Sheet/Continue");
        // A second report could come late, so the test waits before counting. Assert.Single fails
        // on no report as well as on two.
        run.Seconds(2);
        Assert.Single(run.Lines("analytics"), static line =>
            line.Contains("g_game_continue", StringComparison.Ordinal)
        );
    }

    /// <summary>Starts the app with this configuration on the device, and opens the menu.</summary>
    private static TestRun Start(string configuration, bool ads) =>
        MatchPlayer.Start(new() { Ads = ads }, "config", configuration);
}
