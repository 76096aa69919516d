using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Takes reports of errors that the game survived.</summary>
public interface IKivoExceptionLogger
{
    void LogException(string message, string stacktrace);
}

/// <summary>
/// Reports errors that the game survived to the crash service. A place that fails again and again is reported once more,
/// marked as spam, and then no longer. On a node, it also reports what reaches the log.
/// </summary>
public sealed class KivoCrashlytics : Component
{
    private const string SpamTag = "[spam] ";
    private const int ComparedTraceLength = 100;        // a stack trace begins with the place that failed

    private sealed class SharedState
    {
        public readonly Dictionary<string, int> ReportCounts = [];
        public int SpamCount = 2;
        public bool IsInitialized;
        public IKivoExceptionLogger Implementation = new NativeReporter();
    }

    [Authored] private int _spamCount = 2;
    [Authored] private bool _errorAsNonFatal;

    private static SharedState Current => World.Current.Shared<SharedState>();

    public static IKivoExceptionLogger Implementation
    {
        get => Current.Implementation;
        set => Current.Implementation = value;
    }

    /// <summary>Callable from any thread; the report goes out at the start of the next frame.</summary>
    public static void LogException(string message, string stacktrace) => World.CurrentOrNull?.Post(() => Report(message, stacktrace));

    protected override void OnCreated()
    {
        if (Current.IsInitialized) return;
        (Current.IsInitialized, Current.SpamCount) = (true, _spamCount);
        Node.KeepAcrossScenes();
        World.Log.Written += OnWritten;
    }

    private void OnWritten(LogLine line)
    {
        if (line.Level == LogLevel.Exception || (_errorAsNonFatal && line.Level == LogLevel.Error)) LogException(line.Text, line.Trace);
    }

    private static void Report(string message, string stacktrace)
    {
        var place = stacktrace[..Math.Min(stacktrace.Length, ComparedTraceLength)];
        var count = Current.ReportCounts[place] = Current.ReportCounts.GetValueOrDefault(place) + 1;
        if (count == 1) Implementation.LogException(message, stacktrace);
        else if (count == Current.SpamCount) Implementation.LogException(SpamTag + message, stacktrace);
    }

    private sealed class NativeReporter : IKivoExceptionLogger
    {
        public void LogException(string message, string stacktrace) =>
            World.Current.Native.Call("com.kivolane.wrappers.Crashlytics", "LogEngineException", message, stacktrace);
    }
}
