using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

/// <summary>Tests everything that opens above a screen: popups, pages, loading screens and toasts.</summary>
public sealed class KivoPopupControllerTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();
    private readonly WindowsManager _manager;
    private readonly List<string> _calls = [];

    public KivoPopupControllerTests()
    {
        _run.Seconds(0.5);
        _manager = _run.World.First<WindowsManager>()!;
    }

    public void Dispose() => _run.Dispose();

    private KivoPopupButtonData Button(string name) => new($"common_{name}", () =>
        {
            _calls.Add(name);
            _manager.Back();
        });

    [Fact]
    public void A_popup_shows_its_texts_and_its_buttons_call_their_latest_actions()
    {
        var data = new KivoPopupData("offline_title", "offline_description", "offline", Button("ok"), Button("cancel"));
        data.Button1Data.ButtonClick = Button("later").ButtonClick;
        var popup = _manager.Open<KivoPopupController, KivoPopupData>(data, isPopup: true)!;
        Assert.Equal("offline", popup.ScreenId);
        _run.Tap("Card/Button1");
        _run.Seconds(0.5);
        Assert.Equal("", popup.ScreenId);

        _manager.Open<KivoPopupController, KivoPopupData>(data, isPopup: true);
        _run.Seconds(0.5);
        Assert.Equal("No connection", _run.Find<Label>("Card/Title").Text);
        Assert.Equal("Cancel", _run.Find<Label>("Card/Button2/Face/Text").Text);
        _run.Back();
        _run.Seconds(0.5);
        Assert.Equal(["later", "ok"], _calls); // the back key still calls the button's first action
    }

    [Fact]
    public void A_popup_with_one_button_is_lower_and_without_an_action_the_back_key_closes_it()
    {
        _manager.Open<KivoPopupController, KivoPopupData>(
            new("offline_title", "offline_description", "two", Button("ok"), Button("cancel")),
            isPopup: true
        );
        _run.Seconds(0.5);
        var high = _run.Find<Box>("Frame/Card").Size.Y;
        _run.Tap("Card/Button2");
        _run.Seconds(0.5);
        _manager.Open<KivoPopupController, KivoPopupData>(
            new("offline_title", "offline_description", "one", new("common_ok", null)),
            isPopup: true
        );
        _run.Seconds(0.5);
        Assert.Equal(high - 60, _run.Find<Box>("Frame/Card").Size.Y);
        _run.Back();
        _run.Seconds(0.5);
        Assert.IsType<GalleryWindow>(_manager.GetTop());
    }

    [Fact]
    public void The_screen_behind_a_popup_is_dimmed_correctly_after_interrupted_animations()
    {
        _run.Find<GalleryWindow>("Gallery").OpenPopup();
        _run.Seconds(0.5);
        var back = _run.Find<Image>("AlertPopup/Back");
        var strength = back.Color.A * back.Tint.A;
        var view = _run.Find<KivoPopupView>("AlertPopup");
        for (var i = 0; i < 10; i++)
        {
            view.Hide(playAnimation: true);
            _run.Frames(3);
            view.Show(playAnimation: true);
            _run.Frames(5);
        }
        _run.Seconds(0.5);
        Assert.Equal(strength, back.Color.A * back.Tint.A);
        Assert.Equal(1, _run.Find<Group>("AlertPopup").Opacity);
    }

    /// <summary>
    /// Either the button opens the next message directly, or a listener does so after the first one has closed.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_button_of_one_message_can_open_the_next(bool afterClosing)
    {
        KivoPopupData second = new(
            "offline_title",
            "offline_description",
            "second",
            new("common_ok", () => _manager.Back())
        );
        KivoPopupData first = new("offline_title", "offline_description", "first", new("common_try_again", () =>
            {
                if (!afterClosing)
                    Open(second);
                else
                    _manager.Back();
            }));
        Open(first);
        _run.Seconds(0.7);
        if (afterClosing)
            _manager.WindowClosed += OpenSecond;
        _run.Tap("Frame/Card/Button1");
        _run.Seconds(1);
        Assert.True(_manager.GetTop() is KivoPopupController { ScreenId: "second", IsSubscribed: true });
        Assert.Equal(1, _run.Find<Group>("AlertPopup/Frame/Card").Opacity);
        _run.Tap("Frame/Card/Button1");
        _run.Seconds(0.7);
        Assert.True(_manager.GetTop() is GalleryWindow { IsSubscribed: true });

        void Open(KivoPopupData data) => _manager.Open<KivoPopupController, KivoPopupData>(data, isPopup: true);
        void OpenSecond(IWindowController window)
        {
            _manager.WindowClosed -= OpenSecond;
            Open(second);
        }
    }

    [Fact]
    public void A_loading_screen_reports_once_that_it_was_closed()
    {
        _manager.Open<LoadingScreen, Action?>(() => _calls.Add("closed"));
        _run.Tap("LoadingScreen/Content/Safe/Back");
        _run.Seconds(0.2);
        _manager.Open<LoadingScreen>();
        _run.Seconds(0.2);
        _run.Back();
        _manager.Open<LoadingScreen, Action?>(() => throw new InvalidOperationException("no such month"));
        _run.Seconds(0.2);
        _run.ExpectError("no such month");
        _manager.Back();
        _run.Seconds(0.2);
        Assert.Equal(["closed"], _calls);
        _manager.Open<LoadingScreen, Action?>(() => _calls.Add("answered at once"));
        _manager.Close<LoadingScreen>();
        _run.Seconds(0.7);
        Assert.Equal(["closed", "answered at once"], _calls);
        Assert.True(_manager.GetTop() is GalleryWindow { IsSubscribed: true });
    }

    [Fact]
    public void Pages_turn_by_button_drag_and_back_key_and_always_stop_at_a_whole_page()
    {
        _run.Tap("Banner/Button");
        var popup = _run.Find<SamplePages>("Pages");
        var row = _run.Find<Box>("Card/Pages/Row");
        _run.Tap("Card/Button");
        _run.Seconds(0.5);
        Assert.Equal(-327, row.Offset.X);
        _run.Drag("Card/Pages", new System.Numerics.Vector2(-80, 0));
        _run.Seconds(0.1);
        _run.Back(); // while the page is still moving
        _run.Seconds(0.5);
        Assert.Equal(-327, row.Offset.X);
        _run.Drag("Card/Pages", new System.Numerics.Vector2(80, 0));
        _run.Seconds(0.5);
        _run.Drag("Card/Pages", new System.Numerics.Vector2(80, 0)); // there is no page before the first one
        _run.Back();
        _run.Seconds(0.7);
        Assert.Equal(0, row.Offset.X);
        Assert.Equal(["1 to 2", "2 to 3", "3 to 2", "2 to 1"], popup.Steps);

        _run.Tap("Card/Button");
        _run.Tap("Card/Button");
        Assert.True(_run.Find<Node>("Card/Button/Face/Ok").Active);
        _run.Tap("Card/Button");
        _run.Seconds(0.5);
        Assert.IsType<GalleryWindow>(_manager.GetTop());
    }

    [Fact]
    public void Reused_pages_get_the_new_order_and_others_are_destroyed()
    {
        var page = new Asset<Node>(_run.World.Assets.Load<Node>("gallery/sample-page"));
        Show(1, 2, 3);
        var first = Pages();
        Show(3, 4, 1);
        Assert.Equal([first[2], first[0]], [Pages()[0], Pages()[2]]);
        Assert.False(first[1].Alive);
        Assert.Equal(2, _run.Find<Node>("Card/Dots").Children.Count(dot => dot.Active && dot.Name == "Dot"));
        Show(4);
        Assert.False(_run.Find<Node>("Card/Dots").Active);

        Node[] Pages() => [.. _run.Find<Node>("Card/Pages/Row").Children];
        void Show(params int[] ids)
        {
            _manager.Open<SamplePages, PagesSettings>(
                new()
                {
                    Pages = new()
                    {
                        Pages = [.. ids.Select(id => new SlidedPages.TutorialPage { Id = id, Page = page })],
                    },
                },
                isPopup: true
            );
            _run.Seconds(0.5);
            _manager.Back();
            _run.Seconds(0.5);
        }
    }

    [Fact]
    public void A_toast_grows_with_its_text_and_stays_if_it_is_shown_again_while_hiding()
    {
        _run.Tap("Header/Toast");
        _run.Seconds(0.5);
        var toast = _run.World.First<ToastController>()!;
        Assert.Equal(90, toast.Box.Size.Y);
        toast.OnLanguageChange(
            "You are offline",
            string.Join(' ', Enumerable.Repeat("Days you have loaded can still be played.", 5))
        );
        Assert.InRange(toast.Box.Size.Y, 120, 200);
        _run.Tap("Toasts/Toast/Close");
        _run.Frames(5);
        toast.OnInit(new("Something else", "", null, overrideColors: true));
        toast.PlayShow(() => toast.PlayHide(() => toast.PlayShow(null, animate: false), animate: true), animate: true);
        _run.Seconds(2);
        Assert.True(toast.Node.ActiveInTree);
        Assert.Equal((-8, 1), (toast.Box.Offset.Y, toast.Node.Get<Group>()!.Opacity));
        Assert.Equal(["toast there"], _run.Find<GalleryWindow>("Gallery").Events);
    }
}
