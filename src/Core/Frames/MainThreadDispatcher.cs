using System.Collections.Concurrent;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Runs actions from any thread on the main thread, in the order in which they were added. An action that is added by
/// another one still runs in the same frame, unlike with <see cref="World.Post"/>.
/// </summary>
public sealed class MainThreadDispatcher : Component, IFrameHook, IAppHook
{
    /// <summary>
    /// Data that outlives the dispatcher. Actions that are added while there is no dispatcher wait for the next one.
    /// </summary>
    private sealed class SharedState
    {
        public readonly ConcurrentQueue<Action> Actions = new();
        public MainThreadDispatcher? Dispatcher;
        public volatile bool IsInitialized;
        public volatile bool IsQuitting;
    }

    private static SharedState Current => World.Current.Shared<SharedState>();

    /// <summary>
    /// The dispatcher, which is created if necessary, or null once the game is ending. Only for the main thread.
    /// </summary>
    public static MainThreadDispatcher? Instance
    {
        get
        {
            if (Current is { Dispatcher: null, IsQuitting: false })
                new Node(nameof(MainThreadDispatcher)).Add<MainThreadDispatcher>();
            return Current.Dispatcher;
        }
    }

    /// <summary>
    /// Runs an action on the main thread. Can be called from any thread. Does nothing after the game has ended.
    /// </summary>
    public static void EnqueueStatic(Action? action)
    {
        if (World.CurrentOrNull is { } world)
            Enqueue(action, world);
    }

    public void Enqueue(Action? action) => Enqueue(action, World);

    private static void Enqueue(Action? action, World world)
    {
        if (action is null)
            return;
        var run = world.Shared<SharedState>();
        run.Actions.Enqueue(action);
        if (run.IsInitialized)
            return;
        if (run.IsQuitting)
            world.Log.Warn(
                "The main-thread dispatcher is not initialised. Ignore this if one is present in the scene."
            );
        else
            world.Post(static () => _ = Instance); // only the main thread may change the node tree
    }

    /// <summary>Runs all waiting actions. If one throws, the remaining ones run in the next frame.</summary>
    public void OnFrame()
    {
        while (Current.Actions.TryDequeue(out var action))
            action();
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
        Current.Dispatcher = this;
        Current.IsInitialized = true;
        Node.KeepAcrossScenes();
    }

    protected override void OnDestroyed()
    {
        if (Current.Dispatcher == this)
            Current.Dispatcher = null;
    }
}
