using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;

namespace KivoChess.Engine;

/// <summary>
/// The real app, driven by a test: without a display, on a clock that moves only when the test says so, with a finger that
/// follows a script, and with a data folder that is gone afterwards. An error in the log fails the test, unless it was expected.
/// A test that fails leaves the screen and the tree of that moment in TestResults.
/// </summary>
public sealed partial class TestRun : IDisposable
{
    public const double FrameSeconds = 1 / 60.0;
    private const int MaxSeconds = 30;
    private const int MaxErrorLines = 10;
    /// <summary>By this name test frameworks tell failed assertions from other exceptions.</summary>
    private const string AssertionMark = "IAssertionException";

    /// <summary>
    /// It drew the Arabic letters in the kept pictures. Another one is as good, but looks different. Unlike the game's own fonts this one has
    /// instructions for fitting letters to pixels, and not every system leaves them aside.
    /// </summary>
    private const string KeptArabicFont = "DejaVu Sans";

    private static volatile int _unansweredCount;
    private static TestRun? _currentRun;
    private static string? _worldOwner;
    private readonly Action<World> _startApp;
    private readonly WorldOptions _options;
    private readonly string _test;
    private readonly int _thread = Environment.CurrentManagedThreadId;
    private readonly List<LogLine> _errors = [];
    private readonly Dictionary<string, bool> _expectedErrors = [];       // by text: whether it came
    private int _unansweredBefore = _unansweredCount;
    private bool _hasEnded;

    private TestRun(Action<World> begin, WorldOptions options, string test)
    {
        (_startApp, _test) = (begin, test);
        _options = options with
        {
            Home = Directory.CreateTempSubdirectory("kivo").FullName,
            Window = options.Window with { Offscreen = true },
            Language = options.Language ?? "en",
            Dark = options.Dark ?? false,
            Region = options.Region ?? "en-US",
            Reachability = options.Reachability ?? Reachability.None,
            Seed = options.Seed ?? 1,
        };
        AppDomain.CurrentDomain.FirstChanceException += OnException;
    }

    /// <param name="now">Date and time of day where the player is.</param>
    /// <param name="options">All else that can be said; what it leaves open is the same in every run: English, light, offline.</param>
    public static TestRun Start<TApp>(DeviceProfile? profile = null, string now = "2026-03-19 12:00", WorldOptions? options = null,
        [CallerMemberName] string test = "", [CallerFilePath] string file = "") where TApp : IApp, new() =>
        Start(world => new TApp().Begin(world), profile, now, options, test, file);

    /// <inheritdoc cref="Start{TApp}"/>
    /// <param name="begin">Does what an app's <see cref="IApp.Begin"/> does.</param>
    public static TestRun Start(Action<World> begin, DeviceProfile? profile = null, string now = "2026-03-19 12:00", WorldOptions? options = null,
        [CallerMemberName] string test = "", [CallerFilePath] string file = "")
    {
        options ??= new();
        var name = $"{Path.GetFileNameWithoutExtension(file)}.{test.TrimStart('.')}";
        ClaimWorld(name);
        var run = _currentRun = new TestRun(begin, options with { Profile = profile ?? options.Profile }, name);
        try
        {
            run.Begin(DateTime.Parse(now, System.Globalization.CultureInfo.InvariantCulture));
            return run;
        }
        catch
        {
            run.Dispose();      // or the next test could not start either
            throw;
        }
    }

    /// <summary>
    /// A test that fails while it prepares has nobody to end its world. This does, and says whose it was: else all that follow would fail for it,
    /// and hide the one that matters. Whoever makes a world without a run calls it first.
    /// </summary>
    /// <param name="test">Who has the world from now on.</param>
    public static void ClaimWorld(string test)
    {
        if (World.CurrentOrNull is { } left)
        {
            Console.Error.WriteLine($"{_worldOwner} has left its world behind");
            if (_currentRun is { _hasEnded: false }) _currentRun.End();
            left.Dispose();
        }
        _worldOwner = test;
    }

    /// <summary>Another one after every <see cref="Restart"/>.</summary>
    public World World { get; private set; } = null!;

    public string Scene => World.Scenes.Current;

    /// <summary>How long a frame waits at most for work on other threads and for answers: enough for a machine with much else to do.</summary>
    public TimeSpan MaxWait { get; set; } = TimeSpan.FromMinutes(1);

    /// <summary>
    /// A server or an opponent of the test's own tells that it lets the game wait in vain. Frames wait for all others, so that their answers come in
    /// time however busy the machine is. Callable from any thread.
    /// </summary>
    public static void ReportUnanswered() => Interlocked.Increment(ref _unansweredCount);

