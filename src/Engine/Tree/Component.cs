namespace KivoChess.Engine;

/// <summary>
/// Base class of everything that gives a node its look or behaviour. [Authored] fields are set before the first hook
/// runs. Methods of an inactive component can be called as usual, but its hooks are not called.
/// </summary>
public abstract class Component : IDestroyable
{
    private Node _node = null!;
    private bool _enabled = true;
    private bool _isDestroyed;

    public Node Node => _node;

    /// <summary>The node as a box. Throws if it is not one.</summary>
    public Box Box => _node as Box ?? throw new InvalidOperationException($"{this} needs a Box, not a plain Node");

    public World World => _node.World;
    public bool Alive => !_isDestroyed;

    /// <summary>Whether the component is active: not destroyed, enabled, and on an active node.</summary>
    public bool On { get; private set; }

    internal bool Created { get; private set; }
    internal bool Started { get; private set; }

    /// <summary>Lists of hooks that contain the component, because it implements them.</summary>
    internal HookKinds HookLists { get; set; }

    [Authored]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (_isDestroyed)
                return;
            World.Renderer.InvalidateDrawList(_node);
            World.Layout.Changed(_node);
            if (value)
                Activate();
            else
                Deactivate();
        }
    }

    /// <summary>
    /// Called once, when the node becomes active for the first time, even if the component is not enabled.
    /// </summary>
    protected virtual void OnCreated() { }

    /// <summary>Called each time the component becomes active.</summary>
    protected virtual void OnActivated() { }

    /// <summary>Called once, before the first frame in which the component is active.</summary>
    protected virtual void OnStarted() { }

    protected virtual void OnDeactivated() { }

    /// <summary>
    /// Called once when the component is destroyed, if <see cref="OnCreated"/> was called. All nodes below the
    /// destroyed one are already destroyed too, but can still be read.
    /// </summary>
    protected virtual void OnDestroyed() { }

    /// <summary>
    /// Calls <see cref="OnStarted"/> now instead of before the next frame, for callers that need its result at once.
    /// </summary>
    public void StartNow()
    {
        if (Started)
            return;
        Started = true;
        CallHook(static component => component.OnStarted());
    }

    /// <summary>
    /// Starts a routine that stops when the component is destroyed or its node becomes inactive. Its first step runs
    /// inside this call. If the node is inactive, nothing starts and null is returned.
    /// </summary>
    public Routine? Start(IEnumerator<Wait> steps) =>
        !_isDestroyed && _node.ActiveInTree ? World.Routines.Start(steps, this) : null;

    public void StopRoutines() => World.Routines.StopOwnedBy(this);

    /// <summary>Destroys only this component. Its node stays.</summary>
    public void Destroy()
    {
        if (_isDestroyed)
            return;
        MarkDestroyed();
        World.Renderer.InvalidateDrawList(_node);
        _node.RemoveComponent(this);
        World.Layout.Changed(_node);
        if (!Created)
            return;
        Deactivate();
        FinishDestroying();
    }

    internal void Attach(Node node) => _node = node;

    internal void MarkDestroyed() => _isDestroyed = true;

    /// <summary>
    /// Activates the component if it is enabled. Called when the node becomes active or the component is enabled.
    /// </summary>
    internal void Activate()
    {
        if (!_isDestroyed && !Created && _node.ActiveInTree)
        {
            Created = true;
            CallHook(static component => component.OnCreated());
        }
        if (On || _isDestroyed || !_enabled || !_node.ActiveInTree)
            return;
        On = true;
        World.Hooks.Add(this);
        CallHook(static component => component.OnActivated());
    }

    /// <summary>Deactivates the component and stops its routines, which do not continue later.</summary>
    internal void OnNodeDeactivated()
    {
        if (Created)
            StopRoutines();
        Deactivate();
    }

    internal void Deactivate()
    {
        if (!On)
            return;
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
        try
        {
            hook(this);
        }
        catch (Exception problem)
        {
            World.Log.Error(problem, this);
        }
    }

    public override string ToString() => $"{_node} ({GetType().Name})";
}
