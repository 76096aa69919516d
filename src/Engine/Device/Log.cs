using System.Text.RegularExpressions;

namespace KivoChess.Engine;

public enum LogLevel { Info, Warning, Error, Exception }

/// <param name="Trace">One call a line, the innermost first, as "Class.Method (args) (at path:line)"; empty for plain information.</param>
public sealed record LogLine(LogLevel Level, string Text, string Trace)
{
    public override string ToString() => Trace.Length == 0 ? $"{Level}: {Text}" : $"{Level}: {Text}\n{Trace}";
}

/// <summary>
/// Takes lines from any thread and writes them at once. <see cref="Written"/> is raised on the thread that made the log:
/// inside the call where that is possible, else through <paramref name="post"/> in a later frame.
/// </summary>
public sealed partial class Log(Action<Action>? post = null, TextWriter? output = null)
{
    private readonly int _homeThread = Environment.CurrentManagedThreadId;
    private readonly TextWriter _output = TextWriter.Synchronized(output ?? new BackgroundWriter(Console.Error));
    private readonly HashSet<string> _warned = [];
    private readonly Dictionary<string, string> _answers = [];
    private bool _isRaising;
    private LogFile? _file;

    public event Action<LogLine>? Written;

    /// <summary>From now on the lines also go into a file in this folder.</summary>
    public void WriteToFolder(string folder) => _file = LogFile.Open(folder);

    internal void Close()
    {
        _output.Flush();
        _file?.Dispose();
    }

    public void Info(string text) => Write(new(LogLevel.Info, text, ""));

    /// <summary>For what a player may miss: a question in his words, and what decided. However often it is asked, only another answer is written.</summary>
    public void Explain(string question, string answer)
    {
        lock (_answers)
        {
            if (_answers.GetValueOrDefault(question) == answer) return;
            _answers[question] = answer;
        }
        Info($"{question} {answer}");
    }

    public void Warn(string text) => Write(new(LogLevel.Warning, text, ""));

    /// <summary>What fails is mostly tried again, and fails the same way.</summary>
    /// <param name="about">Has one line in a run, the first.</param>
    public void WarnOnce(string about, string text)
    {
        lock (_warned)
            if (!_warned.Add(about)) return;
        Warn(text);
    }

    public void Error(string text) => Write(new(LogLevel.Error, text, CallTrace.Here()));

    /// <param name="source">The component, or whatever else says where it happened.</param>
    public void Error(Exception problem, object? source = null)
    {
        var text = $"{problem.GetType().Name}: {problem.Message}";
        Write(new(LogLevel.Exception, source is null ? text : $"{text} [{source}]", CallTrace.Of(problem)));
    }

    /// <summary>Calls everyone who listens to an event. Whoever fails is logged, and the others hear of it all the same.</summary>
    public void Notify<T>(T? listeners, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { call(listener); }
            catch (Exception problem) { Error(problem, listener.Target ?? listener.Method.DeclaringType); }
        }
    }

    private void Write(LogLine line)
    {
        var text = line.ToString();
        if (text.Contains('<')) text = ColorTags().Replace(text, "");      // some lines mark themselves for logs that can show it
        _output.WriteLine(text);
        _file?.Add(text);
        if (Environment.CurrentManagedThreadId == _homeThread && !_isRaising) Raise(line);
        else post?.Invoke(() => Raise(line));
    }

    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex ColorTags();

    private void Raise(LogLine line)
    {
        _isRaising = true;
        try { Written?.Invoke(line); }
        catch (Exception problem) { _output.WriteLine(new LogLine(LogLevel.Exception, $"A listener of the log failed: {problem.Message}", CallTrace.Of(problem))); }
        finally { _isRaising = false; }
    }
}
