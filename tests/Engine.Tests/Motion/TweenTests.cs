/*
 * Checks the life of a single Tween: when it starts, which value each frame shows, and which
 * callbacks run when it ends, is stopped or fails. Most tests use either Value, which writes into
 * _value, or a movement of _node, and then advance the world with Frame. A frame lasts 0.1 seconds
 * unless a length is given, and the first one shows the start value without using up time.
 * Callbacks made by Note collect in Calls, and exceptions thrown by callbacks collect in Errors
 * instead of reaching the test.
 */
namespace KivoChess.Engine.Tests.Motion;

public sealed class TweenTests : WorldTest
{
    private readonly Node _node;
    /// <summary>
    /// No tween here produces -1, so this value shows that nothing has been written yet.
    /// </summary>
    private float _value = -1;

    public TweenTests() => _node = new("node") { Position = new(2, 3, 4) };

    /// <summary>
    /// The linear ease makes the expected values simple fractions of the way from start to end.
    /// </summary>
    private Tween Value(float from, float to, float seconds) =>
        Tween.Value(from, to, seconds, value => _value = value).Ease(Eases.Linear);

    [Fact]
    public void A_new_tween_changes_nothing_and_its_first_frame_shows_the_start_even_if_it_is_long()
    {
        Noted(Value(5, 9, 0.2f), "a");
        Assert.Equal(-1, _value);
        // The frame is longer than the whole tween, which still begins at 5 instead of jumping to
        // 9.
        Frame(0.3);
        Assert.Equal(5, _value);
        Frame();
        Assert.Equal(7, _value, 4);
        Assert.Equal(["a starts"], Calls);
        Frame();
        Assert.Equal(9, _value);
        Frames(3);
        Assert.Equal(["a starts", "a is done", "a ends"], Calls);
    }

    [Fact]
    public void The_start_value_is_read_after_OnStart_unless_it_is_given_and_then_it_shows_at_once()
    {
        // The movement must begin at the 6 set by OnStart, not at the 3 that Y had when the tween
        // was created.
        _node.MoveYTo(10, 0.2f).Delay(0.1f).Ease(Eases.Linear).OnStart(() => _node.Position = new(2, 6, 4));
        _node.MoveXTo(8, 0.2f).From(7);
        // X already shows the 7 given by From, while Y is untouched because its tween has no given
        // start.
        Assert.Equal(new(7, 3, 4), _node.Position);
        Frame();
        Frame();
        // The delay of 0.1 has just passed. One frame later Y is halfway between 6 and 10.
        Assert.Equal(6, _node.Position.Y, 4);
        Frame();
        Assert.Equal(8, _node.Position.Y, 4);
        Frame();
        Assert.Equal(new(8, 10, 4), _node.Position);
    }

    [Theory]
    [InlineData(1, Repeat.Restart, "0 2 4 4 4 4 4")]
    [InlineData(2, Repeat.Restart, "0 2 0 2 4 4 4")]
    [InlineData(2, Repeat.Yoyo, "0 2 4 2 0 0 0")]
    [InlineData(3, Repeat.Yoyo, "0 2 4 2 0 2 4")]
    [InlineData(2, Repeat.Add, "0 2 4 6 8 8 8")]
    [InlineData(-1, Repeat.Yoyo, "0 2 4 2 0 2 4")]
    [InlineData(-1, Repeat.Add, "0 2 4 6 8 10 12")]
    public void Repeated_tweens_restart_run_backwards_or_add_up(int rounds, Repeat how, string values)
    {
        var tween = Value(0, 4, 0.2f).Repeat(rounds, how).OnDone(Note("done"));
        var seen = new List<float>();
        // Seven frames show the times 0 to 0.6, and a round lasts 0.2. At the border between two
        // rounds the new round counts: Restart shows 0 at 0.2 and not 4, but the last round keeps
        // its end value.
        for (var i = 0; i < 7; i++)
        {
            Frame();
            seen.Add(MathF.Round(_value, 3));
        }
        Assert.Equal(values, string.Join(' ', seen));
        Assert.Equal(rounds < 0, tween.Active);
        Assert.Equal(rounds < 0 ? 0 : 1, Calls.Count);
    }

    [Fact]
    public void A_low_rate_tween_changes_twenty_times_a_second_and_ends_on_time()
    {
        // The value is 100 times the elapsed seconds, so each step of 0.05 seconds adds 5. At 0.06
        // and 0.08 the value for 0.05 remains; at 0.14 the tween is over and shows 13 instead of
        // waiting for 0.15.
        Value(0, 13, 0.13f).AtLowFrameRate();
        var seen = new List<float>();
        for (var i = 0; i < 8; i++)
        {
            Frame(0.02);
            seen.Add(MathF.Round(_value, 3));
        }
        Assert.Equal("0 0 0 5 5 10 10 13", string.Join(' ', seen));
    }

