using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Where the screens of the daily challenge find its services. The controller fills it once a run.</summary>
public static class DailyChallengeContext
{
    private sealed class SharedState
    {
        public readonly Dictionary<Type, object> Map = [];
    }

    private static Dictionary<Type, object> Map => World.Current.Shared<SharedState>().Map;

    /// <summary>Throws for a type that is there already.</summary>
    public static void Bind<T>(T instance) where T : class => Map.Add(typeof(T), instance);

    public static T? GetInstance<T>() where T : class => (T?)Map.GetValueOrDefault(typeof(T));

    /// <summary>A service that whoever asks cannot do without.</summary>
    public static T Service<T>() where T : class => GetInstance<T>() ?? throw new InvalidOperationException($"The daily challenge has no {typeof(T).Name} yet");

    public static void Unbind<T>() where T : class => Map.Remove(typeof(T));
}
