/*
 * Checks when Deferred runs its actions. Delays of zero and conditions that are already true run
 * inside the call itself, while the others wait for the frames and seconds of the test run.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class DeferredTests
{
    [Fact]
    public void Deferred_actions_run_after_their_delay_or_at_once()
    {
        using var run = TestRun.Start(static _ => { });
        List<string> done = [];
        // Set before the first deferred action, which needs a living component as its owner.
        Deferred.SetOwner(new Node("Owner").Add<Owner>());
        Deferred.DoInFrames(0, () => done.Add("no frames"));
        Deferred.DoInSeconds(0, () => done.Add("no seconds"));
        Deferred.WaitFor(static () => true, () => done.Add("true already"));
        // No frame has run yet, so these actions did not wait for one.
        Assert.Equal(["no frames", "no seconds", "true already"], done);
        done.Clear();
        Deferred.DoNextFrame(() => done.Add("next frame"));
        Deferred.DoInSeconds(1, () => done.Add("a second"));
        Assert.Empty(done);
        run.Frames(1);
        Assert.Equal(["next frame"], done);
        run.Seconds(1);
        Assert.Equal(["next frame", "a second"], done);
    }

    private sealed class Owner : Component;
}
