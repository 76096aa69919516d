using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// How the screens of events find their controller: the windows manager makes them, and templates cannot hand them anything.
/// </summary>
public static class LiveOpsContext
{
    private sealed class SharedState
    {
        public readonly Dictionary<Type, object> Map = [];
    }

    private static Dictionary<Type, object> Map => World.Current.Shared<SharedState>().Map;

    /// <exception cref="ArgumentException">Each type is bound once.</exception>
    public static void Bind<T>(T obj) where T : class => Map.Add(typeof(T), obj);

    /// <summary>Null where nothing is bound.</summary>
    public static T? GetInstance<T>() where T : class => (T?)Map.GetValueOrDefault(typeof(T));

    public static void Unbind<T>() where T : class => Map.Remove(typeof(T));
}
