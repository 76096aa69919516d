/*
 * Pins down the moment at which actions run that are requested with a delay in seconds or in
 * frames. The theories go through WhenCalled, which makes the request inside a frame hook of the
 * host and then steps three frames while a label names the current moment. The action copies that
 * label when it runs, so the returned text tells where it ran, or "never". The facts let frames
 * pass and read the journals Calls and Logged instead. The host component is created in the
 * constructor and belongs to the world of the test.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Scene;

/// <summary>
/// Checks in which frame a delayed action runs if it was requested between two frames. An action for "this frame" then
/// runs in the next one.
/// </summary>
public sealed class InvokeActionTests : WorldTest
{
    private readonly Journal _host;

    public InvokeActionTests() => _host = new Node("host").Add<Journal>();

    /// <summary>
    /// The limit for running at once lies between -0.0011 and -0.0005, so a delay that is only a
    /// rounding error below zero still waits for the next frame.
    /// </summary>
    [Theory]
    [InlineData(-1, "inside the call")]
    [InlineData(-0.0011f, "inside the call")]
    [InlineData(-0.0005f, "next frame")]
    [InlineData(0, "next frame")]
    [InlineData(0.05f, "next frame")]
    [InlineData(0.15f, "frame after next")]
    public void An_action_without_arguments_runs_after_its_delay(float delay, string expected) =>
        Assert.Equal(expected, WhenCalled(call => _host.InvokeAction(call, delay)));

    /// <summary>
    /// With arguments, a delay of 0 or just below it runs at the end of the requesting frame, not
    /// in the next one as without arguments.
    /// </summary>
    [Theory]
    [InlineData(-1, "inside the call")]
    [InlineData(0, "end of this frame")]
    [InlineData(-0.0005f, "end of this frame")]
    [InlineData(0.15f, "frame after next")]
    public void An_action_with_arguments_runs_after_its_delay(float delay, string expected)
    {
        // The overload with one argument takes the delay before the argument, the other two take
        // it last. The lambdas call back only if the arguments arrive in their order. Otherwise
        // the result would be "never".
        Assert.Equal(
            expected,
            WhenCalled(call =>
                _host.InvokeAction(
                    one =>
                    {
                        if (one == 1)
                            call();
                    },
                    delay,
                    1
                )
            )
        );
        Assert.Equal(
            expected,
            WhenCalled(call =>
                _host.InvokeAction(
                    (one, two) =>
                    {
                        if (one < two)
                            call();
                    },
                    1,
                    2,
                    delay
                )
            )
        );
        Assert.Equal(
            expected,
            WhenCalled(call =>
                _host.InvokeAction(
                    (one, two, three) =>
                    {
                        if (one < two && two < three)
                            call();
                    },
                    1,
                    2,
                    3,
                    delay
                )
            )
        );
    }

    /// <summary>
    /// The requesting frame counts as the first one, so 1 means its end and 2 the end of the
    /// following frame.
    /// </summary>
    [Theory]
    [InlineData(-1, "inside the call")]
    [InlineData(0, "inside the call")]
    [InlineData(1, "end of this frame")]
    [InlineData(2, "end of next frame")]
    public void An_action_runs_after_a_number_of_frames(int frames, string expected)
    {
        Assert.Equal(expected, WhenCalled(call => _host.DelayFrames(call, frames)));
        Assert.Equal(expected, WhenCalled(call => _host.DelayFrames(_ => call(), "argument", frames)));
    }

    [Fact]
    public void Delays_in_real_time_continue_while_the_game_is_paused()
    {
        // Game time stands still at speed 0, so the action "game" must still be waiting after the
        // five frames.
        World.Clock.Speed = 0;
        _host.InvokeAction(Note("real"), 0.15f, isRealTime: true);
        _host.InvokeAction(Calls.Add, 0.15f, "real with argument", isRealtime: true);
        _host.InvokeAction(Note("game"), 0.15f);
        for (var i = 0; i < 5; i++)
            Frame();
        Assert.Equal(["real", "real with argument"], Calls);
    }

    [Fact]
    public void An_action_does_not_run_if_it_was_stopped_or_its_owner_was_destroyed()
    {
        _host.InvokeAction(Note("stopped"), 0.05f)!.Stop();
        RoutineManager.Instance!.StopCor(RoutineManager.Instance.InvokeAction(Note("stopped by the host"), 0.05f));
        _host.InvokeAction(Note("owner gone"), 0.05f);
        // A null action is accepted here and must not log anything either.
        _host.DelayFrames(null, 1);
        _host.DestroyWithObject();
        // A delay of -1 would run the action inside the call, but a destroyed owner gets null back
        // and nothing runs.
        Assert.Null(_host.InvokeAction(Note("owner was gone"), -1));
        for (var i = 0; i < 3; i++)
            Frame();
        Assert.Empty(Calls);
        Assert.Empty(Logged);
    }

    /// <summary>Requests an action in a frame hook, and returns in which part of which frame it runs.</summary>
    private string WhenCalled(Action<Action> ask)
    {
        var when = "never";
        var now = "inside the call";
        _host.Late = null;
        _host.Frame = () =>
        {
            // The hook removes itself first, so the request is made once and not again in the two
            // later frames.
            _host.Frame = null;
            ask(() => when = now);
            now = "end of this frame";
        };
        Frame();
        now = "next frame";
        // Set only after the first frame, so that it marks the late part of the second one.
        _host.Late = () => now = "end of next frame";
        Frame();
        now = "frame after next";
        Frame();
        return when;
    }

    private sealed class Journal : Component, IFrameHook, ILateFrameHook
    {
        public Action? Frame;
        public Action? Late;

        public void OnFrame() => Frame?.Invoke();

        public void OnLateFrame() => Late?.Invoke();
    }
}
