namespace KivoChess.Core;

/// <summary>
/// Holds additional services for a <see cref="ComponentContextBase"/>. They start after that context's own services,
/// and only once the dependencies of this class have started.
/// </summary>
public abstract class ScriptableContext
{
    private enum InitState
    {
        None,
        Started,
        Initialized,
        Unloaded,
    }

    private readonly ContextBase _context = new();
    private InitState _initState;
    private DependencyResolver? _dependencyResolver;

    public bool IsInitialized => _initState == InitState.Initialized;

    public void Initialize()
    {
        if (_initState != InitState.None)
            throw new EMultipleInitializationException(GetType());
        _initState = InitState.Started;
        _dependencyResolver = DependencyResolver.OfType(GetType(), Finish);
        _dependencyResolver.Start();
    }

    /// <summary>Unloads the services, or stops waiting for the dependencies.</summary>
    public virtual void Unload()
    {
        if (_initState is not (InitState.Started or InitState.Initialized))
            return;
        var wasBound = IsInitialized;
        _initState = InitState.Unloaded;
        _dependencyResolver?.Stop();
        if (!wasBound)
            return;
        _context.Unload();
        ProjectContext.UnregisterContext(_context);
    }

    protected abstract void InitContainer();

    public void Bind<T>(T obj)
        where T : notnull => _context.Bind(obj);

    public void Bind(Type type, object obj) => _context.Bind(type, obj);

    public void BindWithImplementation<T>(T obj)
        where T : notnull => _context.BindWithImplementation(obj);

    public void BindLazy<T>(Func<T?> getInstance)
        where T : class => _context.BindLazy(getInstance);

    public void BindLazy<T>()
        where T : class, new() => _context.BindLazy<T>();

    public IContextBinding Bind(Type type, params Type[]? args) => _context.Bind(type, args);

    private void Finish()
    {
        InitContainer();
        ProjectContext.RegisterContext(_context);
        _context.Initialize();
        _initState = InitState.Initialized;
    }
}
