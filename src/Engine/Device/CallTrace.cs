using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace KivoChess.Engine;

/// <summary>
/// Writes stack traces in the format that crash reports are sorted by: "Class.Method (args) (at path:line)", one line
/// for each call.
/// </summary>
internal static class CallTrace
{
    public static string Here() => Text(new StackTrace(skipFrames: 2, fNeedFileInfo: true));

    /// <summary>
    /// Returns the trace of an exception. The trace of its cause comes first, because reports are grouped by the start
    /// of their trace.
    /// </summary>
    public static string Of(Exception problem)
    {
        var own = Text(new StackTrace(problem, fNeedFileInfo: true));
        return problem.InnerException is { } cause ? Of(cause) + own : own;
    }

    private static string Text(StackTrace trace)
    {
        var text = new StringBuilder();
        foreach (var frame in trace.GetFrames())
        {
            if (frame.GetMethod() is not { } method)
                continue;
            text.Append(method.DeclaringType?.FullName?.Replace('+', '.') ?? "Unknown")
                .Append('.')
                .Append(method.Name.TrimStart('.'));
            text.Append(" (")
                .AppendJoin(", ", method.GetParameters().Select(parameter => parameter.ParameterType.Name))
                .Append(')');
            if (frame.GetFileName() is { } file)
                text.Append(CultureInfo.InvariantCulture, $" (at {file}:{frame.GetFileLineNumber()})");
            text.Append('\n');
        }
        return text.ToString();
    }
}
