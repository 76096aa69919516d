/*
 * Shows what the menu asks of a feature by plugging in small samples. Screen stands behind a
 * button or tab, Banner is a row in the sheet, and News is the popup that belongs to a banner. The
 * samples raise their events when a test changes them and record what the menu calls in return,
 * and the tests compare these records. WithFeatures puts the banners in place before the menu
 * appears, while screens are added to a menu that is already open.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Plugs sample features into the menu, which has no code for any special feature.</summary>
public sealed class MenuEntriesTests
{
    [Fact]
    public void Without_features_the_menu_hides_their_buttons()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        foreach (
            var entry in (string[])["Sheet/Event", "Sheet/Tournament", "Sheet/Daily", "Safe/Awards", "Safe/TabBar"]
        )
            Assert.False(run.Find<Box>(entry).Active, entry);
    }

    [Fact]
    public void Buttons_and_tabs_open_the_screens_of_features()
    {
        using var run = WithFeatures();
        // The two samples cover both ways to open: awards stays over the menu, while the calendar
        // closes the menu first.
        var (awards, calendar) = (new Screen { NewItemCount = 3 }, new Screen { Leaves = true });
        var screens = MatchPlayer.Service<MenuScreens>();
        screens.Add("awards", awards);
        screens.Add(nameof(TabBarButtonType.DailyChallenge), calendar);
        // The screens were added to an open menu, so it is left and shown again before its buttons
        // are checked.
        ComeBack(run);
        run.ComparePicture("menu-tabs-phone-short-en-light");
        Assert.Equal("3", run.Find<Label>("Awards/Face/Count/Disc/Text").Text);
        // The setter raises Changed, which must be enough to hide the number without opening the
        // menu again.
        awards.NewItemCount = 0;
        Assert.False(run.Find<Node>("Awards/Face/Count").Active);

        run.Tap("Safe/Awards");
        run.Tap("Tabs/Daily");
        run.Seconds(0.5);
        Assert.Equal((1, 1, false), (awards.Opened, calendar.Opened, run.Shown<MainMenuWindowView>()));
    }

    /// <summary>
    /// The menu's sheet adapts its height to the visible banners, and each banner is told how many others are above it.
    /// </summary>
    [Fact]
    public void A_banner_can_appear_and_disappear_in_the_open_menu()
    {
        using var run = WithFeatures("Event", "Tournament");
        var (first, second) = (run.Find<Banner>("Sheet/Event"), run.Find<Banner>("Sheet/Tournament"));
        // The lower banner comes first, so that it is seen once with nothing above it and once
        // with the other banner there.
        second.HasContent = true;
        // The old picture of the menu fades out, so that no banner seems to jump.
        Assert.True(run.Find<Afterimage>("MainMenu/Before").IsShown);
        var (sheet, before) = (run.Find<Box>("MainMenu/Sheet"), run.Find<Box>("MainMenu/Sheet").Size.Y);
        Assert.Equal((false, true, 0), (first.Node.Active, second.Node.Active, second.Above));
        first.HasContent = true;
        run.Frames(1);
        Assert.Equal((true, 1), (first.Node.Active, second.Above));
        // The height before was taken with one banner visible, so the sheet has to grow by 84 + 12
        // = 96 for the second.
        Assert.Equal(before + 84 + 12, sheet.Size.Y, 0.1f);
        first.IsOffered = false;
        run.Frames(1);
        // The height returns to its old value, and the banner has been through one full cycle of
        // calls in this order.
        Assert.Equal((before, "Show Subscribe Unsubscribe Hide"), (sheet.Size.Y, first.Calls));
    }

    [Fact]
    public void Popups_of_features_appear_one_at_a_time_and_not_below_a_window()
    {
        using var run = WithFeatures("Event", "Tournament");
        var (first, second) = (run.Find<Banner>("Sheet/Event").News, run.Find<Banner>("Sheet/Tournament").News);
        run.Tap("Safe/Settings");
        run.Seconds(1);
        // The second banner asks first, yet the first one is served first after the return to the
        // menu. The order of the requests does not decide.
        second.Tell();
        first.Tell();
        Assert.Equal((0, 0), (first.Told, second.Told));
        run.Back();
        run.Seconds(1);
        Assert.Equal((1, 0), (first.Told, second.Told));
        // Closing runs the callback that the menu passed in, and this brings up the popup that is
        // still waiting.
        first.Close!();
        Assert.Equal((1, 1), (first.Told, second.Told));
        second.Close!();
        first.Tell();
        Assert.Equal((2, 1), (first.Told, second.Told));
    }

    [Fact]
    public void No_popup_appears_while_the_player_starts_a_new_game()
    {
        using var run = WithFeatures("Event");
        // Any started match will do here. It makes the menu ask for confirmation, which adds one
        // more change of windows to the test.
        new MatchPlayer(run).StartFrom("4k3/8/8/8/8/8/4P3/4K3 w - - 0 1");
        run.Back();
        run.Until(() => run.CanTap("Sheet/NewGame"));
        var news = run.Find<Banner>("Sheet/Event").News;
        run.Tap("Sheet/NewGame");
        run.Tap("ConfirmNewGame/Frame/Card/Confirm");
        // The condition also acts: it asks for the popup each time it is evaluated, so requests
        // fall into the whole change from one window to the next.
        run.Until(() =>
        {
            news.Tell();
            return run.CanTap("Panel/Cancel");
        });
        Assert.Equal(0, news.Told);
        run.Tap("Panel/Cancel");
        run.Seconds(1);
        // The many requests lead to a single popup, because they only set the same flag again.
        Assert.Equal(1, news.Told);
    }

    /// <summary>Starts the game with sample banners in these places of the menu's template.</summary>
    private static TestRun WithFeatures(params string[] places)
    {
        var run = MatchPlayer.Start();
        var template = run.World.Assets.Load<MainMenuWindowView>("app/main-menu");
        // Changes the loaded template instead of a finished menu, so this has to happen before the
        // wait for the menu.
        foreach (var place in places)
            template.Node.Find($"Sheet/{place}")!.Add<Banner>();
        run.Until(() => run.Scene == "Menu" && run.Shown<MainMenuWindowView>());
        run.Seconds(0.5);
        return run;
    }

    private static void ComeBack(TestRun run)
    {
        run.Tap("Safe/Settings");
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
    }

    private sealed class Screen : IMenuScreen
    {
        public event Action? Changed;
        public int Opened { get; private set; }
        public bool Leaves { get; init; }
        public bool IsOffered => true;
        public int NewItemCount
        {
            get;
            set
            {
                field = value;
                Changed?.Invoke();
            }
        }

        public void Open(IMenu menu)
        {
            // With Leaves set, the count rises only when the menu runs the callback. A count of 1
            // therefore proves that the menu has finished closing.
            if (Leaves)
                menu.CloseMenu(() => Opened++);
            else
                Opened++;
        }
    }

    /// <summary>
    /// Starts out offered but without content, so it stays hidden until a test sets HasContent. The
    /// starting value of IsOffered does not raise Changed, only later assignments do.
    /// </summary>
    private sealed class Banner : Component, IMenuEntry
    {
        private readonly List<string> _calls = [];

        public event Action? Changed;
        public bool IsOffered
        {
            get;
            set
            {
                field = value;
                Changed?.Invoke();
            }
        } = true;
        public bool HasContent
        {
            get;
            set
            {
                field = value;
                Changed?.Invoke();
            }
        }
        public int Above { get; private set; }
        public News News { get; } = new();
        public IStartScreenPopupProvider StartScreenPopupProvider => News;
        public string Calls => string.Join(' ', _calls);

        public void Show(IMenu menu) => _calls.Add(nameof(Show));

        public void Subscribe() => _calls.Add(nameof(Subscribe));

        public void Unsubscribe() => _calls.Add(nameof(Unsubscribe));

        public void Hide() => _calls.Add(nameof(Hide));

        public void SetBannersAbove(int above) => Above = above;
    }

    /// <summary>
    /// Remembers a request until it is shown, so that one made at a bad moment is not lost. The
    /// menu has to set RequestToShowPopup before Tell is called, or the call fails.
    /// </summary>
    private sealed class News : IStartScreenPopupProvider
    {
        private bool _hasNews;

        public Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }
        public int Told { get; private set; }
        public Action? Close { get; private set; }

        public void Tell()
        {
            _hasNews = true;
            RequestToShowPopup!(this);
        }

        public bool IsNeedToShowPopup() => _hasNews;

        public bool ShowPopup(Action? onClose)
        {
            // Cleared before the popup counts as shown, so the same news is not offered again
            // after closing.
            _hasNews = false;
            Close = onClose;
            Told++;
            return true;
        }
    }
}
