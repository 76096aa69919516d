using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Receives reports of exceptions that did not end the game.</summary>
public interface IKivoExceptionLogger
{
    void LogException(string message, string stacktrace);
}

/// <summary>
/// Reports exceptions that did not end the game to the crash service. If the same code fails repeatedly, one more
/// report is sent, marked as spam. Once this component has been created, exceptions from the log are reported too.
/// </summary>
public sealed class KivoCrashlytics : Component
{
    private const string SpamTag = "[spam] ";

    // First characters of a stack trace, by which repeated errors are recognised.
    private const int ComparedTraceLength = 100;

    private sealed class SharedState
    {
        public readonly Dictionary<string, int> ReportCounts = [];
        public int SpamCount = 2;
        public bool IsInitialized;
        public IKivoExceptionLogger Implementation = new NativeReporter();
    }

    [Authored]
    private int _spamCount = 2;

    [Authored]
    private bool _errorAsNonFatal;

    private static SharedState Current => World.Current.Shared<SharedState>();

    public static IKivoExceptionLogger Implementation
    {
        get => Current.Implementation;
        set => Current.Implementation = value;
    }

    /// <summary>Reports an exception at the start of the next frame. Can be called from any thread.</summary>
    public static void LogException(string message, string stacktrace) =>
        World.CurrentOrNull?.Post(() => Report(message, stacktrace));

    protected override void OnCreated()
    {
        if (Current.IsInitialized)
            return;
        Current.IsInitialized = true;
        Current.SpamCount = _spamCount;
        Node.KeepAcrossScenes();
        World.Log.Written += OnWritten;
    }

    private void OnWritten(LogLine line)
    {
        if (line.Level == LogLevel.Exception || (_errorAsNonFatal && line.Level == LogLevel.Error))
            LogException(line.Text, line.Trace);
    }

    private static void Report(string message, string stacktrace)
    {
        var place = stacktrace[..Math.Min(stacktrace.Length, ComparedTraceLength)];
        var count = Current.ReportCounts[place] = Current.ReportCounts.GetValueOrDefault(place) + 1;
        if (count == 1)
            Implementation.LogException(message, stacktrace);
        else if (count == Current.SpamCount)
            Implementation.LogException(SpamTag + message, stacktrace);
    }

    private sealed class NativeReporter : IKivoExceptionLogger
    {
        public void LogException(string message, string stacktrace) =>
            World.Current.Native.Call("com.kivolane.wrappers.Crashlytics", "LogEngineException", message, stacktrace);
    }
}
