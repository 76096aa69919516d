/*
 * Checks the window stack from the outside: a test taps buttons, presses the back key or calls the
 * manager, and then compares the logged callbacks and the window on top. The constructor opens
 * Page, so this window lies at the bottom of the stack in every test. Tap, Escape and Open wait
 * until the animations have ended, while direct calls on _run or Stage.Manager leave a test in the
 * middle of one. Expect empties the log after comparing it, so the order of the calls to it
 * matters.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

/// <summary>
/// Tests which callbacks windows get, and in which order, when taps and the back key open and close them.
/// </summary>
public sealed class NavigationStackTests : IDisposable
{
    /// <summary>
    /// Has to be started before the constructor body runs, which a field initializer ensures,
    /// because Stage.Manager and Stage.Log read from the current world.
    /// </summary>
    private readonly TestRun _run = TestRun.Start<Stage>();

    /// <summary>
    /// There is no waiting here: without a transition, Page is shown and has input by the time Open
    /// returns.
    /// </summary>
    public NavigationStackTests()
    {
        Stage.Manager.Open<Page>();
        Expect("Page shown", "Page on");
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Without_a_transition_the_old_window_is_hidden_before_the_new_one_is_shown()
    {
        Tap("PlainView/Content", "Slide");
        Tap("OneOffView/Content", "Page");
        Stage.Log.Clear();
        // The stack is now Page, Once, Page, Page. An Open without arguments adds the top window
        // once more, unlike the calls with a value, a transition or isPopup in the test for the
        // top window below. That is why the first Escape leads from Page to Page and the second
        // one to Once.
        Tap("PlainView/Content", "Page"); // opens the same window again, so that it is hidden and shown
        Expect("Page off", "Page hidden", "Page closed", "Page shown", "Page on");
        Escape();
        Expect("Page off", "Page hidden", "Page closed", "Page shown", "Page on");
        Escape();
        Expect("Page off", "Page hidden", "Page closed", "Once shown", "Once on");
    }

    [Theory]
    [InlineData(typeof(Sheet))]
    public void A_window_opens_by_a_type_that_is_known_only_at_run_time(Type type)
    {
        Assert.IsType(type, Stage.Manager.Open(type));
        Settle();
        Expect("Page off", "Page hidden", "Page closed", "Sheet shown", "Sheet on");
        // The type of a view is refused, since Open needs the type of a window controller. The
        // window on top is not affected.
        Assert.Throws<ArgumentException>(() => Stage.Manager.Open(Stage.Manager.GetTop()!.ViewType));
        Assert.IsType(type, Stage.Manager.GetTop());
    }

    [Fact]
    public void The_window_below_a_popup_stays_visible_but_has_no_input()
    {
        // Taps through _run and not through the Tap helper, which would wait until the popup has
        // appeared and so miss the moment in which the back key is ignored.
        _run.Tap("PlainView/Content/Buttons/Popup");
        _run.Back(); // ignored, because the popup is still appearing
        Assert.True(_run.Shown<PlainView>());
        Settle();
        // "Page hidden" is logged although the view can still be seen. With a popup, AfterHide
        // tells that the window is covered, not that its view has gone.
        Expect("Page off", "Page hidden", "Popup shown", "Popup on");

        _run.Back();
        Expect("Page shown", "Popup off");
        Settle();
        Expect("Popup hidden", "Popup closed", "Page on");
    }

    [Fact]
    public void A_transition_shows_both_windows_and_gives_input_at_its_end()
    {
        _run.Tap("PlainView/Content/Buttons/Slide");
        _run.Frames(3);
        Expect("Page off", "Once shown");
        Assert.True(_run.Shown<PlainView>() && _run.Shown<OneOffView>());
        _run.Back(); // ignored during the transition
        Settle();
        Expect("Page hidden", "Page closed", "Once on");

        _run.Tap("OneOffView/Content/Buttons/Slide back");
        // Compared without a Settle, so these two entries come at the start of the slide. The old
        // window loses its input before the other one is shown.
        Expect("Once off", "Page shown");
        Settle();
        Expect("Once hidden", "Once closed", "Once unloaded", "Page on");
    }

    [Fact]
    public void A_one_off_window_is_created_again_when_it_returns()
    {
        Tap("PlainView/Content", "Slide");
        var first = Stage.Manager.GetTop();
        Tap("OneOffView/Content", "Page");
        Assert.False(Stage.Manager.IsOpened<Once>()); // the window is unloaded, but keeps its place in the stack
        Escape();
        Assert.IsType<Once>(Stage.Manager.GetTop());
        // The stack remembers the kind of window, not the object: the first instance was unloaded
        // when Page replaced it.
        Assert.NotSame(first, Stage.Manager.GetTop());
    }

    /// <summary>
    /// The stack is Page, Sheet, SecondSheet, Popup. Going back by 2 removes Popup and SecondSheet
    /// and ends at Sheet. A count of 4 equals the number of entries and still ends at Page, the
    /// lowest window; a count above the number of entries is an error, as the next test shows. In
    /// the log the windows in between come first, from the top down, then the one that was on top.
    /// </summary>
    [Theory]
    [InlineData(
        2,
        "SecondSheet hidden, SecondSheet closed, Popup off, Popup hidden, Popup closed, Sheet shown, Sheet on"
    )]
    [InlineData(
        4,
        "SecondSheet hidden, SecondSheet closed, Sheet hidden, Sheet closed, Popup off, Popup hidden, Popup closed, Page shown, Page on"
    )]
    public void Going_back_several_windows_closes_those_between_at_once(int count, string story)
    {
        Open<Sheet>();
        Open<SecondSheet>();
        Open<PopupWindow>();
        Stage.Log.Clear();
        Stage.Manager.Back(count);
        Settle();
        Expect(story.Split(", "));
    }

    [Fact]
    public void Going_back_to_a_window_closes_everything_above_it()
    {
        Open<Sheet>();
        Open<SecondSheet>();
        Stage.Log.Clear();
        // Three windows are on the stack, so 4 is one too many. Both failing calls return null and
        // leave the stack as it is, or the later return to Page would log something else.
        Assert.Null(Stage.Manager.Back(4));
        _run.ExpectError("[NavigationStack] Pop with count error : count in list : 3, count : 4");
        Assert.Null(Stage.Manager.BackToSelectWindow<Once>());
        _run.ExpectError("No window in navigation stack");
        Assert.IsType<Page>(Stage.Manager.BackToSelectWindow<Page>());
        Settle();
        Expect(
            "Sheet hidden",
            "Sheet closed",
            "SecondSheet off",
            "SecondSheet hidden",
            "SecondSheet closed",
            "Page shown",
            "Page on"
        );

        // Page is already on top, so it is returned together with an error, and the transition is
        // not played: the log stays empty.
        Assert.IsType<Page>(Stage.Manager.BackToSelectWindow<Page>(Slide));
        _run.ExpectError("Attempt to return to the top window");
        Settle();
        Expect();
    }

    [Fact]
    public void Closing_a_window_below_leaves_the_one_on_top_alone()
    {
        Open<Sheet>();
        Open<SecondSheet>();
        Stage.Log.Clear();
        Assert.True(Stage.Manager.Close<Sheet>());
        Assert.False(Stage.Manager.Close<Sheet>());
        Expect("Sheet hidden", "Sheet closed");
        // Sheet has left the stack, which is now Page, SecondSheet, Popup. Closing the popup
        // brings SecondSheet back, and the last Escape leads from there straight to Page.
        Open<PopupWindow>();
        Assert.True(Stage.Manager.Close<PopupWindow>());
        Assert.False(Stage.Manager.Close<SecondSheet>()); // the sheet is still appearing again, and cannot close yet
        Settle();
        Escape();
        Assert.IsType<Page>(Stage.Manager.GetTop());
    }

    [Fact]
    public void Closing_without_opening_the_previous_window_leaves_none_on_top()
    {
        Open<Sheet>();
        // The result is false although the sheet does close, so it does not tell whether a window
        // was closed.
        Assert.False(Stage.Manager.CloseTopmost(withOpenPrevious: false));
        Settle();
        Assert.Null(Stage.Manager.GetTop());
        Assert.False(Stage.Manager.CloseTopmost());
        Escape();
        // Page keeps its place in the stack without being on top. A sheet opened now lies above
        // it, and Escape returns to Page as usual.
        Assert.True(Stage.Manager.IsOpened<Page>());
        Open<Sheet>();
        Escape();
        Assert.True(Stage.Manager.GetTop() is Page { IsSubscribed: true });
    }

    [Fact]
    public void Closing_all_windows_reports_each_one_once()
    {
        Open<Sheet>();
        Open<Page>();
        Stage.Manager.Open<SecondSheet>(Slide); // still in its transition when all windows are closed
        Stage.Log.Clear();
        Stage.Manager.CloseAll();
        Settle();
        // Page was opened twice but is reported once. No window logs "off": SecondSheet had no
        // input yet, and the others lost theirs before the log was cleared.
        Expect(
            "SecondSheet hidden",
            "SecondSheet closed",
            "Page hidden",
            "Page closed",
            "Sheet hidden",
            "Sheet closed"
        );
        Open<Page>();
        Assert.True(Stage.Manager.GetTop()!.IsSubscribed);
    }

    [Fact]
    public void Opening_the_top_window_again_changes_nothing()
    {
        Stage.Manager.Open<Sheet, int>(1);
        Settle();
        Stage.Log.Clear();
        // The second call returns the open sheet and does not pass on the 2, so Value keeps the 1
        // from the first call.
        Assert.Equal(1, ((Sheet)Stage.Manager.Open<Sheet, int>(2)!).Value);
        Stage.Manager.Open<Sheet>(isPopup: true);
        Stage.Manager.Open<Sheet>(Slide);
        Settle();
        Expect();
        // Page does not implement IOpen<int> and cannot take a value. The exception comes before
        // anything changes, so the sheet stays on top.
        Assert.Throws<InvalidOperationException>(() => Stage.Manager.Open<Page, int>(1));
        Assert.IsType<Sheet>(Stage.Manager.GetTop());
    }

    [Fact]
    public void The_back_key_calls_the_windows_own_action_until_another_window_opens()
    {
        Open<Sheet>();
        var asked = 0;
        // While this action is set, the back key runs it instead of closing the sheet. Opening
        // SecondSheet removes it, so the Escape after that goes back and the count stays at 2.
        Stage.Manager.OnEscape = () => asked++;
        Assert.True(Stage.Manager.IsOpened<Sheet>());
        _run.Back();
        _run.Back();
        Assert.Equal(2, asked);
        Open<SecondSheet>();
        Escape();
        Assert.Equal(2, asked);
        Assert.IsType<Sheet>(Stage.Manager.GetTop());
    }

    /// <summary>For example, a fast response may close a loading screen that is still appearing.</summary>
    [Theory]
    [InlineData("Close", true)]
    [InlineData("Back", true)]
    [InlineData("CloseTopmost", false)]
    [InlineData("Close below another", true)]
    public void A_window_that_is_closed_while_appearing_closes_after_its_animation(string how, bool isPopup)
    {
        List<string> opened = [];
        Stage.Manager.Open<PopupWindow>(isPopup);
        _run.Frames(3);
        // Added after the popup was opened, so that the list holds the windows that come up from
        // here on. Just one is expected: the window that replaces the popup.
        Stage.Manager.OpenWindow += window => opened.Add(window.ScreenId);
        // The requests differ in what they return while the popup is still appearing: Back gives
        // null, but Close gives true, although the popup closes later.
        if (how == "Back")
            Assert.Null(Stage.Manager.Back());
        else if (how == "CloseTopmost")
            Stage.Manager.CloseTopmost();
        else
            Assert.True(Stage.Manager.Close<PopupWindow>());
        // The popup is waiting to close when the sheet opens above it. It has to vanish from below
        // the sheet, so that Escape then finds Page.
        if (how == "Close below another")
            Stage.Manager.Open<Sheet>(isPopup: true);
        _run.Seconds(1);
        Assert.False(Stage.Manager.IsOpened<PopupWindow>());
        Assert.False(_run.Shown<PopupWindow>());
        Assert.True(Stage.Manager.GetTop()!.IsSubscribed);
        Assert.Equal([how == "Close below another" ? "Sheet" : "Page"], opened);
        if (how == "Close below another")
            Escape();
        Assert.True(Stage.Manager.GetTop() is Page { IsSubscribed: true });
    }

    /// <summary>A listener opens the window again as soon as it is reported as closed.</summary>
    [Theory]
    [InlineData(typeof(PopupWindow))]
    [InlineData(typeof(Sheet))]
    [InlineData(typeof(Once))]
    public void A_window_that_is_opened_again_while_closing_is_visible(Type type)
    {
        // Covers leaving by going back and by opening another window, with and without a
        // transition. With the four popup combinations below, this makes 16 passes for a type, all
        // in the same run.
        Action[] ways =
        [
            () => Stage.Manager.Back(),
            () => Stage.Manager.Back(new KivoTransition(KivoTransitionType.Back, KivoTransitionDirection.UpToDown)),
            () => Stage.Manager.Open<SecondSheet>(),
            () => Stage.Manager.Open<SecondSheet>(Slide),
        ];
        foreach (var leave in ways)
        {
            foreach (
                var (wasPopup, isPopup) in ((bool, bool)[])[(false, false), (true, false), (false, true), (true, true)]
            )
            {
                Stage.Manager.Open(type, wasPopup);
                Settle();
                // Added after the window has settled, so that the closing caused by leave() is the
                // one that triggers it.
                Stage.Manager.WindowClosed += Reopen;
                leave();
                _run.Seconds(1.5);
                var top = Stage.Manager.GetTop()!;
                Assert.IsType(type, top);
                Assert.True(top.IsShown && top.IsSubscribed);
                _run.Tap(top.GetView()!);
                // Does nothing if Reopen has already removed itself.
                Stage.Manager.WindowClosed -= Reopen;
                // Closes whatever the pass left above Page, because the next pass needs the same
                // starting point.
                Stage.Manager.BackToSelectWindow<Page>();
                Settle();
                Assert.True(Stage.Manager.GetTop() is Page { IsSubscribed: true });

                void Reopen(IWindowController window)
                {
                    if (!type.IsInstanceOfType(window))
                        return;
                    // Removed before the window is opened again. Otherwise a later closing of the
                    // window would open it once more.
                    Stage.Manager.WindowClosed -= Reopen;
                    Stage.Manager.Open(type, isPopup);
                }
            }
        }
    }

    /// <summary>
    /// Creates a new transition at each use, so no two calls share one.
    /// </summary>
    private static KivoTransition Slide => new(KivoTransitionType.Forward, KivoTransitionDirection.DownToUp);

    private void Tap(string window, string button)
    {
        _run.Tap($"{window}/Buttons/{button}");
        Settle();
    }

    private void Escape()
    {
        _run.Back();
        Settle();
    }

    private void Open<T>()
        where T : class, IWindowController
    {
        Stage.Manager.Open<T>();
        Settle();
    }

    /// <summary>
    /// Has to outlast the animations used in these tests, since "on" is logged when they end.
    /// </summary>
    private void Settle() => _run.Seconds(0.6);

    private static void Expect(params string[] lines)
    {
        Assert.Equal(lines, Stage.Log);
        Stage.Log.Clear();
    }
}
