using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace KivoChess.Engine;

/// <summary>
/// Everything that runs: one tree of objects and the services around it. There is one world per process at a time,
/// and all of it belongs to the main thread, except <see cref="Post"/> and <see cref="Log"/>.
/// </summary>
public sealed class World : IDisposable
{
    /// <summary>What the log says once the player sees something: where start-up ends.</summary>
    public const string FirstPicture = "The first picture is shown";

    private static readonly TimeSpan MaxStandstill = TimeSpan.FromSeconds(0.5);

    private static World? _current;
    private readonly ConcurrentQueue<Action> _posted = new();
    private readonly List<Task> _awaitedTasks = [];
    private readonly ConcurrentDictionary<Type, object> _shared = new();
    private Window? _window;
    private TextStore? _store;
    private ShutdownWatchdog? _shutdownWatchdog;
    private PosixSignalRegistration? _logOut, _closedTerminal;
    private volatile bool _isQuitting, _isLoggingOut;

    public World(WorldOptions options)
    {
        if (_current is not null) throw new InvalidOperationException("There is a world already");
        Options = options;
#pragma warning disable RS0030     // the one place where the game's chance comes from
        Random = options.Seed is { } seed ? new(seed) : new();
#pragma warning restore RS0030
        Log = new(Post);
        Clock = options.Clock;
        Screen = new(options.Profile, Log);
        Files = new(options.Home, Log);
        Native = new(Log, Post);
        Network = new(options.Reachability);
        SystemSettings = new(options.Language, options.Dark, options.Region, Log);
        Speakers = new(Clock, Log, pretend: options.Window.Offscreen);
        Renderer = new(this);
        Layout = new(this);
        Routines = new(this);
        Tweens = new(this);
        Keyboard = new(this);
        Input = new(this);
        Hooks = new(this);
        Root = new("World", this);
        Assets = new(this, Files.Shipped);
        Scenes = new(this);
        _current = this;        // last: a world that could not be made is not in the next one's way
        if (SystemSettings.Languages[0].StartsWith("ar", StringComparison.Ordinal)) Shared<SystemFonts>();     // its first picture needs them
    }

    public static World Current => _current ?? throw new InvalidOperationException("There is no world");

    /// <summary>For those who may be called before the run or after it, such as work on other threads.</summary>
    public static World? CurrentOrNull => _current;

    public WorldOptions Options { get; }
    public Node Root { get; }
    public Scenes Scenes { get; }
    public Assets Assets { get; }
    public Random Random { get; }
    public Log Log { get; }
    public Renderer Renderer { get; }
    public Camera Camera => Renderer.Camera;
    public Clock Clock { get; }
    public Screen Screen { get; }
    public Pointers Input { get; }
    public Keyboard Keyboard { get; }
    public Files Files { get; }
    public TextStore Store => _store ??= new(Files);
    public NativeBridge Native { get; }
    public Network Network { get; }
    public SystemSettings SystemSettings { get; }

    /// <summary>Opened by whoever needs it first: most tests never look at a picture.</summary>
    public Window Window => _window ??= OpenWindow();

    /// <summary>False until someone needs one.</summary>
    public bool HasWindow => _window is not null;

    /// <summary>Whether the player can see the game. Without a window there is nobody to hide it from.</summary>
    public bool Visible => !IsAway && !(_window?.IsHiddenOrMinimised ?? false);

    /// <summary>A test's player does something else.</summary>
    internal bool IsAway { get; set; }

    /// <summary>
    /// Set while a page of the system's own lies over the game, such as an advertisement: what "back" does there.
    /// The game hears of it as on a phone, by losing the focus and getting it back.
    /// </summary>
    public Action? Cover
    {
        get;
        set
        {
            var wasFree = field is null;
            field = value;
            if (wasFree != value is null) Hooks.Focus(value is null);
        }
    }

    internal Speakers Speakers { get; }
    internal Hooks Hooks { get; }
    internal LayoutRunner Layout { get; }
    internal RoutineRunner Routines { get; }
    internal TweenRunner Tweens { get; }

    /// <summary>Runs work on the main thread, at the start of a later frame. May be called from any thread.</summary>
    public void Post(Action work) => _posted.Enqueue(work);

    /// <summary>
    /// Tells of work on other threads whose end the game waits for. A test lets it end before game time goes on, so that
    /// nothing in it depends on the machine's speed. Main thread only.
    /// </summary>
    public T Awaited<T>(T work) where T : Task
    {
        _awaitedTasks.RemoveAll(static task => task.IsCompleted);
        _awaitedTasks.Add(work);
        return work;
    }

    /// <summary>What takes longer is left to itself.</summary>
    /// <param name="getUnansweredCount">So many hang on purpose by now, and nobody waits for them.</param>
    internal void WaitForWork(TimeSpan maxTime, Func<int> getUnansweredCount)
    {
        if (_awaitedTasks.Count == 0) return;
        SpinWait.SpinUntil(() => _awaitedTasks.Count(static task => !task.IsCompleted) <= getUnansweredCount(), maxTime);
        _awaitedTasks.Clear();
    }

