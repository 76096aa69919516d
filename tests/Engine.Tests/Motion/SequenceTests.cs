/*
 * Checks how a Sequence places steps, calls and pauses on one time line and plays them in order of
 * time, however long the frames are. The tests build a sequence, advance the world with Frame or
 * Frames, and compare node values with the texts that Note callbacks leave in Calls. A frame
 * without an argument lasts 0.1 seconds, and the first one after creation only shows the start, so
 * n such frames play n - 1 tenths. The last test builds random sequences and plays each in several
 * ways, which must give the same result.
 */
namespace KivoChess.Engine.Tests.Motion;

public sealed class SequenceTests : WorldTest
{
    private readonly Node _node;

    public SequenceTests() => _node = new("node");

    [Fact]
    public void A_long_frame_calls_everything_in_order_of_time()
    {
        // The inner sequence is placed at 0 below, so its own times 0.3 and 0.4 are also times of
        // the outer one.
        var inner = new Sequence().Idle(0.3f).Do(Note("inner 0.3")).Idle(0.1f).Do(Note("inner 0.4"));
        // The two steps end at 0.2 and 0.4. At and DoAt insert at a fixed time without moving that
        // end, so the final pause runs from 0.4 to 0.5.
        new Sequence()
            .Then(Tween.After(0.2f, Note("first step 0.2")))
            .Do(Note("call 0.2"))
            .Then(_node.MoveXTo(1, 0.2f).OnStart(Note("second step begins 0.2")).OnDone(Note("second step 0.4")))
            .At(0, inner)
            .DoAt(0.35f, Note("call 0.35"))
            .Idle(0.1f)
            .OnDone(Note("done 0.5"))
            .Finally(Note("end"));
        Frame();
        Assert.Empty(Calls);
        // Two frames of 0.33 pass the whole 0.5 seconds, so several calls fall due within one
        // frame and must still be sorted by time. Both calls at 0.4 are due together, and the
        // inner one is expected first.
        Frame(0.33);
        Frame(0.33);
        Assert.Equal(
            [
                "first step 0.2",
                "call 0.2",
                "second step begins 0.2",
                "inner 0.3",
                "call 0.35",
                "inner 0.4",
                "second step 0.4",
                "done 0.5",
                "end",
            ],
            Calls
        );
    }

    [Fact]
    public void Steps_start_from_the_result_of_the_previous_steps()
    {
        // With starts its step together with the previous one, so Y moves during the second X
        // step, from 0.1 to 0.2.
        new Sequence()
            .Then(_node.MoveXTo(10, 0.1f))
            .Then(_node.MoveXTo(5, 0.1f).Relative().Ease(Eases.Linear))
            .With(_node.MoveYTo(3, 0.1f).From(2).Ease(Eases.Linear));
        // A value given by From shows before the first frame, even for a step that begins later.
        Assert.Equal(2, _node.Position.Y);
        Frame();
        // At 0.15 the second step is half done. It is relative to the 10 reached by the first, so
        // X is 10 + 5 / 2 = 12.5.
        Frame(0.15);
        Assert.Equal(12.5f, _node.Position.X, 4);
        Assert.Equal(2.5f, _node.Position.Y, 4);
        Frame();
        Assert.Equal(new(15, 3, 0), _node.Position);
    }

    [Fact]
    public void The_time_of_stopped_and_failed_steps_passes_without_effect()
    {
        var victim = new Node("victim");
        // The step is kept in a variable because the test stops it while it belongs to the
        // sequence and has not started.
        var stopped = _node.MoveXTo(1, 0.1f).OnDone(Note("stopped is done")).Finally(Note("stopped ends"));
        new Sequence()
            .Then(victim.MoveXTo(1, 0.1f).OnDone(Note("victim is done")).Finally(Note("victim ends")))
            .Do(() => throw new InvalidOperationException("broken"))
            .Then(stopped)
            .Do(Note("last call"))
            .OnDone(Note("done"));
        Frame();
        victim.Destroy();
        // Stop calls Finally at once, whereas the destroyed victim is noticed when the tweens next
        // run. That is why "stopped ends" comes first.
        stopped.Stop();
        // The time reaches 0.3, past the end at 0.2. The exception is logged as the single error
        // and does not keep the later calls from running.
        Frames(3);
        Assert.Equal(["stopped ends", "victim ends", "last call", "done"], Calls);
        Assert.Single(Errors);
    }

    [Fact]
    public void Stopping_a_sequence_ends_all_steps_and_finishing_it_runs_the_rest()
    {
        foreach (var finish in new[] { false, true })
        {
            Calls.Clear();
            var sequence = new Sequence()
                .Then(Tween.After(0.1f, Note("one")).Finally(Note("one ends")))
                .Then(Tween.After(0.1f, Note("two")).Finally(Note("two ends")))
                .Then(Tween.After(0.1f, Note("three")).Finally(Note("three ends")))
                .OnDone(Note("done"))
                .Finally(Note("end"));
            Frame();
            // At 0.15 the first step is over, the second is half done and the third has not begun,
            // so each state is covered.
            Frame(0.15);
            if (finish)
                sequence.Finish();
            else
                sequence.Stop();
            // Stop calls Finally even for the third step, which never started, but no OnDone.
            // Finish plays the remaining steps in order, as if their time had passed.
            Assert.Equal(
                finish
                    ? ["one", "one ends", "two", "two ends", "three", "three ends", "done", "end"]
                    : ["one", "one ends", "two ends", "three ends", "end"],
                Calls
            );
        }
    }

