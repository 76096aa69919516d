using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Keeps nodes that are not needed just now, switched off, and hands them out again before it copies the template.
/// What comes back keeps the state in which it was returned.
/// </summary>
public sealed class ComponentPool<T> where T : Component
{
    private readonly Stack<T> _pool = [];
    private readonly T _objectTemplate;
    private readonly Node? _parent;

    /// <param name="cacheInChildren">Begins with what lies at and below <paramref name="parent"/>; the first found is handed out first.</param>
    public ComponentPool(T objectTemplate, Node? parent, bool cacheInChildren = false)
    {
        ArgumentNullException.ThrowIfNull(objectTemplate);
        (_objectTemplate, _parent) = (objectTemplate, parent);
        if (parent is null || !cacheInChildren) return;
        foreach (var found in parent.AllBelow<T>().Reverse()) ReturnToPool(found);
    }

    public T GetObject(string? name = null, bool isActivateObject = false) => GetObject(_parent, name, isActivateObject);
    public T GetObject(bool isActivate) => GetObject(_parent, null, isActivate);

    /// <summary>A new copy is as active as the template, a kept object inactive, unless it is to be activated.</summary>
    public T GetObject(Node? parent, string? name = null, bool isActivateObject = false)
    {
        if (_pool.TryPop(out var obj)) obj.Node.SetParent(parent);
        else obj = _objectTemplate.Copy(parent);
        if (!string.IsNullOrEmpty(name)) obj.Node.Name = name;
        if (isActivateObject) obj.Node.Active = true;
        return obj;
    }

    /// <summary>Switched off, the object loses its routines too. Returning it twice does nothing.</summary>
    public void ReturnToPool(T? obj)
    {
        if (!obj.IsAlive() || _pool.Contains(obj)) return;
        _pool.Push(obj);
        obj.Node.Active = false;
    }

    public void ReturnToPool(IEnumerable<T> objs)
    {
        foreach (var obj in objs) ReturnToPool(obj);
    }
}
