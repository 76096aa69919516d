using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Gives the screens of events access to their controller and its services. The windows manager creates the screens
/// without arguments.
/// </summary>
public static class LiveOpsContext
{
    private sealed class SharedState
    {
        public readonly Dictionary<Type, object> Map = [];
    }

    private static Dictionary<Type, object> Map => World.Current.Shared<SharedState>().Map;

    /// <exception cref="ArgumentException">The type is already bound.</exception>
    public static void Bind<T>(T obj)
        where T : class => Map.Add(typeof(T), obj);

    /// <summary>Returns the object that is bound to this type, or null if there is none.</summary>
    public static T? GetInstance<T>()
        where T : class => (T?)Map.GetValueOrDefault(typeof(T));

    public static void Unbind<T>()
        where T : class => Map.Remove(typeof(T));
}
