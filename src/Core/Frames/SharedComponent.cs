using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Provides a single component of each type, which is kept across scenes. It is created at the first request.
/// </summary>
public static class SharedComponent
{
    /// <summary>Returns the shared component, or null if no game is running.</summary>
    public static T? Get<T>()
        where T : Component, new() => World.CurrentOrNull?.Shared<Holder<T>>().Get();

    private sealed class Holder<T>
        where T : Component, new()
    {
        private T? _component;

        public T Get()
        {
            if (_component.IsAlive())
                return _component;
            var node = new Node(typeof(T).Name);
            node.KeepAcrossScenes();
            return _component = node.Add<T>();
        }
    }
}
