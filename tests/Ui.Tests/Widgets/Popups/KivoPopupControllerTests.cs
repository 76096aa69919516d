/*
 * Tests message popups: their texts, buttons, back key, dimmed background and the change from one
 * message to the next. Messages are opened through the window manager with a KivoPopupData, and
 * _calls records which button actions ran. Successive messages share one controller and view, so
 * state left over from one could show up in the next. The waits let animations finish, except
 * where a test interrupts them on purpose.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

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

    /// <summary>
    /// Makes a button that notes its name and closes the top window, as a button's action has to
    /// close the popup itself.
    /// </summary>
    private KivoPopupButtonData Button(string name) => new($"common_{name}", () =>
        {
            _calls.Add(name);
            _manager.Back();
        });

    [Fact]
    public void A_popup_shows_its_texts_and_its_buttons_call_their_latest_actions()
    {
        var data = new KivoPopupData("offline_title", "offline_description", "offline", Button("ok"), Button("cancel"));
        // Replaces only the action after the data was created, so the button keeps its text but a
        // tap has to report "later".
        data.Button1Data.ButtonClick = Button("later").ButtonClick;
        var popup = _manager.Open<KivoPopupController, KivoPopupData>(data, isPopup: true)!;
        Assert.Equal("offline", popup.ScreenId);
        _run.Tap("Card/Button1");
        _run.Seconds(0.5);
        // The identifier belongs to the open message and is cleared when it closes.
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
        // The card loses exactly 60 units of height without its second button.
        Assert.Equal(high - 60, _run.Find<Box>("Frame/Card").Size.Y);
        // The only button has no action, so the popup itself must close here.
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
        // Opacity may come from the colour or the tint, so their product is what the player sees.
        var strength = back.Color.A * back.Tint.A;
        var view = _run.Find<KivoPopupView>("AlertPopup");
        // Each round interrupts hiding after 3 frames and showing after 5. A view that took the
        // half-faded strength for its full one would get a little paler each time.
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
                // Here the second message opens while the first is still open, and nothing closes
                // the first one explicitly.
                if (!afterClosing)
                    Open(second);
                else
                    _manager.Back();
            }));
        Open(first);
        _run.Seconds(0.7);
        // Subscribed only now, so that just the closing of the first message can open the second.
        if (afterClosing)
            _manager.WindowClosed += OpenSecond;
        _run.Tap("Frame/Card/Button1");
        _run.Seconds(1);
        Assert.True(_manager.GetTop() is KivoPopupController { ScreenId: "second", IsSubscribed: true });
        // The first message's closing and the second one's opening act on the same card, which
        // must not remain partly transparent.
        Assert.Equal(1, _run.Find<Group>("AlertPopup/Frame/Card").Opacity);
        _run.Tap("Frame/Card/Button1");
        _run.Seconds(0.7);
        // One tap leads back to the gallery, so the first message is not waiting underneath.
        Assert.True(_manager.GetTop() is GalleryWindow { IsSubscribed: true });

        void Open(KivoPopupData data) => _manager.Open<KivoPopupController, KivoPopupData>(data, isPopup: true);
        void OpenSecond(IWindowController window)
        {
            // Unsubscribes before opening, or closing the second message would open it again.
            _manager.WindowClosed -= OpenSecond;
            Open(second);
        }
    }
}
