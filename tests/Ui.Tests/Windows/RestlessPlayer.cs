/*
 * Plays random actions on the windows at random moments and checks the outcome after things have
 * calmed down. Act performs one action and returns its name; the names of a round form the story
 * in the failure messages. The manager and its stack are kept from round to round, so a state left
 * behind by one round carries over into the next. The seed fixes the sequence of choices.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

public sealed class RestlessPlayer
{
    /// <summary>Whatever is done in whatever moment, in the end one window is on top, alone has input, and the back key works.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Nothing_done_quickly_leaves_a_window_half_shown(int seed)
    {
        using var run = TestRun.Start<Stage>(DeviceProfile.Tablet);
        var random = new Random(seed);
        var manager = Stage.Manager;
        manager.Open<A>();
        run.Seconds(1);
        for (var round = 0; round < 1500; round++)
        {
            List<string> done = [];
            // The upper bounds are exclusive: a round has 1 to 7 steps, with 0 to 11 frames after
            // each. With 0 frames, two actions fall into the same frame.
            for (var steps = random.Next(1, 8); steps > 0; steps--)
            {
                done.Add(Act(run, manager, random));
                run.Frames(random.Next(0, 12));
            }
            run.Seconds(1.5);

            var top = manager.GetTop();
            if (top is null)        // the last window was closed: what follows is a new beginning
            {
                manager.Open<A>();
                run.Seconds(1);
                continue;
            }
            var story = string.Join(", ", done);
            IWindowController[] all = [manager.GetController<A>()!, manager.GetController<B>()!, manager.GetController<C>()!, manager.GetController<PopupWindow>()!];
            Assert.True(top.IsShown && top.IsSubscribed, $"{top.ScreenId} is shown: {top.IsShown}, has input: {top.IsSubscribed}, after {story}");
            Assert.All(all, window => Assert.True(window == top || !window.IsSubscribed, $"{window.ScreenId} has input below {top.ScreenId} after {story}"));
            // The pattern "null or { Opacity: 1 }" applies to the group alone. The view must be
            // active, and if it has a group, this must be fully opaque.
            Assert.True(top.GetView()!.ActiveInTree && top.GetView()!.Get<Group>() is null or { Opacity: 1 }, $"{top.ScreenId} does not show after {story}");
            run.Tap(top.GetView()!);        // fails if another window lies above it
        }
    }

    private static string Act(TestRun run, WindowsManager manager, Random random)
    {
        var forward = new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.FromRightToLeft);
        var back = new ModalWindowTransition(KivoTransitionType.Back, ModalOpenType.New);
        // Next(12) gives 0 to 11, so the default case, Escape, is twice as likely as any other.
        switch (random.Next(12))
        {
            case 0: manager.Open<A>(); return "open A";
            case 1: manager.Open<B>(forward); return "slide to B";
            case 2: manager.Open<B, int>(3, forward); return "slide to B with 3";
            case 3: manager.Open<C>(isPopup: true); return "C as popup";
            case 4: manager.Open<PopupWindow>(isPopup: true); return "popup";
            case 5: manager.Open<PopupWindow>(forward, isPopup: true); return "slide to popup";
            case 6: run.Turn(); return "turn";
            case 7: manager.Back(back); return "slide back";
            // Going back to a window that is on top or not in the stack logs an error, hence the
            // condition. The story says "back to B" even if the step was skipped.
            case 8: if (manager.IsOpened<B>() && manager.GetTop() is not B) manager.BackToSelectWindow<B>(random.Next(2) == 0 ? back : null); return "back to B";
            case 9: manager.Close<PopupWindow>(); return "close popup";
            default: run.Back(); return "Escape";
        }
    }
}
