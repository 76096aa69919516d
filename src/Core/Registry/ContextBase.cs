using System.Reflection;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Holds services by type, and starts and unloads them. Services that are bound after the start are started
/// immediately. A context cannot be used again after unloading. Only for the main thread.
/// </summary>
public sealed class ContextBase : IOpenContext, IEUnload, IEInitialize
{
    private readonly Dictionary<Type, object> _map = [];
    private readonly Dictionary<Type, Func<object?>?> _lazy = [];
    private readonly List<IEInitialize> _initializes = [];
    private readonly List<IEUnload> _unloads = [];
    private readonly List<IStoppable> _stoppables = [];

    public bool IsInitialized { get; private set; }
    public bool IsUnloaded { get; private set; }

    /// <summary>Raised when all services have been told to start. Some may not have finished yet.</summary>
    public event EInitializedDelegate? Initialized;

    /// <summary>Raised when a service of this context has finished starting.</summary>
    public event EInitializedDelegate? ObjectInitialized;

    public event ETypeBound? TypeBound;

    public void Bind<T>(T obj)
        where T : notnull => Bind(typeof(T), obj);

    public void Bind(Type type, object obj)
    {
        if (obj is not null && !type.IsInstanceOfType(obj))
            throw new ArgumentException($"obj is not instance of type: {type}");
        BindInstance(type, obj!, isNew: true);
    }

    /// <summary>Binds an object under <typeparamref name="T"/> and under its own type.</summary>
    public void BindWithImplementation<T>(T obj)
        where T : notnull
    {
        Bind(obj);
        if (obj.GetType() != typeof(T))
            Bind(obj.GetType(), obj);
    }

    /// <summary>Binds a type whose object is created only when it is first requested.</summary>
    public void BindLazy<T>(Func<T?> getInstance)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(getInstance);
        BindLazy(typeof(T), getInstance);
    }

    public void BindLazy<T>()
        where T : class, new() => BindLazy(typeof(T), null);

    /// <summary>
    /// Creates and binds an object once the services for its constructor are bound. <paramref name="args"/> are the
    /// parameter types of the constructor. They can be omitted if the type has only one constructor. Null means the
    /// constructor without parameters.
    /// </summary>
    public IContextBinding Bind(Type type, params Type[]? args)
    {
        var binding = new ConstructorContextBinding(this, ProjectContext.Global, type, args);
        _stoppables.Add(binding);
        return binding;
    }

    /// <summary>
    /// Starts all services in the order in which they were bound. A service with dependencies starts once they have all
    /// started.
    /// </summary>
    public void Initialize()
    {
        if (IsInitialized || IsUnloaded)
            return;
        IsInitialized = true;
        foreach (var service in _initializes.ToArray())
            Start(service);
        Initialized?.Invoke(this);
    }

    /// <summary>Unloads all services. If one throws, this is logged and the others are still unloaded.</summary>
    public void Unload()
    {
        if (!IsInitialized || IsUnloaded)
            return;
        foreach (var service in _unloads.ToArray())
        {
            try
            {
                if (!service.IsUnloaded)
                    service.Unload();
            }
            catch (Exception problem)
            {
                World.Current.Log.Error(problem, service);
            }
        }
        foreach (var waiting in _stoppables.ToArray())
            waiting.Stop();
        _stoppables.Clear();
        _initializes.Clear();
        _unloads.Clear();
        _lazy.Clear();
        IsUnloaded = true;
    }

    public IEnumerable<Type> GetBoundTypes() => _map.Keys.Concat(_lazy.Keys);

    public object? GetInstanceOfType(Type type) => TryGetInstanceOfType(type, out var obj) ? obj : null;

    public bool TryGetInstanceOfType(Type type, out object? obj)
    {
        obj = null;
        if (IsUnloaded)
            return false;
        if (_map.TryGetValue(type, out obj))
            return true;
        if (!_lazy.TryGetValue(type, out var factory))
            return false;
        obj = factory is null ? Activator.CreateInstance(type) : factory();
        if (obj is null)
            return false;
        BindInstance(type, obj, isNew: false);
        return true;
    }

    /// <summary>Returns the services that have not finished starting, to find out why a start does not end.</summary>
    public IEnumerable<object> GetUnstarted() => _initializes.Where(service => !service.IsInitialized);

    private void BindInstance(Type type, object obj, bool isNew)
    {
        if (IsUnloaded)
            return;
        ArgumentNullException.ThrowIfNull(obj);
        if (_map.ContainsKey(type) || (isNew && _lazy.ContainsKey(type)))
            throw new EMultipleInstanceException(type);
        _map.Add(type, obj);
        if (isNew)
            TypeBound?.Invoke(type);
        if (obj is IEUnload unload && !ContainsReference(_unloads, unload))
            _unloads.Add(unload);
        if (obj is not IEInitialize initialize || ContainsReference(_initializes, initialize))
            return;
        _initializes.Add(initialize);
        if (IsInitialized)
            Start(initialize);
    }

    private void BindLazy(Type type, Func<object?>? factory)
    {
        if (IsUnloaded)
            return;
        if (_map.ContainsKey(type) || !_lazy.TryAdd(type, factory))
            throw new EMultipleInstanceException(type);
        TypeBound?.Invoke(type);
    }

    private void Start(IEInitialize service)
    {
        if (service.IsInitialized)
        {
            ObjectInitialized?.Invoke(service);
            return;
        }
        service.Initialized += started => ObjectInitialized?.Invoke(started);
        var dependencies = service.GetType().GetCustomAttributes<DependencyAttribute>(inherit: true).ToArray();
        if (dependencies.Length == 0)
        {
            service.Initialize();
            return;
        }
        var resolver = DependencyResolver.OfDependencyAttributes(
            ProjectContext.Global,
            service.Initialize,
            null,
            dependencies
        );
        _stoppables.Add(resolver);
        resolver.Start();
    }

    private static bool ContainsReference<T>(List<T> list, T one)
        where T : class
    {
        foreach (var each in list)
            if (ReferenceEquals(each, one))
                return true;
        return false;
    }
}
