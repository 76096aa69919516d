using System.Text.RegularExpressions;

namespace KivoChess.Engine.Tests.Device;

public sealed class LogTests : IDisposable
{
    private readonly List<Action> _posted = [];
    private readonly List<LogLine> _heard = [];
    private readonly StringWriter _output = new();
    private readonly Log _log;

    public LogTests()
    {
        _log = new(_posted.Add, _output);
        _log.Written += _heard.Add;
    }

    public void Dispose() => _output.Dispose();

    [Fact]
    public void Lines_from_other_threads_are_written_at_once_and_reported_on_the_main_thread_later()
    {
        var worker = new Thread(() => _log.Warn("from afar"));
        worker.Start();
        worker.Join();
        Assert.Contains("from afar", _output.ToString());
        Assert.Empty(_heard);
        Assert.Single(_posted)();
        Assert.Equal("from afar", Assert.Single(_heard).Text);
    }

    [Fact]
    public void An_exceptions_trace_names_class_method_file_and_line_and_starts_with_its_cause()
    {
        try
        {
            try
            {
                Fail(3);
            }
            catch (Exception cause)
            {
                throw new InvalidOperationException("outer", cause);
            }
        }
        catch (Exception problem)
        {
            _log.Error(problem, "the test");
        }

        var line = Assert.Single(_heard);
        Assert.Equal((LogLevel.Exception, "InvalidOperationException: outer [the test]"), (line.Level, line.Text));
        Assert.Matches(
            new Regex(@"^KivoChess\.Engine\.Tests\.Device\.LogTests\.Fail \(Int32\) \(at .*[/\\]LogTests\.cs:\d+\)\n"),
            line.Trace
        );
    }

    [Fact]
    public void Listeners_that_write_to_the_log_or_fail_do_not_stop_it()
    {
        _log.Written += line =>
        {
            if (line.Text == "first")
                _log.Info("second");
        };
        _log.Written += _ => throw new InvalidOperationException("deaf");
        _log.Info("first");
        _posted.ToList().ForEach(deliver => deliver());
        Assert.Equal(["first", "second"], _heard.Select(line => line.Text));
        Assert.Contains("deaf", _output.ToString());
    }

    [Fact]
    public void The_logs_of_this_run_and_the_previous_one_are_kept()
    {
        using var home = new TemporaryHome();
        foreach (var run in (string[])["first", "second", "third"])
        {
            var log = new Log(output: TextWriter.Null);
            log.WriteToFolder(home.Path);
            log.Info(run);
            log.Close();
            log.Info("after the end");
        }
        Assert.EndsWith("Info: third", Assert.Single(File.ReadAllLines(Path.Combine(home.Path, "log.txt"))));
        Assert.EndsWith("Info: second", Assert.Single(File.ReadAllLines(Path.Combine(home.Path, "log-before.txt"))));
    }

    /// <summary>A terminal that accepts no lines until it is released, as after Ctrl+S.</summary>
    private sealed class StoppedTerminal : StringWriter
    {
        public ManualResetEventSlim GoesOn { get; } = new();

        public override void WriteLine(string? value)
        {
            GoesOn.Wait();
            base.WriteLine(value);
        }
    }

    [Fact]
    public void Writing_to_a_stopped_terminal_does_not_wait_and_no_line_is_lost()
    {
        using var terminal = new StoppedTerminal();
        var log = new Log(output: new BackgroundWriter(terminal));
        var game = new Thread(() =>
        {
            for (var line = 0; line < 100; line++)
                log.Info($"{line}");
            log.Close();
        });
        game.Start();
        var hasEnded = game.Join(TimeSpan.FromSeconds(30));
        terminal.GoesOn.Set();
        Assert.True(hasEnded);
        log.Close();
        Assert.Equal(
            Enumerable.Range(0, 100).Select(line => $"Info: {line}"),
            terminal.ToString().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries)
        );
    }

    private static void Fail(int code) => throw new FormatException($"code {code}");
}
