/*
 * Exercises the window manager behind `Stage` on a simulated tablet: which window is on top, which
 * one has input, and which views are visible after windows open, close, rotate or fail. Each test
 * opens windows through `Open`, which also lets half a second pass, then presses Back, rotates or
 * changes the language and checks `Stage.Manager`, `Stage.Log` or the boxes in the tree. `Clumsy`
 * is a window that throws at a chosen moment. Its `FailsWhen` is static, so a test must set it
 * before it opens that window.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

public sealed class WindowsManagerTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each case gets its own run,
    /// which `Dispose` ends.
    /// </summary>
    private readonly TestRun _run = TestRun.Start<Stage>(DeviceProfile.Tablet);

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Windows_are_mirrored_in_right_to_left_languages()
    {
        Open<Page>();
        Open<PopupWindow>(isPopup: true);
        var popup = _run.Find<Box>("PopupWindow");
        var page = _run.Find<Box>("PlainView");
        Stage.Language.SetLanguage("ar");
        // A scale of -1 on the X axis mirrors a window. Both windows are open here, so both must
        // turn.
        Assert.Equal((new Vector2(-1, 1), new Vector2(-1, 1)), (page.Scale, popup.Scale));

        Open<Sheet>(); // hides the popup
        Stage.Language.SetLanguage("en");
        // The hidden popup keeps its old scale while the language changes. It takes the new
        // direction when Back shows it again, which the last assertion checks without letting time
        // pass.
        Assert.Equal((Vector2.One, new Vector2(-1, 1)), (_run.Find<Box>("SheetView").Scale, popup.Scale));
        _run.Back();
        Assert.Equal(Vector2.One, popup.Scale);
    }

    [Fact]
    public void A_window_changes_multi_touch_only_while_it_has_input()
    {
        Open<Page>();
        Assert.True(_run.World.Input.MultiTouch);
        Open<Sheet>();
        Assert.False(_run.World.Input.MultiTouch);
        Open<PopupWindow>(isPopup: true);
        Assert.True(_run.World.Input.MultiTouch);
        // The value was true with the popup on top. Changing it here shows that the windows put
        // back the value they found, and not a fixed true.
        _run.World.Input.MultiTouch = false;
        _run.Back();
        // This press follows the previous one without any time between them, while the third one
        // comes after a pause.
        _run.Back();
        _run.Seconds(0.5);
        _run.Back();
        _run.Seconds(0.5);
        Assert.False(_run.World.Input.MultiTouch); // restored to the value that was set above
    }

    [Fact]
    public void Rotating_the_device_shows_the_view_for_the_new_orientation()
    {
        Open<Page>();
        // The next assertion compares the whole log, so entries from opening the page must not be
        // in it.
        Stage.Log.Clear();
        var upright = Stage.Manager.GetTop()!.GetView();
        _run.Rotate();
        // The order matters: the old view loses input before it is hidden, and the new one gets
        // input only after it is shown.
        Assert.Equal(["Page turned", "Page off", "Page hidden", "Page shown", "Page on"], Stage.Log);
        var wide = Stage.Manager.GetTop()!.GetView()!;
        Assert.NotSame(upright, wide);

        Open<PopupWindow>(isPopup: true);
        _run.Rotate();
        // The second rotation returns to the first orientation. The page must reuse its earlier
        // view, but stay below the popup and without input.
        Assert.Same(upright, Stage.Manager.GetController<Page>()!.GetView());
        Assert.False(Stage.Manager.GetController<Page>()!.IsSubscribed);
        Assert.True(upright!.Index < Stage.Manager.GetTop()!.GetView()!.Index);

        _run.Back();
        Open<Sheet>();
        _run.Rotate(); // rotates the tablet while the page is hidden
        _run.Back();
        _run.Seconds(0.5);
        // This was the third rotation: wide, upright, wide. The page was hidden at the time, so it
        // must show the right view when it returns.
        Assert.Same(wide, Stage.Manager.GetTop()!.GetView());
        Assert.True(Stage.Manager.GetTop()!.IsSubscribed && wide.ActiveInTree && !upright.ActiveInTree);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Closing_a_window_that_is_not_on_top_leaves_Escape_to_the_top_window(bool isOpen)
    {
        if (isOpen)
            Open<Sheet>();
        Open<Page>();
        var presses = 0;
        Stage.Manager.OnEscape = () => presses++;
        // `Close` reports whether the window was open. In both cases the page is then the only
        // window, so the next Back reaches `OnEscape` once and closes nothing.
        Assert.Equal(isOpen, Stage.Manager.Close<Sheet>());
        _run.Back();
        Assert.True(Stage.Manager.GetTop() is Page { IsSubscribed: true });
        Assert.Equal(1, presses);
    }

    [Fact]
    public void Escape_never_closes_the_only_window()
    {
        Open<Page>();
        Open<PopupWindow>(isPopup: true);
        // The first press closes the popup. The other two find only the page, which must stay open
        // with its input.
        for (var presses = 0; presses < 3; presses++)
        {
            _run.Back();
            _run.Seconds(0.5);
        }
        Assert.True(Stage.Manager.GetTop() is Page { IsSubscribed: true });
        Assert.True(_run.Shown<PlainView>());
    }

    /// <summary>
    /// The window with the exception must also close completely, and have no input while another window covers it.
    /// </summary>
    [Theory]
    [InlineData("on")]
    [InlineData("off")]
    [InlineData("hidden")]
    [InlineData("closed")]
    public void An_exception_in_a_window_does_not_block_the_others(string moment)
    {
        // No method of `Clumsy` fails at "closed", so this handler throws instead. It does so for
        // each window that closes, including the popup.
        Stage.Manager.WindowClosed += window =>
        {
            if (moment == "closed")
                throw new InvalidOperationException("Clumsy closed");
        };
        Open<Page>();
        Clumsy.FailsWhen = moment;
        _run.ExpectError($"Clumsy {moment}");
        Open<Clumsy>();
        Open<PopupWindow>(isPopup: true);
        _run.Back();
        _run.Seconds(0.5);
        // Back has closed the popup, so input returns to `Clumsy`, even in the case where
        // `OnSubscribe` throws.
        Assert.True(Stage.Manager.GetTop() is Clumsy { IsSubscribed: true });
        _run.Back();
        _run.Seconds(0.5);
        Assert.True(Stage.Manager.GetTop() is Page { IsSubscribed: true });
        Assert.False(Stage.Manager.GetController<Clumsy>()!.IsSubscribed || _run.Shown<HastyView>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_window_that_cannot_be_shown_closes_again(bool isPopup)
    {
        Open<Page>();
        Clumsy.FailsWhen = "shown";
        _run.ExpectError("Clumsy shown");
        Stage.Log.Clear();
        Open<Clumsy>(isPopup);
        // The page must have its input back without a press of Back, because the failed window
        // closes by itself.
        Assert.True(Stage.Manager.GetTop() is Page { IsSubscribed: true });
        Assert.False(Stage.Manager.IsOpened<Clumsy>() || _run.Shown<HastyView>());
        Assert.Contains("clumsy closed", Stage.Log);
    }

    [Fact]
    public void Windows_close_with_their_catalogue_and_can_open_when_it_is_added_again()
    {
        Open<Page>();
        Open<Sheet>();
        Open<PopupWindow>(isPopup: true);
        Stage.Manager.RemoveSceneSettings(Stage.Feature);
        Assert.False(Stage.Manager.IsOpened<Sheet>());
        Assert.True(_run.Shown<PlainView>()); // visible below the popup, because the sheet between them has closed
        // The caller gets an exception, and an error about the missing prefab is expected as well.
        Assert.ThrowsAny<Exception>(() => Stage.Manager.Open<Sheet>());
        _run.ExpectError("[KivoUI] No prefab of type: SheetView for orientation: Portrait");
        _run.Back();
        _run.Seconds(0.5);
        Assert.True(Stage.Manager.GetTop() is Page { IsSubscribed: true });
        Stage.Manager.AddUiSceneSettings(Stage.Feature);
        Open<Sheet>();
        Assert.True(Stage.Manager.GetTop() is Sheet { IsSubscribed: true });
    }

    /// <summary>
    /// Opens a window and lets half a second pass, so that the next step does not start in the same
    /// moment.
    /// </summary>
    private void Open<T>(bool isPopup = false)
        where T : class, IWindowController
    {
        Stage.Manager.Open<T>(isPopup);
        _run.Seconds(0.5);
    }

    private sealed class Clumsy : AbstractWindowController<HastyView>
    {
        /// <summary>
        /// Static because the manager is given only the type of the window, so a test has no
        /// instance to configure before opening it.
        /// </summary>
        public static string FailsWhen { get; set; } = "";
        public override string ScreenId => "clumsy";

        protected override void OnSubscribe() => Fail("on");

        protected override void OnUnsubscribe() => Fail("off");

        protected override void AfterShow() => Fail("shown");

        protected override void AfterHide() => Fail("hidden");

        /// <summary>
        /// Throws only at the chosen moment. With "off", for example, `OnSubscribe` and `AfterShow`
        /// pass, and `OnUnsubscribe` throws "Clumsy off", the text that the test expects.
        /// </summary>
        private static void Fail(string moment)
        {
            if (FailsWhen == moment)
                throw new InvalidOperationException($"Clumsy {moment}");
        }
    }
}