    /// <summary>Starts a routine that belongs to nobody and outlives scenes.</summary>
    public Routine Start(IEnumerator<Wait> steps) => Routines.Start(steps, owner: null);

    /// <summary>
    /// The one object of this type in this run. It takes the place of static fields, so that every run starts clean.
    /// Callable from any thread.
    /// </summary>
    public T Shared<T>() where T : class, new() => (T)_shared.GetOrAdd(typeof(T), static _ => new T());

    /// <summary>The first active component of this kind, in the order of the tree.</summary>
    public T? First<T>() where T : class => All<T>().FirstOrDefault();

    public IEnumerable<T> All<T>() where T : class
    {
        List<T> found = [];
        Root.Collect(found, activeOnly: true);
        return found;
    }

    /// <summary>One frame. The order is what the game's timing rests on.</summary>
    /// <returns>Whether a new picture was shown.</returns>
    public bool Frame()
    {
        Clock.Advance();
        Files.BeginGroup();
        RunPosted();
        _window?.Poll(Input);
        Input.HandleEvents();
        Scenes.LoadRequestedScene();
        Hooks.StartNewComponents();
        Hooks.Frame();
        Routines.Run();
        Tweens.Run();
        Hooks.Late();
        Hooks.StartNewComponents();               // windows opened meanwhile start too: nothing is drawn that has not started
        Layout.Run();
        var drew = Renderer.DrawIfChanged();
        Routines.RunEndOfFrame();       // also when nothing was drawn
        Speakers.CloseIfSilent();
        _store?.Flush();
        Files.EndGroup();
        return drew;
    }

    /// <summary>Brings all layout up to date inside the call, size hooks included.</summary>
    public void LayOutNow() => Layout.Run();

    /// <summary>
    /// Frames until someone calls <see cref="Quit"/>: at the display's pace while pictures change, else 60 a second, and 10 while nobody can see
    /// them. Who logs out, shuts the machine down or closes the terminal ends the game in order.
    /// </summary>
    public void Run()
    {
        _logOut = PosixSignalRegistration.Create(PosixSignal.SIGTERM, OnEndSignal);
        _closedTerminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, OnEndSignal);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, OnEndSignal);
        var window = Window;
        _shutdownWatchdog = new(this, window);
        var next = Stopwatch.GetTimestamp();
        var shown = false;
        while (!_isQuitting)
        {
            var drew = Frame();
            if (drew && !shown)
            {
                Log.Info(FirstPicture);
                Shared<SystemFonts>();      // most games never need them, so they wait until nobody waits for the game
            }
            shown |= drew;
            var most = window.IsHiddenOrMinimised ? 10 : drew && window.WaitsForDisplay ? 250 : 60;      // some drivers only claim to wait for the display
            var now = Stopwatch.GetTimestamp();
            next = Math.Max(now, next + Stopwatch.Frequency / most);
            Thread.Sleep(Stopwatch.GetElapsedTime(now, next));
        }
        Hooks.Quit();
    }

    /// <summary>May be called from any thread.</summary>
    public void Quit() => _isQuitting = true;

    internal bool IsQuitting => _isQuitting;

    private void OnEndSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        _isLoggingOut |= signal.Signal != PosixSignal.SIGINT;
        Quit();
        // Windows ends the process as soon as this returns, except after Ctrl+C.
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT) Thread.Sleep(Timeout.Infinite);
    }

    private Window OpenWindow()
    {
        var window = new Window(Screen, Options.Window);
        TellDrawing();
        window.DrawingChanged += TellDrawing;
        window.FocusChanged += focused =>
        {
            if (focused) Clock.UpdateZone();
            if (Cover is null) Hooks.Focus(focused);
        };
        window.RedrawNeeded += Renderer.RedrawAll;
        window.DrawRequested += () =>
        {
            LayOutNow();
            Renderer.DrawIfChanged();
        };
        Renderer.Window = window;
        Scenes.Loaded += _ => window.Gpu?.PurgeUnlockedResources(scratchResourcesOnly: false);      // nobody draws the old scene any more
        window.SystemChanged += SystemSettings.RaiseChanged;
        window.CloseRequested += Quit;
        return window;

        void TellDrawing() => Log.Info($"The game draws {window.Drawing}");
    }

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
        Quit();
        Scenes.DestroyAll();
        _store?.Flush();
        // On a slow disk a window that stands still would be ended by force, by the player or the desktop, and with it what is just being saved.
        // At a log-out nobody sees it, and the display may be gone already: whoever speaks to it then is ended at once.
        if (!SpinWait.SpinUntil(() => _isLoggingOut || !Files.IsWriting, MaxStandstill)) _window?.Hide();
        Files.Dispose();
        _logOut?.Dispose();     // not before: who closes the game may shut the machine down while a slow disk still saves
        _closedTerminal?.Dispose();
        Speakers.Dispose();
        Renderer.Dispose();
        _window?.Dispose();
        _shutdownWatchdog?.Dispose();
        Log.Close();
        _current = null;
    }
}