    /// <summary>
    /// Tests all ways to end a tween at each stage: which callbacks are called, and which value remains.
    /// </summary>
    [Theory]
    [InlineData("stop", 0, "ends", 2)]
    [InlineData("stop", 2, "starts ends", 4)]
    [InlineData("finish", 0, "starts is done ends", 6)]
    [InlineData("finish", 2, "starts is done ends", 6)]
    [InlineData("finish endless", 2, "starts ends", 4)]
    [InlineData("destroy target", 0, "ends", 2)]
    [InlineData("destroy target", 2, "starts ends", 4)]
    [InlineData("destroy owner", 2, "starts ends", 4)]
    [InlineData("fail", 2, "starts ends", 4)]
    [InlineData("stop", 9, "starts is done ends", 6)]
    [InlineData("finish", 9, "starts is done ends", 6)]
    public void OnDone_is_called_only_for_a_finished_tween_and_Finally_always(
        string how,
        int afterFrames,
        string calls,
        float x
    )
    {
        var owner = new Node("owner");
        var fails = false;
        // After two frames X is halfway from 2 to 6, which gives the 4 in the rows. With 0 frames
        // the tween has not started, and with 9 it has ended by itself.
        var tween = _node
            .MoveXTo(6, 0.2f)
            .Ease(Eases.Linear)
            .EndWith(owner)
            .Repeat(how == "finish endless" ? -1 : 1)
            .OnUpdate(() =>
            {
                if (fails)
                    throw new InvalidOperationException("broken");
            });
        // This tween must keep playing, whatever happens to the tested one.
        var other = new Node("other").MoveXTo(1, 5);
        Noted(tween, "");
        Frames(afterFrames);

        if (how == "stop")
            tween.Stop();
        else if (how.StartsWith("finish", StringComparison.Ordinal))
            tween.Finish();
        else if (how == "destroy target")
            _node.Destroy();
        else if (how == "destroy owner")
            owner.Destroy();
        else
            fails = true;
        // A destroyed target or owner and a failing callback take effect when the tweens next run.
        // The frame is so short that X changes by only 0.002, less than the comparison notices.
        if (how is "fail" or "destroy target" or "destroy owner")
            Frame(0.0001);
        Assert.Equal(calls, string.Join("", Calls).Trim());
        Assert.False(tween.Active);
        Assert.Equal(x, _node.Position.X, 2);

        // Ending a tween that has already ended must neither call anything again nor change its
        // value.
        tween.Stop();
        tween.Finish();
        Frames(3);
        Assert.Equal(calls, string.Join("", Calls).Trim());
        Assert.True(other.Playing);
        Assert.Equal(how == "fail" ? 1 : 0, Errors.Count);
    }

    [Theory]
    [InlineData("OnStart")]
    [InlineData("OnUpdate")]
    [InlineData("OnDone")]
    [InlineData("Finally")]
    public void A_callback_may_stop_or_finish_its_tween_and_may_fail(string where)
    {
        // Each deed gets a fresh tween. The combined ones check that only the first of two endings
        // counts, even while a callback of that tween is still running.
        Action<Tween>[] deeds =
        [
            tween => tween.Stop(),
            tween => tween.Finish(),
            tween =>
            {
                tween.Finish();
                tween.Stop();
            },
            tween =>
            {
                tween.Stop();
                tween.Finish();
            },
            _ => throw new InvalidOperationException("broken"),
        ];
        foreach (var deed in deeds)
        {
            int done = 0;
            int ended = 0;
            var node = new Node("one");
            var tween = node.MoveXTo(1, 0.1f);
            Action act = () => deed(tween);
            if (where == "OnStart")
                tween.OnStart(act);
            if (where == "OnUpdate")
                tween.OnUpdate(act);
            tween.OnDone(() => done++).Finally(() => ended++);
            if (where == "OnDone")
                tween.OnDone(act);
            if (where == "Finally")
                tween.Finally(act);
            Frames(4);
            Assert.False(tween.Active);
            // Whether OnDone runs depends on the deed and on where it happens, so both counts are
            // allowed. Finally must run exactly once in each case, and a tween that reports
            // success must have reached its end value.
            Assert.InRange(done, 0, 1);
            Assert.Equal(1, ended);
            if (done == 1)
                Assert.Equal(1, node.Position.X);
        }
        // Only the last deed throws. One error also shows that a failing OnUpdate is not called
        // again in later frames.
        Assert.Single(Errors);
    }

