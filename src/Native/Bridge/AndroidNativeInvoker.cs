/*
 * Ties one native class name to the engine's native bridge, so that callers pass just method and
 * arguments; World.Current is read at each call, and the object itself holds nothing but the name.
 */
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Calls the static methods of one native class by name.</summary>
public interface IAndroidNativeInvoker
{
    void CallStatic(string method, object?[] arguments);
    T CallStatic<T>(string method, object?[] arguments);
}

public sealed class AndroidNativeInvoker(string className) : IAndroidNativeInvoker
{
    public void CallStatic(string method, object?[] arguments) =>
        World.Current.Native.Call(className, method, arguments);

    public T CallStatic<T>(string method, object?[] arguments) =>
        World.Current.Native.Call<T>(className, method, arguments);
}
