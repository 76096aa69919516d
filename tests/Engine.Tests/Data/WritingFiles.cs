using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace KivoChess.Engine.Tests.Data;

public sealed class WritingFiles : IDisposable
{
    private const string WriterHome = "KIVO_TEST_WRITER_HOME";
    private readonly TemporaryHome _home = new();

    public void Dispose() => _home.Dispose();

    [Fact]
    public void A_process_killed_while_it_writes_leaves_a_whole_file()
    {
        var file = new Files(_home.Path);
        var random = new Random(1);
        for (var round = 0; round < 10; round++)
        {
            var start = new ProcessStartInfo("dotnet", [typeof(WritingFiles).Assembly.Location]) { RedirectStandardOutput = true };
            start.Environment[WriterHome] = _home.Path;
            using var writer = Process.Start(start)!;
            for (var writes = random.Next(1, 40); writes > 0; writes--) Assert.NotNull(writer.StandardOutput.ReadLine());
            writer.Kill();
            writer.WaitForExit();

            var bytes = file.Read("save/game")!;
            Assert.Equal(100_000 + bytes[0] * 1000, bytes.Length);
            Assert.DoesNotContain(bytes, value => value != bytes[0]);
        }
    }

    /// <summary>The other process: this same assembly, started as a program, which writes until it is killed.</summary>
    [ModuleInitializer]
    internal static void WriteForEver()
    {
        if (Environment.GetEnvironmentVariable(WriterHome) is not { } home) return;
        var files = new Files(home);
        for (byte version = 0; ; version++)
        {
            var bytes = new byte[100_000 + version * 1000];
            Array.Fill(bytes, version);
            files.Write("save/game", bytes);
            Console.WriteLine(version);
        }
    }

    [Fact]
    public void A_write_that_fails_leaves_the_old_file_and_no_rest()
    {
        var files = new Files(_home.Path);
        Directory.CreateDirectory(Path.Combine(files.Data, "taken", "inside"));
        Assert.ThrowsAny<Exception>(() => files.Write("taken", [1]));
        Assert.Equal(["taken"], Directory.GetFileSystemEntries(files.Data).Select(Path.GetFileName));
        Assert.Null(files.Read("missing/file"));
    }

    [Fact]
    public void Threads_that_write_one_file_at_once_do_not_mix()
    {
        var files = new Files(_home.Path);
        Parallel.For(0, 64, number => files.Write("shared", Enumerable.Repeat((byte)number, 10_000).ToArray()));
        var bytes = files.Read("shared")!;
        Assert.Equal(10_000, bytes.Length);
        Assert.Single(bytes.Distinct());
        Assert.Single(Directory.GetFiles(files.Data));
    }
}
