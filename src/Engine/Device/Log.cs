using System.Text.RegularExpressions;

namespace KivoChess.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
    Exception,
}

/// <param name="Trace">
/// Stack trace with one call in each line, the innermost first, as "Class.Method (args) (at path:line)". Empty for
/// plain information.
/// </param>
public sealed record LogLine(LogLevel Level, string Text, string Trace)
{
    /// <summary>Whether this is a warning that fails a test. See <see cref="Log.WarnOfRepairedFault"/>.</summary>
    public bool IsRepairedFault { get; init; }

    public override string ToString() => Trace.Length == 0 ? $"{Level}: {Text}" : $"{Level}: {Text}\n{Trace}";
}

/// <summary>
/// Writes lines from any thread at once. <see cref="Written"/> is always raised on the thread that created the log:
/// during the call if possible, otherwise through <paramref name="post"/> in a later frame.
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

    /// <summary>Also writes all further lines to a file in this folder.</summary>
    public void WriteToFolder(string folder) => _file = LogFile.Open(folder);

    internal void Close()
    {
        _output.Flush();
        _file?.Dispose();
    }

    public void Info(string text) => Write(new(LogLevel.Info, text, ""));

    /// <summary>
    /// Logs why something that a player may miss is not available: a question in the player's words, and the reason.
    /// The same reason is not logged twice in a row.
    /// </summary>
    public void Explain(string question, string answer)
    {
        lock (_answers)
        {
            if (_answers.GetValueOrDefault(question) == answer)
                return;
            _answers[question] = answer;
        }
        Info($"{question} {answer}");
    }

    public void Warn(string text) => Write(new(LogLevel.Warning, text, ""));

    /// <summary>
    /// Warns that the game has made a mistake and has repaired it itself. Players may not notice it, but a test fails.
    /// </summary>
    public void WarnOfRepairedFault(string text) => Write(new(LogLevel.Warning, text, "") { IsRepairedFault = true });

    /// <summary>
    /// Logs a warning only once in each run, because failed actions are often repeated and fail in the same way.
    /// </summary>
    /// <param name="about">Identifies the problem. Only its first warning is logged.</param>
    public void WarnOnce(string about, string text)
    {
        lock (_warned)
            if (!_warned.Add(about))
                return;
        Warn(text);
    }

    public void Error(string text) => Write(new(LogLevel.Error, text, CallTrace.Here()));

    /// <param name="source">Component or other object in which the exception occurred.</param>
    public void Error(Exception problem, object? source = null)
    {
        var text = $"{problem.GetType().Name}: {problem.Message}";
        Write(new(LogLevel.Exception, source is null ? text : $"{text} [{source}]", CallTrace.Of(problem)));
    }

    /// <summary>
    /// Calls every listener of an event. An exception in one of them is logged and does not keep the others from being
    /// called.
    /// </summary>
    public void Notify<T>(T? listeners, Action<T> call)
        where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener);
            }
            catch (Exception problem)
            {
                Error(problem, listener.Target ?? listener.Method.DeclaringType);
            }
        }
    }

    private void Write(LogLine line)
    {
        var text = line.ToString();
        if (text.Contains('<'))
            // Removes colour tags, which some lines contain for logs that can show them.
            text = ColorTags().Replace(text, "");
        _output.WriteLine(text);
        _file?.Add(text);
        if (Environment.CurrentManagedThreadId == _homeThread && !_isRaising)
            Raise(line);
        else
            post?.Invoke(() => Raise(line));
    }

    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex ColorTags();

    private void Raise(LogLine line)
    {
        _isRaising = true;
        try
        {
            Written?.Invoke(line);
        }
        catch (Exception problem)
        {
            _output.WriteLine(
                new LogLine(
                    LogLevel.Exception,
                    $"A listener of the log failed: {problem.Message}",
                    CallTrace.Of(problem)
                )
            );
        }
        finally
        {
            _isRaising = false;
        }
    }
}
