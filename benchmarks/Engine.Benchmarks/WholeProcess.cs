using System.Diagnostics;

namespace KivoChess.Engine.Benchmarks;

/// <summary>What only a whole process can tell.</summary>
internal static class WholeProcess
{
    private const int RestingSeconds = 10;
    private const int Starts = 10;

    /// <summary>How much processor time a full screen costs on which nothing moves.</summary>
    public static void Rest()
    {
        using var screen = new FullScreen();
        screen.World.Start(Measure(screen.World));
        screen.World.Run();

        static IEnumerator<Wait> Measure(World world)
        {
            yield return Wait.RealSeconds(2);
            var before = Environment.CpuUsage.TotalTime;
            yield return Wait.RealSeconds(RestingSeconds);
            Console.WriteLine($"{(Environment.CpuUsage.TotalTime - before).TotalSeconds / RestingSeconds:0.00%} of a core");
            world.Quit();
        }
    }

    /// <summary>Starts a published game several times, without a display, and tells its time to the first picture and its memory.</summary>
    public static void Start(string program)
    {
        var home = Directory.CreateTempSubdirectory("kivo");
        List<double> times = [];
        long memory = 0;
        for (var i = 0; i < Starts; i++)
        {
            var start = new ProcessStartInfo(program, ["--data", home.FullName]) { RedirectStandardError = true };
            start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
            start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
            var begun = Stopwatch.GetTimestamp();
            using var game = Process.Start(start)!;
            while (game.StandardError.ReadLine() is { } line && !line.Contains(World.FirstPicture, StringComparison.Ordinal)) { }
            times.Add(Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
            Thread.Sleep(1000);
            game.Refresh();
            memory = Math.Max(memory, game.WorkingSet64);
            game.Kill();
            game.WaitForExit();
        }
        home.Delete(recursive: true);
        times.Sort();
        Console.WriteLine($"first picture after {times[0]:0} ms at best, {times[Starts / 2]:0} ms in the middle; {memory >> 20} MB of memory");
    }
}
