/*
 * Taps a HintButtonSelectable in the menu of the running game and follows what happens to the
 * player's hints. MenuWidget adds the button, and Init connects it with the ads, a storage in
 * memory and two callbacks. The tests then compare its events, the count in the storage and the
 * text on its counter. One player has hints to spend, the other has none and depends on a
 * connection and a video.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.Spares.Tests;

public sealed class HintButtonSelectableTests
{
    /// <summary>
    /// Keeps the hints in memory and raises an event on every assignment, even if the value stays
    /// the same.
    /// </summary>
    private sealed class Storage(int count) : IHintStorage
    {
        public event Action<int>? OnHintsCountChanged;
        public event Action<bool>? OnIsFreeHintsChanged;
        /// <summary>
        /// The initial count goes straight into the backing field, so it raises no event.
        /// </summary>
        public int HintsCount
        {
            get;
            set
            {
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
    public void A_requested_hint_can_be_cancelled_or_used()
    {
        using var run = MenuWidget.Start<HintButtonSelectable>("spares/hint-button", out var button);
        var storage = new Storage(3);
        var (requested, closed) = (0, 0);
        button.HintRequested += () => requested++;
        button.HintClosed += () => closed++;
        button.Init(new(Service<KivoChessAdsManager>(), storage, () => true, () => true));
        run.Tap(button);
        Assert.True(run.Find<Box>("HintButton/Highlight").Active);
        // The second tap takes the request back: it is closed, but all three hints are still
        // there.
        run.Tap(button);
        Assert.Equal((1, 1, 3), (requested, closed, storage.HintsCount));
        run.Tap(button);
        // Reporting the hint as used closes the second request, and the button itself takes one
        // hint from the storage, 3 to 2.
        button.HintUseCallback(isUsed: true);
        run.Seconds(0.5);
        Assert.Equal((2, 2, 2), (requested, closed, storage.HintsCount));
        Assert.Equal("2", Counter(run));
        // The tooltip has to be faded out by now without another tap.
        run.Seconds(4);
        Assert.Equal(0, run.Find<Group>("HintButton/Tooltip").Opacity);
    }

    [Fact]
    public void A_player_without_hints_can_watch_a_video_for_one()
    {
        using var run = MenuWidget.Start<HintButtonSelectable>("spares/hint-button", out var button);
        var (storage, isOnline) = (new Storage(0), false);
        var ads = Service<KivoChessAdsManager>();
        ads.IsRewardedEnable = false;
        // The last callback reads the local variable, so a later change of isOnline reaches the
        // button.
        button.Init(new(ads, storage, () => true, () => isOnline));
        Assert.True(run.Find<Node>("HintButton/Face/Counter/Offline").Active);
        isOnline = true;
        // Nothing tells the button about the connection. It has to ask the callback again, and
        // this leaves it time to do so.
        run.Seconds(1.5);
        Assert.Equal("0", Counter(run));
        ads.IsRewardedEnable = true;
        run.Seconds(1.5);
        Assert.Equal("Ad", Counter(run));
        // Without hints a tap leads to the video instead of a request, and the hint arrives only
        // some time later.
        run.Tap(button);
        run.Until(() => storage.HintsCount == 1);
        run.Until(() => Counter(run) == "1");
        // This spends the only hint, so the counter has to offer a video again.
        button.HintUseCallback(isUsed: true);
        run.Until(() => Counter(run) == "Ad");

        // The video is not available any more, so the button must not offer it.
        ads.IsRewardedEnable = false;
        // No time passes between the change and the tap, so the button can't rely on what its
        // counter still shows.
        run.Tap(button);
        run.Seconds(0.5);
        Assert.Equal("0", Counter(run));
    }

    private static string Counter(TestRun run) => run.Find<Label>("HintButton/Face/Counter/Text/Now").Text;

    private static T Service<T>()
        where T : class => ProjectContext.Service<T>();
}
