using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;

namespace KivoChess.Engine;

/// <summary>
/// Runs the real app in a test: without a display, with a clock that the test controls, a simulated finger, and a
/// temporary data folder. An error in the log fails the test unless it was expected, and so does a warning about a
/// fault that the game has repaired itself. A failed test saves the screen and the tree in TestResults.
/// </summary>
public sealed partial class TestRun : IDisposable
{
    public const double FrameSeconds = 1 / 60.0;
    private const int MaxSecondsUntilTrue = 30;
    private const int MaxErrorLines = 10;

    /// <summary>Interface by which test frameworks distinguish failed assertions from other exceptions.</summary>
    private const string AssertionMark = "IAssertionException";

    /// <summary>
    /// Font of the Arabic letters in the stored pictures. With another font, the pictures would differ.
    /// </summary>
    private const string ReferenceArabicFont = "DejaVu Sans";

    private static volatile int _unansweredRequestCount;
    private static TestRun? _currentRun;
    private static string? _worldOwner;
    private readonly Action<World> _startApp;
    private readonly WorldOptions _options;
    private readonly string _test;
    private readonly int _thread = Environment.CurrentManagedThreadId;
    private readonly List<LogLine> _errors = [];

    // Texts of the expected errors. The value is true if the error has been logged or may be missing.
    private readonly Dictionary<string, bool> _expectedErrors = [];
    private int _lastUnansweredRequestCount = _unansweredRequestCount;
    private bool _hasEnded;

