/*
 * Checks how actions posted to MainThreadDispatcher reach the main thread. Posting only queues; a
 * later Frame call runs the queue and the actions write to Calls, whose order is then compared.
 * The remaining tests cover the dispatcher's lifetime across scenes and across the end and restart
 * of the world.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Frames;

public sealed class MainThreadDispatcherTests : WorldTest
{
    [Fact]
    public void Actions_from_another_thread_run_in_the_next_frame_with_those_that_they_post()
    {
        var main = Environment.CurrentManagedThreadId;
        OnAnotherThread(() =>
        {
            MainThreadDispatcher.EnqueueStatic(() =>
            {
                Calls.Add(Environment.CurrentManagedThreadId == main ? "first" : "wrong thread");
                // Posted while the queue is being run, this still runs in the same frame, but
                // behind "second", which was queued earlier.
                MainThreadDispatcher.EnqueueStatic(Note("posted meanwhile"));
            });
            // A null action is ignored and doesn't disturb its neighbours.
            MainThreadDispatcher.EnqueueStatic(null);
            MainThreadDispatcher.EnqueueStatic(Note("second"));
        });
        Assert.Empty(Calls);
        Frame();
        Assert.Equal(["first", "second", "posted meanwhile"], Calls);
    }

    [Fact]
    public void After_an_exception_the_remaining_actions_run_in_the_next_frame()
    {
        MainThreadDispatcher.EnqueueStatic(() => throw new InvalidOperationException("broken"));
        MainThreadDispatcher.EnqueueStatic(Note("rest"));
        // The exception ends this frame's run and is logged. The failed action isn't repeated, and
        // "rest" stays queued for the next frame.
        Frame();
        Assert.Empty(Calls);
        Assert.Contains("broken", Assert.Single(Logged).Text);
        Frame();
        Assert.Equal(["rest"], Calls);
    }

    [Fact]
    public void Actions_run_with_the_frame_hooks_and_not_at_the_start_of_the_frame()
    {
        Assert.NotNull(MainThreadDispatcher.Instance);
        Frame();
        // This callback queues "dispatched" before "begins the frame" is noted, yet the expected
        // order is the reverse: the dispatcher runs after all work posted to the world.
        World.Post(() => MainThreadDispatcher.EnqueueStatic(Note("dispatched")));
        World.Post(Note("begins the frame"));
        World.Start(Routine());
        Frame();
        Assert.Equal(["begins the frame", "dispatched", "routine"], Calls);

        IEnumerator<Wait> Routine()
        {
            yield return Wait.NextFrame;
            Calls.Add("routine");
        }
    }

    [Fact]
    public void The_dispatcher_is_kept_across_scenes_and_a_second_one_removes_itself()
    {
        var host = new Node("scene object").Add<MainThreadDispatcher>();
        var second = new Node("another");
        second.Add<MainThreadDispatcher>();
        // The duplicate's whole node is gone as soon as Add returns, without waiting for a frame.
        Assert.False(second.Alive);
        World.Scenes.Load("next");
        Frame();
        Assert.Same(host, MainThreadDispatcher.Instance);
        host.Enqueue(Note("still there"));
        Frame();
        Assert.Equal(["still there"], Calls);
    }

    [Fact]
    public void Without_a_running_game_posting_does_nothing_and_there_is_no_routine_manager()
    {
        Assert.Same(RoutineManager.Instance, RoutineManager.Instance);
        World.Dispose();
        // The action is dropped rather than kept, so it doesn't appear after Restart either.
        MainThreadDispatcher.EnqueueStatic(Note("never"));
        Assert.Null(RoutineManager.Instance);
        Restart();
        Frame();
        Assert.Empty(Calls);
    }

    private static void OnAnotherThread(Action work)
    {
        var thread = new Thread(() => work());
        thread.Start();
        // Joining guarantees that everything has been posted before the test goes on to check
        // Calls or run a frame.
        thread.Join();
    }
}
