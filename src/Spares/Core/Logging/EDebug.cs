using System.Diagnostics;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Writes messages for developers. The compiler removes the calls and their arguments unless the symbol in the method's
/// attribute is defined, such as <see cref="DevLog"/>.
/// </summary>
public static class EDebug
{
    public const string DevLog = "DEV_LOG";
    public const string ErrorLog = "ERROR_LOG";

    private static Log Target => World.Current.Log;

    [Conditional(DevLog)]
    public static void Log(object message) => Target.Info($"{message}");

    [Conditional(DevLog)]
    public static void LogWarning(object message) => Target.Warn($"{message}");

    [Conditional(ErrorLog)]
    public static void LogError(object message) => Target.Error($"{message}");

    [Conditional(ErrorLog)]
    public static void LogException(Exception exception) => Target.Error(exception);

    [Conditional(DevLog)]
    public static void LogD(string tag, object message) => Log($"{tag} {message}");

    [Conditional(DevLog)]
    public static void LogW(string tag, object message) => LogWarning($"{tag} {message}");

    [Conditional(ErrorLog)]
    public static void LogE(string tag, object message) => LogError($"{tag} {message}");
}
