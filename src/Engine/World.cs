using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace KivoChess.Engine;

/// <summary>
/// Contains the tree of all objects and the services of the game. Each process has one world at a time. It may only be
/// used on the main thread, except for <see cref="Post"/> and <see cref="Log"/>.
/// </summary>
public sealed class World : IDisposable
{
    /// <summary>Line in the log that marks the end of the start: the player sees the first frame.</summary>
    public const string FirstPictureMessage = "The first picture is shown";

    private static readonly TimeSpan MaxFrozenWindowTime = TimeSpan.FromSeconds(0.5);

    private static World? _current;
    private readonly ConcurrentQueue<Action> _posted = new();
    private readonly List<Task> _awaitedTasks = [];
    private readonly ConcurrentDictionary<Type, object> _shared = new();
    private Window? _window;
    private TextStore? _textStore;
    private ShutdownWatchdog? _shutdownWatchdog;
    private PosixSignalRegistration? _logOutSignal;
    private PosixSignalRegistration? _terminalClosedSignal;
    private volatile bool _isQuitting;
    private volatile bool _isLoggingOut;

    public World(WorldOptions options)
    {
        if (_current is not null)
            throw new InvalidOperationException("There is already a world, which has to be disposed first");
        Options = options;
#pragma warning disable RS0030     // the only source of randomness in the game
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
        _current = this; // set last, so that a world whose creation failed does not block the next one
        if (SystemSettings.Languages[0].StartsWith("ar", StringComparison.Ordinal))
            Shared<SystemFonts>(); // needed for the first frame
    }

    public static World Current => _current ?? throw new InvalidOperationException("There is no world");

    /// <summary>
    /// Current world, or null. For code that may run before or after the game, such as work on other threads.
    /// </summary>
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
    public InputDispatcher Input { get; }
    public Keyboard Keyboard { get; }
    public Files Files { get; }
    public TextStore TextStore => _textStore ??= new(Files);
    public NativeBridge Native { get; }
    public Network Network { get; }
    public SystemSettings SystemSettings { get; }

    /// <summary>The game's window. Opened when it is first used, because most tests need none.</summary>
    public Window Window => _window ??= OpenWindow();

    /// <summary>Whether the window has been opened.</summary>
    public bool HasWindow => _window is not null;

    /// <summary>
    /// Whether the player can see the game. Always true without a window, except in tests that leave the game.
    /// </summary>
    public bool Visible => !IsHiddenByTest && !(_window?.IsHiddenOrMinimised ?? false);

    /// <summary>Whether a test simulates a player who uses another program.</summary>
    internal bool IsHiddenByTest { get; set; }

    /// <summary>
    /// Action of the back key while a system page, such as an ad, covers the game. Null if there is none. As on a
    /// phone, the game loses the focus while it is covered.
    /// </summary>
    public Action? SystemPageBackAction
    {
        get;
        set
        {
            var wasFree = field is null;
            field = value;
            if (wasFree != value is null)
                Hooks.Focus(value is null);
        }
    }

    internal Speakers Speakers { get; }
    internal Hooks Hooks { get; }
    internal LayoutRunner Layout { get; }
    internal RoutineRunner Routines { get; }
    internal TweenRunner Tweens { get; }

    /// <summary>Runs an action on the main thread at the start of a later frame. Callable from any thread.</summary>
    public void Post(Action work) => _posted.Enqueue(work);

    /// <summary>
    /// Registers work on other threads that the game waits for. Tests let it finish before game time continues, so that
    /// the result does not depend on the machine's speed. Main thread only.
    /// </summary>
    public T RegisterTask<T>(T work)
        where T : Task
    {
        _awaitedTasks.RemoveAll(static task => task.IsCompleted);
        _awaitedTasks.Add(work);
        return work;
    }

    /// <summary>Waits for registered work, up to a maximum time.</summary>
    /// <param name="getUnansweredCount">
    /// Returns the number of tasks that never finish on purpose and are not waited for.
    /// </param>
    internal void WaitForWork(TimeSpan maxTime, Func<int> getUnansweredCount)
    {
        if (_awaitedTasks.Count == 0)
            return;
        SpinWait.SpinUntil(
            () => _awaitedTasks.Count(static task => !task.IsCompleted) <= getUnansweredCount(),
            maxTime
        );
        _awaitedTasks.Clear();
    }

    /// <summary>Starts a routine that has no owner and continues when the scene changes.</summary>
    public Routine Start(IEnumerator<Wait> steps) => Routines.Start(steps, owner: null);

    /// <summary>
    /// Returns the only object of this type in this run. Used instead of static fields, so that each run starts with
    /// new objects. Callable from any thread.
    /// </summary>
    public T Shared<T>()
        where T : class, new() => (T)_shared.GetOrAdd(typeof(T), static _ => new T());

