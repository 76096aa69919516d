using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// A pool that also knows which components are in use, so that a list can access them by index and return the surplus.
/// Components keep their parent and name. Each must be returned only once.
/// </summary>
public sealed class ComponentPoolExtended<T>
    where T : Component
{
    private readonly List<T> _pool = [];
    private readonly List<T> _active = [];
    private readonly Node? _parent;

    /// <param name="cacheInChildren">
    /// Whether to start with the components that already exist at and below <paramref name="parent"/>.
    /// </param>
    /// <param name="dontDisable">
    /// Whether existing components that are active count as in use. Otherwise they are deactivated.
    /// </param>
    public ComponentPoolExtended(T objectTemplate, Node? parent, bool cacheInChildren, bool dontDisable)
    {
        ArgumentNullException.ThrowIfNull(objectTemplate);
        ObjectTemplate = objectTemplate;
        _parent = parent;
        if (parent is null || !cacheInChildren)
            return;
        foreach (var found in parent.AllBelow<T>())
        {
            var isInUse = dontDisable && found.Node.Active;
            (isInUse ? _active : _pool).Add(found);
            if (!isInUse)
                found.Node.Active = false;
        }
    }

    /// <summary>Components in use, in the order in which they were requested.</summary>
    public IReadOnlyList<T> Active => _active;
    public T ObjectTemplate { get; }

    /// <summary>Whether new copies may be created. If not, callers get null when no component is free.</summary>
    public bool CreateMoreIfNeeded { get; set; } = true;

    /// <summary>Raised after a new copy was created, and before it is returned.</summary>
    public event Action<T>? OnObjectCreationCallBack;

    /// <summary>Returns a copy of the list, so that components can be returned or requested while it is read.</summary>
    public IReadOnlyList<T> GetAllWithState(bool active) => [.. active ? _active : _pool];

    /// <summary>
    /// Returns the component in use at this index. If the index is too high, one more component is put into use.
    /// </summary>
    public T? GetObject(bool isActive, int index) =>
        index < _active.Count ? _active[index] : CreateObject(null, isActive);

    public T? GetObject(string? name = null, bool isActivate = false) => CreateObject(name, isActivate);

    public T? GetObject(bool isActivate) => CreateObject(null, isActivate);

    /// <param name="name">Name for a new copy. Reused components keep theirs.</param>
    public T? CreateObject(string? name, bool isActivate)
    {
        if (_pool.GetLastAndRemove() is not { } obj)
        {
            if (!CreateMoreIfNeeded)
                return null;
            obj = ObjectTemplate.Copy(_parent);
            if (!string.IsNullOrEmpty(name))
                obj.Node.Name = name;
            OnObjectCreationCallBack?.Invoke(obj);
        }
        if (isActivate)
            obj.Node.Active = true;
        _active.Add(obj);
        return obj;
    }

    public void ReturnToPool(T obj)
    {
        _pool.Add(obj);
        obj.Node.Active = false;
        _active.Remove(obj);
    }

    /// <summary>
    /// Returns all components except the first <paramref name="restCount"/> to the pool, starting with the last.
    /// </summary>
    public void ReturnToPool(int restCount)
    {
        for (var i = _active.Count - 1; i >= restCount; i--)
            ReturnToPool(_active[i]);
    }

    public void ReturnToPool(IEnumerable<T> objs)
    {
        foreach (var obj in objs)
            ReturnToPool(obj);
    }
}
