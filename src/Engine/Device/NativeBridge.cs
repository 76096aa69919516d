using System.Globalization;
using System.Reflection;

namespace KivoChess.Engine;

/// <summary>
/// Connects the game with the phone's native side: calls by class and method name, and messages back. A call without a
/// plugin is logged once and returns the type's default, so that the game can continue.
/// </summary>
public sealed class NativeBridge(Log log, Action<Action> post)
{
    private readonly Dictionary<string, NativePlugin> _plugins = [];
    private readonly Dictionary<(string Type, string Method, int Count), MethodInfo?> _methods = [];

    /// <summary>
    /// Raised for each message with its name and JSON text, in the order in which the messages were sent.
    /// </summary>
    public event Action<string, string>? Message;

    public void Register(string type, NativePlugin plugin)
    {
        plugin.Bridge = this;
        _plugins[type] = plugin;
        _methods.Clear();
    }

    public void Call(string type, string method, params object?[] with) => Invoke(type, method, with);

    public T Call<T>(string type, string method, params object?[] with)
    {
        var answer = Invoke(type, method, with);
        if (answer is T fitting)
            return fitting;
        if (answer is null)
            return default!;
        try
        {
            return (T)ConvertTo(answer, typeof(T))!;
        }
        catch (Exception problem) when (problem is InvalidCastException or FormatException or OverflowException)
        {
            log.Error($"{type}.{method} returned {answer.GetType().Name} '{answer}' instead of {typeof(T).Name}");
            return default!;
        }
    }

    /// <summary>Sends a message to the game. Callable from any thread.</summary>
    internal void Send(string name, string json) => post(() => log.Notify(Message, listener => listener(name, json)));

    private object? Invoke(string type, string method, object?[] with)
    {
        if (Find(type, method, with.Length) is not { } found)
            return null;
        try
        {
            var parameters = found.GetParameters();
            var fitted = with.Select((value, i) => ConvertTo(value, parameters[i].ParameterType)).ToArray();
            return found.Invoke(_plugins[type], BindingFlags.DoNotWrapExceptions, null, fitted, null);
        }
        catch (Exception problem)
        {
            log.Error(problem, $"{type}.{method}");
            return null;
        }
    }

    private MethodInfo? Find(string type, string method, int count)
    {
        if (_methods.TryGetValue((type, method, count), out var found))
            return found;
        if (!_plugins.TryGetValue(type, out var plugin))
            log.Warn($"No native class {type} (asked for {method})");
        else
        {
            found = plugin
                .GetType()
                .GetMethods()
                .FirstOrDefault(candidate => candidate.Name == method && candidate.GetParameters().Length == count);
            if (found is null)
                log.Warn($"No native method {type}.{method} with {count} arguments");
        }
        return _methods[(type, method, count)] = found;
    }

    /// <summary>
    /// Converts an argument or result to the expected type, because native calls do not distinguish the sizes of
    /// numbers.
    /// </summary>
    private static object? ConvertTo(object? value, Type type) =>
        value is null || type.IsInstanceOfType(value)
            ? value
            : Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
}
