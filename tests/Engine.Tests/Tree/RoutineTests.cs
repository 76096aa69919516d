/*
 * Checks how long each kind of wait lasts, when routines run within a frame, and what ends them.
 * Routines are iterators that yield waits. They are started either on a host component, which owns
 * them, or on the world itself. The tests advance time by hand, frame by frame, and look at
 * Running and at the calls noted by the routines. Routines of the host end when it is deactivated
 * or destroyed, and their finally blocks run at that moment.
 */
namespace KivoChess.Engine.Tests.Tree;

public sealed class RoutineTests : WorldTest
{
    /// <summary>
    /// Owner of most routines here. It sits on a node of its own, so tests can move, deactivate or
    /// destroy it.
    /// </summary>
    private readonly Host _host;
    private bool _open;

    public RoutineTests() => _host = new Node("host").Add<Host>();

    /// <summary>Runs frames of a tenth of a second, and counts them until a routine has waited three times.</summary>
    [Theory]
    [InlineData("next frame", 3)]
    [InlineData("end of frame", 3)]
    [InlineData("0 s", 3)]
    [InlineData("-1 s", 3)]
    [InlineData("0.005 s", 3)]
    [InlineData("0.1 s", 3)]
    [InlineData("0.11 s", 6)]
    [InlineData("0.3 s", 9)]
    [InlineData("0 real s", 3)]
    [InlineData("0.3 real s", 9)]
    [InlineData("true", 0)]
    [InlineData("ended routine", 0)]
    [InlineData("no routine", 0)]
    [InlineData("running routine", 3)]
    public void Each_kind_of_wait_takes_the_right_number_of_frames(string kind, int frames)
    {
        // Start already runs the routine up to its first real wait. Waits that are fulfilled from
        // the beginning take no frame, so such a routine has ended before the loop and the count
        // is 0.
        var routine = _host.Start(Steps())!;
        var seen = 0;
        for (; routine.Running; seen++)
            Frame();
        // Each wait counts from the frame in which it begins, and time left over is lost. 0.11 s
        // needs two frames of 0.1 s, so three waits take 6 frames, although 0.33 s in one piece
        // would take 4. A wait of 0.1 s must take one frame and not two.
        Assert.Equal(frames, seen);

        IEnumerator<Wait> Steps()
        {
            for (var i = 0; i < 3; i++)
            {
                // Evaluated anew in each pass, so every wait, and every inner routine, is a fresh
                // one.
                yield return kind switch
                {
                    "next frame" => Wait.NextFrame,
                    "end of frame" => Wait.EndOfFrame,
                    "true" => Wait.Until(() => true),
                    "ended routine" => Wait.For(_host.Start(Nothing())),
                    "no routine" => Wait.For(null),
                    "running routine" => Wait.For(OneFrame()),
                    _ when kind.EndsWith("real s", StringComparison.Ordinal) => Wait.RealSeconds(Number(kind)),
                    _ => Wait.Seconds(Number(kind)),
                };
            }
        }

        // Takes the part before the first space, so "0.3 real s" gives 0.3. The invariant culture
        // keeps the dot a decimal point on every system.
        static double Number(string text) =>
            double.Parse(text.Split(' ')[0], System.Globalization.CultureInfo.InvariantCulture);
        static IEnumerator<Wait> Nothing()
        {
            yield break;
        }
        static IEnumerator<Wait> Frames(int count)
        {
            for (; count > 0; count--)
                yield return Wait.NextFrame;
        }
        // The outer routine goes on in the same frame in which the inner one ends. Otherwise three
        // of these waits would take more than 3 frames.
        Routine? OneFrame() => _host.Start(Frames(1));
    }

