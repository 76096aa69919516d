namespace KivoChess.Core;

public delegate void ETypeBound(Type type);
public delegate void EInitializedDelegate(IEInitialize initialize);
public delegate void DependencyHandlerResolvedDelegate(IDependencyHandler handler, object dependency);

/// <summary>Something that is waited for and can be given up: after <see cref="Stop"/> it never fires.</summary>
public interface IStoppable
{
    void Stop();
}

/// <summary>Marks the waiting side of a callback for a service.</summary>
public interface IContextCallback : IStoppable;

/// <summary>A place where services are found by the exact type they were bound under.</summary>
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

/// <summary>A binding that can take further keys.</summary>
public interface IContextBinding : IStoppable
{
    IContextBinding As(Type type);
    IContextBinding As<T>() => As(typeof(T));
}

/// <summary>A service that has something to give back when its context ends.</summary>
public interface IEUnload
{
    bool IsUnloaded { get; }
    void Unload();
}

/// <summary>A service that takes part in the two-phase start: first everything is bound, then it is told to begin.</summary>
public interface IEInitialize
{
    /// <summary>True once the service has finished starting, which may be long after <see cref="Initialize"/>.</summary>
    bool IsInitialized { get; }
    event EInitializedDelegate? Initialized;
    void Initialize();
}

/// <summary>Waits for one service.</summary>
public interface IDependencyHandler : IStoppable
{
    Type Type { get; }
    void Resolve(DependencyHandlerResolvedDelegate resolved);
}
