using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>Gives the popup and its buttons access to the manager. There is one object of each type.</summary>
public static class RewardedManagerContext
{
    private sealed class SharedState
    {
        public readonly Dictionary<Type, object> Objects = [];
    }

    public static void Bind<T>(T instance)
        where T : class => World.Current.Shared<SharedState>().Objects.Add(typeof(T), instance);

    public static T? GetInstance<T>()
        where T : class => World.Current.Shared<SharedState>().Objects.GetValueOrDefault(typeof(T)) as T;
}
