using System.Diagnostics;

namespace KivoChess.Engine.Benchmarks;

/// <summary>Measures values that are only known for a whole process.</summary>
internal static class WholeProcess
{
    private const int IdleSeconds = 10;
    private const int RunsPerProgram = 10;

    /// <summary>Measures the processor time for a full screen on which nothing moves.</summary>
    public static void MeasureIdle()
    {
        using var screen = new FullScreen();
        screen.World.Start(Measure(screen.World));
        screen.World.Run();

        static IEnumerator<Wait> Measure(World world)
        {
            yield return Wait.RealSeconds(2);
            var before = Environment.CpuUsage.TotalTime;
            yield return Wait.RealSeconds(IdleSeconds);
            Console.WriteLine(
                $"{(Environment.CpuUsage.TotalTime - before).TotalSeconds / IdleSeconds:0.00%} of a core"
            );
            world.Quit();
        }
    }

    /// <summary>
    /// Starts published games without a display, and prints the time until their first frame and their memory. To
    /// compare two builds, they are started in turns, so that other programs slow down both alike.
    /// </summary>
    public static void MeasureStart(string[] programs)
    {
        var all = Array.ConvertAll(programs, static program => new ProgramStarts(program));
        for (var i = 0; i <= RunsPerProgram; i++)
            foreach (var one in all)
                // The first start is not counted, because it reads files from the disk and creates the data folder.
                one.RunOnce(counts: i > 0);
        foreach (var one in all)
            one.PrintResult();
    }

    private sealed class ProgramStarts(string program)
    {
        private readonly DirectoryInfo _home = Directory.CreateTempSubdirectory("kivo");
        private readonly List<double> _times = [];
        private long _memory;

        public void RunOnce(bool counts)
        {
            var start = new ProcessStartInfo(program, ["--data", _home.FullName]) { RedirectStandardError = true };
            start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
            start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
            var begun = Stopwatch.GetTimestamp();
            using var game = Process.Start(start)!;
            string line;
            do line = game.StandardError.ReadLine()
                ?? throw new InvalidOperationException($"{program} ended before its first frame");
            while (!line.Contains(World.FirstPictureMessage, StringComparison.Ordinal));
            if (counts)
                _times.Add(Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
            Thread.Sleep(1000);
            game.Refresh();
            _memory = Math.Max(_memory, game.WorkingSet64);
            game.Kill();
            game.WaitForExit();
        }

        public void PrintResult()
        {
            _home.Delete(recursive: true);
            _times.Sort();
            Console.WriteLine(
                $"{program}: first frame after {_times[0]:0} ms at best, {(_times[(RunsPerProgram - 1) / 2] + _times[RunsPerProgram / 2]) / 2:0} ms in the median; {_memory >> 20} MB of memory"
            );
        }
    }
}