    /// <summary>Tests waits that start in each step of a frame.</summary>
    [Theory]
    [InlineData("posted", "next frame", 1)]
    [InlineData("posted", "0 s", 1)]
    [InlineData("posted", "end of frame", 0)]
    [InlineData("frame hook", "next frame", 1)]
    [InlineData("frame hook", "0 s", 1)]
    [InlineData("frame hook", "end of frame", 0)]
    [InlineData("late hook", "next frame", 1)]
    [InlineData("late hook", "end of frame", 0)]
    [InlineData("end of frame", "next frame", 1)]
    [InlineData("end of frame", "end of frame", 1)]
    public void A_wait_ends_in_the_frame_after_it_began_or_at_the_end_of_this_one(
        string begunIn,
        string wait,
        int framesLater
    )
    {
        Routine? routine = null;
        // Gets the host's first frame out of the way before the hooks are set.
        Frame();
        // The hooks call this again in each later frame. The assignment happens only while there
        // is no routine, so just the first call starts one.
        Action start = () => routine ??= World.Start(Steps());
        if (begunIn == "posted")
            World.Post(start);
        if (begunIn == "frame hook")
            _host.InFrame = start;
        if (begunIn == "late hook")
            _host.InLate = start;
        // Starting waits for the end of the next frame and calls start there, which puts the new
        // wait behind that frame's other steps.
        if (begunIn == "end of frame")
            World.Start(Starting());
        // The wait begins in this frame. With framesLater 0 it must also end in it. A wait for the
        // end of the frame that begins at the end has to last until the next one.
        Frame();
        for (var i = 0; i < framesLater; i++)
        {
            Assert.True(routine!.Running);
            Frame();
        }
        Assert.False(routine!.Running);

        IEnumerator<Wait> Steps()
        {
            yield return wait switch
            {
                "next frame" => Wait.NextFrame,
                "end of frame" => Wait.EndOfFrame,
                _ => Wait.Seconds(0),
            };
        }

        IEnumerator<Wait> Starting()
        {
            yield return Wait.EndOfFrame;
            start();
        }
    }

    [Fact]
    public void The_first_step_runs_inside_the_call_and_conditions_are_tested_once_a_frame()
    {
        var tests = 0;
        _host.Start(Steps());
        Assert.Equal(["begun"], Calls);
        Frames(3);
        // One test inside Start and one in each of the three frames.
        Assert.Equal(4, tests);
        _open = true;
        // The condition is now true, and the rest of the routine, including its finally block,
        // runs in this same frame.
        Frame();
        Assert.Equal(["begun", "open", "left"], Calls);

        IEnumerator<Wait> Steps()
        {
            try
            {
                Calls.Add("begun");
                yield return Wait.Until(() =>
                {
                    tests++;
                    return _open;
                });
                Calls.Add("open");
            }
            finally
            {
                Calls.Add("left");
            }
        }
    }

    [Theory]
    [InlineData("stop", true)]
    [InlineData("stop all", true)]
    [InlineData("deactivate", true)]
    [InlineData("deactivate above", true)]
    [InlineData("destroy component", true)]
    [InlineData("destroy node", true)]
    [InlineData("fail", true)]
    [InlineData("disable", false)]
    public void A_routine_ends_with_its_owner_and_runs_its_finally_blocks(string how, bool ends)
    {
        var above = new Node("above");
        // Gives the host a parent, so that the cases above it in the tree can be tried too.
        _host.Node.SetParent(above);
        var fails = false;
        var routine = _host.Start(Endless())!;
        // Belongs to the world and not to the host, so it has to survive every case.
        var other = World.Start(Unharmed());
        Frame();
        if (how == "stop")
            routine.Stop();
        if (how == "stop all")
            _host.StopRoutines();
        if (how == "deactivate")
            _host.Node.Active = false;
        if (how == "deactivate above")
            above.Active = false;
        if (how == "destroy component")
            _host.Destroy();
        if (how == "destroy node")
            above.Destroy();
        if (how == "disable")
            _host.Enabled = false;
        // Set only now, because the routine throws when it next runs and the other cases must not
        // fail. It needs one more frame to get there.
        fails = how == "fail";
        if (fails)
            Frame();
        // The routine must have ended already, without waiting for another frame.
        Assert.Equal(ends, !routine.Running);
        // Activating the tree again must not bring the routine back. The frames after it would
        // show that, or a second "left".
        above.Active = true;
        Frames(3);
        Assert.Equal(ends, !routine.Running);
        Assert.Equal(ends ? ["left"] : [], Calls);
        Assert.True(other.Running);
        // An exception in a routine is reported once and does not come out of Frame.
        Assert.Equal(how == "fail" ? 1 : 0, Errors.Count);

        IEnumerator<Wait> Endless()
        {
            try
            {
                while (true)
                {
                    yield return Wait.NextFrame;
                    if (fails)
                        throw new InvalidOperationException("broken");
                }
            }
            finally
            {
                Calls.Add("left");
            }
        }

        static IEnumerator<Wait> Unharmed()
        {
            while (true)
                yield return Wait.NextFrame;
        }
    }

