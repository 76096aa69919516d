using System.Reflection;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Holds services by type, starts them and unloads them. It is filled first and started once; what is bound later starts
/// at once. Unloading is final. Everything here runs on the main thread.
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

    /// <summary>The start pass is over; single services may still be starting.</summary>
    public event EInitializedDelegate? Initialized;

    /// <summary>One of the context's services has finished starting.</summary>
    public event EInitializedDelegate? ObjectInitialized;

    public event ETypeBound? TypeBound;

    public void Bind<T>(T obj) where T : notnull => Bind(typeof(T), obj);

    public void Bind(Type type, object obj)
    {
        if (obj is not null && !type.IsInstanceOfType(obj)) throw new ArgumentException($"obj is not instance of type: {type}");
        BindInstance(type, obj!, isNew: true);
    }

    /// <summary>Binds under T and under the object's own type.</summary>
    public void BindWithImplementation<T>(T obj) where T : notnull
    {
        Bind(obj);
        if (obj.GetType() != typeof(T)) Bind(obj.GetType(), obj);
    }

    /// <summary>Counts as bound from now on, but is made when first asked for.</summary>
    public void BindLazy<T>(Func<T?> getInstance) where T : class
    {
        ArgumentNullException.ThrowIfNull(getInstance);
        BindLazy(typeof(T), getInstance);
    }

    public void BindLazy<T>() where T : class, new() => BindLazy(typeof(T), null);

    /// <summary>
    /// Binds an object of this type once the arguments of its constructor are bound: those given, or else those of its
    /// single public constructor. Null asks for the constructor without any.
    /// </summary>
    public IContextBinding Bind(Type type, params Type[]? args)
    {
        var binding = new ConstructorContextBinding(this, ProjectContext.Global, type, args);
        _stoppables.Add(binding);
        return binding;
    }

    /// <summary>Starts every bound service in the order of binding; one with dependencies starts when the last of them is ready.</summary>
    public void Initialize()
    {
        if (IsInitialized || IsUnloaded) return;
        IsInitialized = true;
        foreach (var service in _initializes.ToArray()) Start(service);
        Initialized?.Invoke(this);
    }

    /// <summary>One service that fails to unload is reported and does not keep the others from it.</summary>
    public void Unload()
    {
        if (!IsInitialized || IsUnloaded) return;
        foreach (var service in _unloads.ToArray())
        {
            try { if (!service.IsUnloaded) service.Unload(); }
            catch (Exception problem) { World.Current.Log.Error(problem, service); }
        }
        foreach (var waiting in _stoppables.ToArray()) waiting.Stop();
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
        if (IsUnloaded) return false;
        if (_map.TryGetValue(type, out obj)) return true;
        if (!_lazy.TryGetValue(type, out var factory)) return false;
        obj = factory is null ? Activator.CreateInstance(type) : factory();
        if (obj is null) return false;
        BindInstance(type, obj, isNew: false);
        return true;
    }

    /// <summary>The services that were told to start, or still wait to be, and are not ready: what a start that hangs is waiting for.</summary>
    public IEnumerable<object> GetUnstarted() => _initializes.Where(service => !service.IsInitialized);

    private void BindInstance(Type type, object obj, bool isNew)
    {
        if (IsUnloaded) return;
        ArgumentNullException.ThrowIfNull(obj);
        if (_map.ContainsKey(type) || (isNew && _lazy.ContainsKey(type))) throw new EMultipleInstanceException(type);
        _map.Add(type, obj);
        if (isNew) TypeBound?.Invoke(type);
        if (obj is IEUnload unload && !ContainsReference(_unloads, unload)) _unloads.Add(unload);
        if (obj is not IEInitialize initialize || ContainsReference(_initializes, initialize)) return;
        _initializes.Add(initialize);
        if (IsInitialized) Start(initialize);
    }

    private void BindLazy(Type type, Func<object?>? factory)
    {
        if (IsUnloaded) return;
        if (_map.ContainsKey(type) || !_lazy.TryAdd(type, factory)) throw new EMultipleInstanceException(type);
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
        var resolver = DependencyResolver.OfDependencyAttributes(ProjectContext.Global, service.Initialize, null, dependencies);
        _stoppables.Add(resolver);
        resolver.Start();
    }

    private static bool ContainsReference<T>(List<T> list, T one) where T : class
    {
        foreach (var each in list)
            if (ReferenceEquals(each, one)) return true;
        return false;
    }
}
