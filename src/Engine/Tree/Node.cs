namespace KivoChess.Engine;

/// <summary>
/// A thing in the one tree that makes up the world: it has a place, components and children.
/// A tree that does not hang on the world's root sleeps: it can be read and changed, but is never woken, drawn or found.
/// </summary>
public partial class Node : IDestroyable
{
    private readonly List<Node> _children = [];
    private readonly List<Component> _components = [];
    private Node? _parent;
    private bool _active = true;
    private bool _isDestroyed;

    /// <summary>A new node below <paramref name="parent"/>; without one it becomes a root of the present scene.</summary>
    public Node(string name, Node? parent = null) : this(name, World.Current) => SetParent(parent);

    /// <summary>A sleeping node, the beginning of a template or of a copy that is not complete yet.</summary>
    internal Node(string name, World world)
    {
        Name = name;
        World = world;
    }

    public World World { get; }

    /// <summary>Counts the changes of this node's place and size, and of the visuals on it.</summary>
    internal int LookVersion { get; set; }

    public string Name { get; set; }
    public Node? Parent => _parent;
    public IReadOnlyList<Node> Children => _children;
    public IReadOnlyList<Component> Components => _components;
    public bool Alive => !_isDestroyed;

    /// <summary>The node's own switch. What counts in the end is <see cref="ActiveInTree"/>.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value) return;
            var before = ActiveInTree;
            _active = value;
            ActivityChanged(before);
        }
    }

    /// <summary>True when the node and everything above it is switched on and hangs on the world's root.</summary>
    public bool ActiveInTree
    {
        get
        {
            for (var node = this; ; node = node._parent)
            {
                if (!node._active || node._isDestroyed) return false;
                if (node._parent is null) return node == World.Root;
            }
        }
    }

    /// <summary>The place among the siblings: later ones are drawn over earlier ones. Values outside go to the nearest end.</summary>
    public int Index
    {
        get => _parent is { } parent && !_isDestroyed ? parent._children.IndexOf(this) : 0;
        set
        {
            if (_isDestroyed || _parent is not { } parent) return;
            var index = Math.Clamp(value, 0, parent._children.Count - 1);
            if (parent._children[index] == this) return;
            parent._children.Remove(this);
            parent._children.Insert(index, this);
            World.Renderer.ListChanged(this);
            World.Layout.Changed(parent);
        }
    }

    /// <summary>Moves the node to another parent, as its last child. Its own values stay, or its place on the screen.</summary>
    public void SetParent(Node? parent, bool keepPlace = false)
    {
        parent ??= World.Scenes.Root;
        if (_isDestroyed || parent == _parent) return;
        if (parent._isDestroyed) throw new InvalidOperationException($"'{Name}' cannot move below '{parent}', which is destroyed");
        for (var above = parent; above is not null; above = above._parent)
            if (above == this) throw new InvalidOperationException($"'{this}' cannot move below itself");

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
        World.Renderer.ListChanged(this);
        if (old is not null) World.Layout.Changed(old);
        World.Layout.Changed(parent);
        if (before != ActiveInTree) ActivityChanged(before);

        static float Ratio(float of, float to) => to == 0 ? of : of / to;
    }

    /// <summary>Takes the node, and what is below it, out of the present scene, so that it outlives scene changes.</summary>
    public void KeepAcrossScenes() => SetParent(World.Scenes.PersistentRoot, keepPlace: true);

    /// <summary>
    /// Ends the node and everything below it. It leaves the tree inside this call; its values stay readable for those
    /// who still hold it. Doing it twice does nothing.
    /// </summary>
    public void Destroy()
    {
        if (_isDestroyed) return;
        if (this == World.Root) throw new InvalidOperationException("The world's root cannot be destroyed");
        var parent = _parent;
        parent?._children.Remove(this);
        List<Component> woken = [];
        MarkDestroyed(woken);
        World.Renderer.ListChanged(this);
        if (parent is not null) World.Layout.Changed(parent);
        foreach (var component in woken) component.Deactivate();
        foreach (var component in woken) component.FinishDestroying();
    }

    /// <summary>Nothing below sees a half-dead tree: first all are gone, then the hooks run.</summary>
    private void MarkDestroyed(List<Component> created)
    {
        _isDestroyed = true;
        foreach (var component in _components)
        {
            component.MarkDestroyed();
            if (component.Created) created.Add(component);
        }
        foreach (var child in _children) child.MarkDestroyed(created);
    }

    /// <summary>Adds a component; on an active node its hooks have run when the call returns.</summary>
    public T Add<T>() where T : Component, new()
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

    /// <summary>Hangs on a component without waking it: its fields are still to be filled.</summary>
    internal void AttachComponent(Component component)
    {
        component.Attach(this);
        _components.Add(component);
        if (_isDestroyed) component.MarkDestroyed();
    }

    internal void RemoveComponent(Component component) => _components.Remove(component);

    /// <summary>Parents first, over copies of the lists, because a hook may add, remove or destroy anything.</summary>
    private void ActivityChanged(bool wasActive)
    {
        if (_isDestroyed) return;
        if (_parent is { } parent) World.Layout.Changed(parent);
        var now = ActiveInTree;
        if (now == wasActive) return;
        World.Renderer.ListChanged(this);
        if (now) ActivateTree(); else DeactivateTree();
    }

    internal void ActivateTree()
    {
        foreach (var component in _components.ToArray()) component.Activate();
        foreach (var child in _children.ToArray())
            if (child._parent == this && child.ActiveInTree) child.ActivateTree();
    }

    private void DeactivateTree()
    {
        foreach (var component in _components.ToArray())
            if (!ActiveInTree) component.OnNodeDeactivated();
        foreach (var child in _children.ToArray())
            if (child._parent == this && child._active && !child.ActiveInTree) child.DeactivateTree();
    }

    /// <summary>The path from the root, for logs and errors.</summary>
    public override string ToString() => _parent is null || _parent == World.Root ? Name : $"{_parent}/{Name}";
}
