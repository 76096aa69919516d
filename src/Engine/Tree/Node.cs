namespace KivoChess.Engine;

/// <summary>
/// An object in the tree of the world, with a position, components and children. A tree that is not attached to the
/// world's root can be read and changed, but it is never activated, drawn or found.
/// </summary>
public partial class Node : IDestroyable
{
    private readonly List<Node> _children = [];
    private readonly List<Component> _components = [];
    private Node? _parent;
    private bool _active = true;
    private bool _isDestroyed;

    /// <summary>Creates a node below <paramref name="parent"/>, or at the top of the current scene.</summary>
    public Node(string name, Node? parent = null)
        : this(name, World.Current) => SetParent(parent);

    /// <summary>Creates a detached node for a template or an unfinished copy.</summary>
    internal Node(string name, World world)
    {
        Name = name;
        World = world;
    }

    public World World { get; }

    /// <summary>
    /// Number of changes to the node's look. It increases when the position, the size or a visual of the node changes.
    /// </summary>
    internal int LookVersion { get; set; }

    public string Name { get; set; }
    public Node? Parent => _parent;
    public IReadOnlyList<Node> Children => _children;
    public IReadOnlyList<Component> Components => _components;
    public bool Alive => !_isDestroyed;

    /// <summary>
    /// Whether the node itself is switched on. Its parents decide too: see <see cref="ActiveInTree"/>.
    /// </summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value)
                return;
            var before = ActiveInTree;
            _active = value;
            ActivityChanged(before);
        }
    }

    /// <summary>Whether the node and all its parents are switched on and attached to the world's root.</summary>
    public bool ActiveInTree
    {
        get
        {
            for (var node = this; ; node = node._parent)
            {
                if (!node._active || node._isDestroyed)
                    return false;
                if (node._parent is null)
                    return node == World.Root;
            }
        }
    }

    /// <summary>
    /// Position among the siblings. Later ones are drawn over earlier ones. Values out of range are limited.
    /// </summary>
    public int Index
    {
        get => _parent is { } parent && !_isDestroyed ? parent._children.IndexOf(this) : 0;
        set
        {
            if (_isDestroyed || _parent is not { } parent)
                return;
            var index = Math.Clamp(value, 0, parent._children.Count - 1);
            if (parent._children[index] == this)
                return;
            parent._children.Remove(this);
            parent._children.Insert(index, this);
            World.Renderer.InvalidateDrawList(this);
            World.Layout.Changed(parent);
        }
    }

    /// <summary>
    /// Moves the node to another parent, as its last child. Keeps either its position relative to the parent or, with
    /// <paramref name="keepPlace"/>, its position on the screen.
    /// </summary>
    public void SetParent(Node? parent, bool keepPlace = false)
    {
        parent ??= World.Scenes.Root;
        if (_isDestroyed || parent == _parent)
            return;
        if (parent._isDestroyed)
            throw new InvalidOperationException($"'{Name}' cannot be moved below '{parent}', which is destroyed");
        for (var above = parent; above is not null; above = above._parent)
            if (above == this)
                throw new InvalidOperationException($"'{this}' cannot be moved below itself");

        var (position, turn, scale) = keepPlace ? (WorldPosition, WorldTurn, WorldScale) : default;
        var before = ActiveInTree;
        var old = _parent;
        old?._children.Remove(this);
        _parent = parent;
        parent._children.Add(this);
        PlaceChanged();
        if (keepPlace)
        {
            var above = parent.WorldScale;
            Scale = new(Ratio(scale.X, above.X), Ratio(scale.Y, above.Y));
            WorldTurn = turn;
            WorldPosition = position;
        }
        World.Renderer.InvalidateDrawList(this);
        if (old is not null)
            World.Layout.Changed(old);
        World.Layout.Changed(parent);
        if (before != ActiveInTree)
            ActivityChanged(before);

        static float Ratio(float of, float to) => to == 0 ? of : of / to;
    }

    /// <summary>Moves the node out of the current scene, so that it stays when another scene is loaded.</summary>
    public void KeepAcrossScenes() => SetParent(World.Scenes.PersistentRoot, keepPlace: true);

    /// <summary>
    /// Destroys the node and everything below it. It is removed from the tree at once, but its values can still be
    /// read. Another call does nothing.
    /// </summary>
    public void Destroy()
    {
        if (_isDestroyed)
            return;
        if (this == World.Root)
            throw new InvalidOperationException("The world's root cannot be destroyed");
        var parent = _parent;
        parent?._children.Remove(this);
        List<Component> woken = [];
        MarkDestroyed(woken);
        World.Renderer.InvalidateDrawList(this);
        if (parent is not null)
            World.Layout.Changed(parent);
        foreach (var component in woken)
            component.Deactivate();
        foreach (var component in woken)
            component.FinishDestroying();
    }

    /// <summary>
    /// Marks the whole tree as destroyed before any hook runs, so that no hook finds a partly destroyed tree.
    /// </summary>
    private void MarkDestroyed(List<Component> created)
    {
        _isDestroyed = true;
        foreach (var component in _components)
        {
            component.MarkDestroyed();
            if (component.Created)
                created.Add(component);
        }
        foreach (var child in _children)
            child.MarkDestroyed(created);
    }

    /// <summary>
    /// Adds a component. If the node is active, the component's hooks have run when the call returns.
    /// </summary>
    public T Add<T>()
        where T : Component, new()
    {
        var component = new T();
        AttachComponent(component);
        component.Activate();
        return component;
    }

    public Component Add(Type type)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        AttachComponent(component);
        component.Activate();
        return component;
    }

    /// <summary>Adds a component without activating it, because its fields are not set yet.</summary>
    internal void AttachComponent(Component component)
    {
        component.Attach(this);
        _components.Add(component);
        if (_isDestroyed)
            component.MarkDestroyed();
    }

    internal void RemoveComponent(Component component) => _components.Remove(component);

    /// <summary>
    /// Activates or deactivates the tree if necessary. Parents go first. Loops use copies of the lists, because a hook
    /// may add, remove or destroy anything.
    /// </summary>
    private void ActivityChanged(bool wasActive)
    {
        if (_isDestroyed)
            return;
        if (_parent is { } parent)
            World.Layout.Changed(parent);
        var now = ActiveInTree;
        if (now == wasActive)
            return;
        World.Renderer.InvalidateDrawList(this);
        if (now)
            ActivateTree();
        else
            DeactivateTree();
    }

    internal void ActivateTree()
    {
        foreach (var component in _components.ToArray())
            component.Activate();
        foreach (var child in _children.ToArray())
            if (child._parent == this && child.ActiveInTree)
                child.ActivateTree();
    }

    private void DeactivateTree()
    {
        foreach (var component in _components.ToArray())
            if (!ActiveInTree)
                component.OnNodeDeactivated();
        foreach (var child in _children.ToArray())
            if (child._parent == this && child._active && !child.ActiveInTree)
                child.DeactivateTree();
    }

    /// <summary>Returns the path from the root, for logs and errors.</summary>
    public override string ToString() => _parent is null || _parent == World.Root ? Name : $"{_parent}/{Name}";
}
