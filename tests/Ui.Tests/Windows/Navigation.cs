/*
 * Drives the window manager through opens, back presses and a destroyed view, and compares the
 * callbacks with the expected order. xUnit creates an instance of the class for each test, so
 * every test has its own run and begins with an empty log. A test acts, lets 0.6 seconds pass with
 * Settle, and then calls Expect, which compares the whole log and empties it. An Expect therefore
 * covers just what happened since the log was last emptied.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

/// <summary>Who is told what, and in which order, when windows come and go.</summary>
public sealed class Navigation : IDisposable
{
    private readonly TestRun _run = TestRun.Start<Stage>();
    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_plain_window_lets_the_old_one_go_before_it_comes()
    {
        Open<A>();
        Expect("A shown", "A on");
        Open<B>();
        Expect("A off", "A hidden", "A closed", "B shown", "B on");
        _run.Back();
        Settle();
        Expect("B off", "B hidden", "B closed", "A shown", "A on");
    }

    [Fact]
    public void A_popup_leaves_the_window_below_visible_and_silent_until_it_has_gone()
    {
        Open<A>();
        Stage.Manager.Open<PopupWindow>(isPopup: true);
        Assert.True(_run.Shown<PlainView>());
        _run.Back();        // still on its way: ignored
        Settle();
        Expect("A shown", "A on", "A off", "A hidden", "Popup shown", "Popup on");

        _run.Back();
        // Checked before Settle, because the lower window is shown as soon as the popup starts to
        // leave, but gets input after the popup has closed.
        Expect("A shown", "Popup off");
        Settle();
        Expect("Popup hidden", "Popup closed", "A on");
    }

    [Fact]
    public void A_transition_shows_both_and_gives_input_when_it_has_ended()
    {
        Open<A>();
        Stage.Log.Clear();
        Stage.Manager.Open<B>(new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.FromRightToLeft));
        _run.Frames(3);
        Expect("A off", "B shown");
        Assert.True(_run.Shown<PlainView>() && _run.Shown<SheetView>());
        Settle();
        Expect("A hidden", "A closed", "B on");
        Assert.Equal(default, _run.Find<Box>("Windows/SheetView").Offset);
    }

    [Fact]
    public void Going_back_several_windows_closes_those_between_at_once()
    {
        Open<A>();
        Open<B>();
        Open<C>();
        Open<Once>();
        Stage.Log.Clear();
        // Takes Once and C off the stack of A, B, C and Once. A and B remain, which is the 2 in
        // the error that Back(5) causes.
        Stage.Manager.Back(2);
        Settle();
        Expect("C hidden", "C closed", "Once off", "Once hidden", "Once closed", "Once unloaded", "B shown", "B on");
        Assert.Null(Stage.Manager.Back(5));
        _run.Expect("[NavigationStack] Pop with count error : count in list : 2, count : 5");
        Settle();
        Assert.Null(Stage.Manager.BackToSelectWindow<C>());
        _run.Expect("No window in navigation stack");
        Settle();
    }

    [Fact]
    public void A_window_that_is_on_top_stays_as_it_is()
    {
        Stage.Manager.Open<B, int>(1);
        Settle();
        Stage.Log.Clear();
        // The value is still 1: the window that is already on top is returned without being given
        // the 2.
        Assert.Equal(1, ((B)Stage.Manager.Open<B, int>(2)!).Value);
        Stage.Manager.Open<B>(isPopup: true);
        Stage.Manager.Open<B>(new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.DownToUp));
        Settle();
        Expect();
        Assert.Throws<InvalidOperationException>(() => Stage.Manager.Open<A, int>(1));
        Assert.Same(Stage.Manager.GetTop(), Stage.Manager.GetController<B>());
    }

    [Fact]
    public void The_back_key_does_what_the_window_says_until_the_next_change()
    {
        Open<A>();
        Open<B>();
        var asked = 0;
        Stage.Manager.OnEscape = () => asked++;
        _run.Back();
        _run.Back();
        Assert.Equal(2, asked);
        Open<C>();
        _run.Back();
        Settle();
        // The third press goes from C back to B and is not counted, because opening C dropped the
        // OnEscape action.
        Assert.Equal((2, "B"), (asked, Stage.Manager.GetTop()?.ScreenId));
    }

    [Fact]
    public void A_window_unloaded_while_it_moves_frees_the_navigation()
    {
        Open<A>();
        var popup = Stage.Manager.Open<PopupWindow>(isPopup: true)!;
        _run.Frames(2);
        popup.GetView()!.Destroy();
        Settle();
        _run.Back();
        Settle();
        Assert.Equal("A", Stage.Manager.GetTop()?.ScreenId);
        Assert.True(Stage.Manager.GetTop()!.IsSubscribed);
    }

    private void Open<T>() where T : class, IWindowController
    {
        Stage.Manager.Open<T>();
        Settle();
    }

    private void Settle() => _run.Seconds(0.6);

    /// <summary>
    /// Without arguments this asserts that nothing was logged.
    /// </summary>
    private static void Expect(params string[] lines)
    {
        Assert.Equal(lines, Stage.Log);
        Stage.Log.Clear();
    }
}
