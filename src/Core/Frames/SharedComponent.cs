using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>The one component of a kind that outlives all scenes, on a node named after it. Made when first asked for.</summary>
public static class SharedComponent
{
    /// <summary>Null while no game is running.</summary>
    public static T? Get<T>() where T : Component, new() => World.CurrentOrNull?.Shared<Holder<T>>().Get();

    private sealed class Holder<T> where T : Component, new()
    {
        private T? _component;

        public T Get()
        {
            if (_component.IsAlive()) return _component;
            var node = new Node(typeof(T).Name);
            node.KeepAcrossScenes();
            return _component = node.Add<T>();
        }
    }
}