    /// <summary>Returns the first active component of this type, in the order of the tree.</summary>
    public T? First<T>()
        where T : class => All<T>().FirstOrDefault();

    public IEnumerable<T> All<T>()
        where T : class
    {
        List<T> found = [];
        Root.Collect(found, activeOnly: true);
        return found;
    }

    /// <summary>Runs one frame. The game's timing depends on this order.</summary>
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
        Hooks.RunFrame();
        Routines.Run();
        Tweens.Run();
        Hooks.RunLateFrame();
        // Also starts windows that were opened in this frame, so that they are not drawn before.
        Hooks.StartNewComponents();
        Layout.Run();
        var drew = Renderer.DrawIfChanged();
        Routines.RunEndOfFrame(); // called even if no picture was drawn
        Speakers.CloseIfSilent();
        _textStore?.Flush();
        Files.EndGroup();
        return drew;
    }

    /// <summary>Updates the whole layout inside the call, including size hooks.</summary>
    public void LayOutNow() => Layout.Run();

    /// <summary>
    /// Runs frames until <see cref="Quit"/> is called: at the display's rate while the picture changes, otherwise 60 in
    /// a second, and 10 while nobody can see the game. Saves and ends the game when the player logs out, shuts down or
    /// closes the terminal.
    /// </summary>
    public void Run()
    {
        _logOutSignal = PosixSignalRegistration.Create(PosixSignal.SIGTERM, OnEndSignal);
        _terminalClosedSignal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, OnEndSignal);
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
                Log.Info(FirstPictureMessage);
                Shared<SystemFonts>(); // most games never need these fonts, so they are only searched after the start
            }
            shown |= drew;
            var most =
                window.IsHiddenOrMinimised ? 10
                : drew && window.HasVSync ? 250
                : 60; // limited with VSync too, because some drivers do not really wait for the display
            var now = Stopwatch.GetTimestamp();
            next = Math.Max(now, next + Stopwatch.Frequency / most);
            // Sleeps instead of waiting for events, because waiting with a time-out would keep a processor core busy
            // under some drivers.
            Thread.Sleep(Stopwatch.GetElapsedTime(now, next));
        }
        Hooks.Quit();
    }

    /// <summary>Ends the game after the current frame. Callable from any thread.</summary>
    public void Quit() => _isQuitting = true;

    internal bool IsQuitting => _isQuitting;

    private void OnEndSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        _isLoggingOut |= signal.Signal != PosixSignal.SIGINT;
        Quit();
        // Windows ends the process as soon as this method returns, except after Ctrl+C.
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT)
            Thread.Sleep(Timeout.Infinite);
    }

    private Window OpenWindow()
    {
        var window = new Window(Screen, Options.Window);
        LogDrawingMethod();
        window.DrawingMethodChanged += LogDrawingMethod;
        window.FocusChanged += focused =>
        {
            if (focused)
                Clock.UpdateZone();
            if (SystemPageBackAction is null)
                Hooks.Focus(focused);
        };
        window.RedrawNeeded += Renderer.RedrawAll;
        window.DrawRequested += () =>
        {
            LayOutNow();
            Renderer.DrawIfChanged();
        };
        Renderer.Window = window;
        // Frees the old scene's images on the graphics card.
        Scenes.Loaded += _ => window.Gpu?.PurgeUnlockedResources(scratchResourcesOnly: false);
        window.SystemSettingsChanged += SystemSettings.RaiseChanged;
        window.CloseRequested += Quit;
        return window;

        void LogDrawingMethod() => Log.Info($"The game draws {window.DrawingMethod}");
    }

    /// <summary>Runs the posted actions. Actions that are posted meanwhile run in the next frame.</summary>
    private void RunPosted()
    {
        for (var count = _posted.Count; count > 0 && _posted.TryDequeue(out var work); count--)
        {
            try
            {
                work();
            }
            catch (Exception problem)
            {
                Log.Error(problem, work.Method.DeclaringType);
            }
        }
    }

    public void Dispose()
    {
        if (_current != this)
            return;
        Quit();
        Scenes.DestroyAll();
        _textStore?.Flush();
        // If saving takes long on a slow disk, the window is hidden. Otherwise the player or the desktop might kill the
        // frozen game, and the data would be lost. Not done at a log-out, because the display may be gone already, and
        // using it would end the process at once.
        if (!SpinWait.SpinUntil(() => _isLoggingOut || !Files.IsWriting, MaxFrozenWindowTime))
            _window?.Hide();
        Files.Dispose();
        // Shutdown signals are handled until now, because a player who closes the game may shut the machine down while
        // a slow disk is still saving.
        _logOutSignal?.Dispose();
        _terminalClosedSignal?.Dispose();
        Speakers.Dispose();
        Renderer.Dispose();
        _window?.Dispose();
        _shutdownWatchdog?.Dispose();
        Log.Close();
        _current = null;
    }
}
