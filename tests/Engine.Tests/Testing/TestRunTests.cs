/*
 * Checks TestRun with the small app Counter, whose button counts clicks, saves the count and
 * writes the time of each click to a journal. A run starts an app in a world with its own home
 * folder, plays frames, and sends touches to objects found by name or path. Failures arrive as
 * TestFailure, and several tests read its message because it must name the cause and the saved
 * files. Errors in the log are checked when frames run and when the run is disposed. A new run
 * also clears away a world that an earlier test left behind.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Testing;

/// <summary>
/// Tests <see cref="TestRun"/> itself, which the tests of apps depend on: what a run does, and that it fails when it
/// should.
/// </summary>
public sealed class TestRunTests
{
    [Fact]
    public void An_app_can_be_tapped_dragged_rotated_and_restarted_with_its_data()
    {
        using var run = TestRun.Start<Counter>(DeviceProfile.Tablet, now: "2026-03-19 21:00");
        run.Until(() => run.Scene == "Count");
        Assert.True(run.Shown<Button>());
        run.Tap("Page/More");
        // Holding the button for a second counts as a single click, so the count is 2 after the
        // tap and the hold.
        run.Hold(run.Find<Button>("More"), seconds: 1);
        run.Drag("List", new Vector2(0, 100));
        Assert.Equal("2", run.Find<Label>("Page/Count").Text);
        // The list starts at its top, where Position.Y is 1. Dragging upwards moves it towards the
        // end.
        Assert.True(run.Find<ScrollArea>("List").Position.Y < 1);
        Assert.Equal(["2026-03-19 21:00", "2026-03-19 21:00"], run.Lines("journal"));

        run.Rotate();
        // The page follows the screen because Counter sets its reference size again on Resized.
        Assert.Equal(1194, run.Find<Box>("Page").Size.X, 0.01);

        // A minute passes before the restart, so the next journal entry must show 21:01. This
        // proves that the clock continues and does not go back to the start time.
        run.Seconds(60);
        run.Restart();
        run.Until(() => run.Scene == "Count");
        run.Tap("More");
        // The restarted app builds its scene anew and reads the saved 2, so one more tap gives 3.
        Assert.Equal("3", run.Find<Label>("Count").Text);
        Assert.Equal("2026-03-19 21:01", run.Lines("journal")[^1]);
        // A file that was never written gives no lines rather than an error.
        Assert.Empty(run.Lines("letters"));

        // The path is read while the world still exists. Disposing the run must delete the folder,
        // and the second call by "using" must do no harm.
        var home = run.World.Files.Home;
        run.Dispose();
        Assert.False(Directory.Exists(home));
    }

    [Fact]
    public void A_tap_that_would_reach_another_object_fails_and_names_it()
    {
        using var run = TestRun.Start<Counter>();
        // One frame lets the scene load, so that the page exists when the cover is added to it.
        run.Frames(1);
        var cover = new Box("Cover", run.Find<Node>("Page")) { Anchors = Anchors.Fill };
        cover.Add<Image>().TakesTouches = true;
        cover.Add<Gone>().After = 1;
        run.Tap("More"); // waits until the cover has disappeared, as a player would
        Assert.Equal("1", run.Find<Label>("Count").Text);

        // This cover has no Gone component and stays, so waiting cannot help and the tap has to
        // fail.
        cover = new Box("Cover", run.Find<Node>("Page")) { Anchors = Anchors.Fill };
        cover.Add<Image>().TakesTouches = true;
        Assert.Contains(
            "A touch on 'Count/Page/More' reaches 'Count/Page/Cover'",
            Assert.Throws<TestFailure>(() => run.Tap("More")).Message
        );
        Assert.Contains("There is no 'Less'", Assert.Throws<TestFailure>(() => run.Tap("Less")).Message);
        // The failed taps must not have clicked the button through the cover.
        Assert.Equal("1", run.Find<Label>("Count").Text);
    }

    [Fact]
    public void Waiting_for_a_condition_has_a_limit_but_frames_wait_for_other_threads()
    {
        using var run = TestRun.Start(_ => { });
        // The task needs real time on another thread. A single frame must wait for its result, or
        // tests would depend on the speed of the machine.
        var found = run.World.RegisterTask(
            Task.Run(() =>
            {
                Thread.SpinWait(1_000_000);
                return 42;
            })
        );
        run.Frames(1);
        Assert.True(found.IsCompleted);
        var failure = Assert.Throws<TestFailure>(() => run.Until(() => run.Scene == "Moon"));
        // The message repeats the source text of the condition, so a failure shows what was
        // awaited.
        Assert.Contains("run.Scene == \"Moon\"", failure.Message);
        // The limit is 30 seconds of the world's clock, not of real time.
        Assert.Equal(30, run.World.Clock.Now, 0.1);
        // The message ends with ": " and a list of saved files separated by ", ". Each of them
        // must exist.
        Assert.All(failure.Message.Split(": ")[^1].Split(", "), file => Assert.True(File.Exists(file), file));
    }

    [Fact]
    public void A_world_left_behind_by_a_failed_test_does_not_fail_the_next_test()
    {
        // There is deliberately no "using" here: the run stands for one that a failed test never
        // disposed.
        var left = TestRun.Start(_ => { });
        var home = left.World.Files.Home;
        // Even a start that fails must first remove the world left behind, including its folder.
        Assert.Throws<InvalidOperationException>(() => TestRun.Start(_ => throw new InvalidOperationException()));
        Assert.False(Directory.Exists(home));

        // A world can also be created without a run. The next Start must be able to replace that
        // one as well.
        TestRun.ClaimWorld("a test without a run");
        _ = new World(new());
        using var next = TestRun.Start<Counter>();
        next.Until(() => next.Scene == "Count");
        left.Dispose(); // disposing a world twice must be harmless
        // The late disposal of the old run must not have touched the new world.
        next.Frames(1);
    }

    [Fact]
    public void Errors_in_the_log_fail_a_test_unless_it_expects_them_and_then_they_must_come()
    {
        using (var run = TestRun.Start(world => world.Log.Error("the board is upside down")))
        {
            // The error was already logged during the start. It may still be announced here
            // because the log is checked only when the next frame runs.
            run.ExpectError("upside down");
            run.Frames(1);
            run.World.Log.Error("a pawn is missing");
            Assert.Contains("a pawn is missing", Assert.Throws<TestFailure>(() => run.Frames(1)).Message);
            run.World.Log.Warn("the king is tired");
            // The missing pawn was reported once and does not fail this frame again. A plain
            // warning does not fail a run, but a repaired fault does.
            run.Frames(1);
            run.World.Log.WarnOfRepairedFault("the pawn is back");
            Assert.Contains("the pawn is back", Assert.Throws<TestFailure>(() => run.Frames(1)).Message);
        }
        // This run has no "using" because its disposal is expected to throw. No frame follows the
        // error, so Dispose is the last chance to report it.
        var late = TestRun.Start(world => { });
        late.World.Log.Error("too late");
        Assert.Contains("too late", Assert.Throws<TestFailure>(late.Dispose).Message);
        var quiet = TestRun.Start(world => { });
        // An expected error that never comes is a failure too. Otherwise outdated expectations
        // would go unnoticed.
        quiet.ExpectError("never");
        Assert.Contains("never", Assert.Throws<TestFailure>(quiet.Dispose).Message);
    }

    [Fact]
    public void A_failed_assertion_saves_the_current_tree()
    {
        using var run = TestRun.Start(_ => { });
        // The last part of the message is the path of the saved tree, which is read again below.
        var saved = Assert.Throws<TestFailure>(() => run.Find<Node>("Moon")).Message.Split(", ")[^1];
        _ = new Node("Sun");
        // This failure comes from the test library and not from the run. The same file must still
        // be written again, which shows in the node created after the first failure.
        Assert.ThrowsAny<Exception>(() => Assert.Fail("on purpose"));
        Assert.Contains("Sun", File.ReadAllText(saved));
    }

    [Fact]
    public void After_an_app_that_fails_to_start_the_next_one_can_start()
    {
        // The failed start must give up its world, or the next Start would be refused.
        Assert.Throws<InvalidOperationException>(() => TestRun.Start(_ => throw new InvalidOperationException()));
        using var run = TestRun.Start(_ => { });
    }

    /// <summary>An app with a list and a button that counts its clicks. The count is saved.</summary>
    private sealed class Counter : IApp
    {
        public void Begin(World world)
        {
            world.Scenes.Build = Build;
            world.Scenes.Load("Count");
        }

        private static void Build(string name, Node root)
        {
            var world = root.World;
            var page = new Box("Page", root);
            page.Add<Canvas>().ReferenceSize = world.Screen.Pixels / world.Screen.Scale;
            // The reference size is computed once when the scene is built, so it has to be renewed
            // when the screen is rotated.
            world.Screen.Resized += () => page.Get<Canvas>()!.ReferenceSize = world.Screen.Pixels / world.Screen.Scale;
            var label = new Box("Count", page).Add<Label>();
            // The count is stored as a text of that many strokes: after three clicks it is "|||",
            // whose length is 3. Without a stored text the count is 0.
            var count = world.TextStore.Get("count")?.Length ?? 0;
            label.Text = $"{count}";
            var more = new Box("More", page) { ExtraSize = new(80, 40) };
            more.Add<Image>().TakesTouches = true;
            more.Add<Button>().Clicked += () =>
            {
                label.Text = $"{++count}";
                world.TextStore.Set("count", new string('|', count));
                // The entry uses the clock of the world, so the tests know its time exactly. The
                // file is only appended to and keeps the entries from before a restart.
                File.AppendAllText(
                    Path.Combine(world.Files.Data, "journal.txt"),
                    $"{world.Clock.Local:yyyy-MM-dd HH:mm}\n"
                );
            };
            var list = new Box("List", page) { ExtraSize = new(80, 200), Offset = new(0, -200) };
            list.Add<Image>().TakesTouches = true;
            var area = list.Add<ScrollArea>();
            // The rows are 1000 high in a list of 200, which leaves 800 to scroll. Anchors and
            // pivot at the upper edge make the list begin at the top.
            area.Content = new Box("Rows", list)
            {
                ExtraSize = new(80, 1000),
                Anchors = new(new(0.5f, 1), new(0.5f, 1)),
                Pivot = new(0.5f, 1),
            };
            area.Vertical = true;
        }
    }

    private sealed class Gone : Component, IFrameHook
    {
        /// <summary>
        /// A time on the clock of the world, not a duration since the component was added.
        /// </summary>
        public double After;

        public void OnFrame()
        {
            if (World.Clock.Now > After)
                Node.Destroy();
        }
    }
}