    [Fact]
    public void Each_callback_for_the_end_is_called_even_if_another_fails()
    {
        Action broken = () => throw new InvalidOperationException("broken");
        // A length of 0 ends the tween in its first frame. The two broken callbacks surround
        // OnDone, so both it and the last Finally must run after a failure.
        Tween.After(0, broken).OnDone(Note("done")).Finally(broken).Finally(Note("end"));
        Frame();
        Assert.Equal(["done", "end"], Calls);
        Assert.Equal(2, Errors.Count);
    }

    [Fact]
    public void OnDone_is_not_called_if_the_last_update_destroys_the_target()
    {
        // The end value is reached in this update, but the target is gone before OnDone would be
        // called.
        _node.MoveXTo(1, 0).OnUpdate(_node.Destroy).OnDone(Note("done")).Finally(Note("end"));
        Frame();
        Assert.Equal(["end"], Calls);
    }

    [Fact]
    public void Tweens_created_by_OnDone_start_in_the_next_frame()
    {
        var rounds = 0;
        Again();
        // Each frame may run just one round. If a new tween ran in the frame that created it, this
        // chain of tweens without length would never let the frame end.
        Frames(3);
        Assert.Equal(3, rounds);

        void Again() => Tween.After(0, () =>
            {
                rounds++;
                Again();
            });
    }

    [Fact]
    public void Tweens_of_inactive_targets_continue_and_those_in_real_time_ignore_the_games_speed()
    {
        _node.Active = false;
        var other = new Node("other");
        _node.MoveXTo(4, 0.2f).Ease(Eases.Linear);
        other.MoveXTo(4, 0.2f).Ease(Eases.Linear).RealTime();
        World.Clock.Speed = 0.5f;
        // The second frame advances the game by 0.05 and real time by 0.1. The first tween is a
        // quarter done, 2 + 2 / 4 = 2.5, and the second is half done.
        Frames(2);
        Assert.Equal(2.5f, _node.Position.X, 4);
        Assert.Equal(2, other.Position.X, 4);
    }

    [Fact]
    public void Paused_tweens_wait_and_restarted_ones_use_their_new_values()
    {
        var tween = Value(0, 8, 0.4f).OnDone(Note("done"));
        Frames(3);
        tween.Pause();
        Frames(3);
        Assert.Equal(4, _value, 4);
        Assert.True(tween.Active && !tween.Playing);
        tween.Resume();
        Frame();
        Assert.Equal(6, _value, 4);

        // The new start and length replace the old ones, and the start shows at once. Leaving the
        // running round this way does not call OnDone.
        tween.Restart(from: 5, seconds: 0.3f);
        Assert.Equal(5, _value);
        // The first frame shows 5 again. The second is a third of the new 0.3 seconds, so the
        // value is 5 + 3 / 3 = 6.
        Frames(2);
        Assert.Equal(6, _value, 4);
        Frames(5);
        // Rewind shows the start but does not play, so the value is still 5 after two more frames.
        tween.Rewind();
        Assert.Equal(5, _value);
        Frames(2);
        Assert.Equal(5, _value);
        // Without arguments the values of the last restart stay in force. OnDone is called again,
        // once for each completed run.
        tween.Restart();
        Frames(5);
        Assert.Equal(["done", "done"], Calls);
    }

    [Fact]
    public void Any_finds_the_tweens_of_a_target_until_they_end()
    {
        var step = _node.ScaleTo(2, 0.1f);
        var sequence = new Sequence().Then(step).Idle(1);
        // A step inside a sequence is found too, even before the first frame.
        Assert.True(Tween.Any(_node));
        Frames(3);
        Assert.False(Tween.Any(_node));
        // The sequence still idles for a second. It has no target itself, so only its finished
        // step counted for the node.
        Assert.True(sequence.Active);
    }

    [Fact]
    public void Running_tweens_allocate_nothing()
    {
        for (var i = 0; i < 300; i++)
        {
            var node = new Node("node");
            // At 100 seconds no tween ends during the measured frames, which cover less than two
            // seconds.
            node.MoveTo(new(1, 2, 3), 100);
            new Sequence().Then(node.ScaleTo(2, 100)).With(node.TurnBy(90, 100)).Ease(Eases.InOutQuad);
        }
        World.Clock.SetFixedStep(1 / 60.0);
        // The first frames start the tweens and run the code once, so that this work is not
        // counted.
        Pass(3);
        Assert.Equal(0, Allocations.Of(() => Pass(100)));

        void Pass(int count)
        {
            for (; count > 0; count--)
            {
                World.Clock.Advance();
                World.Tweens.Run();
            }
        }
    }

    private void Noted(Tween tween, string name) =>
        tween.OnStart(Note($"{name} starts")).OnDone(Note($"{name} is done")).Finally(Note($"{name} ends"));
}
