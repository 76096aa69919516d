/*
 * Defines a logger interface with two implementations: one passes messages on to the log of the
 * current world, the other keeps them in memory. The in-memory logger has one text builder per
 * message type, chosen by the enum value as an index, and GetLog returns the text of one type or
 * of all joined.
 */
using System.Text;
using KivoChess.Engine;

namespace KivoChess.Core;

public interface IKivoLogger
{
    void Log(object message);
    void LogWarning(object message);
    void LogError(object message);
    void LogAssert(object message);
    void LogException(Exception exception);
}

/// <summary>Forwards everything except assertions to the engine's log.</summary>
public sealed class EngineLog : IKivoLogger
{
    /// <summary>
    /// The current world is looked up at each call, so messages follow a change of world.
    /// </summary>
    public void Log(object message) => World.Current.Log.Info($"{message}");

    public void LogWarning(object message) => World.Current.Log.Warn($"{message}");

    public void LogError(object message) => World.Current.Log.Error($"{message}");

    public void LogAssert(object message) { }

    public void LogException(Exception exception) => World.Current.Log.Error(exception);
}

/// <summary>Collects messages in memory, separately for each type.</summary>
public sealed class StringBuilderLog : IKivoLogger
{
    /// <summary>Types of messages, in the order in which <see cref="GetLog()"/> joins them.</summary>
    public enum LogType
    {
        /// <summary>
        /// The values, from 0 for Exception to 4 for Log, are also the indexes into the builders,
        /// so they must stay consecutive and start at 0.
        /// </summary>
        Exception,
        Error,
        Assert,
        Warning,
        Log,
    }

    private readonly StringBuilder?[] _builders = new StringBuilder?[Enum.GetValues<LogType>().Length];

    public void Log(object message) => Append(LogType.Log, message);

    public void LogWarning(object message) => Append(LogType.Warning, message);

    public void LogError(object message) => Append(LogType.Error, message);

    public void LogAssert(object message) => Append(LogType.Assert, message);

    public void LogException(Exception exception) => Append(LogType.Exception, exception);

    /// <summary>
    /// Types without messages have a null builder, which adds nothing. The order in time is kept
    /// only within a type.
    /// </summary>
    public string GetLog() => string.Concat((IEnumerable<StringBuilder?>)_builders);

    /// <summary>
    /// A value outside the enum, such as 7, throws; a type without messages gives an empty text.
    /// </summary>
    public string GetLog(LogType logType) =>
        Enum.IsDefined(logType) ? $"{_builders[(int)logType]}" : throw new ArgumentOutOfRangeException(nameof(logType));

    /// <summary>
    /// The builder is created with the first message of its type.
    /// </summary>
    private void Append(LogType level, object message) =>
        (_builders[(int)level] ??= new()).AppendLine(message.ToString());
}
