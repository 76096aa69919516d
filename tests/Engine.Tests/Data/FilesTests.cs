/*
 * Tests Files against real folders below a temporary home. Two tests need a process that ends
 * abruptly, so StartWriter runs the test assembly a second time and tells it through two
 * environment variables where to write and how to end. In that process the module initializer
 * Write sees the variables and does the writing, while the test reads its output, kills it or
 * waits for it, and then inspects the folder. The other tests stay in one process and provoke
 * failures by putting a folder where a file should go, or a file where a folder should go.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace KivoChess.Engine.Tests.Data;

public sealed class FilesTests : IDisposable
{
    /// <summary>
    /// Its presence makes a process the writer. An ordinary test run does not have it, so Write
    /// returns at once there.
    /// </summary>
    private const string WriterHome = "KIVO_TEST_WRITER_HOME";
    /// <summary>
    /// Empty means writing version after version until killed. Otherwise the writer queues 50 files
    /// and ends by itself, through Environment.Exit for "exit" and through an exception for other
    /// values.
    /// </summary>
    private const string WriterEnd = "KIVO_TEST_WRITER_END";

    /// <summary>
    /// Files of one version. There are many, so that the process is nearly always killed while it writes a version.
    /// </summary>
    private const int FilesOfAVersion = 20;
    private readonly TemporaryHome _home = new();

    public void Dispose() => _home.Dispose();

    [Fact]
    public void A_process_that_is_killed_while_writing_leaves_complete_files_of_one_version()
    {
        var file = new Files(_home.Path);
        // The fixed seed repeats the same numbers of awaited versions in each run. The exact
        // moment of the kill still varies.
        var random = new Random(1);
        for (var round = 0; round < 6; round++)
        {
            using var writer = StartWriter(end: "");
            // Waits for 1 to 7 lines. The writer prints a line only after Finish, so at least one
            // complete version exists before the kill, even in the first round.
            for (var writes = random.Next(1, 8); writes > 0; writes--)
                Assert.NotNull(writer.StandardOutput.ReadLine());
            writer.Kill();
            // Kill only requests the end. The writer must be gone before this process changes the
            // same files.
            writer.WaitForExit();

            // Brings the folder into a consistent state first. Only after that must the 20 files
            // agree on one version.
            file.FinishInterruptedChanges();
            Assert.Single(Enumerable.Range(0, FilesOfAVersion).Select(number => Version($"save/{number}")).Distinct());
        }

        int Version(string name)
        {
            var bytes = file.Read(name)!;
            // The first byte tells the version, and the length follows from it: version 3 has
            // 10,300 bytes, all of them 3. A file that was cut short or mixed from two versions
            // therefore fails here or in the next check.
            Assert.Equal(10_000 + bytes[0] * 100, bytes.Length);
            Assert.DoesNotContain(bytes, value => value != bytes[0]);
            return bytes[0];
        }
    }

    [Theory]
    [InlineData("exit")]
    [InlineData("crash")]
    public void A_process_ends_only_after_everything_is_written_except_the_changes_of_an_interrupted_frame(string end)
    {
        using (var writer = StartWriter(end))
            writer.WaitForExit();
        // The writer queued 51 files. The one named half belongs to a group that was never ended,
        // so it must be missing. FinishInterruptedChanges is not called here, so the 50 others
        // must have been written by the ending process itself.
        Assert.Equal(50, Directory.GetFiles(Path.Combine(_home.Path, "data", "save")).Length);
    }

    /// <summary>
    /// Simulates Windows, where a backup program may keep a file open for long. Whether the game is closed or killed,
    /// the next start must find the newest state.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_file_that_another_program_held_open_is_written_at_the_next_start_but_never_over_a_newer_version(
        bool isKilled
    )
    {
        var left = Path.Combine(_home.Path, "left");
        var ending = new Files(Path.Combine(_home.Path, "before"));
        ending.WriteSoon("held", [0]);
        ending.Finish();
        File.Delete(Path.Combine(ending.Data, "held"));
        // A folder of the same name stands in for the open file, because a file cannot replace it
        // on any system.
        Directory.CreateDirectory(Path.Combine(ending.Data, "held"));

        ending.WriteSoon("held", [1]);
        ending.WriteSoon("free", [1]);
        ending.Finish();
        ending.WriteSoon("free", [2]);
        ending.Finish();
        // Without Dispose, the copy below shows the disk as a killed process would leave it. With
        // Dispose, it shows the state after a normal end.
        if (!isKilled)
            ending.Dispose();
        Copy(ending.Home, left);
        ending.Dispose();

        // This instance writes and closes without calling FinishInterruptedChanges. It must not
        // lose or disturb what the earlier run left to do.
        using (var beside = new Files(left))
            beside.WriteSoon("demo/board", [1]); // like the demo, which uses the same folder as the game
        var next = new Files(left);
        next.FinishInterruptedChanges(); // cannot write the file yet, because the other program still has it open
        // The folder still blocks the name, so this content can only come from the change that was
        // left over.
        Assert.Equal([1], next.Read("held"));
        next.WriteSoon("free", [3]);
        next.Finish();
        // From here on the name is free. The newer 4 is queued while the old 1 is still waiting,
        // and the old one must not win.
        Directory.Delete(Path.Combine(next.Data, "held"));
        next.WriteSoon("held", [4]);
        next.Finish();
        // Nothing is outstanding any more, so no plan may remain that a later start would carry
        // out again.
        Assert.False(File.Exists(Path.Combine(next.Data, "plan")));

        using var last = new Files(left);
        last.FinishInterruptedChanges();
        // Joins the two files of one byte each: 4 from held and 3 from free, the newest content of
        // both.
        Assert.Equal([4, 3], [.. last.Read("held")!, .. last.Read("free")!]);
        next.Dispose();
    }

    [Fact]
    public void Unfinished_files_of_an_earlier_run_are_deleted()
    {
        var (old, now) = (
            Path.Combine(_home.Path, "data", "save", "game.3.new"),
            Path.Combine(_home.Path, "data", "game.4.new")
        );
        Directory.CreateDirectory(Path.GetDirectoryName(old)!);
        File.WriteAllText(old, "half");
        // The age marks this file as a leftover, and its subfolder shows that the search goes
        // below the data folder. The other file is fresh, so a running process could still be
        // writing it, and it must stay.
        File.SetLastWriteTime(old, DateTime.Now.AddDays(-1));
        File.WriteAllText(now, "being written");
        new Files(_home.Path).FinishInterruptedChanges();
        Assert.Equal((false, true), (File.Exists(old), File.Exists(now)));
    }

    private static void Copy(string from, string to)
    {
        // Starts with the folder itself, so that the target exists before its subfolders and
        // files. Cutting off the length of the source keeps the separator: "/t/before/data"
        // becomes "/t/left" + "/data".
        foreach (var folder in (string[])[from, .. Directory.GetDirectories(from, "*", SearchOption.AllDirectories)])
            Directory.CreateDirectory(to + folder[from.Length..]);
        // Runs after the folders are made, because File.Copy creates none. It also throws if the
        // target file exists, so the target has to be new.
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
            File.Copy(file, to + file[from.Length..]);
    }

    [Fact]
    public void A_run_that_saves_nothing_creates_no_folder()
    {
        var home = Path.Combine(_home.Path, "new");
        using (var world = new World(new() { Home = home, Window = new("test", Offscreen: true) }))
            world.Frame();
        // Checked after the world is disposed, so that closing is covered as well as the frame.
        // Path.Exists would also notice a file of that name.
        Assert.False(Path.Exists(home));
    }

    private Process StartWriter(string end)
    {
        // Runs this very assembly, whose module initializer takes over before its entry point.
        // Error output is redirected only for a writer that ends by itself, which keeps the trace
        // of the intended crash out of the test output.
        var start = new ProcessStartInfo("dotnet", [typeof(FilesTests).Assembly.Location])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = end.Length > 0,
        };
        start.Environment[WriterHome] = _home.Path;
        start.Environment[WriterEnd] = end;
        return Process.Start(start)!;
    }

    /// <summary>
    /// Runs in the second process of a test. Writes files until the process is killed or has finished.
    /// </summary>
    [ModuleInitializer]
    internal static void Write()
    {
        if (Environment.GetEnvironmentVariable(WriterHome) is not { } home)
            return;
        var files = new Files(home);
        // Matches only text that is not empty, so an unset and an empty variable both lead to the
        // endless loop below.
        if (Environment.GetEnvironmentVariable(WriterEnd) is { Length: > 0 } end)
        {
            for (var number = 0; number < 50; number++)
                files.WriteSoon($"save/{number}", [1]);
            // This group is deliberately left open, which is how a frame looks that was
            // interrupted halfway.
            files.BeginGroup();
            files.WriteSoon("save/half", [1]);
            // Neither ending calls Finish or Dispose, so it is left to Files to write the queued
            // changes before the process is gone.
            if (end == "exit")
                Environment.Exit(0);
            throw new InvalidOperationException("The game has crashed");
        }
        for (byte version = 0; ; version++)
        {
            // Each version has its own length, from 10,000 bytes for 0 to 35,500 for 255, so the
            // remains of another version show in the length too.
            var bytes = new byte[10_000 + version * 100];
            Array.Fill(bytes, version);
            // The group makes the 20 files one change. Without it, a kill could leave some files
            // of the new version beside others of the old one.
            files.BeginGroup();
            for (var number = 0; number < FilesOfAVersion; number++)
                files.WriteSoon($"save/{number}", bytes);
            files.EndGroup();
            files.Finish();
            // Must come after Finish, because the test takes the line as proof that this version
            // is on the disk.
            Console.WriteLine(version);
        }
    }

    [Fact]
    public void Files_that_cannot_be_written_yet_are_read_from_memory_and_written_later()
    {
        var log = new StringWriter();
        using var files = new Files(_home.Path, new Log(output: log));
        string OnDisk(string name) => Path.Combine(files.Data, name);

        files.WriteSoon("old", [1]);
        files.Finish();
        // The inner folder keeps "taken" from being empty, so it cannot simply be replaced.
        Directory.CreateDirectory(OnDisk("taken/inside"));
        files.WriteSoon("taken", [2]);
        files.WriteSoon("other", [3]);
        files.DeleteSoon("old");
        files.Finish();
        // The second attempt fails like the first, and the last check of the test makes sure that
        // it is not logged again.
        files.Finish();
        Assert.Equal([2], files.Read("taken"));
        Assert.True(File.Exists(OnDisk("other")));
        Assert.True(File.Exists(OnDisk("old")), "What was to replace it is not on the disk yet");
        // Reading already follows the queued deletion, although the file is still on the disk.
        Assert.False(files.Exists("old"));
        Assert.Null(files.Read("old"));

        Directory.Delete(OnDisk("taken"), recursive: true);
        files.Finish();
        Assert.Equal([2], File.ReadAllBytes(OnDisk("taken")));
        Assert.False(File.Exists(OnDisk("old")));
        // With Multiline, ^ matches at the start of each line, so this counts the reported
        // exceptions: one, despite several failed attempts.
        Assert.Single(Regex.Matches(log.ToString(), "^Exception", RegexOptions.Multiline));
    }

    [Fact]
    public void If_the_data_folder_cannot_be_created_the_log_says_once_that_nothing_is_saved()
    {
        // A file where a parent folder is needed makes creating the folder fail on any system.
        File.WriteAllText(Path.Combine(_home.Path, "file"), "");
        var log = new StringWriter();
        using var files = new Files(Path.Combine(_home.Path, "file", "below"), new Log(output: log));
        Assert.Null(files.Read("settings"));
        Assert.Contains(
            "Nothing can be saved",
            Assert.Single(log.ToString().Split('\n', StringSplitOptions.RemoveEmptyEntries))
        );
    }

    [Fact]
    public void A_failed_write_leaves_only_the_old_file()
    {
        var files = new Files(_home.Path);
        Directory.CreateDirectory(Path.Combine(files.Data, "taken", "inside"));
        // Write reports the failure to its caller, whereas WriteSoon keeps the content in memory
        // and tries again.
        Assert.ThrowsAny<Exception>(() => files.Write("taken", [1]));
        // Only the blocking folder is left, so the failed attempt has removed any temporary file.
        Assert.Equal(["taken"], Directory.GetFileSystemEntries(files.Data).Select(Path.GetFileName));
        Assert.Null(files.Read("missing/file"));
    }

    /// <summary>
    /// A folder that already exists is closed too. Its parent stays open, because the user has chosen it and may share
    /// it.
    /// </summary>
    [Fact]
    public void The_data_folder_is_closed_to_other_users()
    {
        if (OperatingSystem.IsWindows())
            throw new TestSkip("Windows closes a player's folders by itself");
        // The three groups of bits are owner, group and others: everybody may read and enter,
        // while only the owner may write. The second mode leaves the last two groups without
        // rights.
        const UnixFileMode Everybody = (UnixFileMode)0b111_101_101;
        const UnixFileMode Player = (UnixFileMode)0b111_000_000;
        var data = Path.Combine(_home.Path, "data");
        Directory.CreateDirectory(data, Everybody);
        // Sets the rights of the parent explicitly, so that the check below notices if Files
        // changes them.
        File.SetUnixFileMode(_home.Path, Everybody);
        Assert.Equal(data, new Files(_home.Path).Data);
        Assert.Equal((Everybody, Player), (File.GetUnixFileMode(_home.Path), File.GetUnixFileMode(data)));
    }

    [Fact]
    public void Threads_that_write_the_same_file_at_once_do_not_mix_their_contents()
    {
        var files = new Files(_home.Path);
        // Each call fills its 10,000 bytes with its own number from 0 to 63. Whichever call comes
        // last, the file must hold a single value, and no temporary file may remain.
        Parallel.For(0, 64, number => files.Write("shared", Enumerable.Repeat((byte)number, 10_000).ToArray()));
        var bytes = files.Read("shared")!;
        Assert.Equal(10_000, bytes.Length);
        Assert.Single(bytes.Distinct());
        Assert.Single(Directory.GetFiles(files.Data));
    }
}
