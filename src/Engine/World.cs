using System.Collections.Concurrent;

namespace KivoChess.Engine;

/// <summary>
/// Everything that runs: one tree of objects and the services around it. There is one world per process at a time,
/// and all of it belongs to the main thread, except <see cref="Post"/> and <see cref="Log"/>.
/// </summary>
public sealed class World : IDisposable
{
    private static World? _current;
    private readonly ConcurrentQueue<Action> _posted = new();
    private readonly Dictionary<Type, object> _shared = [];
    private bool _quitting;

    public World(WorldOptions options)
    {
        if (_current is not null) throw new InvalidOperationException("There is a world already");
        _current = this;
        Options = options;
        Random = options.Seed is { } seed ? new(seed) : new();
        Log = new();
        Renderer = new(this);
        Layout = new(this);
        Routines = new(this);
        Tweens = new(this);
        Hooks = new(this);
        Root = new("World", this);
        Scenes = new(this);
    }

    public static World Current => _current ?? throw new InvalidOperationException("There is no world");

    public WorldOptions Options { get; }
    public Node Root { get; }
    public Scenes Scenes { get; }
    public Random Random { get; }
    public Log Log { get; }

    internal Hooks Hooks { get; }
    internal Renderer Renderer { get; }
    internal LayoutRunner Layout { get; }
    internal RoutineRunner Routines { get; }
    internal TweenRunner Tweens { get; }

    /// <summary>Runs work on the main thread, at the start of a later frame. May be called from any thread.</summary>
    public void Post(Action work) => _posted.Enqueue(work);

    /// <summary>Starts a routine that belongs to nobody and outlives scenes.</summary>
    public Routine Start(IEnumerator<Wait> steps) => Routines.Start(steps, owner: null)!;

    /// <summary>The one object of this type in this run. It takes the place of static fields, so that every run starts clean.</summary>
    public T Shared<T>() where T : class, new()
    {
        if (_shared.TryGetValue(typeof(T), out var known)) return (T)known;
        var made = new T();
        _shared.Add(typeof(T), made);
        return made;
    }

    /// <summary>The first active component of this kind, in the order of the tree.</summary>
    public T? First<T>() where T : class => All<T>().FirstOrDefault();

    public IEnumerable<T> All<T>() where T : class
    {
        List<T> found = [];
        Root.Collect(found, activeOnly: true);
        return found;
    }

    /// <summary>One frame. The order is what the game's timing rests on.</summary>
    public void Frame()
    {
        RunPosted();
        Scenes.ChangeIfAsked();
        Hooks.StartNew();
        Hooks.Frame();
        Routines.Run();
        Tweens.Run();
        Hooks.Late();
        Hooks.StartNew();               // windows opened meanwhile start too: nothing is drawn that has not started
        Layout.Run();
        Renderer.DrawIfChanged();
        Routines.RunEndOfFrame();       // also when nothing was drawn
    }

    /// <summary>Frames until someone calls <see cref="Quit"/>.</summary>
    public void Run()
    {
        while (!_quitting) Frame();
        Hooks.Quit();
    }

    public void Quit() => _quitting = true;

    /// <summary>Work that is posted meanwhile waits for the next frame.</summary>
    private void RunPosted()
    {
        for (var count = _posted.Count; count > 0 && _posted.TryDequeue(out var work); count--)
        {
            try { work(); }
            catch (Exception problem) { Log.Error(problem, work.Method.DeclaringType); }
        }
    }

    public void Dispose()
    {
        if (_current != this) return;
        Scenes.End();
        _current = null;
    }
}
