using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Forwards each message of the native side to all listeners, on the main thread. Each listener handles only the
/// messages that it knows. The first listener starts the connection.
/// </summary>
public static class KivoDispatcher
{
    private sealed class SharedState
    {
        public readonly List<KivoNativeMessageDelegate> OnMessageListeners = [];
        public DispatcherAndroid? Implementation;
        public string ModuleVersion = "";
    }

    public const string WrapperVersion = "2.0.0";

    private static SharedState Current => World.Current.Shared<SharedState>();

    public static string ModuleVersion
    {
        get
        {
            if (Current.ModuleVersion.Length == 0)
                Initialize();
            return Current.ModuleVersion;
        }
    }

    public static void Initialize()
    {
        var run = Current;
        if (run.Implementation is not null)
            return;
        run.Implementation = DispatcherAndroid.Create();
        run.ModuleVersion = run.Implementation.GetModuleVersion();
        run.Implementation.Initialize(OnMessage);
    }

    /// <summary>Adds a listener. If it is added while a message is forwarded, it gets this message too.</summary>
    public static void RegisterListener(KivoNativeMessageDelegate listener)
    {
        Initialize();
        if (!Current.OnMessageListeners.Contains(listener))
            Current.OnMessageListeners.Add(listener);
    }

    public static void UnregisterListener(KivoNativeMessageDelegate listener)
    {
        Initialize();
        Current.OnMessageListeners.Remove(listener);
    }

    /// <summary>
    /// Forwards a message. An exception in one listener is logged and does not keep the others from being called.
    /// </summary>
    public static void OnMessage(string methodName, string data)
    {
        var listeners = Current.OnMessageListeners;
        for (var i = 0; i < listeners.Count; i++)
        {
            var listener = listeners[i];
            try
            {
                listener(methodName, data);
            }
            catch (Exception problem)
            {
                World.Current.Log.Error(problem, $"{methodName} in {listener.Method.DeclaringType?.Name}");
            }
        }
    }
}

/// <summary>Thrown if a second instance is created of a service that may exist only once.</summary>
public sealed class KivoMultipleInstanceException(Type type) : Exception(type.Name);
