/*
 * Follows work from MainThreadDispatcher.EnqueueStatic or Enqueue until a frame runs it. Tests
 * queue notes, advance the world with Frame and compare the order in Calls; failures are looked up
 * in Logged. Node and scene changes show which dispatcher survives, and disposing of the world
 * shows what happens to work when no game is running.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Frames;

public sealed class PostingToTheMainThread : WorldTest
{
    [Fact]
    public void Work_from_another_thread_runs_in_the_next_frame_together_with_what_it_posts()
    {
        // Taken on the test's own thread, so the queued action can tell whether it runs there or
        // on the posting thread.
        var main = Environment.CurrentManagedThreadId;
        OnAnotherThread(() =>
        {
            MainThreadDispatcher.EnqueueStatic(() =>
            {
                Calls.Add(Environment.CurrentManagedThreadId == main ? "first" : "wrong thread");
                MainThreadDispatcher.EnqueueStatic(Note("posted meanwhile"));
            });
            MainThreadDispatcher.EnqueueStatic(null);
            MainThreadDispatcher.EnqueueStatic(Note("second"));
        });
        // Nothing may run at the time of posting, even though the posting thread has already
        // finished.
        Assert.Empty(Calls);
        Frame();
        Assert.Equal(["first", "second", "posted meanwhile"], Calls);
    }

    [Fact]
    public void Work_that_fails_is_gone_and_the_rest_runs_a_frame_later()
    {
        MainThreadDispatcher.EnqueueStatic(() => throw new InvalidOperationException("broken"));
        MainThreadDispatcher.EnqueueStatic(Note("rest"));
        Frame();
        Assert.Empty(Calls);
        // Exactly one entry is expected, so the failure is logged once and the work behind it
        // causes no further error.
        Assert.Contains("broken", Assert.Single(Logged).Text);
        Frame();
        Assert.Equal(["rest"], Calls);
    }

    [Fact]
    public void It_runs_among_the_per_frame_hooks_and_not_with_the_work_that_begins_a_frame()
    {
        Assert.NotNull(MainThreadDispatcher.Instance);
        Frame();
        World.Post(() => MainThreadDispatcher.EnqueueStatic(Note("dispatched")));
        World.Post(Note("begins the frame"));
        World.Start(Routine());
        // One frame shows three stages in order: work posted to the world, then the dispatcher,
        // then routines that waited for the next frame.
        Frame();
        Assert.Equal(["begins the frame", "dispatched", "routine"], Calls);

        IEnumerator<Wait> Routine()
        {
            yield return Wait.NextFrame;
            Calls.Add("routine");
        }
    }

    [Fact]
    public void There_is_one_host_which_outlives_scenes_and_a_second_one_removes_itself()
    {
        var host = new Node("scene object").Add<MainThreadDispatcher>();
        var second = new Node("another");
        second.Add<MainThreadDispatcher>();
        Assert.False(second.Alive);
        World.Scenes.Load("next");
        Frame();
        // Loading a scene neither destroys the first host nor replaces it, although it sat on an
        // ordinary node.
        Assert.Same(host, MainThreadDispatcher.Instance);
        host.Enqueue(Note("still there"));
        Frame();
        Assert.Equal(["still there"], Calls);
    }

    [Fact]
    public void Before_and_after_the_run_posting_does_nothing_and_there_is_no_host_for_routines()
    {
        Assert.Same(RoutineManager.Instance, RoutineManager.Instance);
        // Between Dispose and Restart there is no running world: posting must not throw, and
        // RoutineManager.Instance gives null instead of making a new manager.
        World.Dispose();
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
        thread.Join();
    }
}
