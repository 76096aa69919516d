using System.Text.RegularExpressions;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Sends errors to the native crash service. They get a name, a reason, and a stack with lines such as
/// "Class.method(File:line)", so that the service can group them.
/// </summary>
public sealed partial class KivoExceptionLoggerAndroid : IKivoExceptionLogger
{
    private const string ReporterClass = "com.kivolane.wrappers.Crashlytics";
    private const string FrameRegex = @"(?<class>[^\s]+)\.(?<method>[^\s\.]+)\s?\(.*\)";
    private const string UnknownFile = "<filename unknown>";

    public void LogException(string message, string stacktrace)
    {
        var (name, reason) = GetMessageParts(message);
        var frames = ParseStackTraceString(stacktrace)
            .Select(frame => $"{frame.Class}.{frame.Method}({frame.File}:{frame.Line})");
        World.Current.Native.Call(
            ReporterClass,
            "LogEngineException",
            $"{name} : {reason}. {stacktrace}",
            string.Join('\n', frames)
        );
    }

    /// <summary>Splits a message such as "Type: reason". Without a type, the name is "Exception".</summary>
    internal static (string Name, string Reason) GetMessageParts(string message) =>
        message.Split(':', 2, StringSplitOptions.TrimEntries) is [var name, var reason]
            ? (name, reason)
            : ("Exception", message);

    /// <summary>
    /// Reads a stack trace. Calls without a source file get the name of their class. Lines in another format are
    /// ignored.
    /// </summary>
    internal static IEnumerable<(string Class, string Method, string File, string Line)> ParseStackTraceString(
        string stacktrace
    )
    {
        var lines = stacktrace.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        foreach (var line in lines)
        {
            var frame = FrameWithFile().Match(line);
            if (!frame.Success)
                frame = FrameWithoutFile().Match(line);
            if (!frame.Success)
                continue;
            var type = frame.Groups["class"].Value;
            var file = frame.Groups["file"] is { Success: true, Value: not UnknownFile } found ? found.Value : type;
            yield return (
                type,
                frame.Groups["method"].Value,
                file,
                frame.Groups["line"] is { Success: true } number ? number.Value : "0"
            );
        }
    }

    [GeneratedRegex(FrameRegex)]
    private static partial Regex FrameWithoutFile();

    [GeneratedRegex(FrameRegex + @" .*[/|\\](?<file>.+):(?<line>\d+)")]
    private static partial Regex FrameWithFile();
}
