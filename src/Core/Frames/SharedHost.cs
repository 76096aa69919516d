using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>The one component of a kind that outlives all scenes, on a node named after it. Made when first asked for.</summary>
internal sealed class SharedHost<T> where T : Component, new()
{
    private T? _component;

    /// <summary>Null while no game is running.</summary>
    public static T? Instance => World.CurrentOrNull?.Shared<SharedHost<T>>().Get();

    private T Get()
    {
        if (_component.IsAlive()) return _component;
        var node = new Node(typeof(T).Name);
        node.KeepAcrossScenes();
        return _component = node.Add<T>();
    }
}
