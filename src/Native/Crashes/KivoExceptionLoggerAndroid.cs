using System.Text.RegularExpressions;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Turns an error of the game into one of the native side's own kind, so that the crash service can group it: a name, a
/// reason, and a stack whose lines read "Class.method(File:line)".
/// </summary>
public sealed partial class KivoExceptionLoggerAndroid : IKivoExceptionLogger
{
    private const string ReporterClass = "com.kivolane.wrappers.Crashlytics";
    private const string FrameRegex = @"(?<class>[^\s]+)\.(?<method>[^\s\.]+)\s?\(.*\)";
    private const string UnknownFile = "<filename unknown>";

    public void LogException(string message, string stacktrace)
    {
        var (name, reason) = GetMessageParts(message);
        var frames = ParseStackTraceString(stacktrace).Select(frame => $"{frame.Class}.{frame.Method}({frame.File}:{frame.Line})");
        World.Current.Native.Call(ReporterClass, "LogEngineException", $"{name} : {reason}. {stacktrace}", string.Join('\n', frames));
    }

    /// <summary>"Kind: what happened"; without a kind it is just an exception.</summary>
    internal static (string Name, string Reason) GetMessageParts(string message) =>
        message.Split(':', 2, StringSplitOptions.TrimEntries) is [var name, var reason] ? (name, reason) : ("Exception", message);

    /// <summary>Calls into the system name no file. Lines of another form are left out.</summary>
    internal static IEnumerable<(string Class, string Method, string File, string Line)> ParseStackTraceString(string stacktrace)
    {
        var lines = stacktrace.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        foreach (var line in lines)
        {
            var frame = FrameWithFile().Match(line);
            if (!frame.Success) frame = FrameWithoutFile().Match(line);
            if (!frame.Success) continue;
            var type = frame.Groups["class"].Value;
            var file = frame.Groups["file"] is { Success: true, Value: not UnknownFile } found ? found.Value : type;
            yield return (type, frame.Groups["method"].Value, file, frame.Groups["line"] is { Success: true } number ? number.Value : "0");
        }
    }

    [GeneratedRegex(FrameRegex)]
    private static partial Regex FrameWithoutFile();

    [GeneratedRegex(FrameRegex + @" .*[/|\\](?<file>.+):(?<line>\d+)")]
    private static partial Regex FrameWithFile();
}
