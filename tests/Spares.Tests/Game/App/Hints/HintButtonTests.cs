/*
 * Tries the hint button, the hearts and the crosses in the menu of the running game. Each test
 * calls With, which starts the game, waits for the menu and adds a copy of the widget's template
 * to it. The test then taps or sets the widget, lets game time pass and finds the parts to check
 * by their paths. Storage stands in for the saved hints and tells the button about changes through
 * its events.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.Spares.Tests;

/// <summary>Checks the controls that show hints and lives.</summary>
public sealed class HintButtonTests
{
    /// <summary>
    /// Holds the hints of one test in memory; setting a property raises its event even without a
    /// change.
    /// </summary>
    private sealed class Storage(int count) : IHintStorage
    {
        public event Action<int>? OnHintsCountChanged;
        public event Action<bool>? OnIsFreeHintsChanged;
        /// <summary>
        /// The initializer sets the backing field without the setter, so a new storage starts
        /// silently.
        /// </summary>
        public int HintsCount
        {
            get;
            set
            {
                // The value is stored first, so a handler that reads the property already gets the
                // new count.
                field = value;
                OnHintsCountChanged?.Invoke(value);
            }
        } = count;
        public bool IsFreeHints
        {
            get;
            set
            {
                field = value;
                OnIsFreeHintsChanged?.Invoke(value);
            }
        }
    }

    [Fact]
    public void A_requested_hint_can_be_taken_back_or_used()
    {
        using var run = With<HintButtonSelectable>("spares/hint-button", out var button);
        var storage = new Storage(3);
        var (requested, closed) = (0, 0);
        button.HintRequested += () => requested++;
        button.HintClosed += () => closed++;
        // The last callback says whether the player is online, which is true throughout this test.
        button.Init(new(Service<KivoChessAdsManager>(), storage, () => true, () => true));
        run.Tap(button);
        Assert.True(run.Find<Box>("HintButton/Highlight").Active);
        run.Tap(button);
        Assert.Equal((1, 1, 3), (requested, closed, storage.HintsCount));
        // This third tap opens a second request, because the one before was closed by the second
        // tap.
        run.Tap(button);
        button.HintUseCallback(isUsed: true);
        run.Seconds(0.5);
        // Two requests were closed, but only the used one cost a hint.
        Assert.Equal((2, 2, 2), (requested, closed, storage.HintsCount));
        Assert.Equal("2", Counter(run));
        run.Seconds(4);
        Assert.Equal(0, run.Find<Group>("HintButton/Tooltip").Opacity);
    }

    [Fact]
    public void A_player_without_hints_can_watch_a_video_for_one()
    {
        using var run = With<HintButtonSelectable>("spares/hint-button", out var button);
        var (storage, isOnline) = (new Storage(0), false);
        var ads = Service<KivoChessAdsManager>();
        // Without a video the counter must show "0" once the player is online, and "Ad" only after
        // this is switched on.
        ads.IsRewardedEnable = false;
        button.Init(new(ads, storage, () => true, () => isOnline));
        Assert.True(run.Find<Node>("HintButton/Face/Counter/Offline").Active);
        isOnline = true;
        run.Seconds(1.5);
        Assert.Equal("0", Counter(run));
        ads.IsRewardedEnable = true;
        run.Seconds(1.5);
        Assert.Equal("Ad", Counter(run));
        run.Tap(button);
        // The hint is added to the storage first and the counter follows, so the test waits for
        // one after the other.
        run.Until(() => storage.HintsCount == 1);
        run.Until(() => Counter(run) == "1");
        button.HintUseCallback(isUsed: true);
        run.Until(() => Counter(run) == "Ad");

        // The video is not available any more, so the button must not offer it.
        ads.IsRewardedEnable = false;
        // The tap comes directly after the video was switched off, before the button had a frame
        // to update its counter.
        run.Tap(button);
        run.Seconds(0.5);
        Assert.Equal("0", Counter(run));
    }

    [Fact]
    public void Hearts_show_the_right_number_even_after_quick_changes()
    {
        using var run = With<LivesBarHearts>("spares/lives-hearts", out var bar);
        // Each pair is a count and the seconds to wait after it. The changes to 5, 2 and 4 come so
        // quickly that each is interrupted by the next, and the bar must still end up right for 1
        // and for the last 5.
        foreach (
            var (count, seconds) in (ReadOnlySpan<(int, double)>)[(3, 1), (5, 0.05), (2, 0.2), (4, 0.1), (1, 1), (5, 2)]
        )
        {
            bar.SetCount(count);
            run.Seconds(seconds);
            // The hearts may still be moving after a short wait, so only 3, 1 and the last 5 are
            // checked.
            if (seconds < 1)
                continue;
            // Hearts are numbered from 1. With a count of 3, hearts 1 to 3 are full and 4 and 5
            // are empty.
            for (var i = 1; i <= 5; i++)
            {
                Assert.Equal(i <= count, run.Find<Image>($"Heart{i}/Full").Enabled);
                Assert.Equal(i > count, run.Find<Image>($"Heart{i}/Empty").Enabled);
                // An interrupted animation must not leave the visible picture of a heart too small
                // or too large.
                Assert.Equal(1, run.Find<Box>($"Heart{i}/{(i <= count ? "Full" : "Empty")}").Scale.X, 0.001f);
            }
        }
        // The bar has five hearts, and a higher count is refused rather than cut down to 5.
        Assert.Throws<ArgumentOutOfRangeException>(() => bar.SetCount(6));
    }

    [Fact]
    public void Each_error_turns_one_cross_red()
    {
        using var run = With<LivesBarCrosses>("spares/lives-crosses", out var bar);
        bar.SetCount(2);
        // Setting the same count again must not turn further crosses red.
        bar.SetCount(2);
        run.Seconds(0.5);
        Assert.Equal(2, Reds());
        // There are only three crosses, but unlike the hearts this bar accepts a higher count.
        bar.SetCount(5);
        run.Seconds(0.1);
        // Only 0.1 seconds have passed, so crosses that may still be turning red have to be taken
        // back too.
        bar.SetCount(0);
        run.Seconds(0.5);
        Assert.Equal(0, Reds());

        int Reds() => Enumerable.Range(1, 3).Count(i => run.Find<Node>($"Crosses/Red{i}").Active);
    }

    private static string Counter(TestRun run) => run.Find<Label>("HintButton/Face/Counter/Text/Now").Text;

    private static T Service<T>()
        where T : class => ProjectContext.Service<T>();

    /// <summary>
    /// The compiler fills in the name of the calling test, which is passed on so that the run is
    /// not named after With. The caller has to dispose the returned run.
    /// </summary>
    private static TestRun With<T>(
        string template,
        out T widget,
        [System.Runtime.CompilerServices.CallerMemberName] string test = ""
    )
        where T : Component
    {
        var run = MatchPlayer.Start(test: test);
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        // The copy is placed below the main menu, which is why the menu has to be open first.
        widget = run.World.Assets.Load<T>(template).Copy(run.Find<Node>("MainMenu"));
        run.Frames(2);
        return run;
    }
}
