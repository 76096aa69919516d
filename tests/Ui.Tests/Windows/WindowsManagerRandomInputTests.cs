/*
 * Plays random taps, key presses and game events against the windows and checks after each round
 * that the window on top is usable. Act chooses a step and runs it through Do, which notes its
 * name in _done. After 1.5 seconds of rest, Check compares the windows with the rules, and a
 * failure is thrown again together with the steps and the callbacks of the round. World and stack
 * live on through all rounds of a seed, so a round starts from whatever the last one left open.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

/// <summary>
/// Simulates a player who taps anywhere, presses Escape and rotates the device without waiting. Meanwhile the game
/// opens and closes windows, removes those of an event, and sometimes destroys one directly.
/// </summary>
public sealed class WindowsManagerRandomInputTests
{
    private const int Rounds = 700;
    /// <summary>
    /// Exclusive, like MaxFrames: a round has 1 to 9 steps, each followed by 0 to 13 frames.
    /// </summary>
    private const int MaxSteps = 10;
    private const int MaxFrames = 14;
    private readonly List<string> _done = [];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Quick_random_input_never_leaves_a_window_half_shown_or_without_input(int seed)
    {
        using var run = TestRun.Start<Stage>(seed % 2 == 0 ? DeviceProfile.Phone : DeviceProfile.Tablet);
        var random = new Random(seed);
        var manager = Stage.Manager;
        for (var round = 0; round < Rounds; round++)
        {
            // Happens in the first round, and again after a round in which the last window was
            // closed.
            if (manager.GetTop() is null)
                manager.Open<Page>();
            _done.Clear();
            Stage.Log.Clear();
            for (var steps = random.Next(1, MaxSteps); steps > 0; steps--)
            {
                Act(run, manager, random);
                run.Frames(random.Next(0, MaxFrames));
            }
            run.Seconds(1.5);
            try
            {
                Check(run, manager);
            }
            catch (Exception problem)
            {
                throw new TestFailure(
                    $"{problem.Message}\nRound {round}: {string.Join(", ", _done)}\n{string.Join(", ", Stage.Log)}"
                );
            }
        }
    }

    private static void Check(TestRun run, WindowsManager manager)
    {
        // A step may have destroyed the view of the top window. The rules below need a living
        // view, so this state is resolved first, and the window on top is then read again.
        if (manager.GetTop() is { } gone && !gone.GetView()!.Alive)
        {
            run.Back(); // the window's content was destroyed, so the player can only press the back key
            run.Seconds(1.5);
            if (manager.GetTop() == gone)
                manager.CloseAll(); // the back key does not close the only window
        }
        if (manager.GetTop() is not { } top)
            return; // no window is open any more

        (IWindowController Window, bool IsOpen)[] others = [.. Others(manager).Where(other => other.Window != top)];
        Assert.True(top.IsShown, $"{top.ScreenId} is not shown");
        Assert.True(top.IsSubscribed, $"{top.ScreenId} has no input");
        // The input setting must follow the window on top, also after another window with a
        // different setting has closed.
        Assert.Equal(top.MultiTouch != KivoUiMultiTouch.Disabled, run.World.Input.MultiTouch);
        run.Tap(top.GetView()!); // fails if another window covers this one and receives the touch
        // Among shown windows, the one with the higher index lies above, so a window that is still
        // visible must have a lower index than the top one.
        Assert.All(others, other =>
            Assert.True(
                !other.Window.IsShown || other.Window.GetView()!.Index < top.GetView()!.Index,
                $"{other.Window.ScreenId} covers {top.ScreenId}"
            )
        );
        Assert.All(others, other =>
            Assert.True(other.IsOpen || !other.Window.IsShown, $"{other.Window.ScreenId} is closed and shows")
        );
        Assert.All(others, other =>
            Assert.False(other.Window.IsSubscribed, $"{other.Window.ScreenId} has input below {top.ScreenId}")
        );
        // A popup relies on a visible window beneath it. Once is missing from Others, so its view
        // is looked up separately.
        if (top is PopupWindow && others.Any(other => other.IsOpen))
            Assert.True(
                others.Any(other => other.Window.IsShown) || run.Shown<OneOffView>(),
                "The popup lies over nothing"
            );
        // Some windows have their content directly below the view, others inside a frame. Either
        // way a transition must leave it unmoved and at full size.
        var content = top.GetView()!.Find("Content") as Box ?? (Box)top.GetView()!.Find("Frame/Content")!;
        Assert.Equal((Vector2.Zero, Vector2.One), (content.Offset, content.Scale));
        // The darkening of a covered window is a group among the children of its content. It must
        // be fully transparent again when the window is on top.
        Assert.All(content.Children, child =>
            Assert.True(child.Get<Group>() is not { Opacity: > 0 }, $"{top.ScreenId} stays dark")
        );
        // For Arabic the view is mirrored by a negative horizontal scale, also if the language
        // changed while the window was closed or moving.
        Assert.Equal(Stage.Language.IsArabic() ? -1 : 1, top.GetView()!.Scale.X);
    }

    private static IEnumerable<(IWindowController Window, bool IsOpen)> Others(WindowsManager manager)
    {
        yield return (manager.GetController<Page>()!, manager.IsOpened<Page>());
        yield return (manager.GetController<Sheet>()!, manager.IsOpened<Sheet>());
        yield return (manager.GetController<SecondSheet>()!, manager.IsOpened<SecondSheet>());
        yield return (manager.GetController<Hasty>()!, manager.IsOpened<Hasty>());
        yield return (manager.GetController<PopupWindow>()!, manager.IsOpened<PopupWindow>());
    }

    private void Act(TestRun run, WindowsManager manager, Random random)
    {
        // Of 25 equally likely numbers, 12 lead to a tap (48 percent), 3 to Escape (12 percent)
        // and 2 to a turn (8 percent). Each game event has one number (4 percent).
        switch (random.Next(25))
        {
            case < 12:
                Tap(run, random);
                break;
            case < 15:
                Do("Escape", run.Back);
                break;
            case < 17:
                Do("turn", run.Rotate);
                break;
            case 17:
                Do("the game opens a popup", () => manager.Open<PopupWindow>(isPopup: true));
                break;
            case 18:
                Do("the game opens a page", () => manager.Open<Page>());
                break;
            case 19:
                Do("the game closes the popup", () => manager.Close<PopupWindow>());
                break;
            case 20:
                Do("the game closes the sheet", () => manager.Close<Sheet>());
                break;
            case 21:
                Do("two back", () =>
                {
                    // Goes back by two only if both windows are in the stack, so that there are at
                    // least two entries to count.
                    if (manager.IsOpened<Sheet>() && manager.IsOpened<Page>())
                        manager.Back(2);
                });
                break;
            case 22:
                Do("the event ends", () => manager.RemoveSceneSettings(Stage.Feature));
                // Added again at once, so that later steps can open the event's windows. The
                // removal alone has to close those that were open.
                manager.AddUiSceneSettings(Stage.Feature);
                break;
            case 23:
                Do("another language", () => Stage.Language.SetLanguage(Stage.Language.IsArabic() ? "en" : "ar"));
                break;
            case 24:
                // The name is put together before the action runs, while the window is still on
                // top.
                Do($"{manager.GetTop()?.ScreenId} is destroyed", () => manager.GetTop()?.GetView()?.Destroy());
                break;
        }
    }

    private void Tap(TestRun run, Random random)
    {
        // Scales two numbers from 0 up to 1 to the size of the screen, read anew for each tap
        // because a turn may change it.
        var at = new Vector2(random.NextSingle(), random.NextSingle()) * run.World.Screen.Pixels;
        Do($"tap at {at:0} on {Stage.Manager.GetTop()?.ScreenId}", () =>
        {
            run.World.Input.Press(at, PointerButton.Left);
            // The frame between press and release lets the windows move on, so the finger may come
            // up over a different window than it went down on.
            run.Frames(1);
            run.World.Input.Release(at, PointerButton.Left);
            run.World.Input.Leave();
            run.Frames(1);
        });
    }

    private void Do(string what, Action action)
    {
        // Noted before the action runs, so the list keeps the order in which the steps began.
        _done.Add(what);
        action();
    }
}
