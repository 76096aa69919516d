using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// A pool that also remembers what it handed out, so that a list can ask for the object at a position and give back
/// what is too much. Objects stay where they are and keep their names; nobody may return one twice.
/// </summary>
public sealed class ComponentPoolExtended<T> where T : Component
{
    private readonly List<T> _pool = [];
    private readonly List<T> _active = [];
    private readonly Node? _parent;

    /// <param name="cacheInChildren">Begins with what lies at and below <paramref name="parent"/>.</param>
    /// <param name="dontDisable">Of that, active objects count as handed out; otherwise they are switched off.</param>
    public ComponentPoolExtended(T objectTemplate, Node? parent, bool cacheInChildren, bool dontDisable)
    {
        ArgumentNullException.ThrowIfNull(objectTemplate);
        (ObjectTemplate, _parent) = (objectTemplate, parent);
        if (parent is null || !cacheInChildren) return;
        foreach (var found in parent.AllBelow<T>())
        {
            var isInUse = dontDisable && found.Node.Active;
            (isInUse ? _active : _pool).Add(found);
            if (!isInUse) found.Node.Active = false;
        }
    }

    /// <summary>In the order in which they were handed out.</summary>
    public IReadOnlyList<T> Active => _active;
    public T ObjectTemplate { get; }

    /// <summary>Switched off, the pool stays at what it has: who asks when nothing is free gets null.</summary>
    public bool CreateMoreIfNeeded { get; set; } = true;

    /// <summary>A copy was made, and is about to be handed out for the first time.</summary>
    public event Action<T>? OnObjectCreationCallBack;

    /// <summary>Those in use, or those that are free, as of now: all of them can be returned or taken on the way through the list.</summary>
    public IReadOnlyList<T> GetAllWithState(bool active) => [.. active ? _active : _pool];

    /// <summary>The object in use at this position, as it is; beyond the last, one more.</summary>
    public T? GetObject(bool isActive, int index) => index < _active.Count ? _active[index] : CreateObject(null, isActive);

    public T? GetObject(string? name = null, bool isActivate = false) => CreateObject(name, isActivate);
    public T? GetObject(bool isActivate) => CreateObject(null, isActivate);

    /// <param name="name">For new copies only.</param>
    public T? CreateObject(string? name, bool isActivate)
    {
        if (_pool.GetLastAndRemove() is not { } obj)
        {
            if (!CreateMoreIfNeeded) return null;
            obj = ObjectTemplate.Copy(_parent);
            if (!string.IsNullOrEmpty(name)) obj.Node.Name = name;
            OnObjectCreationCallBack?.Invoke(obj);
        }
        if (isActivate) obj.Node.Active = true;
        _active.Add(obj);
        return obj;
    }

    public void ReturnToPool(T obj)
    {
        _pool.Add(obj);
        obj.Node.Active = false;
        _active.Remove(obj);
    }

    /// <summary>Returns all but the first so many, the last one first.</summary>
    public void ReturnToPool(int restCount)
    {
        for (var i = _active.Count - 1; i >= restCount; i--) ReturnToPool(_active[i]);
    }

    public void ReturnToPool(IEnumerable<T> objs)
    {
        foreach (var obj in objs) ReturnToPool(obj);
    }
}
