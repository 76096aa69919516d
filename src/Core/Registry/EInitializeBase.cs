using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Base class of services that need time to start. They start in <see cref="OnInitialize"/>, and call <see
/// cref="SetInitialized"/> once when they have finished.
/// </summary>
public abstract class EInitializeBase : IEInitialize
{
    private enum InitState
    {
        None,
        Started,
        Initialized,
    }

    private InitState _state;

    public bool IsInitialized => _state == InitState.Initialized;

    public event EInitializedDelegate? Initialized;

    public void Initialize()
    {
        if (_state != InitState.None)
            throw new EMultipleInitializationException(GetType());
        _state = InitState.Started;
        OnInitialize();
    }

    protected abstract void OnInitialize();

    protected void SetInitialized()
    {
        if (IsInitialized)
            throw new EMultipleInitializationException(GetType(), "SetInitialized called multiple times");
        _state = InitState.Initialized;
        // If one listener throws, the others are still called.
        World.Current.Log.Notify(Initialized, listener => listener(this));
    }
}

/// <summary>Waits until an existing object has finished starting.</summary>
public sealed class EInitializeDependency : IDependencyHandler
{
    private readonly IEInitialize _dependency;
    private DependencyHandlerResolvedDelegate? _callback;

    public EInitializeDependency(IEInitialize dependency)
        : this(dependency, dependency?.GetType()!) { }

    public EInitializeDependency(IEInitialize dependency, Type type)
    {
        ArgumentNullException.ThrowIfNull(dependency);
        ArgumentNullException.ThrowIfNull(type);
        if (!type.IsInstanceOfType(dependency))
            throw new ArgumentException($"{dependency} is not an instance of type: {type}");
        _dependency = dependency;
        Type = type;
    }

    public Type Type { get; }

    public void Resolve(DependencyHandlerResolvedDelegate resolved)
    {
        if (_dependency.IsInitialized)
        {
            resolved(this, _dependency);
            return;
        }
        _callback = resolved;
        _dependency.Initialized += OnInitialized;
    }

    public void Stop()
    {
        if (_callback is null)
            return;
        _callback = null;
        _dependency.Initialized -= OnInitialized;
    }

    private void OnInitialized(IEInitialize service)
    {
        var callback = _callback;
        Stop();
        callback?.Invoke(this, service);
    }
}
