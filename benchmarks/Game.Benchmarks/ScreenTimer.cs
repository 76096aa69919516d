/*
 * Runs the real game with a copy of a player's data and a local service, and prints a line of
 * frame times and allocated bytes for each screen. The constructor waits for the menu, after which
 * the caller moves between screens with MeasureScreen and GoBack. MeasureScreen and MeasureDrag
 * both create movement and leave the timing to MeasureFrames. Each call starts from the screen
 * that the previous one left open.
 */
using System.Diagnostics;
using System.Numerics;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Service;

namespace KivoChess.Game.Benchmarks;

/// <summary>Opens the screens of the game and measures their frames.</summary>
internal sealed class ScreenTimer : IDisposable
{
    private const int Frames = 600;
    private const double AnimationSeconds = 4;
    /// <summary>
    /// Allocated once and refilled by each measurement, so that it adds nothing to the counted
    /// bytes.
    /// </summary>
    private readonly double[] _times = new double[Frames];
    private readonly TestRun _run;
    private WebService? _service;

    /// <param name="gpu">Whether to draw with OpenGL, or null to let the engine choose.</param>
    public ScreenTimer(string folder, string date, bool? gpu)
    {
        _run = TestRun.Start(
            world =>
            {
                // The data must be in place before the service and the game start, and the
                // player's own folder stays unchanged.
                Copy(folder, world.Files.Home);
                _service = new(
                    new()
                    {
                        DataFolder = Path.Combine(world.Files.Home, "service"),
                        Time = new GameTime(world.Clock),
                        OnError = problem => world.Log.Error(problem),
                    }
                );
                // Waits for the service, because the game is given its address in the next step.
                _service.Start().GetAwaiter().GetResult();
                new ChessApp { Features = GameFeatures.All(_service.Address) }.Begin(world);
            },
            now: $"{date} 12:00",
            options: new() { Reachability = Reachability.Local, Window = new("Benchmark", Gpu: gpu) }
        );
        _run.DrawsEveryFrame = true;
        _run.Until(() => _run.Scene == "Menu");
        Console.WriteLine($"{"", -12}{"median", 10}{"slowest 1%", 12}{"bytes", 8}");
    }

    /// <summary>
    /// Opens a screen and measures its frames. A small dot moves on the screen, so that each frame is drawn completely.
    /// </summary>
    public void MeasureScreen(string name, string? by = null)
    {
        // Without a name to tap, the screen that is already open is measured.
        if (by is not null)
            _run.Tap(by);
        // Lets the opening animation end, so that it does not count towards the screen's frames.
        _run.Seconds(AnimationSeconds);
        var dot = new Box("Dot", _run.World.First<Canvas>()!.Node) { ExtraSize = new(4) };
        dot.Add<Image>();
        var move = dot.MoveTo(new Vector3(50, 0, 0), 1).Repeat(-1, Repeat.Yoyo);
        _run.Seconds(1);
        MeasureFrames(name);
        move.Stop();
        dot.Destroy();
    }

    /// <summary>Measures the frames of the open board while a piece is dragged in a circle.</summary>
    public void MeasureDrag()
    {
        // The start of a legal move is sure to hold a piece that can be moved.
        var piece = _run.World.First<KivoChessGameGUI>()!.Game.AllAvailableMoves()[0].Start;
        _run.Press(BoardPlaces.Centre(piece));
        var angle = 0f;
        MeasureFrames("drag", () =>
        {
            // 600 steps of 0.05 make 30 radians, almost five turns, on a circle with a radius of
            // one half.
            angle += 0.05f;
            _run.World.Input.Move(_run.World.Camera.ToPixels(new(MathF.Cos(angle) / 2, MathF.Sin(angle) / 2, 0)));
        });
        _run.World.Input.Leave();
        _run.Seconds(1);
    }

    private void MeasureFrames(string name, Action? beforeEach = null)
    {
        // Clears garbage from earlier screens, so that its collection is less likely to fall into
        // these frames.
        GC.Collect();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++)
        {
            // Runs before the clock starts, so its time is not counted, but its allocations are.
            beforeEach?.Invoke();
            var begun = Stopwatch.GetTimestamp();
            _run.World.Frame();
            _times[i] = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        }
        // Taken before sorting and printing, and only for this thread; work on other threads does
        // not show up.
        var bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / Frames;
        // After sorting, index 300 holds the median and index 594 the limit of the slowest
        // hundredth: only five frames come after it. The next measurement overwrites the order.
        Array.Sort(_times);
        Console.WriteLine(
            $"{name, -12}{_times[Frames / 2], 7:0.00} ms{_times[Frames * 99 / 100], 9:0.00} ms{bytes, 8}"
        );
    }

    public void GoBack(string? by = null)
    {
        if (by is null)
            _run.Back();
        else
            _run.Tap(by);
        _run.Seconds(AnimationSeconds);
    }

    public void Dispose()
    {
        // The service is null if the start failed before creating it.
        _service?.Dispose();
        _run.Dispose();
    }

    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            // Keeps the subfolders: "a/b" below the source becomes "a/b" below the target.
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
    }
}
