using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>One native class, whose static methods are called by name.</summary>
public interface IAndroidNativeInvoker
{
    void CallStatic(string method, object?[] with);
    T CallStatic<T>(string method, object?[] with);
}

public sealed class AndroidNativeInvoker(string className) : IAndroidNativeInvoker
{
    public void CallStatic(string method, object?[] with) => World.Current.Native.Call(className, method, with);
    public T CallStatic<T>(string method, object?[] with) => World.Current.Native.Call<T>(className, method, with);
}
