using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Gives the screens of the daily challenge access to its services. The controller adds them once in each run.
/// </summary>
public static class DailyChallengeContext
{
    private sealed class SharedState
    {
        public readonly Dictionary<Type, object> Map = [];
    }

    private static Dictionary<Type, object> Map => World.Current.Shared<SharedState>().Map;

    /// <summary>Adds a service. Throws an exception if there is already one of this type.</summary>
    public static void Bind<T>(T instance)
        where T : class => Map.Add(typeof(T), instance);

    public static T? GetInstance<T>()
        where T : class => (T?)Map.GetValueOrDefault(typeof(T));

    /// <summary>Returns a required service. Throws an exception if it is missing.</summary>
    public static T Service<T>()
        where T : class =>
        GetInstance<T>()
        ?? throw new InvalidOperationException(
            $"The daily challenge has no {typeof(T).Name}, because it is not initialized"
        );

    public static void Unbind<T>()
        where T : class => Map.Remove(typeof(T));
}
