using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Hands every message of the native side to everyone who listens; each picks the names it knows. All of it happens on the
/// main thread. Begins when the first listener comes.
/// </summary>
public static class KivoDispatcher
{
    private sealed class Run
    {
        public readonly List<KivoNativeMessageDelegate> OnMessageListeners = [];
        public DispatcherAndroid? Implementation;
        public string ModuleVersion = "";
    }

    public const string WrapperVersion = "2.0.0";

    private static Run Current => World.Current.Shared<Run>();

    public static string ModuleVersion
    {
        get
        {
            if (Current.ModuleVersion.Length == 0) Initialize();
            return Current.ModuleVersion;
        }
    }

    public static void Initialize()
    {
        var run = Current;
        if (run.Implementation is not null) return;
        run.Implementation = DispatcherAndroid.Create();
        run.ModuleVersion = run.Implementation.GetModuleVersion();
        run.Implementation.Initialize(OnMessage);
    }

    /// <summary>Whoever registers while a message is being told still hears that message.</summary>
    public static void RegisterListener(KivoNativeMessageDelegate listener)
    {
        Initialize();
        if (!Current.OnMessageListeners.Contains(listener)) Current.OnMessageListeners.Add(listener);
    }

    public static void UnregisterListener(KivoNativeMessageDelegate listener)
    {
        Initialize();
        Current.OnMessageListeners.Remove(listener);
    }

    /// <summary>A listener that fails, also on malformed data, is logged and hides the message from nobody else.</summary>
    public static void OnMessage(string methodName, string data)
    {
        var listeners = Current.OnMessageListeners;
        for (var i = 0; i < listeners.Count; i++)
        {
            var listener = listeners[i];
            try { listener(methodName, data); }
            catch (Exception problem) { World.Current.Log.Error(problem, $"{methodName} in {listener.Method.DeclaringType?.Name}"); }
        }
    }
}

/// <summary>A service that may exist once was made twice.</summary>
public sealed class KivoMultipleInstanceException(Type type) : Exception(type.Name);
