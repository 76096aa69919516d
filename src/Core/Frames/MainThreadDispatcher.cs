using System.Collections.Concurrent;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Runs work from any thread on the main thread, in the order in which it was posted. Unlike <see cref="World.Post"/>,
/// which begins a frame, it runs among the per-frame hooks, and what is posted meanwhile still runs in the same frame.
/// </summary>
public sealed class MainThreadDispatcher : Component, IFrameHook, IAppHook
{
    /// <summary>Outlives the hosts: what is posted while there is none waits for the next.</summary>
    private sealed class SharedState
    {
        public readonly ConcurrentQueue<Action> Actions = new();
        public MainThreadDispatcher? Dispatcher;
        public volatile bool IsInitialized, IsQuitting;
    }

    private static SharedState Current => World.Current.Shared<SharedState>();

    /// <summary>The host, made if there is none yet; null once the game is about to end. Main thread only.</summary>
    public static MainThreadDispatcher? Instance
    {
        get
        {
            if (Current is { Dispatcher: null, IsQuitting: false }) new Node(nameof(MainThreadDispatcher)).Add<MainThreadDispatcher>();
            return Current.Dispatcher;
        }
    }

    /// <summary>Callable from any thread, also when the game is over: then nothing happens any more.</summary>
    public static void EnqueueStatic(Action? action)
    {
        if (World.CurrentOrNull is { } world) Enqueue(action, world);
    }

    public void Enqueue(Action? action) => Enqueue(action, World);

    private static void Enqueue(Action? action, World world)
    {
        if (action is null) return;
        var run = world.Shared<SharedState>();
        run.Actions.Enqueue(action);
        if (run.IsInitialized) return;
        if (run.IsQuitting) world.Log.Warn("The main-thread dispatcher is not initialised. Ignore this if one is present in the scene.");
        else world.Post(static () => _ = Instance);     // only the main thread may touch the tree
    }

    /// <summary>An action that fails ends the pass; those behind it wait for the next frame.</summary>
    public void OnFrame()
    {
        while (Current.Actions.TryDequeue(out var action)) action();
    }

    public void OnFocus(bool focused) { }

    public void OnQuit() => Current.IsQuitting = true;

    protected override void OnCreated()
    {
        if (Current.Dispatcher is not null)
        {
            Node.Destroy();
            return;
        }
        (Current.Dispatcher, Current.IsInitialized) = (this, true);
        Node.KeepAcrossScenes();
    }

    protected override void OnDestroyed()
    {
        if (Current.Dispatcher == this) Current.Dispatcher = null;
    }
}
