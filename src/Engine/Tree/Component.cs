namespace KivoChess.Engine;

/// <summary>
/// What gives a node its look or behaviour. Fields marked [Authored] are bound before any hook runs.
/// Methods of an inactive component can be called as usual; only its hooks rest.
/// </summary>
public abstract class Component : IDestroyable
{
    private Node _node = null!;
    private bool _enabled = true;
    private bool _isDestroyed;

    public Node Node => _node;

    /// <summary>The node as a box. Only for components that sit on one.</summary>
    public Box Box => _node as Box ?? throw new InvalidOperationException($"{this} needs a Box, not a plain Node");

    public World World => _node.World;
    public bool Alive => !_isDestroyed;

    /// <summary>True while the component takes part: alive, enabled, and on a node that is active in the tree.</summary>
    public bool On { get; private set; }

    internal bool Created { get; private set; }
    internal bool Started { get; private set; }

    /// <summary>Which of the world's hook lists hold the component.</summary>
    internal HookKinds HookLists { get; set; }

    [Authored]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (_isDestroyed) return;
            World.Renderer.ListChanged(_node);
            World.Layout.Changed(_node);
            if (value) Activate(); else Deactivate();
        }
    }

    /// <summary>Once, inside the call that makes the node active for the first time, even if the component is not enabled.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Each time the component begins to take part.</summary>
    protected virtual void OnActivated() { }

    /// <summary>Once, before the first frame in which it takes part.</summary>
    protected virtual void OnStarted() { }

    protected virtual void OnDeactivated() { }

    /// <summary>Once, for components that were created. The whole tree below the destroyed node is gone by then, but readable.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>Runs <see cref="OnStarted"/> now, for callers who need its work in this call; the engine then leaves it out.</summary>
    public void StartNow()
    {
        if (Started) return;
        Started = true;
        CallHook(static component => component.OnStarted());
    }

    /// <summary>
    /// Starts a routine that ends with this component, or when its node is switched off. Its first step runs inside this call.
    /// An inactive owner starts nothing and answers null.
    /// </summary>
    public Routine? Start(IEnumerator<Wait> steps) =>
        !_isDestroyed && _node.ActiveInTree ? World.Routines.Start(steps, this) : null;

    public void StopRoutines() => World.Routines.StopOwnedBy(this);

    /// <summary>Ends this component alone; its node stays.</summary>
    public void Destroy()
    {
        if (_isDestroyed) return;
        MarkDestroyed();
        World.Renderer.ListChanged(_node);
        _node.RemoveComponent(this);
        World.Layout.Changed(_node);
        if (!Created) return;
        Deactivate();
        FinishDestroying();
    }

    internal void Attach(Node node) => _node = node;
    internal void MarkDestroyed() => _isDestroyed = true;

    /// <summary>The node became active, or the component enabled.</summary>
    internal void Activate()
    {
        if (!_isDestroyed && !Created && _node.ActiveInTree)
        {
            Created = true;
            CallHook(static component => component.OnCreated());
        }
        if (On || _isDestroyed || !_enabled || !_node.ActiveInTree) return;
        On = true;
        World.Hooks.Add(this);
        CallHook(static component => component.OnActivated());
    }

    /// <summary>The node is no longer active: the component stops, and its routines end for good.</summary>
    internal void OnNodeDeactivated()
    {
        if (Created) StopRoutines();
        Deactivate();
    }

    internal void Deactivate()
    {
        if (!On) return;
        On = false;
        CallHook(static component => component.OnDeactivated());
    }

    internal void FinishDestroying()
    {
        StopRoutines();
        CallHook(static component => component.OnDestroyed());
    }

    private void CallHook(Action<Component> hook)
    {
        try { hook(this); }
        catch (Exception problem) { World.Log.Error(problem, this); }
    }

    public override string ToString() => $"{_node} ({GetType().Name})";
}