    [Theory]
    [InlineData(Repeat.Restart, "0 5 10 10 0 5 10 10 10")]
    [InlineData(Repeat.Yoyo, "0 5 10 10 10 10 10 5 0")]
    public void Later_rounds_use_the_start_values_of_the_first(Repeat how, string places)
    {
        // One round lasts 0.4 seconds: 0.2 of movement and 0.2 of rest. Nine frames show the times
        // 0 to 0.8, which are two rounds. If the second round read its start value again, it would
        // move from 10 to 10 and the values would stay at 10.
        new Sequence().Then(_node.MoveXTo(10, 0.2f).Ease(Eases.Linear)).Idle(0.2f).Repeat(2, how).OnDone(Note("done"));
        var seen = new List<float>();
        for (var i = 0; i < 9; i++)
        {
            Frame();
            seen.Add(MathF.Round(_node.Position.X, 3));
        }
        Assert.Equal(places, string.Join(' ', seen));
        Assert.Equal(["done"], Calls);
    }

    [Fact]
    public void An_endless_sequence_calls_once_in_each_round_and_an_endless_step_plays_one_round()
    {
        // An endless step would never let the sequence reach the call behind it, so inside a
        // sequence it counts as one round of 0.1 seconds.
        var sequence = new Sequence().Then(_node.TurnBy(-90, 0.1f).Repeat(-1, Repeat.Add)).Do(Note("tick")).Repeat(-1);
        Frames(4);
        Assert.Equal(3, Calls.Count);
        // One frame of 0.3 spans three rounds and must give three calls, not one.
        Frame(0.3);
        Assert.Equal(6, Calls.Count);
        // An endless sequence has no end to play to, so finishing it just ends it, without another
        // tick.
        sequence.Finish();
        Frames(2);
        Assert.Equal(6, Calls.Count);
    }

    [Fact]
    public void The_ease_of_a_sequence_changes_the_speed_of_its_steps()
    {
        new Sequence()
            .Then(_node.MoveXTo(1, 0.2f).Ease(Eases.Linear))
            .Then(_node.MoveXTo(2, 0.2f).Ease(Eases.Linear))
            .Ease(Eases.InQuad);
        // Half of the 0.4 seconds has passed. InQuad turns 0.5 into 0.25, which is the sequence
        // time 0.1, so the first step is half done.
        Frames(3);
        Assert.Equal(0.5f, _node.Position.X, 3);
        Frame();
        // At three quarters InQuad gives 0.5625, or 0.225 seconds. The second step is then 0.025 /
        // 0.2 = 0.125 done, which makes 1.125.
        Assert.Equal(1.125f, _node.Position.X, 3);
        Frame();
        Assert.Equal(2, _node.Position.X);
    }

    [Fact]
    public void Times_of_a_started_sequence_cannot_be_changed()
    {
        var step = Tween.After(1, Note("step"));
        var sequence = new Sequence().Then(step);
        // A step that has been added may no longer be changed, added to another sequence or
        // restarted on its own, even before the first frame. The sequence itself accepts new steps
        // until it has started.
        Assert.Throws<InvalidOperationException>(() => step.Delay(1));
        Assert.Throws<InvalidOperationException>(() => new Sequence().Then(step));
        Assert.Throws<InvalidOperationException>(step.Restart);
        Frame();
        Assert.Throws<InvalidOperationException>(() => sequence.Idle(1));
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("finish")]
    [InlineData("restart")]
    public void A_step_can_stop_finish_and_restart_its_sequence(string deed)
    {
        // The callback below uses the variable, so it must exist before the sequence is assigned.
        // The callback runs only in a later frame.
        Sequence sequence = null!;
        var first = true;
        sequence = new Sequence()
            .Then(_node.MoveXTo(1, 0.1f))
            .Do(() =>
            {
                // A restarted sequence reaches this callback again. Without the check it would
                // restart each time and never end.
                if (!first)
                    return;
                first = false;
                if (deed == "stop")
                    sequence.Stop();
                if (deed == "finish")
                    sequence.Finish();
                if (deed == "restart")
                    sequence.Restart();
            })
            .Do(Note("next"))
            .Then(_node.MoveXTo(2, 0.1f));
        sequence.OnDone(Note("done")).Finally(Note("end"));
        Frames(9);
        // A restart leaves the current round at once and calls neither OnDone nor Finally for it,
        // so each text appears once, as after finishing. A stop skips all that follows, and X
        // stays at 1.
        Assert.Equal(deed == "stop" ? ["end"] : ["next", "done", "end"], Calls);
        Assert.Equal(deed == "stop" ? 1 : 2, _node.Position.X);
    }