    /// <summary>Draws every frame, into a window without a display. Only who measures wants that; a test has nobody who watches.</summary>
    public bool DrawsEveryFrame
    {
        set
        {
            _ = World.Window;
            World.Renderer.OnlyShoots = !value;
        }
    }

    public void Frames(int count)
    {
        for (; count > 0; count--)
        {
            WaitForWork();
            World.Frame();
            FailOnErrors();
        }
    }

    public void Seconds(double seconds) => Frames((int)Math.Ceiling(seconds / FrameSeconds - 1e-6));

    /// <summary>Lets the game run until this is true. Half a minute of game time is the limit.</summary>
    public void Until(Func<bool> test, [CallerArgumentExpression(nameof(test))] string what = "")
    {
        for (var frames = 0; !test(); frames++)
        {
            if (frames * FrameSeconds >= MaxSeconds) throw Fail($"Not within {MaxSeconds} seconds: {what}");
            Frames(1);
        }
    }

    /// <summary>The player ends the game and starts it again. The data folder stays, and the time of day goes on.</summary>
    /// <param name="meanwhile">What happens while the game does not run.</param>
    public void Restart(Action? meanwhile = null)
    {
        var now = World.Clock.Local;
        World.Hooks.Quit();
        World.Dispose();
        meanwhile?.Invoke();
        Begin(now);
    }

    /// <summary>The player turns the tablet.</summary>
    public void Rotate()
    {
        World.Screen.Hold(World.Screen.Orientation == Orientation.Portrait ? Orientation.Landscape : Orientation.Portrait);
        Frames(1);
    }

    /// <summary>Gives the window another size, as if the player had pulled at its edge. The game fills it, except with a phone's profile.</summary>
    public void Resize(float width, float height, float scale = 1)
    {
        var pixels = new System.Numerics.Vector2(width, height) * scale;
        if (World.HasWindow && World.Screen.Profile.Turns) World.Window.Resize(pixels);     // otherwise the screen would return to the window's size
        else World.Screen.Resize(pixels, scale);
        Frames(1);
    }

    /// <summary>The player puts the game into the background for so long, and comes back.</summary>
    public void Leave(double seconds)
    {
        World.IsAway = true;
        World.Hooks.Focus(false);
        Seconds(seconds);
        World.IsAway = false;
        World.Hooks.Focus(true);
        Frames(1);
    }

    /// <summary>The player leaves the network, or comes back into it.</summary>
    public void Connect(bool isConnected)
    {
        World.Network.Known = isConnected ? Reachability.Local : Reachability.None;
        Frames(1);
    }

    /// <summary>The player goes to the system's settings and chooses another language or theme there, while the game runs.</summary>
    public void Choose(string? language = null, bool? dark = null)
    {
        SkipWithoutFontFor(language);
        World.SystemSettings.Choose(language, dark);
        Frames(1);
    }

    /// <summary>Skips the test where no font of the system has Arabic letters. Whoever plays in Arabic need not ask.</summary>
    public static void SkipWithoutArabicFont()
    {
        if (World.Current.Shared<SystemFonts>().ArabicFont is null) throw new TestSkip("no font of this system has Arabic letters");
    }

    /// <summary>The lines of a file that the game wrote, found by its name without ending; none if it wrote no such file.</summary>
    public IReadOnlyList<string> Lines(string file)
    {
        World.Files.Finish();
        var found = Array.FindAll(Directory.GetFiles(World.Files.Home, $"{file}.*", SearchOption.AllDirectories), static path => !FileChange.IsCopy(path));
        return found.Length > 1 ? throw Fail($"The game wrote {found.Length} files called '{file}'") : [.. found.SelectMany(File.ReadLines)];
    }

    /// <summary>An error with this text in the log is right here. The test fails if it never comes.</summary>
    public void Expect(string error) => _expectedErrors.TryAdd(error, false);

    /// <summary>
    /// Compares the screen with the kept picture of this name in the test project's folder Pictures. Without one, or with the
    /// environment variable KEEP_PICTURES set, it is a look at the screen: saved in TestResults, or as the kept one.
    /// Whatever it shows, every text in it must have room.
    /// </summary>
    /// <param name="except">The end of the path to a label that is too short on purpose, such as a button that opens a list of long texts. An empty one means every label.</param>
    public void Picture(string name, string? except = null)
    {
        Frames(1);
        if (CutTexts(except) is { Count: > 0 } cut) throw Fail($"'{name}' shows texts without room: {string.Join(", ", cut)}");
        if (World.SystemSettings.Languages[0] == "ar" && !(OperatingSystem.IsLinux() && World.Shared<SystemFonts>().ArabicFont == KeptArabicFont))
            throw new TestSkip($"kept pictures show Arabic in {KeptArabicFont} as Linux draws it");
        using var now = TakePicture();
        if (KeptPictures.FindDifference(name, now) is { } difference) throw Fail(difference);
    }

