namespace KivoChess.Core;

/// <summary>
/// Searches all registered contexts in order and returns the first match. The project's context is registered first, so
/// its services take precedence over those of a scene.
/// </summary>
public sealed class GlobalContext : IContext
{
    private readonly List<IContext> _contexts = [];

    public GlobalContext() { }

    public GlobalContext(IContext context) => RegisterContext(context);

    public event EInitializedDelegate? ObjectInitialized;
    public event ETypeBound? TypeBound;

    public int ContextCount => _contexts.Count;

    /// <summary>Adds a context, and calls the callbacks that wait for one of its services.</summary>
    public void RegisterContext(IContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        if (IsContextRegistered(context))
            throw new EMultipleContextException(context.GetType());
        _contexts.Add(context);
        context.TypeBound += OnTypeBound;
        context.ObjectInitialized += OnObjectInitialized;
        foreach (var type in context.GetBoundTypes().ToArray())
            OnTypeBound(type);
    }

    public bool UnregisterContext(IContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        context.TypeBound -= OnTypeBound;
        context.ObjectInitialized -= OnObjectInitialized;
        return _contexts.Remove(context);
    }

    public bool IsContextRegistered(IContext context) => _contexts.Contains(context);

    public IEnumerable<Type> GetBoundTypes() => _contexts.SelectMany(context => context.GetBoundTypes());

    public object? GetInstanceOfType(Type type) => TryGetInstanceOfType(type, out var obj) ? obj : null;

    public bool TryGetInstanceOfType(Type type, out object? obj)
    {
        for (var i = 0; i < _contexts.Count; i++)
            if (_contexts[i].TryGetInstanceOfType(type, out obj))
                return true;
        obj = null;
        return false;
    }

    /// <summary>
    /// Calls back once with a service, as soon as it is bound and, unless <paramref name="onlyBind"/> is set, has
    /// started.
    /// </summary>
    public IStoppable AddCallback<T>(Action<T> callback, bool onlyBind = false)
    {
        var waiting = new ContextCallback<T>(this, onlyBind, callback);
        waiting.StartResolving();
        return waiting;
    }

    /// <summary>Calls back once with several services, one for each parameter of <paramref name="target"/>.</summary>
    public IStoppable AddCustomCallback(Delegate target, bool onlyBind = false) =>
        new DelegateContextCallback(this, target, onlyBind);

    private void OnTypeBound(Type type) => TypeBound?.Invoke(type);

    private void OnObjectInitialized(IEInitialize service) => ObjectInitialized?.Invoke(service);
}
