using System.Diagnostics.CodeAnalysis;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Registry through which the native services find each other, independent of the app's own registry. Each service adds
/// itself when it is created. Its creator also has to initialize it.
/// </summary>
public static class WrapperContext
{
    private sealed class SharedState
    {
        public readonly ContextBase Context = new();
        public IDataProvider? DataProvider;
    }

    private static SharedState Current => World.Current.Shared<SharedState>();

    public static void Bind(Type type, object obj) => Current.Context.Bind(type, obj);

    /// <summary>Registers an object as <typeparamref name="T"/> and as its own type.</summary>
    public static void Bind<T>(T obj)
        where T : notnull => Current.Context.BindWithImplementation(obj);

    public static T? GetInstance<T>()
        where T : class => Current.Context.GetInstanceOfType(typeof(T)) as T;

    public static bool TryGetInstance<T>([NotNullWhen(true)] out T? instance)
        where T : class => (instance = GetInstance<T>()) is not null;

    /// <summary>Calls back once, as soon as the service is registered and initialized.</summary>
    public static IContextCallback AddCallback<T>(Action<T> callback)
    {
        var waiting = new ContextCallback<T>(Current.Context, onlyBind: false, callback);
        waiting.StartResolving();
        return waiting;
    }

    public static IDataProvider GetDataProvider() =>
        Current.DataProvider ??= new SettingsStore(new PrefsDataProvider(new EngineJsonProvider()));
}
