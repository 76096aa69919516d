using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Keeps unused components deactivated and returns them again, so that fewer copies of the template are needed. Their
/// state is not reset.
/// </summary>
public sealed class ComponentPool<T>
    where T : Component
{
    private readonly Stack<T> _pool = [];
    private readonly T _objectTemplate;
    private readonly Node? _parent;

    /// <param name="cacheInChildren">
    /// Whether to start with the components that already exist at and below <paramref name="parent"/>. The first of
    /// them is used first.
    /// </param>
    public ComponentPool(T objectTemplate, Node? parent, bool cacheInChildren = false)
    {
        ArgumentNullException.ThrowIfNull(objectTemplate);
        _objectTemplate = objectTemplate;
        _parent = parent;
        if (parent is null || !cacheInChildren)
            return;
        foreach (var found in parent.AllBelow<T>().Reverse())
            ReturnToPool(found);
    }

    public T GetObject(string? name = null, bool isActivateObject = false) =>
        GetObject(_parent, name, isActivateObject);

    public T GetObject(bool isActivate) => GetObject(_parent, null, isActivate);

    /// <summary>
    /// Returns an unused component, or a new copy of the template if there is none. Unused components are inactive
    /// unless <paramref name="isActivateObject"/> is true.
    /// </summary>
    public T GetObject(Node? parent, string? name = null, bool isActivateObject = false)
    {
        if (_pool.TryPop(out var obj))
            obj.Node.SetParent(parent);
        else
            obj = _objectTemplate.Copy(parent);
        if (!string.IsNullOrEmpty(name))
            obj.Node.Name = name;
        if (isActivateObject)
            obj.Node.Active = true;
        return obj;
    }

    /// <summary>
    /// Deactivates a component, which also stops its routines, and adds it to the pool. Does nothing if it is already
    /// there.
    /// </summary>
    public void ReturnToPool(T? obj)
    {
        if (!obj.IsAlive() || _pool.Contains(obj))
            return;
        _pool.Push(obj);
        obj.Node.Active = false;
    }

    public void ReturnToPool(IEnumerable<T> objs)
    {
        foreach (var obj in objs)
            ReturnToPool(obj);
    }
}
