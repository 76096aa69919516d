/*
 * Checks that the menu offers a large feature only if the player may have it and an implementation
 * exists. WithFeatures allows the features in the player's profile, restarts the game and then
 * binds samples for them. Features plays the daily challenge and the awards and records which
 * screens were opened. EventBanner plays an event, whose Watcher asks the menu for a popup when
 * the event ends.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>What the menu does with large features, as soon as there are any.</summary>
public sealed class MenuFeatures
{
    [Fact]
    public void A_feature_that_does_not_exist_is_not_on_the_menu_whoever_the_player_is()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        // Allows the features for this player but binds nothing that provides them. The restart
        // lets the game start with the changed profile, and the entries must stay hidden.
        UserProfileManager.OfferFeatures(new PrefsDataProvider(new GeneralJsonProvider()), dailyChallenge: true, liveOps: true);
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        foreach (var entry in (string[])["Sheet/Daily", "Sheet/Event", "Sheet/Tournaments", "Safe/Awards", "Safe/TabBar/Content"])
            Assert.False(run.Find<Box>(entry).Active, entry);
    }

    [Fact]
    public void Players_reach_the_features_that_they_have()
    {
        using var run = WithFeatures(out var features);
        run.Picture("menu-full-phone-short-en-light");
        Assert.Equal("3", run.Find<Label>("Awards/Face/Count/Disc/Text").Text);
        // Assigning the number raises the event, and the menu has to remove the count while it is
        // open.
        features.Unwatched = 0;
        Assert.False(run.Find<Node>("Awards/Face/Count").Active);
        run.Tap("Safe/Awards");
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        // Compares the order as well: the awards first, then the calendar.
        Assert.Equal(["awards", "calendar"], features.Opened);
    }

    /// <summary>Each time the banner is set up, somebody else watches the event.</summary>
    [Fact]
    public void An_event_that_ends_while_the_menu_is_open_says_so()
    {
        using var run = WithFeatures(out _);
        var banner = run.Find<EventBanner>("Sheet/Event");
        Assert.True(banner.Node.Active);
        Assert.Equal(0, banner.Popups);
        // Sets the flag in the watcher and sends the request. The menu answers by calling
        // ShowPopup, which raises the count from 0 to 1.
        banner.EndEvent();
        Assert.Equal(1, banner.Popups);
    }

    /// <summary>
    /// The order matters: the profile is changed before the restart, and the samples are bound once
    /// the menu is back. The caller's name is passed on so that the run belongs to the test and not
    /// to this helper.
    /// </summary>
    private static TestRun WithFeatures(out Features features, [System.Runtime.CompilerServices.CallerMemberName] string test = "")
    {
        var run = MatchPlayer.Start(test: test);
        run.Until(() => run.Scene == "Menu");
        UserProfileManager.OfferFeatures(new PrefsDataProvider(new GeneralJsonProvider()), dailyChallenge: true, liveOps: true);
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        features = new();
        var services = ProjectContext.GetInstance<KivoChessProjectContext>()!;
        services.Bind<IDailyChallenge>(features);
        services.Bind<IAwards>(features);
        run.Find<Box>("Sheet/Event").Add<EventBanner>();
        run.Seconds(0.5);
        // The menu was already open when the samples were bound. Opening another window and
        // closing it makes the menu appear anew with them.
        ProjectContext.GetInstance<WindowsManager>()!.Open<GameOptionsWindowController>();
        run.Tap("Rounds/Safe/Close");
        run.Seconds(1);
        return run;
    }

    private sealed class Features : IDailyChallenge, IAwards
    {
        public event Action? UnwatchedCountChanged;
        public List<string> Opened { get; } = [];
        /// <summary>
        /// The starting value of 3 is stored without raising the event. Each later assignment
        /// raises it, even if the number stays the same.
        /// </summary>
        public int Unwatched { get; set { field = value; UnwatchedCountChanged?.Invoke(); } } = 3;

        public int GetTotalUnwatched() => Unwatched;
        public void OpenScreen(IWindowsManager manager) => Opened.Add("awards");
        public void OpenCalendar() => Opened.Add("calendar");
    }

    /// <summary>
    /// The watcher exists only after Initialize, so EndEvent must not be called before the menu has
    /// set the banner up. A repeated set-up replaces the watcher.
    /// </summary>
    private sealed class EventBanner : Component, ILiveOpsBanner
    {
        private Watcher _watcher = null!;

        public int Popups { get; private set; }
        public bool IsBannerActive => true;
        public IStartScreenPopupProvider StartScreenPopupProvider => _watcher;

        public void EndEvent() => _watcher.End();
        public void Initialize(IBannerAnimation? animation) => _watcher = new(this);
        public void Show() { }
        public void Hide() { }
        public void Subscribe() { }
        public void Unsubscribe() { }

        private sealed class Watcher(EventBanner banner) : IStartScreenPopupProvider
        {
            private bool _hasEnded;

            public Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }
            public bool IsNeedToShowPopup() => _hasEnded;
            public void ShowPopup(Action? onClose) => banner.Popups++;

            public void End()
            {
                // Set before the request, so that the menu gets a yes if it asks IsNeedToShowPopup
                // while handling it.
                _hasEnded = true;
                RequestToShowPopup?.Invoke(this);
            }
        }
    }
}