    private void WaitForWork()
    {
        World.LetWorkEnd(MaxWait, () => _unansweredCount - _unansweredBefore);
        _unansweredBefore = _unansweredCount;
    }

    private void Begin(DateTime now)
    {
        var clock = new Clock { Zone = TimeZoneInfo.Utc };
        clock.StepBy(FrameSeconds);
        clock.Local = now;
        World = new(_options with { Clock = clock });
        World.Renderer.OnlyShoots = true;
        World.Log.Written += OnLogLine;
        SkipWithoutFontFor(_options.Language);
        _startApp(World);
    }

    /// <summary>Only the system's fonts can write Arabic, and a bare machine has none. A test that says which fonts there are wants just that.</summary>
    private void SkipWithoutFontFor(string? language)
    {
        if (language == "ar" && _options.FontFolders is null) SkipWithoutArabicFont();
    }

    private void OnLogLine(LogLine line)
    {
        if (line.Level >= LogLevel.Error) _errors.Add(line);
    }

    private void FailOnErrors()
    {
        if (TakeUnexpectedErrors() is { } text) throw Fail(text);
    }

    /// <summary>What the log held since the last time and nobody expected. The trace's end is the test runner's.</summary>
    private string? TakeUnexpectedErrors()
    {
        if (_errors.Count == 0) return null;
        var unexpected = _errors.Where(line => !IsExpected(line.Text)).Select(line => string.Join('\n', line.ToString().Split('\n').Take(MaxErrorLines))).ToList();
        _errors.Clear();
        return unexpected.Count > 0 ? string.Join('\n', unexpected) : null;
    }

    private bool IsExpected(string error)
    {
        var expected = _expectedErrors.Keys.Where(text => error.Contains(text, StringComparison.Ordinal)).ToList();
        expected.ForEach(text => _expectedErrors[text] = true);
        return expected.Count > 0;
    }

    /// <summary>A failed assertion ends the test, and what it saw would be gone.</summary>
    private void OnException(object? sender, FirstChanceExceptionEventArgs thrown)
    {
        if (Environment.CurrentManagedThreadId == _thread && thrown.Exception.GetType().GetInterface(AssertionMark) is not null) Console.Error.WriteLine(SaveMoment());
    }

    private TestFailure Fail(string problem) => new($"{problem}\n{SaveMoment()}");

    private string SaveMoment()
    {
        using var picture = TakePicture();
        return $"The screen and the tree: {KeptPictures.Save(_test, picture)}, {KeptPictures.Save(_test, TreeText.Of(World))}";
    }

    private Picture TakePicture()
    {
        var size = World.Screen.Pixels / World.Screen.Scale * KeptPictures.PixelsPerUnit;
        return World.Renderer.Shoot((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
    }

    public void Dispose()
    {
        if (_hasEnded) return;
        // A test that is failing already has said what is wrong.
        var failing = Marshal.GetExceptionPointers() != 0;
        try
        {
            if (failing && World is not null) SaveMoment();
        }
        finally { End(); }
        if (failing) return;
        if (TakeUnexpectedErrors() is { } text) throw new TestFailure(text);
        if (_expectedErrors.FirstOrDefault(pair => !pair.Value).Key is { } missing) throw new TestFailure($"This error never came: {missing}");
        string? file = null;        // not one that is still being read: that is soon over
        if (!SpinWait.SpinUntil(() => (file = FindOpenFile()) is null, TimeSpan.FromSeconds(10))) throw new TestFailure($"Still open: {file}");
    }

    /// <summary>Windows deletes no folder with an open file in it. Linux does, so that a test would fail on the other system alone.</summary>
    private string? FindOpenFile() => !OperatingSystem.IsLinux() ? null
        : Directory.GetFiles("/proc/self/fd").Select(static file => new FileInfo(file).LinkTarget)
            .FirstOrDefault(file => file?.StartsWith(_options.Home!, StringComparison.Ordinal) is true);

    private void End()
    {
        _hasEnded = true;
        AppDomain.CurrentDomain.FirstChanceException -= OnException;
        try { World?.Dispose(); }
        finally { Directory.Delete(_options.Home!, recursive: true); }
    }
}

/// <summary>What a test fails with where the game is not as the test says.</summary>
public sealed class TestFailure(string message) : Exception(message);

/// <summary>Ends a test that this machine cannot play. Its message says what is missing.</summary>
public sealed class TestSkip(string message) : Exception(message);
