namespace KivoChess.Core;

public delegate void ETypeBound(Type type);
public delegate void EInitializedDelegate(IEInitialize initialize);
public delegate void DependencyHandlerResolvedDelegate(IDependencyHandler handler, object dependency);

/// <summary>
/// An operation that waits for something and can be cancelled. No callback runs after <see cref="Stop"/>.
/// </summary>
public interface IStoppable
{
    void Stop();
}

/// <summary>A callback that waits for a service.</summary>
public interface IContextCallback : IStoppable;

/// <summary>Provides services by type. The type has to be exactly the one under which a service was bound.</summary>
public interface IContext
{
    event EInitializedDelegate? ObjectInitialized;
    event ETypeBound? TypeBound;
    IEnumerable<Type> GetBoundTypes();
    object? GetInstanceOfType(Type type);
    bool TryGetInstanceOfType(Type type, out object? obj);
}

public interface IOpenContext : IContext
{
    void Bind(Type type, object obj);
}

/// <summary>Binds an object under additional types.</summary>
public interface IContextBinding : IStoppable
{
    IContextBinding As(Type type);
    IContextBinding As<T>() => As(typeof(T));
}

/// <summary>A service that has to release something when its context ends.</summary>
public interface IEUnload
{
    bool IsUnloaded { get; }
    void Unload();
}

/// <summary>A service that is started only after all services have been bound.</summary>
public interface IEInitialize
{
    /// <summary>
    /// Whether the service has finished starting. This can take much longer than the call of <see cref="Initialize"/>.
    /// </summary>
    bool IsInitialized { get; }
    event EInitializedDelegate? Initialized;
    void Initialize();
}

public interface IDependencyHandler : IStoppable
{
    Type Type { get; }
    void Resolve(DependencyHandlerResolvedDelegate resolved);
}