    private TestRun(Action<World> begin, WorldOptions options, string test)
    {
        _startApp = begin;
        _test = test;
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

    /// <param name="now">Date and time of day at the player's location.</param>
    /// <param name="options">
    /// All other options. Those that are not set are the same in each run: English, light theme, offline.
    /// </param>
    public static TestRun Start<TApp>(
        DeviceProfile? profile = null,
        string now = "2026-03-19 12:00",
        WorldOptions? options = null,
        [CallerMemberName] string test = "",
        [CallerFilePath] string file = ""
    )
        where TApp : IApp, new() => Start(world => new TApp().Begin(world), profile, now, options, test, file);

    /// <inheritdoc cref="Start{TApp}"/>
    /// <param name="begin">Does the same as an app's <see cref="IApp.Begin"/>.</param>
    public static TestRun Start(
        Action<World> begin,
        DeviceProfile? profile = null,
        string now = "2026-03-19 12:00",
        WorldOptions? options = null,
        [CallerMemberName] string test = "",
        [CallerFilePath] string file = ""
    )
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
            run.Dispose(); // otherwise the next test could not start
            throw;
        }
    }

    /// <summary>
    /// Disposes the world that an earlier test has left behind, for example because it failed while it was being
    /// prepared, and names that test. Otherwise all later tests would fail and hide the real cause. Has to be called
    /// before a test creates a world without a run.
    /// </summary>
    /// <param name="test">Name of the test that owns the next world.</param>
    public static void ClaimWorld(string test)
    {
        if (World.CurrentOrNull is { } left)
        {
            Console.Error.WriteLine($"{_worldOwner} has left its world behind");
            if (_currentRun is { _hasEnded: false })
                _currentRun.End();
            left.Dispose();
        }
        _worldOwner = test;
    }

    /// <summary>The app's current world. <see cref="Restart"/> creates another one.</summary>
    public World World { get; private set; } = null!;

    public string Scene => World.Scenes.Current;

    /// <summary>
    /// Maximum time that a frame waits for other threads and for responses. Long enough for a busy machine.
    /// </summary>
    public TimeSpan MaxWait { get; set; } = TimeSpan.FromMinutes(1);

    /// <summary>
    /// Tells all runs that one request will never get a response, because a test's server or opponent leaves it open on
    /// purpose. Frames wait for all other requests, so that a slow machine does not change the result. Callable from
    /// any thread.
    /// </summary>
    public static void ReportUnansweredRequest() => Interlocked.Increment(ref _unansweredRequestCount);

    /// <summary>
    /// Whether to draw each frame, into a window without a display. Only needed for measurements, because nobody
    /// watches a test.
    /// </summary>
    public bool DrawsEveryFrame
    {
        set
        {
            _ = World.Window;
            World.Renderer.DrawsNoFrames = !value;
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

    /// <summary>Runs the game until the test is true. Fails after half a minute of game time.</summary>
    public void Until(Func<bool> test, [CallerArgumentExpression(nameof(test))] string what = "")
    {
        for (var frames = 0; !test(); frames++)
        {
            if (frames * FrameSeconds >= MaxSecondsUntilTrue)
                throw CreateFailure($"Not within {MaxSecondsUntilTrue} seconds: {what}");
            Frames(1);
        }
    }

    /// <summary>
    /// Ends the game and starts it again. The data folder stays, and the clock continues. If the game had a window, it
    /// opens at its last place.
    /// </summary>
    /// <param name="meanwhile">Called while the game is not running.</param>
    public void Restart(Action? meanwhile = null)
    {
        var now = World.Clock.Local;
        var hadWindow = World.HasWindow;
        World.Hooks.Quit();
        World.Dispose();
        meanwhile?.Invoke();
        Begin(now, hadWindow);
    }

    /// <summary>Rotates the tablet.</summary>
    public void Rotate()
    {
        World.Screen.Rotate(
            World.Screen.Orientation == Orientation.Portrait ? Orientation.Landscape : Orientation.Portrait
        );
        Frames(1);
    }

    /// <summary>
    /// Changes the size of the window, as if the player had pulled at its edge. The game fills the window, except with
    /// a phone's profile.
    /// </summary>
    public void Resize(float width, float height, float scale = 1)
    {
        var pixels = new System.Numerics.Vector2(width, height) * scale;
        if (World.HasWindow && World.Screen.Profile.CanRotate)
            World.Window.Resize(pixels); // also resizes the screen, which always follows the window
        else
            World.Screen.Resize(pixels, scale);
        Frames(1);
    }

    /// <summary>Puts the game into the background for a time, and returns to it.</summary>
    public void RunInBackground(double seconds)
    {
        World.IsHiddenByTest = true;
        World.Hooks.Focus(false);
        Seconds(seconds);
        World.IsHiddenByTest = false;
        World.Hooks.Focus(true);
        Frames(1);
    }

    /// <summary>Connects to the network, or disconnects from it.</summary>
    public void SetOnline(bool isConnected)
    {
        World.Network.FixedReachability = isConnected ? Reachability.Local : Reachability.None;
        Frames(1);
    }

    /// <summary>Changes the language or theme in the system's settings while the game runs.</summary>
    public void ChangeSystemSettings(string? language = null, bool? dark = null)
    {
        SkipWithoutFontFor(language);
        World.SystemSettings.SimulateChange(language, dark);
        Frames(1);
    }

    /// <summary>Skips the test if no system font has Arabic letters. Runs in Arabic call this themselves.</summary>
    public static void SkipWithoutArabicFont()
    {
        if (World.Current.Shared<SystemFonts>().ArabicFont is null)
            throw new TestSkip("no font of this system has Arabic letters");
    }

    /// <summary>
    /// Returns the lines of a file that the game wrote, found by its name without extension. Empty if there is no such
    /// file.
    /// </summary>
    public IReadOnlyList<string> Lines(string file)
    {
        World.Files.Finish();
        var found = Array.FindAll(
            Directory.GetFiles(World.Files.Home, $"{file}.*", SearchOption.AllDirectories),
            static path => !FileChange.IsCopy(path)
        );
        return found.Length > 1
            ? throw CreateFailure($"The game wrote {found.Length} files called '{file}'")
            : [.. found.SelectMany(File.ReadLines)];
    }

    /// <summary>Declares that an error with this text is correct.</summary>
    /// <param name="isCertain">Whether the test fails if the error does not come.</param>
    public void ExpectError(string error, bool isCertain = true) => _expectedErrors.TryAdd(error, !isCertain);

    /// <summary>
    /// Compares the screen with the stored picture of this name in the test project's folder Pictures. If there is
    /// none, saves the screen in TestResults. The environment variable KEEP_PICTURES stores pictures: see docs/map.md.
    /// Always fails if a text on the screen is cut off.
    /// </summary>
    /// <param name="except">
    /// End of the path of a label that is too short on purpose, such as a button that opens a list of long texts. An
    /// empty string means all labels.
    /// </param>
    public void ComparePicture(string name, string? except = null)
    {
        Frames(1);
        if (FindCutTexts(except) is { Count: > 0 } cut)
            throw CreateFailure($"'{name}' shows texts without room: {string.Join(", ", cut)}");
        if (
            World.SystemSettings.Languages[0] == "ar"
            && !(OperatingSystem.IsLinux() && World.Shared<SystemFonts>().ArabicFont == ReferenceArabicFont)
        )
            throw new TestSkip($"kept pictures show Arabic in {ReferenceArabicFont} as Linux draws it");
        using var now = TakePicture();
        if (ReferencePictures.FindDifference(name, now) is { } difference)
            throw CreateFailure(difference);
    }

    private void WaitForWork()
    {
        World.WaitForWork(MaxWait, () => _unansweredRequestCount - _lastUnansweredRequestCount);
        _lastUnansweredRequestCount = _unansweredRequestCount;
    }

    private void Begin(DateTime now, bool hasWindow = false)
    {
        var clock = new Clock { Zone = TimeZoneInfo.Utc };
        clock.SetFixedStep(FrameSeconds);
        clock.Local = now;
        World = new(_options with { Clock = clock });
        World.Renderer.DrawsNoFrames = true;
        World.Log.Written += OnLogLine;
        SkipWithoutFontFor(_options.Language);
        if (hasWindow)
            _ = World.Window;
        _startApp(World);
    }

    /// <summary>
    /// Skips the test if it needs Arabic letters and the system has none. Does nothing if the test chooses the fonts
    /// itself.
    /// </summary>
    private void SkipWithoutFontFor(string? language)
    {
        if (language == "ar" && _options.FontFolders is null)
            SkipWithoutArabicFont();
    }

    private void OnLogLine(LogLine line)
    {
        if (line.Level >= LogLevel.Error || line.IsRepairedFault)
            _errors.Add(line);
    }

    private void FailOnErrors()
    {
        if (TakeUnexpectedErrors() is { } text)
            throw CreateFailure(text);
    }

    /// <summary>
    /// Returns the errors that were logged since the last call and not expected, or null. Long stack traces are cut,
    /// because they end inside the test runner.
    /// </summary>
    private string? TakeUnexpectedErrors()
    {
        if (_errors.Count == 0)
            return null;
        var unexpected = _errors
            .Where(line => !IsExpected(line.Text))
            .Select(line => string.Join('\n', line.ToString().Split('\n').Take(MaxErrorLines)))
            .ToList();
        _errors.Clear();
        return unexpected.Count > 0 ? string.Join('\n', unexpected) : null;
    }

    private bool IsExpected(string error)
    {
        var expected = _expectedErrors.Keys.Where(text => error.Contains(text, StringComparison.Ordinal)).ToList();
        expected.ForEach(text => _expectedErrors[text] = true);
        return expected.Count > 0;
    }

    /// <summary>Saves the screen and the tree when an assertion fails, because they are gone after the test.</summary>
    private void OnException(object? sender, FirstChanceExceptionEventArgs thrown)
    {
        if (
            Environment.CurrentManagedThreadId == _thread
            && thrown.Exception.GetType().GetInterface(AssertionMark) is not null
        )
            Console.Error.WriteLine(SaveScreenAndTree());
    }

    private TestFailure CreateFailure(string problem) => new($"{problem}\n{SaveScreenAndTree()}");

    private string SaveScreenAndTree()
    {
        using var picture = TakePicture();
        return $"The screen and the tree: {ReferencePictures.Save(_test, picture)}, "
            + $"{ReferencePictures.Save(_test, TreeText.Of(World))}";
    }

    private Picture TakePicture()
    {
        var size = World.Screen.Pixels / World.Screen.Scale * ReferencePictures.PixelsPerUnit;
        return World.Renderer.TakePicture((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
    }

    public void Dispose()
    {
        if (_hasEnded)
            return;
        // a test that has already failed does not need a second message
        var failing = Marshal.GetExceptionPointers() != 0;
        try
        {
            if (failing && World is not null)
                SaveScreenAndTree();
        }
        finally
        {
            End();
        }
        if (failing)
            return;
        if (TakeUnexpectedErrors() is { } text)
            throw new TestFailure(text);
        if (_expectedErrors.FirstOrDefault(pair => !pair.Value).Key is { } missing)
            throw new TestFailure($"This error never came: {missing}");
        // Waits a little, because another thread may still be reading a file.
        string? file = null;
        if (!SpinWait.SpinUntil(() => (file = FindOpenFile()) is null, TimeSpan.FromSeconds(10)))
            throw new TestFailure($"Still open: {file}");
    }

    /// <summary>
    /// Returns a file that is still open, or null. Only Windows refuses to delete a folder with open files, so this
    /// check finds the same fault on Linux.
    /// </summary>
    private string? FindOpenFile() =>
        !OperatingSystem.IsLinux()
            ? null
            : Directory
                .GetFiles("/proc/self/fd")
                .Select(static file => new FileInfo(file).LinkTarget)
                .FirstOrDefault(file => file?.StartsWith(_options.Home!, StringComparison.Ordinal) is true);

    private void End()
    {
        _hasEnded = true;
        AppDomain.CurrentDomain.FirstChanceException -= OnException;
        try
        {
            World?.Dispose();
        }
        finally
        {
            Directory.Delete(_options.Home!, recursive: true);
        }
    }
}

/// <summary>Thrown when the game is not in the state that a test expects.</summary>
public sealed class TestFailure(string message) : Exception(message);

/// <summary>Ends a test that cannot run on this machine. The message says what is missing.</summary>
public sealed class TestSkip(string message) : Exception(message);