    [Fact]
    public void A_routine_can_stop_itself_and_destroy_its_owner()
    {
        // Declared first because the iterator uses it. The iterator waits a frame before it calls
        // Stop, and by then Start has returned and the variable is set.
        Routine? routine = null;
        routine = _host.Start(StopsItself());
        Frames(2);
        // Stop does not interrupt the step that calls it. The code goes on to its next yield, and
        // only there the routine is left and its finally block runs.
        Assert.Equal(["stopped", "left"], Calls);
        Calls.Clear();
        var dying = _host.Start(KillsItsOwner());
        // The owner dies in the first step, while Start is still running. Start still returns a
        // routine, but one that has ended.
        Assert.False(dying!.Running);
        Frames(2);
        Assert.Equal(["left"], Calls);
        // With a dead owner there is no routine at all, so the result is null.
        Assert.Null(_host.Start(KillsItsOwner()));

        IEnumerator<Wait> StopsItself()
        {
            try
            {
                yield return Wait.NextFrame;
                routine!.Stop();
                Calls.Add("stopped");
                yield return Wait.NextFrame;
                Calls.Add("never");
            }
            finally
            {
                Calls.Add("left");
            }
        }

        IEnumerator<Wait> KillsItsOwner()
        {
            try
            {
                _host.Node.Destroy();
                yield return Wait.NextFrame;
                Calls.Add("never");
            }
            finally
            {
                Calls.Add("left");
            }
        }
    }

    [Fact]
    public void Waits_for_real_time_ignore_the_games_speed_and_end_after_a_long_frame()
    {
        // At half speed a frame of 0.1 s moves the game's time by 0.05 s. The game wait of 0.2 s
        // needs four frames, the real one only two.
        World.Clock.Speed = 0.5f;
        var game = World.Start(Waiting(Wait.Seconds(0.2)));
        var real = World.Start(Waiting(Wait.RealSeconds(0.2)));
        Frames(2);
        Assert.True(game.Running && !real.Running);
        Frames(2);
        Assert.False(game.Running);

        var days = World.Start(Waiting(Wait.RealSeconds(200_000)));
        // Leaves 0.05 s of the wait, which the next frame of 0.1 s completes. If long frames were
        // shortened for real time, the wait would still be running then.
        Frame(199_999.95);
        Assert.True(days.Running);
        Frame();
        Assert.False(days.Running);

        static IEnumerator<Wait> Waiting(Wait wait)
        {
            yield return wait;
        }
    }

    /// <summary>
    /// Lets a test run its own code in the frame hook or the late frame hook. A hook without an
    /// action does nothing.
    /// </summary>
    private sealed class Host : Component, IFrameHook, ILateFrameHook
    {
        public Action? InFrame;
        public Action? InLate;

        public void OnFrame() => InFrame?.Invoke();

        public void OnLateFrame() => InLate?.Invoke();
    }
}
