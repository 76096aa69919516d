/*
 * Checks that queued actions run in order on the next frame, even if one of them throws.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class MainThreadQueueTests : BoardTest
{
    [Fact]
    public void Actions_for_the_main_thread_run_in_order_and_new_ones_a_frame_later()
    {
        var queue = MainThreadQueue.Init();
        Assert.Same(queue, MainThreadQueue.Init());
        Run.ExpectError("no luck");
        // The inner action is added while the queue is already running, so it must wait for the
        // second frame.
        queue.ExecuteOnMainThread(() => queue.ExecuteOnMainThread(() => Calls.Add("later")));
        queue.ExecuteOnMainThread(() => throw new InvalidOperationException("no luck"));
        queue.ExecuteOnMainThread(() => Calls.Add("now"));

        World.Frame();
        Assert.Equal(["now"], Calls);
        World.Frame();
        Assert.Equal(["now", "later"], Calls);
    }
}
