using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Handles a message of the native side.</summary>
public delegate void KivoNativeMessageDelegate(string message, string data);

public interface IDispatcher
{
    string GetModuleVersion();
    void Initialize(KivoNativeMessageDelegate callback);
}

/// <summary>Registers the object that receives all messages of the native side.</summary>
public sealed class DispatcherAndroid : IDispatcher
{
    private sealed class SharedState
    {
        public DispatcherAndroid? Implementation;
        public KivoNativeMessageDelegate? Callback;
    }

    /// <summary>The object to which the native side keeps a reference.</summary>
    private sealed class JavaMessageHandler(KivoNativeMessageDelegate callback)
    {
        public void OnMessage(string message, string data) => callback(message, data);
    }

    private static SharedState Current => World.Current.Shared<SharedState>();

    public static DispatcherAndroid Create() => Current.Implementation ??= new();

    public string GetModuleVersion() => AndroidInvoker.GetModuleVersion(AndroidModule.EnginePlugin);

    public void Initialize(KivoNativeMessageDelegate callback)
    {
        if (Current.Callback is not null)
            return;
        Current.Callback = callback;
        var handler = new JavaMessageHandler(OnMessage);
        World.Current.Native.Message += handler.OnMessage;
        var settings = $$"""{"logs":{{ELog.IsLog("[kvapp]")}}}"""; // the native side expects `True` with a capital letter
        AndroidInvoker.CallStatic(AndroidModule.WrapperAndroid, "SetEngineMessageHandler", "_", settings, handler);
    }

    public static void OnMessage(string methodName, string data) => Current.Callback?.Invoke(methodName, data);
}