    /// <summary>
    /// Plays random sequences with different frame lengths and finishes them at different times. The order of calls and
    /// the final values must stay the same.
    /// </summary>
    [Fact]
    public void Frame_lengths_change_neither_the_order_of_calls_nor_the_end()
    {
        for (var seed = 0; seed < 1500; seed++)
        {
            // The frame lengths have their own generator. Play creates another one from the seed,
            // so all four runs build the same sequence.
            var frames = new Random(seed);
            var smooth = Play(seed, () => 0.002, int.MaxValue);
            // The product of two random numbers favours short frames but allows some up to 0.33,
            // which can span many steps.
            var jerky = Play(seed, () => frames.NextSingle() * frames.NextSingle() * 0.33, int.MaxValue);
            // Finishing after 0 frames happens before the sequence has started, so Finish has to
            // play it all.
            var finishedAtOnce = Play(seed, () => 0.05, 0);
            var finishedLater = Play(seed, () => frames.NextSingle() * 0.2, frames.Next(1, 20));
            Assert.True(smooth.EndsWith("all ends", StringComparison.Ordinal), $"Seed {seed}: {smooth}");
            // The seed is compared along with the text so that a failure shows which sequence to
            // replay.
            Assert.Equal((seed, smooth), (seed, jerky));
            Assert.Equal((seed, smooth), (seed, finishedAtOnce));
            Assert.Equal((seed, smooth), (seed, finishedLater));
        }
        Assert.Empty(Errors);
    }

    /// <summary>Plays a random sequence and returns its final values and all calls.</summary>
    private string Play(int seed, Func<double> frame, int finishAfter)
    {
        Calls.Clear();
        var nodes = new List<Node>();
        var all = Build(new Random(seed), "all", depth: 0, nodes);
        for (var i = 0; all.Active; i++)
        {
            // The value int.MaxValue means that Finish is not called. A sequence that ends earlier
            // leaves the loop before this point is reached.
            if (i == finishAfter)
                all.Finish();
            // A random length can be almost or exactly 0. The lower limit makes time advance in
            // each pass, so the loop comes to an end.
            World.Clock.SetFixedStep(Math.Max(frame(), 1e-4));
            World.Clock.Advance();
            World.Tweens.Run();
        }
        // The nodes are removed so that those of 6000 runs do not pile up in the world. Their
        // values can still be read below, and one decimal hides rounding differences between frame
        // lengths.
        foreach (var node in nodes)
            node.Destroy();
        return $"{string.Join(", ", nodes.Select(node => $"{node.Position.X:0.0} {node.Turn:0.0}"))}: {string.Join(", ", Calls)}";
    }

    /// <summary>
    /// Builds a sequence of one to four random steps which all act on its own node. The order of
    /// the random draws is part of the result: an added or moved draw changes the sequence for a
    /// seed.
    /// </summary>
    private Tween Build(Random random, string name, int depth, List<Node> nodes)
    {
        var sequence = new Sequence();
        var node = new Node(name);
        nodes.Add(node);
        for (int i = 0, count = random.Next(1, 5); i < count; i++)
        {
            var step = $"{name}.{i}";
            // Cases 6 and 7 nest another sequence. They are left out from depth 3 on, which ends
            // the recursion.
            switch (random.Next(depth < 3 ? 8 : 6))
            {
                case 0:
                    sequence.Do(Note(step));
                    break;
                case 1:
                    sequence.DoAt(Seconds(), Note(step));
                    break;
                case 2:
                    sequence.Idle(Seconds());
                    break;
                case 3:
                    sequence.Then(Noted(node.MoveXTo(random.Next(9), Seconds()), step));
                    break;
                case 4:
                    sequence.Then(Noted(node.MoveXTo(random.Next(9), Seconds()).Relative().Delay(Seconds()), step));
                    break;
                case 5:
                    sequence.With(
                        Noted(
                            node.TurnBy(random.Next(9), Seconds()).Repeat(random.Next(1, 4), (Repeat)random.Next(3)),
                            step
                        )
                    );
                    break;
                case 6:
                    sequence.With(Build(random, step, depth + 1, nodes));
                    break;
                case 7:
                    sequence.At(Seconds(), Build(random, step, depth + 1, nodes));
                    break;
            }
        }
        // Sequences draw from the first two values of Repeat only, while the turning steps above
        // use three.
        if (random.Next(3) == 0)
            sequence.Repeat(random.Next(1, 4), (Repeat)random.Next(2));
        // The two empty entries leave two of five sequences without an ease. OutBack exceeds 1, so
        // the time of a sequence also runs beyond its end and back.
        Ease?[] eases = [null, null, Eases.OutSine, Eases.InOutQuad, Eases.OutBack];
        if (eases[random.Next(eases.Length)] is { } ease)
            sequence.Ease(ease);
        return Noted(sequence, name);

        // A quarter of the times are 0, which makes steps without length and calls that are due at
        // the same moment. The others are 0.01 to 0.29 seconds.
        float Seconds() => random.Next(4) == 0 ? 0 : random.Next(1, 30) / 100f;
    }

    private Tween Noted(Tween tween, string name) =>
        tween.OnStart(Note($"{name} starts")).OnDone(Note($"{name} is done")).Finally(Note($"{name} ends"));
}
